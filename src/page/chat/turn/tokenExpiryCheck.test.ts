import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { checkChatToken } from './tokenExpiryCheck'

test.each([
  { answer: { data: { valid: true, expired: false } }, mayChat: true },
  { answer: { valid: true, expired: false }, mayChat: true },
  { answer: { data: null, valid: true, expired: true }, mayChat: false, asksToSignIn: true },
  { answer: { data: { valid: true } }, mayChat: false },
  // Somebody else has signed in since the question.
  { answer: { valid: false, expired: true }, newer: 'token 2', mayChat: false },
])(
  'a server that answers $answer lets somebody chat: $mayChat',
  async ({ answer, newer = 'token', mayChat, asksToSignIn = false }) => {
    const asked = vi.fn()
    onTestFinished(appEvents.on('need_login', asked))
    vi.spyOn(UserCenter, 'authToken').mockReturnValue(newer).mockReturnValueOnce('token')
    vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, ...answer })
    expect([await checkChatToken(), asked.mock.calls.length > 0]).toEqual([mayChat, asksToSignIn])
  },
)
