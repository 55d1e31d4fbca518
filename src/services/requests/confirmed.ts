import { inTime } from '../../core/inTime'
import { SECOND } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { RequestFailure } from './ApiResponse'

/** Time limit for `isDone`; the screen is busy meanwhile. */
const CHECK_TIMEOUT = 5 * SECOND

/**
 * Awaits a request that reaches a state, such as "deleted", "verified" or "linked". After a failure `isDone` tells
 * whether the server has reached it anyway: the response may be lost, and the server then refuses each further attempt.
 * Resolves with undefined in that case. Otherwise, and if `isDone` fails too, rejects with the request's own error.
 */
export async function confirmed<Reply>(
  request: Promise<Reply>,
  isDone: () => Promise<boolean | undefined>,
): Promise<Reply | undefined> {
  const isSameUser = UserCenter.since()
  try {
    return await request
  } catch (error) {
    const check = async () => error instanceof RequestFailure && isSameUser() && isDone()
    const isConfirmed = await inTime(check(), CHECK_TIMEOUT, () => error as Error).catch(() => false)
    if (!isConfirmed) throw error
  }
}
