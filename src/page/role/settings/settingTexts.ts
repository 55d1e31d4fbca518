import type { TextKey } from '../../../i18n/texts'

/** Texts of both settings pages. Each page has its own keys, as servers may send different translations. */
export interface SettingTexts {
  words: TextKey
  wordsHint: TextKey
  reset: TextKey
  resetNote: TextKey
  resetNow: TextKey
  /** Confirms the question before a reset. */
  resetConfirm: TextKey
  resetDone: TextKey
}

export const newTexts: SettingTexts = {
  words: 'roleSettingNew.field.voice_correction',
  wordsHint: 'roleSettingNew.field.voice_correction_sub',
  reset: 'roleSettingNew.field.reset_title',
  resetNote: 'roleSettingNew.field.reset_desc',
  resetNow: 'roleSettingNew.btn.reset_now',
  resetConfirm: 'roleSettingNew.btn.reset_now',
  resetDone: 'roleSettingNew.toast.reset_success',
}

export const olderTexts: SettingTexts = {
  words: 'roleSetting.text.speech_recognition_error_correction',
  wordsHint: 'roleSetting.text.fill_in_various_words_that',
  reset: 'roleSetting.text.reset_character',
  resetNote: 'roleSetting.text.resetting_the_character_will_clear',
  resetNow: 'roleSetting.text.reset_now',
  resetConfirm: 'common.btn.ok',
  resetDone: 'roleSetting.toast.reset_successful',
}
