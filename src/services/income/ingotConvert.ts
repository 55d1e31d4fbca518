import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { FitStr } from '../../i18n/SourceTextI18n'
import { storage } from '../../native/files/storage'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { Refusal } from '../requests/ApiResponse'

const log = createLog('IngotConvert')

/**
 * The request for one conversion. It is stored before it is sent and stays until the server knows the end: sent again
 * after a lost answer or a restart, it is still the same conversion (its number is an idempotency key).
 */
export interface ConvertIntent {
  requestNo: string
  quoteToken: string
}

export interface ConvertConfig {
  enabled?: boolean
  /** Numbers, or texts of digits. */
  availableIngot?: number | string
  minAmount?: number | string
  maxAmount?: number | string
  /** Conversions that are left today. */
  remainingCount?: number
  /** So many ingots … */
  rateDenominator?: number
  /** … make so many diamonds. */
  rateNumerator?: number
  /** A conversion that the server is still at. */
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
  /** Two are final, see `isFinal`; any other is on its way. */
  status?: string
  ingotAmount?: number
  actualDiamondAmount?: number
  refundedIngotAmount?: number
  rateDenominator?: number
  rateNumerator?: number
  fee?: number
  /** Milliseconds or a date's text. */
  createdTime?: number | string
  completedTime?: number | string
  availableIngot?: number
  availableDiamond?: number
}

interface Conversions {
  config: ConvertConfig
  preview: ConvertPreview
  apply: ConvertDetail
  detail: ConvertDetail
}

export async function convertApi<Action extends keyof Conversions>(
  action: Action,
  body: object = {},
): Promise<Conversions[Action]> {
  const { data } = await ApiClient.doPostRequest<Conversions[Action]>(`/api/ingot/convert/${action}`, {
    ...body,
  })
  return data ?? ({} as Conversions[Action])
}

/** The rules of conversion; nothing when the server has none. */
export const askForRules = async (): Promise<ConvertConfig | undefined> =>
  (await ApiClient.doPostRequest<ConvertConfig>('/api/ingot/convert/config', {})).data

/** Whose conversions these are: an open one waits for its owner while others use the phone. */
export const currentOwner = () => UserCenter.userId()

const keyOf = (owner: string) => `ingot_convert_intent_v1_${owner}` as const

export const isIntent = (value: unknown): value is ConvertIntent =>
  isRecord(value) &&
  /^[A-Za-z0-9_-]{16,64}$/.test(String(value.requestNo)) &&
  /^[a-f0-9]{32}$/.test(String(value.quoteToken))

/** Fails when the phone can't be read: a second conversion could begin. */
export async function loadIntent(owner: string): Promise<ConvertIntent | undefined> {
  const stored = await storage.getItem(keyOf(owner))
  if (!stored) return
  try {
    const value: unknown = JSON.parse(stored)
    if (isIntent(value)) return value
  } catch {
    // Told below.
  }
  // A damaged request can't be sent, and would block all further conversions. If the server has it, its order tells.
  log.warn('a stored request is damaged and dropped')
  await clearIntent(owner)
}

export async function saveIntent(owner: string, intent: ConvertIntent): Promise<void> {
  if (!isIntent(intent)) throw new Error('The quote has no valid token')
  await storage.setItem(keyOf(owner), JSON.stringify(intent))
}

export const clearIntent = (owner: string) => storage.removeItem(keyOf(owner))

/** Forgets the request unless a newer one has its place. */
export async function closeIntent(owner: string, requestNo: string | undefined): Promise<void> {
  if (requestNo && (await loadIntent(owner))?.requestNo === requestNo) await clearIntent(owner)
}

const randomDigits = () => Math.random().toString(36).slice(2)

export const newRequestNo = () => `ic_${Date.now()}_${randomDigits()}_${randomDigits()}`

export const isFinal = (status: string | undefined) => status === 'SUCCESS' || status === 'FAILED_REFUNDED'

/** The server's reasons, in the app's words. `isRefused`: it hasn't begun anything. */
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

/** The server holds no conversion of that number. */
const UNKNOWN_CONVERSION = 61010

const codeOf = (failure: unknown) => (failure instanceof Refusal ? Number(failure.code) : Number.NaN)

export const isRefused = (failure: unknown) => REASONS[codeOf(failure)]?.isRefused === true
export const isUnknownConversion = (failure: unknown) => codeOf(failure) === UNKNOWN_CONVERSION
export const reasonOf = (failure: unknown) =>
  FitStr(REASONS[codeOf(failure)]?.text ?? '结果尚未确认，请刷新查询')

/** A positive whole number that can be counted with exactly. */
export const isCountable = (amount: string) =>
  /^[1-9][0-9]{0,15}$/.test(amount) && Number.isSafeInteger(Number(amount))

/** One side of a rate, which may be a fraction, as a whole number; 1 when the server doesn't say. */
const millionths = (rate: number | undefined) => BigInt(Math.round(Number(rate) * 1e6) || 1e6)

/** What ingots bring at the server's rate. */
export function diamondsFor(ingots: number | string = 0, { rateDenominator, rateNumerator }: ConvertConfig) {
  if (!isCountable(String(ingots))) return '0'
  return String((BigInt(ingots) * millionths(rateNumerator)) / millionths(rateDenominator))
}
