import { requestRecordingPermissionsAsync } from 'expo-audio'
import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'

/** "undecided": the system would still ask the user. */
type MicrophoneState = 'granted' | 'refused' | 'undecided'

/** The microphone for the chat. Speech arrives as Opus packets. The script stops the role's voice before it records. */
export interface Recorder {
  /** False on a host without a recorder; of the functions below, only `requestPermission` then does anything. */
  hasRecordModule: boolean
  /** Calls `listener` with Opus packets of 60 ms, 16000 Hz, mono. Returns the function that removes it. */
  addRecordListener(listener: (packet: Uint8Array) => void): () => void
  /** Rejects if the microphone can't be opened; not every host reports that. */
  startRecord(): Promise<void>
  /** Resolves after the last packet has arrived. */
  stopRecord(): Promise<void>
  /** Frees the microphone for other uses. */
  releaseResource(): void
  checkPermission(): Promise<MicrophoneState>
  /** Shows the system's permission dialog. */
  requestPermission(): Promise<boolean>
}

const EVENT = 'KuvoRecordMessage'

const host = NativeModules.KuvoRecordModule

/** The host sends an array of byte values, or an object with such an array. */
function bytesOf(message: unknown): Uint8Array | undefined {
  const { bytes, data } = (message ?? {}) as { bytes?: number[]; data?: number[] }
  const values = Array.isArray(message) ? message : (bytes ?? data)
  return Array.isArray(values) ? Uint8Array.from(values) : undefined
}

export const RecordBridge: Recorder = {
  hasRecordModule: Boolean(host),
  addRecordListener(listener) {
    if (!host) return () => {}
    return onHostEvent(host, EVENT, message => {
      const packet = bytesOf(message)
      if (packet) listener(packet)
    })
  },
  startRecord: async () => host?.startRecord?.(),
  stopRecord: async () => host?.stopRecord?.(),
  releaseResource: () => host?.releaseResource?.(),
  async checkPermission() {
    // 0 is undecided, 1 refused and 2 granted. Older hosts return true or false, and false may also mean that the user
    // was never asked.
    const state = (await host?.getRecordPermissionStatus?.()) ?? (await host?.checkRecordPermission?.())
    if (state === 2 || state === true) return 'granted'
    return state === 0 || state === false ? 'undecided' : 'refused'
  },
  requestPermission: async () =>
    host
      ? Boolean(await host.requestRecordPermission?.())
      : (await requestRecordingPermissionsAsync()).granted,
}
