import type { Table } from './languages'

export const settings = {
  'accountInfo.alert.camera_permission_required': {
    en: 'This operation requires access to your camera',
    cn: '该操作需要开启相机权限',
    tw: '該操作需要開啟相機權限',
  },
  'accountInfo.alert.photo_permission_required': {
    en: 'This operation requires permission to access your photo library',
    cn: '该操作需要开启相册权限',
    tw: '該操作需要開啟相簿權限',
  },
  'accountInfo.btn.logout': { en: 'Log out', cn: '退出登录', tw: '登出' },
  'accountInfo.btn.more': { en: 'More', cn: '更多', tw: '更多' },
  'accountInfo.field.account_id': { en: 'Account ID', cn: '账号ID', tw: '帳號ID' },
  'accountInfo.field.avatar': { en: 'avatar', cn: '头像', tw: '頭像' },
  'accountInfo.field.identity': { en: 'my identity', cn: '我的身份', tw: '我的身分' },
  'accountInfo.field.login_email': { en: 'Sign-in email', cn: '登录邮箱', tw: '登入電子郵件' },
  'accountInfo.field.login_mobile': { en: 'Login phone number', cn: '登录手机号', tw: '登入手機號碼' },
  'accountInfo.field.nickname': { en: 'nickname', cn: '昵称', tw: '暱稱' },
  'accountInfo.identity.female': { en: 'Female', cn: '女生' },
  'accountInfo.identity.male': { en: 'Male', cn: '男生' },
  'accountInfo.identity.teenager': { en: 'teenager', cn: '青少年', tw: '青少年' },
  'accountInfo.identity.unselected': { en: 'Please select', cn: '请选择', tw: '請選擇' },
  'accountInfo.sheet.close_account': {
    en: 'Request account deletion',
    cn: '申请注销账号',
    tw: '申請刪除帳號',
  },
  'accountInfo.status.certified': { en: 'Certified', cn: '已认证', tw: '已認證' },
  'accountInfo.status.uncertified': { en: 'Not certified', cn: '未认证', tw: '未認證' },
  'accountInfo.title': { en: 'Account information', cn: '账号信息', tw: '帳號資訊' },
  'accountInfo.toast.avatar_update_success': {
    en: 'Profile picture updated successfully',
    cn: '头像更新成功',
    tw: '頭像更新成功',
  },
  'accountInfo.toast.copied': { en: 'Copied', cn: '已复制', tw: '已複製' },
  'accountInfo.toast.nickname_update_success': {
    en: 'Nickname updated successfully',
    cn: '昵称更新成功',
    tw: '暱稱更新成功',
  },

  'affirm.btn.confirm_cancellation': { en: 'Confirm cancellation', cn: '确认注销', tw: '確認刪除帳號' },
  'affirm.placeholder.please_describe_the_reasons_in': {
    en: 'Please describe the reasons in detail so that we can better serve you',
    cn: '请详细描述原因，以便我们为您提供更好的服务',
    tw: '請詳細描述原因，以便我們為您提供更好的服務',
  },
  'affirm.text.account_cancellation_notice': {
    en: '《Account Cancellation Notice》',
    cn: '《账号注销须知》',
    tw: '《帳號刪除須知》',
  },
  'affirm.text.i_have_read_and_know': {
    en: 'I have read and know',
    cn: '我已阅读并知晓',
    tw: '我已閱讀並了解',
  },
  'affirm.text.please_read_the_following_before': {
    en: 'Please read the following before deleting your account. Once deletion is complete, your account cannot be restored.',
    cn: '注销账号前请阅读以下内容。注销完成后，账号将无法恢复。',
    tw: '刪除帳號前請閱讀以下內容。刪除完成後，帳號將無法恢復。',
  },
  'affirm.text.your_account_will_enter_a': {
    en: 'Your account will enter a 30-day cooling-off period after you submit the request. Deletion will be processed after this period ends.',
    cn: '提交申请后，您的账号将进入30天冷静期，冷静期结束后将执行注销。',
    tw: '提交申請後，您的帳號將進入30天冷靜期，冷靜期結束後將執行刪除。',
  },
  'affirm.title.select_logout_reason': {
    en: 'Select logout reason',
    cn: '选择注销原因',
    tw: '選擇刪除帳號的原因',
  },

  'appleAccountDeletion.text.apple_revocation_credentials_are_unavail': {
    en: 'Apple revocation credentials are unavailable. You can still request account deletion. After your account is finally deleted, open Sign in with Apple in your Apple Account settings, select Sorvik, and stop using Sign in with Apple.',
    cn: '暂时无法获取 Apple 授权撤销凭证，您仍可申请注销账号。账号最终注销后，请在 Apple 账户设置中打开「通过 Apple 登录」，选择 Sorvik，并停止使用「通过 Apple 登录」。',
    tw: '暫時無法取得 Apple 授權撤銷憑證，您仍可申請刪除帳號。帳號最終刪除後，請在 Apple 帳戶設定中開啟「透過 Apple 登入」，選擇 Sorvik，並停止使用「透過 Apple 登入」。',
  },
  'appleAccountDeletion.title.continue_deletion': { en: 'Continue deletion', cn: '继续注销', tw: '繼續刪除' },

  'countrySwitchModal.text.by_continuing_you_agree_to': {
    en: 'By continuing, you agree to our Terms of Service & Privacy Policy',
    cn: '继续操作即表示您同意我们的服务条款和隐私政策',
    tw: '繼續操作即表示您同意我們的服務條款和隱私權政策',
  },
  'countrySwitchModal.text.item_availability_prices_shipping_fees': {
    en: 'Item availability, prices, shipping fees, and taxes may change (including items in your cart).',
    cn: '商品供应、价格、运费和税费可能会发生变化（包括购物车中的商品）。',
    tw: '商品供應、價格、運費和稅費可能會發生變化（包括購物車中的商品）。',
  },
  'countrySwitchModal.text.privacy_policy': { en: 'Privacy Policy', cn: '隐私政策', tw: '隱私權政策' },
  'countrySwitchModal.text.terms_of_use': { en: 'Terms of Use', cn: '使用条款', tw: '使用條款' },
  'countrySwitchModal.title.do_you_want_to_shop': {
    en: 'Do you want to shop in ${to}? After switching, you will need to register or sign in again.',
    cn: '要在${to}购物吗？切换后，您需要重新注册或登录。',
    tw: '要在${to}購物嗎？切換後，您需要重新註冊或登入。',
  },
  'countrySwitchModal.title.stay_in_from': { en: 'Stay in ${from}', cn: '留在${from}', tw: '留在${from}' },
  'countrySwitchModal.title.switch_to_to': { en: 'Switch to ${to}', cn: '切换到${to}', tw: '切換到${to}' },

  'fanGroupGuide.btn.dismiss_group_invitation': {
    en: 'Dismiss group invitation',
    cn: '关闭加群邀请',
    tw: '關閉群組邀請',
  },

  'homeStyleSetting.desc.gyroscope': {
    en: 'When turned on, the background and characters will produce a subtle 3D parallax effect when the phone is tilted.',
    cn: '开启后，倾斜手机时，背景和角色会产生轻微的3D视差效果。',
    tw: '開啟後，傾斜手機時，背景和角色會產生輕微的3D視差效果。',
  },
  'homeStyleSetting.item.gyroscope': { en: 'gyroscope', cn: '陀螺仪', tw: '陀螺儀' },
  'homeStyleSetting.item.schedule_overview': {
    en: 'Brief description of schedule',
    cn: '日程简述',
    tw: '行程簡述',
  },
  'homeStyleSetting.title': { en: 'Home screen style', cn: '首页样式', tw: '首頁樣式' },
  'homeStyleSetting.toggle.hide': { en: "Don't show", cn: '不显示', tw: '不顯示' },
  'homeStyleSetting.toggle.off': { en: 'close', cn: '关闭', tw: '關閉' },
  'homeStyleSetting.toggle.on': { en: 'turn on', cn: '开启', tw: '開啟' },
  'homeStyleSetting.toggle.show': { en: 'show', cn: '显示', tw: '顯示' },

  'personal.btn.log_out': { en: 'Log out', cn: '退出登录', tw: '登出' },
  'personal.placeholder.search_city_or_time_zone': {
    en: 'Search city or time zone',
    cn: '搜索城市或时区',
    tw: '搜尋城市或時區',
  },
  'personal.text.change_mobile': { en: 'Change mobile', cn: '更换手机号', tw: '更換手機號碼' },
  'personal.text.export_log': { en: 'Export log', cn: '导出日志', tw: '匯出日誌' },
  'personal.text.export_log_2': { en: 'Export log?', cn: '要导出日志吗？', tw: '要匯出日誌嗎？' },
  'personal.text.lost_confirmation': { en: 'Lost Confirmation', cn: '挂失确认', tw: '掛失確認' },
  'personal.text.moment_notifications': { en: 'Moment notifications', cn: '朋友圈通知', tw: '朋友圈通知' },
  'personal.text.personalized_recommendation': {
    en: 'Personalized recommendation',
    cn: '个性化推荐',
    tw: '個人化推薦',
  },
  'personal.text.push_notification': { en: 'Push notification', cn: '推送通知', tw: '推播通知' },
  'personal.title.country_region': { en: 'Country & region', cn: '国家和地区', tw: '國家和地區' },
  'personal.title.message_notification': { en: 'Message notification', cn: '消息通知', tw: '訊息通知' },
  'personal.title.notification_permissions': {
    en: 'Notification permissions',
    cn: '通知权限',
    tw: '通知權限',
  },
  'personal.title.privacy_settings': { en: 'Privacy Settings', cn: '隐私设置', tw: '隱私設定' },
  'personal.title.select_language': { en: 'Select Language', cn: '选择语言', tw: '選擇語言' },
  'personal.title.settings': { en: 'Settings', cn: '设置', tw: '設定' },
  'personal.title.system_permissions': { en: 'System permissions', cn: '系统权限', tw: '系統權限' },
  'personal.title.time_zone': { en: 'Time zone', cn: '时区', tw: '時區' },
  'personal.toast.already_turned_on': { en: 'Already turned on', cn: '已开启', tw: '已開啟' },
  'personal.toast.closed': { en: 'Closed', cn: '已关闭', tw: '已關閉' },
  'personal.toast.log_export_turned_on': {
    en: 'Log export turned on',
    cn: '日志导出已开启',
    tw: '日誌匯出已開啟',
  },

  'serviceModal.btn.send_email': { en: 'Send email', cn: '发送邮件', tw: '傳送郵件' },
  'serviceModal.title.contact_customer_service': {
    en: 'Contact customer service',
    cn: '联系客服',
    tw: '聯絡客服',
  },

  'userSidePanel.text.chat_monthly_card': { en: 'Chat monthly card', cn: '畅聊月卡', tw: '暢聊月卡' },
  'userSidePanel.text.my_earnings': { en: 'My earnings', cn: '我的收益', tw: '我的收益' },
  'userSidePanel.title.buy_tolvi': { en: 'Buy Tolvi', cn: '购买Tolvi', tw: '購買Tolvi' },
} satisfies Table
