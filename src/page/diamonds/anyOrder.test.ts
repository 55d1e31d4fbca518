import { configure } from 'mobx'
import { expect, test, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { dice, MORNING, stories } from '../../../sandbox/testing/dice'
import { passInSteps } from '../../../sandbox/testing/passInSteps'
import { KINDS, type Kind, ShopPhone } from '../../../sandbox/testing/ShopPhone'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { wrongClock } from '../../../sandbox/testing/wrongClock'
import { type CheckoutAnswer, checkout } from '../../../simulator/phone/checkout'
import { appEvents } from '../../core/AppEvents'
import { Scope } from '../../core/Scope'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { nativeToast } from '../../native/toast'
import { Wallet } from '../../services/diamonds/Wallet'
import { shopAccount } from '../../services/recharge/shopAccount'
import { formatPrice } from './priceTexts'

configure({ enforceActions: 'always' })

const REPORTS = [
  '/api/payChannel/payCallBack/applePadNotify',
  '/api/payChannel/apple/transaction',
  '/api/badge/diamond/googlePlay/verify',
]

/** Events on a phone whose user buys diamonds. */
const EVENTS: Record<string, (phone: ShopPhone, story: Story) => unknown> = {
  'a package is bought': buy,
  'another one is bought': buy,
  'a third one is bought': buy,
  'the same is bought again': ({ page }) => void page.onRechargePress(),
  'the servers choose the other interface of the App Store': phone => {
    if (phone.kind === 'App Store') phone.kind = 'App Store, newer'
    else if (phone.kind === 'App Store, newer') phone.kind = 'App Store'
    else return
    phone.restart()
  },
  'somebody taps twice': ({ page }) => {
    void page.onRechargePress()
    void page.onRechargePress()
  },
  'the app crashes': phone => phone.restart(),
  'the page is left': phone => phone.closePage(),
  'somebody comes back to the app': () => appEvents.emit('APP_STATE_CHANGE', 'active'),
  'another account signs in': (phone, { people, roll }) => {
    phone.signIn(roll(people))
    appEvents.emit('login_success')
    appEvents.emit('USER_INFO_UPDATED')
  },
  'all sessions end': (_phone, { sandbox }) => sandbox.records.endAllSessions(),
  'the shop falls silent, or speaks again': phone => {
    phone.isShopLost = !phone.isShopLost
  },
  'the Wi-Fi wants a sign-in, or no longer': (_phone, story) => {
    story.isPortal = !story.isPortal
    story.sandbox.trouble.portal(story.isPortal)
  },
  'a parent agrees': phone => phone.approve(),
  'prices change': (_phone, { sandbox, roll }) => {
    sandbox.recharges.discount = roll([0, 10, 20])
  },
  'the servers have no time for a report': (_phone, { sandbox, roll }) =>
    sandbox.trouble.refuse(roll(REPORTS), roll([403, 429, 500])),
  'time passes': (_phone, { pass, roll }) => pass(roll([MINUTE, 11 * MINUTE, HOUR])),
  'a month passes': (_phone, { pass }) => pass(31 * DAY),
}

async function buy(phone: ShopPhone, { roll, pass }: Pick<Story, 'roll' | 'pass'>) {
  if (phone.page.userId !== String(phone.user.id)) phone.closePage()
  const { model, packages, onSelectPackage, onRechargePress, onPayModalConfirm } = phone.page
  await pass(SECOND)
  if (model.loadFailed) void packages.initializeRecharge()
  await pass(SECOND)
  if (model.packagesList.length) onSelectPackage(roll(model.packagesList))
  void onRechargePress()
  await pass(SECOND)
  if (model.payModalVisible) onPayModalConfirm({ type: 'stripe' })
}

/** Two phones, two accounts, and the stores. */
class Story {
  readonly sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  readonly roll: ReturnType<typeof dice>
  readonly people = [1, 2].map(() =>
    this.sandbox.welcome({ isGuest: false, certified: { name: 'Mika', idNumber: '1' } }),
  )
  readonly phones: ShopPhone[]
  /** Payments that the stores accepted, with order and account as far as the store knows them. */
  readonly paid = new Map<string, { order?: string; account?: string }>()
  isPortal = false

  constructor(number: number) {
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'],
      now: MORNING,
    })
    this.roll = dice(number)
    vi.stubGlobal('fetch', this.#atTheCounter)
    vi.spyOn(checkout, 'ask').mockImplementation(async ({ mayAsk }) => {
      await new Scope().pause(this.roll([0, 2, 30]) * SECOND)
      const answers: CheckoutAnswer[] = ['pay', 'pay', 'lost', 'fail', 'cancel']
      return this.roll(mayAsk ? [...answers, 'later'] : answers)
    })
    this.phones = [1, 2].map(() => new ShopPhone(this.roll(KINDS), this.sandbox, this.roll))
    for (const phone of this.phones) {
      phone.signIn(this.roll(this.people))
      phone.restart()
    }
  }

  #atTheCounter = async (url: string, request: RequestInit) => {
    const reply = await this.sandbox.fetch(url, request)
    const { ask, payment, isRefused, order, account } = JSON.parse(String(request.body))
    if (ask === 'sell') this.paid.set((await reply.clone().json()).transactionId, { order, account })
    if (ask === 'pay' && !isRefused) this.paid.set(payment, { order: payment })
    return reply
  }

  pass = (milliseconds: number) => passInSteps(milliseconds, Math.max(250, milliseconds / 20))

  /** Signs in every user on every phone again, over a reliable connection. */
  async settle() {
    const { trouble } = this.sandbox
    trouble.portal(false)
    for (const report of REPORTS) while (trouble.takeNextRequest(report));
    for (const phone of this.phones) Object.assign(phone, { isReliable: true, isShopLost: false })
    await this.pass(2 * MINUTE)
    for (const person of [...this.people, ...this.people]) {
      for (const phone of this.phones) {
        await phone.approve()
        phone.signIn(person)
        phone.restart()
      }
      await this.pass(DAY)
    }
    for (const phone of this.phones) phone.end()
  }
}

test.each(stories(60))(
  'whatever happens, what was paid is credited once, and nothing else: story %i',
  async number => {
    const story = new Story(number)
    const { phones, people, paid, roll } = story
    const told: string[] = []
    for (let event = 0; event < 100; event++) {
      const name = roll(Object.keys(EVENTS))
      const phone = roll(phones)
      told.push(`${name} (${phone.kind})`)
      await EVENTS[name]!(phone, story)
      await story.pass(roll([0, 250, 3 * SECOND, 40 * SECOND]))
    }
    await story.settle()

    const credited = people.flatMap(({ id, recharges = [] }) =>
      recharges
        .filter(({ paidBy }) => paidBy)
        .map(recharge => ({ ...recharge, account: shopAccount(String(id)) })),
    )
    expect(credited.length, told.join(', ')).toBe(paid.size)
    for (const [payment, { order, account }] of paid) {
      const found = credited.filter(({ paidBy, secret }) => paidBy === payment || order?.includes(secret))
      expect(found, told.join(', ')).toHaveLength(1)
      // The diamonds go to the payer, known from the store's order or account.
      expect(order?.includes(found[0]!.secret) || account === found[0]!.account, told.join(', ')).toBe(true)
    }
    for (const { recharges = [], movements = [] } of people) {
      const bought = movements.filter(({ remark }) => remark.en === 'Diamond recharge')
      const orders = recharges.filter(({ paidBy }) => paidBy)
      expect(bought.map(({ diamonds }) => diamonds).sort()).toEqual(
        orders.map(({ diamonds }) => diamonds).sort(),
      )
    }
  },
)

/** One phone with a reliable connection. `answer` is what the user does on the payment sheet. */
function quietStory(kind: Kind, answer: CheckoutAnswer) {
  const story = new Story(1)
  for (const other of story.phones) other.end()
  vi.mocked(checkout.ask).mockResolvedValue(answer)
  const phone = new ShopPhone(kind, story.sandbox, story.roll)
  phone.isReliable = true
  const comeBack = async () => {
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await story.pass(5 * SECOND)
  }
  const signIn = (person: number) => {
    phone.signIn(story.people[person]!)
    phone.restart()
  }
  signIn(0)
  const boughtBy = (person: number) =>
    story.people[person]!.recharges?.filter(({ paidBy }) => paidBy).length ?? 0
  return {
    ...story,
    phone,
    signIn,
    comeBack,
    boughtBy,
    buy: async (which = 0) => {
      await buy(phone, { roll: packages => packages[which]!, pass: story.pass })
      await story.pass(5 * SECOND)
    },
  }
}

const SUCCESS = t('diamondResult.text.payment_successful')

const SHOPS = ['Google Play', 'App Store', 'App Store, newer'] as const

test.each(SHOPS)('who stays on the diamond page sees what a parent agrees to later: %s', async kind => {
  const { phone, buy, comeBack, sandbox } = quietStory(kind, 'later')
  sandbox.trouble.habits = ['behind']
  await buy()
  const before = Wallet.balance!
  await phone.approve()
  // StoreKit 1 reports an approval only when the app becomes active.
  await comeBack()
  expect(Wallet.balance).toBeGreaterThan(before)
  phone.end()
})

test.each(SHOPS)('what a parent agrees to isn’t credited to who tried the same meanwhile: %s', async kind => {
  const { phone, buy, comeBack, signIn, boughtBy } = quietStory(kind, 'later')
  await buy()
  signIn(1)
  vi.mocked(checkout.ask).mockResolvedValue('fail')
  await buy()
  await phone.approve()
  await comeBack()
  signIn(0)
  await comeBack()
  expect([boughtBy(0), boughtBy(1)]).toEqual([1, 0])
  phone.end()
})

test('who only looks at the diamonds reads nothing of what another account has paid', async () => {
  const { phone, buy, comeBack, signIn, boughtBy } = quietStory('App Store, newer', 'later')
  await buy()
  signIn(1)
  expect(phone.page.userId).toBe(String(phone.user.id))
  const said = vi.spyOn(nativeToast, 'show')
  await phone.approve()
  await comeBack()
  expect([boughtBy(0), said.mock.calls]).toEqual([1, []])
  phone.end()
})

test('who tries to buy while another account’s purchase is credited can do so, and reads nothing of that', async () => {
  const { phone, buy, pass, signIn, boughtBy, sandbox } = quietStory('App Store, newer', 'later')
  await buy()
  // Reports of the purchase get lost for some minutes.
  const losing = vi.spyOn(sandbox.trouble, 'takeNextRequest')
  losing.mockImplementation(path => (path === '/api/payChannel/apple/transaction' ? 'lost' : undefined))
  await phone.approve()
  signIn(1)
  vi.mocked(checkout.ask).mockResolvedValue('cancel')
  await buy()
  await pass(20 * MINUTE)
  losing.mockRestore()

  const said = vi.spyOn(nativeToast, 'show')
  sandbox.trouble.latency = 2 * SECOND
  vi.mocked(checkout.ask).mockResolvedValue('fail')
  const { model, onRechargePress } = phone.page
  void onRechargePress()
  do await pass(250)
  while (model.submitting)
  vi.mocked(checkout.ask).mockResolvedValue('pay')
  void onRechargePress()
  await pass(MINUTE)
  expect([boughtBy(0), boughtBy(1)]).toEqual([1, 1])
  expect(said.mock.calls.map(([{ message }]) => message)).not.toContain(SUCCESS)
  phone.end()
})

test('what the servers never credit keeps nobody from buying other things with the older App Store', async () => {
  const { phone, buy, boughtBy, sandbox, paid } = quietStory('App Store, newer', 'pay')
  const losing = vi.spyOn(sandbox.trouble, 'takeNextRequest')
  losing.mockImplementation(path => (path === '/api/payChannel/apple/transaction' ? 'lost' : undefined))
  await buy()
  phone.kind = 'App Store'
  phone.restart()
  await buy()
  expect([boughtBy(0), paid.size]).toEqual([0, 1])
  await buy(1)
  expect([boughtBy(0), paid.size]).toEqual([1, 2])
  phone.end()
})

test.each(['App Store', 'App Store, newer'] as const)(
  'who has paid by the newer App Store, and whose diamonds come late, can buy another package: %s',
  async kind => {
    const { phone, buy, sandbox, paid } = quietStory('App Store, newer', 'pay')
    const losing = vi.spyOn(sandbox.trouble, 'takeNextRequest')
    losing.mockImplementation(path => (path === '/api/payChannel/apple/transaction' ? 'lost' : undefined))
    await buy()
    phone.kind = kind
    phone.restart()
    losing.mockRestore()
    await buy(1)
    expect(paid.size).toBe(2)
    phone.end()
  },
)

test('the newer App Store sells also if the older one can’t list its purchases', async () => {
  const { phone, buy, boughtBy } = quietStory('App Store, newer', 'pay')
  vi.spyOn(phone.page.deps.appStore, 'getUnfinished').mockRejectedValue(new Error('No receipt'))
  await buy()
  expect(boughtBy(0)).toBe(1)
  phone.end()
})

const APP_STORES = ['App Store', 'App Store, newer', 'App Store in China'] as const

test.each(APP_STORES)(
  'a purchase that isn’t credited yet is nobody else’s, and isn’t paid again: %s',
  async kind => {
    const { buy, boughtBy, signIn, phone, sandbox, paid } = quietStory(kind, 'pay')
    const losing = vi.spyOn(sandbox.trouble, 'takeNextRequest')
    losing.mockImplementation(path => (REPORTS.includes(path) ? 'lost' : undefined))
    await buy()
    await buy()
    signIn(1)
    await buy()
    losing.mockRestore()
    if (kind !== 'App Store, newer') await buy()
    expect([boughtBy(0), boughtBy(1), paid.size]).toEqual([0, 0, 1])
    signIn(0)
    await buy()
    expect([boughtBy(0), boughtBy(1), paid.size]).toEqual([1, 0, 1])
    signIn(1)
    await buy()
    expect([boughtBy(0), boughtBy(1), paid.size]).toEqual([1, 1, 2])
    phone.end()
  },
)

test.each(APP_STORES.flatMap(kind => [0, 1].map(buyer => [kind, buyer] as const)))(
  'what a parent agrees to while the same is ordered again is the payer’s: %s, ordered by %i',
  async (kind, buyer) => {
    const { buy, boughtBy, signIn, phone, sandbox, paid, pass, comeBack } = quietStory(kind, 'later')
    await buy()
    signIn(buyer)
    vi.mocked(checkout.ask).mockResolvedValue('cancel')
    await buy()
    sandbox.trouble.latency = 2 * SECOND
    void phone.page.onRechargePress()
    await pass(1500)
    const agreed = phone.approve()
    await pass(MINUTE)
    await agreed
    signIn(0)
    await comeBack()
    await pass(MINUTE)
    expect([boughtBy(0), boughtBy(1), paid.size]).toEqual([1, 0, 1])
    phone.end()
  },
)

test('who orders again what a parent agrees to at that moment reads of the success, and sees no unpaid order', async () => {
  const { buy, phone, sandbox, pass } = quietStory('App Store, newer', 'later')
  await buy()
  sandbox.trouble.latency = 2 * SECOND
  const opened = vi.spyOn(phone.page.deps, 'gotoPage')
  const said = vi.spyOn(nativeToast, 'show')
  void phone.page.onRechargePress()
  await pass(1500)
  void phone.approve()
  await pass(MINUTE)
  expect(opened).not.toHaveBeenCalled()
  expect(said.mock.calls).toMatchObject([[{ message: SUCCESS }]])
  phone.end()
})

test.each(['pay', 'cancel'] as const)(
  'however often people try other things while a parent thinks, theirs comes: %s',
  async answer => {
    const { phone, buy, comeBack, boughtBy, paid } = quietStory('App Store', 'later')
    await buy()
    vi.mocked(checkout.ask).mockResolvedValue(answer)
    for (let attempt = 0; attempt < 20; attempt++) await buy(1)
    await phone.approve()
    await comeBack()
    expect([boughtBy(0), paid.size]).toEqual(answer === 'pay' ? [21, 21] : [1, 1])
    phone.end()
  },
)

test('who buys the same again while a parent thinks gets both', async () => {
  const { phone, buy, comeBack, boughtBy, paid } = quietStory('App Store', 'later')
  await buy()
  vi.mocked(checkout.ask).mockResolvedValue('pay')
  await buy()
  await phone.approve()
  await comeBack()
  expect([boughtBy(0), paid.size]).toEqual([2, 2])
  phone.end()
})

test.each(['App Store', 'App Store, newer'] as const)(
  'who pays, hears nothing and starts the app again has the diamonds soon: %s',
  async kind => {
    const { phone, buy, pass, boughtBy, sandbox, signIn } = quietStory(kind, 'pay')
    sandbox.trouble.nextRequest('/api/payChannel/payCallBack/applePadNotify', 'lost')
    sandbox.trouble.nextRequest('/api/payChannel/apple/transaction', 'lost')
    await buy()
    signIn(0)
    await pass(MINUTE)
    expect(boughtBy(0)).toBe(1)
    phone.end()
  },
)

test.each([...SHOPS, 'App Store in China'] as const)(
  'a shop that falls silent holds nobody for long: %s',
  async kind => {
    const { phone, buy, pass, boughtBy } = quietStory(kind, 'pay')
    await buy()
    phone.isShopLost = true
    await buy()
    expect(phone.page.model.submitting).toBe(true)
    await pass(30 * SECOND)
    expect([phone.page.model.submitting, boughtBy(0)]).toEqual([false, 1])

    // The store accepts the payment, then stops answering.
    phone.isShopLost = false
    vi.mocked(checkout.ask).mockImplementation(async () => {
      phone.isShopLost = true
      return 'pay'
    })
    await buy()
    await pass(30 * SECOND)
    expect([phone.page.model.submitting, boughtBy(0)]).toEqual([false, 2])
    phone.end()
  },
)

test.each(SHOPS)('who comes back reads the same prices, and buys at once: %s', async kind => {
  const { phone, buy, pass, boughtBy } = quietStory(kind, 'pay')
  await buy()
  const { model, packages, onRechargePress } = phone.page
  const prices = () => model.packagesList.map(one => formatPrice(model, one))
  const before = prices()
  void packages.initializeRecharge()
  expect(prices()).toEqual(before)
  void onRechargePress()
  await pass(10 * SECOND)
  expect(boughtBy(0)).toBe(2)
  phone.end()
})

test.each(SHOPS)('who buys while new prices are on their way doesn’t buy at them unread: %s', async kind => {
  const { phone, buy, pass, boughtBy, sandbox } = quietStory(kind, 'pay')
  await buy()
  sandbox.recharges.discount = 20
  void phone.page.packages.initializeRecharge()
  void phone.page.onRechargePress()
  await pass(10 * SECOND)
  expect(boughtBy(0)).toBe(1)
  phone.end()
})

test('the server’s price, which is in dollars, only shows if the store says nothing for long', async () => {
  const { phone, pass } = quietStory('App Store', 'pay')
  phone.isShopLost = true
  const { model } = phone.page
  await pass(SECOND)
  expect([model.packagesList.length, formatPrice(model, model.selectedPackage)]).toEqual([6, ''])
  await pass(2 * SECOND)
  expect(formatPrice(model, model.selectedPackage)).toMatch(/^USD /)
  phone.end()
})

test('who has seen the card price of one package can buy another', async () => {
  const { phone, buy, pass, boughtBy } = quietStory('card', 'pay')
  await buy()
  const { onRechargePress, onPayModalCancel } = phone.page
  void onRechargePress()
  await pass(SECOND)
  onPayModalCancel()
  await buy(1)
  expect(boughtBy(0)).toBe(2)
  phone.end()
})

test.each([
  ['/api/badge/diamond/diamondPackage/buy', 'before the payment shows its reason', 'Not today'],
  [
    '/api/badge/diamond/googlePlay/verify',
    'after the payment doesn’t sound final',
    '支付暂未完成，请稍后重试或查看钻石记录',
  ],
])('a refusal by %s %s', async (path, _what, message) => {
  const { phone, buy, sandbox } = quietStory('Google Play', 'pay')
  const said = vi.spyOn(nativeToast, 'show')
  sandbox.trouble.refuse(path, 4711, 'Not today')
  await buy()
  expect(said.mock.calls[0]).toMatchObject([{ message }])
  phone.end()
})

test('who has paid in Google Play and tries again, whatever they choose, pays once', async () => {
  const { phone, buy, pass, comeBack, boughtBy, sandbox, paid } = quietStory('Google Play', 'pay')
  const report = '/api/badge/diamond/googlePlay/verify'
  // An earlier outage of Google Play must not use up the retries.
  phone.isShopLost = true
  await comeBack()
  await pass(10 * MINUTE)
  phone.isShopLost = false
  await comeBack()

  for (let attempt = 0; attempt < 2; attempt++) sandbox.trouble.refuse(report, 500)
  await buy()
  expect(boughtBy(0)).toBe(0)
  await buy(1)
  expect([boughtBy(0), paid.size]).toEqual([1, 1])

  for (let attempt = 0; attempt < 2; attempt++) sandbox.trouble.refuse(report, 500)
  await buy()
  expect([boughtBy(0), paid.size]).toEqual([1, 2])
  const said = vi.spyOn(nativeToast, 'show')
  await pass(MINUTE)
  expect(boughtBy(0)).toBe(2)
  expect(said.mock.calls).toMatchObject([[{ message: SUCCESS }]])
  phone.end()
})

test.each(SHOPS)(
  'who pays, reads that it failed and taps again at once pays no second time: %s',
  async kind => {
    const { phone, buy, pass, boughtBy, sandbox, paid } = quietStory(kind, 'cancel')
    await buy()
    vi.mocked(checkout.ask).mockResolvedValue('lost')
    const said = vi.spyOn(nativeToast, 'show')
    sandbox.trouble.latency = 2 * SECOND
    const { model, onRechargePress } = phone.page
    await onRechargePressed()
    expect([paid.size, boughtBy(0)]).toEqual([1, 0])
    void onRechargePress()
    await pass(MINUTE)
    expect([model.submitting, paid.size, boughtBy(0)]).toEqual([false, 1, 1])
    expect(said.mock.lastCall![0].message).toBe(SUCCESS)
    phone.end()

    async function onRechargePressed() {
      void onRechargePress()
      do await pass(250)
      while (model.submitting)
    }
  },
)

test('after a purchase that was credited late the next tap buys something', async () => {
  const { phone, buy, pass, comeBack, boughtBy, sandbox } = quietStory('Google Play', 'pay')
  // All verifications get lost, including the immediate retries.
  const losing = vi.spyOn(sandbox.trouble, 'takeNextRequest')
  losing.mockImplementation(path => (path === '/api/badge/diamond/googlePlay/verify' ? 'lost' : undefined))
  await buy()
  expect(boughtBy(0)).toBe(0)
  losing.mockRestore()
  await comeBack()
  expect(boughtBy(0)).toBe(1)
  void phone.page.onRechargePress()
  await pass(5 * SECOND)
  expect(boughtBy(0)).toBe(2)
  phone.end()
})

test.each(['App Store', 'App Store, newer'] as const)(
  'who paid, heard nothing and comes back after a month signs in again, and has the diamonds: %s',
  async kind => {
    const { phone, buy, pass, boughtBy, sandbox, signIn } = quietStory(kind, 'pay')
    sandbox.trouble.nextRequest('/api/payChannel/payCallBack/applePadNotify', 'lost')
    sandbox.trouble.nextRequest('/api/payChannel/apple/transaction', 'lost')
    await buy()
    phone.end()
    await pass(31 * DAY)
    // The session has expired meanwhile.
    sandbox.records.endAllSessions()
    phone.restart()
    await pass(MINUTE)
    expect(boughtBy(0)).toBe(0)
    signIn(0)
    await pass(MINUTE)
    expect(boughtBy(0)).toBe(1)
    phone.end()
  },
)

test('who comes back to buy by card sees no price that may be old', async () => {
  const { phone, pass } = quietStory('card', 'pay')
  const { model, packages } = phone.page
  await pass(5 * SECOND)
  const before = model.packagesList.length
  expect(before).toBeGreaterThan(0)
  void packages.initializeRecharge()
  expect([model.packagesList.length, model.loadingPackages.length]).toEqual([0, before])
  expect(model.showCountrySelector).toBe(true)
  await pass(5 * SECOND)
  expect(model.packagesList).toHaveLength(before)
  phone.end()
})

test('who chooses another country after a failed load can buy there', async () => {
  const { phone, pass, buy, boughtBy } = quietStory('card', 'pay')
  const { model, packages, deps, onSelectCountry } = phone.page
  await pass(5 * SECOND)
  vi.spyOn(deps.channels, 'getGlobalRechargeMode').mockRejectedValueOnce(new Error('No settings'))
  await packages.initializeRecharge()
  onSelectCountry(model.countries[1]!)
  await buy()
  expect(boughtBy(0)).toBe(1)
  phone.end()
})

test('a phone whose clock is wrong buys by card', async () => {
  const { phone, buy, boughtBy, sandbox } = quietStory('card', 'pay')
  sandbox.fetch = wrongClock(20 * MINUTE, sandbox.fetch)
  await buy()
  expect(boughtBy(0)).toBe(1)
  phone.end()
})
