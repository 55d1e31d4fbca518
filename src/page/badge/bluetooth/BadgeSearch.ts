import { makeAutoObservable, observableRef } from 'mobx'
import { EventTracker } from '../../../analytics/EventTracker'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { Router } from '../../../navigation/Router'
import { PermissionManager } from '../../../services/PermissionManager'
import { toast } from '../../../services/Toast'
import type { BleDeviceInfo, BleWifiCommand } from './BleConstants'
import { BleDeviceManager, type BleFailure, type BleListener } from './BleDeviceManager'

/** Reaches a badge that has lost its network, and hands the link to the page that gives it another one. */
export class BadgeSearch implements BleListener {
  devices: BluetoothDevice[] = []
  scanning = true
  isBluetoothOff = false
  connectingId = ''
  readonly #badge: { toySn: string; macId: string }
  readonly #manager = new BleDeviceManager(this)
  /** The connected badge, once it has shown that it is the wanted one. */
  #device?: BluetoothDevice

  constructor({ toySn = '', macId = '' }: { toySn?: string; macId?: string }) {
    this.#badge = { toySn, macId }
    makeAutoObservable(this, { devices: observableRef }, { autoBind: true })
  }

  start() {
    this.rescan()
    return () => this.#manager.release()
  }

  rescan() {
    this.scanning = true
    this.devices = []
    this.connectingId = ''
    this.#manager.startScaning()
    // Whoever refused reads where to allow it; the scan says by itself what it lacks.
    void PermissionManager.requestBluetoothPermission()
  }

  switchOn() {
    this.#manager.switchOn()
  }

  onPressItem(device: BluetoothDevice) {
    this.connectingId = device.id
    void this.#manager.connectBle(device)
  }

  onBleStateChanged(isUsable: boolean) {
    this.isBluetoothOff = !isUsable
  }

  onDeviceFound(devices: BluetoothDevice[]) {
    this.devices = devices
    this.scanning = false
  }

  onDeviceConnected(device: BluetoothDevice, { dev }: BleDeviceInfo) {
    this.connectingId = ''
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

  /** Writes once. Taken or not, the network page learns from the servers what became of it. */
  connect(command: BleWifiCommand) {
    if (this.#device) void this.#manager.sendWifiConfigure(this.#device, command)
    else this.onWifiSettingDone()
  }

  onWifiSettingDone() {
    appEvents.emit('NETWORK_CONNECT')
  }

  onError(failure: BleFailure) {
    this.scanning = false
    if (failure === 'SCAN_TIMEOUT') return
    if (this.connectingId || failure === 'UNKNOWN')
      toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
    this.connectingId = ''
    if (failure === 'WIFI_SETTING_FAILURE') this.onWifiSettingDone()
  }

  /** Ends the link; the badge can be found again by another search. */
  disconnect() {
    this.#manager.disconnect()
    this.devices = this.devices.filter(({ id }) => id !== this.#device?.id)
    this.#device = undefined
  }
}
