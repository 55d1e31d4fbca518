import { makeAutoObservable, observableRef } from 'mobx'
import { Keyboard } from 'react-native'
import { CodeScan, type ScannedDevice } from '../../../components/devices/CodeScan'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { isAndroid } from '../../../native/platform'
import { wifi } from '../../../native/wifi'
import { isComingOnline } from '../../../services/devices/bindDevice'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { PermissionManager } from '../../../services/PermissionManager'
import { checkOutcome } from '../../../services/requests/checkOutcome'
import { toast } from '../../../services/Toast'
import type { Fault } from '../network/WifiFault'
import { BadgesAround, type Handover } from './BadgesAround'
import type { BleDeviceInfo } from './BleConstants'
import { currentWifi, orderWifi } from './nearbyWifi'

const log = createLog('BadgeProvision')

/** Gives a nearby badge its Wi-Fi over Bluetooth, without the server. Afterwards the badge can be bound. */
export class BadgeProvision {
  readonly around = new BadgesAround(this)
  readonly binding: CodeScan
  stage: 'scanning' | 'wifi' | 'submitting' | 'joined' = 'scanning'
  deviceName = ''
  /** The Bluetooth link to the chosen badge stands. */
  isLinked = false
  wifiName = ''
  wifiPassword = ''
  /** Why the badge can't use the Wi-Fi; cleared by the next edit. */
  obstacle?: Fault = undefined
  /** Names of networks nearby. The dropdown has one more row, for a name that is typed. */
  networks: readonly string[] = []
  /** The network's name is typed, not selected. */
  manualWifi = false
  readonly #close: (bound?: ScannedDevice) => void
  readonly #looking = new LatestTask()
  #device?: BluetoothDevice
  #macId = ''
  /** The user has selected a row; a reloaded list must not change it. */
  #hasChosen = false

  /** @param close Leaves the page; `bound` is the badge that was bound there, if any. */
  constructor(close: (bound?: ScannedDevice) => void) {
    this.#close = close
    this.binding = new CodeScan(close)
    makeAutoObservable(this, { networks: observableRef }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(this.around.start())
    life.own(this.#looking.cancel)
    life.own(this.binding.end)
    return life.end
  }

  onDeviceConnected(device: BluetoothDevice, { dev }: BleDeviceInfo) {
    this.#device = device
    this.#macId = dev
    this.deviceName = device.name || dev
    this.isLinked = true
    this.stage = 'wifi'
    void this.fetchWifiList()
  }

  // The network

  get wifiLoading() {
    return this.#looking.isRunning
  }

  async fetchWifiList() {
    if (this.wifiLoading) return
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
    // A name that the user has selected or typed while the list was loading stays.
    const isTyped = this.manualWifi && (this.#hasChosen || this.wifiName !== '')
    this.networks = networks
    if (!isTyped && !networks.includes(this.wifiName)) this.#select(0)
  }

  /** Index of the selected row; the row after the last name is for a typed one. */
  get selectedWifiIndex() {
    return this.manualWifi ? this.networks.length : this.networks.indexOf(this.wifiName)
  }

  onWifiSelected(index: number) {
    this.#hasChosen = true
    this.#select(index)
  }

  #select(index: number) {
    this.obstacle = undefined
    this.wifiName = this.networks[index] ?? ''
    this.manualWifi = index >= this.networks.length
  }

  onWifiNameChange(name: string) {
    this.obstacle = undefined
    this.wifiName = name
  }

  /** Not trimmed: blanks may belong to the password. */
  onWifiPasswordChange(password: string) {
    this.obstacle = undefined
    this.wifiPassword = password
  }

  get canSubmit() {
    return this.wifiName.trim() !== '' && this.stage === 'wifi'
  }

  submit() {
    if (!this.canSubmit || !this.#device) return
    Keyboard.dismiss()
    this.obstacle = undefined
    this.stage = 'submitting'
    // Blanks around a typed name are slips; in the phone's list they belong to the name.
    const ssid = this.manualWifi ? this.wifiName.trim() : this.wifiName
    this.around.send(this.#device, { ssid, pwd: this.wifiPassword })
  }

  /** Says nothing during a transfer, which reports its own end, nor after the badge has joined and needs no link. */
  onLost() {
    this.isLinked = false
    if (this.stage === 'wifi') toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
  }

  onSent(handover: Handover) {
    // A lost link was opened again for the transfer.
    this.isLinked = handover !== 'failed' && handover !== 'switchedOff'
    switch (handover) {
      case 'joined':
        return void this.#goOn()
      case 'password':
      case 'missing':
        this.stage = 'wifi'
        this.obstacle = handover
        return
      case 'switchedOff':
        this.stage = 'wifi'
        return
      case 'failed':
        this.stage = 'wifi'
        return toast(t('bluetoothProvision.toast.bluetooth_connection_failed_please_try'))
      default:
        toast(t('bluetoothProvision.toast.wi_fi_setup_details_sent'))
        this.#close()
    }
  }

  /**
   * The badge only knows that it has joined the Wi-Fi; the server sees whether it is online. Then closes the page if the
   * badge is bound to the user already, and else offers to bind it.
   */
  #goOn = () =>
    this.#looking.run(
      async (_signal, wait) => {
        const ask = () => Promise.all([DeviceListService.getTolviList(), DccDeviceApi.serialOf(this.#macId)])
        try {
          const [own, serial] = await wait(ask().catch(error => checkOutcome(error, ask)))
          if (!(await isComingOnline(serial, wait))) return 'offline'
          return own.some(({ toySn }) => toySn === serial) ? 'own' : 'new'
        } catch (error) {
          log.warn('nobody can tell whose badge this is', { error })
          return 'new'
        }
      },
      badge => {
        if (badge === 'offline') {
          this.stage = 'wifi'
          this.obstacle = badge
          return
        }
        this.stage = 'joined'
        if (badge === 'new') return
        toast(t('networkInput.toast.network_connection_successful'))
        this.#close()
      },
    )

  bind() {
    void this.binding.bindNew(this.#macId)
  }
}
