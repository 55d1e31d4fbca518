import { SECOND } from '../../core/time'
import { ApiClient, type RequestParams } from '../requests/ApiClient'
import { isRefusal, NoAnswer } from '../requests/ApiResponse'
import { checkOutcome } from '../requests/checkOutcome'
import { toastError } from '../Toast'

/** Short, because an overlay blocks the screen and the request may be sent twice. */
const MAX_WAIT = 10 * SECOND

interface Ending {
  params?: RequestParams
  /** Treat a session that had already expired as success. */
  isEndEnough?: boolean
}

/**
 * Sends a request that also ends the session on the server, and resolves with whether it succeeded. A request without
 * an answer is repeated: a 401 then means that the first one took effect. Other failures show a toast.
 */
export async function endSession(path: string, { params, isEndEnough = false }: Ending): Promise<boolean> {
  let isHeard = isEndEnough
  const ask = () =>
    ApiClient.mutate<{ success?: boolean }>(path, params, {
      suppressLoginOnUnauthorized: isHeard,
      timeout: MAX_WAIT,
    })
  try {
    const { data } = await ask().catch(error => {
      if (!(error instanceof NoAnswer)) throw error
      isHeard = true
      return checkOutcome(error, ask)
    })
    return data?.success === true
  } catch (error) {
    if (isHeard && isRefusal(error, 401)) return true
    toastError(error, '未知异常，请稍后重试')
    return false
  }
}
