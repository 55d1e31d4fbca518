import { afterEach, expect, test, vi } from 'vitest'
import { Sandbox } from '../../../../sandbox/Sandbox'
import { tinyWorld } from '../../../../sandbox/testing/tinyWorld'
import { nativeToast } from '../../../native/toast'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { IdentifyVM } from './IdentifyVM'

afterEach(() => {
  UserCenter.logout()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([
  ['unanswered', 'closes', 1],
  ['lost', 'stays open', 0],
] as const)('the form of a real name whose request is %s %s', async (fate, _then, closings) => {
  for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  await ServiceManager.init()
  const person = sandbox.welcome({ isGuest: false })
  UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
  const close = vi.fn()
  const form = new IdentifyVM(close)
  form.onIdNameChange('王小明')
  form.onIdNumberChange('110101199003070018')
  sandbox.trouble.nextRequest('/api/user/userRealNameAuthentication', fate)
  await form.onSave()
  expect(close).toHaveBeenCalledTimes(closings)
  expect(told).toHaveBeenCalledTimes(1)
})
