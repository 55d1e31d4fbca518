import { background } from '../core/background'
import { Scope } from '../core/Scope'
import { onReconnect } from './onReconnect'

/**
 * Retries at each return to the app, and each time the phone is back online, until `attempt` resolves with true. For
 * requests that fail when the app starts offline.
 */
export function retryUntilDone(attempt: () => Promise<boolean>, what: string): void {
  const life = new Scope()
  let isTrying = false
  const tryNow = () => {
    if (isTrying) return
    isTrying = true
    const trying = attempt().then(isDone => isDone && life.end())
    background(
      trying.finally(() => {
        isTrying = false
      }),
      what,
    )
  }
  life.own(onReconnect(tryNow))
  tryNow()
}
