import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { type KeyValueStorage, storage } from '../../native/files/storage'
import type { AppleIapHost, AppleTransaction } from '../../native/payments/appleIap'
import { isIOS } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import type { ApiResponse } from '../requests/ApiResponse'
import { serverNow } from '../requests/serverNow'
import { StoredValue } from '../saved/StoredValue'
import {
  isReportDue,
  LONGEST_RETRY,
  type ReportOutcome,
  RetryTimer,
  replyTo,
  tryOrLog,
} from './reportRetries'
import { appStore } from './shops'
import { tellCredited } from './tellCredited'

const log = createLog('AppleSk2Transactions')

interface Attempts {
  /** Times of the first and the last undelivered report. */
  firstReportedAt: number
  lastAttemptAt: number
  /** When the server first answered. Undefined before, since the phone's clock may be wrong until then. */
  firstAnsweredAt?: number
  orderNo?: string
  productId?: string
}

interface Answer {
  outcome: ReportOutcome
  orderNo?: string
}

interface TransactionsDeps {
  api: Pick<typeof ApiClient, 'mutate'>
  session: Pick<typeof UserCenter, 'userId'>
  storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  shop: Pick<AppleIapHost, 'supportsSk2' | 'sk2GetUnfinished' | 'sk2Finish' | 'addSk2TransactionListener'>
  /** True on iPhones outside China. */
  isEnabled: boolean
}

/** Only an explicit `result` counts as delivered. */
export function classifyTransactionResponse({ data }: ApiResponse): Answer {
  if (!isRecord(data)) return { outcome: 'RETRY' }
  const orderNo = data.orderNo ? String(data.orderNo) : undefined
  if (data.result === 'DELIVERED' || data.result === 'ALREADY_DELIVERED')
    return { outcome: 'DELIVERED', orderNo }
  return { outcome: data.result === 'REJECTED' ? 'REJECTED' : 'RETRY', orderNo }
}

/** Number of stored buyers; a phone never has more open orders. */
const MOST_BUYERS = 100

const keyOf = ({ transactionId }: AppleTransaction) => String(transactionId ?? '')

/**
 * Purchases of StoreKit 2. The App Store keeps them until they are finished, after the server's answer; the phone
 * stores only when each was reported.
 */
export class Sk2Transactions {
  readonly #deps: TransactionsDeps
  readonly #attempts: StoredValue<Record<string, Attempts>>
  /** The buyer of each order. Reports cover all purchases on the phone, whichever account is signed in. */
  readonly #buyers: StoredValue<[orderNo: string, userId: string][]>
  readonly #retry = new RetryTimer(() => void this.flush())
  readonly #life = new Scope()
  #isStarted = false
  #isListening = false
  #flushing?: Promise<void>
  /** Set by calls during a flush, which then runs once more. */
  #isWantedAgain = false
  #isForced = false
  readonly #reporting = new Map<string, Promise<Answer>>()

  constructor(deps: TransactionsDeps) {
    this.#deps = deps
    this.#attempts = new StoredValue(deps.storage, 'key_global_apple_sk2_attempts_v1', stored =>
      isRecord(stored) ? (stored as Record<string, Attempts>) : {},
    )
    this.#buyers = new StoredValue(deps.storage, 'key_global_apple_sk2_buyers_v1', stored =>
      Array.isArray(stored) ? stored : [],
    )
  }

  isAvailable = (): boolean => this.#deps.isEnabled && this.#deps.shop.supportsSk2()

  /** Reports due purchases now, at each return to the app, at each login and at each App Store update. */
  initialize = () => {
    if (this.#isStarted || !this.isAvailable()) return
    this.#isStarted = true
    this.#life.own(this.#retry.end)
    this.#life.own(appEvents.on('APP_STATE_CHANGE', state => void (state === 'active' && this.flush())))
    this.#life.own(appEvents.on('login_success', () => void this.flush()))
    void this.flush()
  }

  end = () => this.#life.end()

  /** Stores the buyer before payment. Never rejects. */
  begin = (...buyer: [orderNo: string, userId: string]) =>
    tryOrLog(log, 'buyer not kept', () =>
      this.#buyers.change(buyers => [...buyers, buyer].slice(-MOST_BUYERS)),
    )

  /** Never rejects. Simultaneous reports of one transaction share a request. */
  report = (transaction: AppleTransaction, { orderNo }: { orderNo?: string } = {}): Promise<Answer> => {
    const key = keyOf(transaction)
    if (!key || !transaction.jwsRepresentation || !this.#deps.session.userId())
      return Promise.resolve({ outcome: 'RETRY', orderNo })
    const running = this.#reporting.get(key)
    if (running) return running
    const report = this.#report(transaction, key, orderNo).finally(() => this.#reporting.delete(key))
    this.#reporting.set(key, report)
    return report
  }

  /** Reports all purchases that are due; with `force` also those that aren't. Never rejects. */
  flush = ({ force = false } = {}): Promise<void> => {
    if (!this.isAvailable()) return Promise.resolve()
    this.#isForced ||= force
    this.#isWantedAgain = true
    this.#flushing ??= this.#flushAll()
    return this.#flushing
  }

  async #flushAll() {
    while (this.#isWantedAgain) {
      this.#isWantedAgain = false
      const isForced = this.#isForced
      this.#isForced = false
      await tryOrLog(log, 'flush failed', () => this.#flush(isForced))
    }
    this.#flushing = undefined
  }

  async #flush(isForced: boolean) {
    this.#listen()
    const { session, shop } = this.#deps
    if (!session.userId()) return
    const transactions = await shop.sk2GetUnfinished()
    const attempts = await this.#attempts.read()
    const keys = transactions.map(keyOf)
    if (Object.keys(attempts).some(key => !keys.includes(key)))
      await tryOrLog(log, 'old attempts not removed', () =>
        this.#attempts.change(known =>
          Object.fromEntries(Object.entries(known).filter(([key]) => keys.includes(key))),
        ),
      )
    const now = serverNow()
    let isWaiting = false
    for (const transaction of transactions) {
      const key = keyOf(transaction)
      const { lastAttemptAt, firstReportedAt, orderNo } = attempts[key] ?? {}
      if (!key) continue
      if (!session.userId()) return
      if (!isForced && !isReportDue(lastAttemptAt, firstReportedAt, now)) isWaiting = true
      else if ((await this.report(transaction, { orderNo })).outcome === 'RETRY') isWaiting = true
    }
    this.#retry.goOn(isWaiting)
  }

  async #report(transaction: AppleTransaction, key: string, given?: string): Promise<Answer> {
    const reply = await replyTo(
      this.#deps.api.mutate('/api/payChannel/apple/transaction', {
        ...(given && { orderNo: given }),
        signedTransaction: transaction.jwsRepresentation,
        transactionId: key,
        params_encrypt: true,
      }),
    )
    if (reply === 'signedOut') return { outcome: 'RETRY', orderNo: given }
    const { outcome, orderNo = given }: Answer = reply
      ? classifyTransactionResponse(reply)
      : { outcome: 'RETRY' }
    // The App Store may have handed out an earlier purchase, which is for another order than the new one.
    if (outcome === 'REJECTED' && given) return this.#report(transaction, key)
    await tryOrLog(log, 'update failed', async () => {
      if (outcome === 'RETRY') return this.#recordRetry(transaction, key, reply !== undefined, orderNo)
      if (outcome === 'REJECTED')
        log.warn('rejected by server', { key, orderNo, productId: transaction.productId })
      await this.#finish(key)
    })
    if (outcome === 'DELIVERED') {
      const buyers = await this.#buyers.read().catch(() => [])
      tellCredited(key, buyers.find(([begun]) => begun === orderNo)?.[1])
    }
    return { outcome, orderNo }
  }

  async #recordRetry({ productId }: AppleTransaction, key: string, isAnswered: boolean, given?: string) {
    const now = serverNow()
    const before = (await this.#attempts.read())[key]
    const firstReportedAt = before?.firstReportedAt ?? now
    const firstAnsweredAt = before?.firstAnsweredAt ?? (isAnswered ? now : undefined)
    const orderNo = given ?? before?.orderNo
    if (isAnswered && now - firstAnsweredAt! >= LONGEST_RETRY) {
      log.warn('retry limit reached, finishing for manual delivery', { key, orderNo, productId })
      return this.#finish(key)
    }
    this.#retry.fail(key)
    await this.#attempts.change(known => ({
      ...known,
      [key]: { firstReportedAt, firstAnsweredAt, lastAttemptAt: now, orderNo, productId },
    }))
  }

  /** The App Store doesn't return a finished purchase again. */
  async #finish(key: string) {
    await tryOrLog(log, 'finish failed', () => this.#deps.shop.sk2Finish(key))
    await this.#attempts.change(({ [key]: _done, ...others }) => others)
  }

  #listen() {
    if (this.#isListening) return
    this.#isListening = true
    this.#life.own(this.#deps.shop.addSk2TransactionListener(() => void this.flush()))
  }
}

export const AppleSk2Transactions = new Sk2Transactions({
  api: ApiClient,
  session: UserCenter,
  storage,
  shop: appStore,
  isEnabled: isIOS && MarketConfig.isGlobal,
})
