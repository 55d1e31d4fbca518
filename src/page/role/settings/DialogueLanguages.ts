import { makeAutoObservable } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import type { OfRole } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import {
  type DialogueLanguageOption,
  getDialogueLanguageLabel,
  getDialogueLanguageOptions,
  getDialogueVoiceLanguageOptions,
  getVoiceLanguageEmptyText,
  isDialogueLanguageConfigEnabled,
  isSupportedVoiceLanguage,
  type SupportedLanguages,
} from '../../../services/dialogue/DialogueLanguage'
import { OptimisticSetting } from '../../../services/saved/OptimisticSetting'
import { toast, toastError } from '../../../services/Toast'
import { postReplySettings, queryReplySettings, type ReplySettingsRecord } from './ReplySettings'

export interface LanguageSettings {
  dialogueTextLanguage?: string
  dialogueVoiceLanguage?: string
  supportedLanguages?: SupportedLanguages
  voicePreferenceInvalid?: boolean
}

type Kind = 'text' | 'voice'

/** Languages in which a role writes and speaks. Offered abroad only; the spoken one depends on the role's voice. */
export class DialogueLanguages {
  readonly text: OptimisticSetting<string>
  readonly voice: OptimisticSetting<string>
  isOffered = false
  supported: SupportedLanguages
  isVoiceReplaced = false
  /** Which language the open sheet changes. */
  choosing?: Kind

  constructor(of: OfRole, remember: (settings: LanguageSettings) => void) {
    const choice = (field: 'dialogueTextLanguage' | 'dialogueVoiceLanguage') =>
      new OptimisticSetting('', {
        save: language => postReplySettings(of.roleId, { [field]: language }),
        isSaved: async language =>
          (await queryReplySettings<ReplySettingsRecord & LanguageSettings>(of.roleId)).data?.[field] ===
          language,
        saved: language => remember({ [field]: language }),
      })
    this.text = choice('dialogueTextLanguage')
    this.voice = choice('dialogueVoiceLanguage')
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isSaving() {
    return this.text.isSaving || this.voice.isSaving
  }

  get isUnclear() {
    return this.text.isUnclear || this.voice.isUnclear
  }

  get textLabel() {
    return getDialogueLanguageLabel(this.text.value)
  }

  get voiceLabel() {
    const { value } = this.voice
    const isSpoken = !value || isSupportedVoiceLanguage(this.supported, value)
    return getDialogueLanguageLabel(value) + (isSpoken ? '' : t('roleSettingNew.suffix.voice_unavailable'))
  }

  /** Why no voice language can be chosen; empty if one can. */
  get voiceHint() {
    return getVoiceLanguageEmptyText(this.supported)
  }

  get options(): DialogueLanguageOption[] {
    return this.choosing === 'voice'
      ? getDialogueVoiceLanguageOptions(this.supported)
      : getDialogueLanguageOptions()
  }

  setOffer(value: unknown) {
    this.isOffered = MarketConfig.isGlobal && isDialogueLanguageConfigEnabled(value, UserCenter.userId())
  }

  /** Call before a request. The returned function applies its response, except for languages chosen meanwhile. */
  since() {
    const isTextCurrent = this.text.since()
    const isVoiceCurrent = this.voice.since()
    return (settings: LanguageSettings) => {
      if (isTextCurrent()) this.text.setServerValue(settings.dialogueTextLanguage ?? '')
      if (isVoiceCurrent()) this.voice.setServerValue(settings.dialogueVoiceLanguage ?? '')
      this.#loadVoice(settings)
    }
  }

  #loadVoice({ supportedLanguages, voicePreferenceInvalid = false }: LanguageSettings) {
    this.supported = supportedLanguages
    this.isVoiceReplaced = voicePreferenceInvalid
  }

  onLanguagePress(kind: Kind) {
    if (!this.isOffered || this.isSaving) return
    this.choosing = kind
  }

  onLanguageSheetClose() {
    this.choosing = undefined
  }

  async onLanguageOptionPress(language: string): Promise<void> {
    const choice = this.choosing && this[this.choosing]
    this.choosing = undefined
    if (!choice || (language === choice.value && !choice.isUnclear)) return
    try {
      if (await choice.choose(language)) toast(t('roleSettingNew.toast.setting_success'))
    } catch (error) {
      toastError(error)
    }
  }
}
