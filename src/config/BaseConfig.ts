import { hostBuild } from '../native/host/hostBuild'
import { MarketConfig } from './MarketConfig'

export const BaseConfig = {
  /** Version of the script. The host that runs it may be older. */
  appVersion: '1.9.29',
  /** Scheme of the app's own links. */
  scheme: MarketConfig.isGlobal ? 'zivivevodezov' : 'dadidedada',
  nativeVersion: hostBuild.version,
} as const
