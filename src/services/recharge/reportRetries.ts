import type { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { DAY, HOUR, MINUTE } from '../../core/time'
import { type ApiResponse, isRefusal } from '../requests/ApiResponse'

/** The server's result for a reported purchase. "RETRY" also stands for a missing response. */
export type ReportOutcome = 'DELIVERED' | 'REJECTED' | 'RETRY'

/**
 * Resolves with the server's response to a report. Undefined without a response and after a refusal: a refusal concerns
 * the request, not the purchase, which is reported again. 'signedOut' doesn't count as an attempt, since the next login
 * reports the purchase.
 */
export const replyTo = (report: Promise<ApiResponse>): Promise<ApiResponse | 'signedOut' | undefined> =>
  report.catch(error => (isRefusal(error, 401) ? 'signedOut' : undefined))

/** How long a purchase is reported after the server's first answer; afterwards only support can help. */
export const LONGEST_RETRY = 30 * DAY

/** The older a purchase, the less often it is reported. */
const RETRY_BACKOFF = [
  { withinAge: HOUR, minInterval: MINUTE },
  { withinAge: DAY, minInterval: HOUR },
  { withinAge: Number.POSITIVE_INFINITY, minInterval: DAY },
]

/** Tells whether another report is due, from the times of the first and the last undelivered one. */
export function isReportDue(
  lastAttemptAt: number | undefined,
  firstAt = lastAttemptAt,
  now = Date.now(),
): boolean {
  // A time in the future comes from a clock that was wrong.
  if (!lastAttemptAt || lastAttemptAt > now) return true
  const age = now - (firstAt ?? lastAttemptAt)
  const { minInterval } = RETRY_BACKOFF.find(({ withinAge }) => withinAge > age)!
  return now - lastAttemptAt >= minInterval
}

/** Logs a failure instead of throwing it; for work that is retried later. */
export async function tryOrLog(
  log: ReturnType<typeof createLog>,
  trouble: string,
  work: () => Promise<unknown>,
): Promise<void> {
  try {
    await work()
  } catch (error) {
    log.warn(trouble, { error })
  }
}

const MAX_IN_A_ROW = 5

/** Runs `run` every minute while reports are missing, at most five times in a row. */
export class RetryTimer {
  readonly #run: () => void
  readonly #scope = new Scope()
  readonly #failed = new Set<string>()
  #isArmed = false
  #count = 0

  constructor(run: () => void) {
    this.#run = run
  }

  /** A purchase's first failure resets the count: an older purchase may stay undelivered for days. */
  fail(purchase: string) {
    if (!this.#failed.has(purchase)) this.#count = 0
    this.#failed.add(purchase)
    this.#arm()
  }

  #arm() {
    if (this.#isArmed || this.#count >= MAX_IN_A_ROW) return
    this.#isArmed = true
    this.#count++
    this.#scope.after(MINUTE, () => {
      this.#isArmed = false
      this.#run()
    })
  }

  /** Called after each full pass. Resets the count if nothing is left to report. */
  goOn(isWaiting: boolean) {
    if (isWaiting) this.#arm()
    else this.#count = 0
  }

  end = this.#scope.end
}
