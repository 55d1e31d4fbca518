import { hostBuild } from '../native/host/hostBuild'
import { MarketConfig } from './MarketConfig'

export const BaseConfig = {
  /** The script's version; a host of an older version may run it. */
  appVersion: '1.9.29',
  /** What the app's own links begin with. */
  scheme: MarketConfig.isGlobal ? 'zivivevodezov' : 'dadidedada',
  nativeVersion: hostBuild.version,
} as const
