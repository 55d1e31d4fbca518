import { BaseConfig } from '../config/BaseConfig'
import { appEvents } from '../core/AppEvents'
import { isGreaterVersion } from '../core/isGreaterVersion'
import { createLog } from '../core/log'
import { type Network, network } from '../native/network'

const log = createLog('NetStatus')

/** The first version of the host that reports the connection. */
const FIRST_HOST = '1.0.0'

/** Whether the phone is connected, and by what. It counts as connected until it reports otherwise. */
export class NetMonitor {
  #isConnected = true
  #type = ''
  #wasConnected = false

  isNetConnected = (): boolean => this.#isConnected
  netInfoParam = () => ({ net_isconnect: this.#isConnected, network_type: this.#type })

  /** Starts listening, and emits an event for the first connection. Only called on iOS. */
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
