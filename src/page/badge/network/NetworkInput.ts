import { makeAutoObservable } from 'mobx'
import { Keyboard } from 'react-native'
import type { WifiObstacle } from '../../../config/Constants'
import { Latest } from '../../../core/Latest'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import { toast } from '../../../services/Toast'

/** The toast is read by then. */
const LEAVE_AFTER = SECOND

/**
 * A Wi-Fi that a badge is to join: name, password, and how that goes. There is no `WayOut`: a password waits nowhere, and
 * who leaves would only be asked about a few letters.
 */
export class NetworkInput {
  wifiName: string
  wifiPsd = ''
  /** What kept the badge out, until it is typed anew. */
  obstacle?: WifiObstacle = undefined
  /** A badge on 4G restarts to change: asked once on this page. */
  showNetworkModal = false
  /** The badge is on its way into the network. */
  isShowLoadingModal = false
  readonly #props: Screens['NetworkInputPage']
  readonly #close: () => void
  readonly #life = new Scope()
  readonly #known = new Latest()
  #hasConfirmed = false

  constructor(props: Screens['NetworkInputPage'], close: () => void) {
    this.#props = props
    this.#close = close
    this.wifiName = props.wifiName ?? ''
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(this.#known.cancel)
    if (this.wifiName && this.#props.hasPsd) void this.#reqNetworkInfo()
    return this.#life.end
  }

  /** The badge may know the password already. */
  #reqNetworkInfo = () =>
    this.#known.run(
      () =>
        DccDeviceApi.ask<{ password?: string }>('getWifiRecord', this.#props.serialNumber ?? '', {
          ssid: this.wifiName,
        }),
      record => {
        if (record && !this.wifiPsd) this.wifiPsd = record.password ?? ''
      },
    )

  onNameChange(name: string) {
    this.obstacle = undefined
    this.wifiName = name
  }

  /** Trimmed: keyboards and the clipboard add blanks at the ends. The field shows what was typed. */
  onPsdChange(password: string) {
    this.#known.cancel()
    this.obstacle = undefined
    this.wifiPsd = password.trim()
  }

  get canConnect() {
    return this.wifiName.trim() !== ''
  }

  checkConnect() {
    if (!this.canConnect) return
    Keyboard.dismiss()
    if (this.#props.connectionStatus === '4G' && !this.#hasConfirmed) this.showNetworkModal = true
    else this.#connect()
  }

  onAlertConfirm() {
    this.#hasConfirmed = true
    this.showNetworkModal = false
    this.#connect()
  }

  onAlertClose() {
    this.showNetworkModal = false
  }

  leaveWait() {
    this.isShowLoadingModal = false
  }

  #connect() {
    if (!this.#props.callback) return
    this.obstacle = undefined
    this.isShowLoadingModal = true
    this.#props.callback(this.wifiName.trim(), this.wifiPsd, this.connected)
  }

  connected(isJoined: boolean, next?: () => void, obstacle?: WifiObstacle) {
    if (this.#life.isEnded) return
    this.isShowLoadingModal = false
    this.obstacle = obstacle
    if (!isJoined) return next?.()
    toast(t('networkInput.toast.network_connection_successful'))
    this.#life.after(LEAVE_AFTER, this.#close)
  }
}
