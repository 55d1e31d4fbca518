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
import { BadgesAround } from './BadgesAround'
import type { BleDeviceInfo } from './BleConstants'
import { currentWifi, orderWifi } from './nearbyWifi'

const log = createLog('BadgeProvision')

/** Gives a badge its Wi-Fi without any server: finds it, asks for a network, hands that over. */
export class BadgeProvision {
  readonly around = new BadgesAround(this)
  stage: 'scanning' | 'wifi' | 'submitting' = 'scanning'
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
  readonly #looking = new Latest()
  #device?: BluetoothDevice

  constructor(close: () => void) {
    this.#close = close
    makeAutoObservable(this, { around: false, networks: observableRef }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(this.around.start())
    life.own(this.#looking.cancel)
    return life.end
  }

  onDeviceConnected(device: BluetoothDevice, { dev }: BleDeviceInfo) {
    this.#device = device
    this.deviceName = device.name || dev
    this.isLinked = true
    this.stage = 'wifi'
    void this.fetchWifiList()
  }

  // The network

  async fetchWifiList() {
    if (this.wifiLoading) return
    this.wifiLoading = true
    await this.#looking.run(async () => {
      let current = ''
      try {
        if (isAndroid && !(await PermissionManager.checkLocationPermission())) throw new Error('refused')
        current = await currentWifi()
        return orderWifi(isAndroid ? await wifi.namesNearby() : [], current)
      } catch (error) {
        log.warn('the networks nearby are not known', { error })
        toast(t('bluetoothProvision.toast.couldn_t_load_the_wi'))
        return orderWifi([], current)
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
    this.wifiName = name
  }

  /** As it is typed: blanks may belong to it. */
  onWifiPasswordChange(password: string) {
    this.wifiPassword = password
  }

  get canSubmit() {
    return this.wifiName.trim() !== '' && this.stage === 'wifi'
  }

  submit() {
    if (!this.canSubmit || !this.#device) return
    Keyboard.dismiss()
    this.stage = 'submitting'
    this.around.send(this.#device, { ssid: this.wifiName.trim(), pwd: this.wifiPassword })
  }

  /** A transfer tells by itself how it ended. */
  onLost() {
    this.isLinked = false
    if (this.stage !== 'submitting')
      toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
  }

  onSent(isTaken: boolean) {
    if (isTaken) {
      toast(t('bluetoothProvision.toast.wi_fi_setup_details_sent'))
      return this.#close()
    }
    this.isLinked = false
    this.stage = 'wifi'
    toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
  }
}
