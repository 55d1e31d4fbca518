import { AudioModule, setAudioModeAsync } from 'expo-audio'
import { background } from '../../core/background'

/** A piece of what is heard: one channel of 16 bits, and how many samples make a second. */
type SoundListener = (samples: Int16Array, rate: number) => void

/** The microphone as it sounds, for whoever keeps what is said. The chat hears it through `RecordBridge`. */
export interface Microphone {
  /**
   * Returns what closes it. The app must be allowed to hear. Once a call, a headset or another app has taken it away, no
   * more comes, or only silence, and nobody says so: another one has to be opened.
   */
  listen(listener: SoundListener): Promise<() => void>
}

export const microphone: Microphone = {
  async listen(listener) {
    await setAudioModeAsync({ allowsRecording: true, playsInSilentMode: true })
    const stream = new AudioModule.AudioStream({ sampleRate: 16_000, channels: 1, encoding: 'int16' })
    const heard = stream.addListener('audioStreamBuffer', ({ data, sampleRate }) =>
      listener(new Int16Array(data), sampleRate),
    )
    const close = () => {
      heard.remove()
      stream.stop()
      stream.release()
      const given = setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true })
      background(given, 'give the sound back to players')
    }
    try {
      await stream.start()
    } catch (error) {
      close()
      throw error
    }
    return close
  },
}
