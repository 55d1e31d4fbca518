import { MarketConfig } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import { getLocale, LanguageOptions } from '../../i18n/SourceTextI18n'

// A role writes in one language and speaks in one. Its voice must support the spoken one.

export interface DialogueLanguageOption {
  value: string
  label: string
  /** The voice doesn't support the language. */
  disabled?: boolean
  subtitle?: string
}

/** Language codes that a voice supports. Undefined if its record couldn't be loaded, null if they aren't known yet. */
export type SupportedLanguages = string[] | null | undefined

/** Key of a remote setting: true for all users, or a list of user ids. */
export const DIALOGUE_LANGUAGE_CONFIG_KEY = 'dialogueLanguageConfigEnabled'

export function isDialogueLanguageConfigEnabled(value: unknown, userId?: string | number | null): boolean {
  if (value === true || value === 'true') return true
  const id = String(userId ?? '').trim()
  return id !== '' && Array.isArray(value) && value.some(user => String(user ?? '').trim() === id)
}

export function getDialogueLanguageLabel(code: string | null | undefined): string {
  const language = LanguageOptions.find(({ key }) => key === code)
  return language ? `${language.label}（${code}）` : (code ?? '')
}

export const getDialogueLanguageOption = (code: string): DialogueLanguageOption => ({
  value: code,
  label: getDialogueLanguageLabel(code),
})

export const getDialogueLanguageOptions = () =>
  LanguageOptions.map(({ key }) => getDialogueLanguageOption(key))

/** Returns all languages, with those that the voice doesn't support disabled. Empty if no supported one is known. */
export function getDialogueVoiceLanguageOptions(spoken: SupportedLanguages): DialogueLanguageOption[] {
  if (!spoken?.length) return []
  return getDialogueLanguageOptions().map(option => {
    const disabled = !spoken.includes(option.value)
    const subtitle = disabled ? t('dialogueLanguage.title.not_supported_by_this_voice') : ''
    return { ...option, disabled, subtitle }
  })
}

export const getDefaultDialogueLanguage = (): string => (MarketConfig.isGlobal ? getLocale() : 'zh-CN')

/** Returns the preselected language for a new voice; empty if it supports none. */
export function resolveDefaultVoiceLanguage(spoken: SupportedLanguages): string {
  return [getDefaultDialogueLanguage(), 'en-US'].find(code => spoken?.includes(code)) ?? spoken?.[0] ?? ''
}

export const isSupportedVoiceLanguage = (spoken: SupportedLanguages, code: string): boolean =>
  spoken?.includes(code) === true

/** Returns the message shown instead of an empty list of languages; '' if there are some. */
export function getVoiceLanguageEmptyText(spoken: SupportedLanguages): string {
  if (spoken === undefined) return t('dialogueLanguage.text.failed_to_load_voice_language')
  if (spoken === null) return t('dialogueLanguage.text.this_voice_s_language_support')
  return spoken.length ? '' : t('dialogueLanguage.text.no_dialogue_languages_are_available')
}
