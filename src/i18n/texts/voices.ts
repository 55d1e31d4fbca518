import type { Table } from './languages'

export const voices = {
  'myVoice.text.exit_management': { en: 'Exit management', cn: '退出管理', tw: '退出管理' },
  'myVoice.text.management': { en: 'management', cn: '管理', tw: '管理' },
  'myVoice.text.reason_for_failure': { en: 'Reason for failure:', cn: '失败原因：', tw: '失敗原因：' },
  'myVoice.text.the_sound_cannot_be_retrieved': {
    en: 'The sound cannot be retrieved after it is deleted.\nAre you sure you want to delete the sound?',
    cn: '音色删除后无法找回。\n确定要删除音色吗？',
    tw: '聲音刪除後無法找回。\n確定要刪除聲音嗎？',
  },
  'myVoice.title.delete_selected_sound': {
    en: 'Delete selected sound',
    cn: '删除所选音色',
    tw: '刪除所選聲音',
  },
  'myVoice.title.delete_sound': { en: 'delete sound', cn: '删除音色', tw: '刪除聲音' },
  'myVoice.title.generated': { en: 'Generated', cn: '已生成', tw: '已生成' },
  'myVoice.title.not_named_yet': { en: 'Not named yet', cn: '暂未命名', tw: '暫未命名' },

  'voiceCreate.placeholder.fill_in_the_name_of': {
    en: 'Fill in the name of the sound',
    cn: '填写音色名称',
    tw: '填寫聲音名稱',
  },
  'voiceCreate.placeholder.supplementary_sound_description': {
    en: 'Supplementary sound description',
    cn: '补充音色描述',
    tw: '補充聲音描述',
  },
  'voiceCreate.text.audio_file': { en: 'audio file', cn: '音频文件', tw: '音訊檔案' },
  'voiceCreate.text.create_sounds': { en: 'Create sounds', cn: '创建音色', tw: '建立聲音' },
  'voiceCreate.text.create_sounds_free_for_a': {
    en: 'Create sounds, free for a limited time',
    cn: '创建音色，限时免费',
    tw: '建立聲音，限時免費',
  },
  'voiceCreate.text.mobile_phone_recording': { en: 'mobile phone recording', cn: '手机录音', tw: '手機錄音' },
  'voiceCreate.text.sound_description': { en: 'sound description', cn: '音色描述', tw: '聲音描述' },
  'voiceCreate.text.sound_name': { en: 'sound name', cn: '音色名称', tw: '聲音名稱' },
  'voiceCreate.text.sound_quality_selection': {
    en: 'Sound quality selection',
    cn: '音质选择',
    tw: '音質選擇',
  },
  'voiceCreate.text.the_weather_has_changed_a': {
    en: "The weather has changed a lot recently. It was sunny yesterday and it will rain today. I don't like rainy days, it's inconvenient to go out. I hope the weather will be fine tomorrow so I can go to the zoo.",
    cn: '最近天气变化很大，昨天还是晴天，今天就要下雨了。我不喜欢下雨天，出门很不方便。希望明天是个好天气，这样我就可以去动物园了。',
    tw: '最近天氣變化很大，昨天還是晴天，今天就要下雨了。我不喜歡下雨天，出門很不方便。希望明天是個好天氣，這樣我就可以去動物園了。',
  },
  'voiceCreate.text.upload_audio_files': { en: 'Upload audio files', cn: '上传音频文件', tw: '上傳音訊檔案' },
  'voiceCreate.title.mp3_wav_m4a_mp4_hevc': {
    en: 'MP3/WAV/M4A/MP4/HEVC format',
    cn: 'MP3/WAV/M4A/MP4/HEVC格式',
    tw: 'MP3/WAV/M4A/MP4/HEVC格式',
  },
  'voiceCreate.title.sound_cloning_method': {
    en: 'Sound cloning method',
    cn: '声音克隆方式',
    tw: '聲音克隆方式',
  },
  'voiceCreate.title.the_human_voice_is_clear': {
    en: 'The human voice is clear and noise-free',
    cn: '人声清晰，无杂音',
    tw: '人聲清晰，無雜音',
  },
  'voiceCreate.title.timbre_information': { en: 'timbre information', cn: '音色信息', tw: '聲音資訊' },
  'voiceCreate.title.upload_video_record_screen': {
    en: 'Upload video/record screen',
    cn: '上传视频/录屏',
    tw: '上傳影片/螢幕錄影',
  },
  'voiceCreate.title.upload_vocal_files_as_reference': {
    en: 'Upload vocal files as reference for tone cloning',
    cn: '上传人声文件，作为音色克隆的参考',
    tw: '上傳人聲檔案，作為聲音克隆的參考',
  },
  'voiceCreate.toast.error_selecting_file': {
    en: 'Error selecting file',
    cn: '选择文件出错',
    tw: '選擇檔案時發生錯誤',
  },
  'voiceCreate.toast.file_size_cannot_exceed_20mb': {
    en: 'File size cannot exceed 20MB',
    cn: '文件大小不能超过20MB',
    tw: '檔案大小不能超過20MB',
  },
  'voiceCreate.toast.file_size_cannot_exceed_96mb': {
    en: 'File size cannot exceed 96MB',
    cn: '文件大小不能超过96MB',
    tw: '檔案大小不能超過96MB',
  },
  'voiceCreate.toast.only_supports_mp3_wav_m4a': {
    en: 'Only supports MP3, WAV, M4A formats',
    cn: '仅支持MP3、WAV、M4A格式',
    tw: '僅支援MP3、WAV、M4A格式',
  },
  'voiceCreate.toast.please_allow_microphone_permission': {
    en: 'Please allow microphone permission',
    cn: '请允许使用麦克风权限',
    tw: '請允許使用麥克風權限',
  },
  'voiceCreate.toast.please_fill_in_the_sound': {
    en: 'Please fill in the sound name first',
    cn: '请先填写音色名称',
    tw: '請先填寫聲音名稱',
  },
  'voiceCreate.toast.please_select_or_record_audio': {
    en: 'Please select or record audio first',
    cn: '请先选择或录制音频',
    tw: '請先選擇或錄製音訊',
  },
  'voiceCreate.toast.submitted_your_voice_is_being': {
    en: 'Submitted. Your voice is being generated. Check My Voices later.',
    cn: '已提交，音色正在生成中，请稍后在「我的音色」查看。',
    tw: '已提交，聲音正在生成中，請稍後在「我的聲音」查看。',
  },
} satisfies Table
