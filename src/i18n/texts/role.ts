import type { Table } from './languages'

export const role = {
  'ids.alert.back_message': { en: 'Are you sure you want to return?' },
  'ids.btn.start_chat': { en: 'Start chatting' },
  'ids.field.gender': { en: 'Gender' },
  'ids.field.nickname': { en: 'How I am addressed' },
  'ids.input.nickname_placeholder': { en: 'What the character calls me' },
  'ids.input.who_am_i_placeholder': {
    en: 'Role authentication for me\nPlease describe my personality traits and settings',
  },
  'ids.tip.default': { en: 'These chat settings apply only to the current character' },
  'ids.tip.unlock': {
    en: 'Customize your character identity card for immersive interactions. You can also skip this step and activate with one tap.',
  },
  'ids.title.default': { en: 'Conversation settings' },
  'ids.title.the_character_s_perception_of': { en: 'The character’s perception of my gender' },
  'ids.title.unlock': { en: 'Unlocked' },
  'ids.toast.activation_successful': { en: 'Activation successful' },
  'ids.toast.name_too_long': { en: 'The title cannot exceed 5 characters' },
  'ids.toast.who_am_i_too_long': { en: 'The “Who am I” field cannot exceed ${maxLength} characters' },

  'roleDetail.alert.delete_title': { en: 'Delete role' },
  'roleDetail.btn.recharge': { en: 'Go to recharge' },
  'roleDetail.btn.unlock_now': { en: 'Unlock now' },
  'roleDetail.share.qq': { en: 'QQ friends' },
  'roleDetail.share.wechat': { en: 'WeChat friends' },
  'roleDetail.toast.copy_success': { en: 'Copied successfully' },

  'roleDetailNew.btn.activate_immediately': { en: 'Activate immediately' },
  'roleDetailNew.btn.not_activated_yet': { en: 'Not activated yet' },
  'roleDetailNew.text.ai_generated_summary': { en: 'AI-generated summary' },
  'roleDetailNew.text.author': { en: 'Author:' },
  'roleDetailNew.text.copy_all_settings_of_current': {
    en: 'Copy all settings of current character\nGenerate a draft of a new role',
  },
  'roleDetailNew.text.count_available': { en: '${count} available' },
  'roleDetailNew.text.count_outfits_auto_switch_by': { en: '${count} outfits: auto-switch by schedule' },
  'roleDetailNew.text.edit_current_role': { en: 'Edit current role?' },
  'roleDetailNew.text.like': { en: 'like' },
  'roleDetailNew.text.more_videos_available_after_activation': {
    en: 'More videos available after activation',
  },
  'roleDetailNew.text.my_balance_balance': { en: 'My balance: ${balance}' },
  'roleDetailNew.text.occupation': { en: 'Occupation:' },
  'roleDetailNew.text.please_complete_real_name_authentication': {
    en: 'Please complete real-name authentication first\nAfter authentication, you can edit the role.',
  },
  'roleDetailNew.text.please_complete_real_name_authentication_2': {
    en: 'Please complete real-name authentication first\nAfter authentication, you can copy the role.',
  },
  'roleDetailNew.text.recharge': { en: 'Recharge' },
  'roleDetailNew.text.role_introduction': { en: 'Role introduction' },
  'roleDetailNew.text.schedule': { en: 'Schedule:' },
  'roleDetailNew.text.share': { en: 'Share' },
  'roleDetailNew.text.the_author_says': { en: 'The author says:' },
  'roleDetailNew.text.the_current_diamond_balance_is': {
    en: 'The current diamond balance is insufficient, please recharge before unlocking the character.',
  },
  'roleDetailNew.text.the_role_cannot_be_retrieved': {
    en: 'The role cannot be retrieved after deletion\nAre you sure you want to delete the role?',
  },
  'roleDetailNew.title.activate_role': { en: 'Activate role' },
  'roleDetailNew.title.album': { en: 'Album' },
  'roleDetailNew.title.choose_unlock_method': { en: 'Choose unlock method' },
  'roleDetailNew.title.copy_role': { en: 'Copy role' },
  'roleDetailNew.title.edit_role': { en: 'Edit role' },
  'roleDetailNew.title.not_enough_diamonds': { en: 'Not enough diamonds' },
  'roleDetailNew.title.outfits': { en: 'Outfits' },
  'roleDetailNew.title.unlock_now': { en: 'Unlock now' },
  'roleDetailNew.toast.activation_successful': { en: 'Activation successful' },
  'roleDetailNew.toast.already_tied': { en: 'Already tied' },
  'roleDetailNew.toast.made_private': { en: 'Made private' },
  'roleDetailNew.toast.made_public': { en: 'Made public' },
  'roleDetailNew.toast.please_bind_first': { en: 'Please bind first' },
  'roleDetailNew.toast.the_character_version_is_too': {
    en: 'The character version is too old and cannot be edited.',
  },
  'roleDetailNew.toast.the_character_version_is_too_2': {
    en: 'The character version is too low and cannot be copied',
  },

  'roleHistory.title.character_history': { en: 'Character history' },

  'roleOperationModal.text.copy_role': { en: 'Copy role' },
  'roleOperationModal.text.edit_role': { en: 'Edit role' },

  'roleSetting.text.fill_in_various_words_that': {
    en: 'Fill in various words that are easily misheard by the character\nEach word should not exceed 10 characters, and words should be separated by line breaks.',
  },
  'roleSetting.text.my_id_card': { en: 'My ID card' },
  'roleSetting.text.reset_character': { en: 'reset character' },
  'roleSetting.text.reset_now': { en: 'Reset now' },
  'roleSetting.text.resetting_the_character_will_clear': {
    en: 'Resetting the character will clear all chat history, affection progress, Moments, and diaries. Please proceed with care',
  },
  'roleSetting.text.speech_recognition_error_correction': { en: 'Speech recognition error correction' },
  'roleSetting.text.you_can_fill_in_what': {
    en: 'You can fill in what the character calls me, my identity information, etc.',
  },
  'roleSetting.title.character_settings': { en: 'Character settings' },
  'roleSetting.toast.reset_successful': { en: 'Reset successful' },

  'roleSettingNew.btn.put_into_tolvi': { en: 'Add to Tolvi' },
  'roleSettingNew.btn.reset_now': { en: 'Reset now' },
  'roleSettingNew.device.select_title': { en: 'Choose it' },
  'roleSettingNew.empty.outfits': { en: 'No clothing data yet' },
  'roleSettingNew.field.dialogue_lang': { en: 'Dialogue language' },
  'roleSettingNew.field.dialogue_lang_desc': {
    en: "Set the text language and the voice language used for the character's replies. The voice language must match a language the current voice supports.",
  },
  'roleSettingNew.field.dialogue_text_lang': { en: 'Dialogue text language' },
  'roleSettingNew.field.dialogue_text_lang_sub': {
    en: 'Used for this character’s replies, new schedules, and inner monologue.',
  },
  'roleSettingNew.field.dialogue_voice_lang': { en: 'Dialogue voice language' },
  'roleSettingNew.field.my_gender': { en: 'My gender' },
  'roleSettingNew.field.my_gender_sub': { en: 'The character’s perception of my gender' },
  'roleSettingNew.field.my_name': { en: 'My name' },
  'roleSettingNew.field.my_name_sub': { en: 'What the character calls me' },
  'roleSettingNew.field.reply': { en: 'Character reply' },
  'roleSettingNew.field.reset_desc': {
    en: 'Resetting the character will clear all chat history, affection progress, Moments, and diaries. Please proceed with care',
  },
  'roleSettingNew.field.reset_title': { en: 'reset character' },
  'roleSettingNew.field.voice_correction': { en: 'Speech recognition error correction' },
  'roleSettingNew.field.voice_correction_sub': {
    en: 'Fill in various words that are easily misheard by the character\nEach word should not exceed 10 characters, and words should be separated by line breaks.',
  },
  'roleSettingNew.field.who_am_i_sub': { en: 'The character’s perception of my identity' },
  'roleSettingNew.input.my_name_placeholder': { en: 'Fill in what the character calls me' },
  'roleSettingNew.input.who_am_i_placeholder': { en: 'Describe my personality traits and settings' },
  'roleSettingNew.label.intimacy': { en: 'intimacy' },
  'roleSettingNew.outfit.unnamed': { en: 'Unnamed clothing' },
  'roleSettingNew.section.dialogue': { en: 'Conversation settings' },
  'roleSettingNew.section.outfits': { en: 'Outfits' },
  'roleSettingNew.suffix.voice_unavailable': { en: '(Currently unavailable)' },
  'roleSettingNew.toast.activated_to_tolvi': { en: 'Already activated to the selected Tolvi' },
  'roleSettingNew.toast.device_info_invalid': {
    en: 'The device information is abnormal, please select again.',
  },
  'roleSettingNew.toast.device_list_failed': { en: 'Failed to get device list' },
  'roleSettingNew.toast.need_device': { en: 'Please select a device first' },
  'roleSettingNew.toast.reset_success': { en: 'Reset successful' },
  'roleSettingNew.toast.role_info_invalid': {
    en: 'The character information is abnormal, please try again later.',
  },
  'roleSettingNew.toast.setting_success': { en: 'Setup successful' },
  'roleSettingNew.toast.voice_changed': {
    en: "The character's voice has changed, so the default voice language is now used.",
  },
  'roleSettingNew.warning.name_exceed': { en: 'More than ${num} words' },

  'unlockedSuccessModal.text.long_press_to_browse_characters': {
    en: 'Long press to browse characters and open emotional links',
  },
  'unlockedSuccessModal.text.next_step_set_up_the': { en: 'Next step, set up the ID card' },
} satisfies Table
