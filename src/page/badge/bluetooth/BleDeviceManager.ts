import type { WifiObstacle } from '../../../config/Constants'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { withTimeout } from '../../../core/withTimeout'
import { type BluetoothDevice, type BluetoothLink, openBluetooth } from '../../../native/bluetooth'
import { BadgeScan, nameOf, type ScanListener, trace } from './BadgeScan'
import {
  type BleDeviceInfo,
  type BleWifiCommand,
  ReadUUID,
  readDeviceInfo,
  ServiceUUID,
  WriteUUID,
  writeCommand,
} from './BleConstants'

const log = createLog('BleDeviceManager')

/** Time-out of each Bluetooth operation. */
const ANSWER_TIMEOUT = 20 * SECOND
const POLL_INTERVAL = SECOND
/** Time-out for joining a Wi-Fi. Afterwards only the badge's own screen tells the result. */
const JOIN_TIMEOUT = MINUTE

/** `SWITCHED_OFF`: a command wasn't sent because the phone's Bluetooth is off; the user was asked to switch it on. */
export type BleFailure =
  'UNKNOWN' | 'SCAN_TIMEOUT' | 'CONNECT_FAILURE' | 'DISCONNECTED' | 'WIFI_SETTING_FAILURE' | 'SWITCHED_OFF'

export interface BleListener extends ScanListener {
  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo): void
  /**
   * The badge has taken the command. `outcome` is undefined for older badges, which don't report whether they joined.
   */
  onWifiSettingDone(outcome?: 'joined' | WifiObstacle): void
  onError(failure: BleFailure): void
}

const wordsOf = (error: unknown) => (error instanceof Error && error.message) || 'unknown error'

/** iOS has no time-out of its own for a badge that is out of range. */
const answerOf = <T>(step: Promise<T>) =>
  withTimeout(step, ANSWER_TIMEOUT, () => new Error('The badge doesn’t answer'))

/**
 * Scans for badges over Bluetooth, reads the chosen one's `BleDeviceInfo` and writes commands to it. One badge at a
 * time.
 */
export class BleDeviceManager {
  readonly #listener: BleListener
  readonly #bluetooth = openBluetooth()
  /** The operation in flight; `disconnect` drops its result. */
  readonly #talk = new LatestTask()
  readonly #scan: BadgeScan
  readonly #life = new Scope()
  /** The link to the chosen badge, also while it is being opened. */
  #link?: BluetoothLink
  /** `source` of the chosen badge. */
  #source?: string

  constructor(listener: BleListener) {
    this.#listener = listener
    this.#scan = new BadgeScan(this.#bluetooth, listener)
  }

  /** Starts a new scan; drops the link and the badges found before. */
  startScaning() {
    trace('ble_scan')
    this.stopScanning()
    this.disconnect()
    this.#scan.start()
  }

  /** Opens the system's dialog or settings for what is missing for a scan. */
  switchOn() {
    this.#scan.switchOn()
  }

  stopScanning() {
    this.#scan.stop()
  }

  /** Connects to a badge and reads its `BleDeviceInfo`. Drops the link to any other badge. */
  async connectBle(device: BluetoothDevice): Promise<void> {
    trace('ble_connect_start', nameOf(device))
    this.disconnect()
    let isTraced = false
    const connected = this.#talk.run(
      async (_signal, wait) => {
        const link = this.#bluetooth.connect(device)
        this.#link = link
        await wait(answerOf(link.opened))
        this.stopScanning()
        trace('ble_connect_isConnected', nameOf(device))
        const value = await wait(answerOf(link.read(ServiceUUID, ReadUUID)))
        if (value) return readDeviceInfo(value)
        trace('ble_connect_readFailure', nameOf(device))
        isTraced = true
        throw new Error('No toySn received!')
      },
      info => {
        trace('ble_connect_readSuccess', { ...nameOf(device), info: JSON.stringify(info) })
        this.#source = info.source
        this.#watch(device)
        this.#listener.onDeviceConnected(device, info)
      },
    )
    await connected.catch(error => {
      log.warn('a badge was not connected', { error })
      if (!isTraced) trace('ble_connect_connectFailure', { ...nameOf(device), error: wordsOf(error) })
      this.disconnect()
      this.#listener.onError('CONNECT_FAILURE')
    })
  }

  #watch(device: BluetoothDevice) {
    this.#link?.onLost(reason => {
      log.warn('a badge has gone', { device: device.id, reason })
      this.#link = undefined
      if (!this.#source) this.#listener.onError('DISCONNECTED')
    })
  }

  /** Writes once, without a retry: after a lost answer the badge may have taken the command all the same. */
  async sendWifiConfigure(device: BluetoothDevice, command: BleWifiCommand): Promise<void> {
    const { ssid, pwd, ...facts } = { ssid: '', pwd: '', ...command }
    trace('wifi_connect_startSend', { ...nameOf(device), data: JSON.stringify(facts) })
    const sent = this.#talk.run(
      async (_signal, wait) => {
        // The link may have been lost while the user typed the password.
        const isLost = !this.#link
        const link = this.#link ?? this.#bluetooth.connect(device)
        this.#link = link
        await wait(answerOf(link.opened))
        if (isLost) this.#watch(device)
        await wait(answerOf(link.write(ServiceUUID, WriteUUID, writeCommand(command))))
        trace('wifi_connect_sendSuccess', nameOf(device))
        // The badge has the command, so a link that is lost from here on is no failure.
        return 'ssid' in command ? wait(this.#outcome(link).catch(() => undefined)) : undefined
      },
      outcome => this.#listener.onWifiSettingDone(outcome),
    )
    await sent.catch(async () => {
      // Without the error: its message may contain the password.
      log.warn('a badge took no network', { device: device.id })
      trace('wifi_connect_sendError', { ...nameOf(device), result: 'refused' })
      // The link may be dead without a report; the next attempt opens a new one.
      this.disconnect()
      const isOff = await this.#scan.offerIfOff()
      this.#listener.onError(isOff ? 'SWITCHED_OFF' : 'WIFI_SETTING_FAILURE')
    })
  }

  /** Polls the badge until it has joined the Wi-Fi or failed. */
  async #outcome(link: BluetoothLink) {
    for (const end = Date.now() + JOIN_TIMEOUT; Date.now() < end; ) {
      const { wifi } = readDeviceInfo((await answerOf(link.read(ServiceUUID, ReadUUID))) ?? '')
      if (wifi !== 'joining') return wifi
      await this.#life.pause(POLL_INTERVAL)
    }
  }

  disconnect() {
    this.#talk.cancel()
    this.#link?.close()
    this.#link = undefined
  }

  /** Final: a released manager can't be started again. */
  release() {
    this.#life.end()
    this.stopScanning()
    this.disconnect()
    this.#bluetooth.close()
  }
}
