import type { Table } from './languages'

export const settings = {
  'accountInfo.alert.camera_permission_required': { en: 'This operation requires access to your camera' },
  'accountInfo.alert.photo_permission_required': {
    en: 'This operation requires permission to access your photo library',
  },
  'accountInfo.btn.logout': { en: 'Log out' },
  'accountInfo.btn.more': { en: 'More' },
  'accountInfo.field.account_id': { en: 'Account ID' },
  'accountInfo.field.avatar': { en: 'avatar' },
  'accountInfo.field.identity': { en: 'my identity' },
  'accountInfo.field.login_email': { en: 'Sign-in email' },
  'accountInfo.field.login_mobile': { en: 'Login phone number' },
  'accountInfo.field.nickname': { en: 'nickname' },
  'accountInfo.identity.female': { en: 'Female' },
  'accountInfo.identity.male': { en: 'Male' },
  'accountInfo.identity.teenager': { en: 'teenager' },
  'accountInfo.identity.unselected': { en: 'Please select' },
  'accountInfo.sheet.close_account': { en: 'Request account deletion' },
  'accountInfo.status.certified': { en: 'Certified' },
  'accountInfo.status.uncertified': { en: 'Not certified' },
  'accountInfo.title': { en: 'Account information' },
  'accountInfo.toast.avatar_update_success': { en: 'Profile picture updated successfully' },
  'accountInfo.toast.copied': { en: 'Copied' },
  'accountInfo.toast.nickname_update_success': { en: 'Nickname updated successfully' },

  'affirm.btn.confirm_cancellation': { en: 'Confirm cancellation' },
  'affirm.placeholder.please_describe_the_reasons_in': {
    en: 'Please describe the reasons in detail so that we can better serve you',
  },
  'affirm.text.account_cancellation_notice': { en: '《Account Cancellation Notice》' },
  'affirm.text.i_have_read_and_know': { en: 'I have read and know' },
  'affirm.text.please_read_the_following_before': {
    en: 'Please read the following before deleting your account. Once deletion is complete, your account cannot be restored.',
  },
  'affirm.text.your_account_will_enter_a': {
    en: 'Your account will enter a 30-day cooling-off period after you submit the request. Deletion will be processed after this period ends.',
  },
  'affirm.title.select_logout_reason': { en: 'Select logout reason' },

  'appleAccountDeletion.text.apple_revocation_credentials_are_unavail': {
    en: 'Apple revocation credentials are unavailable. You can still request account deletion. After your account is finally deleted, open Sign in with Apple in your Apple Account settings, select Sorvik, and stop using Sign in with Apple.',
  },
  'appleAccountDeletion.title.continue_deletion': { en: 'Continue deletion' },

  'countrySwitchModal.text.by_continuing_you_agree_to': {
    en: 'By continuing, you agree to our Terms of Service & Privacy Policy',
  },
  'countrySwitchModal.text.item_availability_prices_shipping_fees': {
    en: 'Item availability, prices, shipping fees, and taxes may change (including items in your cart).',
  },
  'countrySwitchModal.text.privacy_policy': { en: 'Privacy Policy' },
  'countrySwitchModal.text.terms_of_use': { en: 'Terms of Use' },
  'countrySwitchModal.title.do_you_want_to_shop': {
    en: 'Do you want to shop in ${to}? After switching, you will need to register or sign in again.',
  },
  'countrySwitchModal.title.stay_in_from': { en: 'Stay in ${from}' },
  'countrySwitchModal.title.switch_to_to': { en: 'Switch to ${to}' },

  'fanGroupGuide.btn.dismiss_group_invitation': { en: 'Dismiss group invitation' },

  'homeStyleSetting.desc.gyroscope': {
    en: 'When turned on, the background and characters will produce a subtle 3D parallax effect when the phone is tilted.',
  },
  'homeStyleSetting.item.gyroscope': { en: 'gyroscope' },
  'homeStyleSetting.item.schedule_overview': { en: 'Brief description of schedule' },
  'homeStyleSetting.title': { en: 'Home screen style' },
  'homeStyleSetting.toggle.hide': { en: "Don't show" },
  'homeStyleSetting.toggle.off': { en: 'close' },
  'homeStyleSetting.toggle.on': { en: 'turn on' },
  'homeStyleSetting.toggle.show': { en: 'show' },

  'personal.btn.log_out': { en: 'Log out' },
  'personal.placeholder.search_city_or_time_zone': { en: 'Search city or time zone' },
  'personal.text.change_mobile': { en: 'Change mobile' },
  'personal.text.export_log': { en: 'Export log' },
  'personal.text.export_log_2': { en: 'Export log?' },
  'personal.text.lost_confirmation': { en: 'Lost Confirmation' },
  'personal.text.moment_notifications': { en: 'Moment notifications' },
  'personal.text.personalized_recommendation': { en: 'Personalized recommendation' },
  'personal.text.push_notification': { en: 'Push notification' },
  'personal.title.country_region': { en: 'Country & region' },
  'personal.title.message_notification': { en: 'Message notification' },
  'personal.title.notification_permissions': { en: 'Notification permissions' },
  'personal.title.privacy_settings': { en: 'Privacy Settings' },
  'personal.title.select_language': { en: 'Select Language' },
  'personal.title.settings': { en: 'Settings' },
  'personal.title.system_permissions': { en: 'System permissions' },
  'personal.title.time_zone': { en: 'Time zone' },
  'personal.toast.already_turned_on': { en: 'Already turned on' },
  'personal.toast.closed': { en: 'Closed' },
  'personal.toast.log_export_turned_on': { en: 'Log export turned on' },

  'serviceModal.btn.send_email': { en: 'Send email' },
  'serviceModal.title.contact_customer_service': { en: 'Contact customer service' },

  'userSidePanel.text.chat_monthly_card': { en: 'Chat monthly card' },
  'userSidePanel.text.my_earnings': { en: 'My earnings' },
  'userSidePanel.title.buy_tolvi': { en: 'Buy Tolvi' },
} satisfies Table
