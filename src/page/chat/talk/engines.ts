import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { LocalAsr, type SpeechRecogniser, WhisperAsr } from '../../../native/media/speechRecognisers'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import { toast } from '../../../services/Toast'

const log = createLog('engines')

/** A recogniser on the phone, and how it wants to be treated. */
export interface Engine {
  /** As analytics knows it. */
  readonly name: 'sherpa' | 'whisper'
  readonly recogniser: SpeechRecogniser
  /** Resolves once its model is there; false when it can't be. */
  load(): Promise<boolean>
  language(): Promise<string>
  /** Learns the role's words ahead of the first press. */
  readonly learns: boolean
  /** The words that it should expect, as it takes them; asked from the server, or as they were known last. */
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

/** The one that this phone has, if any. Abroad iPhones understand many languages. */
export function engineOf(isGlobalIPhone: boolean): Engine | undefined {
  if (isGlobalIPhone) return WhisperAsr && whisper(WhisperAsr)
  return LocalAsr && sherpa(LocalAsr)
}
