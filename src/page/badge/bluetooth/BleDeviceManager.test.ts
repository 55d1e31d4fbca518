import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Badge } from '../../../../simulator/badge/Badge'
import { surroundings } from '../../../../simulator/badge/Surroundings'
import { bluetooth } from '../../../../simulator/phone/switches'
import { TraceEventBridge } from '../../../analytics/TraceEventBridge'
import { appEvents } from '../../../core/AppEvents'
import { GlobalMessageModal } from '../../../modals/GlobalMessageModal'
import type { BluetoothDevice } from '../../../native/bluetooth'
import type { BleDeviceInfo } from './BleConstants'
import { BleDeviceManager } from './BleDeviceManager'

const NOWHERE = { surroundings, address: 'http://nowhere.invalid', WebSocket: class {} as never, pace: 0 }

let badges: Badge[]
let manager: BleDeviceManager
let found: BluetoothDevice[]
let connected: [string, BleDeviceInfo][]
let told: string[]

const badge = (macId: string, pace = 0) => {
  const made = new Badge({ macId, isOn: true }, { ...NOWHERE, pace })
  badges.push(made)
  return made
}

beforeEach(() => {
  for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  vi.useFakeTimers()
  badges = []
  found = []
  connected = []
  told = []
  manager = new BleDeviceManager({
    onBleStateChanged: missing => void told.push(missing ?? 'on'),
    onDeviceFound(devices) {
      found = devices
    },
    onDeviceConnected: (device, info) => void connected.push([device.id, info]),
    onWifiSettingDone: outcome => void told.push(outcome ?? 'taken'),
    onError: failure => void told.push(failure),
  })
})
afterEach(() => {
  manager.release()
  for (const one of badges) one.end()
  bluetooth.turn(true)
})

const A = 'A4:CF:12:7C:31:04'
const B = 'A4:CF:12:7C:02:AF'
const pass = (milliseconds = 10) => vi.advanceTimersByTimeAsync(milliseconds)

async function find() {
  manager.startScaning()
  await pass()
}

test('two badges are found, and the chosen one takes a network; its name and password are told to nobody else', async () => {
  const events = vi.spyOn(TraceEventBridge, 'triggerTraceEvent')
  const [first] = [badge(A), badge(B)]
  await find()
  expect(found.map(({ name }) => name)).toEqual(['Tolvi-3104', 'Tolvi-02AF'])
  void manager.connectBle(found[0]!)
  await pass()
  expect(connected).toEqual([[A, { dev: A, net: 'WIFI' }]])
  void manager.sendWifiConfigure(found[0]!, { ssid: 'Café “9”', pwd: 'geheim ß' })
  await pass(1000)
  expect(told).toEqual(['on', 'missing'])
  expect(first.face).toEqual({ kind: 'refused', ssid: 'Café “9”', why: 'missing' })
  const all = JSON.stringify([
    events.mock.calls,
    vi.mocked(console.info).mock.calls,
    vi.mocked(console.warn).mock.calls,
  ])
  expect(all).toContain('wifi_connect_startSend')
  expect(all).not.toMatch(/Café|geheim/)
})

test('a badge that takes half a minute to join still tells how that ended', async () => {
  badge(A, 15)
  await pass(60_000)
  await find()
  void manager.connectBle(found[0]!)
  await pass(10_000)
  void manager.sendWifiConfigure(found[0]!, { ssid: 'Lighthouse', pwd: '' })
  await pass(60_000)
  expect(told).toEqual(['on', 'missing'])
})

test.each([
  ['it says nothing of itself', 'says nothing of itself', ['on', 'CONNECT_FAILURE']],
  ['it refuses the command', 'refuses a transfer', ['on', 'WIFI_SETTING_FAILURE']],
  [
    'it is carried away in the middle of it',
    'loses the link in a transfer',
    ['on', 'DISCONNECTED', 'WIFI_SETTING_FAILURE'],
  ],
] as const)('a badge fails: %s', async (_case, trouble, outcome) => {
  const bad = badge(A)
  bad.trouble = trouble
  await find()
  void manager.connectBle(found[0]!)
  await pass()
  if (connected.length) void manager.sendWifiConfigure(found[0]!, { ssid: 'Lamplighter', pwd: '' })
  await pass()
  expect(told).toEqual(outcome)
})

test('a badge that failed, or was given up for another, can be found again', async () => {
  const [first, second] = [badge(A), badge(B)]
  first.trouble = 'says nothing of itself'
  await find()
  void manager.connectBle(found[0]!)
  await pass()
  expect(first.announced).toHaveLength(1)
  void manager.connectBle(found[0]!)
  void manager.connectBle(found[1]!)
  await pass()
  expect(connected.map(([id]) => id)).toEqual([B])
  expect([first.announced.length, second.announced.length]).toEqual([1, 0])
})

test('an iPhone waits for a badge that has gone; the app gives up, and takes it when it is back', async () => {
  const gone = badge(A)
  await find()
  gone.carry(true)
  void manager.connectBle(found[0]!)
  await pass(60_000)
  expect(told).toEqual(['on', 'CONNECT_FAILURE', 'SCAN_TIMEOUT'])
  void manager.sendWifiConfigure(found[0]!, { ssid: 'Lamplighter', pwd: '' })
  await pass(60_000)
  expect(told.at(-1)).toBe('WIFI_SETTING_FAILURE')
  gone.carry(false)
  await pass()
  expect(gone.announced).toHaveLength(1)
  void manager.connectBle(found[0]!)
  await pass()
  expect(connected.map(([id]) => id)).toEqual([A])
})

test('the scan waits for Bluetooth, begins anew with it, and ends after half a minute', async () => {
  const ask = vi.spyOn(GlobalMessageModal, 'push').mockResolvedValue()
  const answered = vi.fn()
  onTestFinished(appEvents.on('NOTIFYCATION_DISMISS_MODAL', answered))
  bluetooth.turn(false)
  badge(A)
  await find()
  await pass(60_000)
  expect([found, told]).toEqual([[], ['bluetooth']])
  expect([ask.mock.calls.length, answered.mock.calls.length]).toEqual([1, 0])
  bluetooth.turn(true)
  await pass(20_000)
  expect(answered).toHaveBeenCalledTimes(1)
  bluetooth.turn(false)
  bluetooth.turn(true)
  await pass(29_000)
  expect(found).toHaveLength(1)
  expect(told).toEqual(['bluetooth', 'on', 'bluetooth', 'on'])
  await pass(1000)
  expect(told.at(-1)).toBe('SCAN_TIMEOUT')
})
