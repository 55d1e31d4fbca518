import { SECOND } from '../../core/time'
import { ApiClient, type RequestOptions } from '../requests/ApiClient'
import { isRefusal, NoAnswer } from '../requests/ApiResponse'
import { toastError } from '../Toast'

/** Nothing can be touched meanwhile, and it may be asked for twice. */
const PATIENCE = 10 * SECOND

interface Ending extends Pick<RequestOptions, 'params'> {
  /** A session that has ended by itself is all that was wanted. */
  isEndEnough?: boolean
}

/**
 * For requests with which the server ends the session, too. One without an answer is sent once more: if the session is gone
 * by then, the first one was heard. Resolves with whether it was done; why not has been told.
 */
export async function endSession(path: string, { params, isEndEnough = false }: Ending): Promise<boolean> {
  let isHeard = isEndEnough
  const ask = () =>
    ApiClient.doRequest<{ success?: boolean }>(
      path,
      { method: 'POST', params, suppressLoginOnUnauthorized: isHeard },
      PATIENCE,
    )
  try {
    const { data } = await ask().catch(error => {
      if (!(error instanceof NoAnswer)) throw error
      isHeard = true
      return ask()
    })
    return data?.success === true
  } catch (error) {
    if (isHeard && isRefusal(error, 401)) return true
    toastError(error, '未知异常，请稍后重试')
    return false
  }
}
