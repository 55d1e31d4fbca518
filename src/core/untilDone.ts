import { appEvents } from './AppEvents'
import { background } from './background'

/**
 * For what a start without a network can't have: tries now, and at every return to the app until it was done.
 * @param attempt resolves with whether it was
 */
export function untilDone(attempt: () => Promise<boolean>, what: string): void {
  let isTrying = false
  const stop = appEvents.on('APP_STATE_CHANGE', state => state === 'active' && tryNow())
  const tryNow = () => {
    if (isTrying) return
    isTrying = true
    const trying = attempt().then(isDone => isDone && stop())
    background(
      trying.finally(() => {
        isTrying = false
      }),
      what,
    )
  }
  tryNow()
}
