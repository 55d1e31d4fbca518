/*
 * Collects the texts for building a character: the creation steps, image and document uploads,
 * pickers for voice, style and scene, the list of the user's own works, and the membership payment
 * screen. It is a flat object with en and cn strings per key and no tw field. The export's name is
 * also just one of its key prefixes; keys starting with myWork, customTopic, dialogueLanguage or
 * vip live here too, so look a text up by its full key and not by guessing the table from the
 * prefix. The data is built once at module load and depends on Table for type checking only.
 */
import type { Table } from './languages'

/**
 * Several texts depend on one another. The 2 MB document limit is written in both
 * file_upload.rule_size and toast.file_too_large, and the profile hint is repeated in
 * input.custom_profile_placeholder and text.fill_in_the_relevant_information, so edit such pairs
 * together. clothes.generating quotes the label of btn.next, so renaming that button leaves the
 * hint pointing at a label that no longer exists. Limits such as 10MB, 300px and 250,000
 * characters are fixed wording, not values that code reads. Markers stay literal until replaced:
 * filled 3 and total 8 give "Filled in 3/8". Keys must be unique, as TypeScript rejects duplicate
 * names in an object literal.
 */
export const roleCreate = {
  'customTopic.placeholder.describe_the_topic': { en: 'Describe the topic', cn: '描述话题内容' },
  'customTopic.text.add_new_topic': { en: '+ Add new topic', cn: '+ 添加新话题' },
  'customTopic.text.topic_index': { en: 'Topic${index}', cn: '话题${index}' },

  'dialogueLanguage.text.failed_to_load_voice_language': {
    en: 'Failed to load voice language support. Please try again later.',
    cn: '音色语言能力加载失败，请稍后重试',
  },
  'dialogueLanguage.text.no_dialogue_languages_are_available': {
    en: 'No dialogue languages are available for this voice.',
    cn: '当前音色无可用对话语言',
  },
  'dialogueLanguage.text.this_voice_s_language_support': {
    en: "This voice's language support hasn't been confirmed yet, so it can't be set.",
    cn: '当前音色语言能力未确认，暂不可设置',
  },
  'dialogueLanguage.title.not_supported_by_this_voice': {
    en: 'Not supported by this voice',
    cn: '当前音色不支持',
  },

  'myWork.text.exit_management': { en: 'Exit management', cn: '退出管理' },
  'myWork.text.management': { en: 'management', cn: '管理' },
  'myWork.text.real_name_authentication_is_required': {
    en: 'Real-name authentication is required before creating a role',
    cn: '创建角色前需要先完成实名认证',
  },
  'myWork.text.real_name_authentication_is_required_2': {
    en: 'Real-name authentication is required before you can edit the role. Please complete the real-name authentication first.',
    cn: '编辑角色需要实名认证，请先完成实名认证。',
  },
  'myWork.text.the_role_cannot_be_retrieved': {
    en: 'The role cannot be retrieved after deletion\nAre you sure you want to delete the role?',
    cn: '角色删除后无法找回\n确定要删除角色吗？',
  },
  'myWork.title.cg_is_being_generated': { en: 'CG is being generated', cn: 'CG生成中' },
  'myWork.title.delete_selected_role': { en: 'Delete selected role', cn: '删除所选角色' },
  'myWork.title.draft': { en: 'draft', cn: '草稿' },
  'myWork.title.last_edited_modifytime': { en: 'Last edited ${modifyTime}', cn: '最近编辑 ${modifyTime}' },
  'myWork.title.no_role_introduction_has_been': {
    en: 'No role introduction has been filled in yet',
    cn: '暂未填写角色简介',
  },
  'myWork.title.not_named_yet': { en: 'Not named yet', cn: '暂未命名' },
  'myWork.title.private': { en: 'private', cn: '私密' },
  'myWork.title.public': { en: 'public', cn: '公开' },
  'myWork.title.published': { en: 'Published', cn: '已发布' },
  'myWork.title.under_review': { en: 'Under review', cn: '审核中' },
  'myWork.toast.generating_estimated_to_take_30': {
    en: 'Generating, estimated to take 30-60 minutes',
    cn: '生成中，预计需要30-60分钟',
  },
  'myWork.toast.the_character_version_is_too': {
    en: 'The character version is too low, please recreate the character',
    cn: '角色版本过低，请重新创建角色',
  },

  'payMemberModal.text.membership_service': { en: 'Membership service', cn: '会员服务' },

  'pickerActiveModal.text.kestrune_interaction_method': {
    en: 'Kestrune interaction method',
    cn: 'Kestrune互动方式',
  },
  'pickerActiveModal.title.applicable_people': { en: 'Applicable people:', cn: '适用人群：' },
  'pickerActiveModal.title.features': { en: 'Features:', cn: '特点：' },
  'pickerActiveModal.title.interaction_method': { en: 'Interaction method:', cn: '互动方式：' },

  'pickerSceneModal.text.kestrune_usage_scenario': { en: 'Kestrune usage scenario', cn: 'Kestrune使用场景' },

  'pickerSoundModal.empty.refresh': { en: 'Refresh', cn: '刷新' },
  'pickerSoundModal.empty.there_are_no_cloned_sounds': {
    en: 'There are no cloned sounds yet',
    cn: '还没有克隆的音色',
  },
  'pickerSoundModal.text.reason_for_failure': { en: 'Reason for failure:', cn: '失败原因：' },
  'pickerSoundModal.text.system_sound': { en: 'System sound', cn: '系统音色' },

  'pickerStyleModal.title.conversation_style_example': {
    en: 'Conversation style example',
    cn: '对话风格示例',
  },
  'pickerStyleModal.title.dialogue_style': { en: 'Dialogue style', cn: '对话风格' },

  'pickerWayModal.text.thinking_method': { en: 'Thinking method', cn: '思考方式' },
  'pickerWayModal.title.applicable_people': { en: 'Applicable people:', cn: '适用人群：' },
  'pickerWayModal.title.features': { en: 'Features:', cn: '特点：' },

  'roleCreate.actionsheet.ai_generate': { en: 'AI generated', cn: 'AI生成' },
  'roleCreate.actionsheet.pick_album': { en: 'Select from your photo library', cn: '从相册选择' },
  'roleCreate.actionsheet.upload_avatar': { en: 'Upload image(1:1)', cn: '上传图片(1:1)' },
  'roleCreate.actionsheet.upload_portrait': { en: 'Upload pictures(9:16)', cn: '上传图片(9:16)' },
  'roleCreate.actionsheet.voice_empty': { en: 'Please select a voice first', cn: '请先选择音色' },
  'roleCreate.actionsheet.voice_unavailable': { en: '(Currently unavailable)', cn: '（当前不可用）' },
  'roleCreate.alert.create_failed': { en: 'Creation failed', cn: '创建失败' },
  'roleCreate.alert.save_back_message': {
    en: 'The filled-in content on the current page will be automatically saved.',
    cn: '当前页面已填写的内容将自动保存。',
  },
  'roleCreate.alert.save_back_title': { en: 'Save and return', cn: '保存并返回' },
  'roleCreate.alert.save_failed': { en: 'Save failed', cn: '保存失败' },
  'roleCreate.badge.first_discount': { en: 'First time instant discount', cn: '首次立减' },
  'roleCreate.btn.add_tolvi': { en: 'Add Tolvi', cn: '添加Tolvi' },
  'roleCreate.btn.expand_profile': { en: 'Expand the complete profile', cn: '展开完整设定' },
  'roleCreate.btn.generating': { en: 'Generating', cn: '生成中' },
  'roleCreate.btn.got_it': { en: 'Got it', cn: '知道了' },
  'roleCreate.btn.mode_expert': { en: 'Expert mode', cn: '专家模式' },
  'roleCreate.btn.mode_quick': { en: 'Easy mode', cn: '简易模式' },
  'roleCreate.btn.next': { en: 'next', cn: '下一步' },
  'roleCreate.btn.previous': { en: 'Previous step', cn: '上一步' },
  'roleCreate.btn.retry': { en: 'retry', cn: '重试' },
  'roleCreate.btn.save_draft': { en: 'save', cn: '保存' },
  'roleCreate.cloth_selection.title': { en: 'Choose character costume', cn: '选择角色服饰' },
  'roleCreate.clothes.btn_add': { en: 'Add new clothing', cn: '添加新服饰' },
  'roleCreate.clothes.card_title': { en: 'character wardrobe', cn: '角色衣橱' },
  'roleCreate.clothes.generating': {
    en: 'Image forming\nEstimated to take 2-5 minutes\nYou can click Next to complete the character settings first.',
    cn: '形象生成中\n预计需要2-5分钟\n可点击「下一步」先完善角色设定。',
  },
  'roleCreate.cropper.avatar_tip': {
    en: 'When the face proportions are too small or the picture is blurry\nThe generated facial expression animation may have facial features distortion',
    cn: '人脸占比过小或图片模糊时\n生成的表情动画可能出现五官变形',
  },
  'roleCreate.cropper.portrait_tip': {
    en: 'Frame the half-body position to fit the round screen\nIt is recommended to choose a range from the top of the head to the abdomen for best results',
    cn: '框选半身位置以适配圆形屏幕\n建议选取头顶到腹部的范围，效果最佳',
  },
  'roleCreate.custom_cloth.btn_generate': { en: 'Generate setting diagram', cn: '生成设定图' },
  'roleCreate.custom_cloth.btn_regenerate': { en: 'Regenerate settings map', cn: '重新生成设定图' },
  'roleCreate.custom_cloth.desc_label': { en: 'Clothing description*', cn: '服饰描述*' },
  'roleCreate.custom_cloth.desc_placeholder': {
    en: 'Briefly describe the clothing style\nFor example: white short sleeves + jeans + white shoes\nYou can also upload clothing reference pictures for clothing reference',
    cn: '简要描述服饰风格\n例如：白色短袖+牛仔裤+白鞋\n也可以上传服饰参考图',
  },
  'roleCreate.custom_cloth.remove_ref': { en: 'Delete reference image', cn: '删除参考图' },
  'roleCreate.detail_image_modal.avatar_label': {
    en: 'Character avatar prompt words*',
    cn: '角色头像提示词*',
  },
  'roleCreate.detail_image_modal.avatar_placeholder': {
    en: 'Character avatar prompt words...',
    cn: '角色头像提示词...',
  },
  'roleCreate.detail_image_modal.btn_gen_avatar': { en: 'Generate character avatar', cn: '生成角色头像' },
  'roleCreate.detail_image_modal.btn_gen_portrait': { en: 'Generate image diagram', cn: '生成形象图' },
  'roleCreate.detail_image_modal.btn_regen_avatar': {
    en: 'Regenerate character avatar',
    cn: '重新生成角色头像',
  },
  'roleCreate.detail_image_modal.btn_regen_portrait': { en: 'Regenerate the image', cn: '重新生成形象图' },
  'roleCreate.detail_image_modal.portrait_label': { en: 'Image prompt words*', cn: '形象图提示词*' },
  'roleCreate.detail_image_modal.portrait_placeholder': {
    en: 'Image prompt words...',
    cn: '形象图提示词...',
  },
  'roleCreate.detail_image.btn_create': { en: 'Create now', cn: '立即创建' },
  'roleCreate.detail_image.btn_modify': { en: 'Modify picture', cn: '修改图片' },
  'roleCreate.detail_image.btn_preview': { en: 'Preview character details page', cn: '预览角色详情页' },
  'roleCreate.detail_image.cloth_placeholder': { en: 'Please select clothing', cn: '请选择服饰' },
  'roleCreate.detail_image.label_avatar': { en: 'Character avatar', cn: '角色头像' },
  'roleCreate.detail_image.label_portrait': { en: 'Imagery', cn: '形象图' },
  'roleCreate.detail_image.state_cancelled': { en: 'Cancelled', cn: '已取消' },
  'roleCreate.detail_image.state_failed': { en: 'Build failed', cn: '生成失败' },
  'roleCreate.empty.no_tolvi': { en: 'No Tolvi yet', cn: '还没有Tolvi' },
  'roleCreate.error.content_violation': { en: 'Content violation', cn: '内容违规' },
  'roleCreate.file_upload.as_role': { en: 'as a character reference', cn: '作为角色参考' },
  'roleCreate.file_upload.as_world': { en: 'As a worldview reference', cn: '作为世界观参考' },
  'roleCreate.file_upload.btn_generate_full': { en: 'Generate a complete character', cn: '生成完整角色' },
  'roleCreate.file_upload.card_title': { en: 'AI-assisted creation', cn: 'AI辅助创作' },
  'roleCreate.file_upload.ref_role_name_placeholder': {
    en: 'Fill in the name of the character to be referenced',
    cn: '填写需要参考的角色名字',
  },
  'roleCreate.file_upload.ref_title': {
    en: 'Documents can be uploaded as character reference',
    cn: '可上传文档作为角色参考',
  },
  'roleCreate.file_upload.replace': { en: 'Replace document', cn: '更换文档' },
  'roleCreate.file_upload.rule_format': { en: 'TXT format', cn: 'TXT格式' },
  'roleCreate.file_upload.rule_lang': { en: 'Chinese/English only', cn: '仅支持中文/英文' },
  'roleCreate.file_upload.rule_size': { en: 'Maximum 2Mb', cn: '最大2Mb' },
  'roleCreate.file_upload.upload_success': { en: 'Upload successful', cn: '上传成功' },
  'roleCreate.generate_modal.message': {
    en: 'The AI model will refer to the content in the document to generate character settings\nThe content already filled in on the current page will be overwritten.\nThe generation process is expected to take 2-3 minutes',
    cn: 'AI模型将参考文档内容生成角色设定\n当前页面已填写的内容将被覆盖。\n生成过程预计需要2-3分钟',
  },
  'roleCreate.generate_modal.message_failed': {
    en: 'Character setting generation failed',
    cn: '角色设定生成失败',
  },
  'roleCreate.generate_modal.title': { en: 'Generate character settings', cn: '生成角色设定' },
  'roleCreate.guide_link': { en: 'Creation Guide', cn: '创作指南' },
  'roleCreate.image_actionsheet.delete': { en: 'Delete picture', cn: '删除图片' },
  'roleCreate.image_actionsheet.replace': { en: 'Change picture', cn: '更换图片' },
  'roleCreate.image_actionsheet.view': { en: 'View large image', cn: '查看大图' },
  'roleCreate.image_upload.card_title': { en: 'Image reference', cn: '形象参考' },
  'roleCreate.image_upload.full_body': { en: 'Full body reference picture', cn: '全身参考图' },
  'roleCreate.input.custom_profile_placeholder': {
    en: 'Fill in the relevant information of the character, including but not limited to personality, personality, identity, background experience, chat style, relationship with the user, etc. The AI model will generate a complete character based on the filled in information.',
    cn: '填写角色的相关信息，包括但不限于性格、个性、身份、背景经历、聊天风格、与用户的关系等，AI模型将根据填写的信息生成完整角色。',
  },
  'roleCreate.input.pricing_placeholder': { en: 'Minimum price: 0', cn: '最低售价：0' },
  'roleCreate.quick.dialogue_portrait': { en: 'dialogue drawing', cn: '对话立绘' },
  'roleCreate.section.tolvi_manage': { en: 'Tolvi management', cn: 'Tolvi管理' },
  'roleCreate.settlement.card_title_fallback': { en: 'Creation Settlement', cn: '创作结算' },
  'roleCreate.settlement.cg_desc_fallback': {
    en: 'The more CG videos there are, the richer the schedule of character presentations will be.',
    cn: 'CG视频越多，角色呈现的日程动态就越丰富。',
  },
  'roleCreate.settlement.cg_label_fallback': { en: 'Select the number of CG videos', cn: '选择CG视频数量' },
  'roleCreate.settlement.cloth_desc_fallback': {
    en: 'A variety of dialogue expression videos of the character will be generated using the selected clothing.',
    cn: '将用所选服饰生成角色的多种对话表情视频。',
  },
  'roleCreate.settlement.cloth_label_fallback': { en: 'Enable character clothing', cn: '启用角色服饰' },
  'roleCreate.settlement.empty_image': { en: 'No pictures yet', cn: '暂无图片' },
  'roleCreate.settlement.empty_outfit': { en: 'No clothing yet', cn: '暂无服饰' },
  'roleCreate.step.subtitle_filled': { en: 'Filled in ${filled}/${total}', cn: '已填写${filled}/${total}' },
  'roleCreate.text.fill_in_the_relevant_information': {
    en: 'Fill in the relevant information of the character, including but not limited to personality, personality, identity, background experience, chat style, relationship with the user, etc. The AI model will generate a complete character based on the filled in information.',
    cn: '填写角色的相关信息，包括但不限于性格、个性、身份、背景经历、聊天风格、与用户的关系等，AI模型将根据填写的信息生成完整角色。',
  },
  'roleCreate.toast.avatar_failed': {
    en: 'Character avatar generation failed, please generate again.',
    cn: '角色头像生成失败，请重新生成。',
  },
  'roleCreate.toast.avatar_generating': {
    en: 'Character avatar is being generated, please try again later.',
    cn: '角色头像生成中，请稍后再试。',
  },
  'roleCreate.toast.avatar_prompt_required': {
    en: 'The character avatar prompt word cannot be empty',
    cn: '角色头像提示词不能为空',
  },
  'roleCreate.toast.current_dialogue_failed': {
    en: 'The current dialogue portrait was not generated successfully. Please regenerate or choose other costumes.',
    cn: '当前对话立绘未生成成功，请重新生成或选择其他服饰。',
  },
  'roleCreate.toast.current_fullbody_failed': {
    en: 'The current full body portrait has not been generated successfully. Please regenerate or choose other clothing.',
    cn: '当前全身立绘未生成成功，请重新生成或选择其他服饰。',
  },
  'roleCreate.toast.detail_image_upload_failed_status': {
    en: 'Detailed image upload failed:${status}',
    cn: '详情图上传失败:${status}',
  },
  'roleCreate.toast.dialogue_processing': {
    en: 'The dialogue rendering is being processed, please try again later.',
    cn: '对话立绘处理中，请稍后再试。',
  },
  'roleCreate.toast.file_too_large': { en: 'File size cannot exceed 2MB', cn: '文件大小不能超过2MB' },
  'roleCreate.toast.fullbody_upload_failed': {
    en: 'Full body reference picture upload failed: ${status}',
    cn: '全身参考图上传失败：${status}',
  },
  'roleCreate.toast.generating_role': { en: 'Character generation in progress', cn: '角色生成中' },
  'roleCreate.toast.image_sensitive': {
    en: 'The picture contains sensitive information, please change the picture',
    cn: '图片含有敏感信息，请更换图片',
  },
  'roleCreate.toast.image_too_large': {
    en: 'Please upload images smaller than 10MB',
    cn: '请上传小于10MB的图片',
  },
  'roleCreate.toast.image_upload_failed': { en: 'Image upload failed', cn: '图片上传失败' },
  'roleCreate.toast.image_upload_failed_status': {
    en: 'Image upload failed:${status}',
    cn: '图片上传失败:${status}',
  },
  'roleCreate.toast.need_detail_first': {
    en: 'Please generate the character details map first',
    cn: '请先生成角色详情图',
  },
  'roleCreate.toast.need_file_first': { en: 'Please upload the file first', cn: '请先上传文件' },
  'roleCreate.toast.need_fullbody_first': {
    en: 'Please upload a full body reference picture first',
    cn: '请先上传全身参考图',
  },
  'roleCreate.toast.need_one_outfit': {
    en: 'At least one set of clothing must be enabled before creating a character',
    cn: '创建角色前至少需要启用一套服饰',
  },
  'roleCreate.toast.need_outfit_first': { en: 'Please choose clothing first', cn: '请先选择服饰' },
  'roleCreate.toast.outfit_generating': {
    en: 'Character costumes are being generated, please try again later.',
    cn: '角色服饰生成中，请稍后再试。',
  },
  'roleCreate.toast.outfit_not_exist': {
    en: 'The selected clothing does not exist, please select again',
    cn: '所选服饰不存在，请重新选择',
  },
  'roleCreate.toast.portrait_failed': {
    en: 'Image generation failed, please generate again',
    cn: '形象图生成失败，请重新生成',
  },
  'roleCreate.toast.portrait_generating': {
    en: 'The image is being generated, please try again later.',
    cn: '形象图生成中，请稍后再试。',
  },
  'roleCreate.toast.portrait_prompt_required': {
    en: 'Image prompt word cannot be empty',
    cn: '形象图提示词不能为空',
  },
  'roleCreate.toast.resolution_low': {
    en: 'The resolution is too low, please upload an image with a width and height greater than 300px.',
    cn: '图片分辨率过低，请上传宽高均大于300px的图片。',
  },
  'roleCreate.toast.selected_dialogue_failed': {
    en: 'The selected dialogue portrait was not generated successfully. Please regenerate or choose another costume.',
    cn: '所选对话立绘未生成成功，请重新生成或选择其他服饰。',
  },
  'roleCreate.toast.selected_fullbody_failed': {
    en: 'The selected full-body portrait was not generated successfully. Please regenerate or choose other clothing.',
    cn: '所选全身立绘未生成成功，请重新生成或选择其他服饰。',
  },
  'roleCreate.toast.text_too_long': {
    en: 'The text entered cannot exceed 250,000 characters',
    cn: '输入的文本不能超过250,000字',
  },
  'roleCreate.toast.upload_dialogue_first': { en: 'Please upload a dialogue portrait', cn: '请上传对话立绘' },

  'vip.text.limited_time': { en: 'Limited time', cn: '限时' },
  'vip.text.please_read_before_opening': { en: 'Please read before opening', cn: '开通前请阅读' },
  'vip.text.valid_until': { en: 'Valid until:', cn: '有效期至：' },
  'vip.title.confirm_agreement_and_pay': { en: 'Confirm agreement and pay', cn: '确认协议并支付' },
  'vip.title.member_service_agreement': { en: '《Member Service Agreement》', cn: '《会员服务协议》' },
  'vip.title.original': { en: 'Original', cn: '原价' },
} satisfies Table
