import { EventTracker } from '../../../analytics/EventTracker'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { Router } from '../../../navigation/Router'
import { toast } from '../../../services/Toast'
import { BadgesAround, type Handover } from './BadgesAround'
import type { BleDeviceInfo, BleWifiCommand } from './BleConstants'

/** Finds a bound badge that has lost its network, and hands the Bluetooth link to the page that sets a new one. */
export class BadgeSearch {
  readonly around = new BadgesAround(this)
  readonly start = this.around.start
  readonly #badge: { toySn: string; macId: string }
  /** The connected badge; undefined after `disconnect`. */
  #device?: BluetoothDevice

  constructor({ toySn = '', macId = '' }: { toySn?: string; macId?: string }) {
    this.#badge = { toySn, macId }
  }

  onDeviceConnected(device: BluetoothDevice, { dev }: BleDeviceInfo) {
    this.#device = device
    const { toySn, macId } = this.#badge
    const trace = (when: string) =>
      EventTracker.customEventWithNode('connect', { when, macId, deviceId: dev, toySn })
    trace('check_start')
    if (macId !== dev) {
      toast(t('bluetoothSearch.toast.device_connection_error_please_try'))
      trace('check_error')
      return this.disconnect()
    }
    trace('check_success')
    const link = { isBluetooth: true, callback: this.connect, disconnect: this.disconnect }
    Router.gotoPage('NetworkSettingPage', { toySn, macId, ...link })
  }

  /** Writes the command once. If the badge doesn't report the result, the network page polls the server for it. */
  connect = (command: BleWifiCommand) => {
    if (this.#device) this.around.send(this.#device, command)
    else this.onSent('failed')
  }

  onSent(handover: Handover) {
    const isKnown = handover === 'password' || handover === 'missing' || handover === 'switchedOff'
    appEvents.emit('NETWORK_CONNECT', isKnown ? handover : undefined)
  }

  disconnect = () => {
    this.around.leave(this.#device)
    this.#device = undefined
  }
}
