import { expect, onTestFinished, test, vi } from 'vitest'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { appEvents } from '../../../core/AppEvents'
import { MINUTE } from '../../../core/time'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { DeviceListVM } from '../devices/DeviceListVM'
import { BadgeRename } from './BadgeRename'
import { BadgeSettings, formatMBToDisplay } from './BadgeSettings'

async function openSettings() {
  const world = await openDevices()
  const { badge, device } = world.badge({ network: '4G' }, true)
  await world.soon(() => expect(badge.face.kind).toBe('bound'))
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => {})
  const close = vi.fn()
  const page = new BadgeSettings({ toySn: device.toySn, close })
  onTestFinished(page.start())
  await world.soon(() => expect(page.networkStatusText).toBe('4G'))
  await world.soon(() => expect(page.badge.userToyName).toBe('Shelf'))
  return { ...world, badge, device, opened, close, page }
}

test('the network leads to its page while the badge is online, and to a search once it is not', async () => {
  const { page, badge, device, soon, opened } = await openSettings()
  const { toySn, macId } = device
  await page.onPressNetwork()
  badge.press()
  await soon(() => expect(page.networkStatusText).toBe('Wireless LAN is disconnected'))
  await page.onPressNetwork()
  expect(opened.mock.calls).toEqual([
    ['NetworkSettingPage', { toySn, macId, isInWifi: false }],
    ['BluetoothSearchPage', { toySn, macId }],
  ])
})

test('a badge that can only be searched for is known by its address, however slow the line is', async () => {
  const { soon, badge, device, sandbox } = await openSettings()
  const opened = vi.mocked(Router.gotoPage)
  badge.press()
  const page = new BadgeSettings({ toySn: device.toySn, close() {} })
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/queryDeviceBaseInfo', 'slow')
  onTestFinished(page.start())
  await soon(() => expect(page.networkStatusText).toBe('Wireless LAN is disconnected'))
  expect(page.record.isPending).toBe(true)
  void page.onPressNetwork()
  const { toySn, macId } = device
  await soon(() => expect(opened.mock.calls).toEqual([['BluetoothSearchPage', { toySn, macId }]]))
})

test('the screen’s rest is chosen among the server’s options, and shown in its words', async () => {
  const { page, soon, asked } = await openSettings()
  await page.offer('powerOff')
  const choice = page.offered!.options.find(({ title }) => title === '30 min')!
  await page.handleSettingItemPress(choice)
  await soon(() => expect(page.badge.autoScreenOffShutdownDesc).toBe('30 min'))
  await page.offer('powerOff')
  expect(asked.filter(({ path }) => path.endsWith('getBizConfig'))).toHaveLength(1)
})

test('a badge isn’t called unbound after a server error and a list without any device', async () => {
  const { page, sandbox, soon, close, words } = await openSettings()
  sandbox.trouble.refuse('/api/user/userToyDevice/unbind', 502, 'Bad gateway')
  vi.spyOn(DeviceListService, 'getDevices').mockResolvedValue([])
  await page.onUnbindDevice()
  page.alert.shown!.onConfirm!()
  await soon(() => expect(words().at(-1)).toBe('Bad gateway'))
  expect(close).not.toHaveBeenCalled()
})

test('a screen without options says so, and is asked about again', async () => {
  const { page, words } = await openSettings()
  const asked = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: [] })
  await page.offer('screenOff')
  await page.offer('screenOff')
  expect([words().at(-1), asked.mock.calls.length]).toEqual(['No durations available', 2])
})

test('of two quick changes the newest counts; a refusal goes back to what the server has', async () => {
  const { page, sandbox, soon, device, words } = await openSettings()
  expect(page.overview.value).toBe(true)
  void page.onToggleScheduleOverview(false)
  await soon(() => expect(device.showsSchedule).toBe(false))
  sandbox.trouble.refuse('/api/dcc/updateScheduleOverview', 500, 'Busy')
  void page.onToggleScheduleOverview(true)
  expect(page.overview.value).toBe(true)
  await soon(() => expect(words()).toEqual(['Busy']))
  expect(page.overview.value).toBe(false)
})

test('a badge that is given away asks first, forgets its role, and is left', async () => {
  const { page, badge, device, soon, close } = await openSettings()
  const unbound = vi.fn()
  onTestFinished(appEvents.on('EVENT_TOLVI_UNBIND', unbound))
  await page.onUnbindDevice()
  expect(device.isBound).toBe(true)
  page.alert.onAlertConfirm()
  await soon(() => expect([close, unbound].map(({ mock }) => mock.calls.length)).toEqual([1, 1]))
  await soon(() => expect(badge.face.kind).toBe('code'))
})

test('who unbinds a badge comes back to a list without it', async () => {
  const { page, sandbox, soon, close } = await openSettings()
  const { list, start } = new DeviceListVM()
  onTestFinished(start())
  await soon(() => expect(list.rows).toHaveLength(1))
  close.mockImplementation(() => expect.soft(list.rows).toEqual([]))
  sandbox.trouble.latency = 200
  await page.onUnbindDevice()
  page.alert.onAlertConfirm()
  await soon(() => expect(close).toHaveBeenCalled())
})

test.each<[string, (page: BadgeSettings) => unknown]>([
  [
    'the user returns to the app',
    () => {
      appEvents.emit('APP_STATE_CHANGE', 'background')
      vi.advanceTimersByTime(MINUTE)
      appEvents.emit('APP_STATE_CHANGE', 'active')
    },
  ],
  ['a switch is refused', page => page.onToggleScheduleOverview(false)],
  ['a duration is refused', page => page.handleSettingItemPress({ title: '30 s', code: '30' })],
  [
    'the SD card can’t be formatted',
    page => {
      page.onFormatSdCard()
      page.alert.onAlertConfirm()
    },
  ],
])(
  'settings of a badge that another phone has unbound end, and lists load again: %s',
  async (_case, notice) => {
    const { page, device, soon } = await openSettings()
    await page.offer('screenOff')
    const unbound = vi.fn()
    onTestFinished(appEvents.on('EVENT_TOLVI_UNBIND', unbound))
    Object.assign(device, { owner: undefined, isBound: false })
    void notice(page)
    await soon(() => expect(page.badge.isUnbound).toBe(true))
    expect(unbound).toHaveBeenCalledOnce()
  },
)

test('a computer shows the schedule, or not, as its owner wishes', async () => {
  const { sandbox, person, soon } = await openDevices()
  const { toySn } = sandbox.badges.signIn(person, 'pc:1')
  const page = new BadgeSettings({ toySn, close() {} })
  onTestFinished(page.start())
  await soon(() => expect(page.badge.serialNumber).toBe(toySn))
  await page.onToggleScheduleOverview(false)
  expect(sandbox.records.devices.find(device => device.toySn === toySn)?.showsSchedule).toBe(false)
})

test('a name is saved without blanks around it, and everybody hears of it', async () => {
  const { device, page, sandbox, soon } = await openSettings()
  const close = vi.fn()
  const rename = new BadgeRename({ userToyId: device.userToyId, userToyName: 'Shelf', close })
  for (const name of ['Shelf', '   ', 'eleven char']) {
    rename.onChangeName(name)
    expect([name, rename.canSave]).toEqual([name, false])
  }
  rename.onChangeName(' On my bag ')
  sandbox.trouble.refuse('/api/user/userToyDevice/update', 400)
  await rename.onSave()
  expect(close).not.toHaveBeenCalled()
  await rename.onSave()
  expect(close).toHaveBeenCalledTimes(1)
  await soon(() => expect(page.badge.userToyName).toBe('On my bag'))
})

test.each([
  [30528, '29.8G'],
  [1024, '1.0G'],
  [512.4, '512MB'],
  [undefined, ''],
  ['', ''],
  ['much', ''],
])('%s megabytes read "%s"', (megabytes, words) => expect(formatMBToDisplay(megabytes)).toBe(words))
