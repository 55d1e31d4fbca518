import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { appEvents } from '../../core/AppEvents'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { DAY } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { type KeyValueStorage, storage } from '../../native/files/storage'
import type { AppleIapHost } from '../../native/payments/appleIap'
import { isIOS } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import type { ApiResponse } from '../requests/ApiResponse'
import { serverNow } from '../requests/serverNow'
import { StoredValue } from '../saved/StoredValue'
import { type AppleOrder, OpenAppleOrders } from './OpenAppleOrders'
import {
  isReportDue,
  LONGEST_RETRY,
  type ReportOutcome,
  RetryTimer,
  replyTo,
  tryOrLog,
} from './reportRetries'
import { shopAccount } from './shopAccount'
import { appStore } from './shops'
import { tellCredited } from './tellCredited'

const log = createLog('ApplePendingReports')

/** A paid purchase that the server still has to credit. */
interface AppleReport extends AppleOrder {
  receiptData: string
  transactionIdentifier: string
}

interface StoredReport extends AppleReport {
  createdAt: number
  /** When the last undelivered report was sent. */
  lastAttemptAt?: number
  rejectedAt?: number
  /** When the server first answered. Undefined before, since the phone's clock may be wrong until then. */
  firstAnsweredAt?: number
}

/** StoreKit's error code 2: the user closed the payment sheet. */
export const isCancelled = (error: unknown) => String((error as { code?: unknown } | undefined)?.code) === '2'

/** The App Store sells nothing anew while it holds an unfinished purchase of the same product. */
export const earlierIsUnfinished = () =>
  Object.assign(new Error(t('myDiamond.toast.previous_order_still_processing')), { code: 'UNFINISHED' })

/** Rejected purchases are reported again daily, at app launch: the server may have been wrong. */
const REJECTED_RETRY_INTERVAL = DAY

interface ReportsDeps {
  api: Pick<typeof ApiClient, 'mutate'>
  session: Pick<typeof UserCenter, 'userId'>
  storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  shop: Pick<AppleIapHost, 'startPurchase' | 'getUnfinished' | 'finishPurchase'>
  /** True where the app sells through the App Store. */
  isEnabled: boolean
}

/** A response without a `result` means delivered: older servers don't send the field. */
export function classifyNotifyResponse({ data }: ApiResponse): ReportOutcome {
  if (data === true || data === undefined || data === null) return 'DELIVERED'
  if (!isRecord(data)) return 'RETRY'
  if (!('result' in data) || data.result === 'DELIVERED' || data.result === 'ALREADY_DELIVERED')
    return 'DELIVERED'
  return data.result === 'REJECTED' ? 'REJECTED' : 'RETRY'
}

const keyOf = ({ transactionIdentifier, orderNo }: AppleReport) => transactionIdentifier || `order:${orderNo}`
const list = <Item>(stored: unknown) => (Array.isArray(stored) ? (stored as Item[]) : [])

function isDue(
  { createdAt, lastAttemptAt, rejectedAt }: StoredReport,
  now: number,
  isLaunch: boolean,
): boolean {
  if (!rejectedAt) return isReportDue(lastAttemptAt, createdAt, now)
  return isLaunch && now - (lastAttemptAt ?? rejectedAt) >= REJECTED_RETRY_INTERVAL
}

/**
 * Purchases of StoreKit 1. Each is stored before it is reported, and reported until the server has answered. Only then
 * is it finished in the App Store, which keeps returning unfinished purchases.
 */
export class PendingAppleReports {
  readonly #deps: ReportsDeps
  readonly #reports: StoredValue<StoredReport[]>
  readonly #orders: OpenAppleOrders
  readonly #retry = new RetryTimer(() => void this.flush())
  readonly #life = new Scope()
  #isStarted = false
  /**
   * Number of open payment sheets. Can exceed one: a user who leaves the page may open another sheet over the first.
   */
  #sheets = 0
  #flushing?: Promise<void>
  readonly #reporting = new Map<string, Promise<{ outcome: ReportOutcome; orderNo: string }>>()

  constructor(deps: ReportsDeps) {
    this.#deps = deps
    this.#reports = new StoredValue(deps.storage, 'key_global_apple_pending_reports_v1', list<StoredReport>)
    this.#orders = new OpenAppleOrders(deps.storage)
  }

  /** Reports due purchases now, at each return to the app and at each login. */
  initialize = () => {
    if (!this.#deps.isEnabled || this.#isStarted) return
    this.#isStarted = true
    this.#life.own(this.#retry.end)
    this.#life.own(appEvents.on('APP_STATE_CHANGE', state => void (state === 'active' && this.flush())))
    this.#life.own(appEvents.on('login_success', () => void this.flush()))
    void this.flush({ launch: true })
  }

  end = () => this.#life.end()

  /**
   * Buys, and stores the receipt first thing. The order is stored before payment, so that the purchase can be matched
   * if the app is killed meanwhile. Resolves with an earlier purchase and its order if the App Store hands that out.
   */
  buy = async (order: AppleOrder, productId: string): Promise<StoredReport> => {
    this.#sheets++
    try {
      await this.#orders.add(order, productId)
      const buyer = shopAccount(order.userId)
      const bought = await this.#deps.shop.startPurchase(productId, buyer)
      const { receipt: receiptData, transactionIdentifier, account } = bought
      const paid = (await this.#orders.paidBy(transactionIdentifier)) ?? order
      if ((account && account !== buyer) || paid.userId !== order.userId) throw earlierIsUnfinished()
      return await this.save({ ...paid, receiptData, transactionIdentifier })
    } catch (error) {
      if (isCancelled(error)) await this.#orders.mark(order.orderNo, { isCancelled: true })
      throw error
    } finally {
      this.#sheets--
    }
  }

  /** Resolves even if storage fails; the purchase is then reported only once. */
  save = async (purchase: AppleReport): Promise<StoredReport> => {
    let record: StoredReport = { ...purchase, createdAt: serverNow() }
    // Marks the order first: if the app is killed between the two writes, the App Store returns the purchase again and
    // its order is found.
    const { orderNo, transactionIdentifier } = purchase
    await this.#orders.mark(orderNo, { transactionIdentifier })
    await tryOrLog(log, 'persist failed', () =>
      this.#reports.change(reports => {
        const known = reports.find(one => keyOf(one) === keyOf(record))
        if (!known) return [...reports, record]
        // The App Store has handed it out again; it still belongs to its own order.
        record = { ...known, receiptData: purchase.receiptData }
        return reports.map(one => (one === known ? record : one))
      }),
    )
    return record
  }

  /** Never rejects. Simultaneous reports of one purchase share a request. */
  report = (record: StoredReport) => {
    const key = keyOf(record)
    const running = this.#reporting.get(key)
    if (running) return running
    const report = this.#report(record, key).finally(() => this.#reporting.delete(key))
    this.#reporting.set(key, report)
    return report
  }

  /** Reports all purchases that are due. Never rejects. */
  flush = ({ launch = false } = {}): Promise<void> => {
    if (!this.#deps.isEnabled) return Promise.resolve()
    this.#flushing ??= this.#flushOnce(launch)
    return this.#flushing
  }

  async #flushOnce(launch: boolean) {
    await tryOrLog(log, 'flush failed', () => this.#flush(launch))
    this.#flushing = undefined
  }

  async #report(record: StoredReport, key: string) {
    const { orderNo, channelNo, receiptData, transactionIdentifier } = record
    const reply = await replyTo(
      this.#deps.api.mutate('/api/payChannel/payCallBack/applePadNotify', {
        orderNo,
        channelNo,
        receiptData,
        transactionIdentifier,
        payStatus: 'SUCCESS',
        params_encrypt: true,
      }),
    )
    if (reply === 'signedOut') return { outcome: 'RETRY' as const, orderNo }
    const outcome = reply ? classifyNotifyResponse(reply) : 'RETRY'
    await tryOrLog(log, 'update failed', () => this.#settle(record, key, outcome, reply !== undefined))
    if (outcome !== 'DELIVERED') return { outcome, orderNo }
    tellCredited(key)
    const delivered = isRecord(reply?.data) && reply.data.orderNo
    return { outcome, orderNo: delivered ? String(delivered) : orderNo }
  }

  async #settle(
    { orderNo, transactionIdentifier, firstAnsweredAt: before }: StoredReport,
    key: string,
    outcome: ReportOutcome,
    isAnswered: boolean,
  ) {
    const now = serverNow()
    const change = (fields: Partial<StoredReport>) =>
      this.#reports.change(reports =>
        reports.map(known => (keyOf(known) === key ? { ...known, ...fields } : known)),
      )
    const firstAnsweredAt = before ?? (isAnswered ? now : undefined)
    const isExpired = isAnswered && now - firstAnsweredAt! >= LONGEST_RETRY
    if (outcome === 'RETRY' && !isExpired) {
      this.#retry.fail(key)
      return change({ lastAttemptAt: now, firstAnsweredAt })
    }
    if (outcome !== 'DELIVERED')
      log.warn(outcome === 'REJECTED' ? 'rejected by server' : 'expired without delivery', {
        orderNo,
        transactionIdentifier,
      })
    if (outcome === 'REJECTED' && !isExpired)
      await change({ rejectedAt: now, lastAttemptAt: now, firstAnsweredAt })
    else await this.#reports.change(reports => reports.filter(known => keyOf(known) !== key))
    await this.#finish(transactionIdentifier)
  }

  async #flush(launch: boolean) {
    await tryOrLog(log, 'nothing could be handed over', () => this.#takeOver())
    const now = serverNow()
    const user = this.#deps.session.userId()
    let isWaiting = false
    for (const report of await this.#reports.read()) {
      if (!user || String(report.userId) !== user) continue
      if (this.#deps.session.userId() !== user) break
      if (!isDue(report, now, launch)) isWaiting ||= !report.rejectedAt
      else if ((await this.report(report)).outcome === 'RETRY') isWaiting = true
    }
    this.#retry.goOn(isWaiting)
  }

  /** Stores purchases that were paid while the app wasn't running. */
  async #takeOver() {
    const unfinished = (await this.#deps.shop.getUnfinished?.()) ?? []
    if (!unfinished.length) return
    const known = new Set((await this.#reports.read()).map(keyOf))
    // While a payment sheet is open, the newest order belongs to that sheet.
    const isQuiet = () => !this.#sheets
    for (const purchase of unfinished) {
      const { receipt: receiptData, transactionIdentifier } = purchase
      if (known.has(transactionIdentifier)) continue
      const order = await this.#orders.claim(purchase, isQuiet)
      if (order) await this.save({ ...order, receiptData, transactionIdentifier })
    }
  }

  #finish = (transactionIdentifier: string) =>
    tryOrLog(log, 'finish failed', async () => this.#deps.shop.finishPurchase?.(transactionIdentifier))
}

export const ApplePendingReports = new PendingAppleReports({
  api: ApiClient,
  session: UserCenter,
  storage,
  shop: appStore,
  isEnabled: isIOS && (MarketConfig.isGlobal || settings.chineseIphonesPay === 'appStore'),
})
