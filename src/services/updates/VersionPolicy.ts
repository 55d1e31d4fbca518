import { TraceEventBridge } from '../../analytics/TraceEventBridge'
import { BaseConfig } from '../../config/BaseConfig'
import { isGreaterVersion } from '../../core/isGreaterVersion'
import { createLog } from '../../core/log'
import { deviceBrand, isAndroid } from '../../native/platform'
import { RemoteConfigCache } from '../saved/RemoteConfigCache'
import { updateChannel } from './UpdateChannel'

const log = createLog('VersionPolicy')

/** Rules for the phones of one manufacturer. */
interface Brand {
  appNumber?: string | number
  rnNumber?: string | number
  /** Script updates are blocked for this version of the app. */
  underway?: boolean
}

const BRANDS = ['apple', 'xiaomi', 'huawei', 'oppo', 'vivo', 'honor'] as const

export interface Policy extends Partial<Record<(typeof BRANDS)[number] | 'other' | 'tencent', Brand>> {
  openForce?: boolean
  /** Scripts older than this are replaced without waiting for the next start. */
  lastForceRnNumber?: string
}

interface Versions {
  native: string
  script: string
  brand: string
  /** The store that the app was installed from. */
  shop: string
}

const text = (value: unknown) => String(value ?? '').trim()

/** Returns whether the script may be updated, and whether the update has to take effect at once. */
export function decide(policy: Policy, { native, script, brand, shop }: Versions) {
  const isTencent = shop.trim().toLowerCase() === 'tencent' && Object.keys(policy.tencent ?? {}).length > 0
  const known = BRANDS.find(name => name === brand) ?? 'other'
  const row = (isTencent ? policy.tencent : policy[known]) ?? {}
  const isThisApp = row.appNumber !== undefined && text(row.appNumber) === native.trim()
  const isFirst = policy.openForce === true && isThisApp && text(row.rnNumber) === script.trim()
  const isOld = !!policy.lastForceRnNumber && isGreaterVersion(script, policy.lastForceRnNumber)
  return { mayUpdate: !(isThisApp && row.underway), isForced: isFirst || isOld }
}

/** The server's rules for script updates, loaded once. Until then updates are allowed and none is forced. */
class VersionPolicy {
  #policy: Policy = {}
  #loading?: Promise<void>

  load = (): Promise<void> => {
    this.#loading ??= RemoteConfigCache.requestConfigs<{ appVersion: Policy }>(['appVersion'])
      .then(({ appVersion }) => {
        this.#policy = appVersion ?? {}
      })
      .catch(error => {
        log.info('no policy', { error })
        this.#loading = undefined
      })
    return this.#loading
  }

  get mayUpdate() {
    return updateChannel.isEnabled && this.#decision.mayUpdate
  }

  get isForced() {
    return this.#decision.isForced
  }

  get #decision() {
    return decide(this.#policy, {
      native: BaseConfig.nativeVersion,
      script: BaseConfig.appVersion,
      brand: deviceBrand,
      shop: isAndroid ? TraceEventBridge.getAppChannelSync() : '',
    })
  }
}

export const versionPolicy = new VersionPolicy()
