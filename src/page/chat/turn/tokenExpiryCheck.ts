import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { fieldsOf } from '../../../services/requests/ApiResponse'
import { toastError } from '../../../services/Toast'
import type { ChatScreenModel } from '../ChatScreenModel'

interface TokenState {
  valid?: boolean
  expired?: boolean
}

const asked = new Map<string, Promise<TokenState>>()
/** The session that the server has called valid last. */
let validToken = ''

function ask(token: string) {
  const answer =
    asked.get(token) ??
    ApiClient.doPostRequest<TokenState>('/api/app/badge/checkTokenExpired', { token })
      .then(fieldsOf)
      .finally(() => asked.delete(token))
  asked.set(token, answer)
  return answer
}

/** Whether this session may chat. A session that is over is ended, and the home screen says so; a guest has none. */
async function TokenExpiryCheck(): Promise<boolean> {
  const token = UserCenter.authToken()
  if (!token) return true
  const state = await ask(token)
  if (UserCenter.authToken() !== token) return false
  if (state.valid && state.expired === false) {
    validToken = token
    return true
  }
  if (state.valid !== false && !state.expired) throw new Error('登录状态检查失败，请重试')
  appEvents.emit('need_login')
  return false
}

/** Whether anything may be said now; if the session forbids it, the user knows why. */
export async function checkChatToken(model: ChatScreenModel): Promise<boolean> {
  if (model.scenePreview) return false
  try {
    return await TokenExpiryCheck()
  } catch (error) {
    toastError(error)
    return false
  }
}

/**
 * The same for a microphone, which loses words until it is open: a session that was valid before is asked about while
 * people speak. Rejects when nobody knows.
 */
export async function mayTalk(model: ChatScreenModel): Promise<boolean> {
  if (model.scenePreview) return false
  const isKnown = UserCenter.authToken() === validToken
  const answer = TokenExpiryCheck()
  if (!isKnown) return answer
  background(answer, 'check the session')
  return true
}
