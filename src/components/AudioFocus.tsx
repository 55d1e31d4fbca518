import { useEffect } from 'react'
import { audioFocus } from '../services/audioFocus'

/** Mutes the role on the home screen while the player beside it plays. */
export function AudioFocus({ isPlaying }: { isPlaying: boolean }) {
  useEffect(() => (isPlaying ? audioFocus.request() : undefined), [isPlaying])
  return null
}
