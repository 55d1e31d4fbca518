import { makeAutoObservable, observableRef } from 'mobx'
import type { WifiObstacle } from '../../../config/Constants'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { PermissionManager } from '../../../services/PermissionManager'
import { toast } from '../../../services/Toast'
import type { Missing } from './BadgeScan'
import type { BleDeviceInfo, BleWifiCommand } from './BleConstants'
import { BleDeviceManager, type BleFailure, type BleListener } from './BleDeviceManager'

/**
 * Result of handing a Wi-Fi to a badge. `failed`: the badge hasn't taken it, or the answer was lost. `switchedOff`: the
 * phone's Bluetooth is off, and the user was asked to switch it on. `taken`: the badge has the Wi-Fi, and doesn't report
 * whether it joined.
 */
export type Handover = 'failed' | 'switchedOff' | 'taken' | 'joined' | WifiObstacle

/** The page that uses the chosen badge. */
interface BadgeUser {
  onDeviceConnected(device: BluetoothDevice, info: BleDeviceInfo): void
  /** The badge has closed the link. */
  onLost?(): void
  onSent(handover: Handover): void
}

/** The badges nearby, and the Bluetooth link to the chosen one. */
export class BadgesAround implements BleListener {
  devices: BluetoothDevice[] = []
  /** A search is running and has found nothing yet. */
  scanning = true
  /** The search has ended: a badge that is switched on now needs another one. */
  isOver = false
  missing?: Missing
  connectingId = ''
  readonly #page: BadgeUser
  readonly #manager = new BleDeviceManager(this)
  readonly #asking = new LatestTask()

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

  /** Connects to a badge; one that is still being connected is dropped. */
  join(device: BluetoothDevice) {
    if (this.connectingId === device.id) return
    this.connectingId = device.id
    void this.#manager.connectBle(device)
  }

  send(device: BluetoothDevice, command: BleWifiCommand) {
    void this.#manager.sendWifiConfigure(device, command)
  }

  /** Closes the link and removes the badge from the list; another search finds it again. */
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
      // The end of the scan doesn't concern a connection in progress.
      case 'SCAN_TIMEOUT':
        return
      case 'DISCONNECTED':
        return this.#page.onLost?.()
      case 'WIFI_SETTING_FAILURE':
        return this.#page.onSent('failed')
      case 'SWITCHED_OFF':
        return this.#page.onSent('switchedOff')
      default:
        this.connectingId = ''
        toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
    }
  }
}
