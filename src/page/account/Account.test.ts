import { expect, test, vi } from 'vitest'
import type { Sandbox } from '../../../sandbox/Sandbox'
import { signedIn } from '../../../sandbox/testing/signedIn'
import { appEvents } from '../../core/AppEvents'
import { UserCenter } from '../../services/account/UserCenter'
import { ApiClient } from '../../services/requests/ApiClient'
import { Account } from './Account'
import { AccountInfoVM } from './info/AccountInfoVM'

const PATH = '/api/user/logout'

test.each<[string, (sandbox: Sandbox) => void, boolean]>([
  ['the server lets them go', () => {}, true],
  ['the server has ended the session before', ({ records }) => records.endAllSessions(), true],
  ['the answer is lost', ({ trouble }) => trouble.nextRequest(PATH, 'unanswered'), true],
  ['no request arrives', ({ trouble }) => trouble.portal(true), false],
  ['the server refuses', ({ trouble }) => trouble.refuse(PATH, 9, 'Not now'), false],
])('who presses "Log out" is signed out, or told why not: %s', async (_case, happen, isOut) => {
  const { sandbox, told } = await signedIn()
  const asked = vi.fn()
  const stop = appEvents.on('need_login', asked)
  happen(sandbox)
  await new Account().logout()
  stop()
  expect(UserCenter.isLogin()).toBe(!isOut)
  expect(told).toHaveBeenCalledTimes(isOut ? 0 : 1)
  expect(asked).not.toHaveBeenCalled()
})

test('an answer without a record leaves the account as it was', async () => {
  await signedIn({ name: 'Robin' })
  const { record } = new Account()
  await record.load()
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: {} })
  await record.load()
  expect(record.value).toMatchObject({ name: 'Robin' })
})

test('who wants to change their name before the account is there finds it in the editor', async () => {
  await signedIn({ name: 'Robin' })
  const account = new AccountInfoVM()
  await account.editName()
  expect(account.editedName).toBe('Robin')
  // Another phone may have changed it since.
  const asked = vi.spyOn(ApiClient, 'query')
  await account.changeName('Robin')
  expect(account.editedName).toBeUndefined()
  // The second time the editor opens at once.
  await account.editName()
  expect([account.editedName, asked.mock.calls]).toEqual(['Robin', []])
})
