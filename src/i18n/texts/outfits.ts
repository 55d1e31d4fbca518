/*
 * Holds the interface texts for creating, editing, deleting and previewing an outfit as one plain
 * lookup object, with no logic and no runtime imports, since the Table import is type-only and
 * erased. Each key leads to one entry that carries the same message in en, cn and tw. A caller
 * picks the entry by key and then the string by language; where the string has a ${...} marker,
 * the caller's side also has to supply the value. The keys fall into two prefix groups,
 * costumeCreate and costumePreview, and a few messages appear in both as separate entries that are
 * edited independently.
 */
import type { Table } from './languages'

/**
 * Strings use ordinary quotes, so ${clothingName}, ${status} and ${maxLength} are literal
 * characters, not template expressions: with maxLength replaced by 20, the toast reads "up to 20
 * characters". Keep each marker spelled identically in all languages, and don't switch to
 * backticks, which would evaluate the name at load. Each \n is a real line break inside the
 * message. Some cn and tw texts begin or end with a space, as in cost_of_creation; trimming it
 * closes the gap beside neighbouring text. The "1." and "2." of the image requirements are typed
 * by hand, so reordering means renumbering. satisfies checks entries against Table yet keeps the
 * exact keys in the type.
 */
export const outfits = {
  'costumeCreate.btn.create_now': { en: 'Create now', cn: '立即创建', tw: '立即建立' },
  'costumeCreate.placeholder.fill_in_the_applicable_scenarios': {
    en: 'Fill in the applicable scenarios for this outfit. Multiple scenarios can be separated by commas, such as: at home, sleeping, and cooking.',
    cn: '填写这套服饰的适用场景，多个场景可用逗号分隔，例如：居家、睡觉、做饭。',
    tw: '填寫這套服飾的適用場景，多個場景可用逗號分隔，例如：居家、睡覺、做飯。',
  },
  'costumeCreate.placeholder.name_this_outfit': {
    en: 'Name this outfit',
    cn: '给这套服饰起个名字',
    tw: '為這套服飾取個名字',
  },
  'costumeCreate.text.1_a_1_1_aspect': {
    en: '1. A 1:1 aspect ratio, with the character standing and facing forward',
    cn: '1. 图片比例为1:1，角色正面站立',
    tw: '1. 圖片比例為1:1，角色正面站立',
  },
  'costumeCreate.text.2_a_clean_simple_background': {
    en: '2. A clean, simple background clearly separated from the character',
    cn: '2. 背景干净简洁，与角色区分明显',
    tw: '2. 背景乾淨簡潔，與角色區分明顯',
  },
  'costumeCreate.text.applicable_scenarios': {
    en: 'Applicable scenarios*',
    cn: '适用场景*',
    tw: '適用場景*',
  },
  'costumeCreate.text.check_the_character_s_pose': {
    en: "Check the character's pose and whether the original background has been cleanly removed",
    cn: '查看角色姿势，以及原图背景是否已清除干净',
    tw: '查看角色姿勢，以及原圖背景是否已清除乾淨',
  },
  'costumeCreate.text.clothing_is_being_generated_estimated': {
    en: 'Clothing is being generated\nEstimated to take 2-5 minutes',
    cn: '服饰生成中\n预计需要2-5分钟',
    tw: '服飾生成中\n預計需要2-5分鐘',
  },
  'costumeCreate.text.clothing_name': { en: 'Clothing name*', cn: '服饰名称*', tw: '服飾名稱*' },
  'costumeCreate.text.cost_of_creation': { en: 'cost of creation', cn: ' 的创作费用', tw: ' 的創作費用' },
  'costumeCreate.text.couldn_t_start_the_preview': {
    en: "Couldn't start the preview",
    cn: '预览启动失败',
    tw: '無法開始預覽',
  },
  'costumeCreate.text.delete_clothingname_this_cannot_be': {
    en: 'Delete ${clothingName}? This cannot be undone.',
    cn: '确定删除${clothingName}吗？删除后无法恢复。',
    tw: '確定刪除${clothingName}嗎？刪除後無法恢復。',
  },
  'costumeCreate.text.dialogue_drawing': { en: 'dialogue drawing', cn: '对话立绘', tw: '對話立繪' },
  'costumeCreate.text.failed_to_upload_clothing_reference': {
    en: 'Failed to upload clothing reference picture:${status}',
    cn: '服饰参考图上传失败:${status}',
    tw: '服飾參考圖上傳失敗:${status}',
  },
  'costumeCreate.text.for_best_results_use_an': {
    en: 'For best results, use an image that meets these requirements',
    cn: '为获得最佳效果，请使用符合以下要求的图片',
    tw: '為獲得最佳效果，請使用符合以下要求的圖片',
  },
  'costumeCreate.text.for_dialogue_drawings_it_is': {
    en: 'For dialogue drawings, it is recommended to use a frontal standing image of the character from head to thigh.\nCan be supplemented with full body pictures from head to toe',
    cn: '对话立绘建议使用角色从头部到大腿的正面站立图。\n可补充从头到脚的全身图',
    tw: '對話立繪建議使用角色從頭部到大腿的正面站立圖。\n可補充從頭到腳的全身圖',
  },
  'costumeCreate.text.full_body_painting': { en: 'Full body painting', cn: '全身立绘', tw: '全身立繪' },
  'costumeCreate.text.image_upload_failed_status': {
    en: 'Image upload failed:${status}',
    cn: '图片上传失败:${status}',
    tw: '圖片上傳失敗:${status}',
  },
  'costumeCreate.text.optional': { en: 'Optional', cn: '选填', tw: '選填' },
  'costumeCreate.text.preview': { en: 'Preview', cn: '预览', tw: '預覽' },
  'costumeCreate.text.the_clothing': { en: 'The clothing', cn: '该服饰', tw: '該服飾' },
  'costumeCreate.text.the_vertical_painting_is_being': {
    en: 'The vertical painting is being generated\nEstimated to take 2-5 minutes',
    cn: '立绘生成中\n预计需要2-5分钟',
    tw: '立繪生成中\n預計需要2-5分鐘',
  },
  'costumeCreate.text.upload_image_1_1': {
    en: 'Upload image(1:1)',
    cn: '上传图片(1:1)',
    tw: '上傳圖片(1:1)',
  },
  'costumeCreate.text.upload_pictures_9_16': {
    en: 'Upload pictures(9:16)',
    cn: '上传图片(9:16)',
    tw: '上傳圖片(9:16)',
  },
  'costumeCreate.text.use_a_reference_image_to': {
    en: 'Use a reference image to generate a high-resolution, front-facing image of the character standing',
    cn: '使用参考图，生成角色正面站立的高清图片',
    tw: '使用參考圖，生成角色正面站立的高畫質圖片',
  },
  'costumeCreate.text.warm_reminder_when_creating_a': {
    en: 'Warm reminder: When creating a character, a corresponding expression video will be generated based on the clothing. Each set of clothing will generate',
    cn: '温馨提示：创建角色时会根据服饰生成对应的表情视频，每套服饰将产生 ',
    tw: '溫馨提示：建立角色時會根據服飾生成對應的表情影片，每套服飾將產生 ',
  },
  'costumeCreate.text.when_the_face_proportions_are': {
    en: 'When the face proportions are too small or the picture is blurry\nThe generated facial expression animation may have facial features distortion',
    cn: '人脸占比过小或图片模糊时\n生成的表情动画可能出现五官变形',
    tw: '人臉佔比過小或圖片模糊時\n生成的表情動畫可能出現五官變形',
  },
  'costumeCreate.title.ai_generated': { en: 'AI generated', cn: 'AI生成', tw: 'AI生成' },
  'costumeCreate.title.clothing_settings': { en: 'Clothing settings', cn: '服饰设定', tw: '服飾設定' },
  'costumeCreate.title.create_an_outfit': { en: 'Create an outfit', cn: '创建服饰', tw: '建立服飾' },
  'costumeCreate.title.delete_clothing': { en: 'Delete clothing', cn: '删除服饰', tw: '刪除服飾' },
  'costumeCreate.title.edit_clothing': { en: 'Edit clothing', cn: '编辑服饰', tw: '編輯服飾' },
  'costumeCreate.title.preview_outfit': { en: 'Preview outfit', cn: '预览服饰', tw: '預覽服飾' },
  'costumeCreate.title.reminder': { en: 'Reminder', cn: '提示', tw: '提示' },
  'costumeCreate.title.save_apparel': { en: 'save apparel', cn: '保存服饰', tw: '儲存服飾' },
  'costumeCreate.title.upload_image': { en: 'Upload image', cn: '上传图片', tw: '上傳圖片' },
  'costumeCreate.toast.abnormal_clothing_information': {
    en: 'Abnormal clothing information',
    cn: '服饰信息异常',
    tw: '服飾資訊異常',
  },
  'costumeCreate.toast.applicable_scenarios_can_contain_up': {
    en: 'Applicable scenarios can contain up to ${maxLength} characters',
    cn: '适用场景最多${maxLength}个字',
    tw: '適用場景最多${maxLength}個字',
  },
  'costumeCreate.toast.applicable_scenarios_cannot_be_empty': {
    en: 'Applicable scenarios cannot be empty',
    cn: '适用场景不能为空',
    tw: '適用場景不能為空',
  },
  'costumeCreate.toast.clothing_name_cannot_be_empty': {
    en: 'Clothing name cannot be empty',
    cn: '服饰名称不能为空',
    tw: '服飾名稱不能為空',
  },
  'costumeCreate.toast.created_successfully': { en: 'Created successfully', cn: '创建成功', tw: '建立成功' },
  'costumeCreate.toast.dialogue_drawing_is_being_generated': {
    en: 'Dialogue drawing is being generated',
    cn: '对话立绘生成中',
    tw: '對話立繪生成中',
  },
  'costumeCreate.toast.full_body_portrait_is_being': {
    en: 'Full body portrait is being generated',
    cn: '全身立绘生成中',
    tw: '全身立繪生成中',
  },
  'costumeCreate.toast.please_fill_in_the_clothing': {
    en: 'Please fill in the clothing description or upload the clothing reference picture',
    cn: '请填写服饰描述或上传服饰参考图',
    tw: '請填寫服飾描述或上傳服飾參考圖',
  },
  'costumeCreate.toast.please_upload_the_dialogue_drawing': {
    en: 'Please upload the dialogue drawing first',
    cn: '请先上传对话立绘',
    tw: '請先上傳對話立繪',
  },
  'costumeCreate.toast.published_clothing_cannot_be_deleted': {
    en: 'Published clothing cannot be deleted',
    cn: '已发布的服饰不能删除',
    tw: '已發布的服飾不能刪除',
  },
  'costumeCreate.toast.the_outfit_name_can_contain': {
    en: 'The outfit name can contain up to ${maxLength} characters',
    cn: '服饰名称最多${maxLength}个字',
    tw: '服飾名稱最多${maxLength}個字',
  },

  'costumePreview.btn.ai_enhancement': { en: 'AI enhancement', cn: 'AI优化', tw: 'AI優化' },
  'costumePreview.btn.submitting': { en: 'Submitting', cn: '提交中', tw: '提交中' },
  'costumePreview.text.couldn_t_generate_the_preview': {
    en: "Couldn't generate the preview",
    cn: '预览生成失败',
    tw: '預覽生成失敗',
  },
  'costumePreview.text.couldn_t_start_the_preview': {
    en: "Couldn't start the preview",
    cn: '预览启动失败',
    tw: '無法開始預覽',
  },
  'costumePreview.text.generating_preview': {
    en: 'Generating preview',
    cn: '正在生成预览',
    tw: '正在生成預覽',
  },
  'costumePreview.text.if_the_chat_portrait_doesn': {
    en: "If the chat portrait doesn't follow the recommended composition (for example, the character isn't standing and facing forward, or blends into the background), skipping the preview may result in a poor outfit image. Skip the preview?",
    cn: '如果对话立绘不符合推荐构图（例如角色没有正面站立，或与背景融为一体），跳过预览可能导致服饰效果不佳。确定跳过预览吗？',
    tw: '如果對話立繪不符合推薦構圖（例如角色沒有正面站立，或與背景融為一體），跳過預覽可能導致服飾效果不佳。確定跳過預覽嗎？',
  },
  'costumePreview.text.loading_preview': { en: 'Loading preview', cn: '正在加载预览', tw: '正在載入預覽' },
  'costumePreview.text.please_keep_your_screen_unlocked': {
    en: 'Please keep your screen unlocked and stay in the app',
    cn: '请保持屏幕解锁，并停留在应用内',
    tw: '請保持螢幕解鎖，並停留在 App 內',
  },
  'costumePreview.text.please_retry_or_skip_the': {
    en: 'Please retry or skip the preview',
    cn: '请重试或跳过预览',
    tw: '請再試一次或跳過預覽',
  },
  'costumePreview.text.preview_again': { en: 'Preview again', cn: '重新预览', tw: '重新預覽' },
  'costumePreview.text.preview_image_not_found': {
    en: 'Preview image not found',
    cn: '未找到预览图片',
    tw: '未找到預覽圖片',
  },
  'costumePreview.text.preview_result_image_not_found': {
    en: 'Preview result image not found',
    cn: '未找到预览结果图片',
    tw: '未找到預覽結果圖片',
  },
  'costumePreview.text.return_to_the_crop_screen': {
    en: 'Return to the crop screen to edit the image?',
    cn: '返回裁剪页面重新编辑图片吗？',
    tw: '返回裁切頁面重新編輯圖片嗎？',
  },
  'costumePreview.text.skip_preview': { en: 'Skip preview', cn: '跳过预览', tw: '跳過預覽' },
  'costumePreview.text.the_background_is_for_preview': {
    en: 'The background is for preview only and is not part of the character',
    cn: '背景仅供预览，不属于角色形象',
    tw: '背景僅供預覽，不屬於角色形象',
  },
  'costumePreview.text.the_image_hasn_t_been': {
    en: "The image hasn't been uploaded successfully. Please retry",
    cn: '图片尚未上传成功，请重试',
    tw: '圖片尚未上傳成功，請再試一次',
  },
  'costumePreview.text.unexpected_preview_task_status': {
    en: 'Unexpected preview task status',
    cn: '预览任务状态异常',
    tw: '預覽任務狀態異常',
  },
  'costumePreview.toast.original_image_not_found_please': {
    en: 'Original image not found. Please upload the image again and retry',
    cn: '未找到原图，请重新上传图片后重试',
    tw: '未找到原圖，請重新上傳圖片後重試',
  },
  'costumePreview.toast.please_upload_a_reference_image': {
    en: 'Please upload a reference image first',
    cn: '请先上传参考图',
    tw: '請先上傳參考圖',
  },
} satisfies Table
