import { background } from '../../core/background'
import { SECOND } from '../../core/time'
import { storage } from '../../native/files/storage'

/** An answer may have been on its way for so long: smaller differences say nothing, and countdowns don't hop. */
const DOUBT = 30 * SECOND

const KEY = 'servers_clock_ahead'

let ahead = 0

/**
 * The servers' time in milliseconds, for all that they check or say themselves: a phone's own clock may be wrong by
 * hours. What the phone stores keeps the phone's time.
 */
export const serverNow = (): number => Date.now() + ahead

/**
 * As an answer of theirs says it. The phone may have slept since: a time between the question and now is no news.
 *
 * @param askedAt by `serverNow`
 */
export function hearServerTime(date: string | null, askedAt = serverNow()): void {
  const time = Date.parse(date ?? '')
  if (!(time < askedAt - DOUBT || time > serverNow() + DOUBT)) return
  ahead = time - Date.now()
  background(storage.setItem(KEY, String(ahead)), "keep the servers' time")
}

/** As the last run of the app knew it: the servers may refuse the first requests of a phone whose clock is wrong. */
export async function recallServerTime(): Promise<void> {
  ahead ||= Number(await storage.getItem(KEY).catch(() => null)) || 0
}
