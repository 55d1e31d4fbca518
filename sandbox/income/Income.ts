import type { Person } from '../Records'
import type { Texts } from '../world/types'
import type { Conversion } from './conversions'
import type { Withdrawal } from './withdrawals'

/** Ingots that came or went, as the records show it. */
interface IngotMovement {
  at: number
  /** Below zero for what was taken out. */
  ingots: number
  remark: Texts
  /** The conversion or the withdrawal that it belongs to. */
  order?: { kind: 'INGOT_CONVERT' | 'CASH'; orderNo: string }
  /** The order came to nothing, and the ingots are back. */
  isReturned?: boolean
}

/** What somebody's roles bring in, and where it went. */
export interface Income {
  /** Oldest first. */
  movements: IngotMovement[]
  /** Others who have a role, by its id. */
  fans: Record<number, { count: number; ingots: number }>
  conversions: Conversion[]
  withdrawals: Withdrawal[]
  /** How WeChat calls them. */
  wechat?: string
  /** An account with Stripe, which takes no money before its owner opened it. */
  stripe?: { id: string; isOpen: boolean }
}

export function incomeOf(person: Person): Income {
  person.income ??= { movements: [], fans: {}, conversions: [], withdrawals: [] }
  return person.income
}

const sum = (movements: IngotMovement[]) =>
  movements.reduce((total, { ingots, isReturned }) => total + (isReturned ? 0 : ingots), 0)

/** All that ever came, all that went, and what is left. */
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
