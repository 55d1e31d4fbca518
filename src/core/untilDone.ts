import { appEvents } from './AppEvents'
import { background } from './background'

/**
 * Retries at each return to the app until `attempt` resolves with true. For requests that fail when the app
 * starts offline.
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
