import type { Table } from './languages'

export const login = {
  'emailAccount.text.the_verification_code_was_sent': {
    en: 'The verification code was sent to',
    cn: '验证码已发送至',
  },
  'emailAccount.text.use_your_new_email_to': {
    en: 'Use your new email to sign in to the same account.',
    cn: '使用新邮箱登录同一账号。',
  },
  'emailAccount.text.verify_your_current_email_to': {
    en: 'Verify your current email to confirm it is you.',
    cn: '请验证当前邮箱，确认是您本人操作。',
  },
  'emailAccount.toast.email_changed': { en: 'Email changed', cn: '邮箱已更换' },

  'emailCaptcha.text.security_verification_failed_please_try': {
    en: 'Security verification failed. Please try again.',
    cn: '安全验证失败，请重试。',
  },
  'emailCaptcha.text.verifying_your_request': { en: 'Verifying your request…', cn: '正在验证您的请求…' },
  'emailCaptcha.title.security_verification': { en: 'Security verification', cn: '安全验证' },

  'globalLoginFlow.agreement.prefix': { en: 'I agree to the', cn: '我同意' },
  'globalLoginFlow.agreement.privacy': { en: 'Privacy Policy', cn: '隐私政策' },
  'globalLoginFlow.agreement.terms': { en: 'Terms of Service', cn: '服务条款' },
  'globalLoginFlow.bind.card_body': {
    en: 'If this email already has an account, we’ll ask you to verify it before linking.',
    cn: '如果该邮箱已有账号，关联前我们会请您完成验证。',
  },
  'globalLoginFlow.bind.card_title': {
    en: 'One account, all your stories',
    cn: '一个账号，收藏你的所有故事',
  },
  'globalLoginFlow.bind.label_email': { en: 'Email address', cn: '邮箱地址' },
  'globalLoginFlow.bind.subtitle': {
    en: 'Verify an email to finish setting up your account.',
    cn: '验证邮箱，完成账号设置。',
  },
  'globalLoginFlow.bind.title': { en: 'Link your email', cn: '关联邮箱' },
  'globalLoginFlow.btn.continue_apple': { en: 'Continue with Apple', cn: '通过 Apple 继续' },
  'globalLoginFlow.btn.continue_email': { en: 'Continue with email', cn: '通过邮箱继续' },
  'globalLoginFlow.btn.continue_facebook': { en: 'Continue with Facebook', cn: '通过 Facebook 继续' },
  'globalLoginFlow.btn.continue_google': { en: 'Continue with Google', cn: '通过 Google 继续' },
  'globalLoginFlow.btn.link_and_continue': { en: 'Link and continue', cn: '关联并继续' },
  'globalLoginFlow.btn.use_another_email': { en: 'Use another email', cn: '使用其他邮箱' },
  'globalLoginFlow.code.btn_resend': { en: 'resend', cn: '重新发送' },
  'globalLoginFlow.code.hint_autoverify': {
    en: 'We’ll verify the code when all 6 digits are entered.',
    cn: '输入完6位数字后将自动验证。',
  },
  'globalLoginFlow.code.input_a11y': { en: 'Enter the 6-digit code', cn: '请输入6位验证码' },
  'globalLoginFlow.code.note_expiry': { en: 'Code expires in 15 minutes.', cn: '验证码15分钟内有效。' },
  'globalLoginFlow.code.subtitle': { en: 'We sent a 6-digit code to', cn: '我们已将6位验证码发送至' },
  'globalLoginFlow.code.title': { en: 'Check your inbox', cn: '请查收邮件' },
  'globalLoginFlow.divider.or': { en: 'or', cn: '或' },
  'globalLoginFlow.error.bind_not_ready': {
    en: 'Email linking is not available yet. Please sign in with email.',
    cn: '邮箱关联功能暂未开放，请使用邮箱登录。',
  },
  'globalLoginFlow.error.code_invalid': { en: 'Incorrect code. Try again.', cn: '验证码错误，请重试。' },
  'globalLoginFlow.error.facebook_auth_failed': {
    en: 'Facebook authorization failed. Try again.',
    cn: 'Facebook 授权失败，请重试。',
  },
  'globalLoginFlow.error.generic': {
    en: 'Something went wrong. Try again later.',
    cn: '出错了，请稍后重试。',
  },
  'globalLoginFlow.error.google_auth_failed': {
    en: 'Google authorization failed. Try again.',
    cn: 'Google 授权失败，请重试。',
  },
  'globalLoginFlow.error.invalid_email': { en: 'Enter a valid email address.', cn: '请输入有效的邮箱地址。' },
  'globalLoginFlow.error.link_failed': {
    en: 'Could not link the account. Try again.',
    cn: '账号关联失败，请重试。',
  },
  'globalLoginFlow.error.login_failed': { en: 'Sign-in failed. Try again.', cn: '登录失败，请重试。' },
  'globalLoginFlow.exit.btn_continue': { en: 'Continue linking', cn: '继续关联' },
  'globalLoginFlow.exit.btn_leave': { en: 'Leave', cn: '离开' },
  'globalLoginFlow.exit.message': {
    en: 'Leaving will cancel sign-in. Continue linking your email?',
    cn: '离开将取消登录。要继续关联邮箱吗？',
  },
  'globalLoginFlow.exit.title': { en: 'Email not linked yet', cn: '邮箱尚未关联' },
  'globalLoginFlow.link.footer_consent': {
    en: 'We only link after your confirmation.',
    cn: '只有在您确认后，我们才会关联。',
  },
  'globalLoginFlow.link.retention_note': {
    en: 'Your characters and purchases stay in this account.',
    cn: '您的角色和购买记录都会保留在该账号中。',
  },
  'globalLoginFlow.link.title': { en: 'Account found', cn: '已找到账号' },
  'globalLoginFlow.login.subtitle': { en: 'Your stories, always with you.', cn: '你的故事，一直都在。' },
  'globalLoginFlow.login.title': { en: 'Welcome to Sorvik', cn: '欢迎来到 Sorvik' },
  'globalLoginFlow.privacy.checkbox': { en: 'I have read and agree', cn: '我已阅读并同意' },

  'identifyModal.placeholder.please_fill_in_the_id': {
    en: 'Please fill in the ID number',
    cn: '请填写证件号码',
  },
  'identifyModal.placeholder.please_fill_in_your_real': {
    en: 'Please fill in your real name',
    cn: '请填写真实姓名',
  },
  'identifyModal.text.id_number': { en: 'ID number', cn: '证件号码' },
  'identifyModal.text.real_name': { en: 'real name', cn: '真实姓名' },
  'identifyModal.text.the_real_name_authentication_information': {
    en: 'The real-name authentication information will be used for Sorvik platform services and is uniquely bound to the account. We will keep the authentication information strictly confidential. Please ensure that the information filled in is true and accurate. It cannot be modified after successful authentication. This service is only available to users aged 18 and above.',
    cn: '实名认证信息将用于 Sorvik 平台服务，并与账号唯一绑定。我们会对认证信息严格保密。请确保填写的信息真实、准确，认证成功后不可修改。本服务仅面向18岁及以上用户。',
  },
  'identifyModal.toast.authentication_is_successful_information': {
    en: 'Authentication is successful, information is locked and cannot be modified.',
    cn: '认证成功，信息已锁定，不可修改。',
  },
  'identifyModal.toast.this_service_is_only_available': {
    en: 'This service is only available to users aged 18 and above',
    cn: '本服务仅面向18岁及以上用户',
  },

  'loginMethods.btn.connect': { en: 'Connect', cn: '连接' },
  'loginMethods.btn.connected': { en: 'Connected', cn: '已连接' },
  'loginMethods.btn.sign_in_email': { en: 'Sign-in email', cn: '登录邮箱' },
  'loginMethods.text.connected_accounts': { en: 'Connected accounts', cn: '已关联的账号' },
  'loginMethods.text.could_not_link_the_account': {
    en: 'Could not link the account. Try again.',
    cn: '账号关联失败，请重试。',
  },
  'loginMethods.text.your_email_is_always_available': {
    en: 'Your email is always available for signing in.',
    cn: '您始终可以使用邮箱登录。',
  },
  'loginMethods.title.account_sign_in': { en: 'Account & sign-in', cn: '账号与登录' },
  'loginMethods.toast.account_linked': { en: 'Account linked', cn: '账号已关联' },

  'loginModal.btn.change_email': { en: 'Change email', cn: '更换邮箱' },
  'loginModal.btn.change_mobile': { en: 'Change mobile phone number', cn: '更换手机号' },
  'loginModal.btn.read_and_agree': { en: 'Read and agree', cn: '阅读并同意' },
  'loginModal.btn.send_code_email': { en: 'Send email code', cn: '发送邮箱验证码' },
  'loginModal.input.email_placeholder': { en: 'Email address', cn: '邮箱地址' },
  'loginModal.privacy.checkbox': { en: 'I have read and agree', cn: '我已阅读并同意' },
  'loginModal.privacy.privacy_policy': { en: '《Privacy Policy》', cn: '《隐私政策》' },
  'loginModal.privacy.user_agreement': { en: '《User Agreement》', cn: '《用户协议》' },
  'loginModal.subtitle.code_sent': { en: 'The verification code was sent to', cn: '验证码已发送至' },
  'loginModal.text.in_order_to_protect_your': {
    en: 'In order to protect your legitimate rights and interests\nplease read and agree：',
    cn: '为保障您的合法权益\n请阅读并同意：',
  },
  'loginModal.title.enter_code': { en: 'Enter verification code', cn: '输入验证码' },
  'loginModal.title.user_agreement_and_privacy_policy': {
    en: 'User Agreement and Privacy Policy',
    cn: '用户协议和隐私政策',
  },
  'loginModal.toast.invalid_email': { en: 'Enter a valid email address.', cn: '请输入有效的邮箱地址。' },
  'loginModal.toast.send_code_failed': {
    en: 'Could not send the code. Try again later.',
    cn: '验证码发送失败，请稍后重试。',
  },
  'loginModal.toast.sms_still_valid': {
    en: 'The verification code has been sent to the mobile phone and is still valid.',
    cn: '验证码已发送至手机，仍在有效期内。',
  },

  'serviceInit.title.enter': { en: 'Enter', cn: '进入' },
  'serviceInit.title.new_zealand': { en: 'New Zealand', cn: '新西兰' },
  'serviceInit.title.please_choose_your_area': { en: 'Please choose your area', cn: '请选择您所在的地区' },
  'serviceInit.title.united_states': { en: 'United States', cn: '美国' },

  'verify.btn.obtain_the_sms_verification_code': {
    en: 'Obtain the SMS verification code',
    cn: '获取短信验证码',
  },
  'verify.text.after_the_replacement_you_can': {
    en: 'After the replacement, you can use the new mobile phone number to log in to the current account.',
    cn: '更换后，可使用新手机号登录当前账号。',
  },
  'verify.text.change_successfully_please_log_in': {
    en: 'Change successfully \n Please log in again',
    cn: '更换成功 \n 请重新登录',
  },
  'verify.text.please_verify_your_identity_first': {
    en: 'Please verify your identity first',
    cn: '请先验证您的身份',
  },
  'verify.title.change_mobile_phone_number': { en: 'Change mobile phone number', cn: '更换手机号' },
  'verify.title.go_and_log_in': { en: 'Go and log in', cn: '去登录' },
} satisfies Table
