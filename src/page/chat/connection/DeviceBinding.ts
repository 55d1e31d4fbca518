import type { Id } from '../../../core/ids'
import { createLog, shortId } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import { ApiClient } from '../../../services/requests/ApiClient'

const log = createLog('DeviceBinding')

const TRIES = 10
const POLL_INTERVAL = 2 * SECOND

export type BindStatus = 'BOUND' | 'BIND_FAIL' | 'UNBOUND' | (string & {}) | undefined

/** The server is still binding the device. */
export const isUnderWay = (status: BindStatus) =>
  Boolean(status) && status !== 'BOUND' && status !== 'BIND_FAIL' && status !== 'UNBOUND'

/** Binds the virtual device to its user. Each step takes the server some seconds, so its result is polled. */
export class DeviceBinding {
  readonly #life = new Scope()

  end() {
    this.#life.end()
  }

  /** Resolves with false if the server doesn't see the device within 20 seconds. */
  async pollDeviceOnline(toySn: string): Promise<boolean> {
    for (let tried = 1; tried <= TRIES; tried++) {
      if (await this.#isOnline(toySn)) return true
      if (tried < TRIES) await this.#life.pause(POLL_INTERVAL)
    }
    log.warn('the device did not come online', { device: shortId(toySn) })
    return false
  }

  async #isOnline(toySn: string) {
    try {
      return await DccDeviceApi.isOnline(toySn)
    } catch (error) {
      log.warn('no word about the device', { error })
      return false
    }
  }

  async bindForUser(toySn: string, userId: Id | null): Promise<BindStatus> {
    const params = { toySn, ...(userId && { userId }), params_encrypt: true }
    const { data } = await ApiClient.mutate<{ bindStatus?: BindStatus }>(
      '/api/user/userToyDevice/asyncBind',
      params,
    )
    return data?.bindStatus
  }

  /** Binding the device to its user has failed, or takes suspiciously long: asks anew, unless the server is at it. */
  async bindAnew(toySn: string, userId: Id | null): Promise<void> {
    if (!isUnderWay(await this.#bindStatus(toySn, userId))) await this.bindForUser(toySn, userId)
  }

  async bindForGuest(toySn: string, userId: Id | null): Promise<void> {
    await ApiClient.mutate('/api/user/userToyDevice/asyncBindForGuest', {
      toySn,
      userId,
      params_encrypt: true,
    })
  }

  /** Resolves with the final status; undefined after 20 seconds, or as soon as `isWanted` returns false. */
  async pollBindResult(
    toySn: string,
    userId: Id | null,
    isWanted: () => boolean = () => true,
  ): Promise<BindStatus> {
    for (let tried = 1; tried <= TRIES; tried++) {
      await this.#life.pause(POLL_INTERVAL)
      if (!isWanted()) return
      const status = await this.#bindStatus(toySn, userId)
      if (status === 'BOUND' || status === 'BIND_FAIL') return status
    }
    log.warn('the binding took too long', { device: shortId(toySn) })
    return undefined
  }

  async #bindStatus(toySn: string, userId: Id | null): Promise<BindStatus> {
    const path = `/api/user/userToyDevice/queryBindResult${UserCenter.isLogin() ? '' : 'ForGuest'}`
    const params = { toySn, params_encrypt: true, ...(UserCenter.isNotLogin() && { userId }) }
    try {
      return (await ApiClient.query<{ bindStatus?: BindStatus }>(path, params)).data?.bindStatus
    } catch (error) {
      log.warn('no word about the binding', { error })
      return undefined
    }
  }
}
