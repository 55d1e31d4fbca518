import { configure } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { sendFans } from '../../../sandbox/income/fans'
import { incomeOf } from '../../../sandbox/income/Income'
import type { Withdrawal } from '../../../sandbox/income/withdrawals'
import { Sandbox } from '../../../sandbox/Sandbox'
import { dice, MORNING, stories } from '../../../sandbox/testing/dice'
import { madeRole } from '../../../sandbox/testing/madeRole'
import { Phone } from '../../../sandbox/testing/Phone'
import { passInSteps } from '../../../sandbox/testing/passInSteps'
import { phoneLine } from '../../../sandbox/testing/phoneLine'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { appEvents } from '../../core/AppEvents'
import { MINUTE, SECOND } from '../../core/time'
import { storage } from '../../native/files/storage'
import { nativeToast } from '../../native/toast'
import { Router } from '../../navigation/Router'
import type { Screens } from '../../navigation/Screens'
import { IdentifyService } from '../../services/account/IdentifyService'
import { UserCenter } from '../../services/account/UserCenter'
import {
  clearIntent,
  currentOwner,
  diamondsFor,
  loadIntent,
  saveIntent,
} from '../../services/income/ingotConvert'
import { WechatPayBridge } from '../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../services/requests/ApiClient'
import { failureOf, NoAnswer } from '../../services/requests/ApiResponse'
import { CreatorCenterVM } from './CreatorCenterVM'
import { IngotConvertDetailVM } from './convert/IngotConvertDetailVM'
import { IngotConvertVM } from './convert/IngotConvertVM'
import { MyIngotsVM } from './MyIngotsVM'
import { centsIn, typedAmount } from './withdraw/amountText'
import { IngotWithdrawVM } from './withdraw/IngotWithdrawVM'
import { WithdrawMethodVM } from './withdraw/WithdrawMethodVM'

configure({ enforceActions: 'always' })

test.each([
  ['one for one', '25', {}, '25'],
  ['a whole rate', 25, { rateDenominator: 10, rateNumerator: 1 }, '2'],
  ['a fraction', '100', { rateDenominator: 1, rateNumerator: 0.29 }, '29'],
  ['half an ingot', '3', { rateDenominator: 0.5 }, '6'],
  ['a balance with a fraction', 1000.5, { rateDenominator: 10, rateNumerator: 1 }, '100'],
])('ingots become diamonds at any rate: %s', (_case, ingots, rate, diamonds) => {
  expect(diamondsFor(ingots, rate)).toBe(diamonds)
})

type Weather = 'fair' | 'slow' | 'question lost' | 'answer lost'

/** A user whose role has earned 2500 ingots. `weather` decides which requests and responses get lost. */
async function earner(weather: (path: string) => Weather = () => 'fair') {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: MORNING })
  const sandbox = new Sandbox({ world: tinyWorld, pace: 1 })
  const certified = { name: '林*', idNumber: '310***11' }
  const person = sandbox.welcome({ isGuest: false, diamonds: 0, works: [madeRole()], certified })
  sendFans([person], 25)
  // Without roles the income stays the same during the test.
  person.works = []
  const phone = new Phone(sandbox)
  phone.token = sandbox.records.startSession(person)
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params = {}) => {
    const now = weather(path)
    if (now === 'question lost') throw new NoAnswer()
    if (now === 'slow') await new Promise(resolve => setTimeout(resolve, 3 * SECOND))
    const reply = await phone.ask(path, params)
    if (now === 'answer lost') throw new NoAnswer()
    if (reply.code !== 0) throw failureOf(reply)
    return { ...reply, data: reply.data ?? {} }
  })
  vi.spyOn(UserCenter, 'userId').mockReturnValue(String(person.id))
  vi.spyOn(IdentifyService, 'queryResult').mockResolvedValue({ isCertified: true })
  const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  return { sandbox, person, opened, income: incomeOf(person) }
}

const pass = (time: number) => passInSteps(time, SECOND)

test.each(stories(40))('whatever gets lost, ingots are converted once (story %i)', async story => {
  const roll = dice(story)
  let isStormy = true
  const { person, opened, income } = await earner(() =>
    isStormy ? roll(['fair', 'fair', 'question lost', 'answer lost']) : 'fair',
  )
  let seen = ''
  for (let visit = 0; seen !== 'credited'; visit++) {
    expect(visit).toBeLessThan(20)
    isStormy = visit < 10
    opened.mockClear()
    const page = new IngotConvertVM()
    await page.refresh()
    page.changeAmount('1005')
    await page.next()
    // Half of the visits end before the response.
    if (roll([true, false])) void page.confirm()
    else await page.confirm()
    if (page.isPending && !opened.mock.calls.length) page.continuePending()
    const [name, props] = opened.mock.lastCall ?? []
    if (name === 'IngotConvertDetailPage') {
      const result = new IngotConvertDetailVM(props as Screens['IngotConvertDetailPage'])
      const leave = result.start()
      result.appeared()
      await pass(roll([5 * SECOND, MINUTE]))
      seen = result.state
      leave()
    }
    page.end()
    await pass(SECOND)
  }
  expect(income.conversions.map(({ status }) => status)).toEqual(['SUCCESS'])
  expect(person.diamonds).toBe(100)
  isStormy = false
  const last = new IngotConvertVM()
  await last.refresh()
  expect(last).toMatchObject({ isPending: false, config: { availableIngot: 1500 } })
})

test('a quote refused for another phone’s conversion leads to the result of that one', async () => {
  await earner()
  const [page, other] = [new IngotConvertVM(), new IngotConvertVM()]
  for (const phone of [page, other]) {
    await phone.refresh()
    phone.changeAmount('100')
  }
  await other.next()
  await other.confirm()
  await page.next()
  await pass(SECOND)
  expect(page).toMatchObject({ isPending: true, config: { activeOrderNo: expect.any(String) } })
})

test('after a refused conversion the next one can begin', async () => {
  const { sandbox } = await earner()
  const page = new IngotConvertVM()
  await page.refresh()
  page.changeAmount('100')
  await page.next()
  sandbox.trouble.refuse('/api/ingot/convert/apply', 61007)
  await page.confirm()
  await pass(SECOND)
  expect(page).toMatchObject({ isReady: true, isPending: false })
})

test('a finished conversion isn’t called unconfirmed when the phone is offline', async () => {
  await earner(() => 'question lost')
  const said = vi.spyOn(nativeToast, 'show')
  const page = new IngotConvertDetailVM({
    orderNo: 'C1',
    initialDetail: { orderNo: 'C1', status: 'SUCCESS' },
  })
  onTestFinished(page.start())
  page.appeared()
  await pass(SECOND)
  expect(page).toMatchObject({ state: 'credited', message: '' })
  expect(said).not.toHaveBeenCalled()
})

test('conversion rules that failed to load can be loaded again', async () => {
  let isOnline = false
  await earner(() => (isOnline ? 'fair' : 'question lost'))
  const page = new IngotConvertVM()
  await page.refresh()
  expect(page).toMatchObject({ isFailed: true, canNext: false })
  isOnline = true
  await page.refresh()
  expect(page).toMatchObject({ isFailed: false, isReady: true, message: '' })
})

test('who returns to a conversion goes on typing while its rules load again', async () => {
  await earner()
  const page = new IngotConvertVM()
  onTestFinished(page.start())
  await page.refresh()
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await pass(MINUTE)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  expect(page.isEditable).toBe(true)
})

test.each([
  ['the history', () => new MyIngotsVM(), (page: MyIngotsVM) => page.records.rows[0]],
  [
    'the creator centre',
    () => new CreatorCenterVM(),
    (page: CreatorCenterVM) => page.roles.rows[0]?.usageCnt,
  ],
])('whose role was unlocked while the app was away sees it at the return: %s', async (_where, open, read) => {
  const { person } = await earner()
  person.works = [madeRole()]
  const page = open()
  onTestFinished(page.start())
  await pass(SECOND)
  const before = read(page as never)
  appEvents.emit('APP_STATE_CHANGE', 'background')
  sendFans([person], 1)
  await pass(MINUTE)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await pass(SECOND)
  expect(before).toBeDefined()
  expect(read(page as never)).not.toEqual(before)
})

test('without the rules it is still known whether a conversion is open', async () => {
  await earner(() => 'question lost')
  await saveIntent(currentOwner(), { requestNo: 'ic_0123456789abcdef', quoteToken: 'a'.repeat(32) })
  const page = new IngotConvertVM()
  await page.refresh()
  expect(page).toMatchObject({ isFailed: true, isPending: true })
  await clearIntent(currentOwner())
  await page.refresh()
  expect(page).toMatchObject({ isFailed: true, isPending: false })
})

test.each([
  ['what is no JSON', '{'],
  ['a request without a number', '{}'],
  ['a token of another form', `{"requestNo":"ic_0123456789abcdef","quoteToken":"${'A'.repeat(32)}"}`],
])('%s doesn’t lock the conversion for good', async (_case, stored) => {
  await storage.setItem('ingot_convert_intent_v1_7', stored)
  expect(await loadIntent('7')).toBeUndefined()
  expect(await storage.getItem('ingot_convert_intent_v1_7')).toBeNull()
})

test.each([
  ['12.345', 5000, undefined],
  ['1.2.3', 5000, undefined],
  ['12,5', 50_000, '125'],
  ['abc', 5000, ''],
  ['10', 850, '8.5'],
  ['8.', 850, '8.'],
])('typed %s of %i cents: %s', (typed, most, shown) => expect(typedAmount(typed, most)).toBe(shown))

test.each([
  ['0.29', 29],
  ['1.15', 115],
  ['12.5', 1250],
  ['.', 0],
])('%s yuan are %i ingots', (amount, cents) => expect(centsIn(amount)).toBe(cents))

/** Opens the withdrawal page up to the confirmation of the costs. */
async function beforeTheYes(amount: string) {
  const page = new IngotWithdrawVM()
  onTestFinished(page.start())
  await pass(SECOND)
  page.onAmountChange(amount)
  await page.onWithdrawPress()
  expect(page.preview).toBeDefined()
  return page
}

test('a withdrawal whose answer is lost isn’t sent again, and its page opens as after a success', async () => {
  const { income, opened } = await earner(path => (path.endsWith('/apply') ? 'answer lost' : 'fair'))
  income.wechat = 'Ada'
  const page = await beforeTheYes('12.5')
  await Promise.all([page.onConfirmWithdraw(), page.onConfirmWithdraw()])
  expect(page).toMatchObject({ isUnconfirmed: false, preview: undefined, amount: '' })
  const [{ withdrawNo }] = income.withdrawals as [Withdrawal]
  expect(opened.mock.calls).toEqual([['WithdrawDetailPage', { withdrawNo, fromWechatTransfer: true }]])
  page.reappeared()
  await page.onConfirmWithdraw()
  expect(income.withdrawals).toHaveLength(1)
})

test('a withdrawal whose answer is lost opens its page on a slow line, too', async () => {
  let weather: Weather = 'fair'
  const { income, opened } = await earner(path => {
    if (!path.endsWith('/apply')) return weather
    weather = 'slow'
    return 'answer lost'
  })
  income.wechat = 'Ada'
  const page = await beforeTheYes('12.5')
  void page.onConfirmWithdraw()
  await pass(8 * SECOND)
  const [{ withdrawNo }] = income.withdrawals as [Withdrawal]
  expect(opened.mock.calls).toMatchObject([['WithdrawDetailPage', { withdrawNo }]])
})

test('after a long tunnel an unclear withdrawal shows the new balance, and isn’t made again unasked', async () => {
  const line = phoneLine()
  let isOnline = true
  const { income } = await earner(path => {
    if (!isOnline) return 'question lost'
    if (!path.endsWith('/apply')) return 'fair'
    isOnline = false
    line.lose()
    return 'answer lost'
  })
  income.wechat = 'Ada'
  const page = await beforeTheYes('12.5')
  const said = vi.spyOn(nativeToast, 'show')
  void page.onConfirmWithdraw()
  await pass(8 * SECOND)
  expect(page).toMatchObject({ isUnconfirmed: true, ingots: 2500 })
  isOnline = true
  line.restore()
  await pass(6 * SECOND)
  expect(page).toMatchObject({ isUnconfirmed: false, ingots: 1250 })
  expect(said).not.toHaveBeenCalled()
  page.onAmountChange('12.5')
  await page.onWithdrawPress()
  expect([page.preview, said.mock.calls]).toEqual([undefined, [[expect.anything()]]])
})

test('a withdrawal that a server in trouble refuses is unconfirmed, and people read the server’s words', async () => {
  const { sandbox, income } = await earner()
  income.wechat = 'Ada'
  const page = await beforeTheYes('10')
  const said = vi.spyOn(nativeToast, 'show')
  sandbox.trouble.refuse('/api/withdraw/apply', 500, '今日提现通道维护中')
  await page.onConfirmWithdraw()
  expect(page.isUnconfirmed).toBe(true)
  expect(said.mock.calls).toMatchObject([[{ message: '今日提现通道维护中' }]])
})

test('a withdrawal without an answer is warned of while it may still be carried out, and no longer', async () => {
  const { sandbox, income } = await earner()
  income.wechat = 'Ada'
  const page = await beforeTheYes('10')
  sandbox.trouble.refuse('/api/withdraw/apply', 500)
  await page.onConfirmWithdraw()
  const open = async () => {
    const next = new IngotWithdrawVM()
    onTestFinished(next.start())
    await pass(SECOND)
    return next
  }
  const next = await open()
  expect(next.isUnconfirmed).toBe(true)
  await pass(2 * MINUTE)
  expect((await open()).isUnconfirmed).toBe(false)
  page.reappeared()
  await pass(SECOND)
  expect([page.isUnconfirmed, next.isUnconfirmed]).toEqual([false, true])
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await pass(MINUTE)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await pass(SECOND)
  expect(next.isUnconfirmed).toBe(false)
})

test('a withdrawal that is carried out late isn’t made again, also if fans have paid more meanwhile', async () => {
  let isLost = true
  const { person, income } = await earner(path =>
    isLost && path.endsWith('/apply') ? 'question lost' : 'fair',
  )
  income.wechat = 'Ada'
  const page = await beforeTheYes('10')
  await page.onConfirmWithdraw()
  isLost = false
  const params = { payChannel: 'WECHAT', ingotAmount: 1000, withdrawAmount: 10 }
  await ApiClient.mutate('/api/withdraw/apply', params)
  person.works = [madeRole()]
  sendFans([person], 15)
  person.works = []
  await pass(2 * MINUTE)
  page.onAmountChange('10')
  await page.onWithdrawPress()
  await pass(SECOND)
  expect([page.ingots, page.preview]).toEqual([3000, undefined])
})

test('Stripe gets the request once more after the visit to its page, and no third time', async () => {
  const { income, opened } = await earner()
  income.stripe = { id: 'account', isOpen: false }
  const page = await beforeTheYes('10')
  await page.onConfirmWithdraw()
  expect(opened.mock.lastCall?.[0]).toBe('WebPage')
  income.stripe.isOpen = true
  for (let time = 0; time < 2; time++) {
    page.reappeared()
    await pass(SECOND)
  }
  expect(income.withdrawals).toMatchObject([{ channel: 'STRIPE', ingots: 1000 }])
  expect(opened.mock.lastCall?.[0]).toBe('WithdrawDetailPage')
})

test('who confirms a withdrawal gets the amount of the question, on the account that they chose', async () => {
  const { income, opened } = await earner()
  Object.assign(income, { wechat: 'Ada', stripe: { id: 'account', isOpen: true } })
  const page = await beforeTheYes('10')
  page.onAmountChange('20')
  page.onMethodPress()
  const choice = opened.mock.lastCall![1] as Screens['WithdrawMethodPage']
  choice.onSelect?.('wechat')
  page.reappeared()
  await pass(SECOND)
  await page.onConfirmWithdraw()
  expect(income.withdrawals).toMatchObject([{ channel: 'WECHAT', ingots: 1000 }])
})

test('an account that has gone meanwhile gets no money, and no other one either', async () => {
  const { income } = await earner()
  income.wechat = 'Ada'
  const page = await beforeTheYes('10')
  income.wechat = undefined
  page.reappeared()
  await pass(SECOND)
  await page.onConfirmWithdraw()
  expect(income.withdrawals).toEqual([])
})

test('an account that is bound isn’t bound anew by who is quicker than the servers, nor missed by who withdraws', async () => {
  const { income } = await earner()
  income.wechat = 'Ada'
  const [chosen, close] = [vi.fn(), vi.fn()]
  const ask = vi.spyOn(WechatPayBridge, 'auth')
  const page = new WithdrawMethodVM({ selectedMethod: '', onSelect: chosen }, close)
  onTestFinished(page.start())
  void page.accounts.load()
  await page.onWechat()
  expect([page.selected, ask.mock.calls]).toEqual(['wechat', []])
  await page.onConfirm()
  expect([chosen.mock.calls, close.mock.calls]).toEqual([[['wechat']], [[]]])

  const withdrawal = new IngotWithdrawVM()
  onTestFinished(withdrawal.start())
  withdrawal.onAmountChange('10')
  await withdrawal.onWithdrawPress()
  expect(withdrawal.preview).toMatchObject({ cents: 1000 })
})

test('WeChat’s answer binds an account only if the page has asked for it, and only once', async () => {
  const { income } = await earner()
  let hear = (_result: { errCode: number; code: string }) => {}
  vi.spyOn(WechatPayBridge, 'onAuth').mockImplementation(listener => {
    hear = listener
    return () => {}
  })
  const page = new WithdrawMethodVM({ onSelect() {} }, () => {})
  onTestFinished(page.start())
  const answer = async () => {
    income.wechat = undefined
    hear({ errCode: 0, code: 'code' })
    await pass(SECOND)
    return income.wechat !== undefined
  }
  expect(await answer()).toBe(false)
  vi.spyOn(WechatPayBridge, 'isWXAppInstalled').mockResolvedValue(1)
  vi.spyOn(WechatPayBridge, 'auth').mockResolvedValue(1)
  await page.bind()
  expect([await answer(), await answer()]).toEqual([true, false])
})
