import { makeAutoObservable } from 'mobx'
import { Keyboard } from 'react-native'
import type { WifiObstacle } from '../../../config/Constants'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import { keepLoaded } from '../../../services/keepLoaded'
import { toast } from '../../../services/Toast'

/** Long enough to read the toast. */
const LEAVE_AFTER = SECOND

/**
 * Name and password of the Wi-Fi that a badge is to join, and the result of joining. There is no `LeaveGuard`: a password
 * isn't stored, and a few letters aren't worth a question before leaving.
 */
export class NetworkInput {
  wifiName: string
  wifiPsd = ''
  /** Why the badge couldn't join the Wi-Fi; cleared by the next edit. */
  obstacle?: WifiObstacle = undefined
  /** Asks before a badge leaves 4G, since it restarts then. Only once on this page. */
  showNetworkModal = false
  /** True while the badge joins the Wi-Fi. */
  isShowLoadingModal = false
  readonly #props: Screens['NetworkInputPage']
  readonly #close: () => void
  readonly #life = new Scope()
  /** Ends once the user has typed a password. */
  readonly #asking = new Scope()
  readonly #known = new LatestTask()
  #hasConfirmed = false
  #isCovered = false

  constructor(props: Screens['NetworkInputPage'], close: () => void) {
    this.#props = props
    this.#close = close
    this.wifiName = props.wifiName ?? ''
    this.#asking.own(this.#known.cancel)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(this.#asking.end)
    if (this.wifiName && this.#props.hasPsd)
      this.#asking.own(keepLoaded(() => this.wifiPsd || this.#reqNetworkInfo()))
    return this.#life.end
  }

  appeared() {
    this.#isCovered = false
  }

  disappeared() {
    this.#isCovered = true
  }

  /** Fills in the password that the server has stored for this Wi-Fi. */
  #reqNetworkInfo = () =>
    this.#known.run(
      () =>
        DccDeviceApi.query<{ password?: string }>('getWifiRecord', this.#props.serialNumber ?? '', {
          ssid: this.wifiName,
        }),
      ({ data }) => {
        if (!this.wifiPsd) this.wifiPsd = data?.password ?? ''
      },
    )

  onNameChange(name: string) {
    this.obstacle = undefined
    this.wifiName = name
  }

  /** Trimmed: keyboards and the clipboard add blanks at the ends. The field shows what was typed. */
  onPsdChange(password: string) {
    this.#asking.end()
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
    // A network of the list may have a blank at its end; in a typed name that is a slip.
    const name = this.wifiName === this.#props.wifiName ? this.wifiName : this.wifiName.trim()
    this.#props.callback(name, this.wifiPsd, this.connected)
  }

  connected(isJoined: boolean, next?: () => void, obstacle?: WifiObstacle) {
    if (this.#life.isEnded) return
    this.isShowLoadingModal = false
    this.obstacle = obstacle
    if (!isJoined) {
      // `next` closes all screens.
      if (!this.#isCovered) next?.()
      return
    }
    toast(t('networkInput.toast.network_connection_successful'))
    this.#life.after(LEAVE_AFTER, this.#close)
  }
}
