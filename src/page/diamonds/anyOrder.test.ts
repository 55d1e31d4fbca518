import { configure } from 'mobx'
import { expect, test, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { dice, MORNING, stories } from '../../../sandbox/testing/dice'
import { KINDS, ShopPhone } from '../../../sandbox/testing/ShopPhone'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { wrongClock } from '../../../sandbox/testing/wrongClock'
import { type CheckoutAnswer, checkout } from '../../../simulator/phone/checkout'
import { appEvents } from '../../core/AppEvents'
import { Scope } from '../../core/Scope'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time'
import { Wallet } from '../../services/diamonds/Wallet'

configure({ enforceActions: 'always' })

/** What happens on a phone on which somebody buys diamonds. */
const EVENTS: Record<string, (phone: ShopPhone, story: Story) => unknown> = {
  'a package is bought': buy,
  'another one is bought': buy,
  'a third one is bought': buy,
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
  'a parent agrees': phone => phone.approve(),
  'prices change': (_phone, { sandbox, roll }) => {
    sandbox.recharges.discount = roll([0, 10, 20])
  },
  'time passes': (_phone, { pass, roll }) => pass(roll([MINUTE, 11 * MINUTE, HOUR])),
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

/** Two phones, two accounts, and the shops. */
class Story {
  readonly sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  readonly roll: ReturnType<typeof dice>
  readonly people = [1, 2].map(() =>
    this.sandbox.welcome({ isGuest: false, certified: { name: 'Mika', idNumber: '1' } }),
  )
  readonly phones: ShopPhone[]
  /** Payments that the shops took, with the order as far as they know it. */
  readonly paid = new Map<string, string | undefined>()

  constructor(number: number) {
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'],
      now: MORNING,
    })
    for (const level of ['info', 'warn', 'error'] as const)
      vi.spyOn(console, level).mockImplementation(() => {})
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
    const { ask, payment, isRefused, order } = JSON.parse(String(request.body))
    if (ask === 'sell') this.paid.set((await reply.clone().json()).transactionId, order)
    if (ask === 'pay' && !isRefused) this.paid.set(payment, payment)
    return reply
  }

  pass = async (milliseconds: number) => {
    const step = Math.max(250, milliseconds / 20)
    for (let passed = 0; passed <= milliseconds; passed += step) {
      await vi.advanceTimersByTimeAsync(step)
      for (let turn = 0; turn < 4; turn++) await new Promise(resolve => setImmediate(resolve))
    }
  }

  /** Everybody comes back once more on every phone, over a good network. */
  async settle() {
    for (const phone of this.phones) phone.isReliable = true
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
    vi.useRealTimers()

    const credited = people.flatMap(({ recharges = [] }) => recharges).filter(({ paidBy }) => paidBy)
    expect(credited.length, told.join(', ')).toBe(paid.size)
    for (const [payment, order] of paid)
      expect(
        credited.filter(({ paidBy, secret }) => paidBy === payment || order?.includes(secret)),
        told.join(', '),
      ).toHaveLength(1)
    for (const { recharges = [], movements = [] } of people) {
      const bought = movements.filter(({ remark }) => remark.en === 'Diamond recharge')
      const orders = recharges.filter(({ paidBy }) => paidBy)
      expect(bought.map(({ diamonds }) => diamonds).sort()).toEqual(
        orders.map(({ diamonds }) => diamonds).sort(),
      )
    }
  },
)

test.each(['Google Play', 'App Store', 'App Store, newer'] as const)(
  'who stays on the diamond page sees what a parent agrees to later: %s',
  async kind => {
    const { sandbox, roll, people, pass, phones } = new Story(1)
    for (const other of phones) other.end()
    vi.mocked(checkout.ask).mockResolvedValue('later')
    const phone = new ShopPhone(kind, sandbox, roll)
    phone.isReliable = true
    phone.signIn(people[0]!)
    phone.restart()
    const { model, onSelectPackage, onRechargePress } = phone.page
    await pass(SECOND)
    const before = Wallet.diamonds
    onSelectPackage(model.packagesList[0]!)
    void onRechargePress()
    await pass(5 * SECOND)
    expect(Wallet.diamonds).toBe(before)
    await phone.approve()
    // The older App Store tells the app only when somebody comes back to it.
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await pass(5 * SECOND)
    expect(Wallet.diamonds).toBeGreaterThan(before)
    phone.end()
    vi.useRealTimers()
  },
)

test('a phone whose clock is wrong buys by card', async () => {
  const { sandbox, roll, people, pass, phones, paid } = new Story(1)
  for (const other of phones) other.end()
  vi.mocked(checkout.ask).mockResolvedValue('pay')
  sandbox.fetch = wrongClock(20 * MINUTE, sandbox.fetch)
  const phone = new ShopPhone('card', sandbox, roll)
  phone.isReliable = true
  phone.signIn(people[0]!)
  phone.restart()
  await buy(phone, { roll, pass })
  await pass(5 * SECOND)
  expect(paid.size).toBe(1)
  phone.end()
  vi.useRealTimers()
})
