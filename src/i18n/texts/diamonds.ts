import type { Table } from './languages'

export const diamonds = {
  'diamondRecords.text.check_in_reward': { en: 'Check-in reward', cn: '签到奖励', tw: '簽到獎勵' },
  'diamondRecords.text.diamonds_from_ingot_conversion': {
    en: 'Diamonds from ingot conversion',
    cn: '元宝转为钻石到账',
    tw: '元寶轉為鑽石入帳',
  },
  'diamondRecords.text.pass_upgrade_credit_refund_propname': {
    en: 'Pass upgrade credit refund (${propName})',
    cn: '畅聊卡升级折抵返还-(${propName})',
    tw: '暢聊卡升級折抵返還-(${propName})',
  },
  'diamondRecords.title.diamond_details': { en: 'Diamond details', cn: '钻石明细', tw: '鑽石明細' },
  'diamondRecords.title.diamond_record': { en: 'diamond record', cn: '钻石记录', tw: '鑽石記錄' },

  'diamondResult.btn.continue_payment': { en: 'Continue payment', cn: '继续支付', tw: '繼續付款' },
  'diamondResult.btn.repay': { en: 'repay', cn: '重新支付', tw: '重新付款' },
  'diamondResult.text.payment_failed': { en: 'Payment failed', cn: '支付失败', tw: '付款失敗' },
  'diamondResult.text.payment_successful': { en: 'Payment successful', cn: '支付成功', tw: '付款成功' },
  'diamondResult.text.waiting_for_payment_result': {
    en: 'Waiting for payment result',
    cn: '等待支付结果',
    tw: '等待付款結果',
  },
  'diamondResult.title.payment_details': { en: 'Payment details', cn: '支付详情', tw: '付款詳情' },
  'diamondResult.toast.payment_status_is_unconfirmed_check': {
    en: 'Payment status is unconfirmed. Check your diamond records or contact support.',
    cn: '支付状态未确认，请查看钻石记录或联系客服。',
    tw: '付款狀態未確認，請查看鑽石記錄或聯絡客服。',
  },
  'diamondResult.toast.please_re_initiate_recharge': {
    en: 'Please re-initiate recharge',
    cn: '请重新发起充值',
    tw: '請重新發起儲值',
  },
  'diamondResult.toast.the_checkout_failed_to_pull': {
    en: 'The checkout failed to pull up. You can click to try again on the results page.',
    cn: '收银台拉起失败，可在结果页点击重试。',
    tw: '無法開啟結帳頁面，可在結果頁點按重試。',
  },
  'diamondResult.toast.unable_to_reinitiate_payment_please': {
    en: 'Unable to reinitiate payment, please try again later or re-initiate recharge.',
    cn: '无法重新发起支付，请稍后重试或重新充值。',
    tw: '無法重新發起付款，請稍後再試或重新儲值。',
  },

  'myDiamond.btn.diamond_record': { en: 'diamond record', cn: '钻石记录', tw: '鑽石記錄' },
  'myDiamond.btn.retry': { en: 'Retry', cn: '重试', tw: '重試' },
  'myDiamond.text.according_to_relevant_national_regulatio': {
    en: 'According to relevant national regulations, please complete real-name authentication first.\nAfter passing the certification, you can continue to recharge',
    cn: '根据国家相关规定，请先完成实名认证。\n认证通过后即可继续充值',
    tw: '根據國家相關規定，請先完成實名認證。\n認證通過後即可繼續儲值',
  },
  'myDiamond.text.by_purchasing_you_agree': {
    en: 'By purchasing you agree',
    cn: '购买即表示同意',
    tw: '購買即表示同意',
  },
  'myDiamond.text.diamond_bag': { en: 'diamond bag', cn: '钻石包', tw: '鑽石包' },
  'myDiamond.text.loading_price': { en: 'Loading price', cn: '获取价格中', tw: '取得價格中' },
  'myDiamond.text.price_unavailable': { en: 'Price unavailable', cn: '暂无价格', tw: '尚無價格' },
  'myDiamond.text.recharge_is_unavailable_please_try': {
    en: 'Recharge is unavailable. Please try again later.',
    cn: '充值暂不可用，请稍后重试。',
    tw: '儲值暫不可用，請稍後再試。',
  },
  'myDiamond.text.recharge_now': { en: 'Recharge now', cn: '立即充值', tw: '立即儲值' },
  'myDiamond.text.standard_package': { en: 'Standard package', cn: '标准套餐', tw: '標準套餐' },
  'myDiamond.text.this_quote_has_expired_please': {
    en: 'This quote has expired. Please confirm again.',
    cn: '当前报价已过期，请重新确认。',
    tw: '目前報價已過期，請重新確認。',
  },
  'myDiamond.text.tolvi_value_added_service_agreement': {
    en: '"Tolvi Value-Added Service Agreement"',
    cn: '《Tolvi增值服务协议》',
    tw: '《Tolvi增值服務協議》',
  },
  'myDiamond.title.country_or_region': { en: 'Country or region', cn: '国家或地区', tw: '國家或地區' },
  'myDiamond.title.prices_are_shown_in_the': {
    en: 'Prices are shown in the selected currency',
    cn: '价格以所选货币显示',
    tw: '價格以所選貨幣顯示',
  },
  'myDiamond.title.select_country_or_region': {
    en: 'Select country or region',
    cn: '选择国家或地区',
    tw: '選擇國家或地區',
  },
  'myDiamond.title.tolvi_value_added_service_agreement': {
    en: 'Tolvi value-added service agreement',
    cn: 'Tolvi增值服务协议',
    tw: 'Tolvi增值服務協議',
  },
  'myDiamond.toast.order_failed_please_try_again': {
    en: 'Order failed, please try again later',
    cn: '下单失败，请稍后重试',
    tw: '訂單建立失敗，請稍後再試',
  },
  'myDiamond.toast.payment_parameters_are_abnormal_please': {
    en: 'Payment parameters are abnormal, please try again later',
    cn: '支付参数异常，请稍后重试',
    tw: '付款參數異常，請稍後再試',
  },
  'myDiamond.toast.payment_processing_may_be_delayed': {
    en: 'Payment is processing. Your diamonds may take a little while to arrive.',
    cn: '支付处理中，钻石可能需要一点时间到账。',
    tw: '付款處理中，鑽石可能需要一點時間入帳。',
  },
  'myDiamond.toast.payment_status_is_unconfirmed_check': {
    en: 'Payment status is unconfirmed. Check your diamond records or contact support.',
    cn: '支付状态未确认，请查看钻石记录或联系客服。',
    tw: '付款狀態未確認，請查看鑽石記錄或聯絡客服。',
  },
  'myDiamond.toast.payment_verification_failed_contact': {
    en: 'Payment couldn’t be verified. Contact support if you have questions.',
    cn: '支付未能通过验证，如有疑问请联系客服。',
    tw: '付款未能通過驗證，如有疑問請聯絡客服。',
  },
  'myDiamond.toast.please_choose_diamond_package': {
    en: 'Please choose diamond package',
    cn: '请选择钻石包',
    tw: '請選擇鑽石包',
  },
  'myDiamond.toast.please_reopen_the_recharge_page': {
    en: 'Please reopen the recharge page',
    cn: '请重新打开充值页面',
    tw: '請重新開啟儲值頁面',
  },
  'myDiamond.toast.previous_order_still_processing': {
    en: 'A previous purchase is still being processed. Please try again later.',
    cn: '上一笔购买仍在处理中，请稍后重试。',
    tw: '上一筆購買仍在處理中，請稍後再試。',
  },
  'myDiamond.toast.purchase_canceled': { en: 'Purchase canceled', cn: '已取消购买', tw: '已取消購買' },
  'myDiamond.toast.purchase_failed_please_try_again': {
    en: 'Purchase failed. Try again later.',
    cn: '购买失败，请稍后重试。',
    tw: '購買失敗，請稍後再試。',
  },
  'myDiamond.toast.stripe_payments_are_not_supported': {
    en: 'Stripe payments are not supported in the current environment',
    cn: '当前环境不支持 Stripe 支付',
    tw: '目前環境不支援 Stripe 付款',
  },
  'myDiamond.toast.switched_to': { en: 'Switched to', cn: '已切换到', tw: '已切換到' },
  'myDiamond.toast.the_checkout_failed_to_pull': {
    en: 'The checkout failed to pull up. You can click to try again on the results page.',
    cn: '收银台拉起失败，可在结果页点击重试。',
    tw: '無法開啟結帳頁面，可在結果頁點按重試。',
  },
  'myDiamond.toast.the_price_or_diamond_amount': {
    en: 'The price or diamond amount has changed. Please confirm before paying.',
    cn: '价格或钻石数量已变更，请确认后支付。',
    tw: '價格或鑽石數量已變更，請確認後付款。',
  },
  'myDiamond.toast.waiting_for_approval_auto_credit': {
    en: 'Waiting for approval. Your diamonds will be added once it’s approved.',
    cn: '等待批准，批准后钻石将自动到账。',
    tw: '等待批准，批准後鑽石將自動入帳。',
  },

  'myProps.text.prop_history': { en: 'Prop History', cn: '道具记录', tw: '道具記錄' },
  'myProps.text.used_successfully': { en: 'Used successfully', cn: '使用成功', tw: '使用成功' },
  'myProps.title.character_props': { en: 'character props', cn: '角色道具', tw: '角色道具' },
  'myProps.title.universal_props': { en: 'Universal props', cn: '通用道具', tw: '通用道具' },

  'payModal.text.stripe': { en: 'stripe', cn: 'stripe', tw: 'stripe' },
  'payModal.text.wechat_pay': { en: 'Wechat Pay', cn: '微信支付', tw: '微信支付' },
  'payModal.title.amount_paid': { en: 'Amount paid', cn: '支付金额', tw: '付款金額' },
  'payModal.title.confirm_payment': { en: 'Confirm payment', cn: '确认支付', tw: '確認付款' },
  'payModal.title.select_a_payment_method': {
    en: 'Select a payment method',
    cn: '选择支付方式',
    tw: '選擇付款方式',
  },

  'propStore.text.are_you_sure_you_want': {
    en: 'Are you sure you want to buy this item?',
    cn: '确定要购买该道具吗？',
    tw: '確定要購買該道具嗎？',
  },
  'propStore.text.days': { en: 'Days', cn: '天', tw: '天' },
  'propStore.text.have_fun_chatting_with_the': {
    en: 'Have fun chatting with the characters',
    cn: '快去和角色畅聊吧',
    tw: '快去和角色暢聊吧',
  },
  'propStore.text.original_price': { en: 'Original price:', cn: '原价：', tw: '原價：' },
  'propStore.text.purchase_successful': { en: 'Purchase successful', cn: '购买成功', tw: '購買成功' },
  'propStore.title.after_purchase_it_covers_image': {
    en: 'After purchase, it covers image moment generations and video moment seconds for all characters.',
    cn: '购买后，可抵扣所有角色的图片朋友圈次数和视频朋友圈时长。',
    tw: '購買後，可抵扣所有角色的圖片朋友圈次數和影片朋友圈時長。',
  },
  'propStore.title.after_purchasing_the_dialogue_times': {
    en: 'After purchasing the dialogue times pack, you will get additional times, which will be effective for all characters.',
    cn: '购买对话次数包后，可获得额外的对话次数，对所有角色生效。',
    tw: '購買對話次數包後，可獲得額外的對話次數，對所有角色生效。',
  },
  'propStore.title.available_to_all_characters': {
    en: 'Available to all characters',
    cn: '所有角色可用',
    tw: '所有角色可用',
  },
  'propStore.title.chat_card': { en: 'Chat card', cn: '畅聊卡', tw: '暢聊卡' },
  'propStore.title.conversation_times_package': {
    en: 'Conversation times package',
    cn: '对话次数包',
    tw: '對話次數包',
  },
  'propStore.title.dynamic_times_package': {
    en: 'Dynamic times package',
    cn: '朋友圈次数包',
    tw: '朋友圈次數包',
  },
  'propStore.title.items': { en: 'Items', cn: '道具商城', tw: '道具商城' },
  'propStore.title.no_diamonds_will_be_deducted': {
    en: 'No diamonds will be deducted for chatting after purchase, and it will be effective for all characters.',
    cn: '购买后聊天不再扣除钻石，对所有角色生效。',
    tw: '購買後聊天不再扣除鑽石，對所有角色生效。',
  },
  'propStore.title.purchase_confirmation': { en: 'Purchase confirmation', cn: '购买确认', tw: '購買確認' },
  'propStore.title.universal_props': { en: 'Universal props', cn: '通用道具', tw: '通用道具' },

  'propUtil.text.day': { en: '/day', cn: '/天', tw: '/天' },
  'propUtil.text.month': { en: '/month', cn: '/月', tw: '/月' },
  'propUtil.text.quarter': { en: '/quarter', cn: '/季', tw: '/季' },
  'propUtil.text.week': { en: '/week', cn: '/周', tw: '/週' },
  'propUtil.text.year': { en: '/year', cn: '/年', tw: '/年' },
} satisfies Table
