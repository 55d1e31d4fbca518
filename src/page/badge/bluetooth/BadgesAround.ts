import { makeAutoObservable, observableRef } from 'mobx'
import type { WifiObstacle } from '../../../config/Constants'
import { Latest } from '../../../core/Latest'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { PermissionManager } from '../../../services/PermissionManager'
import { toast } from '../../../services/Toast'
import type { Missing } from './BadgeScan'
import type { BleDeviceInfo, BleWifiCommand } from './BleConstants'
import { BleDeviceManager, type BleFailure, type BleListener } from './BleDeviceManager'

/** What became of a network that was handed over. `failed`: the badge hasn't taken it, or nobody knows. `taken`: it says no more. */
export type Handover = 'failed' | 'taken' | 'joined' | WifiObstacle

/** What a page does with the badge that was chosen. */
interface BadgeUser {
  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo): void
  /** It has gone by itself. */
  onLost?(): void
  onSent(handover: Handover): void
}

/** The badges around the phone, and the one among them that is chosen. */
export class BadgesAround implements BleListener {
  devices: BluetoothDevice[] = []
  /** Nothing was found yet. */
  scanning = true
  /** Whoever switches their badge on now is found by another search only. */
  isOver = false
  missing?: Missing
  connectingId = ''
  readonly #page: BadgeUser
  readonly #manager = new BleDeviceManager(this)
  readonly #asking = new Latest()

  constructor(page: BadgeUser) {
    this.#page = page
    makeAutoObservable(this, { devices: observableRef }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(() => this.#manager.release())
    life.own(this.#asking.cancel)
    void this.rescan()
    return life.end
  }

  async rescan() {
    this.scanning = true
    this.isOver = false
    this.devices = []
    this.connectingId = ''
    await this.#asking.run(
      () => PermissionManager.requestBluetoothPermission(),
      isAllowed => {
        this.scanning = isAllowed
        if (isAllowed) this.#manager.startScaning()
      },
    )
  }

  switchOn() {
    this.#manager.switchOn()
  }

  /** Whoever is chosen meanwhile takes the place of a badge that doesn't answer. */
  join(device: BluetoothDevice) {
    if (this.connectingId === device.id) return
    this.connectingId = device.id
    void this.#manager.connectBle(device)
  }

  send(device: BluetoothDevice, command: BleWifiCommand) {
    void this.#manager.sendWifiConfigure(device, command)
  }

  /** Ends the link; the badge can be found again by another search. */
  leave(device?: BluetoothDevice) {
    this.#manager.disconnect()
    this.devices = this.devices.filter(({ id }) => id !== device?.id)
  }

  onBleStateChanged(missing?: Missing) {
    this.missing = missing
  }

  onDeviceFound(devices: BluetoothDevice[]) {
    this.devices = devices
    this.scanning = false
  }

  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo) {
    this.connectingId = ''
    this.isOver = true
    this.#page.onDeviceConnected(device, info)
  }

  onWifiSettingDone(outcome: Handover = 'taken') {
    this.#page.onSent(outcome)
  }

  onError(failure: BleFailure) {
    this.scanning = false
    this.isOver = true
    switch (failure) {
      // Says nothing of the badge that is being connected.
      case 'SCAN_TIMEOUT':
        return
      case 'DISCONNECTED':
        return this.#page.onLost?.()
      case 'WIFI_SETTING_FAILURE':
        return this.#page.onSent('failed')
      default:
        this.connectingId = ''
        toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
    }
  }
}
