import type { PayTool } from '../../src/services/recharge/diamondOrders'
import { credit } from '../Ledger'
import type { Person, Records } from '../Records'
import { amountOf, type Money, moneyOf, type Package } from './packages'

/** As the app's result page counts them. */
export const PayStatus = { paying: 1, paid: 2, failed: 3, cancelled: 4 } as const

/** An order of diamonds. */
export interface Recharge {
  orderNo: string
  payTool: PayTool
  packageId: number
  diamonds: number
  price: Money
  status: (typeof PayStatus)[keyof typeof PayStatus]
  /** Only the payer's phone and who takes the money know it. */
  secret: string
  /** The phone's own name for the request: asked twice, it is one order. */
  requestId?: string
  /** The payment that it was credited for. */
  paidBy?: string
}

/** A price that holds for some minutes. */
export interface Quote extends Pick<Recharge, 'packageId' | 'diamonds' | 'price'> {
  quoteId: string
  person: number
  country: string
  requestId: string
  expiresAt: number
}

/** Every order of diamonds, and what it takes to pay one: no payment counts twice. */
export class Recharges {
  readonly #records: Records
  readonly quotes = new Map<string, Quote>()
  /** So much cheaper is everything, in percent; who orders at another price is refused. */
  discount = 0

  constructor(records: Records) {
    this.#records = records
  }

  /** Another one whenever prices change. */
  get edition() {
    return 100 - this.discount
  }

  priceOf(thing: Package, currency: string): Money {
    const money = moneyOf(thing, currency)
    const unit = 10 ** money.exponent
    // Still a price that looks like one: "27", not "26.99".
    const isWhole = currency === 'CNY'
    const minor = (money.minor * (100 - this.discount)) / 100
    return { ...money, minor: isWhole ? Math.round(minor / unit) * unit : Math.round(minor) }
  }

  /** "4.99" as the app sends it back. */
  isPrice = (thing: Package, currency: string, amount: unknown): boolean =>
    Number(amount) === amountOf(this.priceOf(thing, currency))

  /** A new order, or the one that the same request has made before. */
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

  /** The order that these words are about, and whose it is. */
  find(isMeant: (recharge: Recharge) => boolean): { person: Person; recharge: Recharge } | undefined {
    for (const person of this.#records.people) {
      const recharge = person.recharges?.find(isMeant)
      if (recharge) return { person, recharge }
    }
  }

  /** Credits an order for a payment. */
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

  /** It came to nothing; money that arrives all the same still counts. */
  fail(recharge: Recharge, status: (typeof PayStatus)['failed' | 'cancelled']) {
    if (!recharge.paidBy) recharge.status = status
  }
}
