import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { LocalAsr, type SpeechRecogniser, WhisperAsr } from '../../../native/media/speechRecognisers'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import { toast } from '../../../services/Toast'

const log = createLog('engines')

/** A speech recogniser on the phone, and how to use it. */
export interface Engine {
  /** Name for analytics. */
  readonly name: 'sherpa' | 'whisper'
  readonly recogniser: SpeechRecogniser
  /** Resolves with true once the model is ready; with false if it isn't available. */
  load(): Promise<boolean>
  language(): Promise<string>
  /** Whether the expected words have to be prepared before listening. */
  readonly learns: boolean
  /**
   * Returns the words to expect, in the recogniser's own format. `isAsked` requests them from the server; otherwise the
   * last known ones are used.
   */
  words(role: Id, isAsked: boolean): Promise<object>
}

const CHINESE = 'zh-CN'

const sherpa = (recogniser: SpeechRecogniser): Engine => ({
  name: 'sherpa',
  recogniser,
  async load() {
    const before = await recogniser.checkCapability(CHINESE)
    if (!before.supported || before.modelReady) return before.supported === true
    await recogniser.prepareRecognition({})
    const { supported, modelReady } = await recogniser.checkCapability(CHINESE)
    return supported === true && modelReady === true
  },
  language: async () => CHINESE,
  learns: true,
  words: (role, isAsked) =>
    isAsked
      ? HomeStyleStore.hotWords.getLocalAsrStartOptions(role)
      : HomeStyleStore.hotWords.getCachedLocalAsrStartOptions(role),
})

const LANGUAGE_KEY = 'tolvi_whisper_language'
const LANGUAGES = ['zh', 'en', 'ja', 'ko', 'es']
const ANY_LANGUAGE = 'auto'

const whisper = (recogniser: SpeechRecogniser): Engine => ({
  name: 'whisper',
  recogniser,
  async load() {
    try {
      const { supported, reason } = await recogniser.checkCapability(ANY_LANGUAGE)
      if (supported && (await recogniser.prepareRecognition({}))?.ready) return true
      log.warn('the model isn’t ready', { supported, reason })
    } catch (error) {
      log.warn('the model can’t be loaded', { error })
    }
    toast(t('chat.toast.stt_model_not_ready'))
    return false
  },
  async language() {
    const chosen = await storage.getItem(LANGUAGE_KEY).catch(() => null)
    return LANGUAGES.find(language => language === chosen) ?? ANY_LANGUAGE
  },
  learns: false,
  words: (role, isAsked) =>
    isAsked
      ? HomeStyleStore.hotWords.getWhisperStartOptions(role)
      : HomeStyleStore.hotWords.getCachedWhisperStartOptions(role),
})

/**
 * Returns the phone's recogniser, if it has one. The one of iPhones in the global market supports several languages.
 */
export function engineOf(isGlobalIPhone: boolean): Engine | undefined {
  if (isGlobalIPhone) return WhisperAsr && whisper(WhisperAsr)
  return LocalAsr && sherpa(LocalAsr)
}
