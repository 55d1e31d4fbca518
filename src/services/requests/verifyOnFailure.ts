import { UserCenter } from '../account/UserCenter'
import { NoAnswer, RequestFailure } from './ApiResponse'
import { checkOutcome } from './checkOutcome'

/** States whose request got no response, each with its user. */
const inDoubt = new Set<string>()

/**
 * Awaits a request that reaches a state, such as "deleted", "verified" or "linked". After a failure `isDone` tells
 * whether the server has reached it anyway: the response may be lost, and the server then refuses each further attempt.
 * Resolves with undefined in that case. Otherwise, and if `isDone` fails too, rejects with the request's own error.
 *
 * @param state names a state that the user may have had before, such as this phone number. Then a refusal is final,
 *   unless an earlier request for the same state got no response.
 */
export async function verifyOnFailure<Reply>(
  request: Promise<Reply>,
  isDone: () => Promise<boolean | undefined>,
  state = '',
): Promise<Reply | undefined> {
  const isSameUser = UserCenter.sameUserCheck()
  const wish = `${UserCenter.userId()} ${state}`
  let reply: Reply | undefined
  try {
    reply = await request
  } catch (error) {
    if (state && error instanceof NoAnswer) inDoubt.add(wish)
    const mayBeDone = error instanceof RequestFailure && (!state || inDoubt.has(wish))
    const check = async () => mayBeDone && isSameUser() && isDone()
    const isConfirmed = await checkOutcome(error, check).catch(() => false)
    if (!isConfirmed) throw error
  }
  inDoubt.delete(wish)
  return reply
}
