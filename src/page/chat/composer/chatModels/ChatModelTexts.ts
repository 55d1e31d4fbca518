import { type TextKey, type TextOptions, t } from '../../../../i18n/KeyedI18n'
import type { ChatModelItem, PurchaseGuide, PurchaseKind, TierCard } from './ChatModelInfo'

/** Placeholder in translated prices for the diamond icon and the number. */
const DIAMOND_SLOT = '${diamond}'
const USUAL_DAYS = 30

/** Chooses between a singular and a plural text. */
export const countText = (count: number, one: TextKey, other: TextKey, values?: TextOptions['values']) =>
  t(Number(count) === 1 ? one : other, { values })

/** Returns either a plain text, or the parts before and after the diamond icon. */
export function modelPriceParts(model: ChatModelItem, isInUse: boolean) {
  if (model.unlimited) {
    const key = isInUse ? 'chat.model_picker.price.in_use_unlimited' : 'chat.model_picker.price.unlimited'
    return { text: t(key) }
  }
  const template = t(
    isInUse ? 'chat.model_picker.price.in_use_per_round' : 'chat.model_picker.price.per_round',
  )
  const [before = '', ...after] = template.split(DIAMOND_SLOT)
  return { before, after: after.join(DIAMOND_SLOT), count: model.diamondPerRound ?? 0 }
}

function cardValidDays({ validDays, durationDays, days, countdownHours }: TierCard): number {
  const told = Number(validDays ?? durationDays ?? days)
  if (Number.isFinite(told) && told > 0) return told
  const hours = Number(countdownHours)
  return Number.isFinite(hours) && hours > 0 ? Math.max(1, Math.round(hours / 24)) : USUAL_DAYS
}

/** Tells which models a pass makes free, and for how many days. */
export function purchaseCardBenefitText({ card, models }: PurchaseGuide): string {
  const days = cardValidDays(card)
  return countText(days, 'chat.model_picker.card.benefit_one', 'chat.model_picker.card.benefit_other', {
    model: models.join('/'),
    days,
  })
}

export const guideButtonText = ({ kind }: { kind: PurchaseKind }) =>
  t(kind === 'upgrade' ? 'chat.model_picker.btn.upgrade_pass' : 'chat.model_picker.btn.open_pass')

/** Tells what a pass costs now, or how much is refunded. */
export function guideSubtitleText({ card, kind }: PurchaseGuide): string {
  const amount = Number(card.payAmount) || 0
  const say = (one: TextKey, other: TextKey) =>
    countText(Math.abs(amount), one, other, { amount: Math.abs(amount) })
  if (kind !== 'upgrade') return say('chat.model_picker.guide.open_one', 'chat.model_picker.guide.open_other')
  if (amount > 0) return say('chat.model_picker.guide.upgrade_one', 'chat.model_picker.guide.upgrade_other')
  if (amount < 0) return say('chat.model_picker.guide.refund_one', 'chat.model_picker.guide.refund_other')
  return t('chat.model_picker.guide.upgrade_free')
}

/** Tells why the server refused a message: too few diamonds for the model. */
export function deniedText(model: ChatModelItem | undefined): string {
  if (!model) return t('common.text.not_enough_diamonds_should_i')
  const price = model.diamondPerRound ?? 0
  return countText(
    price,
    'chat.model_picker.denied.per_round_one',
    'chat.model_picker.denied.per_round_other',
    { model: model.name, price },
  )
}
