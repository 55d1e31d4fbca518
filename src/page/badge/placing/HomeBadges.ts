import { makeAutoObservable, runInAction } from 'mobx'
import { LoadingManager } from '../../../components/LoadingManager'
import { MarketConfig } from '../../../config/MarketConfig'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import type { TextKey } from '../../../i18n/texts'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import {
  DeviceListService,
  renameDevice,
  type UserToyDevice,
} from '../../../services/devices/DeviceListService'
import { toast, toastError } from '../../../services/Toast'

const log = createLog('HomeBadges')

/** What this part may ask of its store: the home, or a role's settings. */
interface HomeBadgesHost {
  readonly roles: {
    /** Puts the role on a badge. */
    activateRole(badge: Pick<UserToyDevice, 'toySn' | 'userToyId'>): Promise<boolean>
  }
  /** What people read then; the home's words if nothing is said. */
  readonly activated?: TextKey
}

/** The badges beside the phone: choosing, adding and naming one. Only some markets have them. */
export class HomeBadges {
  readonly #chat: HomeBadgesHost
  readonly #loading = new LoadingManager()
  readonly #list = new Latest()
  /** The selection sheet, while the screen shows one: it leaves with a movement of its own. */
  sheet: { hide(whenGone: () => void): void } | null = null
  showDeviceSelector = false
  deviceList: UserToyDevice[] = []
  selectedDevice: UserToyDevice | null = null
  deviceSelectorSubmitting = false
  showScanModal = false
  showEditNameModal = false
  /** With this picture a new badge greets. */
  imageAlertUrl = ''
  /** The badge that was bound last, until it has a name. */
  scannedDevice: Partial<UserToyDevice> | null = null

  constructor(chat: HomeBadgesHost) {
    this.#chat = chat
    makeAutoObservable(this, { sheet: false }, { autoBind: true })
  }

  get supportsHardwareDevice() {
    return MarketConfig.supportsHardwareDevice
  }

  get hasDevices() {
    return this.supportsHardwareDevice && this.deviceList.length > 0
  }

  async fetchDeviceList(): Promise<void> {
    if (!this.supportsHardwareDevice || UserCenter.isNotLogin()) {
      this.#list.cancel()
      this.#show([])
      return
    }
    const loaded = this.#list.run(() => DeviceListService.getTolviList(), this.#show, UserCenter.isLogin)
    await loaded.catch(error => log.warn('badges not loaded', { error }))
  }

  #show = (devices: UserToyDevice[]) => {
    this.deviceList = devices
  }

  // Putting the role on a badge

  openDeviceSelector() {
    if (!this.supportsHardwareDevice) return
    this.selectedDevice = this.deviceList[0] ?? null
    this.showDeviceSelector = true
  }

  onDeviceSelected(device: UserToyDevice) {
    this.selectedDevice = device
  }

  closeDeviceSelector() {
    this.showDeviceSelector = false
    this.selectedDevice = null
  }

  onAddDevice() {
    if (this.supportsHardwareDevice)
      this.#leaveSheet(() => {
        this.closeDeviceSelector()
        this.openScanModal()
      })
  }

  #leaveSheet(whenGone: () => void) {
    if (this.sheet) this.sheet.hide(whenGone)
    else whenGone()
  }

  async onDeviceConfirm(): Promise<void> {
    const device = this.selectedDevice
    if (!this.supportsHardwareDevice || this.deviceSelectorSubmitting) return
    if (!device) return toastError('请先选择设备')
    this.deviceSelectorSubmitting = true
    await this.#loading.attempt(async () => {
      if (!(await this.#chat.roles.activateRole(device))) return
      toast(t(this.#chat.activated ?? 'chat.toast.activated_to_selected_tolvi'))
      this.#leaveSheet(this.closeDeviceSelector)
    })
    runInAction(() => {
      this.deviceSelectorSubmitting = false
    })
  }

  // Adding a badge: scanned, named, greeted with a picture

  openScanModal() {
    if (this.supportsHardwareDevice) this.showScanModal = true
  }

  closeScanModal() {
    this.showScanModal = false
  }

  /** A badge was bound, or a computer signed in. */
  async onScanSuccess({ serialNumber, isBind }: { serialNumber: string; isBind: boolean }): Promise<void> {
    this.closeScanModal()
    if (!this.supportsHardwareDevice || !serialNumber) return
    Router.gotoPage('DeviceConnectPage', { serialNumber })
    if (!isBind) return
    const bound = await this.#findBadge(serialNumber)
    runInAction(() => {
      this.scannedDevice = bound ?? { toySn: serialNumber }
      this.showEditNameModal = true
    })
  }

  async #findBadge(serialNumber: string | undefined) {
    await this.fetchDeviceList()
    return this.deviceList.find(({ toySn }) => toySn === serialNumber)
  }

  onCloseEditNameModal(): Promise<void> {
    this.showEditNameModal = false
    return this.reqFirstBindConfig()
  }

  async onConfirmEditName(name = ''): Promise<void> {
    this.showEditNameModal = false
    const { userToyId, toySn } = this.scannedDevice ?? {}
    // The list may not have had the badge before.
    const id = userToyId ?? (await this.#findBadge(toySn))?.userToyId
    if (id) {
      if (!(await renameDevice(id, name))) return
      toast(t('chat.toast.operation_success'))
    }
    await this.reqFirstBindConfig()
  }

  /** Some badges come with a picture for their first day. */
  async reqFirstBindConfig(): Promise<void> {
    const { toySn } = this.scannedDevice ?? {}
    this.scannedDevice = null
    const picture = await DccDeviceApi.firstBindPicture(toySn ?? '')
    runInAction(() => {
      this.imageAlertUrl = picture
    })
  }

  onCloseImageAlert() {
    this.imageAlertUrl = ''
  }

  /** Somebody has signed out: nothing of theirs stays. */
  reset() {
    this.#list.cancel()
    this.#show([])
    this.closeDeviceSelector()
    this.closeScanModal()
    this.showEditNameModal = false
    this.scannedDevice = null
    this.imageAlertUrl = ''
  }

  /** Nothing starts it again. */
  end() {
    this.#list.cancel()
  }
}
