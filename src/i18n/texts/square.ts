import type { Table } from './languages'

export const square = {
  'appUpdateManger.title.update': { en: 'Update' },
  'appUpdateManger.title.version_update': { en: 'Version Update' },

  'characterSearch.btn.search': { en: 'Search' },
  'characterSearch.clear_history.message': { en: 'Are you sure you want to clear all search history?' },
  'characterSearch.clear_history.title': { en: 'Clear history' },
  'characterSearch.empty.btn.entrust': { en: 'pinch commission' },
  'characterSearch.empty.no_result': { en: 'No search results yet' },
  'characterSearch.section.history': { en: 'Historical searches' },

  'codepushUpgradeModal.btn.update': { en: 'Update' },
  'codepushUpgradeModal.text.please_update': { en: 'Please update' },
  'codepushUpgradeModal.title.new_version_found': { en: 'New version found' },
  'codepushUpgradeModal.title.version_update': { en: 'Version Update' },
  'codepushUpgradeModal.toast.version_package_downloading_please_wait': {
    en: 'Version package downloading, please wait',
  },

  'newCustomerGift.text.selected': { en: 'Selected' },
  'newCustomerGift.text.you_can_choose_any_one': {
    en: 'You can choose any one of the following characters and unlock them permanently',
  },
  'newCustomerGift.title.new_guest_greeting_gift': { en: 'New guest greeting gift' },
  'newCustomerGift.toast.device_information_is_abnormal_please': {
    en: 'Device information is abnormal, please try again later.',
  },
  'newCustomerGift.toast.please_select_a_role_first': { en: 'Please select a role first' },

  'square.card.label.my_work': { en: 'my work' },
  'square.card.label.unlocked': { en: 'I have unlocked' },
  'square.identify_alert.btn.cancel': { en: 'Not certified yet' },
  'square.identify_alert.message': {
    en: 'Please complete real-name authentication first\nAfter certification, you can unlock all characters and experience immersive interaction.',
  },
  'square.identify.btn': { en: 'Go to authentication' },
  'square.identify.card_text': {
    en: 'After completing the real-name authentication, you can freely unlock all characters',
  },
  'square.list.footer.no_more': { en: 'no more' },
  'square.search.placeholder': { en: 'Search roles' },
  'square.search.placeholder_example': { en: 'Alicia/Sweet Girl/Handsome Fighting Guy' },
  'square.title_bar.create_role': { en: 'Create Character' },
} satisfies Table
