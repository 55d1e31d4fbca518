import { makeAutoObservable, runInAction, when } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { LatestTask } from '../../../core/LatestTask'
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
import { LoadingManager } from '../../../services/LoadingManager'
import { toast, toastError } from '../../../services/Toast'

const log = createLog('HomeBadges')

/** The store that owns this part: the home screen's, or that of a role's settings. */
interface HomeBadgesHost {
  readonly roles: {
    /** Activates the role on a badge; false if that failed. */
    activateRole(badge: Pick<UserToyDevice, 'toySn' | 'userToyId'>): Promise<boolean>
  }
  /** Text of the toast after that; the home screen's if undefined. */
  readonly activated?: TextKey
}

/**
 * The user's badges on the home screen and in a role's settings: selects, adds and names one. Inactive in markets
 * without badges.
 */
export class HomeBadges {
  readonly #chat: HomeBadgesHost
  readonly #loading = new LoadingManager()
  readonly #list = new LatestTask()
  /** The selection sheet while it is mounted; `hide` plays its closing animation. */
  sheet: { hide(whenGone: () => void): void } | null = null
  showDeviceSelector = false
  deviceList: UserToyDevice[] = []
  isLoaded = false
  /** Serial number of the selected badge: another phone may have bound it anew since, or removed it. */
  selectedToySn = ''
  deviceSelectorSubmitting = false
  showScanModal = false
  showEditNameModal = false
  /** Picture that the server shows after a badge was bound; empty for none. */
  imageAlertUrl = ''
  /** The badge that was bound last, until the dialog for its name has closed. */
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

  /** Resolves with false after a failure, which leaves the list as it was. */
  async fetchDeviceList(): Promise<boolean> {
    if (!this.supportsHardwareDevice || UserCenter.isNotLogin()) return true
    try {
      await this.#list.run(
        () => DeviceListService.getTolviList(),
        devices => {
          this.deviceList = devices
          this.isLoaded = true
        },
        UserCenter.sameUserCheck(),
      )
      return true
    } catch (error) {
      log.warn('badges not loaded', { error })
      return false
    }
  }

  // Putting the role on a badge

  get selectedDevice(): UserToyDevice | undefined {
    return this.deviceList.find(({ toySn }) => toySn === this.selectedToySn)
  }

  openDeviceSelector() {
    if (!this.supportsHardwareDevice) return
    this.selectedToySn = this.deviceList[0]?.toySn ?? ''
    this.showDeviceSelector = true
  }

  onDeviceSelected({ toySn }: UserToyDevice) {
    this.selectedToySn = toySn
  }

  closeDeviceSelector() {
    this.showDeviceSelector = false
    this.selectedToySn = ''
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
    try {
      if (await this.#loading.showWhile(() => this.#chat.roles.activateRole(device))) {
        toast(t(this.#chat.activated ?? 'chat.toast.activated_to_selected_tolvi'))
        this.#leaveSheet(this.closeDeviceSelector)
      }
    } catch (error) {
      toastError(error)
      // Another phone may have unbound the badge.
      void this.fetchDeviceList()
    }
    runInAction(() => (this.deviceSelectorSubmitting = false))
  }

  // Adding a badge: scan, name, first picture

  openScanModal() {
    if (this.supportsHardwareDevice) this.showScanModal = true
  }

  closeScanModal() {
    this.showScanModal = false
  }

  /** Runs after a badge was bound, or a computer signed in. */
  async onScanSuccess({ serialNumber, isBind }: { serialNumber: string; isBind: boolean }): Promise<void> {
    if (!this.supportsHardwareDevice || !serialNumber) return this.closeScanModal()
    Router.gotoPage('DeviceConnectPage', { serialNumber }, this.closeScanModal)
    if (!isBind) return
    const bound = await this.#findBadge(serialNumber)
    runInAction(() => {
      this.scannedDevice = bound ?? { toySn: serialNumber }
      this.showEditNameModal = true
    })
  }

  async #findBadge(serialNumber: string | undefined) {
    await this.fetchDeviceList()
    // The binding's own event may have replaced that request.
    await when(() => !this.#list.isRunning)
    return this.deviceList.find(({ toySn }) => toySn === serialNumber)
  }

  onCloseEditNameModal(): Promise<void> {
    this.showEditNameModal = false
    return this.reqFirstBindConfig()
  }

  async onConfirmEditName(name = ''): Promise<void> {
    this.showEditNameModal = false
    const { userToyId, toySn } = this.scannedDevice ?? {}
    // The list was loaded right after the binding and may have lacked the badge.
    const id = userToyId ?? (await this.#findBadge(toySn))?.userToyId
    if (!id) toastError('获取设备信息失败')
    else if (await renameDevice(id, name)) toast(t('chat.toast.operation_success'))
    else return
    await this.reqFirstBindConfig()
  }

  /** Shows the picture that the server has for a badge's first binding, if any. */
  async reqFirstBindConfig(): Promise<void> {
    const { toySn } = this.scannedDevice ?? {}
    this.scannedDevice = null
    const picture = await DccDeviceApi.firstBindPicture(toySn ?? '')
    runInAction(() => (this.imageAlertUrl = picture))
  }

  onCloseImageAlert() {
    this.imageAlertUrl = ''
  }

  end() {
    this.#list.cancel()
  }
}
