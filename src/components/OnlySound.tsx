import { useEffect } from 'react'
import { otherSounds } from '../services/otherSounds'

/** Stands beside a player: while that is heard, the role on the home screen isn't. */
export function OnlySound({ isPlaying }: { isPlaying: boolean }) {
  useEffect(() => (isPlaying ? otherSounds.begin() : undefined), [isPlaying])
  return null
}
