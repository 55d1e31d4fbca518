import { SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { t } from '../../i18n/KeyedI18n'
import { AppleIapBridge } from '../../native/payments/appleIap'
import { googlePlay } from '../../native/payments/googlePlay'

/** Store calls without a payment sheet. Calls with one get no time-out, because paying may take the user any time. */
const TIMED_CALLS = [
  ...['getProducts', 'getPurchases', 'consumePurchase'],
  ...['getUnfinished', 'finishPurchase', 'sk2GetUnfinished', 'sk2Finish'],
]
/** Short, because the screen is blocked during these calls. */
const CALL_TIMEOUT = 15 * SECOND

/** Google Play's error code for an unreachable store. */
const UNREACHABLE = 'BILLING_2'
const silence = () =>
  Object.assign(new Error(t('myDiamond.text.recharge_is_unavailable_please_try')), { code: UNREACHABLE })

export const isUnreachable = (error: unknown) =>
  (error as { code?: unknown } | undefined)?.code === UNREACHABLE

/** Wraps a store's calls in a time-out: native modules may never answer. */
export function answering<Shop extends object>(shop: Shop): Shop {
  const members = Object.entries(shop).map(([name, member]) =>
    TIMED_CALLS.includes(name) && member
      ? [name, (...words: unknown[]) => withTimeout(member(...words), CALL_TIMEOUT, silence)]
      : [name, member],
  )
  return Object.fromEntries(members)
}

export const appStore = answering(AppleIapBridge)
export const playStore = googlePlay && answering(googlePlay)
