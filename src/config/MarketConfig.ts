import { hostBuild } from '../native/host/hostBuild'

/** The market that this build is sold in; most differences between the two editions hang on it. */
interface MarketRecord {
  readonly market: string
  readonly distribution: string
  readonly supportedPayments: readonly string[]
  readonly supportedLanguages: readonly string[]
  readonly supportsLanguageSwitch: boolean
  /** The phone's languages as the host reports them; empty when it doesn't. */
  readonly systemLocales: readonly string[]
  readonly isChina: boolean
  readonly isGlobal: boolean
  readonly requiresRealNameAuth: boolean
  readonly supportsHardwareDevice: boolean
  /** Whatever else the host's record holds, the code-push settings for one. */
  readonly [field: string]: unknown
}

const GLOBAL_LANGUAGES = ['en-US', 'ja-JP', 'ko-KR', 'es-ES', 'zh-TW', 'zh-CN']

const list = (value: unknown): string[] | undefined => (Array.isArray(value) ? value : undefined)

function languages(isGlobal: boolean, offered: string[] = []) {
  if (isGlobal) return [...new Set([...offered, ...GLOBAL_LANGUAGES])]
  return offered.length ? offered : ['zh-CN']
}

/** Builds the record from what the host knows; a host that knows nothing is the Chinese edition. */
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

/** Sign-in with a Facebook account is prepared, not offered. */
export const showGlobalFacebookLogin: boolean = false
