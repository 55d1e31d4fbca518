/*
 * Supplies the texts for signing in, linking and changing an email or phone number, the identity
 * dialog and the choice of area, in English, Simplified Chinese and Traditional Chinese. Like the
 * other area tables it is plain data that `index.ts` merges into one map at load time, where
 * `keyedText` finds a row by key and then its column by language. For `zh-TW` the `tw` column is
 * shown; for `ja-JP` the lookup of `ja` gives undefined and the English text takes its place, as
 * it does for Spanish and Korean.
 */
import type { Table } from './languages'

/**
 * Keys must stay unique across all tables, not just here: the type checker rejects a repeat within
 * this literal, but for a key repeated in another table the map silently keeps the row of the
 * table listed later in `TABLES`. The owner prefix keeps them apart, as with `identifyModal` here
 * and `identify` in the income table, whose shared wording has to be edited in both places. `tw`
 * is optional in `Row`, so a new row without it compiles and shows English to `zh-TW` readers. An
 * empty string would not fall back, because `??` only skips null and undefined. Figures like 6
 * digits or 15 minutes are repeated in each column.
 */
export const login = {
  'emailAccount.text.the_verification_code_was_sent': {
    en: 'The verification code was sent to',
    cn: '验证码已发送至',
    tw: '驗證碼已傳送至',
  },
  'emailAccount.text.use_your_new_email_to': {
    en: 'Use your new email to sign in to the same account.',
    cn: '使用新邮箱登录同一账号。',
    tw: '使用新電子郵件登入同一帳號。',
  },
  'emailAccount.text.verify_your_current_email_to': {
    en: 'Verify your current email to confirm it is you.',
    cn: '请验证当前邮箱，确认是您本人操作。',
    tw: '請驗證目前電子郵件，確認是您本人操作。',
  },
  'emailAccount.toast.email_changed': { en: 'Email changed', cn: '邮箱已更换', tw: '電子郵件已更換' },

  'emailCaptcha.text.security_verification_failed_please_try': {
    en: 'Security verification failed. Please try again.',
    cn: '安全验证失败，请重试。',
    tw: '安全驗證失敗，請再試一次。',
  },
  'emailCaptcha.text.verifying_your_request': {
    en: 'Verifying your request…',
    cn: '正在验证您的请求…',
    tw: '正在驗證您的請求…',
  },
  'emailCaptcha.title.security_verification': { en: 'Security verification', cn: '安全验证', tw: '安全驗證' },

  'globalLoginFlow.agreement.prefix': { en: 'I agree to the', cn: '我同意', tw: '我同意' },
  'globalLoginFlow.agreement.privacy': { en: 'Privacy Policy', cn: '隐私政策', tw: '隱私權政策' },
  'globalLoginFlow.agreement.terms': { en: 'Terms of Service', cn: '服务条款', tw: '服務條款' },
  'globalLoginFlow.bind.card_body': {
    en: 'If this email already has an account, we’ll ask you to verify it before linking.',
    cn: '如果该邮箱已有账号，关联前我们会请您完成验证。',
    tw: '如果該電子郵件已有帳號，關聯前我們會請您完成驗證。',
  },
  'globalLoginFlow.bind.card_title': {
    en: 'One account, all your stories',
    cn: '一个账号，收藏你的所有故事',
    tw: '一個帳號，收藏你的所有故事',
  },
  'globalLoginFlow.bind.label_email': { en: 'Email address', cn: '邮箱地址', tw: '電子郵件地址' },
  'globalLoginFlow.bind.subtitle': {
    en: 'Verify an email to finish setting up your account.',
    cn: '验证邮箱，完成账号设置。',
    tw: '驗證電子郵件，完成帳號設定。',
  },
  'globalLoginFlow.bind.title': { en: 'Link your email', cn: '关联邮箱', tw: '關聯電子郵件' },
  'globalLoginFlow.btn.continue_apple': {
    en: 'Continue with Apple',
    cn: '通过 Apple 继续',
    tw: '透過 Apple 繼續',
  },
  'globalLoginFlow.btn.continue_email': {
    en: 'Continue with email',
    cn: '通过邮箱继续',
    tw: '透過電子郵件繼續',
  },
  'globalLoginFlow.btn.continue_facebook': {
    en: 'Continue with Facebook',
    cn: '通过 Facebook 继续',
    tw: '透過 Facebook 繼續',
  },
  'globalLoginFlow.btn.continue_google': {
    en: 'Continue with Google',
    cn: '通过 Google 继续',
    tw: '透過 Google 繼續',
  },
  'globalLoginFlow.btn.link_and_continue': { en: 'Link and continue', cn: '关联并继续', tw: '關聯並繼續' },
  'globalLoginFlow.btn.use_another_email': {
    en: 'Use another email',
    cn: '使用其他邮箱',
    tw: '使用其他電子郵件',
  },
  'globalLoginFlow.code.btn_resend': { en: 'resend', cn: '重新发送', tw: '重新傳送' },
  'globalLoginFlow.code.hint_autoverify': {
    en: 'We’ll verify the code when all 6 digits are entered.',
    cn: '输入完6位数字后将自动验证。',
    tw: '輸入完6位數字後將自動驗證。',
  },
  'globalLoginFlow.code.input_a11y': {
    en: 'Enter the 6-digit code',
    cn: '请输入6位验证码',
    tw: '請輸入6位驗證碼',
  },
  'globalLoginFlow.code.note_expiry': {
    en: 'Code expires in 15 minutes.',
    cn: '验证码15分钟内有效。',
    tw: '驗證碼15分鐘內有效。',
  },
  'globalLoginFlow.code.subtitle': {
    en: 'We sent a 6-digit code to',
    cn: '我们已将6位验证码发送至',
    tw: '我們已將6位驗證碼傳送至',
  },
  'globalLoginFlow.code.title': { en: 'Check your inbox', cn: '请查收邮件', tw: '請查看收件匣' },
  'globalLoginFlow.divider.or': { en: 'or', cn: '或', tw: '或' },
  'globalLoginFlow.error.bind_not_ready': {
    en: 'Email linking is not available yet. Please sign in with email.',
    cn: '邮箱关联功能暂未开放，请使用邮箱登录。',
    tw: '電子郵件關聯功能暫未開放，請使用電子郵件登入。',
  },
  'globalLoginFlow.error.code_invalid': {
    en: 'Incorrect code. Try again.',
    cn: '验证码错误，请重试。',
    tw: '驗證碼錯誤，請再試一次。',
  },
  'globalLoginFlow.error.facebook_auth_failed': {
    en: 'Facebook authorization failed. Try again.',
    cn: 'Facebook 授权失败，请重试。',
    tw: 'Facebook 授權失敗，請再試一次。',
  },
  'globalLoginFlow.error.generic': {
    en: 'Something went wrong. Try again later.',
    cn: '出错了，请稍后重试。',
    tw: '發生錯誤，請稍後再試。',
  },
  'globalLoginFlow.error.google_auth_failed': {
    en: 'Google authorization failed. Try again.',
    cn: 'Google 授权失败，请重试。',
    tw: 'Google 授權失敗，請再試一次。',
  },
  'globalLoginFlow.error.invalid_email': {
    en: 'Enter a valid email address.',
    cn: '请输入有效的邮箱地址。',
    tw: '請輸入有效的電子郵件地址。',
  },
  'globalLoginFlow.error.link_failed': {
    en: 'Could not link the account. Try again.',
    cn: '账号关联失败，请重试。',
    tw: '帳號關聯失敗，請再試一次。',
  },
  'globalLoginFlow.error.login_failed': {
    en: 'Sign-in failed. Try again.',
    cn: '登录失败，请重试。',
    tw: '登入失敗，請再試一次。',
  },
  'globalLoginFlow.exit.btn_continue': { en: 'Continue linking', cn: '继续关联', tw: '繼續關聯' },
  'globalLoginFlow.exit.btn_leave': { en: 'Leave', cn: '离开', tw: '離開' },
  'globalLoginFlow.exit.message': {
    en: 'Leaving will cancel sign-in. Continue linking your email?',
    cn: '离开将取消登录。要继续关联邮箱吗？',
    tw: '離開將取消登入。要繼續關聯電子郵件嗎？',
  },
  'globalLoginFlow.exit.title': { en: 'Email not linked yet', cn: '邮箱尚未关联', tw: '電子郵件尚未關聯' },
  'globalLoginFlow.link.footer_consent': {
    en: 'We only link after your confirmation.',
    cn: '只有在您确认后，我们才会关联。',
    tw: '只有在您確認後，我們才會關聯。',
  },
  'globalLoginFlow.link.retention_note': {
    en: 'Your characters and purchases stay in this account.',
    cn: '您的角色和购买记录都会保留在该账号中。',
    tw: '您的角色和購買記錄都會保留在該帳號中。',
  },
  'globalLoginFlow.link.title': { en: 'Account found', cn: '已找到账号', tw: '已找入帳號' },
  'globalLoginFlow.login.subtitle': {
    en: 'Your stories, always with you.',
    cn: '你的故事，一直都在。',
    tw: '你的故事，一直都在。',
  },
  'globalLoginFlow.login.title': { en: 'Welcome to Sorvik', cn: '欢迎来到 Sorvik', tw: '歡迎來到 Sorvik' },
  'globalLoginFlow.privacy.checkbox': {
    en: 'I have read and agree',
    cn: '我已阅读并同意',
    tw: '我已閱讀並同意',
  },

  'identifyModal.placeholder.please_fill_in_the_id': {
    en: 'Please fill in the ID number',
    cn: '请填写证件号码',
    tw: '請填寫證件號碼',
  },
  'identifyModal.placeholder.please_fill_in_your_real': {
    en: 'Please fill in your real name',
    cn: '请填写真实姓名',
    tw: '請填寫真實姓名',
  },
  'identifyModal.text.id_number': { en: 'ID number', cn: '证件号码', tw: '證件號碼' },
  'identifyModal.text.real_name': { en: 'real name', cn: '真实姓名', tw: '真實姓名' },
  'identifyModal.text.the_real_name_authentication_information': {
    en: 'The real-name authentication information will be used for Sorvik platform services and is uniquely bound to the account. We will keep the authentication information strictly confidential. Please ensure that the information filled in is true and accurate. It cannot be modified after successful authentication. This service is only available to users aged 18 and above.',
    cn: '实名认证信息将用于 Sorvik 平台服务，并与账号唯一绑定。我们会对认证信息严格保密。请确保填写的信息真实、准确，认证成功后不可修改。本服务仅面向18岁及以上用户。',
    tw: '實名認證資訊將用於 Sorvik 平台服務，並與帳號唯一綁定。我們會對認證資訊嚴格保密。請確保填寫的資訊真實、準確，認證成功後不可修改。本服務僅面向18歲及以上用戶。',
  },
  'identifyModal.toast.authentication_is_successful_information': {
    en: 'Authentication is successful, information is locked and cannot be modified.',
    cn: '认证成功，信息已锁定，不可修改。',
    tw: '認證成功，資訊已鎖定，不可修改。',
  },
  'identifyModal.toast.this_service_is_only_available': {
    en: 'This service is only available to users aged 18 and above',
    cn: '本服务仅面向18岁及以上用户',
    tw: '本服務僅面向18歲及以上用戶',
  },

  'loginMethods.btn.connect': { en: 'Connect', cn: '连接', tw: '連線' },
  'loginMethods.btn.connected': { en: 'Connected', cn: '已连接', tw: '已連線' },
  'loginMethods.btn.sign_in_email': { en: 'Sign-in email', cn: '登录邮箱', tw: '登入電子郵件' },
  'loginMethods.text.connected_accounts': {
    en: 'Connected accounts',
    cn: '已关联的账号',
    tw: '已關聯的帳號',
  },
  'loginMethods.text.could_not_link_the_account': {
    en: 'Could not link the account. Try again.',
    cn: '账号关联失败，请重试。',
    tw: '帳號關聯失敗，請再試一次。',
  },
  'loginMethods.text.your_email_is_always_available': {
    en: 'Your email is always available for signing in.',
    cn: '您始终可以使用邮箱登录。',
    tw: '您始終可以使用電子郵件登入。',
  },
  'loginMethods.title.account_sign_in': { en: 'Account & sign-in', cn: '账号与登录', tw: '帳號與登入' },
  'loginMethods.toast.account_linked': { en: 'Account linked', cn: '账号已关联', tw: '帳號已關聯' },

  'loginModal.btn.change_email': { en: 'Change email', cn: '更换邮箱', tw: '更換電子郵件' },
  'loginModal.btn.change_mobile': { en: 'Change mobile phone number', cn: '更换手机号', tw: '更換手機號碼' },
  'loginModal.btn.read_and_agree': { en: 'Read and agree', cn: '阅读并同意', tw: '閱讀並同意' },
  'loginModal.btn.send_code_email': { en: 'Send email code', cn: '发送邮箱验证码', tw: '寄送電子郵件驗證碼' },
  'loginModal.input.email_placeholder': { en: 'Email address', cn: '邮箱地址', tw: '電子郵件地址' },
  'loginModal.privacy.checkbox': { en: 'I have read and agree', cn: '我已阅读并同意', tw: '我已閱讀並同意' },
  'loginModal.privacy.privacy_policy': { en: '《Privacy Policy》', cn: '《隐私政策》', tw: '《隱私權政策》' },
  'loginModal.privacy.user_agreement': { en: '《User Agreement》', cn: '《用户协议》', tw: '《用戶協議》' },
  'loginModal.subtitle.code_sent': {
    en: 'The verification code was sent to',
    cn: '验证码已发送至',
    tw: '驗證碼已傳送至',
  },
  'loginModal.text.in_order_to_protect_your': {
    en: 'In order to protect your legitimate rights and interests\nplease read and agree：',
    cn: '为保障您的合法权益\n请阅读并同意：',
    tw: '為保障您的合法權益\n請閱讀並同意：',
  },
  'loginModal.title.enter_code': { en: 'Enter verification code', cn: '输入验证码', tw: '輸入驗證碼' },
  'loginModal.title.user_agreement_and_privacy_policy': {
    en: 'User Agreement and Privacy Policy',
    cn: '用户协议和隐私政策',
    tw: '用戶協議和隱私權政策',
  },
  'loginModal.toast.invalid_email': {
    en: 'Enter a valid email address.',
    cn: '请输入有效的邮箱地址。',
    tw: '請輸入有效的電子郵件地址。',
  },
  'loginModal.toast.send_code_failed': {
    en: 'Could not send the code. Try again later.',
    cn: '验证码发送失败，请稍后重试。',
    tw: '驗證碼傳送失敗，請稍後再試。',
  },
  'loginModal.toast.sms_still_valid': {
    en: 'The verification code has been sent to the mobile phone and is still valid.',
    cn: '验证码已发送至手机，仍在有效期内。',
    tw: '驗證碼已傳送至手機，仍在有效期內。',
  },

  'serviceInit.title.enter': { en: 'Enter', cn: '进入', tw: '進入' },
  'serviceInit.title.new_zealand': { en: 'New Zealand', cn: '新西兰', tw: '紐西蘭' },
  'serviceInit.title.please_choose_your_area': {
    en: 'Please choose your area',
    cn: '请选择您所在的地区',
    tw: '請選擇您所在的地區',
  },
  'serviceInit.title.united_states': { en: 'United States', cn: '美国', tw: '美國' },

  'verify.btn.obtain_the_sms_verification_code': {
    en: 'Obtain the SMS verification code',
    cn: '获取短信验证码',
    tw: '取得簡訊驗證碼',
  },
  'verify.text.after_the_replacement_you_can': {
    en: 'After the replacement, you can use the new mobile phone number to log in to the current account.',
    cn: '更换后，可使用新手机号登录当前账号。',
    tw: '更換後，可使用新手機號碼登入目前帳號。',
  },
  'verify.text.change_successfully_please_log_in': {
    en: 'Change successfully \n Please log in again',
    cn: '更换成功 \n 请重新登录',
    tw: '更換成功 \n 請重新登入',
  },
  'verify.text.please_verify_your_identity_first': {
    en: 'Please verify your identity first',
    cn: '请先验证您的身份',
    tw: '請先驗證您的身分',
  },
  'verify.title.change_mobile_phone_number': {
    en: 'Change mobile phone number',
    cn: '更换手机号',
    tw: '更換手機號碼',
  },
  'verify.title.go_and_log_in': { en: 'Go and log in', cn: '去登录', tw: '去登入' },
} satisfies Table
