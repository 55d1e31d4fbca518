import { useEffect } from 'react'
import { otherSounds } from '../services/otherSounds'

/** Mutes the role on the home screen while the player beside it plays. */
export function OnlySound({ isPlaying }: { isPlaying: boolean }) {
  useEffect(() => (isPlaying ? otherSounds.begin() : undefined), [isPlaying])
  return null
}
