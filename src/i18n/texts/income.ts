/*
 * Supplies the texts for creator earnings, identity checks, conversion of ingots into diamonds,
 * and withdrawals, in English and Simplified Chinese. The rows hold no logic: `index.ts` lists
 * this table in `TABLES`, flattens it into the `byKey` map when the module loads, and `keyedText`
 * then picks the column for the requested language. None of the rows has a `tw`, `es`, `ja` or
 * `ko` column, so readers of those four languages get the English text, Traditional Chinese
 * included. The keys also flow into the `TextKey` union, so renaming one here changes which keys
 * the type checker accepts elsewhere.
 */
import type { Table } from './languages'

/**
 * `satisfies` checks each row against `Row` but keeps the exact keys; annotating the constant as
 * `Table` would widen `TextKey` to plain `string`, and misspelt keys would compile. Placeholders
 * such as `${amount}` sit in ordinary quotes, so they stay literal until `t` replaces them: keep
 * their names identical in both languages and never switch to backticks. With amount 50,
 * '${amount} ingots available' becomes '50 ingots available'. The daily withdrawal limit is such a
 * placeholder, while the 100:1 ratio and the 20 yuan fee threshold are written into the sentences,
 * so changing those means editing both columns.
 */
export const income = {
  'calculateUtil.text.hour': { en: 'Hour', cn: '小时' },
  'calculateUtil.text.minute': { en: 'Minute', cn: '分钟' },

  'creatorCenter.btn.convert': { en: 'Convert', cn: '转换' },
  'creatorCenter.btn.withdraw_cash': { en: 'Withdraw cash', cn: '提现' },
  'creatorCenter.text.available_earnings': { en: 'Available earnings', cn: '可用收益' },
  'creatorCenter.text.cashable_income': { en: 'Cashable income', cn: '可提现收益' },
  'creatorCenter.text.cumulative_income': { en: 'Cumulative income', cn: '累计收益' },
  'creatorCenter.text.generated': { en: 'Generated', cn: '已生成' },
  'creatorCenter.text.income': { en: 'income', cn: '收益' },
  'creatorCenter.text.please_complete_real_name_authentication': {
    en: 'Please complete real-name authentication first\nAfter completion, you can proceed with the withdrawal operation.',
    cn: '请先完成实名认证\n完成后即可进行提现操作。',
  },
  'creatorCenter.text.users': { en: 'users', cn: '人使用' },
  'creatorCenter.title.characters_i_created': { en: 'Characters I created', cn: '我创建的角色' },
  'creatorCenter.title.creator_center': { en: 'Creator Center', cn: '创作者中心' },
  'creatorCenter.title.my_earnings': { en: 'my earnings', cn: '我的收益' },
  'creatorCenter.title.sounds_i_created': { en: 'Sounds I created', cn: '我创建的音色' },

  'identify.placeholder.please_fill_in_the_id': { en: 'Please fill in the ID number', cn: '请填写证件号码' },
  'identify.placeholder.please_fill_in_your_real': {
    en: 'Please fill in your real name',
    cn: '请填写真实姓名',
  },
  'identify.text.document_type': { en: 'Document type', cn: '证件类型' },
  'identify.text.id_number': { en: 'ID number', cn: '证件号码' },
  'identify.text.real_name': { en: 'real name', cn: '真实姓名' },
  'identify.text.resident_id_card': { en: 'Resident ID card', cn: '居民身份证' },
  'identify.text.the_real_name_authentication_information': {
    en: 'The real-name authentication information will be used for Sorvik platform services and is uniquely bound to the account. We will keep the authentication information strictly confidential. Please ensure that the information filled in is true and accurate. It cannot be modified after successful authentication. This service is only available to users aged 18 and above.',
    cn: '实名认证信息将用于 Sorvik 平台服务，并与账号唯一绑定。我们会对认证信息严格保密。请确保填写的信息真实、准确，认证成功后不可修改。本服务仅面向18岁及以上用户。',
  },
  'identify.title.submit_certification': { en: 'Submit certification', cn: '提交认证' },
  'identify.toast.authentication_failed_please_re_authenti': {
    en: 'Authentication failed, please re-authenticate, you can continue editing and modification',
    cn: '认证失败，请重新认证，可继续编辑修改',
  },
  'identify.toast.authentication_is_successful_information': {
    en: 'Authentication is successful, information is locked and cannot be modified.',
    cn: '认证成功，信息已锁定，不可修改。',
  },
  'identify.toast.this_service_is_only_available': {
    en: 'This service is only available to users aged 18 and above',
    cn: '本服务仅面向18岁及以上用户',
  },

  'ingotConvert.btn.view_conversion_result': { en: 'View conversion result', cn: '查看转换结果' },
  'ingotConvert.text.a_conversion_is_processing_check': {
    en: 'A conversion is processing. Check its result first.',
    cn: '有一笔转换正在处理中，请先查看结果。',
  },
  'ingotConvert.text.amount_exceeds_the_per_conversion': {
    en: 'Amount exceeds the per-conversion limit. Change the amount.',
    cn: '超出单次转换限额，请修改数量。',
  },
  'ingotConvert.text.amount_ingots_available': { en: '${amount} ingots available', cn: '可用${amount}元宝' },
  'ingotConvert.text.confirm_the_amount_to_continue': {
    en: 'Confirm the amount to continue',
    cn: '请确认数量后继续',
  },
  'ingotConvert.text.conversion_is_currently_unavailable': {
    en: 'Conversion is currently unavailable',
    cn: '转换功能暂不可用',
  },
  'ingotConvert.text.convert_all': { en: 'Convert all', cn: '全部转换' },
  'ingotConvert.text.converted_diamonds_can_be_spent': {
    en: 'Converted diamonds can be spent in the app.',
    cn: '转换所得钻石可在应用内使用。',
  },
  'ingotConvert.text.daily_conversion_limit_reached': {
    en: 'Daily conversion limit reached',
    cn: '今日转换次数已用完',
  },
  'ingotConvert.text.destination_account': { en: 'Destination account', cn: '到账账户' },
  'ingotConvert.text.diamond_conversions_cannot_be_reversed': {
    en: 'Diamond conversions cannot be reversed. Please check the amount before confirming.',
    cn: '钻石转换后不可撤回，请确认数量无误。',
  },
  'ingotConvert.text.enter_a_positive_whole_number': {
    en: 'Enter a positive whole number within the limits',
    cn: '请输入符合限额的正整数',
  },
  'ingotConvert.text.enter_a_whole_number_of': {
    en: 'Enter a whole number of ingots, at least ${amount}.',
    cn: '请输入整数个元宝，最少${amount}个。',
  },
  'ingotConvert.text.exchange_rate': { en: 'Exchange rate', cn: '兑换比例' },
  'ingotConvert.text.ingots_to_convert': { en: 'Ingots to convert', cn: '转换元宝数量' },
  'ingotConvert.text.insufficient_available_ingots_change_the': {
    en: 'Insufficient available ingots. Change the amount.',
    cn: '可用元宝不足，请修改数量。',
  },
  'ingotConvert.text.not_now': { en: 'Not now', cn: '暂不转换' },
  'ingotConvert.text.result_unconfirmed_refresh_to_check': {
    en: 'Result unconfirmed. Refresh to check.',
    cn: '结果尚未确认，请刷新查询。',
  },
  'ingotConvert.text.successful_conversions_cannot_be_cancell': {
    en: 'Successful conversions cannot be cancelled or reversed.',
    cn: '转换成功后不可取消或撤回。',
  },
  'ingotConvert.text.this_account_s_diamond_balance': {
    en: 'This account’s diamond balance',
    cn: '当前账号的钻石余额',
  },
  'ingotConvert.text.you_will_receive': { en: 'You will receive', cn: '你将获得' },
  'ingotConvert.title.confirm_conversion': { en: 'Confirm conversion', cn: '确认转换' },
  'ingotConvert.title.conversion_rules': { en: 'Conversion rules', cn: '转换规则' },
  'ingotConvert.title.credited_to_this_account_not': {
    en: 'Credited to this account, not a cash account',
    cn: '存入当前账号，非现金账户',
  },
  'ingotConvert.toast.unable_to_save_request_try': {
    en: 'Unable to save request. Try again later.',
    cn: '请求保存失败，请稍后重试。',
  },

  'ingotConvertDetail.btn.order_number': { en: 'Order number', cn: '订单号' },
  'ingotConvertDetail.btn.view_details': { en: 'View details', cn: '查看详情' },
  'ingotConvertDetail.text.available_ingots': { en: 'Available ingots', cn: '可用元宝' },
  'ingotConvertDetail.text.awaiting_confirmation': { en: 'Awaiting confirmation', cn: '等待确认' },
  'ingotConvertDetail.text.check_the_conversion_details_in': {
    en: 'Check the conversion details in your ingot records. Do not request another conversion until the result is confirmed.',
    cn: '可在元宝记录中查看转换详情。结果确认前，请勿再次发起转换。',
  },
  'ingotConvertDetail.text.current_diamond_balance': { en: 'Current diamond balance', cn: '当前钻石余额' },
  'ingotConvertDetail.text.diamonds_credited': { en: 'Diamonds credited', cn: '到账钻石' },
  'ingotConvertDetail.text.diamonds_received_2': { en: 'Diamonds received', cn: '收到钻石' },
  'ingotConvertDetail.text.ingot_refund': { en: 'Ingot refund', cn: '元宝退回' },
  'ingotConvertDetail.text.ingots_converted': { en: 'Ingots converted', cn: '转出元宝' },
  'ingotConvertDetail.text.ingots_spent': { en: 'Ingots spent', cn: '支出元宝' },
  'ingotConvertDetail.text.processing': { en: 'Processing', cn: '处理中' },
  'ingotConvertDetail.text.refresh_result': { en: 'Refresh result', cn: '刷新结果' },
  'ingotConvertDetail.text.the_credit_could_not_be': {
    en: 'The credit could not be completed. ${amount} ingots were refunded to your available balance. No diamonds were added. For help, give support your order number.',
    cn: '钻石未能到账，${amount}元宝已退回可用余额，未增加钻石。如需帮助，请向客服提供订单号。',
  },
  'ingotConvertDetail.text.the_result_is_still_pending': {
    en: 'The result is still pending. Please do not submit again. You can leave and check later in your ingot records.',
    cn: '结果仍在确认中，请勿重复提交。你可以先离开，稍后在元宝记录中查看。',
  },
  'ingotConvertDetail.text.this_order_links_the_ingot': {
    en: 'This order links the ingot debit and diamond credit. Successful conversions cannot be reversed. For help, give support your order number.',
    cn: '该订单关联元宝支出和钻石到账。转换成功后不可撤回。如需帮助，请向客服提供订单号。',
  },
  'ingotConvertDetail.text.unconfirmed': { en: 'Unconfirmed', cn: '待确认' },
  'ingotConvertDetail.text.use_the_order_number_to': {
    en: 'Use the order number to check the conversion result',
    cn: '可凭订单号查询转换结果',
  },
  'ingotConvertDetail.text.your_ingots_were_refunded_you': {
    en: 'Your ingots were refunded. You can try again. No diamonds were added for this order.',
    cn: '元宝已退回，你可以重新转换。该订单未增加钻石。',
  },
  'ingotConvertDetail.title.asset_transfer_progress': { en: 'Asset transfer progress', cn: '资产流转进度' },
  'ingotConvertDetail.title.diamond_conversion_details': {
    en: 'Diamond conversion details',
    cn: '钻石转换详情',
  },
  'ingotConvertDetail.title.reason_credit_could_not_be': {
    en: 'Reason: credit could not be completed',
    cn: '原因：钻石未能到账',
  },
  'ingotConvertDetail.title.related_asset_records': { en: 'Related asset records', cn: '关联资产记录' },
  'ingotConvertDetail.title.you_can_leave_and_check': {
    en: 'You can leave and check again later',
    cn: '你可以先离开，稍后再来查看',
  },

  'myYuanbao.btn.view_details': { en: 'View details', cn: '查看详情' },
  'myYuanbao.text.accumulated_ingots': { en: 'Accumulated ingots', cn: '累计元宝' },
  'myYuanbao.text.can_be_withdrawn': { en: 'Can be withdrawn', cn: '可提现' },
  'myYuanbao.text.convertible_to_count_diamonds': {
    en: 'Convertible to ${count} diamonds',
    cn: '可转为${count}钻石',
  },
  'myYuanbao.text.cumulative_withdrawals': { en: 'Cumulative withdrawals', cn: '累计提现' },
  'myYuanbao.text.please_complete_real_name_authentication': {
    en: 'Please complete real-name authentication first\nAfter completion, you can proceed with the withdrawal operation.',
    cn: '请先完成实名认证\n完成后即可进行提现操作。',
  },
  'myYuanbao.text.total_diamonds_converted': { en: 'Total diamonds converted', cn: '累计转换钻石' },
  'myYuanbao.title.ingot_to_diamond_conversion': { en: 'Ingot to diamond conversion', cn: '元宝转为钻石' },
  'myYuanbao.title.my_ingot': { en: 'My ingot', cn: '我的元宝' },
  'myYuanbao.title.yuanbao_details': { en: 'Yuanbao details', cn: '元宝明细' },
  'myYuanbao.title.yuanbao_rules': { en: 'Yuanbao rules', cn: '元宝规则' },

  'withdrawDetail.text.amount_received': { en: 'Amount received', cn: '到账金额' },
  'withdrawDetail.text.cancelled': { en: 'Cancelled', cn: '已取消' },
  'withdrawDetail.text.payment_method': { en: 'Payment method', cn: '收款方式' },
  'withdrawDetail.text.pending_withdrawal': { en: 'Pending withdrawal', cn: '待提现' },
  'withdrawDetail.text.this_page_does_not_serve': {
    en: 'This page does not serve as a proof of payment. Please refer to the detailed records in the payment account for the actual payment status.',
    cn: '本页面不作为付款凭证，实际到账情况请以收款账户的明细记录为准。',
  },
  'withdrawDetail.text.transaction_number': { en: 'Transaction number', cn: '交易单号' },
  'withdrawDetail.text.unknown_status': { en: 'Unknown status', cn: '未知状态' },
  'withdrawDetail.text.withdraw_successfully': { en: 'Withdraw successfully', cn: '提现成功' },
  'withdrawDetail.text.withdrawal_failed': { en: 'Withdrawal failed', cn: '提现失败' },
  'withdrawDetail.text.withdrawing': { en: 'Withdrawing', cn: '提现中' },
  'withdrawDetail.text.withholding_tax': { en: 'withholding tax', cn: '代扣税费' },
  'withdrawDetail.title.processing': { en: 'Processing', cn: '处理中' },
  'withdrawDetail.title.processing_progress': { en: 'Processing progress', cn: '处理进度' },
  'withdrawDetail.title.withdrawal_application': { en: 'Withdrawal application', cn: '申请提现' },
  'withdrawDetail.title.withdrawal_details': { en: 'Withdrawal details', cn: '提现详情' },

  'withdrawMethod.btn.go_to_binding': { en: 'Go to binding', cn: '去绑定' },
  'withdrawMethod.text.account': { en: 'Account', cn: '账号' },
  'withdrawMethod.text.bound': { en: 'Bound', cn: '已绑定' },
  'withdrawMethod.text.change_the_binding': { en: 'Change the binding', cn: '更换绑定' },
  'withdrawMethod.text.please_bind_the_real_name': { en: 'Please bind the real-name', cn: '请绑定实名的' },
  'withdrawMethod.text.please_enter_your_email': { en: 'Please enter your email', cn: '请输入您的邮箱' },
  'withdrawMethod.text.please_link': { en: 'Please link', cn: '请绑定' },
  'withdrawMethod.title.account_binding': { en: 'Account binding', cn: '账号绑定' },
  'withdrawMethod.title.withdrawal_account_opened': { en: 'Withdrawal account opened', cn: '开通提现账户' },
  'withdrawMethod.title.withdrawal_method': { en: 'Withdrawal method', cn: '提现方式' },
  'withdrawMethod.toast.failed_to_activate_wechat_authorization': {
    en: 'Failed to activate WeChat authorization',
    cn: '微信授权拉起失败',
  },
  'withdrawMethod.toast.please_bind_your_stripe_account': {
    en: 'Please bind your stripe account first',
    cn: '请先绑定您的 stripe 账号',
  },
  'withdrawMethod.toast.please_bind_your_wechat_account': {
    en: 'Please bind your WeChat account first',
    cn: '请先绑定您的微信账号',
  },
  'withdrawMethod.toast.please_download_wechat_first': {
    en: 'Please download WeChat first',
    cn: '请先下载微信',
  },
  'withdrawMethod.toast.please_enter_the_correct_email': {
    en: 'Please enter the correct email address',
    cn: '请输入正确的邮箱地址',
  },
  'withdrawMethod.toast.please_select_a_withdrawal_method': {
    en: 'Please select a withdrawal method',
    cn: '请选择提现方式',
  },
  'withdrawMethod.toast.user_cancels_authorization': { en: 'User cancels authorization', cn: '用户取消授权' },
  'withdrawMethod.toast.wechat_binding_successful': { en: 'WeChat binding successful', cn: '微信绑定成功' },

  'yuanbaoWithdraw.btn.withdraw_immediately': { en: 'Withdraw immediately', cn: '立即提现' },
  'yuanbaoWithdraw.placeholder.please_enter_the_withdrawal_amount': {
    en: 'Please enter the withdrawal amount',
    cn: '请输入提现金额',
  },
  'yuanbaoWithdraw.text.actual_amount_received': { en: 'Actual amount received', cn: '实际到账金额' },
  'yuanbaoWithdraw.text.amount': { en: 'Amount', cn: '金额' },
  'yuanbaoWithdraw.text.amount_of_ingots_withdrawn': { en: 'Amount of ingots withdrawn', cn: '提现元宝数量' },
  'yuanbaoWithdraw.text.an_alipay_wechat_account_can': {
    en: 'An Alipay/WeChat account can only accept withdrawals from one Sorvik account;',
    cn: '一个支付宝/微信账号仅能接收一个 Sorvik 账号的提现；',
  },
  'yuanbaoWithdraw.text.please_perform_real_name_authentication': {
    en: 'Please perform real-name authentication before withdrawing money.',
    cn: '提现前请先进行实名认证。',
  },
  'yuanbaoWithdraw.text.please_select_a_withdrawal_method': {
    en: 'Please select a withdrawal method',
    cn: '请选择提现方式',
  },
  'yuanbaoWithdraw.text.the_handling_fee_for_a': {
    en: 'The handling fee for a single withdrawal of less than 20 yuan is 1 yuan, and the handling fee is free for more than 20 yuan;',
    cn: '单笔提现低于20元收取1元手续费，满20元免手续费；',
  },
  'yuanbaoWithdraw.text.the_maximum_withdrawal_limit_is': {
    en: 'The maximum withdrawal limit is ${dailyWithdrawLimit} times per day;',
    cn: '每天最多可提现${dailyWithdrawLimit}次；',
  },
  'yuanbaoWithdraw.text.the_ratio_of_ingots_to': {
    en: 'The ratio of ingots to withdrawal amounts is 100:1, and the handling fees and taxes during the withdrawal process will be automatically deducted by the platform;',
    cn: '元宝与提现金额的比例为100:1，提现过程中的手续费和税费由平台自动扣除；',
  },
  'yuanbaoWithdraw.text.withdraw_all': { en: 'Withdraw all', cn: '全部提现' },
  'yuanbaoWithdraw.text.withdraw_amount': { en: 'Withdraw amount', cn: '提现金额' },
  'yuanbaoWithdraw.text.withdrawal_method': { en: 'Withdrawal method', cn: '提现方式' },
  'yuanbaoWithdraw.text.withholding_tax': { en: 'withholding tax', cn: '代扣税费' },
  'yuanbaoWithdraw.text.yuanbao_can_be_withdrawn': { en: 'Yuanbao can be withdrawn', cn: '可提现元宝' },
  'yuanbaoWithdraw.title.what_you_need_to_know': {
    en: 'What you need to know about cash withdrawals',
    cn: '提现须知',
  },
  'yuanbaoWithdraw.title.withdrawal_account_opened': { en: 'Withdrawal account opened', cn: '开通提现账户' },
  'yuanbaoWithdraw.title.yuanbao_withdrawal': { en: 'Yuanbao withdrawal', cn: '元宝提现' },
  'yuanbaoWithdraw.toast.jump_to_the_withdrawal_record': {
    en: 'Jump to the withdrawal record page',
    cn: '跳转到提现记录页面',
  },
  'yuanbaoWithdraw.toast.please_complete_real_name_authentication': {
    en: 'Please complete real-name authentication first',
    cn: '请先完成实名认证',
  },
  'yuanbaoWithdraw.toast.the_withdrawal_account_opening_is': {
    en: 'The withdrawal account opening is not completed, please re-initiate withdrawal.',
    cn: '提现账户尚未开通完成，请重新发起提现。',
  },
  'yuanbaoWithdraw.toast.withdrawal_application_failed_please_try': {
    en: 'Withdrawal application failed, please try again',
    cn: '提现申请失败，请重试',
  },
  'yuanbaoWithdraw.toast.you_have_completed_real_name': {
    en: 'You have completed real-name authentication',
    cn: '您已完成实名认证',
  },
} satisfies Table
