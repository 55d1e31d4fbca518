import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { isIOS } from '../platform'

/** Speech recognition on the phone itself. It opens the microphone. */
export interface SpeechRecogniser {
  checkCapability(locale: string): Promise<{ supported?: boolean; modelReady?: boolean; reason?: string }>
  /** Loads the model, if `checkCapability` says that it isn't ready. `options` may name words to expect. */
  prepareRecognition(options: object): Promise<{ ready?: boolean } | undefined>
  startRecognition(locale: string, options: object): Promise<unknown>
  stopRecognition(): Promise<{ text?: string } | undefined>
  cancelRecognition(): Promise<unknown> | undefined
}

interface RecogniserEvent {
  type: string
  stage?: string
  error?: string
  timing?: unknown
}

/** Mainly for Chinese. Undefined if the host doesn't have it. */
export const LocalAsr: SpeechRecogniser | undefined = NativeModules.KuvoLocalAsrModule
/** For many languages; iOS only. */
export const WhisperAsr: SpeechRecogniser | undefined = isIOS ? NativeModules.KuvoWhisperAsrModule : undefined

/** Calls `listener` for events of `LocalAsr`, which are only logged. Returns the function that removes it. */
export const onLocalAsrEvent = (listener: (event: RecogniserEvent) => void) =>
  LocalAsr ? onHostEvent(LocalAsr, 'KuvoLocalAsrEvent', listener) : () => {}
