import type { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { DAY, HOUR, MINUTE } from '../../core/time'
import { type ApiResponse, isRefusal } from '../requests/ApiResponse'

/** What the server made of a purchase that was reported to it. "RETRY" stands for no answer, too. */
export type ReportOutcome = 'DELIVERED' | 'REJECTED' | 'RETRY'

/**
 * What the server replies to a report. Nothing when there is no answer, or a refusal: that speaks of the request, not of
 * the purchase, which is reported again. A session that has ended doesn't even count as a try: the next login reports it
 * anew.
 */
export const replyTo = (report: Promise<ApiResponse>): Promise<ApiResponse | 'signedOut' | undefined> =>
  report.catch(error => (isRefusal(error, 401) ? 'signedOut' : undefined))

/** Until when a purchase is reported; after that only support can help. One without an answer is reported once more. */
export const LONGEST_RETRY = 30 * DAY

/** The older a purchase, the seldomer it is reported. */
const RETRY_BACKOFF = [
  { withinAge: HOUR, minInterval: MINUTE },
  { withinAge: DAY, minInterval: HOUR },
  { withinAge: Number.POSITIVE_INFINITY, minInterval: DAY },
]

/** Whether it is time for another report, by the first and the last one that came to nothing. */
export function isReportDue(
  lastAttemptAt: number | undefined,
  firstAt = lastAttemptAt,
  now = Date.now(),
): boolean {
  // A time to come is one of a clock that was wrong.
  if (!lastAttemptAt || lastAttemptAt > now) return true
  const age = now - (firstAt ?? lastAttemptAt)
  const { minInterval } = RETRY_BACKOFF.find(({ withinAge }) => withinAge > age)!
  return now - lastAttemptAt >= minInterval
}

/** For what is tried again later: a failure is logged, and stops nothing. */
export async function quietly(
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

const IN_A_ROW = 5

/** Looks again a minute later while a report is missing, five times in a row at most. */
export class RetryTimer {
  readonly #run: () => void
  readonly #scope = new Scope()
  readonly #failed = new Set<string>()
  #isArmed = false
  #count = 0

  constructor(run: () => void) {
    this.#run = run
  }

  /** The first failure of a purchase begins a new row: an older one may wait for days. */
  fail(purchase: string) {
    if (!this.#failed.has(purchase)) this.#count = 0
    this.#failed.add(purchase)
    this.#arm()
  }

  #arm() {
    if (this.#isArmed || this.#count >= IN_A_ROW) return
    this.#isArmed = true
    this.#count++
    this.#scope.after(MINUTE, () => {
      this.#isArmed = false
      this.#run()
    })
  }

  /** After a look at everything. Without anything left to report the next failure begins a new row. */
  goOn(isWaiting: boolean) {
    if (isWaiting) this.#arm()
    else this.#count = 0
  }

  end = this.#scope.end
}
