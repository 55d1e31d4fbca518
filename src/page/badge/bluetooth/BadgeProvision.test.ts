import { expect, onTestFinished, test, vi } from 'vitest'
import { surroundings } from '../../../../simulator/badge/Surroundings'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { bluetooth } from '../../../../simulator/phone/switches'
import { GlobalMessageModal } from '../../../modals/GlobalMessageModal'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { BadgeProvision } from './BadgeProvision'
import { BadgeSearch } from './BadgeSearch'
import { orderWifi } from './nearbyWifi'

async function openProvision({ isOwn = false } = {}) {
  const world = await openDevices()
  const [{ badge }, { badge: other, device }] = [world.badge({}, isOwn), world.badge()]
  const close = vi.fn()
  const page = new BadgeProvision(close)
  onTestFinished(page.start())
  await world.soon(() => expect(page.around.devices).toHaveLength(2))
  return { ...world, badge, other, device, page, close }
}

test('the badge that was chosen last gets the phone’s own network, or one that is typed, and can be bound', async () => {
  const { page, badge, other, device, soon, close, words } = await openProvision()
  const [first, second] = page.around.devices
  badge.carry(true)
  page.around.join(first!)
  await vi.advanceTimersByTimeAsync(1000)
  page.around.join(second!)
  await soon(() => expect(page).toMatchObject({ stage: 'wifi', wifiLoading: false }))
  expect(page).toMatchObject({ deviceName: other.name, wifiName: 'Lamplighter', manualWifi: false })
  page.onWifiSelected(page.networks.length)
  expect(page).toMatchObject({ wifiName: '', manualWifi: true, canSubmit: false })
  page.onWifiNameChange('Harbour ')
  // Trimmed only when it is sent, or a blank between two words couldn't be typed.
  expect(page.wifiName).toBe('Harbour ')
  page.onWifiNameChange(' Harbour office ')
  page.onWifiPasswordChange('seven tides')
  page.submit()
  await soon(() => expect(page.stage).toBe('joined'))
  // A link that is lost after joining shows no error.
  page.onLost()
  await soon(() => expect([other.face.kind, badge.face.kind]).toEqual(['code', 'waiting']))
  page.bind()
  await soon(() => expect(close.mock.calls).toEqual([[{ serialNumber: device.toySn, isBind: true }]]))
  expect([other.face.kind, words()]).toEqual(['bound', []])
})

test('what keeps a badge out of its Wi-Fi is told until it is typed anew; one’s own badge needs no binding', async () => {
  const { page, soon, close, words } = await openProvision({ isOwn: true })
  page.around.join(page.around.devices[0]!)
  await soon(() => expect(page.canSubmit).toBe(true))
  const fail = async (obstacle: string) => {
    page.submit()
    expect(page.obstacle).toBeUndefined()
    await soon(() => expect(page).toMatchObject({ stage: 'wifi', obstacle }))
  }
  page.onWifiPasswordChange('sunlight')
  await fail('password')
  page.onWifiSelected(page.networks.length)
  page.onWifiNameChange('Lighthouse')
  await fail('missing')
  page.onWifiSelected(0)
  page.onWifiPasswordChange('moonlight')
  expect(page.obstacle).toBeUndefined()
  page.submit()
  await soon(() => expect(close.mock.calls).toEqual([[]]))
  expect(words()).toEqual(['Network connection successful'])
})

test.each([
  ['a new badge', false],
  ['one’s own badge', true],
])(
  '%s gets another Wi-Fi if the first leads nowhere; a blank at the end of the phone’s own belongs to its name',
  async (_case, isOwn) => {
    surroundings.networks.unshift({ ssid: 'Attic ', password: 'cobwebs' })
    onTestFinished(() => void surroundings.networks.shift())
    const { page, soon, badge, words, close } = await openProvision({ isOwn })
    page.around.join(page.around.devices[0]!)
    await soon(() => expect(page.canSubmit).toBe(true))
    page.onWifiSelected(page.networks.length)
    page.onWifiNameChange('Harbour guests')
    page.submit()
    await soon(() => expect(page).toMatchObject({ stage: 'wifi', obstacle: 'offline', isLinked: true }))
    expect([words(), close.mock.calls]).toEqual([[], []])
    page.onWifiSelected(0)
    expect(page.obstacle).toBeUndefined()
    page.onWifiPasswordChange('cobwebs')
    page.submit()
    await soon(() => expect(page.stage).toBe('joined'))
    expect([badge.face.kind, close.mock.calls.length]).toEqual(isOwn ? ['bound', 1] : ['code', 0])
  },
)

test('nobody is offered to bind their own badge because an answer was lost', async () => {
  const { sandbox, page, soon, close } = await openProvision({ isOwn: true })
  page.around.join(page.around.devices[0]!)
  await soon(() => expect(page.canSubmit).toBe(true))
  page.onWifiPasswordChange('moonlight')
  sandbox.trouble.nextRequest('/api/user/userToyDevice/queryList', 'unanswered')
  page.submit()
  await soon(() => expect(page.stage).toBe('joined'))
  expect(close.mock.calls).toEqual([[]])
})

test('with Bluetooth switched off in the form, people are asked to switch it on', async () => {
  const { page, soon, words } = await openProvision()
  page.around.join(page.around.devices[0]!)
  await soon(() => expect(page.canSubmit).toBe(true))
  bluetooth.turn(false)
  onTestFinished(() => bluetooth.turn(true))
  const asked = vi.spyOn(GlobalMessageModal, 'push').mockResolvedValue(undefined as never)
  const before = words().length
  page.submit()
  await soon(() => expect(asked).toHaveBeenCalledTimes(1))
  expect([page.stage, words().length]).toEqual(['wifi', before])
})

test('a link that is lost in the middle of a transfer brings the form back, to be sent again', async () => {
  const { page, badge, soon, close, words } = await openProvision()
  page.around.join(page.around.devices[0]!)
  await soon(() => expect(page.canSubmit).toBe(true))
  page.onWifiPasswordChange(' moon ')
  badge.trouble = 'loses the link in a transfer'
  page.submit()
  await soon(() => expect(page.stage).toBe('wifi'))
  expect(page).toMatchObject({ wifiPassword: ' moon ', isLinked: false })
  expect(words()).toEqual(['Bluetooth connection failed. Please try again'])
  badge.carry(false)
  page.submit()
  await soon(() => expect(page).toMatchObject({ obstacle: 'password', isLinked: true }))
  badge.carry(true)
  await soon(() => expect(page.isLinked).toBe(false))
  badge.carry(false)
  // The badge takes the Wi-Fi, and the link breaks before it can report the result.
  badge.trouble = 'loses the link after a transfer'
  page.submit()
  await soon(() => expect(close.mock.calls).toEqual([[]]))
  expect(words().at(-1)).toBe('Wi-Fi setup details sent')
})

test('a search goes on only with the badge that is looked for', async () => {
  const { badge, soon, words } = await openDevices()
  const [{ device: wanted }, { device: stranger }] = [badge(), badge()]
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => {})
  const page = new BadgeSearch({ toySn: wanted.toySn, macId: wanted.macId })
  onTestFinished(page.start())
  const join = (macId: string) => page.around.join(page.around.devices.find(({ id }) => id === macId)!)
  await soon(() => expect(page.around.devices).toHaveLength(2))
  join(stranger.macId)
  await soon(() => expect(words()).toEqual(['Device connection error, please try again']))
  expect(page.around.devices.map(({ id }) => id)).toEqual([wanted.macId])
  join(wanted.macId)
  await soon(() => expect(opened).toHaveBeenCalledTimes(1))
  const link = opened.mock.lastCall![1] as Screens['NetworkSettingPage']
  expect(link).toMatchObject({ toySn: wanted.toySn, macId: wanted.macId, isBluetooth: true })
  link.disconnect?.()
  expect(page.around.devices).toEqual([])
})

test.each([
  [['A', 'B', 'A', ''], 'B', ['B', 'A']],
  [['A'], '"Home"', ['Home', 'A']],
  [[], '', []],
])('networks %j with the phone in %j', (names, current, ordered) =>
  expect(orderWifi(names, current)).toEqual(ordered),
)
