import { Linking } from 'react-native'
import { EventTracker } from '../../../analytics/EventTracker'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { GlobalMessageModal } from '../../../modals/GlobalMessageModal'
import {
  type BluetoothDevice,
  type BluetoothLink,
  type BluetoothState,
  openBluetooth,
} from '../../../native/bluetooth'
import { isAndroid } from '../../../native/platform'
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

const LONGEST_SCAN = 30 * SECOND
/** The screen has come to rest by then. */
const ALERT_DELAY = 500

export type BleFailure =
  'UNKNOWN' | 'SCAN_TIMEOUT' | 'CONNECT_FAILURE' | 'DISCONNECTED' | 'WIFI_SETTING_FAILURE'

export interface BleListener {
  /** False: Bluetooth is off, or the app may not use it. The scan begins by itself when that changes. */
  onBleStateChanged(isUsable: boolean): void
  /** All badges of this scan, in the order in which they were found. */
  onDeviceFound(devices: BluetoothDevice[]): void
  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo): void
  /** The badge has taken the command; whether it reaches the network is another matter. */
  onWifiSettingDone(): void
  onError(failure: BleFailure): void
}

export const bluetoothRequest = () =>
  t('common.text.app_name') + t('device.text.request_to_turn_on_bluetooth')

const trace = (when: string, facts?: Record<string, unknown>) =>
  EventTracker.customEventWithNode('connect', { when, ...facts })
const nameOf = ({ id, name }: BluetoothDevice) => ({ device_name: name ?? '', device_id: id })
const wordsOf = (error: unknown) => (error instanceof Error && error.message) || 'unknown error'

/** Finds badges over Bluetooth, asks the chosen one who it is, and hands it a network. One badge at a time. */
export class BleDeviceManager {
  readonly #listener: BleListener
  readonly #bluetooth = openBluetooth()
  readonly #connecting = new Latest()
  /** Watches the adapter; what it does while the adapter is in one state belongs to the session. */
  readonly #scan = new Scope()
  readonly #session = new Scope()
  /** Where an iPhone's user allows Bluetooth, or switches it on. */
  #settings = ''
  /** The connected badge, or the one that is being connected. */
  #link?: BluetoothLink

  constructor(listener: BleListener) {
    this.#listener = listener
  }

  /** Begins anew: what was found and connected before is given up. */
  startScaning() {
    trace('ble_scan')
    this.stopScanning()
    this.disconnect()
    const watched = this.#bluetooth.watchState(state => {
      trace('ble_state', { result: state })
      this.#session.clear()
      this.#follow(state)
    })
    this.#scan.own(watched)
  }

  #follow(state: BluetoothState) {
    switch (state) {
      case 'PoweredOn':
        this.#listener.onBleStateChanged(true)
        return this.#look()
      case 'PoweredOff':
      case 'Unauthorized':
        this.#listener.onBleStateChanged(false)
        this.#settings = state === 'Unauthorized' ? 'app-settings:' : 'App-Prefs:Bluetooth'
        if (isAndroid) this.switchOn()
        else this.#session.after(ALERT_DELAY, this.#askToSwitchOn)
        return
      case 'Unsupported':
        log.warn('this phone has no Bluetooth')
        return this.#listener.onDeviceFound([])
      default:
        log.info('Bluetooth isn’t ready yet', { state })
    }
  }

  /** Android asks by itself; an iPhone's user has to go to the settings. */
  switchOn = () => {
    if (isAndroid) this.#bluetooth.askToSwitchOn()
    else background(Linking.openURL(this.#settings), 'opening the Bluetooth settings')
  }

  #askToSwitchOn = () => {
    const shown = GlobalMessageModal.push({
      message: bluetoothRequest(),
      outsideCancel: true,
      buttons: [
        { title: t('common.title.cancel') },
        { title: t('device.title.open'), onPress: this.switchOn },
      ],
    })
    background(shown, 'asking for Bluetooth')
  }

  #look() {
    const devices: BluetoothDevice[] = []
    log.info('a scan begins')
    const stop = this.#bluetooth.scan(ServiceUUID, (error, device) => {
      if (error || !device) {
        log.warn('the scan reports an error', { error })
        trace('ble_find_error', { result: wordsOf(error) })
        return this.#listener.onError('UNKNOWN')
      }
      const isNew = device.name && device.id && !devices.some(({ id }) => id === device.id)
      trace(isNew ? 'ble_find_valid' : 'ble_find_unValid', nameOf(device))
      if (!isNew) return
      devices.push(device)
      this.#listener.onDeviceFound([...devices])
    })
    this.#session.own(stop)
    this.#session.after(LONGEST_SCAN, () => {
      this.stopScanning()
      this.#listener.onError('SCAN_TIMEOUT')
    })
  }

  stopScanning() {
    this.#session.clear()
    this.#scan.clear()
  }

  /** Reaches a badge and asks who it is. Whoever is chosen meanwhile takes its place. */
  async connectBle(device: BluetoothDevice): Promise<void> {
    trace('ble_connect_start', nameOf(device))
    this.disconnect()
    const connected = this.#connecting.run(
      async (signal, wait) => {
        const link = await this.#bluetooth.connect(device)
        // A badge that stays linked can't be found again, neither by this phone nor by others.
        if (signal.aborted) link.close()
        this.#link = await wait(link)
        this.stopScanning()
        trace('ble_connect_isConnected', nameOf(device))
        const value = await wait(link.read(ServiceUUID, ReadUUID))
        if (value) return readDeviceInfo(value)
        trace('ble_connect_readFailure', nameOf(device))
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
      trace('ble_connect_connectFailure', { ...nameOf(device), error: wordsOf(error) })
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
    try {
      // The badge may have gone and come back while a password was typed.
      this.#link ??= await this.#bluetooth.connect(device)
      await this.#link.write(ServiceUUID, WriteUUID, writeCommand(command))
    } catch {
      // The error may quote what was written.
      log.warn('a badge took no network', { device: device.id })
      trace('wifi_connect_sendError', { ...nameOf(device), result: 'refused' })
      return this.#listener.onError('WIFI_SETTING_FAILURE')
    }
    trace('wifi_connect_sendSuccess', nameOf(device))
    this.#listener.onWifiSettingDone()
  }

  disconnect() {
    this.#connecting.cancel()
    this.#link?.close()
    this.#link = undefined
  }

  /** For good. */
  release() {
    this.stopScanning()
    this.disconnect()
    this.#bluetooth.close()
  }
}
