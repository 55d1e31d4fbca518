import { when } from 'mobx'
import { appStack } from '../navigation/appStack'
import { toastError } from '../services/Toast'
import { LoadingManager } from './LoadingManager'

// biome-ignore lint/suspicious/noConfusingVoidType: who has told a failure returns nothing
type Ask<Answer> = () => Promise<Answer | undefined | void>

let latest: LoadingManager | undefined

/**
 * For what a press opens only once an answer is there. Nothing can be touched until then. Who is elsewhere all the same,
 * by a link for instance, stays there. Without an answer nothing opens; a failure is told.
 */
export async function openAfter<Answer>(ask: Ask<Answer>, open: (answer: Answer) => unknown): Promise<void> {
  // The cover may come later than a second press.
  if (latest?.isLoading()) return
  const loading = new LoadingManager()
  latest = loading
  const isStillThere = appStack.since()
  const uncover = when(() => !isStillThere(), loading.hide)
  await openIfStillThere(() => loading.covering(ask).catch(toastError).finally(uncover), open)
}

/** The same for what nobody has pressed for: nothing is covered, and a failure is the caller's. */
export async function openIfStillThere<Answer>(
  ask: Ask<Answer>,
  open: (answer: Answer) => unknown,
): Promise<void> {
  const isStillThere = appStack.since()
  const answer = await ask()
  if (answer !== undefined && isStillThere()) await open(answer)
}
