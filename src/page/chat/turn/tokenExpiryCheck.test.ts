import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { checkChatToken } from './tokenExpiryCheck'

test.each([
  { answer: { data: { valid: true, expired: false } }, mayChat: true },
  { answer: { valid: true, expired: false }, mayChat: true },
  { answer: { data: null, valid: true, expired: true }, mayChat: false },
  { answer: { data: { valid: true } }, mayChat: false },
])('a server that answers $answer lets somebody chat: $mayChat', async ({ answer, mayChat }) => {
  vi.spyOn(UserCenter, 'authToken').mockReturnValue('token')
  vi.spyOn(ApiClient, 'doPostRequest').mockResolvedValue({ code: 0, ...answer })
  expect(await checkChatToken()).toBe(mayChat)
})

test('a late word on the session before doesn’t sign out who has signed in since', async () => {
  const isSignedOut = vi.fn()
  onTestFinished(appEvents.on('need_login', isSignedOut))
  const token = vi.spyOn(UserCenter, 'authToken').mockReturnValue('before')
  const late = Promise.withResolvers<{ code: number; data: object }>()
  vi.spyOn(ApiClient, 'doPostRequest').mockReturnValue(late.promise)
  const mayChat = checkChatToken()
  token.mockReturnValue('now')
  late.resolve({ code: 0, data: { valid: false, expired: true } })
  expect([await mayChat, isSignedOut.mock.calls]).toEqual([false, []])
})
