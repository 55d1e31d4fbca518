import type { Table } from './languages'

export const voices = {
  'myVoice.text.exit_management': { en: 'Exit management' },
  'myVoice.text.management': { en: 'management' },
  'myVoice.text.reason_for_failure': { en: 'Reason for failure:' },
  'myVoice.text.the_sound_cannot_be_retrieved': {
    en: 'The sound cannot be retrieved after it is deleted.\nAre you sure you want to delete the sound?',
  },
  'myVoice.title.delete_selected_sound': { en: 'Delete selected sound' },
  'myVoice.title.delete_sound': { en: 'delete sound' },
  'myVoice.title.generated': { en: 'Generated' },
  'myVoice.title.not_named_yet': { en: 'Not named yet' },

  'voiceCreate.placeholder.fill_in_the_name_of': { en: 'Fill in the name of the sound' },
  'voiceCreate.placeholder.supplementary_sound_description': { en: 'Supplementary sound description' },
  'voiceCreate.text.audio_file': { en: 'audio file' },
  'voiceCreate.text.create_sounds': { en: 'Create sounds' },
  'voiceCreate.text.create_sounds_free_for_a': { en: 'Create sounds, free for a limited time' },
  'voiceCreate.text.mobile_phone_recording': { en: 'mobile phone recording' },
  'voiceCreate.text.sound_description': { en: 'sound description' },
  'voiceCreate.text.sound_name': { en: 'sound name' },
  'voiceCreate.text.sound_quality_selection': { en: 'Sound quality selection' },
  'voiceCreate.text.the_weather_has_changed_a': {
    en: "The weather has changed a lot recently. It was sunny yesterday and it will rain today. I don't like rainy days, it's inconvenient to go out. I hope the weather will be fine tomorrow so I can go to the zoo.",
  },
  'voiceCreate.text.upload_audio_files': { en: 'Upload audio files' },
  'voiceCreate.title.mp3_wav_m4a_mp4_hevc': { en: 'MP3/WAV/M4A/MP4/HEVC format' },
  'voiceCreate.title.sound_cloning_method': { en: 'Sound cloning method' },
  'voiceCreate.title.the_human_voice_is_clear': { en: 'The human voice is clear and noise-free' },
  'voiceCreate.title.timbre_information': { en: 'timbre information' },
  'voiceCreate.title.upload_video_record_screen': { en: 'Upload video/record screen' },
  'voiceCreate.title.upload_vocal_files_as_reference': {
    en: 'Upload vocal files as reference for tone cloning',
  },
  'voiceCreate.toast.error_selecting_file': { en: 'Error selecting file' },
  'voiceCreate.toast.file_size_cannot_exceed_20mb': { en: 'File size cannot exceed 20MB' },
  'voiceCreate.toast.file_size_cannot_exceed_96mb': { en: 'File size cannot exceed 96MB' },
  'voiceCreate.toast.only_supports_mp3_wav_m4a': { en: 'Only supports MP3, WAV, M4A formats' },
  'voiceCreate.toast.please_allow_microphone_permission': { en: 'Please allow microphone permission' },
  'voiceCreate.toast.please_fill_in_the_sound': { en: 'Please fill in the sound name first' },
  'voiceCreate.toast.please_select_or_record_audio': { en: 'Please select or record audio first' },
  'voiceCreate.toast.submitted_your_voice_is_being': {
    en: 'Submitted. Your voice is being generated. Check My Voices later.',
  },
} satisfies Table
