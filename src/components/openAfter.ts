import { when } from 'mobx'
import { Scope } from '../core/Scope'
import { appStack } from '../navigation/appStack'
import { LoadingManager } from '../services/LoadingManager'
import { toastError } from '../services/Toast'

// biome-ignore lint/suspicious/noConfusingVoidType: a callback that has reported its failure returns nothing
type Ask<Answer> = () => Promise<Answer | undefined | void>

/** The last press. Ends when its response arrives or the user leaves the screen. */
let latest: Scope | undefined

/**
 * Opens something after a press once `ask` has answered; touches are blocked meanwhile. Opens nothing if the user has
 * left the screen by then (by a link, for instance), or without an answer. A failure is shown as a toast.
 */
export async function openAfter<Answer>(ask: Ask<Answer>, open: (answer: Answer) => unknown): Promise<void> {
  // Ignores a second press, which may come before the loading overlay covers the screen.
  if (latest && !latest.isEnded) return
  const waiting = new Scope()
  latest = waiting
  const isStillThere = appStack.since()
  waiting.own(when(() => !isStillThere(), waiting.end))
  const loading = new LoadingManager()
  waiting.own(loading.hide)
  // Delayed by a tick: with a cached answer the overlay would only flash.
  waiting.after(0, () => loading.show())
  const answer = await ask()
    .catch(error => toastError(error))
    .finally(waiting.end)
  if (answer !== undefined && isStillThere()) await open(answer)
}

/**
 * Like `openAfter`, without overlay and toast: for checks that no press has started, or whose caller shows both. Opens
 * over a dialog or menu, too, because the check isn't repeated when that closes.
 */
export async function openIfStillThere<Answer>(
  ask: Ask<Answer>,
  open: (answer: Answer) => unknown,
): Promise<void> {
  const isStillThere = appStack.sinceOnScreen()
  const answer = await ask()
  if (answer !== undefined && isStillThere()) await open(answer)
}
