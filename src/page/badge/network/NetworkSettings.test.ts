import { when } from 'mobx'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import type { Sandbox } from '../../../../sandbox/Sandbox'
import { phoneLine } from '../../../../sandbox/testing/phoneLine'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { TraceEventBridge } from '../../../analytics/TraceEventBridge'
import { appEvents } from '../../../core/AppEvents'
import { addLogSink } from '../../../core/log'
import { network } from '../../../native/network'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { PermissionManager } from '../../../services/PermissionManager'
import { NetworkInput } from './NetworkInput'
import { NetworkSettings } from './NetworkSettings'

const HOME = { ssid: 'Lamplighter', password: 'moonlight' }
const GONE = { ssid: 'Grandmother', password: 'apple pie' }

const system = vi.hoisted(() => ({ isAndroid: false }))
vi.mock('../../../native/platform', async load =>
  Object.assign(system, { ...(await load<object>()), isAndroid: false }),
)
afterEach(() => {
  system.isAndroid = false
})

/** Opens the settings of a bound badge in a Wi-Fi; `name` opens the page on which a network is entered. */
async function openPages(props: Partial<Screens['NetworkSettingPage']> = {}) {
  const world = await openDevices()
  const { badge, device } = world.badge({ network: HOME, wifis: [HOME, GONE] }, true)
  await world.soon(() => expect(badge.face.kind).toBe('bound'))
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => {})
  const page = new NetworkSettings({ toySn: device.toySn, macId: device.macId, ...props })
  const end = page.start()
  onTestFinished(end)
  await world.soon(() => expect(page.known.ssids).toHaveLength(2))
  const close = vi.fn()
  const name = (ssid: string, hasPsd = false) => {
    page.openInput(ssid, hasPsd)
    const input = new NetworkInput(opened.mock.lastCall![1] as Screens['NetworkInputPage'], close)
    input.start()
    return input
  }
  return { ...world, badge, device, opened, page, end, name, close }
}

test('the page of a badge in a Wi-Fi appears with all networks of the badge', async () => {
  const { badge, soon } = await openDevices()
  const { device } = badge({ network: HOME, wifis: [HOME, GONE] }, true)
  await soon(() => expect(device.thing).toHaveProperty('report'))
  const page = new NetworkSettings({ toySn: device.toySn, isInWifi: true })
  onTestFinished(page.start())
  const atFirst = when(() => !page.record.isPending).then(() => page.myWifiList)
  await soon(() => expect(page.isWifiMode).toBe(true))
  expect(await atFirst).toEqual(['Grandmother'])
})

test('the badge’s networks are listed, one is forgotten, and another one joined', async () => {
  const { page, soon, name, close, words } = await openPages()
  expect(page).toMatchObject({ isWifiMode: true, connectionName: 'Lamplighter', myWifiList: ['Grandmother'] })
  page.showDeleteModal('Grandmother')
  await page.onPressDelete()
  expect([page.myWifiList, words()]).toEqual([[], ['Removed network successfully']])

  const input = name('')
  input.checkConnect()
  expect(input.isShowLoadingModal).toBe(false)
  input.onNameChange(' Harbour office ')
  input.onPsdChange('seven tides')
  input.checkConnect()
  expect(input.isShowLoadingModal).toBe(true)
  await soon(() => expect(close).toHaveBeenCalledTimes(1))
  expect(words().at(-1)).toBe('Network connection successful')
  expect(page).toMatchObject({ connectionName: 'Harbour office', isShowLoadingModal: false })
})

test('after a wrong password the badge is back where it was, and another try is open', async () => {
  const { page, soon, name, close, words } = await openPages()
  const input = name('Harbour office')
  input.onPsdChange('seven tigers')
  input.checkConnect()
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  expect(words()).toEqual(['The network connection is abnormal. Please reconnect'])
  expect(page.connectionName).toBe('Lamplighter')
  // Pasted with a blank at its end.
  input.onPsdChange('seven tides ')
  input.checkConnect()
  await soon(() => expect(close).toHaveBeenCalledTimes(1))
})

test('the answer about a wrong password doesn’t count for the corrected one', async () => {
  const { page, soon, sandbox, asked, words } = await openPages()
  const [first, second] = [vi.fn(), vi.fn()]
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/getSwitchNet', 'slow')
  page.onPressConnect('Harbour office', 'wrong', first)
  await soon(() => expect(asked.at(-1)?.path).toContain('getSwitchNet'))
  // The answer to the old poll arrives before the new command is sent.
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/switchNet', 'slow')
  page.onPressConnect('Harbour office', 'seven tides', second)
  await soon(() => expect(second).toHaveBeenCalledTimes(1))
  expect([second.mock.lastCall![0], first.mock.calls, words()]).toEqual([true, [], []])
})

test('the network that a badge has after some seconds is shown, though a server is behind', async () => {
  const { page, soon, sandbox, device } = await openPages()
  await vi.advanceTimersByTimeAsync(5000)
  sandbox.trouble.habits = ['behind']
  sandbox.records.changing()
  Object.assign(device.thing!, { report: { network: 'WIFI', ssid: 'Grandmother' } })
  sandbox.records.changed()
  appEvents.emit('NETWORK_CONNECT', 'password')
  await soon(() => expect(page.connectionName).toBe('Grandmother'))
})

test('a badge is sent to 4G even if the page closes right after the confirmation', async () => {
  const { page, end, soon, device } = await openPages()
  page.onAlertConfirm()
  end()
  await soon(() => expect(device.thing).toMatchObject({ report: { network: '4G' } }))
})

test.each<[string, string, (sandbox: Sandbox) => void]>([
  ['is refused', 'Not now', ({ trouble }) => trouble.refuse('/api/dcc/dcc/device/openWifi', 500, 'Not now')],
  ['never left the phone', 'Request failed. Please try again later', () => phoneLine().lose()],
])('a command that %s ends the wait at once', async (_case, reason, fail) => {
  const { sandbox, soon, name, words } = await openPages()
  const input = name('Harbour office')
  fail(sandbox)
  input.checkConnect()
  const before = Date.now()
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  expect(Date.now() - before).toBeLessThan(2000)
  expect(words().at(-1)).toBe(reason)
})

test('a badge that gets a command whose response is lost is waited for', async () => {
  const { sandbox, soon, name, close, words, page } = await openPages()
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/openWifi', 'unanswered')
  const input = name('Harbour office')
  input.onPsdChange('seven tides')
  input.checkConnect()
  await soon(() => expect(close).toHaveBeenCalledTimes(1))
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/closeWifi', 'garbled')
  page.onAlertConfirm()
  await soon(() => expect(page.isWifiMode).toBe(false))
  expect(words()).toEqual(['Network connection successful'])
})

test('a phone that always says it is offline waits, too, for a badge that has got its command', async () => {
  const { soon, name, words } = await openPages()
  vi.spyOn(network, 'watch').mockImplementation(listener => {
    listener({ isConnected: false, type: 'none' })
    return () => {}
  })
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (url: string, request: RequestInit) => {
    const response = await fetch(url, request)
    if (url.endsWith('/openWifi')) throw new TypeError('Network request failed')
    return response
  })
  const input = name('Harbour office')
  input.onPsdChange('seven tides')
  input.checkConnect()
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  expect(words()).toEqual(['Network connection successful'])
})

test.each([
  ['seven tigers', 'The network connection is abnormal. Please reconnect'],
  ['seven tides', 'Network connection successful'],
])('the result of an earlier change doesn’t count for this one: %s', async (password, outcome) => {
  const { sandbox, soon, name, words } = await openPages()
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/switchNet', 'lost')
  const input = name('Harbour office')
  input.onPsdChange(password)
  input.checkConnect()
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  expect(words().at(-1)).toBe(outcome)
})

test('the network that a badge has joined while the phone was offline is shown once the servers tell it', async () => {
  const { end, soon, device, asked, sandbox, words } = await openPages()
  end()
  const line = phoneLine()
  const page = new NetworkSettings({ toySn: device.toySn })
  onTestFinished(page.start())
  await soon(() => expect(page.connectionName).toBe('Lamplighter'))
  const joined = vi.fn()
  page.onPressConnect('Harbour office', 'seven tides', joined)
  await soon(() => expect(asked.at(-1)?.path).toContain('openWifi'))
  line.lose()
  await soon(() => expect(joined.mock.lastCall?.[0]).toBe(false))
  sandbox.trouble.busy(true)
  const before = asked.length
  line.restore()
  await soon(() => expect(asked.length).toBeGreaterThan(before))
  await soon(() => expect(page.record.isLoading).toBe(false))
  expect([page.connectionName, words()]).toEqual(['Lamplighter', [expect.anything()]])
  sandbox.trouble.busy(false)
  appEvents.emit('APP_STATE_CHANGE', 'background')
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await soon(() => expect(page.connectionName).toBe('Harbour office'))
})

test('the badge restarts with 4G, and asks before it goes back to a Wi-Fi that it knows', async () => {
  const { page, soon, name, badge, close } = await openPages()
  page.onPressNet('4G')
  expect(page).toMatchObject({ showNetworkModal: true, isWifiMode: true })
  page.onAlertConfirm()
  await soon(() => expect(page).toMatchObject({ showNetworkModal: false, isWifiMode: false }))
  page.onPressNet('WIFI')
  expect(page).toMatchObject({ isWifiMode: true, showNetworkModal: false })
  expect(badge.isOn).toBe(true)

  const input = name('Lamplighter')
  input.onPsdChange('moonlight')
  input.checkConnect()
  expect(input).toMatchObject({ showNetworkModal: true, isShowLoadingModal: false })
  input.onAlertConfirm()
  await soon(() => expect(close).toHaveBeenCalledTimes(1))
  expect(page.connectionName).toBe('Lamplighter')
})

test('a badge without a network gets its command over Bluetooth; one that stays away is searched for again', async () => {
  const callback = vi.fn()
  const { page, soon, name, badge, opened, words } = await openPages({ isBluetooth: true, callback })
  badge.press()
  await soon(() => {
    void page.reqNetworkStatus({ isAdopted: true })
    expect(page.connectionStatus).toBe('DISCONNECT')
  })
  callback.mockImplementationOnce(() => appEvents.emit('NETWORK_CONNECT', 'switchedOff'))
  callback.mockImplementationOnce(() => appEvents.emit('NETWORK_CONNECT', 'password'))
  callback.mockImplementation(() => appEvents.emit('NETWORK_CONNECT'))
  const toRoot = vi.spyOn(Router, 'runPopToRootAction').mockImplementation((_isAnimated, then) => {
    then?.()
    return undefined
  })
  const input = name('Lamplighter')
  input.onPsdChange('sunlight')
  input.checkConnect()
  // The question about Bluetooth is open: the form waits for another try.
  await soon(() => expect(callback).toHaveBeenCalledTimes(1))
  await soon(() => expect(input).toMatchObject({ obstacle: undefined, isShowLoadingModal: false }))
  input.checkConnect()
  await soon(() => expect(input).toMatchObject({ obstacle: 'password', isShowLoadingModal: false }))
  expect([words(), toRoot.mock.calls]).toEqual([[], []])
  // A screen that was opened meanwhile stays open.
  input.disappeared()
  input.onPsdChange('moonlight')
  input.checkConnect()
  await soon(() => expect(callback.mock.lastCall).toEqual([{ ssid: 'Lamplighter', pwd: 'moonlight' }]))
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  expect(toRoot).not.toHaveBeenCalled()
  input.appeared()
  input.checkConnect()
  await soon(() => expect(toRoot).toHaveBeenCalledTimes(1))
  const abnormal = 'The network connection is abnormal. Please reconnect'
  expect(words()).toEqual([abnormal, abnormal])
  expect(opened.mock.lastCall![0]).toBe('BluetoothSearchPage')
})

test('the question about 4G waits for its answer, whatever becomes of a change that was left before', async () => {
  const { page, soon } = await openPages()
  page.onPressConnect('Harbour office', 'wrong', () => {})
  page.appeared()
  page.onPressNet('4G')
  expect(page).toMatchObject({ showNetworkModal: true, isConfirmed: false })
  await soon(() => expect(page.switch.isRunning).toBe(false))
  expect(page.showNetworkModal).toBe(true)
  page.onAlertConfirm()
  await soon(() => expect(page).toMatchObject({ showNetworkModal: false, isWifiMode: false }))
})

test('Android: the question for the location comes once, though the badge’s networks can’t be loaded', async () => {
  const { end, soon, sandbox, device } = await openPages()
  end()
  system.isAndroid = true
  const back = () => {
    for (const state of ['background', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
  }
  const question = vi.spyOn(PermissionManager, 'checkLocationPermission').mockImplementation(async () => {
    back()
    return false
  })
  for (let time = 0; time < 3; time++) sandbox.trouble.refuse('/api/dcc/dcc/device/netInfo', 500)
  const page = new NetworkSettings({ toySn: device.toySn })
  onTestFinished(page.start())
  await soon(() => {
    back()
    expect(page.known.ssids).toHaveLength(2)
  })
  expect(question).toHaveBeenCalledTimes(1)
})

test('who has left the page is led nowhere', async () => {
  const { page, end, soon, asked, words } = await openPages()
  const toRoot = vi.spyOn(Router, 'runPopToRootAction')
  page.onPressConnect('Harbour office', 'wrong', () => {})
  await soon(() => expect(asked.at(-1)?.path).toContain('openWifi'))
  expect(page.isShowLoadingModal).toBe(true)
  // Runs when the user returns from the page on which the network was entered.
  page.appeared()
  expect(page.isShowLoadingModal).toBe(false)
  end()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([toRoot.mock.calls, words()]).toEqual([[], []])
})

test('a password is told to the badge’s servers and to nobody else, also when they refuse', async () => {
  const said: unknown[] = []
  const stop = addLogSink((...line) => void said.push(line))
  const events = vi.spyOn(TraceEventBridge, 'triggerTraceEvent')
  vi.spyOn(console, 'info')
  const { sandbox, soon, name, asked } = await openPages()
  const paths = ['openWifi', 'getWifiRecord'].map(member => `/api/dcc/dcc/device/${member}`)
  for (const path of paths) sandbox.trouble.refuse(path, 500)
  const input = name('Harbour office', true)
  input.onPsdChange('seven tides')
  input.checkConnect()
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  input.checkConnect()
  await soon(() => expect(input.isShowLoadingModal).toBe(false))
  stop()
  expect(JSON.stringify(asked)).toContain('seven tides')
  expect(said).not.toEqual([])
  const consoles = [vi.mocked(console.info), vi.mocked(console.warn)].map(({ mock }) => mock.calls)
  expect(JSON.stringify([said, events.mock.calls, consoles])).not.toContain('seven tides')
})
