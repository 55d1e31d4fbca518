import { useEffect, useRef } from 'react'
import type { ReactVideoProps } from 'react-native-video'
import { isIOS } from '../platform'

/**
 * How a player hears that somebody else takes the sound: a call, another app, or the whole room once headphones were
 * pulled out. An iPhone's then stops by itself, and an Android's may play on; neither goes by what it was last told.
 */
export function useInterruptions(isPlaying: boolean, onInterrupted: () => void): ReactVideoProps {
  /** Since it was last told to play: a pause that was wanted is reported late. */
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
      // An Android's player says the same whenever it has to load.
      if (isIOS && hasSounded.current && !isPlaying && !isSeeking) onInterrupted()
      hasSounded.current = isPlaying
    },
  }
}
