import { makeAutoObservable, runInAction } from 'mobx'
import { EventTracker } from '../../../analytics/EventTracker'
import { NetSwitchStatus, type WifiObstacle } from '../../../config/Constants'
import { appEvents } from '../../../core/AppEvents'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { DccDeviceApi, type NetConnectionInfo } from '../../../services/devices/DccDeviceApi'
import { noteChange } from '../../../services/RecentWrite'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { checkOutcome } from '../../../services/requests/checkOutcome'
import { dataOrToast } from '../../../services/requests/dataOrToast'
import { toast, toastError } from '../../../services/Toast'
import type { NetworkSettings } from './NetworkSettings'

const POLL_INTERVAL = 2 * SECOND
const SWITCH_TIMEOUT = 40 * SECOND
/** Milliseconds between two commands; the server's relay passes on one at a time. */
const BETWEEN_COMMANDS = 200

/** Sends a badge to another network, and polls the server for the result. */
export class NetworkSwitch {
  /** True from the command until its result. */
  isRunning = false
  readonly #page: NetworkSettings
  readonly #life = new Scope()
  readonly #asking = new LatestTask()
  /**
   * Set while the server may still hold the result of the previous change: judges by the badge's connection whether it
   * has carried out this one.
   */
  #isDone?: (connection: NetConnectionInfo) => boolean

  constructor(page: NetworkSettings) {
    this.#page = page
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    // Fires after each write over Bluetooth, also after a failed one: the result comes from the server.
    this.#life.own(appEvents.on('NETWORK_CONNECT', this.#follow))
    this.#life.own(this.#asking.cancel)
    return this.#life.end
  }

  async toMobile() {
    await this.#begin(({ connectionStatus }) => connectionStatus === '4G')
    const { write } = this.#page
    this.#trace(write ? 'blue_to_4g' : 'api_to_4g')
    if (write) return write({ action: 'switch_network' })
    // Not `#life`: the confirmed command is sent even if the page has closed.
    await new Scope().pause(BETWEEN_COMMANDS)
    await this.#send('closeWifi', {}, t('networkSetting.toast.error_please_try_again'))
  }

  async join(ssid: string, password: string) {
    await this.#begin(({ connectionName }) => connectionName === ssid)
    const { write, toySn } = this.#page
    if (write) {
      await dataOrToast(DccDeviceApi.mutate('saveWifi', toySn, { ssid, password }))
      this.#trace('blue_to_wifi')
      return write({ ssid, pwd: password })
    }
    this.#trace('api_to_wifi')
    await this.#send('openWifi', { ssid, password }, '未知异常，请稍后重试')
  }

  /** Drops the result of the previous change, here and on the server. It would be taken for that of the new one. */
  async #begin(isDone: (connection: NetConnectionInfo) => boolean) {
    this.#asking.cancel()
    this.isRunning = true
    const isDropped = await dataOrToast(DccDeviceApi.mutate('switchNet', this.#page.toySn))
    this.#isDone = isDropped ? undefined : isDone
  }

  /** @param words shown after a refusal without a message */
  async #send(command: 'openWifi' | 'closeWifi', wifi: object, words: string) {
    try {
      await DccDeviceApi.mutate(command, this.#page.toySn, wifi)
    } catch (error) {
      const mayHaveArrived = error instanceof NoAnswer && !error.isExplained && (await this.#hasLeft(error))
      if (!mayHaveArrived) {
        toastError(error, words)
        return this.#end(false)
      }
    }
    this.#follow()
  }

  /** Some phones always say that they are offline: only a question that no server answers proves it. */
  async #hasLeft(failure: NoAnswer): Promise<boolean> {
    if (failure.loss !== 'offline') return true
    return checkOutcome(failure, () => this.#status()).then(
      () => true,
      error => !(error instanceof NoAnswer && error.isNetworkError),
    )
  }

  #follow = (obstacle?: WifiObstacle | 'switchedOff') => {
    if (this.#life.isEnded) return
    if (obstacle) {
      this.#trace('wifi_connect_fail')
      return this.#end(false, obstacle)
    }
    runInAction(() => (this.isRunning = true))
    const deadline = Date.now() + SWITCH_TIMEOUT
    void this.#asking.run(async (_signal, wait) => {
      for (;;) {
        await wait(this.#life.pause(POLL_INTERVAL))
        // Failures are expected here: the badge restarts, and the phone may be changing its own network.
        const status = await wait(this.#status().catch(() => undefined))
        if (status === NetSwitchStatus.success) return 'wifi_connect_success'
        if (status === NetSwitchStatus.fail) return 'wifi_connect_fail'
        if (Date.now() >= deadline) return 'wifi_connect_timeout'
      }
    }, this.#heard)
  }

  /** Resolves with a `NetSwitchStatus` once the change has ended. */
  async #status() {
    const { toySn } = this.#page
    if (!this.#isDone)
      return (await DccDeviceApi.query<{ switchStatus?: number }>('getSwitchNet', toySn)).data?.switchStatus
    const { data = {} } = await DccDeviceApi.query<NetConnectionInfo>('queryNetConnectionInfo', toySn)
    return this.#isDone(data) ? NetSwitchStatus.success : undefined
  }

  #heard = (outcome: 'wifi_connect_success' | 'wifi_connect_fail' | 'wifi_connect_timeout') => {
    this.#trace(outcome)
    const hasWorked = outcome === 'wifi_connect_success'
    if (!hasWorked) toast(t('networkSetting.toast.the_network_connection_is_abnormal'))
    this.#end(hasWorked)
  }

  #end(hasWorked: boolean, obstacle?: WifiObstacle | 'switchedOff') {
    if (this.#life.isEnded) return
    runInAction(() => (this.isRunning = false))
    noteChange()
    void this.#page.switched(hasWorked, obstacle)
  }

  /** Without the network's name and password. */
  #trace = (when: string) => EventTracker.customEventWithNode('connect', { when, toySn: this.#page.toySn })
}
