import { makeAutoObservable, observableRef } from 'mobx'
import { Keyboard } from 'react-native'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { isAndroid } from '../../../native/platform'
import { wifi } from '../../../native/wifi'
import { PermissionManager } from '../../../services/PermissionManager'
import { toast } from '../../../services/Toast'
import type { BleDeviceInfo } from './BleConstants'
import { BleDeviceManager, type BleFailure, type BleListener } from './BleDeviceManager'
import { currentWifi, orderWifi } from './nearbyWifi'

const log = createLog('BadgeProvision')

/** Gives a badge its Wi-Fi without any server: finds it, asks for a network, hands that over. */
export class BadgeProvision implements BleListener {
  stage: 'scanning' | 'wifi' | 'submitting' = 'scanning'
  devices: BluetoothDevice[] = []
  scanning = true
  isBluetoothOff = false
  connectingId = ''
  deviceName = ''
  /** The chosen badge is still there. */
  isLinked = false
  wifiName = ''
  wifiPassword = ''
  /** Names to choose from; the last row of the list is for any other. */
  networks: readonly string[] = []
  /** The name is typed, not chosen. */
  manualWifi = false
  wifiLoading = false
  readonly #close: () => void
  readonly #manager = new BleDeviceManager(this)
  readonly #asking = new Latest()
  readonly #looking = new Latest()
  #device?: BluetoothDevice

  constructor(close: () => void) {
    this.#close = close
    makeAutoObservable(this, { devices: observableRef, networks: observableRef }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(() => this.#manager.release())
    life.own(this.#asking.cancel)
    life.own(this.#looking.cancel)
    void this.rescan()
    return life.end
  }

  async rescan() {
    this.stage = 'scanning'
    this.scanning = true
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

  onPressDevice(device: BluetoothDevice) {
    if (this.connectingId) return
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
    this.#device = device
    this.deviceName = device.name || dev
    this.connectingId = ''
    this.isLinked = true
    this.stage = 'wifi'
    void this.fetchWifiList()
  }

  // The network

  async fetchWifiList() {
    if (this.wifiLoading) return
    this.wifiLoading = true
    await this.#looking.run(async () => {
      try {
        if (isAndroid && !(await PermissionManager.checkLocationPermission())) throw new Error('refused')
        const current = await currentWifi()
        return orderWifi(isAndroid ? await wifi.namesNearby() : [], current)
      } catch (error) {
        log.warn('the networks nearby are not known', { error })
        toast(t('bluetoothProvision.toast.couldn_t_load_the_wi'))
        return []
      }
    }, this.#showNetworks)
  }

  #showNetworks = (networks: string[]) => {
    this.wifiLoading = false
    // Who has chosen or typed one meanwhile keeps it.
    const isTyped = this.manualWifi && this.wifiName !== ''
    this.networks = networks
    if (!isTyped && !networks.includes(this.wifiName)) this.onWifiSelected(0)
  }

  /** The row of the list that is chosen; the one after the names is for any other network. */
  get selectedWifiIndex() {
    return this.manualWifi ? this.networks.length : this.networks.indexOf(this.wifiName)
  }

  onWifiSelected(index: number) {
    this.wifiName = this.networks[index] ?? ''
    this.manualWifi = index >= this.networks.length
  }

  onWifiNameChange(name: string) {
    this.wifiName = name.trim()
  }

  /** As it is typed: blanks may belong to it. */
  onWifiPasswordChange(password: string) {
    this.wifiPassword = password
  }

  get canSubmit() {
    return this.wifiName !== '' && this.stage === 'wifi'
  }

  submit() {
    if (!this.canSubmit || !this.#device) return
    Keyboard.dismiss()
    this.stage = 'submitting'
    void this.#manager.sendWifiConfigure(this.#device, { ssid: this.wifiName, pwd: this.wifiPassword })
  }

  onWifiSettingDone() {
    toast(t('bluetoothProvision.toast.wi_fi_setup_details_sent'))
    this.#close()
  }

  onError(failure: BleFailure) {
    // A scan that ends by itself says nothing of the badge that is being connected.
    this.scanning = false
    if (failure === 'SCAN_TIMEOUT') return
    if (failure === 'DISCONNECTED') this.isLinked = false
    // The transfer tells by itself how it ended.
    if (failure === 'DISCONNECTED' && this.stage === 'submitting') return
    this.connectingId = ''
    if (failure === 'WIFI_SETTING_FAILURE') this.stage = 'wifi'
    toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
  }
}
