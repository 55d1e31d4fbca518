import { inTime } from '../../core/inTime'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { AppleIapBridge } from '../../native/payments/appleIap'
import { googlePlay } from '../../native/payments/googlePlay'

/** What the phone's shops are asked without showing a sheet of their own. In a sheet somebody pays, however long it takes. */
const QUESTIONS = [
  ...['getProducts', 'getPurchases', 'consumePurchase'],
  ...['getUnfinished', 'finishPurchase', 'sk2GetUnfinished', 'sk2Finish'],
]
/** People look at a spinner meanwhile, and can touch nothing. */
const LONGEST_ANSWER = 15 * SECOND

/** As Google Play says that it can't be reached. */
const UNREACHABLE = 'BILLING_2'
const silence = () =>
  Object.assign(new Error(t('myDiamond.text.recharge_is_unavailable_please_try')), { code: UNREACHABLE })

export const isUnreachable = (error: unknown) =>
  (error as { code?: unknown } | undefined)?.code === UNREACHABLE

/** The same shop, with a time-out for its answers: a shop may keep silent for ever. */
export function answering<Shop extends object>(shop: Shop): Shop {
  const members = Object.entries(shop).map(([name, member]) =>
    QUESTIONS.includes(name) && member
      ? [name, (...words: unknown[]) => inTime(member(...words), LONGEST_ANSWER, silence)]
      : [name, member],
  )
  return Object.fromEntries(members)
}

export const appStore = answering(AppleIapBridge)
export const playStore = googlePlay && answering(googlePlay)
