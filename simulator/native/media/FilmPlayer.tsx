import { type ComponentProps, useEffect, useEffectEvent, useRef } from 'react'
import { FilmPlayer as Film } from '../../../src/native/media/FilmPlayer'
import AppState from '../../react-native/AppState'
import { useSoundInterruptions } from './useSoundInterruptions'

/** The browser's video player, interrupted by the same events as a phone's. */
export function FilmPlayer(props: ComponentProps<typeof Film>) {
  const place = useRef<HTMLDivElement>(null)
  const player = () => place.current?.querySelector('video')
  useSoundInterruptions(player, props.onInterrupted)
  const followApp = useEffectEvent((state: string) => {
    // On iOS system panels pause the player, which doesn't resume by itself.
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
