import { UserCenter } from '../account/UserCenter'
import { CLOCK_TOLERANCE, recordsSince, unlessOffline } from '../lists/recordsSince'
import { Refusal } from '../requests/ApiResponse'
import { serverNow } from '../requests/serverNow'
import { isAwaited, type UnconfirmedOrder, UnconfirmedOrders } from '../saved/UnconfirmedOrders'
import { utcInstant } from '../values/DateUtil'
import { type DiamondRecord, fetchDiamondRecords } from './diamondRecords'

/** An order for diamonds. */
export interface PaidOrder extends UnconfirmedOrder {
  price: number
  /** A hash, because user text isn't stored. */
  wish: string
  /**
   * How many records around that time had the same price before the order was sent. Undefined if they couldn't be
   * loaded.
   */
  timesBefore?: number
}

export const paidOrders = new UnconfirmedOrders<PaidOrder>('unclear_orders_v1')

/** Counts the records with the order's price around its time. Rejects if they can't be loaded. */
async function timesPaid({ price, sentAt }: Pick<PaidOrder, 'price' | 'sentAt'>, awaitedUntil = Infinity) {
  const isLike = ({ type, diamondCnt, acceptTime }: DiamondRecord) =>
    type !== 1 && Number(diamondCnt) === price && !(utcInstant(acceptTime) > awaitedUntil + CLOCK_TOLERANCE)
  return (await recordsSince(sentAt, fetchDiamondRecords)).filter(isLike).length
}

/** Creates an order to keep before sending it. Rejects if the phone has no line; then nothing may be sent. */
export async function newOrder(
  thing: string,
  price: number,
  wish: string,
): Promise<Omit<PaidOrder, 'awaitedUntil'>> {
  const order = { owner: UserCenter.userId(), thing, price, wish, sentAt: serverNow() }
  return { ...order, timesBefore: await unlessOffline(timesPaid(order)) }
}

/**
 * Returns the orders without a response that matter to the next one: those for the same thing, and those at the same
 * price, since the records tell orders apart only by their price.
 */
export async function earlierOrders(things: readonly string[], price: number): Promise<PaidOrder[]> {
  // The tolerance counts twice: the clocks may differ for the stored order and for the new one. Later records aren't
  // taken for the stored order. Free orders aren't in the records.
  const costsAsMuch = (order: PaidOrder) =>
    price > 0 && order.price === price && order.awaitedUntil + 2 * CLOCK_TOLERANCE > serverNow()
  return (await paidOrders.read()).filter(order => things.includes(order.thing) || costsAsMuch(order))
}

/** Resolves with undefined if the records can't tell. */
async function isInRecords(order: PaidOrder): Promise<boolean | undefined> {
  const times = await timesPaid(order, order.awaitedUntil)
  if (times <= (order.timesBefore ?? 0)) return false
  return order.timesBefore === undefined ? undefined : true
}

const unlessRefused = <Answer>(answer: Promise<Answer>): Promise<Answer | undefined> =>
  answer.catch(error => {
    if (error instanceof Refusal) return undefined
    throw error
  })

/**
 * Tells what became of an order without a response. "pending": it may still go through. "unknown": it no longer can, and
 * nothing tells whether it has. Rejects if the server doesn't answer; then the order stays unclear.
 *
 * @param wasDelivered asks the server for the thing itself. If it resolves with undefined, the diamond records decide.
 */
export async function outcomeOf(
  order: PaidOrder,
  wasDelivered: () => Promise<boolean | undefined>,
): Promise<'delivered' | 'failed' | 'pending' | 'unknown'> {
  // Judged before the questions: the order may go through while they are answered.
  const mayStillCome = isAwaited(order)
  const hasCome = (await unlessRefused(wasDelivered())) ?? (await unlessRefused(isInRecords(order)))
  if (hasCome) return 'delivered'
  if (mayStillCome) return 'pending'
  return hasCome === undefined ? 'unknown' : 'failed'
}
