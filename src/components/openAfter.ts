import { when } from 'mobx'
import { Scope } from '../core/Scope'
import { appStack } from '../navigation/appStack'
import { toastError } from '../services/Toast'
import { LoadingManager } from './LoadingManager'

// biome-ignore lint/suspicious/noConfusingVoidType: who has told a failure returns nothing
type Ask<Answer> = () => Promise<Answer | undefined | void>

/** What was pressed last. It ends when its answer is there, or people are elsewhere. */
let latest: Scope | undefined

/**
 * For what a press opens only once an answer is there. Nothing can be touched until then. Who is elsewhere all the same,
 * by a link for instance, stays there. Without an answer nothing opens; a failure is told.
 */
export async function openAfter<Answer>(ask: Ask<Answer>, open: (answer: Answer) => unknown): Promise<void> {
  // The cover may come later than a second press.
  if (latest && !latest.isEnded) return
  const waiting = new Scope()
  latest = waiting
  const isStillThere = appStack.since()
  waiting.own(when(() => !isStillThere(), waiting.end))
  const loading = new LoadingManager()
  waiting.own(loading.hide)
  // Over an answer that is known already it would only flash.
  waiting.after(0, () => loading.show())
  const answer = await ask()
    .catch(error => toastError(error))
    .finally(waiting.end)
  if (answer !== undefined && isStillThere()) await open(answer)
}

/**
 * The same where nobody has pressed for it, or something else covers the screen and tells failures. It opens over a dialog
 * or a menu, too: who closes that wouldn't be asked again.
 */
export async function openIfStillThere<Answer>(
  ask: Ask<Answer>,
  open: (answer: Answer) => unknown,
): Promise<void> {
  const isStillThere = appStack.sinceOnScreen()
  const answer = await ask()
  if (answer !== undefined && isStillThere()) await open(answer)
}
