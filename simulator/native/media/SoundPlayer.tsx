/*
 * Plays a sound through an audio element that shows no controls. An effect for each source looks
 * up the address and starts the sound, and a second one follows `paused`. An interruption by the
 * phone is reported through `onEnd`, just like the natural end.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import type { SoundPlayerProps } from '../../../src/native/media/SoundPlayer'
import { addressOf } from '../files/files'
import { useSoundInterruptions } from './useSoundInterruptions'

export function SoundPlayer({ source, paused = false, ...events }: SoundPlayerProps) {
  const element = useRef<HTMLAudioElement>(null)
  const now = useEffectEvent(() => ({ ...events, paused }))
  useSoundInterruptions(() => element.current, events.onEnd)
  useEffect(() => {
    const sound = element.current!
    let isOver = false
    sound.onloadedmetadata = () => now().onLoad?.(sound.duration)
    sound.onended = () => now().onEnd()
    sound.onerror = () => now().onError?.()
    addressOf(source).then(
      address => {
        if (isOver) return
        sound.src = address
        // `paused` may have changed during the lookup, so its current value decides.
        if (!now().paused) play(sound)
      },
      () => isOver || now().onError?.(),
    )
    return () => {
      isOver = true
      sound.onloadedmetadata = sound.onended = sound.onerror = null
      sound.pause()
    }
  }, [source])
  useEffect(() => {
    const sound = element.current!
    // Until the address is known `src` is empty, and the effect above does the starting.
    if (paused) sound.pause()
    else if (sound.src) play(sound)
  }, [paused])
  return <audio ref={element} data-testid="sound" preload="auto" />
}

// Browsers refuse to play sound before the user has touched the page.
const play = (sound: HTMLAudioElement) => void sound.play().catch(() => {})
