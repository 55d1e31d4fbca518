import { hostBuild } from '../native/host/hostBuild'

/** The market for which this build was made. Most differences between the two editions depend on it. */
interface MarketRecord {
  readonly market: string
  readonly distribution: string
  readonly supportedPayments: readonly string[]
  readonly supportedLanguages: readonly string[]
  readonly supportsLanguageSwitch: boolean
  /** The phone's languages; empty if the host doesn't report them. */
  readonly systemLocales: readonly string[]
  readonly isChina: boolean
  readonly isGlobal: boolean
  readonly requiresRealNameAuth: boolean
  readonly supportsHardwareDevice: boolean
  /** All other fields of the host's record, such as the settings for script updates. */
  readonly [field: string]: unknown
}

const GLOBAL_LANGUAGES = ['en-US', 'ja-JP', 'ko-KR', 'es-ES', 'zh-TW', 'zh-CN']

const list = (value: unknown): string[] | undefined => (Array.isArray(value) ? value : undefined)

function languages(isGlobal: boolean, offered: string[] = []) {
  if (isGlobal) return [...new Set([...offered, ...GLOBAL_LANGUAGES])]
  return offered.length ? offered : ['zh-CN']
}

/** Completes the host's record. Without a market this is the Chinese edition. */
export function createMarketConfig(host: Record<string, unknown>): MarketRecord {
  const market = host.market || 'china'
  const isChina = market === 'china'
  const isGlobal = market === 'global'
  return Object.freeze({
    market: 'china',
    distribution: 'unknown',
    supportsLanguageSwitch: false,
    ...host,
    supportedPayments: list(host.supportedPayments) ?? ['wechatPay', 'alipay'],
    supportedLanguages: languages(isGlobal, list(host.supportedLanguages)),
    systemLocales: list(host.systemLocales) ?? [],
    isChina,
    isGlobal,
    requiresRealNameAuth: isChina,
    supportsHardwareDevice: isChina,
  })
}

export const MarketConfig = createMarketConfig(hostBuild.market)

/** Sign-in with Facebook exists, but isn't offered. */
export const showGlobalFacebookLogin: boolean = false
