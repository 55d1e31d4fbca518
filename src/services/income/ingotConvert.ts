import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { FitStr } from '../../i18n/SourceTextI18n'
import { storage } from '../../native/files/storage'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { type ApiResponse, Refusal } from '../requests/ApiResponse'

const log = createLog('ingotConvert')

/**
 * The request for one conversion. Stored before it is sent, until the server reports a final status. After a lost
 * response or a restart the same request is sent again; `requestNo` is the idempotency key.
 */
export interface ConvertIntent {
  requestNo: string
  quoteToken: string
}

export interface ConvertConfig {
  enabled?: boolean
  /** Numbers, or numbers as text. */
  availableIngot?: number | string
  minAmount?: number | string
  maxAmount?: number | string
  /** Conversions left today. */
  remainingCount?: number
  /** `rateDenominator` ingots are worth `rateNumerator` diamonds. */
  rateDenominator?: number
  rateNumerator?: number
  /** The order number of a conversion in progress. */
  activeOrderNo?: string
  totalConvertedDiamond?: number | string
}

export interface ConvertPreview {
  quoteToken: string
  ingotAmount?: number
  diamondAmount?: number
  rateDenominator?: number
  rateNumerator?: number
  fee?: number
}

export interface ConvertDetail {
  orderNo?: string
  requestNo?: string
  /** See `isFinal`; any other status means in progress. */
  status?: string
  ingotAmount?: number
  actualDiamondAmount?: number
  refundedIngotAmount?: number
  rateDenominator?: number
  rateNumerator?: number
  fee?: number
  /** Milliseconds, or a date as text. */
  createdTime?: number | string
  completedTime?: number | string
  availableIngot?: number
  availableDiamond?: number
}

/** A reply without data counts as an empty record. */
const dataOf = async <Data>(reply: Promise<ApiResponse<Data>>) => (await reply).data ?? ({} as Data)

export const convertApi = {
  config: () => dataOf(ApiClient.query<ConvertConfig>('/api/ingot/convert/config', {})),
  preview: (ingotAmount: string) =>
    dataOf(ApiClient.query<ConvertPreview>('/api/ingot/convert/preview', { ingotAmount })),
  apply: (intent: ConvertIntent) =>
    dataOf(ApiClient.mutate<ConvertDetail>('/api/ingot/convert/apply', { ...intent })),
  detail: (order: Pick<ConvertDetail, 'orderNo' | 'requestNo'>) =>
    dataOf(ApiClient.query<ConvertDetail>('/api/ingot/convert/detail', order)),
}

/** Loads the conversion rules; undefined if the server has none. */
export const fetchRules = async (): Promise<ConvertConfig | undefined> =>
  (await ApiClient.query<ConvertConfig>('/api/ingot/convert/config', {})).data

/** The user id that requests are stored under, so that an open conversion survives a change of accounts. */
export const currentOwner = () => UserCenter.userId()

const keyOf = (owner: string) => `ingot_convert_intent_v1_${owner}` as const

export const isIntent = (value: unknown): value is ConvertIntent =>
  isRecord(value) &&
  /^[A-Za-z0-9_-]{16,64}$/.test(String(value.requestNo)) &&
  /^[a-f0-9]{32}$/.test(String(value.quoteToken))

/** Rejects if the storage can't be read; otherwise a second conversion could begin beside a stored one. */
export async function loadIntent(owner: string): Promise<ConvertIntent | undefined> {
  const stored = await storage.getItem(keyOf(owner))
  if (!stored) return
  try {
    const value: unknown = JSON.parse(stored)
    if (isIntent(value)) return value
  } catch {
    // Logged below.
  }
  // A damaged request can't be sent, and would block all further conversions. If the server has received it,
  // `activeOrderNo` still leads to it.
  log.warn('a stored request is damaged and dropped')
  await clearIntent(owner)
}

export async function saveIntent(owner: string, intent: ConvertIntent): Promise<void> {
  if (!isIntent(intent)) throw new Error('The quote has no valid token')
  await storage.setItem(keyOf(owner), JSON.stringify(intent))
}

/** Never rejects: a request that stays stored is settled again. */
export const clearIntent = (owner: string): Promise<void> =>
  storage.removeItem(keyOf(owner)).catch(error => log.warn('a request stays stored', { error }))

/** Deletes the stored request unless a newer one has replaced it. */
export async function closeIntent(owner: string, requestNo: string | undefined): Promise<void> {
  if (requestNo && (await loadIntent(owner))?.requestNo === requestNo) await clearIntent(owner)
}

const randomDigits = () => Math.random().toString(36).slice(2)

export const newRequestNo = () => `ic_${Date.now()}_${randomDigits()}_${randomDigits()}`

export const isFinal = (status: string | undefined) => status === 'SUCCESS' || status === 'FAILED_REFUNDED'

/** Messages for the server's error codes, as source texts. `isRefused`: the server hasn't begun a conversion. */
const REASONS: Record<number, { text: string; isRefused?: boolean }> = {
  61001: { text: '转为钻石暂不可用，请返回刷新重试', isRefused: true },
  61002: { text: '转换功能暂不可用' },
  61003: { text: '请输入符合限额的正整数', isRefused: true },
  61004: { text: '元宝余额不足', isRefused: true },
  61005: { text: '今日转换次数已用完', isRefused: true },
  61006: { text: '有一笔转换正在处理中，请先查看结果', isRefused: true },
  61007: { text: '预览已过期，请重新确认', isRefused: true },
  61008: { text: '转换规则已更新，请重新确认', isRefused: true },
  61009: { text: '请求信息不一致，请查看原转换结果' },
  61011: { text: '元宝账户已锁定', isRefused: true },
}

/** The server doesn't know the request number. */
const UNKNOWN_CONVERSION = 61010

const codeOf = (failure: unknown) => (failure instanceof Refusal ? Number(failure.code) : Number.NaN)

export const isRefused = (failure: unknown) => REASONS[codeOf(failure)]?.isRefused === true
export const isUnknownConversion = (failure: unknown) => codeOf(failure) === UNKNOWN_CONVERSION
export const reasonOf = (failure: unknown, otherwise = '结果尚未确认，请刷新查询') =>
  FitStr(REASONS[codeOf(failure)]?.text ?? otherwise)

/** True for positive whole numbers up to `Number.MAX_SAFE_INTEGER`. */
export const isCountable = (amount: string) =>
  /^[1-9][0-9]{0,15}$/.test(amount) && Number.isSafeInteger(Number(amount))

/** Scales a rate, which may be a fraction, to a whole number. A missing rate counts as 1. */
const millionths = (rate: number | undefined) => BigInt(Math.round(Number(rate) * 1e6) || 1e6)

/** Returns the diamonds for the whole ingots of an amount, rounded down. */
export function diamondsFor(ingots: number | string = 0, { rateDenominator, rateNumerator }: ConvertConfig) {
  const whole = String(ingots).replace(/\.\d*$/, '')
  if (!isCountable(whole)) return '0'
  return String((BigInt(whole) * millionths(rateNumerator)) / millionths(rateDenominator))
}
