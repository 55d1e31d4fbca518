import { onTestFinished, vi } from 'vitest'
import { nativeToast } from '../../src/native/toast'
import { UserCenter } from '../../src/services/account/UserCenter'
import { ServiceManager } from '../../src/services/requests/ServiceManager'
import type { Person } from '../Records'
import { Sandbox } from '../Sandbox'
import { tinyWorld } from './tinyWorld'

/** Signs a user in at a new sandbox until the test ends. `told` records the toasts. */
export async function signedIn(details: Partial<Person> = {}) {
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  onTestFinished(() => UserCenter.logout())
  await ServiceManager.init()
  const person = sandbox.welcome({ isGuest: false, ...details })
  UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
  return { sandbox, person, told }
}
