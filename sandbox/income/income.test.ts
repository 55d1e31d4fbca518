/*
 * Plays an author who converts ingots and withdraws cash, with requests sent through a simulated
 * phone. Each test gets its own sandbox and a balance of 2500 ingots from `author`. The pace is 0,
 * so conversions and accepted transfers are due at once and the next request can already see their
 * result.
 */
import { expect, test } from 'vitest'
import type { Person } from '../Records'
import { Sandbox } from '../Sandbox'
import { madeRole } from '../testing/madeRole'
import { Phone } from '../testing/Phone'
import { tinyWorld } from '../testing/tinyWorld'
import { sendFans } from './fans'

async function author(market: string, details: Partial<Person> = {}) {
  // At pace 0 no fans come by themselves either, which keeps the balance exact.
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  const person = sandbox.welcome({ isGuest: false, diamonds: 0, works: [madeRole()], ...details })
  const phone = new Phone(sandbox, { market })
  phone.token = sandbox.records.startSession(person)
  // 25 unlocks at 100 ingots each make the 2500 that the tests count on.
  sendFans([person], 25)
  return { sandbox, person, phone }
}

/**
 * Not a multiple of ten on purpose: 1000 ingots are converted into 100 diamonds, the other 5 stay,
 * and 1500 of 2500 are left.
 */
const QUOTED = { ingotAmount: '1005' }

test('ingots become diamonds once, however often the request comes', async () => {
  const { person, phone } = await author('global')
  const { data: quote } = await phone.ask('/api/ingot/convert/preview', QUOTED)
  const request = { requestNo: 'request-0123456789', quoteToken: quote.quoteToken }
  // The first request makes the order; the other two get the same one back by its request number.
  for (let time = 0; time < 3; time++) await phone.ask('/api/ingot/convert/apply', request)
  const { data } = await phone.ask('/api/ingot/convert/detail', { requestNo: request.requestNo })
  expect(data).toMatchObject({ status: 'SUCCESS', actualDiamondAmount: 100, availableIngot: 1500 })
  expect(person.diamonds).toBe(100)
  // A new request number doesn't help, because the first order has used up the quote.
  expect(
    await phone.ask('/api/ingot/convert/apply', { ...request, requestNo: 'another-0123456789' }),
  ).toMatchObject({
    code: 61007,
  })
})

test('a conversion that fails gives the ingots back', async () => {
  const { sandbox, person, phone } = await author('global')
  // Must be set before the order is made, since that is when its outcome is decided.
  sandbox.trouble.conversionFails = true
  const { data: quote } = await phone.ask('/api/ingot/convert/preview', QUOTED)
  const { quoteToken } = quote
  const { data } = await phone.ask('/api/ingot/convert/apply', {
    requestNo: 'request-0123456789',
    quoteToken,
  })
  const after = await phone.ask('/api/ingot/convert/detail', { orderNo: data.orderNo })
  expect(after.data).toMatchObject({ status: 'FAILED_REFUNDED', availableIngot: 2500 })
  expect(person.diamonds).toBe(0)
})

test('cash waits in WeChat until it is taken; Stripe wants an account that is open', async () => {
  // Without `certified`, every withdrawal would be refused.
  const { sandbox, person, phone } = await author('china', {
    certified: { name: '林*', idNumber: '310**11' },
  })
  await phone.ask('/api/withdraw/bindWithdrawAccount', { accountType: 1, code: 'code' })
  // Half of the balance, so the WeChat and the Stripe withdrawal together use up all of it. The
  // two amounts must agree: 1250 ingots are 12.50 yuan.
  const amounts = { ingotAmount: 1250, withdrawAmount: 12.5 }
  const { data } = await phone.ask('/api/withdraw/apply', { payChannel: 'WECHAT', ...amounts })
  const detail = () => phone.ask('/api/withdraw/detail', { withdrawNo: data.withdrawNo })
  // Below 2000 ingots a fee of 1 yuan is due, so 11.5 of 12.5 are paid out.
  expect((await detail()).data).toMatchObject({ status: 10, feeAmount: 1, actualAmount: 11.5 })
  const order = (name: string, body: object) =>
    sandbox.fetch(`http://sandbox.invalid/sandbox/${name}`, { method: 'POST', body: JSON.stringify(body) })
  // Accepting the transfer moves it from waiting to sending; at pace 0 it is paid by the next
  // look.
  await order('counter', { ask: 'pay', payment: data.packageInfo })
  expect((await detail()).data.status).toBe(30)

  person.income!.stripe = { id: 'account', isOpen: false }
  const stripe = () => phone.ask('/api/withdraw/apply', { payChannel: 'STRIPE', ...amounts })
  // This answer comes before any ingots are taken, so the same amount is still there for the
  // second try.
  expect((await stripe()).data.actionCode).toBe('STRIPE_ACCOUNT_ONBOARDING_REQUIRED')
  await order('stripe', { account: 'account' })
  expect((await stripe()).data.actionCode).toBe('WITHDRAW_CREATED')
  expect((await phone.ask('/api/badge/ingot/show')).data).toMatchObject({
    totalIngotCnt: 0,
    totalReduceStock: 2500,
  })
})
