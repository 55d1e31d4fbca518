import type { Table } from './languages'

export const settings = {
  'accountInfo.alert.camera_permission_required': {
    en: 'This operation requires access to your camera',
    cn: '该操作需要开启相机权限',
  },
  'accountInfo.alert.photo_permission_required': {
    en: 'This operation requires permission to access your photo library',
    cn: '该操作需要开启相册权限',
  },
  'accountInfo.btn.logout': { en: 'Log out', cn: '退出登录' },
  'accountInfo.btn.more': { en: 'More', cn: '更多' },
  'accountInfo.field.account_id': { en: 'Account ID', cn: '账号ID' },
  'accountInfo.field.avatar': { en: 'avatar', cn: '头像' },
  'accountInfo.field.identity': { en: 'my identity', cn: '我的身份' },
  'accountInfo.field.login_email': { en: 'Sign-in email', cn: '登录邮箱' },
  'accountInfo.field.login_mobile': { en: 'Login phone number', cn: '登录手机号' },
  'accountInfo.field.nickname': { en: 'nickname', cn: '昵称' },
  'accountInfo.identity.female': { en: 'Female', cn: '女生' },
  'accountInfo.identity.male': { en: 'Male', cn: '男生' },
  'accountInfo.identity.teenager': { en: 'teenager', cn: '青少年' },
  'accountInfo.identity.unselected': { en: 'Please select', cn: '请选择' },
  'accountInfo.sheet.close_account': { en: 'Request account deletion', cn: '申请注销账号' },
  'accountInfo.status.certified': { en: 'Certified', cn: '已认证' },
  'accountInfo.status.uncertified': { en: 'Not certified', cn: '未认证' },
  'accountInfo.title': { en: 'Account information', cn: '账号信息' },
  'accountInfo.toast.avatar_update_success': {
    en: 'Profile picture updated successfully',
    cn: '头像更新成功',
  },
  'accountInfo.toast.copied': { en: 'Copied', cn: '已复制' },
  'accountInfo.toast.nickname_update_success': { en: 'Nickname updated successfully', cn: '昵称更新成功' },

  'affirm.btn.confirm_cancellation': { en: 'Confirm cancellation', cn: '确认注销' },
  'affirm.placeholder.please_describe_the_reasons_in': {
    en: 'Please describe the reasons in detail so that we can better serve you',
    cn: '请详细描述原因，以便我们为您提供更好的服务',
  },
  'affirm.text.account_cancellation_notice': {
    en: '《Account Cancellation Notice》',
    cn: '《账号注销须知》',
  },
  'affirm.text.i_have_read_and_know': { en: 'I have read and know', cn: '我已阅读并知晓' },
  'affirm.text.please_read_the_following_before': {
    en: 'Please read the following before deleting your account. Once deletion is complete, your account cannot be restored.',
    cn: '注销账号前请阅读以下内容。注销完成后，账号将无法恢复。',
  },
  'affirm.text.your_account_will_enter_a': {
    en: 'Your account will enter a 30-day cooling-off period after you submit the request. Deletion will be processed after this period ends.',
    cn: '提交申请后，您的账号将进入30天冷静期，冷静期结束后将执行注销。',
  },
  'affirm.title.select_logout_reason': { en: 'Select logout reason', cn: '选择注销原因' },

  'appleAccountDeletion.text.apple_revocation_credentials_are_unavail': {
    en: 'Apple revocation credentials are unavailable. You can still request account deletion. After your account is finally deleted, open Sign in with Apple in your Apple Account settings, select Sorvik, and stop using Sign in with Apple.',
    cn: '暂时无法获取 Apple 授权撤销凭证，您仍可申请注销账号。账号最终注销后，请在 Apple 账户设置中打开「通过 Apple 登录」，选择 Sorvik，并停止使用「通过 Apple 登录」。',
  },
  'appleAccountDeletion.title.continue_deletion': { en: 'Continue deletion', cn: '继续注销' },

  'countrySwitchModal.text.by_continuing_you_agree_to': {
    en: 'By continuing, you agree to our Terms of Service & Privacy Policy',
    cn: '继续操作即表示您同意我们的服务条款和隐私政策',
  },
  'countrySwitchModal.text.item_availability_prices_shipping_fees': {
    en: 'Item availability, prices, shipping fees, and taxes may change (including items in your cart).',
    cn: '商品供应、价格、运费和税费可能会发生变化（包括购物车中的商品）。',
  },
  'countrySwitchModal.text.privacy_policy': { en: 'Privacy Policy', cn: '隐私政策' },
  'countrySwitchModal.text.terms_of_use': { en: 'Terms of Use', cn: '使用条款' },
  'countrySwitchModal.title.do_you_want_to_shop': {
    en: 'Do you want to shop in ${to}? After switching, you will need to register or sign in again.',
    cn: '要在${to}购物吗？切换后，您需要重新注册或登录。',
  },
  'countrySwitchModal.title.stay_in_from': { en: 'Stay in ${from}', cn: '留在${from}' },
  'countrySwitchModal.title.switch_to_to': { en: 'Switch to ${to}', cn: '切换到${to}' },

  'fanGroupGuide.btn.dismiss_group_invitation': { en: 'Dismiss group invitation', cn: '关闭加群邀请' },

  'homeStyleSetting.desc.gyroscope': {
    en: 'When turned on, the background and characters will produce a subtle 3D parallax effect when the phone is tilted.',
    cn: '开启后，倾斜手机时，背景和角色会产生轻微的3D视差效果。',
  },
  'homeStyleSetting.item.gyroscope': { en: 'gyroscope', cn: '陀螺仪' },
  'homeStyleSetting.item.schedule_overview': { en: 'Brief description of schedule', cn: '日程简述' },
  'homeStyleSetting.title': { en: 'Home screen style', cn: '首页样式' },
  'homeStyleSetting.toggle.hide': { en: "Don't show", cn: '不显示' },
  'homeStyleSetting.toggle.off': { en: 'close', cn: '关闭' },
  'homeStyleSetting.toggle.on': { en: 'turn on', cn: '开启' },
  'homeStyleSetting.toggle.show': { en: 'show', cn: '显示' },

  'personal.btn.log_out': { en: 'Log out', cn: '退出登录' },
  'personal.placeholder.search_city_or_time_zone': { en: 'Search city or time zone', cn: '搜索城市或时区' },
  'personal.text.change_mobile': { en: 'Change mobile', cn: '更换手机号' },
  'personal.text.export_log': { en: 'Export log', cn: '导出日志' },
  'personal.text.export_log_2': { en: 'Export log?', cn: '要导出日志吗？' },
  'personal.text.lost_confirmation': { en: 'Lost Confirmation', cn: '挂失确认' },
  'personal.text.moment_notifications': { en: 'Moment notifications', cn: '朋友圈通知' },
  'personal.text.personalized_recommendation': { en: 'Personalized recommendation', cn: '个性化推荐' },
  'personal.text.push_notification': { en: 'Push notification', cn: '推送通知' },
  'personal.title.country_region': { en: 'Country & region', cn: '国家和地区' },
  'personal.title.message_notification': { en: 'Message notification', cn: '消息通知' },
  'personal.title.notification_permissions': { en: 'Notification permissions', cn: '通知权限' },
  'personal.title.privacy_settings': { en: 'Privacy Settings', cn: '隐私设置' },
  'personal.title.select_language': { en: 'Select Language', cn: '选择语言' },
  'personal.title.settings': { en: 'Settings', cn: '设置' },
  'personal.title.system_permissions': { en: 'System permissions', cn: '系统权限' },
  'personal.title.time_zone': { en: 'Time zone', cn: '时区' },
  'personal.toast.already_turned_on': { en: 'Already turned on', cn: '已开启' },
  'personal.toast.closed': { en: 'Closed', cn: '已关闭' },
  'personal.toast.log_export_turned_on': { en: 'Log export turned on', cn: '日志导出已开启' },

  'serviceModal.btn.send_email': { en: 'Send email', cn: '发送邮件' },
  'serviceModal.title.contact_customer_service': { en: 'Contact customer service', cn: '联系客服' },

  'userSidePanel.text.chat_monthly_card': { en: 'Chat monthly card', cn: '畅聊月卡' },
  'userSidePanel.text.my_earnings': { en: 'My earnings', cn: '我的收益' },
  'userSidePanel.title.buy_tolvi': { en: 'Buy Tolvi', cn: '购买Tolvi' },
} satisfies Table
