import { AudioModule, setAudioModeAsync } from 'expo-audio'
import { background } from '../../core/background'
import { isIOS } from '../platform'

/** Gets 16-bit samples of one channel, and the number of samples per second. */
type SoundListener = (samples: Int16Array, rate: number) => void

/** The microphone's raw sound, for recordings that are kept. The chat uses `RecordBridge` instead. */
export interface Microphone {
  /**
   * Opens the microphone, and returns the function that closes it. The permission has to be granted first. If a call, a
   * headset or another app takes the microphone away, there is no error: nothing more arrives, or only silence, and it
   * has to be opened again.
   */
  listen(listener: SoundListener): Promise<() => void>
}

/**
 * iPhones record only while the app's sound allows it. Android needs no such mode: setting one there turns the loudspeaker
 * on for as long as the app runs, also for TalkBack and past headphones.
 */
const allowRecording = async (allowsRecording: boolean) => {
  if (isIOS) await setAudioModeAsync({ allowsRecording, playsInSilentMode: true })
}

export const microphone: Microphone = {
  async listen(listener) {
    await allowRecording(true)
    const stream = new AudioModule.AudioStream({ sampleRate: 16_000, channels: 1, encoding: 'int16' })
    const heard = stream.addListener('audioStreamBuffer', ({ data, sampleRate }) =>
      listener(new Int16Array(data), sampleRate),
    )
    const close = () => {
      heard.remove()
      stream.stop()
      stream.release()
      background(allowRecording(false), 'give the sound back to players')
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
