import { BaseConfig } from '../../config/BaseConfig'
import { isGreaterVersion } from '../../core/isGreaterVersion'
import { trace } from '../../native/host/trace'
import type { AppleIapHost } from '../../native/payments/appleIap'
import { OS } from '../../native/platform'
import { RemoteConfigCache } from '../saved/RemoteConfigCache'
import { appStore } from './shops'

/** How diamonds are bought outside China. */
export type RechargeMode = 'google_play' | 'apple_iap' | 'stripe'
/** StoreKit 1 or StoreKit 2. */
type IosIapImpl = 'sk1' | 'sk2'

interface ChannelDeps {
  os: typeof OS
  nativeVersion: string
  /** The app store that the app was installed from. */
  channel(): string
  configs: Pick<typeof RemoteConfigCache, 'requestConfigs'>
  appStore: Pick<AppleIapHost, 'supportsSk2'>
}

const isVersion = (version: unknown): version is string =>
  typeof version === 'string' &&
  /^\d+(\.\d+)*$/.test(version) &&
  version.split('.').every(part => Number.isSafeInteger(Number(part)))

/** Chooses how this phone buys diamonds outside China. */
export class RechargeChannels {
  readonly #deps: ChannelDeps
  /** The server's last answer, reused when a request fails. */
  #impl: IosIapImpl = 'sk1'

  constructor(deps: ChannelDeps) {
    this.#deps = deps
  }

  /** Rejects if an iPhone can't load the setting. */
  getGlobalRechargeMode = async (): Promise<RechargeMode> => {
    const { os, nativeVersion, configs } = this.#deps
    if (os === 'android') return this.#isFromGooglePlay() ? 'google_play' : 'stripe'
    const { globalIosIapMinVersion: lowest } = await configs.requestConfigs(['globalIosIapMinVersion'], {
      allowEmpty: true,
    })
    if (!isVersion(lowest) || !isVersion(nativeVersion)) return 'apple_iap'
    return isGreaterVersion(lowest, nativeVersion, true) ? 'apple_iap' : 'stripe'
  }

  getIosIapImpl = async (): Promise<IosIapImpl> => {
    const { os, appStore, configs } = this.#deps
    if (os !== 'ios' || !appStore.supportsSk2()) return 'sk1'
    try {
      const { iosIapImpl } = await configs.requestConfigs(['iosIapImpl'], { allowEmpty: true })
      this.#impl = iosIapImpl === 'sk2' ? 'sk2' : 'sk1'
    } catch {
      // Keeps the last answer.
    }
    return this.#impl
  }

  #isFromGooglePlay() {
    try {
      return this.#deps.channel() === 'googleplay'
    } catch {
      return false
    }
  }
}

export const RechargeChannel = new RechargeChannels({
  os: OS,
  nativeVersion: BaseConfig.nativeVersion,
  channel: trace.channel,
  configs: RemoteConfigCache,
  appStore,
})
