import { BaseConfig } from '../../config/BaseConfig'
import { isGreaterVersion } from '../../core/isGreaterVersion'
import { trace } from '../../native/host/trace'
import type { AppleIapHost } from '../../native/payments/appleIap'
import { OS } from '../../native/platform'
import { RemoteConfigCache } from '../saved/RemoteConfigCache'
import { appStore } from './shops'

/** Through whom diamonds are bought abroad. */
export type RechargeMode = 'google_play' | 'apple_iap' | 'stripe'
/** The App Store's older and newer interface. */
type IosIapImpl = 'sk1' | 'sk2'

/** What the choice hangs on; tests build their own. */
interface ChannelWorld {
  os: typeof OS
  nativeVersion: string
  /** The store that the app came from. */
  channel(): string
  configs: Pick<typeof RemoteConfigCache, 'requestConfigs'>
  appStore: Pick<AppleIapHost, 'supportsSk2'>
}

const isVersion = (version: unknown): version is string =>
  typeof version === 'string' &&
  /^\d+(\.\d+)*$/.test(version) &&
  version.split('.').every(part => Number.isSafeInteger(Number(part)))

/** Decides through whom this phone buys diamonds; only abroad there is a choice. */
export class RechargeChannels {
  readonly #world: ChannelWorld
  /** As the server said last: what it can't be asked again stays. */
  #impl: IosIapImpl = 'sk1'

  constructor(world: ChannelWorld) {
    this.#world = world
  }

  /** Fails when the server can't be asked. */
  getGlobalRechargeMode = async (): Promise<RechargeMode> => {
    const { os, nativeVersion, configs } = this.#world
    if (os === 'android') return this.#isFromGooglePlay() ? 'google_play' : 'stripe'
    const { globalIosIapMinVersion: lowest } = await configs.requestConfigs(['globalIosIapMinVersion'], {
      allowEmpty: true,
    })
    if (!isVersion(lowest) || !isVersion(nativeVersion)) return 'apple_iap'
    return isGreaterVersion(lowest, nativeVersion, true) ? 'apple_iap' : 'stripe'
  }

  getIosIapImpl = async (): Promise<IosIapImpl> => {
    const { os, appStore, configs } = this.#world
    if (os !== 'ios' || !appStore.supportsSk2()) return 'sk1'
    try {
      const { iosIapImpl } = await configs.requestConfigs(['iosIapImpl'], { allowEmpty: true })
      this.#impl = iosIapImpl === 'sk2' ? 'sk2' : 'sk1'
    } catch {
      // The last answer holds.
    }
    return this.#impl
  }

  #isFromGooglePlay() {
    try {
      return this.#world.channel() === 'googleplay'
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
