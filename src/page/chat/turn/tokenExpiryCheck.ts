import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { fieldsOf } from '../../../services/requests/ApiResponse'
import { toastError } from '../../../services/Toast'

interface TokenState {
  valid?: boolean
  expired?: boolean
}

const asked = new Map<string, Promise<TokenState>>()
/** The last token that the server has called valid. */
let validToken = ''

function ask(token: string) {
  const answer =
    asked.get(token) ??
    ApiClient.query<TokenState>('/api/app/badge/checkTokenExpired', { token })
      .then(fieldsOf)
      .finally(() => asked.delete(token))
  asked.set(token, answer)
  return answer
}

/** Whether the current session may chat. Signs out if it has expired; a guest may always chat. */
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

/** Whether a message may be sent now. If the session forbids it, the user is told why. */
export async function checkChatToken(): Promise<boolean> {
  try {
    return await TokenExpiryCheck()
  } catch (error) {
    toastError(error)
    return false
  }
}

/**
 * Like `checkChatToken` for the microphone, which must open at once: a token that was valid before is checked in the
 * background. Rejects if the check fails.
 */
export async function mayTalk(): Promise<boolean> {
  const isKnown = UserCenter.authToken() === validToken
  const answer = TokenExpiryCheck()
  if (!isKnown) return answer
  background(answer, 'check the session')
  return true
}
