import type { PayTool } from '../../src/services/recharge/diamondOrders'
import { credit } from '../Ledger'
import type { Person, Records } from '../Records'
import { amountOf, type Money, moneyOf, type Package } from './packages'

/** As the app's result page numbers them. */
export const PayStatus = { paying: 1, paid: 2, failed: 3, cancelled: 4 } as const

/** An order of diamonds. */
export interface Recharge {
  orderNo: string
  payTool: PayTool
  packageId: number
  diamonds: number
  price: Money
  status: (typeof PayStatus)[keyof typeof PayStatus]
  /** Identifies the order in a payment; known only to the payer's phone and the payment provider. */
  secret: string
  /** Id that the phone gives the request: a retry returns the same order. */
  requestId?: string
  /** Id of the payment that was credited. */
  paidBy?: string
}

/** A price that is guaranteed until `expiresAt`. */
export interface Quote extends Pick<Recharge, 'packageId' | 'diamonds' | 'price'> {
  quoteId: string
  person: number
  country: string
  requestId: string
  expiresAt: number
}

/** Orders of diamonds. A payment is credited only once. */
export class Recharges {
  readonly #records: Records
  readonly quotes = new Map<string, Quote>()
  /** Discount on all prices, in percent. Orders at another price are refused. */
  discount = 0

  constructor(records: Records) {
    this.#records = records
  }

  /** Version of the prices; changes with them. */
  get edition() {
    return 100 - this.discount
  }

  priceOf(thing: Package, currency: string): Money {
    const money = moneyOf(thing, currency)
    const unit = 10 ** money.exponent
    // Discounted prices in yuan stay whole: 27, not 26.99.
    const isWhole = currency === 'CNY'
    const minor = (money.minor * (100 - this.discount)) / 100
    return { ...money, minor: isWhole ? Math.round(minor / unit) * unit : Math.round(minor) }
  }

  /** True if the amount, a number or text such as "4.99", is the current price. */
  isPrice = (thing: Package, currency: string, amount: unknown): boolean =>
    Number(amount) === amountOf(this.priceOf(thing, currency))

  /** Creates an order; returns the existing one if the request is repeated. */
  order(person: Person, details: Omit<Recharge, 'orderNo' | 'status' | 'secret'>): Recharge {
    const known = details.requestId && person.recharges?.find(one => one.requestId === details.requestId)
    if (known) return known
    const recharge: Recharge = {
      ...details,
      orderNo: `R${this.#records.nextId()}`,
      status: PayStatus.paying,
      secret: crypto.randomUUID(),
    }
    person.recharges = [...(person.recharges ?? []), recharge]
    return recharge
  }

  /** Returns the order that matches, and its user. */
  find(isMeant: (recharge: Recharge) => boolean): { person: Person; recharge: Recharge } | undefined {
    for (const person of this.#records.people) {
      const recharge = person.recharges?.find(isMeant)
      if (recharge) return { person, recharge }
    }
  }

  /** Credits an order, unless it or the payment was used before. */
  settle(
    person: Person,
    recharge: Recharge,
    payment: string,
  ): 'DELIVERED' | 'ALREADY_DELIVERED' | 'REJECTED' {
    const earlier = this.find(({ paidBy }) => paidBy === payment)
    if (earlier) return earlier.recharge === recharge ? 'ALREADY_DELIVERED' : 'REJECTED'
    if (recharge.paidBy) return 'REJECTED'
    recharge.paidBy = payment
    recharge.status = PayStatus.paid
    credit(person, recharge.diamonds, {
      en: 'Diamond recharge',
      zh: '钻石充值',
      es: 'Recarga de diamantes',
      ja: 'ダイヤのチャージ',
      ko: '다이아 충전',
    })
    this.#records.changed()
    return 'DELIVERED'
  }

  /** Marks an order as failed. A payment that arrives later is still credited. */
  fail(recharge: Recharge, status: (typeof PayStatus)['failed' | 'cancelled']) {
    if (!recharge.paidBy) recharge.status = status
  }
}
