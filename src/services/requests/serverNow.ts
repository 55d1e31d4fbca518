let ahead = 0

/**
 * The servers' time in milliseconds, for all that they check or say themselves: a phone's own clock may be wrong by
 * hours. What the phone stores keeps the phone's time.
 */
export const serverNow = (): number => Date.now() + ahead

/** As an answer of theirs says it, to the second. */
export function hearServerTime(date: string | null): void {
  const time = Date.parse(date ?? '')
  if (time) ahead = time - Date.now()
}
