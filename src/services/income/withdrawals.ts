import { UserCenter } from '../account/UserCenter'
import { recordsSince, unlessOffline } from '../lists/recordsSince'
import { serverNow } from '../requests/serverNow'
import { type UnconfirmedOrder, UnconfirmedOrders } from '../saved/UnconfirmedOrders'
import { fetchIngotRecords, type IngotRecord, isWithdrawal } from './ingotRecords'

export interface Withdrawal extends UnconfirmedOrder {
  ingots: number
  /** Numbers of earlier withdrawals. */
  madeBefore: readonly string[]
}

export const withdrawals = new UnconfirmedOrders<Withdrawal>('unclear_withdrawals_v1')

/** Stores a withdrawal before it is sent. Rejects if the phone has no line; then nothing may be sent. */
export async function keepWithdrawal(ingots: number): Promise<Withdrawal> {
  const sentAt = serverNow()
  const before = (await unlessOffline(recordsSince(sentAt, fetchIngotRecords))) ?? []
  const madeBefore = before.flatMap(({ orderNo }) => orderNo ?? [])
  return withdrawals.keep({ owner: UserCenter.userId(), thing: 'withdrawal', sentAt, ingots, madeBefore })
}

/** Returns this user's withdrawal whose outcome they haven't been told. */
export const unconfirmedWithdrawal = async (): Promise<Withdrawal | undefined> =>
  (await withdrawals.read())[0]

/** Resolves with the record of an unclear withdrawal that has been carried out, unless its ingots were returned. */
export async function recordOfWithdrawal(order: Withdrawal): Promise<IngotRecord | undefined> {
  const { sentAt, ingots, madeBefore } = order
  const isIt = (record: IngotRecord) =>
    isWithdrawal(record) &&
    Number(record.acceptCnt) === ingots &&
    record.businessStatus !== 'FAILED_REFUNDED' &&
    !madeBefore.includes(record.orderNo ?? '')
  return (await recordsSince(sentAt, fetchIngotRecords, isIt)).find(isIt)
}
