import type * as Recognisers from '../../../src/native/media/speechRecognisers'

// Undefined: browsers recognise speech only with the help of third-party servers. Tests set their own.
export let LocalAsr: typeof Recognisers.LocalAsr
export let WhisperAsr: typeof Recognisers.WhisperAsr
export const onLocalAsrEvent: typeof Recognisers.onLocalAsrEvent = () => () => {}

export const bringRecogniser = (recogniser?: Recognisers.SpeechRecogniser) => {
  LocalAsr = WhisperAsr = recogniser
}
