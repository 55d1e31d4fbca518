import { expect, test, vi } from 'vitest'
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
