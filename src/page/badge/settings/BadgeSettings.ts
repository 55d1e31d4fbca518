import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { openAfter } from '../../../components/openAfter'
import type { NetworkStatus } from '../../../config/Constants'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import {
  DccDeviceApi,
  type DeviceBaseInfo,
  type NetConnectionInfo,
} from '../../../services/devices/DccDeviceApi'
import { DeviceListService, tellChange } from '../../../services/devices/DeviceListService'
import { LoadingManager } from '../../../services/LoadingManager'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { Poller } from '../../../services/Poller'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { dataOrToast } from '../../../services/requests/dataOrToast'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { OptimisticSetting } from '../../../services/saved/OptimisticSetting'
import { toast, toastError } from '../../../services/Toast'
import { searchForBadge } from '../bluetooth/searchForBadge'

const POLL_INTERVAL = 3 * SECOND
/** Milliseconds; long enough to notice the toast. */
const LEAVE_AFTER = 300
/** Fallback text for a refusal without a message. */
const NO_REASON = '未知异常，请稍后重试'

/** A time after which the screen turns off, as the server offers it. `code` is what is saved. */
interface ScreenOffOption {
  title: string
  subtitle?: string
  disabled?: boolean
  code: unknown
}

/** Keys of the requests for the two settings: the options come from `config`, the choice is saved as `field`. */
const SCREEN = {
  screenOff: { config: 'screenOff', field: 'autoScreenOff' },
  powerOff: { config: 'screenOffShutDown', field: 'autoScreenOffShutdown' },
} as const
type ScreenSetting = keyof typeof SCREEN

interface Settings extends DeviceBaseInfo {
  /** The device isn't the user's any more: another phone has unbound it. */
  isUnbound?: boolean
}

interface BadgeSettingsHost {
  toySn: string
  close(): void
}

/** Formats megabytes as "29.8G" or "512MB"; empty for anything but a number. */
export function formatMBToDisplay(megabytes: unknown): string {
  const count = typeof megabytes === 'string' && !megabytes ? Number.NaN : Number(megabytes ?? Number.NaN)
  if (Number.isNaN(count)) return ''
  return count >= 1024 ? `${(count / 1024).toFixed(1)}G` : `${Math.round(count)}MB`
}

/** The settings of one of the user's devices. */
export class BadgeSettings {
  readonly toySn: string
  readonly alert = new ScreenAlert('TolviDetailManagerPage')
  readonly record: ServerRecord<Settings>
  /** Whether the device shows its role's schedule; undefined until the server has answered. */
  readonly overview: OptimisticSetting<boolean | undefined>
  connection: NetConnectionInfo = {}
  /** The options in the open sheet. */
  offered?: { setting: ScreenSetting; options: ScreenOffOption[] } = undefined
  readonly #close: () => void
  readonly #life = new Scope()
  readonly #loading = new LoadingManager()
  readonly #network = new Poller({ every: POLL_INTERVAL })
  readonly #options = new Map<ScreenSetting, ScreenOffOption[]>()

  constructor({ toySn, close }: BadgeSettingsHost) {
    this.toySn = toySn
    this.#close = close
    this.record = new ServerRecord(() => this.#ask(), { fallback: NO_REASON })
    this.overview = new OptimisticSetting<boolean | undefined>(
      undefined,
      DccDeviceApi.scheduleOverview(async () => toySn),
    )
    makeAutoObservable(this, { connection: observableRef }, { autoBind: true })
  }

  start() {
    const { load } = this.record
    this.#life.own(appEvents.on('TOLVI_NAME_CHANGED', load))
    this.#life.own(this.record.start())
    background(this.#network.poll('network', this.#askForNetwork), 'ask for the network')
    this.#life.own(this.#network.end)
    return this.#life.end
  }

  /** Empty until the server has answered. */
  get badge(): Settings {
    return this.record.value ?? {}
  }

  async #ask(): Promise<Settings> {
    const isCurrent = this.overview.since()
    const params = { withConfig: true }
    try {
      const { data: badge = {} } = await DccDeviceApi.query<DeviceBaseInfo>(
        'queryDeviceBaseInfo',
        this.toySn,
        params,
      )
      if (isCurrent()) this.overview.setServerValue(badge.scheduleOverviewSwitch === 'open')
      return badge
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      const devices = await DeviceListService.getDevices()
      if (devices.some(({ toySn }) => toySn === this.toySn)) throw error
      if (!this.badge.isUnbound) appEvents.emit('EVENT_TOLVI_UNBIND')
      return { isUnbound: true }
    }
  }

  /** After a failed change the settings load again: the device may have been unbound. */
  #failed = (error: unknown, fallback?: string) => {
    toastError(error, fallback)
    void this.record.revalidate()
  }

  // The network

  /** Polled for as long as the page shows the device; `false` asks for another round. */
  #askForNetwork = async (signal: AbortSignal) => {
    if (this.badge.isUnbound) return true
    const { data } = await DccDeviceApi.query<NetConnectionInfo>('queryNetConnectionInfo', this.toySn)
    if (!signal.aborted) runInAction(() => (this.connection = data ?? {}))
    return false
  }

  /** False for computers and phones, which have no network mode to set. */
  get showNetworkEntry() {
    return !['virtual_pc', 'virtual_app'].includes(this.connection.flag ?? '')
  }

  get networkStatusText() {
    const words: Record<NetworkStatus, string> = {
      WIFI: 'WiFi',
      '4G': '4G',
      DISCONNECT: t('tolviDetailManager.text.wireless_lan_is_disconnected'),
    }
    return words[this.connection.connectionStatus as NetworkStatus] ?? ''
  }

  /** Waits for the record: without the MAC address the Bluetooth search would refuse the user's own badge. */
  onPressNetwork() {
    return openAfter(this.record.ensureLoaded, ({ macId = '' }) => {
      const badge = { toySn: this.toySn, macId }
      const { connectionStatus } = this.connection
      if (connectionStatus === 'DISCONNECT') return searchForBadge(badge)
      Router.gotoPage('NetworkSettingPage', { ...badge, isInWifi: connectionStatus === 'WIFI' })
    })
  }

  onEditModalRename() {
    const { value, ensureLoaded } = this.record
    return openAfter(
      async () => value ?? ensureLoaded(),
      ({ userToyId, userToyName = '' }) => {
        if (userToyId) Router.gotoPage('TolviDeviceRenamePage', { userToyId, userToyName })
      },
    )
  }

  // The screen

  async offer(setting: ScreenSetting) {
    let options = this.#options.get(setting)
    if (!options?.length) {
      const params = { configKey: SCREEN[setting].config, bizCode: 'badge' }
      const answer = await dataOrToast(ApiClient.query('/api/dcc/dcc/device/getBizConfig', params))
      if (!answer || this.#life.isEnded) return
      options = Array.isArray(answer) ? answer : []
      this.#options.set(setting, options)
      // The sheet of the other setting has opened meanwhile.
      if (this.offered) return
    }
    if (!options.length) return toast('暂无可选时长')
    runInAction(() => (this.offered = { setting, options }))
  }

  closeOffer() {
    this.offered = undefined
  }

  async handleSettingItemPress({ code }: ScreenOffOption) {
    if (!this.offered) return
    const { field } = SCREEN[this.offered.setting]
    this.closeOffer()
    try {
      await DccDeviceApi.mutate('updateScreenOff', this.toySn, { [field]: code })
      await this.record.load()
    } catch (error) {
      this.#failed(error, NO_REASON)
    }
  }

  async onToggleScheduleOverview(isShown: boolean) {
    await this.overview.choose(isShown).catch(this.#failed)
  }

  // The SD card

  get sdcard() {
    const { sdcardTotalMB: total, sdcardFreeMB: free } = this.badge
    if (!total || !(total > 0)) return undefined
    const used = free === undefined ? '--' : formatMBToDisplay(total - free)
    return {
      part: Math.min(1, Math.max(0, (total - (free ?? 0)) / total)),
      text: `${used} / ${formatMBToDisplay(total)}`,
    }
  }

  onFormatSdCard() {
    this.alert.showAlert({
      title: t('tolviDetailManager.title.format_sd_card'),
      message: t('tolviDetailManager.text.are_you_sure_you_want_2'),
      onConfirm: () => void this.#format(),
    })
  }

  async #format() {
    try {
      await this.#loading.showWhile(() => DccDeviceApi.mutate('formatSdCard', this.toySn))
    } catch (error) {
      return this.#failed(error)
    }
    toast(t('tolviDetailManager.toast.the_device_has_started_to'))
    this.#close()
  }

  // Unbinding

  onUnbindDevice() {
    return openAfter(this.record.ensureLoaded, ({ userToyId }) => {
      if (!userToyId) return
      this.alert.showAlert({
        title: t('tolviDetailManager.title.unbind_device'),
        message: t('tolviDetailManager.text.are_you_sure_you_want'),
        onConfirm: () => void this.#unbind(userToyId),
      })
    })
  }

  async #unbind(userToyId: number | string) {
    const isUnbound = async () => {
      const devices = await DeviceListService.getDevices()
      // The phone itself is always there, so an empty list says nothing.
      return devices.length > 0 && devices.every(device => !sameId(device.userToyId, userToyId))
    }
    try {
      await verifyOnFailure(
        ApiClient.mutate('/api/user/userToyDevice/unbind', { userToyId, params_encrypt: true }),
        isUnbound,
      )
    } catch (error) {
      return toastError(error, NO_REASON)
    }
    toast(t('chat.toast.operation_success'))
    // Before the event: this page would reload a device that isn't the user's any more.
    this.#life.clear()
    tellChange('EVENT_TOLVI_UNBIND', isUnbound)
    this.#life.after(LEAVE_AFTER, this.#close)
  }
}
