import type { Table } from './languages'

export const square = {
  'appUpdateManger.title.update': { en: 'Update', cn: '更新', tw: '更新' },
  'appUpdateManger.title.version_update': { en: 'Version Update', cn: '版本更新', tw: '版本更新' },

  'characterSearch.btn.search': { en: 'Search', cn: '搜索', tw: '搜尋' },
  'characterSearch.clear_history.message': {
    en: 'Are you sure you want to clear all search history?',
    cn: '确定要清空全部搜索记录吗？',
    tw: '確定要清空全部搜尋記錄嗎？',
  },
  'characterSearch.clear_history.title': { en: 'Clear history', cn: '清空历史', tw: '清空歷史' },
  'characterSearch.empty.btn.entrust': { en: 'pinch commission', cn: '捏崽委托', tw: '捏角委託' },
  'characterSearch.empty.no_result': { en: 'No search results yet', cn: '暂无搜索结果', tw: '尚無搜尋結果' },
  'characterSearch.section.history': { en: 'Historical searches', cn: '历史搜索', tw: '歷史搜尋' },

  'codepushUpgradeModal.btn.update': { en: 'Update', cn: '更新', tw: '更新' },
  'codepushUpgradeModal.text.please_update': { en: 'Please update', cn: '请更新', tw: '請更新' },
  'codepushUpgradeModal.title.new_version_found': {
    en: 'New version found',
    cn: '发现新版本',
    tw: '發現新版本',
  },
  'codepushUpgradeModal.title.version_update': { en: 'Version Update', cn: '版本更新', tw: '版本更新' },
  'codepushUpgradeModal.toast.version_package_downloading_please_wait': {
    en: 'Version package downloading, please wait',
    cn: '版本包下载中，请稍候',
    tw: '更新檔下載中，請稍候',
  },

  'newCustomerGift.text.selected': { en: 'Selected', cn: '选好了', tw: '選好了' },
  'newCustomerGift.text.you_can_choose_any_one': {
    en: 'You can choose any one of the following characters and unlock them permanently',
    cn: '可任选以下一位角色，永久解锁',
    tw: '可任選以下一位角色，永久解鎖',
  },
  'newCustomerGift.title.new_guest_greeting_gift': {
    en: 'New guest greeting gift',
    cn: '新客见面礼',
    tw: '新客見面禮',
  },
  'newCustomerGift.toast.device_information_is_abnormal_please': {
    en: 'Device information is abnormal, please try again later.',
    cn: '设备信息异常，请稍后重试。',
    tw: '裝置資訊異常，請稍後再試。',
  },
  'newCustomerGift.toast.please_select_a_role_first': {
    en: 'Please select a role first',
    cn: '请先选择角色',
    tw: '請先選擇角色',
  },

  'square.card.label.my_work': { en: 'my work', cn: '我的作品', tw: '我的作品' },
  'square.card.label.unlocked': { en: 'I have unlocked', cn: '我已解锁', tw: '我已解鎖' },
  'square.identify_alert.btn.cancel': { en: 'Not certified yet', cn: '暂不认证', tw: '暫不認證' },
  'square.identify_alert.message': {
    en: 'Please complete real-name authentication first\nAfter certification, you can unlock all characters and experience immersive interaction.',
    cn: '请先完成实名认证\n认证后即可解锁全部角色，体验沉浸式互动。',
    tw: '請先完成實名認證\n認證後即可解鎖全部角色，體驗沉浸式互動。',
  },
  'square.identify.btn': { en: 'Go to authentication', cn: '去认证', tw: '去認證' },
  'square.identify.card_text': {
    en: 'After completing the real-name authentication, you can freely unlock all characters',
    cn: '完成实名认证后，可自由解锁全部角色',
    tw: '完成實名認證後，可自由解鎖全部角色',
  },
  'square.list.footer.no_more': { en: 'no more', cn: '没有更多了', tw: '沒有更多了' },
  'square.search.placeholder': { en: 'Search roles', cn: '搜索角色', tw: '搜尋角色' },
  'square.search.placeholder_example': {
    en: 'Alicia/Sweet Girl/Handsome Fighting Guy',
    cn: '艾莉西亚/甜妹/帅气战斗系',
    tw: '艾莉西亞/甜妹/帥氣戰鬥系',
  },
  'square.title_bar.create_role': { en: 'Create Character', cn: '创建角色', tw: '建立角色' },
} satisfies Table
