import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { DAY, MINUTE, SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { storage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'
import { UserCenter } from '../account/UserCenter'
import { fetchIngotRecords, type IngotRecord, isWithdrawal } from '../income/ingotRecords'
import { ingotSummary } from '../income/ingotSummary'
import { PAGE_SIZE } from '../lists/PagedList'
import { NoAnswer } from '../requests/ApiResponse'
import { serverNow } from '../requests/serverNow'
import { StoredValue } from '../saved/StoredValue'
import { utcInstant } from '../values/DateUtil'
import { type DiamondRecord, fetchDiamondRecords } from './diamondRecords'
import { Wallet } from './Wallet'

const log = createLog('unconfirmedOrders')

/**
 * An order for diamonds that got no response. The diamond records show what became of it: if they list its price more
 * often than before, the order went through. All times are the server's.
 *
 * - Sent: for 90 seconds it may go through, even if the app is killed meanwhile.
 * - No response (`waitLonger`): it may go through for one more minute.
 * - Afterwards (`isAwaited` is false) the result in the records is final.
 * - After a day it is deleted.
 */
export interface UnconfirmedOrder {
  owner: string
  /** The thing's name, see `PaidItem`. */
  thing: string
  price: number
  /** A hash, because user text isn't stored. */
  wish: string
  sentAt: number
  /** Until then a slow server may still carry out the order. */
  awaitedUntil: number
  /**
   * How many records around that time had the same price before the order was sent. Undefined if they couldn't be
   * loaded.
   */
  timesBefore?: number
  /** Before the order was sent: the user's diamonds, and what the records since then say was spent. */
  balanceBefore?: number
  spentBefore?: number
  /** For withdrawals, which aren't in the diamond records: the ingots, and the numbers of earlier orders. */
  ingots?: number
  madeBefore?: readonly string[]
  /**
   * True if the records list the order. Undefined if they list its price, but it may belong to another order, or if
   * diamonds are gone that they don't list.
   */
  hasCome?: boolean
}

/** Covers the longest request plus a minute, in case the app is killed before the response. */
const AWAITED = 90 * SECOND
const AWAITED_WITHOUT_ANSWER = MINUTE
/** Tolerance for times in the records: the server's clock is known only to half a minute. */
const CLOCK_TOLERANCE = MINUTE
/** Time-out for each page of records; the screen is blocked meanwhile. */
const PAGE_TIMEOUT = 5 * SECOND
/** After a day the user knows whether the thing arrived, and there would be many records to search. */
const MAX_AGE = DAY

/** Orders that couldn't be written, for instance on a full phone. Kept in memory, so that buying still works. */
let unsaved: string | undefined
const place = {
  getItem: async (key: StoredKey) => unsaved ?? storage.getItem(key),
  async setItem(key: StoredKey, value: string) {
    unsaved = await storage.setItem(key, value).then(
      () => undefined,
      () => value,
    )
  },
}

/** Unsettled orders of all accounts on this phone. */
const stored = new StoredValue<UnconfirmedOrder[]>(place, 'unclear_orders_v1', value =>
  Array.isArray(value) ? value : [],
)

const isForSame = (one: UnconfirmedOrder, other: UnconfirmedOrder) =>
  one.owner === other.owner && one.thing === other.thing

const isSame = (one: UnconfirmedOrder, other: UnconfirmedOrder) =>
  isForSame(one, other) && one.sentAt === other.sentAt

const isForgotten = ({ sentAt }: UnconfirmedOrder) => sentAt < serverNow() - MAX_AGE

/** Stores an order, and deletes older ones for the same thing. */
export const keepOrder = (order: UnconfirmedOrder) =>
  stored.change(orders => [...orders.filter(other => !isForSame(order, other) && !isForgotten(other)), order])

/** Overwrites stored orders; doesn't bring back one that was settled meanwhile. */
const update = (...orders: UnconfirmedOrder[]) =>
  stored.change(kept => kept.map(known => orders.find(order => isSame(order, known)) ?? known))

/**
 * Loads the records since `sentAt`, and those without a time, newest first. Rejects if they can't be loaded.
 *
 * @param isLast ends the search at the page with this record
 */
async function recordsSince<Entry extends { acceptTime?: string }>(
  sentAt: number,
  ask: (page: number) => Promise<Entry[]>,
  isLast: (record: Entry) => boolean = () => false,
): Promise<Entry[]> {
  const from = sentAt - CLOCK_TOLERANCE
  const found: Entry[] = []
  for (let page = 1; ; page++) {
    const records = await ask(page)
    found.push(...records.filter(({ acceptTime }) => !(utcInstant(acceptTime) < from)))
    const isOlder = !(utcInstant(records.findLast(({ acceptTime }) => acceptTime)?.acceptTime) >= from)
    if (isOlder || records.length < PAGE_SIZE || found.some(isLast)) return found
  }
}

/**
 * Counts the records with the order's price around its time, and adds up what was spent since then. Rejects if the
 * records can't be loaded.
 */
async function readRecords({ price, sentAt, awaitedUntil }: UnconfirmedOrder) {
  const to = awaitedUntil + CLOCK_TOLERANCE
  const records = await recordsSince(sentAt, page => fetchDiamondRecords(page, PAGE_TIMEOUT))
  const isLike = ({ type, diamondCnt, acceptTime }: DiamondRecord) =>
    type !== 1 && Number(diamondCnt) === price && !(utcInstant(acceptTime) > to)
  const spent = records.map(({ type, diamondCnt }) => (type === 1 ? -1 : 1) * (Number(diamondCnt) || 0))
  return { times: records.filter(isLike).length, spent: spent.reduce((sum, one) => sum + one, 0) }
}

async function countDiamonds() {
  await Wallet.load()
  return Wallet.balance
}

/** Creates an order to store before sending it. Rejects if the server can't be reached; then nothing may be sent. */
export async function newOrder(thing: string, price: number, wish: string): Promise<UnconfirmedOrder> {
  const sentAt = serverNow()
  const order = { owner: UserCenter.userId(), thing, price, wish, sentAt, awaitedUntil: sentAt + AWAITED }
  const records = readRecords(order)
  const balance = countDiamonds()
  // It only matters if the records are late, so they don't wait long for it.
  const counted = Promise.race([
    balance,
    records.then(
      async () => void (await new Scope().pause(SECOND)),
      () => balance,
    ),
  ])
  // As long as the server returns either, the user can buy.
  const [before, diamonds] = await Promise.allSettled([records, counted])
  if (before.status === 'rejected' && diamonds.status === 'rejected') throw diamonds.reason
  return {
    ...order,
    ...(before.status === 'fulfilled' && {
      timesBefore: before.value.times,
      spentBefore: before.value.spent,
    }),
    ...(diamonds.status === 'fulfilled' && { balanceBefore: diamonds.value }),
  }
}

const WITHDRAWAL = 'withdrawal'

/**
 * Stores a withdrawal of ingots before it is sent. It costs no diamonds, so it is in no other order's way. Rejects if
 * the server can't be reached; then nothing may be sent.
 */
export async function keepWithdrawal(ingots: number): Promise<UnconfirmedOrder> {
  // As long as the server returns the balance, the user can withdraw.
  const asked = recordsSince(serverNow(), fetchIngotRecords)
  const before = await withTimeout(asked, PAGE_TIMEOUT, () => new NoAnswer()).catch(async () => {
    await ingotSummary()
    return []
  })
  const madeBefore = before.flatMap(({ orderNo }) => orderNo ?? [])
  const sentAt = serverNow()
  const [owner, awaitedUntil] = [UserCenter.userId(), sentAt + AWAITED]
  const order = { owner, thing: WITHDRAWAL, price: 0, wish: '', sentAt, awaitedUntil, ingots, madeBefore }
  await keepOrder(order)
  return order
}

/** Resolves with the record of an unclear withdrawal that has been carried out, unless its ingots were returned. */
export async function recordOfWithdrawal(order: UnconfirmedOrder): Promise<IngotRecord | undefined> {
  const { sentAt, ingots, madeBefore = [] } = order
  const isIt = (record: IngotRecord) =>
    isWithdrawal(record) &&
    Number(record.acceptCnt) === ingots &&
    record.businessStatus !== 'FAILED_REFUNDED' &&
    !madeBefore.includes(record.orderNo ?? '')
  return (await recordsSince(sentAt, fetchIngotRecords, isIt)).find(isIt)
}

/** Returns this user's order for a thing that hasn't been settled. */
export async function unconfirmedOrder(thing: string): Promise<UnconfirmedOrder | undefined> {
  const owner = UserCenter.userId()
  const isWanted = (order: UnconfirmedOrder) => order.owner === owner && order.thing === thing
  return (await stored.read()).find(order => isWanted(order) && !isForgotten(order))
}

export const unconfirmedWithdrawal = () => unconfirmedOrder(WITHDRAWAL)

/** Called when the request timed out: the server may still carry out the order. */
export const waitLonger = (order: UnconfirmedOrder) =>
  update({ ...order, awaitedUntil: serverNow() + AWAITED_WITHOUT_ANSWER })

/** Resolves with whether the server charged for the order; undefined if it can't be determined. */
export async function isInRecords(order: UnconfirmedOrder): Promise<boolean | undefined> {
  const { timesBefore, balanceBefore, spentBefore = 0, price } = order
  const { times, spent } = await readRecords(order)
  if (times > (timesBefore ?? 0)) return timesBefore === undefined ? undefined : true
  if (!price || balanceBefore === undefined) return false
  // The records may be an hour late.
  const gone = balanceBefore - ((await countDiamonds()) ?? balanceBefore)
  return gone - (spent - spentBefore) >= price ? undefined : false
}

/**
 * Deletes an order, in the step that shows the user its outcome: who hasn't seen it presses again, and would pay twice.
 * A newer order for the same thing stays.
 */
export const settleOrder = (order: UnconfirmedOrder) =>
  stored
    .change(orders => orders.filter(other => !isSame(order, other)))
    .catch(error => log.warn('an order stays unclear', { error }))

export const isAwaited = ({ awaitedUntil }: UnconfirmedOrder) => awaitedUntil > serverNow()

/**
 * Returns this user's unclear orders that affect the next one: those for the same thing, and those at the same price
 * that went through or still may. Deletes those that no longer matter. Rejects if the records can't be loaded.
 *
 * @param names all names of the thing, including those of older app versions
 */
export async function blockingOrders(names: readonly unknown[], price: number): Promise<UnconfirmedOrder[]> {
  const left: UnconfirmedOrder[] = []
  for (const order of await stored.read()) {
    const isWanted = names.includes(order.thing)
    // The doubt counts twice: the clocks may differ for the stored order and for the new one. Free orders aren't in the
    // records.
    const costsAsMuch =
      price > 0 && order.price === price && order.awaitedUntil + 2 * CLOCK_TOLERANCE > serverNow()
    if (order.owner !== UserCenter.userId() || isForgotten(order) || !(isWanted || costsAsMuch)) continue
    const hasCome = order.hasCome || (await isInRecords(order))
    if (isWanted || hasCome !== false || isAwaited(order)) left.push({ ...order, hasCome })
    else await settleOrder(order)
  }
  // Stores which of them went through.
  if (left.length) await update(...left)
  return left
}
