import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'

/** "undecided": the system would ask. */
type MicrophoneState = 'granted' | 'refused' | 'undecided'

/** The microphone, as the chat hears it. */
export interface Recorder {
  /** False on a host without recorder; then nothing below does anything. */
  hasRecordModule: boolean
  /** Gets Opus packets of 60 ms, 16000 Hz, mono. Returns the function that stops listening. */
  addRecordListener(listener: (packet: Uint8Array) => void): () => void
  /** Fails when the microphone can't be opened, if the host tells. */
  startRecord(): Promise<void>
  /** Resolves when the last packet has come. */
  stopRecord(): Promise<void>
  /** Leaves the microphone to others. */
  releaseResource(): void
  checkPermission(): Promise<MicrophoneState>
  /** Shows the system's question. */
  requestPermission(): Promise<boolean>
}

const EVENT = 'KuvoRecordMessage'

const host = NativeModules.KuvoRecordModule

/** The host sends byte values, bare or in a field. */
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
    // 0, 1 and 2, or yes and no from an older host, which can't tell a refusal from a question never asked.
    const state = (await host?.getRecordPermissionStatus?.()) ?? (await host?.checkRecordPermission?.())
    if (state === 2 || state === true) return 'granted'
    return state === 0 || state === false ? 'undecided' : 'refused'
  },
  requestPermission: async () => Boolean(await host?.requestRecordPermission?.()),
}
