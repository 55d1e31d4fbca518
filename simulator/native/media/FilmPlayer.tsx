import { type ComponentProps, useEffect } from 'react'
import { FilmPlayer as Film } from '../../../src/native/media/FilmPlayer'
import { headphones } from '../../phone/headphones'

/** The browser's player; its headphones are the frame's. */
export function FilmPlayer(props: ComponentProps<typeof Film>) {
  const { onNoisy } = props
  useEffect(() => headphones.on('pulledOut', onNoisy), [onNoisy])
  return <Film {...props} />
}
