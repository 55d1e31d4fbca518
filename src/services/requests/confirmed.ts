import { UserCenter } from '../account/UserCenter'
import { RequestFailure } from './ApiResponse'
import { lookUp } from './lookUp'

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
    const isConfirmed = await lookUp(error, check).catch(() => false)
    if (!isConfirmed) throw error
  }
}
