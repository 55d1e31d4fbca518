import { BaseConfig } from '../config/BaseConfig'
import { appEvents } from '../core/AppEvents'
import { isGreaterVersion } from '../core/isGreaterVersion'
import { createLog } from '../core/log'
import { type Network, network } from '../native/network'

const log = createLog('NetStatus')

/** From this version on the host can tell its connection. */
const FIRST_HOST = '1.0.0'

/** Whether the phone is connected, and how. Until the phone says otherwise it is. */
export class NetMonitor {
  #isConnected = true
  #type = ''
  #wasConnected = false

  isNetConnected = (): boolean => this.#isConnected
  netInfoParam = () => ({ net_isconnect: this.#isConnected, network_type: this.#type })

  /** Begins to listen; the first connection is announced once. The start-up calls it on iOS only. */
  initialize(monitor: Network = network, hostVersion: string = BaseConfig.nativeVersion) {
    if (!isGreaterVersion(FIRST_HOST, hostVersion, true)) return log.info('the host is too old to tell')
    monitor.watch(({ isConnected, type }) => {
      this.#isConnected = isConnected
      this.#type = type
      if (!isConnected || this.#wasConnected) return
      this.#wasConnected = true
      appEvents.emit('COMMON_NET_FIRSTCONNECTED')
    })
  }
}

export const NetStatus = new NetMonitor()
