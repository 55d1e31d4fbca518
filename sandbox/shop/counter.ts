import { findTransfer } from '../income/withdrawals'
import { prices } from '../prices'
import type { Sandbox } from '../Sandbox'
import { appShops, type Proof } from './AppShops'
import { findBadgeOrder, payBadge } from './badgeOrders'
import { amountOf, type Money, packagesOf, productOf } from './packages'
import { PayStatus } from './Recharges'

const SIGNS: Record<string, string> = { USD: '$', CNY: '¥' }

/** App stores describe products in the language of the country. */
const titled = (diamonds: number, { currency }: Money) =>
  currency === 'CNY' ? `${diamonds}钻石` : `${diamonds} diamonds`

const worded = (money: Money) =>
  `${SIGNS[money.currency] ?? `${money.currency} `}${amountOf(money).toFixed(money.exponent)}`

/** The interface of app stores and payment providers for the simulated phone. */
export function counter({ recharges, records }: Pick<Sandbox, 'recharges' | 'records'>) {
  /** Returns the order whose secret is in the text that the app has passed on. */
  const find = (payment: unknown) => {
    const found = recharges.find(({ secret }) => String(payment).includes(secret))
    if (!found) throw new Error('payment is for no order')
    return found
  }
  return {
    bill: ({ payment }: Record<string, unknown>) => {
      if (findBadgeOrder(records, payment)) return { what: 'Tolvi', price: `¥${prices.badge}` }
      const transfer = findTransfer(records, payment)
      if (transfer) return { what: 'Cash for you', price: transfer.price }
      const { diamonds, price } = find(payment).recharge
      return { what: titled(diamonds, price), price: worded(price) }
    },
    pay: ({ payment, isRefused }: Record<string, unknown>) => {
      const transfer = findTransfer(records, payment)
      if (transfer) return isRefused ? undefined : transfer.take()
      const order = findBadgeOrder(records, payment)
      if (order) {
        payBadge(order, isRefused === true)
        return isRefused ? undefined : { sends: 'badge' }
      }
      const { person, recharge } = find(payment)
      if (isRefused) recharges.fail(recharge, PayStatus.failed)
      else recharges.settle(person, recharge, `payment for ${recharge.orderNo}`)
    },
    products: ({ ids }: Record<string, unknown>) =>
      [true, false].flatMap(isGlobal => {
        const currency = isGlobal ? 'USD' : 'CNY'
        return packagesOf(isGlobal)
          .filter(thing => Array.isArray(ids) && ids.includes(productOf(thing)))
          .map(thing => {
            const price = recharges.priceOf(thing, currency)
            return {
              productId: productOf(thing),
              title: titled(thing.diamonds, price),
              formattedPrice: worded(price),
              currency,
              offerToken: `offer-${recharges.edition}`,
              priceAmountMicros: amountOf(price) * 1e6,
            }
          })
      }),
    sell: (purchase: Record<string, unknown>) => appShops.sell(purchase as unknown as Proof),
  }
}
