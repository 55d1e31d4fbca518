import { background } from '../../core/background'
import { SECOND } from '../../core/time'
import { storage } from '../../native/files/storage'

/** Tolerance for the time a response may take. Smaller differences are ignored, so that countdowns don't jump. */
const TOLERANCE = 30 * SECOND

const KEY = 'servers_clock_ahead'

let ahead = 0

/**
 * The server's time in milliseconds, for comparison with times that the server sends or checks: the phone's clock may
 * be wrong by hours. Times that only the phone stores use `Date.now()`.
 */
export const serverNow = (): number => Date.now() + ahead

/**
 * Corrects the clock from a response's Date header. A time between request and response changes nothing, because the
 * phone may have slept meanwhile.
 *
 * @param askedAt `serverNow()` when the request was sent
 */
export function syncServerTime(date: string | null, askedAt = serverNow()): void {
  const time = Date.parse(date ?? '')
  if (!(time < askedAt - TOLERANCE || time > serverNow() + TOLERANCE)) return
  ahead = time - Date.now()
  background(storage.setItem(KEY, String(ahead)), "keep the servers' time")
}

/** Restores the correction of the last run: with a wrong clock the server may refuse the first requests. */
export async function recallServerTime(): Promise<void> {
  ahead ||= Number(await storage.getItem(KEY).catch(() => null)) || 0
}
