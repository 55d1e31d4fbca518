import { MINUTE } from '../../core/time'
import { NoAnswer } from '../requests/ApiResponse'
import { utcInstant } from '../values/DateUtil'
import { PAGE_SIZE } from './PagedList'

/** Tolerance for times in the records: the server's clock is known only to half a minute. */
export const CLOCK_TOLERANCE = MINUTE

/**
 * Loads the records since `time`, and those without a time, newest first. Rejects if they can't be loaded.
 *
 * @param isLast ends the search at the page with this record
 */
export async function recordsSince<Entry extends { acceptTime?: string }>(
  time: number,
  ask: (page: number) => Promise<Entry[]>,
  isLast: (record: Entry) => boolean = () => false,
): Promise<Entry[]> {
  const from = time - CLOCK_TOLERANCE
  const found: Entry[] = []
  for (let page = 1; ; page++) {
    const records = await ask(page)
    found.push(...records.filter(({ acceptTime }) => !(utcInstant(acceptTime) < from)))
    const isOlder = !(utcInstant(records.findLast(({ acceptTime }) => acceptTime)?.acceptTime) >= from)
    if (isOlder || records.length < PAGE_SIZE || found.some(isLast)) return found
  }
}

/**
 * For records that are read before an order: resolves with undefined if only they are in trouble, so that people can
 * order. Rejects if the phone has no line; then nothing may be sent.
 */
export const unlessOffline = <Found>(records: Promise<Found>): Promise<Found | undefined> =>
  records.catch(error => {
    if (error instanceof NoAnswer && error.loss) throw error
    return undefined
  })
