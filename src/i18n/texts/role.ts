/*
 * Supplies the texts for a character's detail page, settings, identity card, history and unlock
 * messages as static data keyed by string. Each entry pairs an en string with a cn one and has no
 * tw field, so code reading tw from this table gets undefined and must be ready for that. The
 * first segment of a key names its group, and several groups cover the same ground: roleSetting
 * and roleSettingNew, for instance, both hold the reset warning word for word. Such copies are
 * independent entries, so a change of wording has to be made in each. Nothing here runs beyond
 * building the object.
 */
import type { Table } from './languages'

/**
 * A _2 suffix marks a different message, not a spare copy: the_character_version_is_too refuses
 * editing, while its _2 twin refuses copying, and the two real-name texts split the same way.
 * Swapping them would tell the user about the wrong action. Some limits are written into the text,
 * such as 5 characters for the form of address and 10 per misheard word, so changing such a limit
 * means editing every language by hand; others arrive through ${maxLength}. These texts only state
 * limits and enforce none. Markers are literal until replaced: count 3 turns '${count} available'
 * into "3 available". satisfies rejects an entry that doesn't fit Table while preserving the exact
 * key names.
 */
export const role = {
  'ids.alert.back_message': { en: 'Are you sure you want to return?', cn: '确定要返回吗？' },
  'ids.btn.start_chat': { en: 'Start chatting', cn: '开始聊天' },
  'ids.field.gender': { en: 'Gender', cn: '性别' },
  'ids.field.nickname': { en: 'How I am addressed', cn: '对我的称呼' },
  'ids.input.nickname_placeholder': { en: 'What the character calls me', cn: '角色怎么称呼我' },
  'ids.input.who_am_i_placeholder': {
    en: 'Role authentication for me\nPlease describe my personality traits and settings',
    cn: '角色对我的身份认知\n请描述我的性格特征和设定',
  },
  'ids.tip.default': {
    en: 'These chat settings apply only to the current character',
    cn: '以下对话设置仅对当前角色生效',
  },
  'ids.tip.unlock': {
    en: 'Customize your character identity card for immersive interactions. You can also skip this step and activate with one tap.',
    cn: '定制你的角色身份卡，让互动更有沉浸感。也可以跳过这一步，直接一键激活。',
  },
  'ids.title.default': { en: 'Conversation settings', cn: '对话设置' },
  'ids.title.the_character_s_perception_of': {
    en: 'The character’s perception of my gender',
    cn: '角色对我的性别认知',
  },
  'ids.title.unlock': { en: 'Unlocked', cn: '已解锁' },
  'ids.toast.activation_successful': { en: 'Activation successful', cn: '激活成功' },
  'ids.toast.name_too_long': { en: 'The title cannot exceed 5 characters', cn: '称呼不能超过5个字' },
  'ids.toast.who_am_i_too_long': {
    en: 'The “Who am I” field cannot exceed ${maxLength} characters',
    cn: '「我是谁」不能超过${maxLength}个字',
  },

  'roleDetail.alert.delete_title': { en: 'Delete role', cn: '删除角色' },
  'roleDetail.btn.recharge': { en: 'Go to recharge', cn: '去充值' },
  'roleDetail.btn.unlock_now': { en: 'Unlock now', cn: '立即解锁' },
  'roleDetail.share.qq': { en: 'QQ friends', cn: 'QQ好友' },
  'roleDetail.share.wechat': { en: 'WeChat friends', cn: '微信好友' },
  'roleDetail.toast.copy_success': { en: 'Copied successfully', cn: '复制成功' },

  'roleDetailNew.btn.activate_immediately': { en: 'Activate immediately', cn: '立即激活' },
  'roleDetailNew.btn.not_activated_yet': { en: 'Not activated yet', cn: '暂不激活' },
  'roleDetailNew.text.ai_generated_summary': { en: 'AI-generated summary', cn: 'AI生成简介' },
  'roleDetailNew.text.author': { en: 'Author:', cn: '作者：' },
  'roleDetailNew.text.copy_all_settings_of_current': {
    en: 'Copy all settings of current character\nGenerate a draft of a new role',
    cn: '复制当前角色的全部设定\n生成一个新角色草稿',
  },
  'roleDetailNew.text.count_available': { en: '${count} available', cn: '可用${count}个' },
  'roleDetailNew.text.count_outfits_auto_switch_by': {
    en: '${count} outfits: auto-switch by schedule',
    cn: '${count}套服饰：按日程自动切换',
  },
  'roleDetailNew.text.edit_current_role': { en: 'Edit current role?', cn: '要编辑当前角色吗？' },
  'roleDetailNew.text.like': { en: 'like', cn: '点赞' },
  'roleDetailNew.text.more_videos_available_after_activation': {
    en: 'More videos available after activation',
    cn: '激活后可查看更多视频',
  },
  'roleDetailNew.text.my_balance_balance': { en: 'My balance: ${balance}', cn: '我的余额：${balance}' },
  'roleDetailNew.text.occupation': { en: 'Occupation:', cn: '职业：' },
  'roleDetailNew.text.please_complete_real_name_authentication': {
    en: 'Please complete real-name authentication first\nAfter authentication, you can edit the role.',
    cn: '请先完成实名认证\n认证后即可编辑角色。',
  },
  'roleDetailNew.text.please_complete_real_name_authentication_2': {
    en: 'Please complete real-name authentication first\nAfter authentication, you can copy the role.',
    cn: '请先完成实名认证\n认证后即可复制角色。',
  },
  'roleDetailNew.text.recharge': { en: 'Recharge', cn: '充值' },
  'roleDetailNew.text.role_introduction': { en: 'Role introduction', cn: '角色简介' },
  'roleDetailNew.text.schedule': { en: 'Schedule:', cn: '日程：' },
  'roleDetailNew.text.share': { en: 'Share', cn: '分享' },
  'roleDetailNew.text.the_author_says': { en: 'The author says:', cn: '作者说：' },
  'roleDetailNew.text.the_current_diamond_balance_is': {
    en: 'The current diamond balance is insufficient, please recharge before unlocking the character.',
    cn: '当前钻石余额不足，请充值后再解锁角色。',
  },
  'roleDetailNew.text.the_role_cannot_be_retrieved': {
    en: 'The role cannot be retrieved after deletion\nAre you sure you want to delete the role?',
    cn: '角色删除后无法找回\n确定要删除角色吗？',
  },
  'roleDetailNew.title.activate_role': { en: 'Activate role', cn: '激活角色' },
  'roleDetailNew.title.album': { en: 'Album', cn: '相册' },
  'roleDetailNew.title.choose_unlock_method': { en: 'Choose unlock method', cn: '选择解锁方式' },
  'roleDetailNew.title.copy_role': { en: 'Copy role', cn: '复制角色' },
  'roleDetailNew.title.edit_role': { en: 'Edit role', cn: '编辑角色' },
  'roleDetailNew.title.not_enough_diamonds': { en: 'Not enough diamonds', cn: '钻石不足' },
  'roleDetailNew.title.outfits': { en: 'Outfits', cn: '服饰' },
  'roleDetailNew.title.unlock_now': { en: 'Unlock now', cn: '立即解锁' },
  'roleDetailNew.toast.activation_successful': { en: 'Activation successful', cn: '激活成功' },
  'roleDetailNew.toast.already_tied': { en: 'Already tied', cn: '已经绑定过了' },
  'roleDetailNew.toast.made_private': { en: 'Made private', cn: '已设为私密' },
  'roleDetailNew.toast.made_public': { en: 'Made public', cn: '已设为公开' },
  'roleDetailNew.toast.please_bind_first': { en: 'Please bind first', cn: '请先绑定设备' },
  'roleDetailNew.toast.the_character_version_is_too': {
    en: 'The character version is too old and cannot be edited.',
    cn: '角色版本过低，无法编辑。',
  },
  'roleDetailNew.toast.the_character_version_is_too_2': {
    en: 'The character version is too low and cannot be copied',
    cn: '角色版本过低，无法复制',
  },

  'roleHistory.title.character_history': { en: 'Character history', cn: '历史角色' },

  'roleOperationModal.text.copy_role': { en: 'Copy role', cn: '复制角色' },
  'roleOperationModal.text.edit_role': { en: 'Edit role', cn: '编辑角色' },

  'roleSetting.text.fill_in_various_words_that': {
    en: 'Fill in various words that are easily misheard by the character\nEach word should not exceed 10 characters, and words should be separated by line breaks.',
    cn: '填写容易被角色听错的各种词语\n每个词不超过10个字，词语之间用换行分隔。',
  },
  'roleSetting.text.my_id_card': { en: 'My ID card', cn: '我的身份卡' },
  'roleSetting.text.reset_character': { en: 'reset character', cn: '重置角色' },
  'roleSetting.text.reset_now': { en: 'Reset now', cn: '立即重置' },
  'roleSetting.text.resetting_the_character_will_clear': {
    en: 'Resetting the character will clear all chat history, affection progress, Moments, and diaries. Please proceed with care',
    cn: '重置角色将清空全部聊天记录、亲密度进度、朋友圈和日记，请谨慎操作',
  },
  'roleSetting.text.speech_recognition_error_correction': {
    en: 'Speech recognition error correction',
    cn: '语音识别纠错',
  },
  'roleSetting.text.you_can_fill_in_what': {
    en: 'You can fill in what the character calls me, my identity information, etc.',
    cn: '可填写角色对我的称呼、我的身份信息等',
  },
  'roleSetting.title.character_settings': { en: 'Character settings', cn: '角色设置' },
  'roleSetting.toast.reset_successful': { en: 'Reset successful', cn: '重置成功' },

  'roleSettingNew.btn.put_into_tolvi': { en: 'Add to Tolvi', cn: '放进Tolvi' },
  'roleSettingNew.btn.reset_now': { en: 'Reset now', cn: '立即重置' },
  'roleSettingNew.device.select_title': { en: 'Choose it', cn: '选择Tolvi' },
  'roleSettingNew.empty.outfits': { en: 'No clothing data yet', cn: '暂无服饰数据' },
  'roleSettingNew.field.dialogue_lang': { en: 'Dialogue language', cn: '对话语言' },
  'roleSettingNew.field.dialogue_lang_desc': {
    en: "Set the text language and the voice language used for the character's replies. The voice language must match a language the current voice supports.",
    cn: '设置角色回复使用的文本语言和音色语言。音色语言需要是当前音色支持的语言。',
  },
  'roleSettingNew.field.dialogue_text_lang': { en: 'Dialogue text language', cn: '对话文本语言' },
  'roleSettingNew.field.dialogue_text_lang_sub': {
    en: 'Used for this character’s replies, new schedules, and inner monologue.',
    cn: '用于该角色的回复、新日程和内心独白。',
  },
  'roleSettingNew.field.dialogue_voice_lang': { en: 'Dialogue voice language', cn: '对话音色语言' },
  'roleSettingNew.field.my_gender': { en: 'My gender', cn: '我的性别' },
  'roleSettingNew.field.my_gender_sub': {
    en: 'The character’s perception of my gender',
    cn: '角色对我的性别认知',
  },
  'roleSettingNew.field.my_name': { en: 'My name', cn: '我的称呼' },
  'roleSettingNew.field.my_name_sub': { en: 'What the character calls me', cn: '角色怎么称呼我' },
  'roleSettingNew.field.reply': { en: 'Character reply', cn: '角色回复' },
  'roleSettingNew.field.reset_desc': {
    en: 'Resetting the character will clear all chat history, affection progress, Moments, and diaries. Please proceed with care',
    cn: '重置角色将清空全部聊天记录、亲密度进度、朋友圈和日记，请谨慎操作',
  },
  'roleSettingNew.field.reset_title': { en: 'reset character', cn: '重置角色' },
  'roleSettingNew.field.voice_correction': { en: 'Speech recognition error correction', cn: '语音识别纠错' },
  'roleSettingNew.field.voice_correction_sub': {
    en: 'Fill in various words that are easily misheard by the character\nEach word should not exceed 10 characters, and words should be separated by line breaks.',
    cn: '填写容易被角色听错的各种词语\n每个词不超过10个字，词语之间用换行分隔。',
  },
  'roleSettingNew.field.who_am_i_sub': {
    en: 'The character’s perception of my identity',
    cn: '角色对我的身份认知',
  },
  'roleSettingNew.input.my_name_placeholder': {
    en: 'Fill in what the character calls me',
    cn: '填写角色对我的称呼',
  },
  'roleSettingNew.input.who_am_i_placeholder': {
    en: 'Describe my personality traits and settings',
    cn: '描述我的性格特征和设定',
  },
  'roleSettingNew.label.intimacy': { en: 'intimacy', cn: '亲密度' },
  'roleSettingNew.outfit.unnamed': { en: 'Unnamed clothing', cn: '未命名服饰' },
  'roleSettingNew.section.dialogue': { en: 'Conversation settings', cn: '对话设置' },
  'roleSettingNew.section.outfits': { en: 'Outfits', cn: '服饰' },
  'roleSettingNew.suffix.voice_unavailable': { en: '(Currently unavailable)', cn: '（当前不可用）' },
  'roleSettingNew.toast.activated_to_tolvi': {
    en: 'Already activated to the selected Tolvi',
    cn: '已激活到选中的Tolvi',
  },
  'roleSettingNew.toast.device_info_invalid': {
    en: 'The device information is abnormal, please select again.',
    cn: '设备信息异常，请重新选择。',
  },
  'roleSettingNew.toast.device_list_failed': { en: 'Failed to get device list', cn: '获取设备列表失败' },
  'roleSettingNew.toast.need_device': { en: 'Please select a device first', cn: '请先选择设备' },
  'roleSettingNew.toast.reset_success': { en: 'Reset successful', cn: '重置成功' },
  'roleSettingNew.toast.role_info_invalid': {
    en: 'The character information is abnormal, please try again later.',
    cn: '角色信息异常，请稍后重试。',
  },
  'roleSettingNew.toast.setting_success': { en: 'Setup successful', cn: '设置成功' },
  'roleSettingNew.toast.voice_changed': {
    en: "The character's voice has changed, so the default voice language is now used.",
    cn: '角色音色已变更，现使用默认音色语言。',
  },
  'roleSettingNew.warning.name_exceed': { en: 'More than ${num} words', cn: '超出${num}个字' },

  'unlockedSuccessModal.text.long_press_to_browse_characters': {
    en: 'Long press to browse characters and open emotional links',
    cn: '长按浏览角色，开启情感链接',
  },
  'unlockedSuccessModal.text.next_step_set_up_the': {
    en: 'Next step, set up the ID card',
    cn: '下一步，设置身份卡',
  },
} satisfies Table
