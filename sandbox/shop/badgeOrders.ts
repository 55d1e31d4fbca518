import type { Person, Records } from '../Records'
import { PayStatus } from './Recharges'

export interface BadgeOrder {
  orderNo: string
  /** Name, phone number and address of the receiver. */
  address: string
  payStatus: (typeof PayStatus)[keyof typeof PayStatus]
  /** Identifies the order in a payment; known only to the payer's phone and the payment provider. */
  secret: string
}

export function orderBadge(records: Records, person: Person, address: string): BadgeOrder {
  const order: BadgeOrder = {
    orderNo: `B${records.nextId()}`,
    address,
    payStatus: PayStatus.paying,
    secret: crypto.randomUUID(),
  }
  person.badgeOrders = [...(person.badgeOrders ?? []), order]
  return order
}

export const findBadgeOrder = (records: Records, payment: unknown): BadgeOrder | undefined =>
  records.people
    .flatMap(({ badgeOrders = [] }) => badgeOrders)
    .find(({ secret }) => String(payment).includes(secret))

/** A late success still counts; a late failure doesn't undo a payment. */
export function payBadge(order: BadgeOrder, isRefused: boolean) {
  if (!isRefused) order.payStatus = PayStatus.paid
  else if (order.payStatus !== PayStatus.paid) order.payStatus = PayStatus.failed
}
