import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { utc } from '../../../sandbox/api/days'
import { HOUR, MINUTE } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { storage } from '../../native/files/storage'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { NoAnswer, Refusal } from '../requests/ApiResponse'
import * as Toast from '../Toast'
import { Checkout } from './Checkout'
import type { DiamondRecord } from './diamondRecords'
import { Wallet } from './Wallet'

const LAMP = 10

/** The server's records of what each user paid, newest first, and how it treats the next order. */
let records: Record<'Ann' | 'Ben', DiamondRecord[]>
let fate: 'answered' | 'unanswered' | 'lost'
let areRecordsSilent: boolean
const mine = () => records[UserCenter.userId() as 'Ann']
const paid = (diamondCnt = LAMP) => mine().unshift({ type: 2, diamondCnt, acceptTime: utc(Date.now()) })
const lamps = () => mine().filter(({ diamondCnt }) => diamondCnt === LAMP).length
const order = {
  price: () => LAMP,
  async send() {
    if (fate !== 'lost') paid()
    if (fate !== 'answered') throw new NoAnswer()
  },
}
const signIn = (userId: 'Ann' | 'Ben') => UserCenter.didLogin({ userId }, `token of ${userId}`)
const lamp = { name: 'lamp' }
const buy = (name = 'lamp') => new Checkout().purchase({ name }, order)
const wait = (time: number) => vi.setSystemTime(Date.now() + time)
let told: string[]

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  records = { Ann: [], Ben: [] }
  fate = 'answered'
  areRecordsSilent = false
  told = []
  vi.spyOn(Toast, 'toastLong').mockImplementation(text => void told.push(text!))
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, { pageNum = 1, pageSize = 1 } = {}) => {
    if (areRecordsSilent && path.includes('detail')) throw new NoAnswer({ code: 503 })
    const from = (Number(pageNum) - 1) * Number(pageSize)
    const resultList = mine().slice(from, from + Number(pageSize))
    return { code: 0, data: { diamondCnt: 1000, resultList } as never }
  })
  signIn('Ann')
})
afterEach(() => UserCenter.logout())

test('two quick presses are one order', async () => {
  const checkout = new Checkout()
  expect(await Promise.all([checkout.purchase(lamp, order), checkout.purchase(lamp, order)])).toEqual([
    true,
    false,
  ])
  expect(lamps()).toBe(1)
})

test('who leaves while the diamonds are counted orders nothing', async () => {
  const checkout = new Checkout()
  const spending = checkout.purchase(lamp, order)
  checkout.end()
  expect([await spending, lamps()]).toEqual([false, 0])
})

test('who leaves before the answer comes hasn’t heard of it, and finds the thing there', async () => {
  const checkout = new Checkout()
  const leaving = { ...order, send: () => order.send().finally(checkout.end) }
  expect(await checkout.purchase(lamp, leaving)).toBe(false)
  expect([await buy(), lamps()]).toEqual([true, 1])
  expect([await buy(), lamps()]).toEqual([true, 2])
})

test('while nobody can tell whether the thing has come, nothing is sent', async () => {
  fate = 'lost'
  expect(await buy()).toBe(false)
  fate = 'answered'
  wait(MINUTE)
  const wasDelivered = () => Promise.reject(new NoAnswer())
  expect([await new Checkout().purchase(lamp, { ...order, wasDelivered }), lamps()]).toEqual([false, 0])
  areRecordsSilent = true
  expect([await buy(), lamps()]).toEqual([false, 0])
  expect(new Set(told)).toEqual(new Set([t('common.text.order_unconfirmed')]))
  areRecordsSilent = false
  expect([await buy(), lamps()]).toEqual([true, 1])
})

test.each([MINUTE, 2 * MINUTE])(
  'for a minute after an order without an answer nothing is sent that costs as much: %i',
  async later => {
    fate = 'lost'
    expect(await buy()).toBe(false)
    fate = 'answered'
    expect([await buy(), await buy('another lamp'), lamps()]).toEqual([false, false, 0])
    expect(new Set(told)).toEqual(new Set([t('common.text.order_unconfirmed')]))
    wait(later)
    expect([await buy('another lamp'), lamps()]).toEqual([true, 1])
    expect([await buy(), lamps()]).toEqual([true, 2])
  },
)

test('an order without an answer waits for its owner, whoever buys meanwhile; later people may want another one', async () => {
  fate = 'unanswered'
  const send = () => {
    areRecordsSilent = true
    return order.send()
  }
  expect(await new Checkout().purchase(lamp, { ...order, send })).toBe(false)
  fate = 'answered'
  expect([await buy(), lamps()]).toEqual([false, 1])
  areRecordsSilent = false
  signIn('Ben')
  expect([await buy(), lamps()]).toEqual([true, 1])
  signIn('Ann')
  wait(HOUR)
  // Moves the order's record off the first page.
  for (let round = 0; round < 30; round++) paid(1)
  expect([await buy(), lamps(), told.at(-1)]).toEqual([false, 1, t('common.text.order_arrived')])
  expect([await buy(), lamps()]).toEqual([true, 2])
})

test('while the list of what went is in trouble, people buy all the same, but for what is unclear', async () => {
  areRecordsSilent = true
  expect([await buy(), lamps()]).toEqual([true, 1])
  fate = 'lost'
  expect(await buy()).toBe(false)
  fate = 'answered'
  const send = async () => paid(20)
  const wasBoughtMeanwhile = () => Promise.reject(new NoAnswer())
  const bed = { price: () => 20, send, wasBoughtMeanwhile }
  expect(await new Checkout().purchase({ name: 'bed' }, bed)).toBe(true)
  wait(HOUR)
  expect([await buy('another lamp'), await buy(), lamps()]).toEqual([true, false, 2])
})

test('who wants a dearer one now hears that the first has come', async () => {
  const checkout = new Checkout()
  await checkout.purchase(lamp, { ...order, send: () => order.send().finally(checkout.end) })
  expect(await new Checkout().purchase(lamp, { ...order, price: () => 20 })).toBe(false)
  expect([told, lamps()]).toEqual([[t('common.text.order_arrived')], 1])
})

test('a price that wasn’t on the screen at the press is never paid', async () => {
  let price: number | undefined
  const thing = { ...order, price: () => price }
  const load = async () => undefined
  const spend = (how: object = {}) => new Checkout().purchase(lamp, { ...thing, ...how })
  expect(await spend({ prices: { load, ensureLoaded: load, reason: 'No line' } })).toBe(false)
  expect(await spend({ prices: { load, ensureLoaded: async () => (price = 10) } })).toBe(false)
  // Loaded again during an upload.
  expect(await spend({ prepare: async () => (price = 20) })).toBe(false)
  expect([told, lamps()]).toEqual([['No line', ...Array(2).fill(t('common.text.price_arrived'))], 0])
  expect([await spend(), lamps()]).toEqual([true, 1])
})

test('what has come without an answer keeps nobody from something else that costs as much', async () => {
  const checkout = new Checkout()
  await checkout.purchase(lamp, { ...order, send: () => order.send().finally(checkout.end) })
  expect([await buy('another lamp'), lamps()]).toEqual([true, 2])
})

test('what costs nothing waits for nothing else that was free, only for itself', async () => {
  const get = (name: string, send: () => Promise<void>) =>
    new Checkout().purchase({ name }, { ...order, price: () => 0, send })
  const lose = () => Promise.reject(new NoAnswer())
  expect(await get('sample', lose)).toBe(false)
  const send = async () => {}
  expect([await get('another sample', send), await get('sample', send)]).toEqual([true, false])
})

test('on a full phone people buy, and nothing is paid twice', async () => {
  const storing = vi.spyOn(storage, 'setItem').mockRejectedValue(new Error('database or disk is full'))
  expect([await buy(), lamps()]).toEqual([true, 1])
  fate = 'lost'
  expect(await buy()).toBe(false)
  fate = 'answered'
  expect([await buy(), lamps()]).toEqual([false, 1])
  storing.mockRestore()
  wait(MINUTE)
  expect([await buy(), lamps()]).toEqual([true, 2])
})

test('what went for something else isn’t taken for a lost order, even if it was as much', async () => {
  expect(await buy()).toBe(true)
  fate = 'lost'
  expect(await buy()).toBe(false)
  wait(5 * MINUTE)
  paid()
  fate = 'answered'
  expect([await buy(), lamps()]).toEqual([true, 3])
})

test('what was bought before isn’t taken for an order that was lost while the records were silent', async () => {
  expect(await buy()).toBe(true)
  fate = 'lost'
  areRecordsSilent = true
  const send = () => {
    areRecordsSilent = false
    return order.send()
  }
  expect(await new Checkout().purchase({ name: 'another lamp' }, { ...order, send })).toBe(false)
  fate = 'answered'
  wait(2 * MINUTE)
  expect([await buy('another lamp'), told]).toEqual([
    false,
    [t('common.text.order_unconfirmed'), t('common.text.order_uncertain')],
  ])
  expect([await buy('another lamp'), lamps()]).toEqual([true, 2])
})

test('if the server refuses to say what became of an order, people read so, and the next press orders', async () => {
  vi.mocked(ApiClient.query).mockRejectedValue(new Refusal({ code: 403 }))
  fate = 'lost'
  const wasDelivered = () => Promise.reject(new Refusal({ code: 403 }))
  const press = () => new Checkout().purchase(lamp, { ...order, wasDelivered })
  expect(await press()).toBe(false)
  fate = 'answered'
  wait(2 * MINUTE)
  expect([await press(), told.at(-1), lamps()]).toEqual([false, t('common.text.order_uncertain'), 0])
  expect([await press(), lamps()]).toEqual([true, 1])
})

test('records without a time tell of an order, too', async () => {
  fate = 'unanswered'
  const send = () => order.send().finally(() => delete mine()[0]!.acceptTime)
  expect([await new Checkout().purchase(lamp, { ...order, send }), lamps()]).toEqual([true, 1])
})

test('an answer that was overtaken doesn’t change the balance', () => {
  const [older, newer] = [Wallet.asking(), Wallet.asking()]
  newer(70)
  older(100)
  expect(Wallet.balance).toBe(70)
})
