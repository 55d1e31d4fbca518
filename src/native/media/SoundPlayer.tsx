import { StyleSheet } from 'react-native'
import Video from 'react-native-video'
import { useInterruptions } from './useInterruptions'

export interface SoundPlayerProps {
  /** Address on the web, or of a local file. A new one plays from its start. */
  source: string
  paused?: boolean
  /** Called with the duration in seconds, once it is known. */
  onLoad?(duration: number): void
  /** Called at the end of the recording, and when a call or another app takes the phone's sound. */
  onEnd(): void
  onError?(): void
}

/**
 * Plays a recording without showing anything, also in the background and in silent mode. While this is mounted no
 * iPhone can record, whatever the screen and even when paused: unmount it when its screen is covered. `AudioFocus`
 * beside it silences the role.
 */
export function SoundPlayer({ source, paused = false, onLoad, onEnd, onError }: SoundPlayerProps) {
  const interruptions = useInterruptions(!paused, onEnd)
  return (
    <Video
      source={{ uri: source }}
      paused={paused}
      playInBackground
      playWhenInactive
      ignoreSilentSwitch="ignore"
      controls={false}
      style={styles.hidden}
      onLoad={({ duration }) => onLoad?.(duration)}
      onEnd={onEnd}
      onError={onError && (() => onError())}
      {...interruptions}
    />
  )
}

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 0, height: 0 } })
