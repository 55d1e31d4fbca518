import type { WifiObstacle } from '../../../config/Constants'
import { inTime } from '../../../core/inTime'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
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

const log = createLog('BLE')

/** For each step of a talk with a badge. */
const LONGEST_ANSWER = 20 * SECOND
const ASK_AGAIN = SECOND
/** After that nobody knows, and the badge says on its screen how it went. */
const LONGEST_JOIN = MINUTE

export type BleFailure =
  'UNKNOWN' | 'SCAN_TIMEOUT' | 'CONNECT_FAILURE' | 'DISCONNECTED' | 'WIFI_SETTING_FAILURE'

export interface BleListener extends ScanListener {
  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo): void
  /** The badge has taken the command. Older ones don't say whether they reached the network. */
  onWifiSettingDone(outcome?: 'joined' | WifiObstacle): void
  onError(failure: BleFailure): void
}

const wordsOf = (error: unknown) => (error instanceof Error && error.message) || 'unknown error'

/** An iPhone lets people wait for ever for a badge that has gone. */
const answerOf = <T>(step: Promise<T>) =>
  inTime(step, LONGEST_ANSWER, () => new Error('The badge doesn’t answer'))

/** Finds badges over Bluetooth, asks the chosen one who it is, and hands it a network. One badge at a time. */
export class BleDeviceManager {
  readonly #listener: BleListener
  readonly #bluetooth = openBluetooth()
  /** With the chosen badge; what comes of it after `disconnect` concerns nobody. */
  readonly #talk = new Latest()
  readonly #scan: BadgeScan
  readonly #life = new Scope()
  /** The connected badge, or the one that is being connected. */
  #link?: BluetoothLink

  constructor(listener: BleListener) {
    this.#listener = listener
    this.#scan = new BadgeScan(this.#bluetooth, listener)
  }

  /** Begins anew: what was found and connected before is given up. */
  startScaning() {
    trace('ble_scan')
    this.stopScanning()
    this.disconnect()
    this.#scan.start()
  }

  /** Leads to what is missing for a scan. */
  switchOn() {
    this.#scan.switchOn()
  }

  stopScanning() {
    this.#scan.stop()
  }

  /** Reaches a badge and asks who it is. Whoever is chosen meanwhile takes its place. */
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
        this.#watch(device, info)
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

  #watch(device: BluetoothDevice, { source }: BleDeviceInfo) {
    this.#link?.onLost(reason => {
      log.warn('a badge has gone', { device: device.id, reason })
      this.#link = undefined
      if (!source) this.#listener.onError('DISCONNECTED')
    })
  }

  /** One write, never repeated: the badge may have taken it although no answer came. */
  async sendWifiConfigure(device: BluetoothDevice, command: BleWifiCommand): Promise<void> {
    const { pwd, ...facts } = { pwd: '', ...command }
    trace('wifi_connect_startSend', { ...nameOf(device), data: JSON.stringify(facts) })
    const sent = this.#talk.run(
      async (_signal, wait) => {
        // The badge may have gone and come back while a password was typed.
        const link = this.#link ?? this.#bluetooth.connect(device)
        this.#link = link
        await wait(answerOf(link.opened))
        await wait(answerOf(link.write(ServiceUUID, WriteUUID, writeCommand(command))))
        trace('wifi_connect_sendSuccess', nameOf(device))
        // It has its order, whatever becomes of the link now.
        return 'ssid' in command ? wait(this.#outcome(link).catch(() => undefined)) : undefined
      },
      outcome => this.#listener.onWifiSettingDone(outcome),
    )
    await sent.catch(() => {
      // The error may quote what was written.
      log.warn('a badge took no network', { device: device.id })
      trace('wifi_connect_sendError', { ...nameOf(device), result: 'refused' })
      // A link may be dead without a word: the next try makes a new one.
      this.disconnect()
      this.#listener.onError('WIFI_SETTING_FAILURE')
    })
  }

  /** Asks the badge until it has reached the network, or hasn't. */
  async #outcome(link: BluetoothLink) {
    for (const end = Date.now() + LONGEST_JOIN; Date.now() < end; ) {
      const { wifi } = readDeviceInfo((await answerOf(link.read(ServiceUUID, ReadUUID))) ?? '')
      if (wifi !== 'joining') return wifi
      await this.#life.pause(ASK_AGAIN)
    }
  }

  disconnect() {
    this.#talk.cancel()
    this.#link?.close()
    this.#link = undefined
  }

  /** Nothing starts it again. */
  release() {
    this.#life.end()
    this.stopScanning()
    this.disconnect()
    this.#bluetooth.close()
  }
}
