import type * as Recognisers from '../../../src/native/media/speechRecognisers'

// A browser has none that works without asking somebody else's servers. A test brings its own.
export let LocalAsr: typeof Recognisers.LocalAsr
export let WhisperAsr: typeof Recognisers.WhisperAsr
export const onLocalAsrEvent: typeof Recognisers.onLocalAsrEvent = () => () => {}

export const bringRecogniser = (recogniser?: Recognisers.SpeechRecogniser) => {
  LocalAsr = WhisperAsr = recogniser
}
