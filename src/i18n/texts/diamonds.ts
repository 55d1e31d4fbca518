import type { Table } from './languages'

export const diamonds = {
  'diamondRecords.text.check_in_reward': { en: 'Check-in reward' },
  'diamondRecords.text.diamonds_from_ingot_conversion': { en: 'Diamonds from ingot conversion' },
  'diamondRecords.text.pass_upgrade_credit_refund_propname': {
    en: 'Pass upgrade credit refund (${propName})',
  },
  'diamondRecords.title.diamond_details': { en: 'Diamond details' },
  'diamondRecords.title.diamond_record': { en: 'diamond record' },

  'diamondResult.btn.continue_payment': { en: 'Continue payment' },
  'diamondResult.btn.repay': { en: 'repay' },
  'diamondResult.text.payment_failed': { en: 'Payment failed' },
  'diamondResult.text.payment_successful': { en: 'Payment successful' },
  'diamondResult.text.waiting_for_payment_result': { en: 'Waiting for payment result' },
  'diamondResult.title.payment_details': { en: 'Payment details' },
  'diamondResult.toast.payment_status_is_unconfirmed_check': {
    en: 'Payment status is unconfirmed. Check your diamond records or contact support.',
  },
  'diamondResult.toast.please_re_initiate_recharge': { en: 'Please re-initiate recharge' },
  'diamondResult.toast.the_checkout_failed_to_pull': {
    en: 'The checkout failed to pull up. You can click to try again on the results page.',
  },
  'diamondResult.toast.unable_to_reinitiate_payment_please': {
    en: 'Unable to reinitiate payment, please try again later or re-initiate recharge.',
  },

  'myDiamond.btn.diamond_record': { en: 'diamond record' },
  'myDiamond.btn.retry': { en: 'Retry' },
  'myDiamond.text.according_to_relevant_national_regulatio': {
    en: 'According to relevant national regulations, please complete real-name authentication first.\nAfter passing the certification, you can continue to recharge',
  },
  'myDiamond.text.by_purchasing_you_agree': { en: 'By purchasing you agree' },
  'myDiamond.text.diamond_bag': { en: 'diamond bag' },
  'myDiamond.text.loading_price': { en: 'Loading price' },
  'myDiamond.text.price_unavailable': { en: 'Price unavailable' },
  'myDiamond.text.recharge_is_unavailable_please_try': {
    en: 'Recharge is unavailable. Please try again later.',
  },
  'myDiamond.text.recharge_now': { en: 'Recharge now' },
  'myDiamond.text.standard_package': { en: 'Standard package' },
  'myDiamond.text.this_quote_has_expired_please': { en: 'This quote has expired. Please confirm again.' },
  'myDiamond.text.tolvi_value_added_service_agreement': { en: '"Tolvi Value-Added Service Agreement"' },
  'myDiamond.title.country_or_region': { en: 'Country or region' },
  'myDiamond.title.prices_are_shown_in_the': { en: 'Prices are shown in the selected currency' },
  'myDiamond.title.select_country_or_region': { en: 'Select country or region' },
  'myDiamond.title.tolvi_value_added_service_agreement': { en: 'Tolvi value-added service agreement' },
  'myDiamond.toast.order_failed_please_try_again': { en: 'Order failed, please try again later' },
  'myDiamond.toast.payment_parameters_are_abnormal_please': {
    en: 'Payment parameters are abnormal, please try again later',
  },
  'myDiamond.toast.payment_processing_may_be_delayed': {
    en: 'Payment is processing. Your diamonds may take a little while to arrive.',
  },
  'myDiamond.toast.payment_status_is_unconfirmed_check': {
    en: 'Payment status is unconfirmed. Check your diamond records or contact support.',
  },
  'myDiamond.toast.payment_verification_failed_contact': {
    en: 'Payment couldn’t be verified. Contact support if you have questions.',
  },
  'myDiamond.toast.please_choose_diamond_package': { en: 'Please choose diamond package' },
  'myDiamond.toast.please_reopen_the_recharge_page': { en: 'Please reopen the recharge page' },
  'myDiamond.toast.previous_order_still_processing': {
    en: 'A previous purchase is still being processed. Please try again later.',
  },
  'myDiamond.toast.purchase_canceled': { en: 'Purchase canceled' },
  'myDiamond.toast.purchase_failed_please_try_again': { en: 'Purchase failed. Try again later.' },
  'myDiamond.toast.stripe_payments_are_not_supported': {
    en: 'Stripe payments are not supported in the current environment',
  },
  'myDiamond.toast.switched_to': { en: 'Switched to' },
  'myDiamond.toast.the_checkout_failed_to_pull': {
    en: 'The checkout failed to pull up. You can click to try again on the results page.',
  },
  'myDiamond.toast.the_price_or_diamond_amount': {
    en: 'The price or diamond amount has changed. Please confirm before paying.',
  },
  'myDiamond.toast.waiting_for_approval_auto_credit': {
    en: 'Waiting for approval. Your diamonds will be added once it’s approved.',
  },

  'myProps.text.prop_history': { en: 'Prop History' },
  'myProps.text.used_successfully': { en: 'Used successfully' },
  'myProps.title.character_props': { en: 'character props' },
  'myProps.title.universal_props': { en: 'Universal props' },

  'payModal.text.stripe': { en: 'stripe' },
  'payModal.text.wechat_pay': { en: 'Wechat Pay' },
  'payModal.title.amount_paid': { en: 'Amount paid' },
  'payModal.title.confirm_payment': { en: 'Confirm payment' },
  'payModal.title.select_a_payment_method': { en: 'Select a payment method' },

  'propStore.text.are_you_sure_you_want': { en: 'Are you sure you want to buy this item?' },
  'propStore.text.days': { en: 'Days' },
  'propStore.text.have_fun_chatting_with_the': { en: 'Have fun chatting with the characters' },
  'propStore.text.original_price': { en: 'Original price:' },
  'propStore.text.purchase_successful': { en: 'Purchase successful' },
  'propStore.title.after_purchase_it_covers_image': {
    en: 'After purchase, it covers image moment generations and video moment seconds for all characters.',
  },
  'propStore.title.after_purchasing_the_dialogue_times': {
    en: 'After purchasing the dialogue times pack, you will get additional times, which will be effective for all characters.',
  },
  'propStore.title.available_to_all_characters': { en: 'Available to all characters' },
  'propStore.title.chat_card': { en: 'Chat card' },
  'propStore.title.conversation_times_package': { en: 'Conversation times package' },
  'propStore.title.dynamic_times_package': { en: 'Dynamic times package' },
  'propStore.title.items': { en: 'Items' },
  'propStore.title.no_diamonds_will_be_deducted': {
    en: 'No diamonds will be deducted for chatting after purchase, and it will be effective for all characters.',
  },
  'propStore.title.purchase_confirmation': { en: 'Purchase confirmation' },
  'propStore.title.universal_props': { en: 'Universal props' },

  'propUtil.text.day': { en: '/day' },
  'propUtil.text.month': { en: '/month' },
  'propUtil.text.quarter': { en: '/quarter' },
  'propUtil.text.week': { en: '/week' },
  'propUtil.text.year': { en: '/year' },
} satisfies Table
