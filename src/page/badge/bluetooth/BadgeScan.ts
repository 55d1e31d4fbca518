import { Linking } from 'react-native'
import { EventTracker } from '../../../analytics/EventTracker'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { GlobalMessageModal } from '../../../modals/GlobalMessageModal'
import type {
  Bluetooth,
  BluetoothDevice,
  BluetoothScanFailure,
  BluetoothState,
} from '../../../native/bluetooth'
import { isAndroid } from '../../../native/platform'
import { ServiceUUID } from './BleConstants'

const log = createLog('BadgeScan')

const SCAN_TIMEOUT = 30 * SECOND
/** Milliseconds until the page's opening animation has ended. */
const ALERT_DELAY = 500

/** What has to be switched on or allowed before a scan. */
export type Missing = 'bluetooth' | 'location'

export interface ScanListener {
  /** `missing` is undefined once a scan can run; it then begins by itself. */
  onBleStateChanged(missing?: Missing): void
  /** Called with all badges of this scan, in the order found. */
  onDeviceFound(devices: BluetoothDevice[]): void
  onError(failure: 'UNKNOWN' | 'SCAN_TIMEOUT'): void
}

const bluetoothRequest = () => t('common.text.app_name') + t('device.text.request_to_turn_on_bluetooth')

export const requestFor = (missing: Missing) =>
  missing === 'bluetooth' ? bluetoothRequest() : t('device.text.location_is_off')

export const trace = (when: string, facts?: Record<string, unknown>) =>
  EventTracker.customEventWithNode('connect', { when, ...facts })
export const nameOf = ({ id, name }: BluetoothDevice) => ({ device_name: name ?? '', device_id: id })

/** This address is private, and some iOS versions refuse it. The fallback is the app's own page in the settings. */
const openBluetoothSettings = () => Linking.openURL('App-Prefs:Bluetooth').catch(() => Linking.openSettings())

/** Scans for badges over Bluetooth, and reports what is missing for a scan. */
export class BadgeScan {
  readonly #listener: ScanListener
  readonly #bluetooth: Bluetooth
  /** `#watch` holds the subscription to the adapter's state, `#session` what runs during one state. */
  readonly #watch = new Scope()
  readonly #session = new Scope()

  constructor(bluetooth: Bluetooth, listener: ScanListener) {
    this.#bluetooth = bluetooth
    this.#listener = listener
  }

  start() {
    const watched = this.#bluetooth.watchState(state => {
      trace('ble_state', { result: state })
      this.#session.clear()
      this.#follow(state)
    })
    this.#watch.own(watched)
  }

  stop() {
    this.#session.clear()
    this.#watch.clear()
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

  /** Opens the system's dialog or settings for what is missing; set when something is. */
  switchOn = () => {}

  /** For failures after the scan: offers to switch Bluetooth on if it is off. Resolves with whether it is. */
  offerIfOff = (): Promise<boolean> =>
    new Promise(resolve => {
      const asked = this.#bluetooth.watchState(state => {
        end()
        const isOff = state === 'PoweredOff'
        if (isOff) this.#offer(openBluetoothSettings)
        resolve(isOff)
      })
      const end = this.#watch.own(asked)
    })

  #waitForBluetooth(openSettings: () => Promise<unknown>) {
    this.#listener.onBleStateChanged('bluetooth')
    this.#offer(openSettings)
  }

  /** Android has a dialog that switches Bluetooth on; on iOS the user has to open the settings. */
  #offer(openSettings: () => Promise<unknown>) {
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
    this.#session.own(GlobalMessageModal.dismiss)
  }

  /** No event tells when the location service is switched on, so each return to the app tries another scan. */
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
    this.#session.after(SCAN_TIMEOUT, () => {
      this.stop()
      this.#listener.onError('SCAN_TIMEOUT')
    })
  }
}
