import { UserCenter } from '../account/UserCenter'

/**
 * Adds `last` to a function that asks the server about a role: its last answer for this user and role. Screens begin with
 * it, since rows that come with the answer would push others away from under a finger.
 */
export function remembered<More extends unknown[], Answer>(
  ask: (roleId: string, ...more: More) => Promise<Answer>,
) {
  const answers = new Map<string, Answer>()
  const keyOf = (roleId: string) => `${UserCenter.userId()}_${roleId}`
  const asking = async (roleId: string, ...more: More) => {
    const key = keyOf(roleId)
    const answer = await ask(roleId, ...more)
    answers.set(key, answer)
    return answer
  }
  return Object.assign(asking, { last: (roleId: string) => answers.get(keyOf(roleId)) })
}
