import type { Person, Records } from '../Records'
import { PayStatus } from './Recharges'

/** Somebody ordered a badge. */
export interface BadgeOrder {
  orderNo: string
  /** Whom it goes to, and where. */
  address: string
  payStatus: (typeof PayStatus)[keyof typeof PayStatus]
  /** Only the payer's phone and who takes the money know it. */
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

/** A payment that arrives late still counts; one that fails late changes nothing. */
export function payBadge(order: BadgeOrder, isRefused: boolean) {
  if (!isRefused) order.payStatus = PayStatus.paid
  else if (order.payStatus !== PayStatus.paid) order.payStatus = PayStatus.failed
}
