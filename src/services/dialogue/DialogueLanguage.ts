import { MarketConfig } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import { getLocale } from '../../i18n/SourceTextI18n'

// A role writes in one language and speaks in one, which its voice must be able to.

/** In the order in which they are offered, each by its own name. */
const NAMES = {
  'zh-CN': '简体中文',
  'zh-TW': '繁體中文',
  'en-US': 'English',
  'ja-JP': '日本語',
  'ko-KR': '한국어',
  'es-ES': 'Español',
} as const
type DialogueLanguageCode = keyof typeof NAMES
const DIALOGUE_LANGUAGE_CODES = Object.keys(NAMES) as DialogueLanguageCode[]

export interface DialogueLanguageOption {
  value: string
  label: string
  /** The voice can't speak it. */
  disabled?: boolean
  subtitle?: string
}

/** What a voice speaks: absent when its record couldn't be had, null while nobody has confirmed it. */
export type SupportedLanguages = string[] | null | undefined

const isDialogueLanguage = (code: unknown): code is DialogueLanguageCode =>
  typeof code === 'string' && Object.hasOwn(NAMES, code)

/** Remote configuration: for everybody, or for the users that it lists. */
export const DIALOGUE_LANGUAGE_CONFIG_KEY = 'dialogueLanguageConfigEnabled'

export function isDialogueLanguageConfigEnabled(value: unknown, userId?: string | number | null): boolean {
  if (value === true || value === 'true') return true
  const id = String(userId ?? '').trim()
  return id !== '' && Array.isArray(value) && value.some(user => String(user ?? '').trim() === id)
}

export function getDialogueLanguageLabel(code: string | null | undefined): string {
  return isDialogueLanguage(code) ? `${NAMES[code]}（${code}）` : (code ?? '')
}

export const getDialogueLanguageOption = (code: string): DialogueLanguageOption => ({
  value: code,
  label: getDialogueLanguageLabel(code),
})

export const getDialogueLanguageOptions = () => DIALOGUE_LANGUAGE_CODES.map(getDialogueLanguageOption)

/** All languages, of which the voice speaks some; none when it isn't known to speak any. */
export function getDialogueVoiceLanguageOptions(spoken: SupportedLanguages): DialogueLanguageOption[] {
  if (!spoken?.length) return []
  return getDialogueLanguageOptions().map(option => {
    const disabled = !spoken.includes(option.value)
    const subtitle = disabled ? t('dialogueLanguage.title.not_supported_by_this_voice') : ''
    return { ...option, disabled, subtitle }
  })
}

export function getDefaultDialogueLanguage(): string {
  if (!MarketConfig.isGlobal) return 'zh-CN'
  const language = getLocale()
  return isDialogueLanguage(language) ? language : 'en-US'
}

/** The language in which a new voice begins; empty when it speaks none. */
export function resolveDefaultVoiceLanguage(spoken: SupportedLanguages): string {
  return [getDefaultDialogueLanguage(), 'en-US'].find(code => spoken?.includes(code)) ?? spoken?.[0] ?? ''
}

export const isSupportedVoiceLanguage = (spoken: SupportedLanguages, code: string): boolean =>
  spoken?.includes(code) === true

/** Why there is nothing to choose; empty when there is. */
export function getVoiceLanguageEmptyText(spoken: SupportedLanguages): string {
  if (spoken === undefined) return t('dialogueLanguage.text.failed_to_load_voice_language')
  if (spoken === null) return t('dialogueLanguage.text.this_voice_s_language_support')
  return spoken.length ? '' : t('dialogueLanguage.text.no_dialogue_languages_are_available')
}
