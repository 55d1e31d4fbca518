/*
 * Pays out ingots as cash through WeChat or another channel. `wanted` checks a request for both
 * the preview and the withdrawal itself, which then takes the ingots out of the income at once. A
 * WeChat transfer waits until findTransfer's `take` accepts it; other channels start as sending.
 * settleWithdrawals completes what is being sent, and cancels and refunds what has waited too
 * long.
 */
import { MINUTE, SECOND } from '../../src/core/time'
import { badRequest, type Call, Refusal } from '../api/Call'
import { day, utc } from '../api/days'
import type { Person, Records } from '../Records'
import { giveBack, incomeOf, takeOut, totals } from './Income'

/** As the app's page of a withdrawal numbers them. */
const Status = { waiting: 10, sending: 20, paid: 30, cancelled: -10 } as const

/** A payout of ingots as cash; an ingot is worth a cent (0.01 yuan). */
export interface Withdrawal {
  withdrawNo: string
  channel: string
  ingots: number
  createdAt: number
  /**
   * Start of the present status. settleWithdrawals measures its waiting times from here, so each
   * change of status has to set it.
   */
  changedAt: number
  status: (typeof Status)[keyof typeof Status]
  /** Identifies the transfer; known only to the phone and WeChat. */
  secret: string
}

/** Limits of a withdrawal, in cents. */
const LEAST = 100
const MOST = 20_000
const FEE = 100
/**
 * From this amount on there is no fee: 1999 cents cost 100, 2000 cost nothing.
 */
const FREE_FROM = 2000
const TAX_FREE = 80_000
const TAX = 0.2
const A_DAY = 3
const TAKES = 6 * SECOND
/** Time to accept the transfer in WeChat; then the ingots are returned. */
const WAITS = 5 * MINUTE

const yuan = (cents: number) => cents / 100

export const withdrawalRules = () => ({
  wechatMinAmount: yuan(LEAST),
  wechatMaxAmount: yuan(MOST),
  dailyWithdrawLimit: A_DAY,
})

/**
 * Calculates in whole cents and converts to yuan last. 1250 cents have a fee of 100 and no tax,
 * which leaves 1150, or 11.5 yuan.
 */
function costs(cents: number) {
  const fee = cents < FREE_FROM ? FEE : 0
  const tax = Math.round(Math.max(0, cents - TAX_FREE) * TAX)
  return { taxAmount: yuan(tax), feeAmount: yuan(fee), actualAmount: yuan(cents - tax - fee) }
}

/** Returns the requested ingots; throws if they can't be withdrawn. */
function wanted(call: Call): number {
  const income = incomeOf(call.user)
  const ingots = call.number('ingotAmount')
  // Rounding is needed because yuan are fractions: 4.35 * 100 is 434.99999999999994, which would
  // not equal 435 ingots.
  if (!Number.isInteger(ingots) || ingots !== Math.round(call.number('withdrawAmount') * 100))
    throw badRequest('ingotAmount and withdrawAmount disagree')
  if (!call.user.certified) throw new Refusal(62001, { en: 'Real name needed.', zh: '请先完成实名认证' })
  if (ingots < LEAST || ingots > MOST)
    throw new Refusal(62002, {
      en: `You can withdraw ¥${yuan(LEAST)} to ¥${yuan(MOST)} at a time.`,
      zh: `单次可提现${yuan(LEAST)}至${yuan(MOST)}元`,
    })
  if (ingots > totals(income).left) throw new Refusal(62003, { en: 'Not enough ingots.', zh: '元宝余额不足' })
  // Cancelled withdrawals count, too, since only the day of the request matters.
  if (income.withdrawals.filter(({ createdAt }) => day(createdAt) === day()).length >= A_DAY)
    throw new Refusal(62004, { en: 'No withdrawals are left today.', zh: '今日提现次数已用完' })
  return ingots
}

export function previewWithdrawal(call: Call) {
  // Makes the same checks as a withdrawal but records nothing.
  const ingots = wanted(call)
  return { ingotAmount: ingots, withdrawAmount: yuan(ingots), ...costs(ingots) }
}

export function withdraw(call: Call) {
  const { user, sandbox, view } = call
  const income = incomeOf(user)
  const ingots = wanted(call)
  const channel = call.text('payChannel')
  if (channel === 'WECHAT' && !income.wechat) throw badRequest('no WeChat account is bound')
  // Returned rather than thrown, so that the app gets a link for finishing the account. There is
  // no link if no Stripe account exists yet. Nothing has been recorded up to here.
  if (channel === 'STRIPE' && !income.stripe?.isOpen)
    return {
      actionCode: 'STRIPE_ACCOUNT_ONBOARDING_REQUIRED',
      accountLinkUrl:
        income.stripe && `${view.origin}/payout?account=${income.stripe.id}&lang=${view.language}`,
    }
  const now = Date.now()
  const one: Withdrawal = {
    withdrawNo: `W${sandbox.records.nextId()}`,
    channel,
    ingots,
    createdAt: now,
    changedAt: now,
    status: channel === 'WECHAT' ? Status.waiting : Status.sending,
    secret: crypto.randomUUID(),
  }
  income.withdrawals.push(one)
  // The withdrawal number in the entry is what giveBack searches for if the transfer is cancelled.
  takeOut(
    income,
    ingots,
    { en: 'Cash withdrawal', zh: '元宝提现' },
    { kind: 'CASH', orderNo: one.withdrawNo },
  )
  return {
    withdrawNo: one.withdrawNo,
    ...(channel === 'WECHAT' && { packageInfo: `package=${one.secret}` }),
    ...(channel === 'STRIPE' && { actionCode: 'WITHDRAW_CREATED' }),
  }
}

export function settleWithdrawals(person: Person, pace: number) {
  const income = incomeOf(person)
  for (const one of income.withdrawals) {
    // Only sending follows the pace. The time to accept a transfer stays five minutes, or at pace
    // 0 it would be cancelled before anybody could take it.
    const takes = one.status === Status.waiting ? WAITS : TAKES * pace
    const isDue = one.changedAt + takes <= Date.now()
    // Paid and cancelled are final; without this test a cancelled withdrawal would become paid.
    if (!isDue || one.status === Status.paid || one.status === Status.cancelled) continue
    if (one.status === Status.waiting) giveBack(income, one.withdrawNo)
    one.status = one.status === Status.waiting ? Status.cancelled : Status.paid
    one.changedAt = Date.now()
  }
}

export function withdrawal(call: Call) {
  const withdrawNo = call.text('withdrawNo')
  const one = incomeOf(call.user).withdrawals.find(known => known.withdrawNo === withdrawNo)
  if (!one) throw new Refusal(404, { en: 'There is no such withdrawal.', zh: '提现记录不存在' })
  return {
    withdrawNo,
    status: one.status,
    applyAmount: yuan(one.ingots),
    ...costs(one.ingots),
    payChannel: one.channel,
    createdTime: utc(one.createdAt),
    updatedTime: utc(one.changedAt),
    payTime: one.status === Status.paid ? utc(one.changedAt) : undefined,
  }
}

/** Returns the transfer that waits in WeChat, by the text that the app has passed on. */
export function findTransfer(records: Records, payment: unknown) {
  // The text names no user, so everybody's withdrawals are searched. It may contain more than the
  // secret, such as the `package=` that `withdraw` puts before it.
  const one = records.people
    .flatMap(({ income }) => income?.withdrawals ?? [])
    .find(({ secret }) => String(payment).includes(secret))
  return (
    one && {
      price: `¥${costs(one.ingots).actualAmount}`,
      take() {
        // Taking it twice changes nothing, and a cancelled transfer stays cancelled because its
        // ingots have been returned.
        if (one.status !== Status.waiting) return
        one.status = Status.sending
        // The time for sending counts from the acceptance, not from the request.
        one.changedAt = Date.now()
      },
    }
  )
}
