import { type ComponentProps, useEffect, useEffectEvent, useRef } from 'react'
import { FilmPlayer as Film } from '../../../src/native/media/FilmPlayer'
import AppState from '../../react-native/AppState'
import { useTakenSound } from './useTakenSound'

/** The browser's player, which is as easily silenced as a phone's. */
export function FilmPlayer(props: ComponentProps<typeof Film>) {
  const place = useRef<HTMLDivElement>(null)
  const player = () => place.current?.querySelector('video')
  useTakenSound(player, props.onInterrupted)
  const followApp = useEffectEvent((state: string) => {
    // Under the system's own panels an iPhone's player stops, and stays so until it is told to play.
    if (state === 'inactive') player()?.pause()
  })
  useEffect(() => {
    const app = AppState.addEventListener('change', followApp)
    return () => app.remove()
  }, [])
  return (
    <div ref={place} style={{ display: 'contents' }}>
      <Film {...props} />
    </div>
  )
}
