import { configure } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { MarketConfig } from '../../config/MarketConfig'
import { Scope } from '../../core/Scope'
import { HOUR, SECOND } from '../../core/time'
import { tooOld } from '../../native/host/tooOld'
import { AlipayBridge, type PaymentResult } from '../../native/payments/alipay'
import { StripeBridge } from '../../native/payments/stripe'
import { nativeToast } from '../../native/toast'
import type { Screens } from '../../navigation/Screens'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { noteChange } from '../../services/RecentWrite'
import { cardSheet, handToPaymentApp } from '../../services/recharge/handToPaymentApp'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer, Refusal } from '../../services/requests/ApiResponse'
import { DiamondResultVM } from './DiamondResultVM'

configure({ enforceActions: 'always' })

// A copy that tests can change, to run in another market.
vi.mock(import('../../config/MarketConfig'), async load => ({
  MarketConfig: { ...(await load()).MarketConfig },
}))

let hear: (result: PaymentResult) => void
/** The server's next response. */
let answer: () => unknown
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(AlipayBridge, 'onResult').mockImplementation(listener => {
    hear = listener
    return () => {}
  })
  vi.spyOn(AlipayBridge, 'pay').mockResolvedValue({ resultCode: 9000 })
  vi.spyOn(ApiClient, 'query').mockImplementation(async () => ({ code: 0, data: answer() as never }))
})
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND)

const says = (payStatus: number) => () => ({ payStatus })
const fails = (error: Error) => () => {
  throw error
}

async function follow(paid: Screens['DiamondResultPage'] = { payType: 'alipay', payInfo: 'R1' }) {
  const order = new DiamondResultVM({ orderNo: 'R1', ...paid }, () => {})
  const stop = order.start()
  await pass(0)
  return { order, stop }
}

test.each([
  ['got no answer', new NoAnswer()],
  ['was refused', new Refusal({ code: 400, message: 'No such order' })],
])('an order is followed to its end, also when the first question %s', async (_case, failure) => {
  answer = fails(failure)
  const { order, stop } = await follow()
  expect(order).toMatchObject({ isOpen: true, isUnconfirmed: false })
  answer = says(1)
  await pass(3)
  expect(order).toMatchObject({ orderStatus: 1, isOpen: true, canRepay: false })
  answer = says(2)
  await pass(3)
  expect(order.orderStatus).toBe(2)
  // A late result of the payment app doesn't change a confirmed payment.
  hear({ payResult: 'cancel' })
  expect(order.orderStatus).toBe(2)
  stop()
})

test.each([
  ['who opens an order that no server knows reads so', false, 1],
  ['who has just ordered reads nothing of a server that doesn’t know it yet', true, 0],
])('%s', async (_case, isNew, toasts) => {
  const show = vi.spyOn(nativeToast, 'show').mockReturnValue(undefined)
  vi.setSystemTime(Date.now() + HOUR)
  if (isNew) noteChange()
  answer = fails(new Refusal({ code: 400, message: 'No such order' }))
  const { stop } = await follow()
  await pass(1)
  expect(show).toHaveBeenCalledTimes(toasts)
  stop()
})

test('"back" leaves the result also when the page that led to it has closed', () => {
  const close = vi.fn()
  new DiamondResultVM({ orderNo: 'R1', payType: 'alipay', fromPage: 'PropStorePage' }, close).onBack()
  expect(close).toHaveBeenCalledOnce()
})

test('who refreshes the result without a line reads so at once', async () => {
  answer = fails(new NoAnswer())
  const { order, stop } = await follow()
  const told = vi.spyOn(nativeToast, 'show')
  order.refresh()
  await pass(0)
  expect(told).toHaveBeenCalledTimes(1)
  stop()
})

test('once a payment is confirmed, other screens show the new balance', async () => {
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  answer = () => ({ payStatus: 2, diamondCnt: 160 })
  const { stop } = await follow()
  await pass(0)
  expect(Wallet.balance).toBe(160)
  stop()
})

test('who has left the other app without a word can go on there, unless it said that they paid', async () => {
  answer = says(1)
  const { order, stop } = await follow()
  await pass(6)
  expect(order.canRepay).toBe(false)
  await pass(3)
  expect(order).toMatchObject({ isOpen: true, canRepay: true })
  await order.onRepay()
  expect(AlipayBridge.pay).toHaveBeenLastCalledWith('R1')
  expect(order.canRepay).toBe(false)
  hear({ payResult: 'success' })
  await pass(60)
  expect(order.canRepay).toBe(false)
  stop()
})

// Payment apps also say so while they don't know the outcome yet, or if the order was paid before.
test.each(['failure', 'cancel'] as const)(
  'who has paid sees it, though the other app says "%s"',
  async payResult => {
    answer = says(1)
    const { order, stop } = await follow()
    hear({ payResult })
    expect(order).toMatchObject({ hasFailed: true, canRepay: true })
    // The server may hear of a payment late.
    await pass(20)
    answer = says(2)
    await pass(3)
    expect(order.orderStatus).toBe(2)
    stop()
  },
)

test('a cancelled payment can be tried again, though the server refuses all further questions', async () => {
  answer = says(1)
  const { order, stop } = await follow()
  answer = fails(new Refusal({ code: 429, message: 'Too many questions' }))
  hear({ payResult: 'cancel' })
  await pass(60)
  expect(order).toMatchObject({ isUnconfirmed: false, canRepay: true })
  stop()
})

test('a card’s sheet that couldn’t open can be opened from the result, as people are told', async () => {
  const pay = vi.spyOn(StripeBridge, 'pay').mockResolvedValue({ status: 'completed' })
  answer = says(1)
  const payInfo = { client_secret: 'S' }
  const { order, stop } = await follow({ payType: 'stripe', payInfo })
  await pass(10)
  expect(order.canRepay).toBe(true)
  await order.onRepay()
  expect(pay).toHaveBeenCalledWith(payInfo)
  expect(order.canRepay).toBe(false)
  stop()
})

test('who pays after a failure sees that it worked', async () => {
  answer = says(1)
  const { order, stop } = await follow()
  hear({ payResult: 'failure' })
  expect(order).toMatchObject({ hasFailed: true, canRepay: true })
  await order.onRepay()
  expect(order.isOpen).toBe(true)
  // The server still reports the first attempt's failure.
  answer = says(3)
  hear({ payResult: 'success' })
  await pass(0)
  answer = says(2)
  await pass(3)
  expect(order.orderStatus).toBe(2)
  stop()
})

test('who pays after a failure sees that it worked, though the other app says nothing and the server is slow', async () => {
  answer = says(3)
  const { order, stop } = await follow()
  expect(order).toMatchObject({ hasFailed: true, canRepay: true })
  await order.onRepay()
  await pass(9)
  expect(order).toMatchObject({ isOpen: true, hasFailed: false })
  // After more replies the failure counts for the second attempt, too.
  await pass(9)
  expect(order).toMatchObject({ hasFailed: true, canRepay: true })
  answer = says(2)
  await pass(3)
  expect(order.orderStatus).toBe(2)
  stop()
})

test('what became of a purchase in the App Store is asked for a minute, also on a line that swallows questions', async () => {
  Object.assign(MarketConfig, { isGlobal: true })
  const asked = vi.spyOn(ApiClient, 'query').mockImplementation(async (_path, _params, options) => {
    await new Scope().pause(options!.timeout!)
    throw new NoAnswer()
  })
  const order = new DiamondResultVM({ orderNo: 'R1', payType: 'applePay' }, () => {})
  const stop = order.start()
  order.appeared()
  await pass(55)
  expect([order.isUnconfirmed, asked.mock.calls.length]).toEqual([false, 4])
  await pass(10)
  expect(order.isUnconfirmed).toBe(true)
  // A refresh polls for another minute.
  answer = says(2)
  asked.mockImplementation(async () => ({ code: 0, data: answer() as never }))
  order.refresh()
  await pass(0)
  expect(order).toMatchObject({ isUnconfirmed: false, orderStatus: 2 })
  stop()
})

test.each([
  ['isn’t on the phone', async () => ({ resultCode: 4000 }), '未安装支付宝'],
  ['last year’s host can’t open', tooOld, 'App版本过低,请升级'],
])('nobody waits for an Alipay that %s, however often they try', async (_case, pay, words) => {
  vi.spyOn(AlipayBridge, 'pay').mockImplementation(pay)
  const told = vi.spyOn(nativeToast, 'show')
  answer = says(1)
  await handToPaymentApp('alipay', 'R1')
  const { order, stop } = await follow()
  for (const attempt of [1, 2]) {
    expect({ attempt, isOpen: order.isOpen }).toEqual({ attempt, isOpen: true })
    await pass(5)
    expect(told.mock.calls.map(([{ message }]) => message)).toEqual(Array(attempt).fill(words))
    expect(order).toMatchObject({ hasFailed: true, canRepay: true })
    await order.onRepay()
  }
  stop()
})

test('a card that was refused is paid with another one, however long that takes', async () => {
  let finish = (_result: { status: string }) => {}
  vi.spyOn(StripeBridge, 'pay').mockReturnValue(new Promise(resolve => (finish = resolve)))
  answer = says(3)
  const payInfo = { client_secret: 'S' }
  const order = new DiamondResultVM({ orderNo: 'R1', payType: 'stripe', payInfo }, () => {})
  const stop = order.start()
  await pass(0)
  void order.onRepay()
  await pass(60)
  expect(order.isOpen).toBe(true)
  finish({ status: 'completed' })
  await pass(3)
  answer = says(2)
  await pass(3)
  expect(order.orderStatus).toBe(2)
  stop()
})

test.each(['payment page', 'result page'])(
  'a second card pays what the first couldn’t: sheet of the %s',
  async opener => {
    let finish = (_result: { status: string }) => {}
    vi.spyOn(StripeBridge, 'pay').mockReturnValue(new Promise(resolve => (finish = resolve)))
    answer = says(1)
    const payInfo = { client_secret: 'S' }
    const props = { orderNo: 'R1', payType: 'stripe', payInfo, internationalUserId: '1' } as const
    const order = new DiamondResultVM(props, () => {})
    const stop = order.start()
    await pass(0)
    if (opener === 'result page') void order.onRepay()
    else void cardSheet.pay(payInfo)
    answer = says(3)
    await pass(60)
    expect(order.hasFailed).toBe(true)
    finish({ status: 'completed' })
    await pass(3)
    answer = says(2)
    await pass(3)
    expect(order.orderStatus).toBe(2)
    stop()
  },
)

test('an order that may be paid by now isn’t paid again before the server has said so', async () => {
  const pay = vi.spyOn(StripeBridge, 'pay').mockResolvedValue({ status: 'canceled' })
  answer = says(1)
  const payInfo = { client_secret: 'S' }
  const order = new DiamondResultVM(
    { orderNo: 'R1', payType: 'stripe', payInfo, internationalUserId: '1' },
    () => {},
  )
  const stop = order.start()
  await pass(0)
  answer = fails(new NoAnswer())
  await order.onRepay()
  expect(pay).not.toHaveBeenCalled()
  answer = says(1)
  await order.onRepay()
  expect(pay).toHaveBeenCalledOnce()
  stop()
})
