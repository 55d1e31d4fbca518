import { Linking } from 'react-native'
import { EventTracker } from '../../../analytics/EventTracker'
import { appEvents } from '../../../core/AppEvents'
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
  type BluetoothScanFailure,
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
/** For each step of a talk with a badge. */
const LONGEST_ANSWER = 20 * SECOND
/** The screen has come to rest by then. */
const ALERT_DELAY = 500

export type BleFailure =
  'UNKNOWN' | 'SCAN_TIMEOUT' | 'CONNECT_FAILURE' | 'DISCONNECTED' | 'WIFI_SETTING_FAILURE'

/** What has to be switched on, or allowed, before badges can be looked for. */
export type Missing = 'bluetooth' | 'location'

export interface BleListener {
  /** The scan begins by itself as soon as nothing is missing any more. */
  onBleStateChanged(missing?: Missing): void
  /** All badges of this scan, in the order in which they were found. */
  onDeviceFound(devices: BluetoothDevice[]): void
  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo): void
  /** The badge has taken the command; whether it reaches the network is another matter. */
  onWifiSettingDone(): void
  onError(failure: BleFailure): void
}

const bluetoothRequest = () => t('common.text.app_name') + t('device.text.request_to_turn_on_bluetooth')

export const requestFor = (missing: Missing) =>
  missing === 'bluetooth' ? bluetoothRequest() : t('device.text.location_is_off')

const trace = (when: string, facts?: Record<string, unknown>) =>
  EventTracker.customEventWithNode('connect', { when, ...facts })
const nameOf = ({ id, name }: BluetoothDevice) => ({ device_name: name ?? '', device_id: id })
const wordsOf = (error: unknown) => (error instanceof Error && error.message) || 'unknown error'

/** Its address is private: some iPhones refuse it. From the app’s own page it is a step back. */
const openBluetoothSettings = () => Linking.openURL('App-Prefs:Bluetooth').catch(() => Linking.openSettings())

/** Fails when the badge lets the phone wait: an iPhone does so for ever. */
async function inTime<T>(answer: Promise<T>): Promise<T> {
  const patience = new Scope()
  const limit = new Promise<never>((_, fail) => {
    patience.after(LONGEST_ANSWER, () => fail(new Error('The badge doesn’t answer')))
  })
  try {
    return await Promise.race([answer, limit])
  } finally {
    patience.end()
  }
}

/** Finds badges over Bluetooth, asks the chosen one who it is, and hands it a network. One badge at a time. */
export class BleDeviceManager {
  readonly #listener: BleListener
  readonly #bluetooth = openBluetooth()
  /** With the chosen badge; what comes of it after `disconnect` concerns nobody. */
  readonly #talk = new Latest()
  /** Watches the adapter; what it does while the adapter is in one state belongs to the session. */
  readonly #scan = new Scope()
  readonly #session = new Scope()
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
        return this.#look()
      case 'PoweredOff':
        return this.#waitForBluetooth(openBluetoothSettings)
      case 'Unauthorized':
        return this.#waitForBluetooth(Linking.openSettings)
      case 'Unsupported':
        log.warn('this phone has no Bluetooth')
        return this.#listener.onDeviceFound([])
      default:
        log.info('Bluetooth isn’t ready yet', { state })
    }
  }

  /** Leads to what is missing. */
  switchOn = () => {}

  /** Android asks by itself; an iPhone’s user has to go to the settings. */
  #waitForBluetooth(openSettings: () => Promise<unknown>) {
    this.#listener.onBleStateChanged('bluetooth')
    if (isAndroid) {
      this.switchOn = this.#bluetooth.askToSwitchOn
      return this.switchOn()
    }
    this.switchOn = () => background(openSettings(), 'opening the Bluetooth settings')
    this.#session.after(ALERT_DELAY, this.#askToSwitchOn)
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

  /** No phone tells when its location is switched on. That happens outside the app: whoever comes back may have done it. */
  #waitForLocation() {
    this.#session.clear()
    this.#session.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && this.#look()))
    this.switchOn = () =>
      background(
        Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS'),
        'opening the settings of the location',
      )
    this.#listener.onBleStateChanged('location')
  }

  #look() {
    this.#session.clear()
    this.#listener.onBleStateChanged()
    const devices: BluetoothDevice[] = []
    log.info('a scan begins')
    const found = (device: BluetoothDevice) => {
      const isNew = device.name && device.id && !devices.some(({ id }) => id === device.id)
      trace(isNew ? 'ble_find_valid' : 'ble_find_unValid', nameOf(device))
      if (!isNew) return
      devices.push(device)
      this.#listener.onDeviceFound([...devices])
    }
    const failed = ({ message, isLocationOff }: BluetoothScanFailure) => {
      log.warn('the scan reports an error', { message })
      trace('ble_find_error', { result: message || 'unknown error' })
      if (isLocationOff) this.#waitForLocation()
      else this.#listener.onError('UNKNOWN')
    }
    this.#session.own(this.#bluetooth.scan(ServiceUUID, found, failed))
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
    const connected = this.#talk.run(
      async (_signal, wait) => {
        const link = this.#bluetooth.connect(device)
        this.#link = link
        await wait(inTime(link.opened))
        this.stopScanning()
        trace('ble_connect_isConnected', nameOf(device))
        const value = await wait(inTime(link.read(ServiceUUID, ReadUUID)))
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
    const sent = this.#talk.run(
      async (_signal, wait) => {
        // The badge may have gone and come back while a password was typed.
        const link = this.#link ?? this.#bluetooth.connect(device)
        this.#link = link
        await wait(inTime(link.opened))
        await wait(inTime(link.write(ServiceUUID, WriteUUID, writeCommand(command))))
      },
      () => {
        trace('wifi_connect_sendSuccess', nameOf(device))
        this.#listener.onWifiSettingDone()
      },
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

  disconnect() {
    this.#talk.cancel()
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
