import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { isIOS } from '../platform'

/** Makes words of a voice, on the phone itself. It opens the microphone for that. */
export interface SpeechRecogniser {
  checkCapability(locale: string): Promise<{ supported?: boolean; modelReady?: boolean; reason?: string }>
  /** Loads what it needs; with options also the words that it should expect. */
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

/** For Chinese above all; not every host has it. */
export const LocalAsr: SpeechRecogniser | undefined = NativeModules.KuvoLocalAsrModule
/** For many languages, on iPhones. */
export const WhisperAsr: SpeechRecogniser | undefined = isIOS ? NativeModules.KuvoWhisperAsrModule : undefined

/** How the first of the two gets on. Returns the function that stops listening. */
export const onLocalAsrEvent = (listener: (event: RecogniserEvent) => void) =>
  LocalAsr ? onHostEvent(LocalAsr, 'KuvoLocalAsrEvent', listener) : () => {}
