import { afterEach, expect, test, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { appEvents } from '../../core/AppEvents'
import { nativeToast } from '../../native/toast'
import { UserCenter } from '../../services/account/UserCenter'
import { ServiceManager } from '../../services/requests/ServiceManager'
import { Account } from './Account'
import { AccountInfoVM } from './info/AccountInfoVM'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const PATH = '/api/user/logout'

test.each<[string, (sandbox: Sandbox) => void, boolean]>([
  ['the server lets them go', () => {}, true],
  ['the server has ended the session before', ({ records }) => records.endAllSessions(), true],
  ['the answer is lost', ({ trouble }) => trouble.nextRequest(PATH, 'unanswered'), true],
  ['no request arrives', ({ trouble }) => trouble.portal(true), false],
  ['the server refuses', ({ trouble }) => trouble.refuse(PATH, 9, 'Not now'), false],
])('who presses "Log out" is signed out, or told why not: %s', async (_case, happen, isOut) => {
  for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  await ServiceManager.init()
  const person = sandbox.welcome({ isGuest: false })
  UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
  const asked = vi.fn()
  const stop = appEvents.on('need_login', asked)
  happen(sandbox)
  await new Account().logout()
  stop()
  expect(UserCenter.isLogin()).toBe(!isOut)
  expect(told).toHaveBeenCalledTimes(isOut ? 0 : 1)
  expect(asked).not.toHaveBeenCalled()
})

test('who wants to change their name before the account is there finds it in the editor', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {})
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  await ServiceManager.init()
  const person = sandbox.welcome({ isGuest: false, name: 'Robin' })
  UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
  const account = new AccountInfoVM()
  await account.editName()
  expect(account.editedName).toBe('Robin')
  UserCenter.logout()
})
