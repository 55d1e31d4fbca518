import { onTestFinished, vi } from 'vitest'
import { bringRecogniser } from '../../../../simulator/native/media/speechRecognisers'
import type { SpeechRecogniser } from '../../../native/media/speechRecognisers'
import { HomeStyleStore } from '../../../services/HomeStyleStore'

/** Gives the phone a speech recogniser that returns `text`. Without a text it never answers. */
export function understanding(text?: string | Error) {
  const recogniser = {
    checkCapability: vi.fn(async () => ({ supported: true, modelReady: true })),
    prepareRecognition: vi.fn(async () => ({ ready: true })),
    startRecognition: vi.fn(async () => {}),
    stopRecognition: vi.fn(async () => {
      if (text instanceof Error) throw text
      return text === undefined ? new Promise<never>(() => {}) : { text }
    }),
    cancelRecognition: vi.fn(async () => {}),
  } satisfies SpeechRecogniser
  bringRecogniser(recogniser)
  onTestFinished(() => bringRecogniser())
  onTestFinished(HomeStyleStore.hotWords.forget)
  return recogniser
}
