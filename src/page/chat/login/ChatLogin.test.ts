import { runInAction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { SECOND } from '../../../core/time'
import { nativeToast } from '../../../native/toast'
import { Router } from '../../../navigation/Router'
import type { LoginResult } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import * as Toast from '../../../services/Toast'
import { stuckWords } from '../overlays/stuckWords'
import { openChat, passTime } from '../testing/openChat'

const login = (more: Partial<LoginResult> = {}): LoginResult => ({ token: 'token', userId: 12, ...more })

test.each<{ name: string; bindStatus?: string; asked?: string; polled?: string[]; toast?: string }>([
  { name: 'the server has bound it', bindStatus: 'BOUND' },
  { name: 'it is bound at once', asked: 'BOUND' },
  { name: 'the server is at it', bindStatus: 'BINDING', polled: ['BINDING', 'BOUND'] },
  { name: 'the server has failed', bindStatus: 'BIND_FAIL', toast: '设备绑定失败，请联系客户支持' },
  { name: 'it fails later', asked: 'BINDING', polled: ['BIND_FAIL'], toast: '绑定失败' },
  { name: 'nothing comes of it', bindStatus: 'BINDING', polled: [], toast: '绑定超时' },
])(
  'after a login the phone belongs to the user, and a role comes in any case: $name',
  async ({ bindStatus, asked, polled = [], toast }) => {
    const { chat, server } = await openChat()
    const told = vi.spyOn(Toast, 'toastError')
    const bind = vi.fn(() => ({ bindStatus: asked }))
    server.answers.asyncBind = bind
    server.answers.queryBindResult = () => ({ bindStatus: polled.shift() })
    server.answers.authDeviceLoginEncrypt = () => ({
      toySn: 'VAPP1',
      macId: 'mac-1',
      bound: true,
      userId: 12,
      userToyId: '9',
    })
    const done = chat.login.onLoginSuccess(login({ bindStatus }), { toySn: 'VAPP1' })
    expect(await chat.login.onLoginSuccess(login({ bindStatus }), { toySn: 'VAPP1' })).toBe(false)
    await passTime(25_000)
    expect(await done).toBe(!toast)
    expect(bind).toHaveBeenCalledTimes(asked ? 1 : 0)
    expect(told.mock.calls.map(([error]) => (error as Error).message)).toEqual(toast ? [toast] : [])
    expect(chat.model.isLoggedIn).toBe(true)
    expect(server.asked('activate')).toHaveLength(1)
  },
)

test('a user who talks to a role before the login is through goes on talking', async () => {
  const home = await openChat()
  const { chat, server } = home
  const device = server.answers.authDeviceLoginEncrypt!
  server.answers.authDeviceLoginEncrypt = params => ({ ...(device(params) as object), userId: 12 })
  server.answers.queryBindResult = () => ({ bindStatus: 'BOUND' })
  void chat.login.onLoginSuccess(login({ bindStatus: 'BINDING' }), { toySn: 'VAPP1' })
  await passTime(500)
  server.say({ type: 'iot', commands: [{ method: 'Bind' }] })
  await passTime(500)
  await home.say('hello')
  await passTime(2000)
  expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })
  expect(server.asked('activate')).toHaveLength(1)
})

test('words go to nobody until the phone is theirs, though the line breaks right after the sign-in', async () => {
  const home = await openChat()
  const { chat, server } = home
  server.isBinding = true
  server.answers.queryBindResult = () => ({ bindStatus: server.isBinding ? 'BINDING' : 'BOUND' })
  void chat.login.onLoginSuccess(login({ bindStatus: 'BINDING' }), { toySn: 'VAPP1' })
  await passTime(500)
  server.drop()
  await passTime(8 * SECOND)
  await home.say('my secret')
  expect(chat.model.currentRoleId).toBe('')
  expect(server.sent('device_text')).toEqual([])
  server.isBinding = false
  await passTime(4 * SECOND)
  await home.say('my secret')
  expect(server.sent('device_text')).toHaveLength(1)
})

test('a phone whose binding has failed is bound anew, and meanwhile says why nobody can be talked to', async () => {
  const { chat, server } = await openChat()
  server.isBinding = true
  let bindStatus = 'BIND_FAIL'
  server.answers.queryBindResult = () => ({ bindStatus: 'BIND_FAIL' })
  server.answers.asyncBind = () => {
    server.isBinding = bindStatus !== 'BOUND'
    return { bindStatus }
  }
  void chat.login.onLoginSuccess(login({ bindStatus: 'BIND_FAIL' }), { toySn: 'VAPP1' })
  await passTime(SECOND)
  await chat.roles.switching.onRoleSelected(server.roles[1]!)
  await passTime(20 * SECOND)
  expect([stuckWords(chat.scene), server.asked('activate')]).toEqual([expect.any(String), []])
  bindStatus = 'BOUND'
  await passTime(30 * SECOND)
  expect([stuckWords(chat.scene), chat.model.currentRoleId]).toEqual([undefined, 7])
})

test('who has no role when the phone becomes theirs gets one, and a later sign-in isn’t called stuck', async () => {
  const { chat, server } = await openChat()
  server.isBinding = true
  server.answers.queryBindResult = () => ({ bindStatus: 'BIND_FAIL' })
  const signIn = (token: string) =>
    void chat.login.onLoginSuccess(login({ bindStatus: 'BIND_FAIL', token }), { toySn: 'VAPP1' })
  signIn('first')
  await passTime(SECOND)
  server.say({ type: 'ready_new', sceneUserId: 12, roleInfo: {} })
  await passTime(30 * SECOND)
  expect(stuckWords(chat.scene)).toBeTruthy()
  UserCenter.logout()
  await passTime(SECOND)
  signIn('second')
  expect(stuckWords(chat.scene)).toBeUndefined()
  await passTime(SECOND)
  server.say({ type: 'ready_new', sceneUserId: 12, roleInfo: {} })
  await passTime(30 * SECOND)
  server.isBinding = false
  await passTime(20 * SECOND)
  expect(chat.model.currentRoleId).toBe(7)
})

test('who starts the app while the phone is still being bound gets a role once it is theirs', async () => {
  const home = await openChat()
  home.server.isBinding = true
  UserCenter.didLogin({ userId: 12 }, 'token')
  await home.startAgain()
  await passTime(20 * SECOND)
  expect(home.chat.model.currentRoleId).toBe('')
  home.server.isBinding = false
  await passTime(5 * SECOND)
  expect(home.chat.model.currentRoleId).toBe(7)
})

test('a server that doesn’t say whose the phone is can name the role, too', async () => {
  const home = await openChat()
  home.server.answers.authDeviceLoginEncrypt = () => ({ toySn: 'VAPP1', macId: 'mac-1', userToyId: '9' })
  UserCenter.didLogin({ userId: 12 }, 'token')
  await home.startAgain()
  home.server.say({ type: 'ready_new', roleInfo: { activateRoleId: 8 } })
  await passTime()
  expect(home.chat.model.currentRoleId).toBe(8)
})

test('a role comes, though the server says that the phone is bound before it knows the new owner', async () => {
  const { chat, server } = await openChat()
  const guests = { toySn: 'VAPP1', macId: 'mac-1', bound: true, userId: 5, userToyId: '9' }
  const known = Promise.withResolvers<unknown>()
  const answers: unknown[] = [guests]
  server.answers.authDeviceLoginEncrypt = () => answers.shift() ?? known.promise
  server.answers.queryBindResult = () => ({ bindStatus: 'BOUND' })
  void chat.login.onLoginSuccess(login({ bindStatus: 'BINDING' }), { toySn: 'VAPP1' })
  await passTime(1900)
  server.say({ type: 'iot', commands: [{ method: 'Bind' }] })
  await passTime(200)
  known.resolve({ ...guests, userId: 12 })
  await passTime(1000)
  expect(chat.model.currentRoleId).toBe(7)
})

/**
 * `enter` signs in a new customer, and returns what the gift page calls with the chosen role. `skip` closes the page
 * without a choice.
 */
async function openShop() {
  const { chat, server, say } = await openChat()
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => undefined as never)
  const enter = async (userId: number) => {
    void chat.login.onLoginSuccess(login({ userId, token: `of ${userId}`, newCustomer: true }))
    await passTime()
    const [, props] = opened.mock.lastCall ?? []
    return (roleId: number) => (props as { onComplete?(roleId: number): void })?.onComplete?.(roleId)
  }
  const skip = () => (opened.mock.lastCall![1] as { onSkip?(): void }).onSkip?.()
  return { chat, server, enter, skip, say }
}

test('a new customer chooses a role first; choosing it as somebody else does nothing', async () => {
  const { server, enter } = await openShop()
  const activated: unknown[] = []
  server.answers.activate = ({ activateRoleId }) => void activated.push(activateRoleId)
  const first = await enter(12)
  UserCenter.logout()
  await passTime()
  const second = await enter(13)
  first(7)
  await passTime()
  expect(activated).toEqual([])
  second(8)
  await passTime()
  expect(activated).toEqual([8])
})

test('a new customer gets the role that they chose, however long the phone takes to become theirs', async () => {
  const { chat, server, enter } = await openShop()
  server.isBinding = true
  const choose = await enter(12)
  choose(8)
  await passTime(60_000)
  expect(server.asked('activate')).toEqual([])
  expect(chat.model.currentRoleId).toBe('')
  const activation = Promise.withResolvers<void>()
  server.answers.activate = () => activation.promise
  server.isBinding = false
  await passTime(15_000)
  expect(server.asked('activate')).toMatchObject([{ activateRoleId: 8 }])
  expect(chat.model.currentRoleId).toBe('')
  activation.resolve()
  await passTime()
  expect(chat.model.currentRoleId).toBe(8)
})

test.each([
  ['is refused', new Refusal({ code: 2999, message: 'Not today.' })],
  ['fails on the server', new NoAnswer({ code: 500, message: 'Internal error' })],
])('a customer whose new role %s gets the one from before', async (_case, failure) => {
  const { chat, server, enter } = await openShop()
  const choose = await enter(12)
  server.activate(7)
  await passTime(3000)
  const activate = server.answers.activate!
  server.answers.activate = params => {
    if (params.activateRoleId === 8) throw failure
    return activate(params)
  }
  choose(8)
  await passTime(10_000)
  expect(chat.model.currentRoleId).toBe(7)
})

test('a new customer who loses the line after choosing a role gets this role, without a word at each try', async () => {
  const { chat, server, enter } = await openShop()
  const choose = await enter(12)
  const told = vi.spyOn(nativeToast, 'show')
  server.travel = () => Promise.reject(new NoAnswer())
  choose(8)
  await passTime(20 * SECOND)
  server.travel = undefined
  await passTime(2 * SECOND)
  expect(chat.model.currentRoleId).toBe(8)
  expect(told).not.toHaveBeenCalled()
})

test('a new customer who talks to another role meanwhile goes on talking to it', async () => {
  const { chat, server, enter, say } = await openShop()
  const choose = await enter(12)
  const activate = server.answers.activate!
  server.answers.activate = () => {
    throw new NoAnswer()
  }
  choose(8)
  server.drop()
  await passTime(3 * SECOND)
  await say('hello')
  server.answers.activate = activate
  await passTime(20 * SECOND)
  expect(chat.model.currentRoleId).toBe(7)
  expect(chat.roles.newCustomer.pendingRoleId).toBeUndefined()
})

test('a role that a new customer has chosen on another phone is not replaced by the guest’s', async () => {
  const { server, enter, skip } = await openShop()
  await enter(12)
  server.ready(7)
  await passTime()
  const device = server.answers.authDeviceLoginEncrypt!
  server.answers.authDeviceLoginEncrypt = params => ({ ...(device(params) as object), defaultRoleId: 8 })
  skip()
  await passTime()
  expect(server.asked('activate')).toMatchObject([{ activateRoleId: 8 }])
})

test('who loses the line for a second while signing in can turn to another role', async () => {
  const { chat, server } = await openChat()
  const device = { toySn: 'VAPP1', macId: 'mac-1', bound: true, userId: 12, userToyId: '10' }
  server.answers.authDeviceLoginEncrypt = () => {
    throw new NoAnswer()
  }
  void chat.login.onLoginSuccess(login({ bindStatus: 'BOUND' }), { toySn: 'VAPP1' })
  server.activate(7)
  await passTime(SECOND)
  server.answers.authDeviceLoginEncrypt = () => device
  await passTime(10 * SECOND)
  await chat.roles.switching.onRoleSelected(chat.model.roleList[1]!)
  await passTime(SECOND)
  expect(server.asked('activate').at(-1)).toMatchObject({ activateRoleId: 8, userToyId: '10' })
})

test('a new customer who leaves before the server knows them is offered nothing', async () => {
  const { chat, server } = await openChat()
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => undefined as never)
  const late = Promise.withResolvers<unknown>()
  server.answers.getUserInfo = () => late.promise
  UserCenter.didLogin({ userId: 12 }, 'token')
  const checked = chat.login.checkNewCustomerGift()
  await passTime()
  UserCenter.logout()
  late.resolve({ newCustomer: true })
  await checked
  expect(opened).not.toHaveBeenCalled()
})

test('a new customer who has chosen before the home is free again isn’t asked once more', async () => {
  const { chat, server } = await openChat()
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => undefined as never)
  let newCustomer = true
  server.answers.getUserInfo = () => ({ newCustomer })
  runInAction(() => (chat.composer.showInputBar = true))
  UserCenter.didLogin({ userId: 12 }, 'token')
  const checked = chat.login.checkNewCustomerGift()
  await passTime()
  newCustomer = false
  runInAction(() => (chat.composer.showInputBar = false))
  await checked
  expect(opened).not.toHaveBeenCalled()
})

test('a role that is being looked for does not take the place of the one that a new customer chooses', async () => {
  const { server, enter } = await openShop()
  const activated: unknown[] = []
  server.answers.activate = ({ activateRoleId }) => void activated.push(activateRoleId)
  const choose = await enter(12)
  const late = Promise.withResolvers<unknown>()
  server.answers.indexForGuest = () => late.promise
  server.say({ type: 'iot', commands: [{ method: 'Bind' }] })
  await passTime()
  server.answers.indexForGuest = () => ({ roleList: server.roles })
  choose(8)
  await passTime()
  late.resolve({ roleList: server.roles })
  await passTime()
  expect(activated).toEqual([8])
})

test('what a customer had chosen before they left does not end the choice of the next', async () => {
  const { chat, server, enter } = await openShop()
  const late = Promise.withResolvers<void>()
  server.answers.activate = () => new Promise(() => {})
  const first = await enter(12)
  server.answers.indexForGuest = () => late.promise
  first(7)
  await passTime()
  UserCenter.logout()
  server.answers.indexForGuest = () => ({ roleList: server.roles })
  const second = await enter(13)
  second(8)
  await passTime()
  late.resolve()
  await passTime()
  expect(chat.roles.newCustomer.pendingRoleId).toBe(8)
})

test('a guest reads how many messages are left from the moment a reply begins, or is refused', async () => {
  const { chat, server, ...home } = await openChat()
  let left = 1
  server.answers.indexForGuest = () => ({ remainDialogCount: left, remainDialogCountText: `${left} left` })
  await home.say('hello')
  server.say({ type: 'tts', state: 'start' })
  await passTime()
  expect(chat.trial.remainDialogCountText).toBe('1 left')
  left = 0
  const parameters = { data: JSON.stringify({ data: '钻石余额不足' }) }
  server.say({ type: 'iot', commands: [{ method: 'DeviceToast', parameters }] })
  await passTime()
  expect(chat.trial.isOver).toBe(true)
})
