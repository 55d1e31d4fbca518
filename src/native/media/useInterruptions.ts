import { useEffect, useRef } from 'react'
import type { ReactVideoProps } from 'react-native-video'
import { isIOS } from '../platform'

/**
 * Returns props by which a player reports that it has lost the phone's sound: to a call or another app, or because
 * headphones were unplugged. An iPhone's player then pauses by itself, and an Android's may play on, whatever its
 * `paused` says.
 */
export function useInterruptions(isPlaying: boolean, onInterrupted: () => void): ReactVideoProps {
  /**
   * True if sound was reported since the player was last started. The event for an intended pause comes late, and must
   * not count.
   */
  const hasSounded = useRef(false)
  useEffect(() => {
    if (!isPlaying) hasSounded.current = false
  }, [isPlaying])
  if (!isPlaying) return {}
  return {
    onAudioBecomingNoisy: onInterrupted,
    onAudioFocusChanged: ({ hasAudioFocus }) => {
      if (!hasAudioFocus) onInterrupted()
    },
    onPlaybackStateChanged: ({ isPlaying, isSeeking }) => {
      // Android reports the same state whenever the player is buffering.
      if (isIOS && hasSounded.current && !isPlaying && !isSeeking) onInterrupted()
      hasSounded.current = isPlaying
    },
  }
}
