import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { appEvents } from '../../core/AppEvents'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { DAY } from '../../core/time'
import { AppleIapBridge, type AppleIapHost } from '../../native/appleIap'
import { isIOS } from '../../native/platform'
import { type KeyValueStorage, storage } from '../../native/storage'
import { ApiClient } from '../ApiClient'
import type { ApiResponse } from '../ApiResponse'
import { UserCenter } from '../UserCenter'
import { isReportDue, LONGEST_RETRY, quietly, type ReportOutcome, RetryTimer } from './reportRetries'
import { StoredValue } from './StoredValue'

const log = createLog('ApplePendingReports')

/** An order whose purchase has begun. */
export interface AppleOrder {
  userId: string
  orderNo: string
  /** The order as the App Store's side knows it. */
  channelNo: string
}

/** A paid purchase on its way to the server. */
export interface AppleReport extends AppleOrder {
  receiptData: string
  transactionIdentifier: string
}

interface StoredReport extends AppleReport {
  createdAt: number
  /** The last report that wasn't delivered. */
  lastAttemptAt?: number
  rejectedAt?: number
}

/** Orders whose receipts may still come: the shop doesn't say which order a receipt is for. */
interface OpenOrder extends AppleOrder {
  productId: string
  transactionIdentifier?: string
}

/** The App Store's own code for a sheet that was closed. */
export const isCancelled = (error: unknown) => String((error as { code?: unknown } | undefined)?.code) === '2'

/** What was rejected is shown to the server once more the next day: it may have been wrong. */
const REJECTED_RETRY_INTERVAL = DAY
/** More purchases than these aren't cut short on one phone. */
const MOST_OPEN_ORDERS = 20

/** What the queue stands on; tests build their own. */
interface ReportsWorld {
  api: Pick<typeof ApiClient, 'doPostRequest'>
  session: Pick<typeof UserCenter, 'userId'>
  storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  shop: Pick<AppleIapHost, 'startPurchase' | 'getUnfinished' | 'finishPurchase'>
  /** Where the app buys in the App Store. */
  isEnabled: boolean
}

/** A reply without a word on the result is a delivery: older servers say no more. */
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
 * Purchases of StoreKit 1. Each is written down before it is reported, and reported until the server has answered; only
 * then is it finished in the App Store, which hands over again what the app never heard of.
 */
export class PendingAppleReports {
  readonly #world: ReportsWorld
  readonly #reports: StoredValue<StoredReport[]>
  readonly #orders: StoredValue<OpenOrder[]>
  readonly #retry = new RetryTimer(() => void this.flush())
  readonly #life = new Scope()
  #isStarted = false
  #isBuying = false
  #flushing?: Promise<void>
  readonly #reporting = new Map<string, Promise<{ outcome: ReportOutcome; orderNo: string }>>()

  constructor(world: ReportsWorld) {
    this.#world = world
    this.#reports = new StoredValue(world.storage, 'key_global_apple_pending_reports_v1', list<StoredReport>)
    this.#orders = new StoredValue(world.storage, 'key_global_apple_open_orders_v1', list<OpenOrder>)
  }

  /** From now on it looks at every return to the app and at every login. */
  initialize = () => {
    if (!this.#world.isEnabled || this.#isStarted) return
    this.#isStarted = true
    this.#life.own(this.#retry.end)
    this.#life.own(appEvents.on('APP_STATE_CHANGE', state => void (state === 'active' && this.flush())))
    this.#life.own(appEvents.on('login_success', () => void this.flush()))
    void this.flush({ launch: true })
  }

  end = () => this.#life.end()

  /** Buys, and keeps the receipt before anything else happens. Should the app not live to see it, the order is known. */
  buy = async (order: AppleOrder, productId: string): Promise<StoredReport> => {
    this.#isBuying = true
    try {
      await this.#changeOrders(orders => [...orders, { ...order, productId }].slice(-MOST_OPEN_ORDERS))
      const { receipt, transactionIdentifier } = await this.#world.shop.startPurchase(productId)
      return await this.save({ ...order, receiptData: receipt, transactionIdentifier })
    } catch (error) {
      if (isCancelled(error))
        await this.#changeOrders(orders => orders.filter(({ orderNo }) => orderNo !== order.orderNo))
      throw error
    } finally {
      this.#isBuying = false
    }
  }

  /** Also answers when the phone keeps nothing: then there is one report, and no other. */
  save = async (purchase: AppleReport): Promise<StoredReport> => {
    const record: StoredReport = { ...purchase, createdAt: Date.now() }
    const key = keyOf(record)
    const merge = (known: StoredReport) =>
      keyOf(known) === key ? { ...known, ...record, createdAt: known.createdAt } : known
    await quietly(log, 'persist failed', () =>
      this.#reports.change(reports =>
        reports.some(known => keyOf(known) === key) ? reports.map(merge) : [...reports, record],
      ),
    )
    const { orderNo, transactionIdentifier } = purchase
    await this.#changeOrders(orders =>
      orders.map(order => (order.orderNo === orderNo ? { ...order, transactionIdentifier } : order)),
    )
    return record
  }

  /** Never fails. Who reports the same purchase at the same time shares one request. */
  report = (record: StoredReport) => {
    const key = keyOf(record)
    const running = this.#reporting.get(key)
    if (running) return running
    const report = this.#report(record, key).finally(() => this.#reporting.delete(key))
    this.#reporting.set(key, report)
    return report
  }

  /** Reports all that is due. Never fails. */
  flush = ({ launch = false } = {}): Promise<void> => {
    if (!this.#world.isEnabled) return Promise.resolve()
    this.#flushing ??= this.#flushOnce(launch)
    return this.#flushing
  }

  async #flushOnce(launch: boolean) {
    await quietly(log, 'flush failed', () => this.#flush(launch))
    this.#flushing = undefined
  }

  async #report(record: StoredReport, key: string) {
    const { orderNo, channelNo, receiptData, transactionIdentifier } = record
    let outcome: ReportOutcome = 'RETRY'
    let delivered: unknown
    try {
      const reply = await this.#world.api.doPostRequest('/api/payChannel/payCallBack/applePadNotify', {
        orderNo,
        channelNo,
        receiptData,
        transactionIdentifier,
        payStatus: 'SUCCESS',
        params_encrypt: true,
      })
      outcome = classifyNotifyResponse(reply)
      if (outcome === 'DELIVERED' && isRecord(reply.data)) delivered = reply.data.orderNo
    } catch {
      // The request layer has logged it; it is tried again.
    }
    await quietly(log, 'update failed', () => this.#settle(record, key, outcome))
    return { outcome, orderNo: delivered ? String(delivered) : orderNo }
  }

  async #settle({ orderNo, transactionIdentifier }: StoredReport, key: string, outcome: ReportOutcome) {
    const now = Date.now()
    const change = (fields: Partial<StoredReport>) =>
      this.#reports.change(reports =>
        reports.map(known => (keyOf(known) === key ? { ...known, ...fields } : known)),
      )
    if (outcome === 'RETRY') {
      this.#retry.arm()
      return change({ lastAttemptAt: now })
    }
    if (outcome === 'REJECTED') {
      log.warn('rejected by server', { orderNo, transactionIdentifier })
      await change({ rejectedAt: now, lastAttemptAt: now })
    } else await this.#reports.change(reports => reports.filter(known => keyOf(known) !== key))
    await this.#finish(transactionIdentifier)
  }

  async #flush(launch: boolean) {
    await quietly(log, 'nothing could be handed over', () => this.#takeOver())
    const now = Date.now()
    const reports = await this.#reports.read()
    const isExpired = ({ createdAt }: StoredReport) => !createdAt || now - createdAt >= LONGEST_RETRY
    const expired = reports.filter(isExpired)
    for (const { orderNo, transactionIdentifier, rejectedAt } of expired)
      log.warn('expired without delivery', {
        orderNo,
        transactionIdentifier,
        state: rejectedAt ? 'rejected' : 'pending',
      })
    if (expired.length) {
      await this.#reports.change(known => known.filter(report => !isExpired(report)))
      for (const { transactionIdentifier } of expired) await this.#finish(transactionIdentifier)
    }

    const user = this.#world.session.userId()
    let isMissing = false
    for (const report of reports) {
      if (isExpired(report) || !user || String(report.userId) !== user || !isDue(report, now, launch))
        continue
      if (this.#world.session.userId() !== user) break
      if ((await this.report(report)).outcome === 'RETRY') isMissing = true
    }
    if (!isMissing) this.#retry.reset()
  }

  /** Purchases that were paid while the app couldn't hear of it. */
  async #takeOver() {
    const unfinished = (await this.#world.shop.getUnfinished?.()) ?? []
    if (!unfinished.length) return
    const known = new Set((await this.#reports.read()).map(keyOf))
    for (const { productId, receipt: receiptData, transactionIdentifier } of unfinished) {
      if (known.has(transactionIdentifier)) continue
      const order = await this.#claim(productId, transactionIdentifier)
      if (order) await this.save({ ...order, receiptData, transactionIdentifier })
    }
  }

  /** The order of a purchase: its own, or the newest for the same thing that has no purchase yet. */
  async #claim(productId: string, transactionIdentifier: string): Promise<AppleOrder | undefined> {
    let claimed: OpenOrder | undefined
    await this.#changeOrders(orders => {
      // The newest one is spoken for.
      if (this.#isBuying) return orders
      claimed =
        orders.find(order => order.transactionIdentifier === transactionIdentifier) ??
        orders.findLast(order => order.productId === productId && !order.transactionIdentifier)
      return orders.map(order => (order === claimed ? { ...order, transactionIdentifier } : order))
    })
    return claimed && { userId: claimed.userId, orderNo: claimed.orderNo, channelNo: claimed.channelNo }
  }

  #changeOrders = (edit: (orders: OpenOrder[]) => OpenOrder[]) =>
    quietly(log, 'orders not kept', () => this.#orders.change(edit))

  #finish = (transactionIdentifier: string) =>
    quietly(log, 'finish failed', async () => this.#world.shop.finishPurchase?.(transactionIdentifier))
}

export const ApplePendingReports = new PendingAppleReports({
  api: ApiClient,
  session: UserCenter,
  storage,
  shop: AppleIapBridge,
  isEnabled: isIOS && (MarketConfig.isGlobal || settings.chineseIphonesPay === 'appStore'),
})
