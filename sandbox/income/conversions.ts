/*
 * Turns ingots into diamonds in two steps. A quote fixes the rounded amount under a token, and an
 * order made from that token takes the ingots out at once but brings the diamonds later. Quotes
 * are held in the memory of this module, orders in the person's income, and the balance is worked
 * out from the income's movements. settleConversions moves due orders out of PROCESSING; the
 * functions that report orders show the stored status as it is.
 */
import { MINUTE, SECOND } from '../../src/core/time'
import { type Call, Refusal } from '../api/Call'
import { day } from '../api/days'
import { credit } from '../Ledger'
import type { Person } from '../Records'
import type { Texts } from '../world/types'
import { giveBack, incomeOf, takeOut, totals } from './Income'

/** An order that converts ingots into diamonds. */
export interface Conversion {
  orderNo: string
  requestNo: string
  quoteToken: string
  ingots: number
  diamonds: number
  createdAt: number
  doneAt: number
  status: 'PROCESSING' | 'SUCCESS' | 'FAILED_REFUNDED'
  /** Decided when the order is made, but not reported before `doneAt`. */
  willFail?: boolean
}

/** Ingots per diamond. */
const RATE = 10
/**
 * Both limits are in ingots. LEAST is no smaller than RATE, so rounding down in `quote` can't end
 * at zero: 10 ingots still make 1 diamond.
 */
const LEAST = 10
const MOST = 50_000
const A_DAY = 5
/**
 * Multiplied by the sandbox's pace; at pace 0 an order is due as soon as it is made.
 */
const TAKES = 6 * SECOND
const QUOTE_HOLDS = 5 * MINUTE

/**
 * Each entry is the code, the English text and the Chinese text, in the order in which `refuse`
 * unpacks them.
 */
const REFUSALS = {
  amount: [61003, 'Enter a whole number within the limits.', '请输入符合限额的正整数'],
  balance: [61004, 'Not enough ingots.', '元宝余额不足'],
  day: [61005, 'No conversions are left today.', '今日转换次数已用完'],
  busy: [61006, 'Another conversion is in progress.', '有一笔转换正在处理中'],
  late: [61007, 'The quote has expired.', '预览已过期'],
  other: [61009, 'The request was another one.', '请求信息不一致'],
  unknown: [61010, 'There is no such conversion.', '转换不存在'],
} as const
const refuse = (why: keyof typeof REFUSALS) => {
  const [code, en, zh] = REFUSALS[why]
  return new Refusal(code, { en, zh })
}

/** Open quotes by token. */
const quotes = new Map<string, { person: Person; ingots: number; until: number }>()

const REMARK: Texts = { en: '元宝转为钻石', zh: '元宝转为钻石' }
// The app translates this exact text.
const CREDITED: Texts = { en: '元宝转为钻石到账', zh: '元宝转为钻石到账' }

/**
 * `convert` refuses a second order while one is in progress, so finding the first is enough.
 */
const active = (person: Person) => incomeOf(person).conversions.find(({ status }) => status === 'PROCESSING')

/**
 * Counts orders by the day they were made, whatever became of them: a refunded conversion uses up
 * one of the five, too.
 */
const leftToday = (person: Person) =>
  A_DAY - incomeOf(person).conversions.filter(({ createdAt }) => day(createdAt) === day()).length

/** Finishes due conversions: credits the diamonds, or returns the ingots if one fails. */
export function settleConversions(person: Person) {
  const income = incomeOf(person)
  for (const one of income.conversions) {
    // Settled orders are skipped, so calling this again neither credits the diamonds twice nor
    // returns the ingots twice.
    if (one.status !== 'PROCESSING' || one.doneAt > Date.now()) continue
    one.status = one.willFail ? 'FAILED_REFUNDED' : 'SUCCESS'
    // The ingots left the balance when the order was made. Success therefore only adds diamonds,
    // while a failure marks the movement as returned: of 2500 ingots, 1500 were left after taking
    // 1000, and now it is 2500 again.
    if (one.willFail) giveBack(income, one.orderNo)
    else credit(person, one.diamonds, CREDITED)
  }
}

export function conversionRules({ user }: Call) {
  const income = incomeOf(user)
  const done = income.conversions.filter(({ status }) => status === 'SUCCESS')
  return {
    enabled: true,
    availableIngot: totals(income).left,
    minAmount: LEAST,
    maxAmount: MOST,
    remainingCount: leftToday(user),
    rateDenominator: RATE,
    rateNumerator: 1,
    activeOrderNo: active(user)?.orderNo,
    totalConvertedDiamond: done.reduce((total, { diamonds }) => total + diamonds, 0),
  }
}

export function quote(call: Call) {
  const { user } = call
  const asked = Number(call.text('ingotAmount'))
  // Text that isn't a number becomes NaN and fails the first test, as fractions do.
  if (!Number.isSafeInteger(asked) || asked < LEAST || asked > MOST) throw refuse('amount')
  // Only whole diamonds are converted; the rest stays in the balance.
  const ingots = asked - (asked % RATE)
  // The amount asked for must be covered, not just the rounded one.
  if (asked > totals(incomeOf(user)).left) throw refuse('balance')
  if (leftToday(user) <= 0) throw refuse('day')
  if (active(user)) throw refuse('busy')
  const quoteToken = crypto.randomUUID().replaceAll('-', '')
  // Nothing is reserved for a quote. The balance can change before the order comes, which is why
  // `convert` compares it again.
  quotes.set(quoteToken, { person: user, ingots, until: Date.now() + QUOTE_HOLDS })
  return {
    quoteToken,
    ingotAmount: ingots,
    diamondAmount: ingots / RATE,
    rateDenominator: RATE,
    rateNumerator: 1,
    fee: 0,
  }
}

/**
 * Diamonds are reported as 0 until the order has succeeded, and `willFail` is left out, so the app
 * can't tell the outcome early.
 */
function tell({ user }: Call, one: Conversion) {
  const isDone = one.status === 'SUCCESS'
  return {
    orderNo: one.orderNo,
    requestNo: one.requestNo,
    status: one.status,
    ingotAmount: one.ingots,
    actualDiamondAmount: isDone ? one.diamonds : 0,
    refundedIngotAmount: one.status === 'FAILED_REFUNDED' ? one.ingots : 0,
    rateDenominator: RATE,
    rateNumerator: 1,
    fee: 0,
    createdTime: one.createdAt,
    completedTime: one.status === 'PROCESSING' ? undefined : one.doneAt,
    availableIngot: totals(incomeOf(user)).left,
    availableDiamond: user.diamonds,
  }
}

/** Starts a conversion; returns the existing one if the request is repeated. */
export function convert(call: Call) {
  const { user, sandbox } = call
  const income = incomeOf(user)
  const requestNo = call.text('requestNo')
  const quoteToken = call.text('quoteToken')
  // Repeats must be found before the quote is looked up: the first request has used up the quote,
  // so a retry would otherwise be refused as late.
  const known = income.conversions.find(one => one.requestNo === requestNo)
  if (known && known.quoteToken !== quoteToken) throw refuse('other')
  if (known) return tell(call, known)
  const quoted = quotes.get(quoteToken)
  // A token that is unknown, used up or another person's gets the same refusal as an expired one.
  if (quoted?.person !== user || quoted.until < Date.now()) throw refuse('late')
  if (active(user)) throw refuse('busy')
  if (quoted.ingots > totals(income).left) throw refuse('balance')
  // Deleted only after the checks, so a quote refused as busy or for the balance can be tried
  // again until it expires.
  quotes.delete(quoteToken)
  const now = Date.now()
  const one: Conversion = {
    orderNo: `C${sandbox.records.nextId()}`,
    requestNo,
    quoteToken,
    ingots: quoted.ingots,
    diamonds: quoted.ingots / RATE,
    createdAt: now,
    doneAt: now + TAKES * sandbox.pace,
    status: 'PROCESSING',
    willFail: sandbox.trouble.takeFailingConversion(),
  }
  income.conversions.push(one)
  // Taken out now rather than on success, so the same ingots can't also go into a withdrawal while
  // the order is in progress.
  takeOut(income, one.ingots, REMARK, { kind: 'INGOT_CONVERT', orderNo: one.orderNo })
  return tell(call, one)
}

export function conversion(call: Call) {
  const orderNo = call.optional('orderNo')
  const requestNo = call.optional('requestNo')
  // The order number wins if both are given. Only the caller's own conversions are searched.
  const one = incomeOf(call.user).conversions.find(known =>
    orderNo ? known.orderNo === orderNo : known.requestNo === requestNo,
  )
  if (!one) throw refuse('unknown')
  return tell(call, one)
}
