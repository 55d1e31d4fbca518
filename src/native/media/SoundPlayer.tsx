import { StyleSheet } from 'react-native'
import Video from 'react-native-video'
import { useInterruptions } from './useInterruptions'

export interface SoundPlayerProps {
  /** An address on the net, or a file's. Another one begins from its start. */
  source: string
  paused?: boolean
  /** How long it is, in seconds, as soon as that is known. */
  onLoad?(duration: number): void
  /** It has been heard to the end, or somebody else has the sound. */
  onEnd(): void
  onError?(): void
}

/**
 * Sounds a recording, and shows nothing. It goes on in the background and while the phone is switched to silent. No
 * iPhone can record while one is there, on whatever screen and however silent: it goes when its screen is covered.
 * `OnlySound` beside it silences the role meanwhile.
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
