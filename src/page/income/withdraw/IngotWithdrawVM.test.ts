import { expect, onTestFinished, test, vi } from 'vitest'
import { type Income, incomeOf } from '../../../../sandbox/income/Income'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { phoneLine } from '../../../../sandbox/testing/phoneLine'
import { SECOND } from '../../../core/time'
import { Router } from '../../../navigation/Router'
import { IngotWithdrawVM } from './IngotWithdrawVM'
import { WithdrawDetailVM } from './WithdrawDetailVM'
import { WithdrawMethodVM } from './WithdrawMethodVM'

const RECORDS = '/api/badge/ingot/detail/page'

async function earner(account: Partial<Income> = { wechat: 'Ada' }) {
  const story = await EditorStory.begin()
  story.user.certified = { name: 'A*', idNumber: '310***11' }
  const income = Object.assign(incomeOf(story.user), account)
  income.movements.push({ at: Date.now(), ingots: 2500, remark: { en: 'Fan', zh: 'Fan' } })
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const page = new IngotWithdrawVM()
  onTestFinished(page.start())
  await story.pass(SECOND)
  const withdraw = async () => {
    page.onAmountChange('12.5')
    await page.onWithdrawPress()
    await page.onConfirmWithdraw()
  }
  const openMethods = async (close = page.reappeared) => {
    page.onMethodPress()
    const methods = new WithdrawMethodVM(vi.mocked(Router.gotoPage).mock.lastCall![1] as never, close)
    onTestFinished(methods.start())
    await story.pass(SECOND)
    return methods
  }
  return { story, income, page, withdraw, openMethods }
}

test('a withdrawal goes out while only the list of ingot records fails', async () => {
  const { story, income, withdraw } = await earner()
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (url: string, ...rest: [RequestInit]) =>
    new URL(url).pathname === RECORDS ? new Response('', { status: 502 }) : fetch(url, ...rest),
  )
  for (let press = 0; press < 3; press++) {
    void withdraw()
    await story.pass(60 * SECOND)
  }
  expect(income.withdrawals.length).toBeGreaterThan(0)
})

test('a page opened after a lost request shows the balance although the list of records is slow', async () => {
  const { story, withdraw } = await earner()
  story.sandbox.trouble.nextRequest('/api/withdraw/apply', 'lost')
  void withdraw()
  await story.pass(20 * SECOND)
  const { fetch } = globalThis
  vi.stubGlobal('fetch', (url: string, ...rest: [RequestInit]) =>
    new URL(url).pathname === RECORDS ? new Promise(() => {}) : fetch(url, ...rest),
  )
  const next = new IngotWithdrawVM()
  onTestFinished(next.start())
  await story.pass(10 * SECOND)
  expect(next.ingots).toBe(2500)
})

test.each([{ wechat: 'Ada' }, { stripe: { id: 'ada', isOpen: true } }])(
  'nobody reads that there is no such withdrawal because the server that is asked is behind: $0',
  async account => {
    const { story, withdraw } = await earner(account)
    story.sandbox.trouble.habits = ['behind']
    void withdraw()
    await story.pass(SECOND / 4)
    const [, props] = vi.mocked(Router.gotoPage).mock.lastCall!
    const page = new WithdrawDetailVM(props as { withdrawNo: string })
    onTestFinished(page.start())
    await story.pass(10 * SECOND)
    expect([story.toasts, page.detail?.applyAmount]).toEqual([[], 12.5])
  },
)

test.each([
  ['by Stripe is told', false, 1],
  ['to WeChat isn’t, because WeChat suspends it', true, 0],
])('a line that is lost right after a withdrawal %s', async (_case, fromWechatTransfer, toasts) => {
  const { story } = await earner()
  phoneLine().lose()
  const page = new WithdrawDetailVM({ withdrawNo: 'W1', fromWechatTransfer })
  onTestFinished(page.start())
  await story.pass(10 * SECOND)
  expect(story.toasts).toHaveLength(toasts)
})

test('a WeChat account that was just bound and chosen gets the money, though servers are behind', async () => {
  const { story, income, page, openMethods } = await earner({ stripe: { id: 'ada', isOpen: true } })
  const methods = await openMethods()
  story.sandbox.trouble.habits = ['behind']
  void methods.bind()
  while (!story.toasts.length) await story.pass(10)
  await methods.onWechat()
  const { wechat } = income
  income.wechat = undefined
  await methods.onConfirm()
  await story.pass(SECOND / 4)
  income.wechat = wechat
  await story.pass(5 * SECOND)
  expect([story.toasts, page.method]).toEqual([['WeChat binding successful'], 'wechat'])
})

test('who binds WeChat over a slow line sees it as bound when they read so, and as chosen at once', async () => {
  const { story, page, openMethods } = await earner({})
  const methods = await openMethods(() => {})
  story.sandbox.trouble.latency = 4 * SECOND
  void methods.bind()
  while (!story.toasts.length) await story.pass(10)
  expect(methods.accounts.value?.wechat).toBeDefined()
  await methods.onConfirm()
  expect(page.method).toBe('wechat')
})

test('an account that was unbound on another phone is no longer chosen once the server has refused it', async () => {
  const { story, income, page, withdraw } = await earner()
  income.wechat = undefined
  void withdraw()
  await story.pass(10 * SECOND)
  expect(page.method).toBeUndefined()
})
