import type { Person } from '../Records'
import type { Texts } from '../world/types'
import type { Conversion } from './conversions'
import type { Withdrawal } from './withdrawals'

/** An entry of the ingot history. */
interface IngotMovement {
  at: number
  /** Negative for withdrawals and conversions. */
  ingots: number
  remark: Texts
  /** The conversion or withdrawal that the entry belongs to. */
  order?: { kind: 'INGOT_CONVERT' | 'CASH'; orderNo: string }
  /** True if the order failed and the ingots were returned. */
  isReturned?: boolean
}

/** A user's earnings from published roles, and their payouts. */
export interface Income {
  /** Oldest first. */
  movements: IngotMovement[]
  /** By role id: users who unlocked it, and what they brought in. */
  fans: Record<number, { count: number; ingots: number }>
  conversions: Conversion[]
  withdrawals: Withdrawal[]
  /** Name of the bound WeChat account. */
  wechat?: string
  /** The Stripe account; payouts need its onboarding to be finished. */
  stripe?: { id: string; isOpen: boolean }
}

export function incomeOf(person: Person): Income {
  person.income ??= { movements: [], fans: {}, conversions: [], withdrawals: [] }
  return person.income
}

const sum = (movements: IngotMovement[]) =>
  movements.reduce((total, { ingots, isReturned }) => total + (isReturned ? 0 : ingots), 0)

/** Returns total earnings, total expenses and the balance. */
export function totals({ movements }: Income) {
  const came = sum(movements.filter(({ ingots }) => ingots > 0))
  const went = -sum(movements.filter(({ ingots }) => ingots < 0))
  return { came, went, left: came - went }
}

export function takeOut(income: Income, ingots: number, remark: Texts, order: IngotMovement['order']) {
  income.movements.push({ at: Date.now(), ingots: -ingots, remark, order })
}

export function giveBack({ movements }: Income, orderNo: string) {
  const taken = movements.find(({ order }) => order?.orderNo === orderNo)
  if (taken) taken.isReturned = true
}
