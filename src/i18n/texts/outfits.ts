import type { Table } from './languages'

export const outfits = {
  'costumeCreate.btn.create_now': { en: 'Create now' },
  'costumeCreate.placeholder.fill_in_the_applicable_scenarios': {
    en: 'Fill in the applicable scenarios for this outfit. Multiple scenarios can be separated by commas, such as: at home, sleeping, and cooking.',
  },
  'costumeCreate.placeholder.name_this_outfit': { en: 'Name this outfit' },
  'costumeCreate.text.1_a_1_1_aspect': {
    en: '1. A 1:1 aspect ratio, with the character standing and facing forward',
  },
  'costumeCreate.text.2_a_clean_simple_background': {
    en: '2. A clean, simple background clearly separated from the character',
  },
  'costumeCreate.text.applicable_scenarios': { en: 'Applicable scenarios*' },
  'costumeCreate.text.check_the_character_s_pose': {
    en: "Check the character's pose and whether the original background has been cleanly removed",
  },
  'costumeCreate.text.clothing_is_being_generated_estimated': {
    en: 'Clothing is being generated\nEstimated to take 2-5 minutes',
  },
  'costumeCreate.text.clothing_name': { en: 'Clothing name*' },
  'costumeCreate.text.cost_of_creation': { en: 'cost of creation' },
  'costumeCreate.text.couldn_t_start_the_preview': { en: "Couldn't start the preview" },
  'costumeCreate.text.delete_clothingname_this_cannot_be': {
    en: 'Delete ${clothingName}? This cannot be undone.',
  },
  'costumeCreate.text.dialogue_drawing': { en: 'dialogue drawing' },
  'costumeCreate.text.failed_to_upload_clothing_reference': {
    en: 'Failed to upload clothing reference picture:${status}',
  },
  'costumeCreate.text.for_best_results_use_an': {
    en: 'For best results, use an image that meets these requirements',
  },
  'costumeCreate.text.for_dialogue_drawings_it_is': {
    en: 'For dialogue drawings, it is recommended to use a frontal standing image of the character from head to thigh.\nCan be supplemented with full body pictures from head to toe',
  },
  'costumeCreate.text.full_body_painting': { en: 'Full body painting' },
  'costumeCreate.text.image_upload_failed_status': { en: 'Image upload failed:${status}' },
  'costumeCreate.text.optional': { en: 'Optional' },
  'costumeCreate.text.preview': { en: 'Preview' },
  'costumeCreate.text.the_clothing': { en: 'The clothing' },
  'costumeCreate.text.the_vertical_painting_is_being': {
    en: 'The vertical painting is being generated\nEstimated to take 2-5 minutes',
  },
  'costumeCreate.text.upload_image_1_1': { en: 'Upload image(1:1)' },
  'costumeCreate.text.upload_pictures_9_16': { en: 'Upload pictures(9:16)' },
  'costumeCreate.text.use_a_reference_image_to': {
    en: 'Use a reference image to generate a high-resolution, front-facing image of the character standing',
  },
  'costumeCreate.text.warm_reminder_when_creating_a': {
    en: 'Warm reminder: When creating a character, a corresponding expression video will be generated based on the clothing. Each set of clothing will generate',
  },
  'costumeCreate.text.when_the_face_proportions_are': {
    en: 'When the face proportions are too small or the picture is blurry\nThe generated facial expression animation may have facial features distortion',
  },
  'costumeCreate.title.ai_generated': { en: 'AI generated' },
  'costumeCreate.title.clothing_settings': { en: 'Clothing settings' },
  'costumeCreate.title.create_an_outfit': { en: 'Create an outfit' },
  'costumeCreate.title.delete_clothing': { en: 'Delete clothing' },
  'costumeCreate.title.edit_clothing': { en: 'Edit clothing' },
  'costumeCreate.title.preview_outfit': { en: 'Preview outfit' },
  'costumeCreate.title.reminder': { en: 'Reminder' },
  'costumeCreate.title.save_apparel': { en: 'save apparel' },
  'costumeCreate.title.upload_image': { en: 'Upload image' },
  'costumeCreate.toast.abnormal_clothing_information': { en: 'Abnormal clothing information' },
  'costumeCreate.toast.applicable_scenarios_can_contain_up': {
    en: 'Applicable scenarios can contain up to ${maxLength} characters',
  },
  'costumeCreate.toast.applicable_scenarios_cannot_be_empty': { en: 'Applicable scenarios cannot be empty' },
  'costumeCreate.toast.clothing_name_cannot_be_empty': { en: 'Clothing name cannot be empty' },
  'costumeCreate.toast.created_successfully': { en: 'Created successfully' },
  'costumeCreate.toast.dialogue_drawing_is_being_generated': { en: 'Dialogue drawing is being generated' },
  'costumeCreate.toast.full_body_portrait_is_being': { en: 'Full body portrait is being generated' },
  'costumeCreate.toast.please_fill_in_the_clothing': {
    en: 'Please fill in the clothing description or upload the clothing reference picture',
  },
  'costumeCreate.toast.please_upload_the_dialogue_drawing': {
    en: 'Please upload the dialogue drawing first',
  },
  'costumeCreate.toast.published_clothing_cannot_be_deleted': { en: 'Published clothing cannot be deleted' },
  'costumeCreate.toast.the_outfit_name_can_contain': {
    en: 'The outfit name can contain up to ${maxLength} characters',
  },

  'costumePreview.btn.ai_enhancement': { en: 'AI enhancement' },
  'costumePreview.btn.submitting': { en: 'Submitting' },
  'costumePreview.text.couldn_t_generate_the_preview': { en: "Couldn't generate the preview" },
  'costumePreview.text.couldn_t_start_the_preview': { en: "Couldn't start the preview" },
  'costumePreview.text.generating_preview': { en: 'Generating preview' },
  'costumePreview.text.if_the_chat_portrait_doesn': {
    en: "If the chat portrait doesn't follow the recommended composition (for example, the character isn't standing and facing forward, or blends into the background), skipping the preview may result in a poor outfit image. Skip the preview?",
  },
  'costumePreview.text.loading_preview': { en: 'Loading preview' },
  'costumePreview.text.please_keep_your_screen_unlocked': {
    en: 'Please keep your screen unlocked and stay in the app',
  },
  'costumePreview.text.please_retry_or_skip_the': { en: 'Please retry or skip the preview' },
  'costumePreview.text.preview_again': { en: 'Preview again' },
  'costumePreview.text.preview_image_not_found': { en: 'Preview image not found' },
  'costumePreview.text.preview_result_image_not_found': { en: 'Preview result image not found' },
  'costumePreview.text.return_to_the_crop_screen': { en: 'Return to the crop screen to edit the image?' },
  'costumePreview.text.skip_preview': { en: 'Skip preview' },
  'costumePreview.text.the_background_is_for_preview': {
    en: 'The background is for preview only and is not part of the character',
  },
  'costumePreview.text.the_image_hasn_t_been': {
    en: "The image hasn't been uploaded successfully. Please retry",
  },
  'costumePreview.text.unexpected_preview_task_status': { en: 'Unexpected preview task status' },
  'costumePreview.toast.original_image_not_found_please': {
    en: 'Original image not found. Please upload the image again and retry',
  },
  'costumePreview.toast.please_upload_a_reference_image': { en: 'Please upload a reference image first' },
} satisfies Table
