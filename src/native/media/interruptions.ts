import type { ReactVideoProps } from 'react-native-video'
import { isIOS } from '../platform'

/**
 * What a player that sounds hears when somebody else takes the sound: a call, another app, or the whole room once
 * headphones were pulled out. An iPhone's then stops by itself, and an Android's may play on; neither goes by what it
 * was last told.
 */
export const interruptions = (onInterrupted: () => void): ReactVideoProps => ({
  onAudioBecomingNoisy: onInterrupted,
  onAudioFocusChanged: ({ hasAudioFocus }) => {
    if (!hasAudioFocus) onInterrupted()
  },
  // An Android's player says the same whenever it has to load.
  onPlaybackStateChanged: ({ isPlaying, isSeeking }) => {
    if (isIOS && !isPlaying && !isSeeking) onInterrupted()
  },
})
