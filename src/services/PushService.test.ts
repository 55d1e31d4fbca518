import { beforeEach, expect, test, vi } from 'vitest'
import { SECOND } from '../core/time'
import { network } from '../native/network'
import type { PushHandler } from '../native/push'
import { PushNotifications } from './PushService'

beforeEach(() => void vi.useFakeTimers())

/** A fake phone with a push vendor and a server, and a record of what they received. */
function phone({ isGlobal = false, isAndroid = false, permission = 'granted', id = 'phone-1' } = {}) {
  const seen = { sent: [] as unknown[], registered: 0, asked: 0, opened: [] as string[] }
  const state = { userId: '7', permission, refusals: 0 }
  let handler: PushHandler = () => {}
  const service = new PushNotifications({
    host: {
      register(given) {
        handler = given
        seen.registered++
      },
      onNotifyLoginChange: async () => void seen.asked++,
      tellsPermission: true,
      checkPermission: async () => state.permission,
      requestPermission: async () => state.permission,
      openSettings() {},
    },
    api: {
      async mutate(_url, params) {
        seen.sent.push([params?.user_id, params?.token])
        if (state.refusals-- > 0) throw new Error('refused')
        return { code: 0 }
      },
    },
    session: { isLogin: () => state.userId !== '', userId: () => state.userId },
    isGlobal,
    isAndroid,
    deviceId: async () => id,
  })
  service.start({
    openLink: url => seen.opened.push(url),
    openMessages: () => seen.opened.push('messages'),
  })
  return { service, seen, state, hear: (...event: Parameters<PushHandler>) => handler(...event) }
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND)

test('the newest token reaches the server, after a refusal too; the next user has nothing of it', async () => {
  const { seen, state, hear } = phone()
  await pass(0)
  state.refusals = 1
  hear('ACTION_UPDATE_TOKEN', { token: 'old' })
  await pass(0.1)
  hear('ACTION_UPDATE_TOKEN', { token: 'new' })
  await pass(10)
  expect(seen.sent).toEqual([
    ['7', 'old'],
    ['7', 'new'],
  ])
  state.refusals = 9
  hear('ACTION_UPDATE_TOKEN', { token: 'third' })
  await pass(0.1)
  state.userId = '8'
  await pass(10)
  expect(seen.sent).toHaveLength(3)
})

test('the next account on the phone gets the token that couldn’t be sent for the one before', async () => {
  const { service, seen, state, hear } = phone()
  await pass(0)
  state.refusals = 1
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(0.1)
  await service.notifyUserAccountToken(false)
  state.userId = '8'
  await service.notifyUserAccountToken(true)
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(10)
  expect(seen.sent).toEqual([
    ['7', 'T'],
    ['8', 'T'],
  ])
})

test('three attempts, then the next token has to come; who has left gets none', async () => {
  const { service, seen, state, hear } = phone()
  await pass(0)
  state.refusals = 9
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(10)
  expect(seen.sent).toHaveLength(3)
  await service.notifyUserAccountToken(false)
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(10)
  expect(seen.sent).toHaveLength(3)
})

test('a token that couldn’t be sent offline follows once the phone is online, and only once', async () => {
  const watched = vi.spyOn(network, 'watch')
  const { seen, state, hear } = phone()
  await pass(0)
  const reconnect = async () => {
    for (const isConnected of [false, true])
      for (const [tell] of watched.mock.calls) tell({ isConnected, type: 'wifi' })
    await pass(10)
  }
  state.refusals = 3
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(10)
  const { asked } = seen
  await reconnect()
  expect(seen.asked).toBe(asked + 1)
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(10)
  await reconnect()
  expect(seen).toMatchObject({ asked: asked + 1, sent: { length: 4 } })
})

test('a phone without an id sends nothing', async () => {
  const { seen, hear } = phone({ id: '' })
  await pass(0)
  hear('ACTION_UPDATE_TOKEN', { token: 'T' })
  await pass(10)
  expect(seen.sent).toEqual([])
})

test('abroad the vendor hears of us once notifications are allowed, and is asked again while it has no token', async () => {
  const { service, seen, state, hear } = phone({ isGlobal: true, permission: 'denied' })
  await pass(1)
  expect(seen).toMatchObject({ registered: 0, asked: 0 })
  state.permission = 'granted'
  await service.notifyUserAccountToken(true)
  await service.notifyUserAccountToken(true)
  expect(seen).toMatchObject({ registered: 1, asked: 2 })
  for (let time = 0; time < 5; time++) {
    hear('ACTION_UPDATE_TOKEN', { token: '' })
    await pass(4)
  }
  expect(seen.asked).toBe(5)
})

const link = { jump_url: 'app://x' }
test.each([
  ['iOS', false, { action: 'clicked', ...link }, ['app://x']],
  ['iOS, only shown', false, { action: 'shown', ...link }, []],
  ['Android', true, { action: 'clicked', extra: JSON.stringify(link) }, ['app://x']],
  [
    'Android, wrapped twice',
    true,
    { action: 'clicked', extra: JSON.stringify({ JMessageExtra: JSON.stringify({ n_extras: link }) }) },
    ['app://x'],
  ],
  ['Android, damaged', true, { action: 'clicked', extra: '{', nim: 1 }, []],
  ['iOS, a message', false, { action: 'shown', nim: '1', ...link }, ['messages']],
  ['Android, a message', true, { action: 'clicked', extra: '{}', nim: 1 }, ['messages']],
  ['Android, a message only shown', true, { action: 'shown', extra: '{}', nim: 1 }, []],
  ['Android, nothing to open', true, { action: 'clicked', extra: '{"JMessageExtra":"{}"}', nim: 1 }, []],
])('a tapped notification opens what it is about: %s', async (_case, isAndroid, payload, opened) => {
  const { seen, hear } = phone({ isAndroid })
  await pass(0)
  hear('ACTION_APP_REMOTE_PUSH', payload)
  expect(seen.opened).toEqual(opened)
})

test.each([
  ['granted', { granted: true, shouldPromptSettings: false }],
  ['denied', { granted: false, shouldPromptSettings: false }],
  ['never_ask_again', { granted: false, shouldPromptSettings: true }],
])('Android answers "%s"', async (permission, result) => {
  const { service } = phone({ isAndroid: true, permission })
  expect(await service.requestPushPermissionDetailed()).toMatchObject(result)
})
