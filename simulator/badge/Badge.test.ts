import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Sandbox } from '../../sandbox/Sandbox'
import { Phone } from '../../sandbox/testing/Phone'
import { tinyWorld } from '../../sandbox/testing/tinyWorld'
import { Badge } from './Badge'
import { Surroundings } from './Surroundings'

const SERVICE = '0000B100-0000-1000-8000-00805F9B34FB'
const WRITE = '0000B101-0000-1000-8000-00805F9B34FB'
const READ = '0000B102-0000-1000-8000-00805F9B34FB'

let sandbox: Sandbox
let badge: Badge
let phone: Phone

beforeEach(() => {
  sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  const { macId } = sandbox.badges.make()
  const { address, WebSocket } = sandbox
  badge = new Badge({ macId }, { surroundings: new Surroundings(), address, WebSocket, pace: 0 })
  phone = new Phone(sandbox, { market: 'china' })
  phone.token = sandbox.records.startSession(sandbox.welcome({ isGuest: false }))
})
afterEach(() => badge.end())

const shows = (face: object) => vi.waitFor(() => expect(badge.face).toMatchObject(face))
const give = async (command: object) => {
  const link = await badge.connect(() => {})
  await link.write(SERVICE, WRITE, btoa(JSON.stringify(command)))
  link.close()
}
/** Reads the `BleDeviceInfo` over Bluetooth. */
const report = async () => {
  const link = await badge.connect(() => {})
  const value = await link.read(SERVICE, READ)
  link.close()
  return JSON.parse(atob(value!))
}
const relay = (name: string, more: object = {}) =>
  phone.ask(`/api/dcc/dcc/device/${name}`, {
    serialNumber: `TLV${badge.id.replaceAll(':', '').slice(-6)}`,
    ...more,
  })

test('a badge from its box takes a Wi-Fi, an owner and a role, and the role says hello', async () => {
  badge.press()
  await shows({ kind: 'waiting' })
  await give({ ssid: 'Lamplighter', pwd: 'sunlight' })
  await shows({ kind: 'refused', why: 'password' })
  expect(await report()).toMatchObject({ wifi: 'password' })
  await give({ ssid: 'Lamplighter', pwd: 'moonlight' })
  await shows({ kind: 'code' })
  expect(await report()).toMatchObject({ wifi: 'joined' })

  const { toySn } = sandbox.badges.make(badge.id)
  const bound = (name: string) => phone.ask(`/api/user/userToyDevice/${name}`, { toySn }, { sealed: true })
  expect((await bound('asyncBind')).data).toEqual({ bindStatus: 'BINDING' })
  await shows({ kind: 'bound' })
  expect((await bound('queryBindResult')).data).toEqual({ bindStatus: 'BOUND' })

  const list = await phone.ask('/api/user/userToyDevice/queryList', {}, { sealed: true })
  const { userToyId } = list.data.dataList[0]
  await phone.ask('/api/user/userToyDevice/activate', { userToyId, activateRoleId: 101 }, { sealed: true })
  await shows({ kind: 'role', name: 'Lantern' })
  await vi.waitFor(() => expect(badge.words).toBe('Hello, I am the little lantern. How was your day?'))
})

test('its servers send it to other networks; a Wi-Fi that refuses it is left for the one before', async () => {
  const wifis = [{ ssid: 'Lamplighter', password: 'moonlight' }]
  const { macId } = sandbox.badges.make()
  sandbox.badges.make(macId).owner = sandbox.records.session(phone.token)!.id
  const { address, WebSocket } = sandbox
  const life = { surroundings: new Surroundings(), address, WebSocket, pace: 0 }
  badge = new Badge({ macId, isOn: true, wifis, network: wifis[0] }, life)
  await shows({ kind: 'code' })
  const change = async (name: string, more?: object) => {
    await relay('switchNet')
    await relay(name, more)
    return vi.waitFor(async () => {
      const { switchStatus } = (await relay('getSwitchNet')).data
      expect(switchStatus).not.toBe(0)
      const { connectionStatus, connectionName } = (await relay('queryNetConnectionInfo')).data
      return [switchStatus, connectionStatus, connectionName]
    })
  }
  expect(await change('openWifi', { ssid: 'Harbour office', password: 'no' })).toEqual([
    2,
    'WIFI',
    'Lamplighter',
  ])
  expect(await change('closeWifi')).toEqual([1, '4G', ''])
  expect(await change('openWifi', { ssid: 'Cafe Pinhão', password: '' })).toEqual([1, 'WIFI', 'Cafe Pinhão'])
  expect((await relay('netInfo')).data.ssids).toEqual(['Cafe Pinhão', 'Lamplighter'])
})

test('it changes hands: nobody else can take it, and the next owner finds nothing of the last one', async () => {
  const { toySn, userToyId } = sandbox.badges.make(badge.id)
  const ask = (who: Phone, name: string, params: object) =>
    who.ask(`/api/user/userToyDevice/${name}`, params, { sealed: true })
  badge.press()
  await shows({ kind: 'waiting' })
  await give({ ssid: 'Lamplighter', pwd: 'moonlight' })
  await shows({ kind: 'code' })
  await ask(phone, 'asyncBind', { toySn })
  await shows({ kind: 'bound' })
  await relay('saveWifi', { ssid: 'Lamplighter', password: 'moonlight' })
  const { aiToken } = (await relay('queryDeviceBaseInfo')).data

  const stranger = new Phone(sandbox, { market: 'china' })
  const other = sandbox.welcome({ isGuest: false })
  stranger.token = sandbox.records.startSession(other)
  expect(await ask(stranger, 'unbind', { userToyId })).toMatchObject({ code: 404 })
  expect(await ask(stranger, 'update', { userToyId, name: 'Mine' })).toMatchObject({ code: 404 })
  expect((await ask(stranger, 'asyncBind', { toySn })).data).toEqual({ bindStatus: 'BIND_FAIL' })

  badge.press()
  await ask(phone, 'unbind', { userToyId })
  badge.press()
  await shows({ kind: 'code' })
  await ask(stranger, 'asyncBind', { toySn })
  await shows({ kind: 'bound' })
  phone = stranger
  expect((await relay('getWifiRecord', { ssid: 'Lamplighter' })).data.password).toBe('')
  expect((await relay('queryDeviceBaseInfo')).data.aiToken).not.toBe(aiToken)

  // An account that was deleted releases its badge.
  other.leavesAt = Date.now()
  badge.press()
  badge.press()
  await shows({ kind: 'code' })
})

test('out of reach it is neither found nor heard', async () => {
  badge.press()
  await shows({ kind: 'waiting' })
  badge.trouble = 'loses the link in a transfer'
  await expect(give({ ssid: 'Lamplighter', pwd: '' })).rejects.toThrow('was disconnected')
  expect(badge.announced).toEqual([])
  await expect(badge.connect(() => {})).rejects.toThrow('can’t be reached')
  badge.carry(false)
  expect(badge.announced).toEqual([SERVICE])
})
