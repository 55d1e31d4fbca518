import { expect, onTestFinished, test, vi } from 'vitest'
import { prices } from '../../../sandbox/prices'
import { Sandbox } from '../../../sandbox/Sandbox'
import { dice } from '../../../sandbox/testing/dice'
import { passInSteps } from '../../../sandbox/testing/passInSteps'
import { type Kind, ShopPhone } from '../../../sandbox/testing/ShopPhone'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { checkout } from '../../../simulator/phone/checkout'
import { setAway } from '../../../simulator/react-native/AppState'
import { appEvents } from '../../core/AppEvents'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import * as Toast from '../../services/Toast'
import { formatPrice } from './priceTexts'

const pass = (milliseconds: number) => passInSteps(milliseconds, 250)

async function openPage(kind: Kind, onOpen = () => {}) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  vi.spyOn(checkout, 'ask').mockResolvedValue('pay')
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  const phone = new ShopPhone(kind, sandbox, dice(1))
  phone.isReliable = true
  const user = sandbox.welcome({ isGuest: false, certified: { name: 'Mika', idNumber: '1' } })
  phone.signIn(user)
  phone.restart()
  onTestFinished(() => phone.end())
  const { page } = phone
  onOpen()
  await pass(5 * SECOND)
  return { page, user }
}

test.each(['App Store', 'App Store, newer', 'App Store in China'] as const)(
  'who buys while the packages load again doesn’t pay the same for fewer diamonds than they have read: %s',
  async kind => {
    const { page, user } = await openPage(kind)
    const { china, global } = prices.packages
    const smallest = (kind === 'App Store in China' ? china : global)[0] as unknown as number[]
    const read = smallest[1]!
    expect(page.model.selectedPackage?.diamondCount).toBe(read)
    onTestFinished(() => {
      smallest[1] = read
    })
    smallest[1] = read - 20
    page.reappeared()
    void page.onRechargePress()
    await pass(10 * SECOND)
    expect(user.recharges?.filter(({ paidBy }) => paidBy) ?? []).toEqual([])
  },
)

test.each(['App Store', 'Google Play'] as const)(
  'who comes back to the app doesn’t read the server’s price, which is in dollars, for a moment: %s',
  async kind => {
    const { page } = await openPage(kind)
    const price = () => formatPrice(page.model, page.model.selectedPackage)
    const before = price()
    expect(before).toBe('$0.99')
    appEvents.emit('APP_STATE_CHANGE', 'background')
    await pass(5 * SECOND)
    // What the screen shows when it comes into view again.
    expect(price()).not.toMatch(/^USD/)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await pass(SECOND)
    expect(price()).toBe(before)
  },
)

test('who leaves the app while the page loads for the first time doesn’t find the price in dollars either', async () => {
  onTestFinished(() => setAway(false))
  const { page } = await openPage('App Store', () => {
    setAway(true)
    appEvents.emit('APP_STATE_CHANGE', 'background')
  })
  const price = () => formatPrice(page.model, page.model.selectedPackage)
  expect([page.model.isLoaded, price()]).toEqual([true, ''])
  setAway(false)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await pass(SECOND)
  expect(price()).toBe('$0.99')
})

test('who presses while the packages can’t be loaded again isn’t told that a price has changed', async () => {
  const { page } = await openPage('App Store')
  const told = vi.spyOn(Toast, 'toast')
  vi.spyOn(page.deps.api, 'query').mockRejectedValue(new Error('No connection'))
  page.reappeared()
  void page.onRechargePress()
  await pass(10 * SECOND)
  expect(page.model.loadFailed).toBe(true)
  expect(told).not.toHaveBeenCalledWith(t('myDiamond.toast.the_price_or_diamond_amount'))
})
