import { createLog } from '../../core/log'
import { DAY, MINUTE, SECOND } from '../../core/time'
import { storage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'
import { UserCenter } from '../account/UserCenter'
import { PAGE_SIZE } from '../lists/PagedList'
import { serverNow } from '../requests/serverNow'
import { StoredValue } from '../saved/StoredValue'
import { utcInstant } from '../values/DateUtil'
import { askForDiamondRecords } from './diamondRecords'
import { Wallet } from './Wallet'

const log = createLog('unclearOrders')

/**
 * Something was ordered for diamonds, and no answer has come. The diamond records tell what became of it: once they name
 * its price more often than before, it has come through. All times are the servers'.
 *
 * - It is sent: for 90 seconds it may come through, also if the app ends meanwhile.
 * - No answer comes (`waitLonger`): it still may, for one more minute.
 * - From then on (`isAwaited` is false) what the records say stays so.
 * - A day later it is forgotten.
 */
export interface UnclearOrder {
  owner: string
  /** What it is for. */
  thing: string
  price: number
  /** A digest: what people write isn't kept. */
  wish: string
  sentAt: number
  /** The servers may be slow to carry it out: until then it can still come through. */
  awaitedUntil: number
  /** How often the records named its price around that time before it was sent; nothing when they were silent. */
  timesBefore?: number
  /** The records name its price once more. Nothing when they name it, and nobody can tell whether that is this order. */
  hasCome?: boolean
}

/** As long as a request takes at most, and then a minute. The app may end before it hears anything. */
const AWAITED = 90 * SECOND
const AWAITED_WITHOUT_ANSWER = MINUTE
/** The servers' clock is known to half a minute. */
const DOUBT = MINUTE
/** For each page of the records: people can touch nothing meanwhile. */
const PATIENCE = 5 * SECOND
/** By then people know whether the thing is there, and the records since then would be many. */
const FORGOTTEN = DAY

/** What a full phone couldn't store: people may buy all the same, and it is known as long as the app runs. */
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

/** Kept on the phone until they are settled, for all who sign in there. */
const stored = new StoredValue<UnclearOrder[]>(place, 'unclear_orders_v1', value =>
  Array.isArray(value) ? value : [],
)

const isForSame = (one: UnclearOrder, other: UnclearOrder) =>
  one.owner === other.owner && one.thing === other.thing

const isSame = (one: UnclearOrder, other: UnclearOrder) =>
  isForSame(one, other) && one.sentAt === other.sentAt

const isForgotten = ({ sentAt }: UnclearOrder) => sentAt < serverNow() - FORGOTTEN

/** Of a thing only the newest order counts. */
export const keepOrder = (order: UnclearOrder) =>
  stored.change(orders => [...orders.filter(other => !isForSame(order, other) && !isForgotten(other)), order])

/** More is known of them. What was settled meanwhile stays so. */
const update = (...orders: UnclearOrder[]) =>
  stored.change(kept => kept.map(known => orders.find(order => isSame(order, known)) ?? known))

/** How often the records name this price around the time of the order. Fails when the servers don't say. */
async function timesGone({ price, sentAt, awaitedUntil }: UnclearOrder) {
  const [from, to] = [sentAt - DOUBT, awaitedUntil + DOUBT]
  let times = 0
  for (let page = 1; ; page++) {
    const records = await askForDiamondRecords(page, PATIENCE)
    for (const { type, diamondCnt, acceptTime } of records) {
      const at = utcInstant(acceptTime)
      // One without a time may be of any.
      if (type !== 1 && Number(diamondCnt) === price && !(at < from || at > to)) times++
    }
    const isOlder = !(utcInstant(records.findLast(({ acceptTime }) => acceptTime)?.acceptTime) >= from)
    if (isOlder || records.length < PAGE_SIZE) return times
  }
}

/** The records may be in trouble by themselves. That keeps nobody from buying as long as the servers tell the balance. */
const timesBefore = (order: UnclearOrder) =>
  timesGone(order).catch(async () => {
    await Wallet.count()
    return undefined
  })

/** An order that is about to be sent. Fails when the servers can't be reached: then it must not be sent. */
export async function newOrder(thing: string, price: number, wish: string): Promise<UnclearOrder> {
  const sentAt = serverNow()
  const order = { owner: UserCenter.userId(), thing, price, wish, sentAt, awaitedUntil: sentAt + AWAITED }
  return { ...order, timesBefore: await timesBefore(order) }
}

/** The phone has given up waiting for an answer, and the servers may not have given up the order. */
export const waitLonger = (order: UnclearOrder) =>
  update({ ...order, awaitedUntil: serverNow() + AWAITED_WITHOUT_ANSWER })

/** Whether the servers have taken its price; nothing when nobody can tell. */
export async function isInRecords(order: UnclearOrder): Promise<boolean | undefined> {
  const times = await timesGone(order)
  return order.timesBefore === undefined && times > 0 ? undefined : times > (order.timesBefore ?? 0)
}

/** It is known what became of it. A newer one of the same thing stays. */
export const settleOrder = (order: UnclearOrder) =>
  stored
    .change(orders => orders.filter(other => !isSame(order, other)))
    .catch(error => log.warn('an order stays unclear', { error }))

export const isAwaited = ({ awaitedUntil }: UnclearOrder) => awaitedUntil > serverNow()

/**
 * What this user has ordered without an answer, as far as it matters for the next order: the same thing, and what costs
 * as much and has come or still may. What doesn't matter any more is forgotten. Fails when nobody can tell.
 *
 * @param names of the thing: an older app may have had another one for it
 */
export async function ordersInTheWay(names: readonly unknown[], price: number): Promise<UnclearOrder[]> {
  const left: UnclearOrder[] = []
  for (const order of await stored.read()) {
    const isWanted = names.includes(order.thing)
    // Its time in the records and this phone's may be apart, for this order and for that one. What is free isn't in there.
    const costsAsMuch = price > 0 && order.price === price && order.awaitedUntil + 2 * DOUBT > serverNow()
    if (order.owner !== UserCenter.userId() || isForgotten(order) || !(isWanted || costsAsMuch)) continue
    const hasCome = order.hasCome || (await isInRecords(order))
    if (isWanted || hasCome !== false || isAwaited(order)) left.push({ ...order, hasCome })
    else await settleOrder(order)
  }
  // From now on it is known which of them have come.
  if (left.length) await update(...left)
  return left
}
