import { type ComponentProps, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { Scope } from '../../../src/core/Scope'
import { FilmPlayer as Film } from '../../../src/native/media/FilmPlayer'
import { sound } from '../../phone/sound'
import AppState from '../../react-native/AppState'
import { useSoundInterruptions } from './useSoundInterruptions'

/** The browser's video player, interrupted by the same events as a phone's. */
export function FilmPlayer(props: ComponentProps<typeof Film>) {
  const place = useRef<HTMLDivElement>(null)
  const player = () => place.current?.querySelector('video')
  useLayoutEffect(() => {
    const video = place.current!.querySelector('video')!
    // The library doesn't catch the error of a start that is followed by a pause.
    video.play = () => HTMLVideoElement.prototype.play.call(video).catch(() => {})
  }, [])
  useSoundInterruptions(player, props.onInterrupted)
  const followApp = useEffectEvent((state: string) => {
    // On iOS system panels pause the player, which doesn't resume by itself.
    if (state === 'inactive') player()?.pause()
  })
  // Reported to a film that the app has paused, too.
  const unplugged = useEffectEvent(props.onInterrupted)
  useEffect(() => {
    const scope = new Scope()
    const app = AppState.addEventListener('change', followApp)
    scope.own(() => app.remove())
    scope.own(sound.on('headphones', areIn => areIn || unplugged()))
    return scope.end
  }, [])
  return (
    <div ref={place} style={{ display: 'contents' }}>
      <Film {...props} />
    </div>
  )
}
