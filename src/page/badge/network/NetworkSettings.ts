import { makeAutoObservable, runInAction } from 'mobx'
import { EventTracker } from '../../../analytics/EventTracker'
import type { NetworkStatus, WifiObstacle } from '../../../config/Constants'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { isAndroid } from '../../../native/platform'
import { wifi } from '../../../native/wifi'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { UserCenter } from '../../../services/account/UserCenter'
import { DccDeviceApi, type NetConnectionInfo } from '../../../services/devices/DccDeviceApi'
import { keepLoaded } from '../../../services/keepLoaded'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { PermissionManager } from '../../../services/PermissionManager'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import { orderWifi } from '../bluetooth/nearbyWifi'
import { searchForBadge } from '../bluetooth/searchForBadge'
import { NetworkSwitch } from './NetworkSwitch'

const log = createLog('NetworkSettings')

type Load = () => Promise<boolean>
type Join = NonNullable<Screens['NetworkInputPage']['callback']>

/** The networks stored on a badge. */
interface KnownWifi {
  /** The network that the badge is in. */
  ssid?: string
  ssids?: string[]
}

/** Shows and changes a badge's network: through the server, or over Bluetooth while the badge is offline. */
export class NetworkSettings {
  readonly toySn: string
  /** The badge's connection as the server last reported it. */
  readonly record = new ServerRecord(async () => {
    const { data = {} } = await DccDeviceApi.query<NetConnectionInfo>('queryNetConnectionInfo', this.toySn)
    return data
  })
  /** The selected mode. It differs from the badge's own until a change has succeeded. */
  newConnectionStatus: NetworkStatus | '' = '4G'
  known: KnownWifi = {}
  #isKnown = false
  /** Names of networks near the phone, from its last scan. */
  nearby = UserCenter.getWifiList() as readonly string[]
  /** True while the phone scans for networks; the page stays usable. */
  isLooking = false
  /** The question before a badge switches to 4G. It stays open, with a spinner, until the switch has ended. */
  showNetworkModal = false
  /** The answer was yes. Until then an earlier change may still be running. */
  isConfirmed = false
  /** Name of the network in the question before it is forgotten; empty without one. */
  deleteValue = ''
  /** The user has closed the overlay, and the change goes on without it. */
  isWaitLeft = false
  readonly switch = new NetworkSwitch(this)
  readonly #props: Screens['NetworkSettingPage']
  readonly #life = new Scope()
  /** Reports the result to the page on which the network was entered. */
  #joined?: Parameters<Join>[2]

  constructor(props: Screens['NetworkSettingPage']) {
    this.#props = props
    this.toySn = props.toySn ?? ''
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(() => this.#props.disconnect?.())
    this.#life.own(this.switch.start())
    this.#life.own(this.record.end)
    this.#life.own(keepLoaded(this.#loadUnknown, { isMissing: this.#isMissing }))
    return this.#life.end
  }

  /** By the server's last answer; "4G" until the first one. */
  get connectionStatus(): NetworkStatus | '' {
    return this.record.isPending ? '4G' : (this.record.value?.connectionStatus ?? '')
  }

  get connectionName() {
    return this.record.value?.connectionName ?? ''
  }

  get isWifiMode() {
    return this.newConnectionStatus !== '4G'
  }

  /** Stored networks without the current one. An offline badge has none, and may be sent back to its last one. */
  get myWifiList() {
    const { ssid: current, ssids = [] } = this.known
    return this.connectionStatus === 'DISCONNECT' ? ssids : ssids.filter(ssid => ssid !== current)
  }

  get otherWifiList() {
    return this.nearby.filter(name => name !== this.connectionName && !this.known.ssids?.includes(name))
  }

  /** Always false on iOS, which lists no networks nearby. */
  isOutOfRange(ssid: string) {
    return isAndroid && this.nearby.length > 0 && !this.nearby.includes(ssid)
  }

  /** Writes a command over Bluetooth; undefined while the server reaches the badge. */
  get write() {
    const { isBluetooth, callback } = this.#props
    return isBluetooth && this.connectionStatus === 'DISCONNECT' ? callback : undefined
  }

  // Loading

  #isMissing = () => this.record.isOutdated || (this.isWifiMode && !this.#isKnown)

  #loadUnknown = () => {
    const { value, isOutdated } = this.record
    // A mode that the user has selected since stays.
    const isAdopted = !value || this.newConnectionStatus === this.connectionStatus
    if (!value || isOutdated) return this.reqNetworkStatus({ isAdopted, load: this.record.revalidate })
    return this.#isMissing() && this.#loadKnown()
  }

  retry() {
    void this.reqNetworkStatus({ isAdopted: true, load: this.record.refresh })
  }

  async reqNetworkStatus({ isAdopted, load = this.record.load }: { isAdopted: boolean; load?: Load }) {
    // Asked for together, so that the badge's own networks don't push the others down.
    const { isInWifi, isBluetooth } = this.#props
    const known = !this.record.value && (isInWifi || isBluetooth) ? this.#loadKnown() : undefined
    if (!(await load())) return
    runInAction(() => {
      if (isAdopted) this.newConnectionStatus = this.connectionStatus
    })
    if (this.connectionStatus !== '4G') void this.#loadNetworks(known)
  }

  async #loadNetworks(known = this.#loadKnown()) {
    await known
    if (isAndroid && !this.#life.isEnded) await this.#lookAround()
  }

  async #loadKnown() {
    const known = await DccDeviceApi.netInfo(this.toySn).catch(toastLoadError)
    if (!known || this.#life.isEnded) return
    runInAction(() => {
      this.known = known
      this.#isKnown = true
    })
  }

  /** Not repeated at a return to the app: the answer to the question for the location is one. */
  async #lookAround() {
    if (!(await PermissionManager.checkLocationPermission()))
      return toast(t('networkSetting.toast.for_the_proper_function_of'))
    const show = (isLooking: boolean) => runInAction(() => (this.isLooking = isLooking))
    show(true)
    try {
      const names = orderWifi(await wifi.namesNearby(), '')
      // Android limits the number of scans, and may return nothing in between: the old list stays.
      if (names.length)
        runInAction(() => {
          this.nearby = names
          UserCenter.setWifiList(names)
        })
    } catch (error) {
      log.warn('the networks nearby are not known', { error })
    } finally {
      show(false)
    }
  }

  // 4G or Wi-Fi

  onPressNet(mode: '4G' | 'WIFI') {
    if ((mode === 'WIFI') === this.isWifiMode) return
    if (mode === '4G' && this.connectionStatus !== '4G') {
      this.isConfirmed = false
      this.showNetworkModal = true
      return
    }
    this.newConnectionStatus = mode
    if (mode === 'WIFI') void this.#loadNetworks()
  }

  onAlertConfirm() {
    this.isConfirmed = true
    this.isWaitLeft = false
    void this.switch.toMobile()
  }

  onAlertClose() {
    this.showNetworkModal = false
  }

  // Wi-Fi

  openInput(wifiName: string, hasPsd = false) {
    if (hasPsd && this.isOutOfRange(wifiName)) return toast(t('networkSetting.toast.the_wi_fi_network_could'))
    const { toySn: serialNumber, connectionStatus } = this
    Router.gotoPage('NetworkInputPage', {
      serialNumber,
      wifiName,
      hasPsd,
      connectionStatus,
      callback: this.onPressConnect,
    })
  }

  onPressConnect: Join = (ssid, password, joined) => {
    this.#joined = joined
    this.isWaitLeft = false
    void this.switch.join(ssid, password)
  }

  /**
   * The page on which a network was entered has closed: its result isn't reported any more, and no overlay opens here
   * for it.
   */
  appeared() {
    this.#joined = undefined
    this.isWaitLeft = true
  }

  showDeleteModal(ssid: string) {
    this.deleteValue = ssid
  }

  onDeleteModalClose() {
    this.deleteValue = ''
  }

  async onPressDelete() {
    const ssid = this.deleteValue
    this.deleteValue = ''
    try {
      const { data } = await DccDeviceApi.mutate<KnownWifi>('deleteWifi', this.toySn, { ssid })
      toast(t('networkSetting.toast.removed_network_successfully'))
      runInAction(() => (this.known = data ?? {}))
      if (isAndroid) await this.#lookAround()
    } catch (error) {
      toastError(error)
    }
  }

  // Result of a change

  /** True while a badge changes its network. The open question before a switch to 4G has a spinner of its own. */
  get isShowLoadingModal() {
    return this.switch.isRunning && !this.showNetworkModal && !this.isWaitLeft
  }

  leaveWait() {
    this.isWaitLeft = true
  }

  /** @param obstacle the reason that the badge gave; `switchedOff`: the user was asked to switch Bluetooth on */
  async switched(hasWorked: boolean, obstacle?: WifiObstacle | 'switchedOff') {
    if (this.isConfirmed) this.showNetworkModal = false
    await this.reqNetworkStatus({ isAdopted: hasWorked })
    if (this.#life.isEnded) return
    // With a known obstacle the user can correct the entry at once: the Bluetooth link still stands.
    const fault = obstacle === 'switchedOff' ? undefined : obstacle
    if (this.#joined) this.#joined(hasWorked, obstacle ? undefined : this.#searchAgain, fault)
    else if (fault) toast(t('networkSetting.toast.the_network_connection_is_abnormal'))
    this.#joined = undefined
  }

  /** A badge that ended up without any network can only be reached over Bluetooth. */
  #searchAgain = () => {
    if (this.connectionStatus !== 'DISCONNECT' || this.#life.isEnded) return
    EventTracker.customEventWithNode('connect', { when: 'disconnect_to_blue', toySn: this.toySn })
    const badge = { toySn: this.toySn, macId: this.#props.macId ?? '' }
    Router.runPopToRootAction(false, () => void searchForBadge(badge))
  }
}
