import { makeAutoObservable, runInAction } from 'mobx'
import { LoadingManager } from '../../../components/LoadingManager'
import { MarketConfig } from '../../../config/MarketConfig'
import { appEvents } from '../../../core/AppEvents'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import { DeviceListService, type UserToyDevice } from '../../../services/devices/DeviceListService'
import { DeviceStore } from '../../../services/devices/DeviceStore'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast, toastError } from '../../../services/Toast'
import type { ChatScreenModel } from '../../chat/ChatScreenModel'
import type { Connection } from '../../chat/connection/Connection'
import type { Roles } from '../../chat/roles/Roles'
import type { ImageAlert } from '../../chat/sheets/ImageAlert'

const log = createLog('HomeDevices')

/** Of a badge's picture for its first day, in design units. */
const GREETING = { width: 660, height: 1100 }

/** What the screen shows of it. */
export type DeviceModel = Pick<
  ChatScreenModel,
  | 'deviceList'
  | 'selectedDevice'
  | 'showDeviceSelector'
  | 'deviceSelectorSubmitting'
  | 'showScanModal'
  | 'showEditNameModal'
  | 'scannedDevice'
>

/** What this part may ask of its store: the home, or a role's settings. */
interface HomeDevicesHost {
  readonly model: DeviceModel
  readonly connection: Pick<Connection, 'getToySn'>
  readonly roles: Pick<Roles, 'activateRole'>
  readonly imageAlert: Pick<ImageAlert, 'show'>
}

/** The badges beside the phone: choosing, adding and naming one. Only some markets have them. */
export class HomeDevices {
  readonly #chat: HomeDevicesHost
  readonly #model: DeviceModel
  readonly #loading = new LoadingManager()
  readonly #list = new Latest()
  readonly #syncing = new Latest()
  /** The selection sheet, while the screen shows one: it leaves with a movement of its own. */
  sheet: { hide(whenGone: () => void): void } | null = null

  constructor(chat: HomeDevicesHost) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(this, { sheet: false }, { autoBind: true })
  }

  get supportsHardwareDevice() {
    return MarketConfig.supportsHardwareDevice
  }

  get hasDevices() {
    return this.supportsHardwareDevice && this.#model.deviceList.length > 0
  }

  async fetchDeviceList(): Promise<void> {
    if (!this.supportsHardwareDevice || UserCenter.isNotLogin()) {
      this.#list.cancel()
      this.#show([])
      return
    }
    const loaded = this.#list.run(() => DeviceListService.getTolviList(), this.#show, UserCenter.isLogin)
    await loaded.catch(error => log.warn('devices not loaded', { error }))
  }

  #show = (devices: UserToyDevice[]) => {
    this.#model.deviceList = devices
  }

  // Putting the role on a badge

  openDeviceSelector() {
    if (!this.supportsHardwareDevice) return
    this.#model.selectedDevice = this.#model.deviceList[0] ?? null
    this.#model.showDeviceSelector = true
  }

  onDeviceSelected(device: UserToyDevice) {
    this.#model.selectedDevice = device
  }

  closeDeviceSelector() {
    this.#model.showDeviceSelector = false
    this.#model.selectedDevice = null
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
    const device = this.#model.selectedDevice
    if (!this.supportsHardwareDevice || this.#model.deviceSelectorSubmitting) return
    if (!device) return toastError('请先选择设备')
    this.#loading.show()
    this.#model.deviceSelectorSubmitting = true
    try {
      if (!(await this.#chat.roles.activateRole(device))) return
      toast(t('chat.toast.activated_to_selected_tolvi'))
      this.#leaveSheet(this.closeDeviceSelector)
    } catch (error) {
      log.warn('role not put on the device', { error })
      toastError(error)
    } finally {
      runInAction(() => {
        this.#model.deviceSelectorSubmitting = false
      })
      this.#loading.hide()
    }
  }

  // Adding a badge: scanned, named, greeted with a picture

  openScanModal() {
    if (this.supportsHardwareDevice) this.#model.showScanModal = true
  }

  closeScanModal() {
    this.#model.showScanModal = false
  }

  /** A badge was bound, or a computer signed in. */
  async onScanSuccess({ serialNumber, isBind }: { serialNumber: string; isBind: boolean }): Promise<void> {
    this.closeScanModal()
    if (!this.supportsHardwareDevice || !serialNumber) return
    Router.gotoPage('DeviceConnectPage', { serialNumber })
    if (!isBind) return
    await this.fetchDeviceList()
    runInAction(() => {
      const bound = this.#model.deviceList.find(({ toySn }) => toySn === serialNumber)
      this.#model.scannedDevice = bound ?? { toySn: serialNumber }
      this.#model.showEditNameModal = true
    })
  }

  onCloseEditNameModal(): Promise<void> {
    this.#model.showEditNameModal = false
    return this.reqFirstBindConfig()
  }

  async onConfirmEditName(name = ''): Promise<void> {
    this.#model.showEditNameModal = false
    const { userToyId } = this.#model.scannedDevice ?? {}
    if (userToyId) {
      const params = { userToyId, name, params_encrypt: true }
      if (!(await ApiClient.commonPost('/api/user/userToyDevice/update', params))) return
      toast(t('chat.toast.operation_success'))
      appEvents.emit('TOLVI_NAME_CHANGED')
    }
    await this.reqFirstBindConfig()
  }

  /** Some badges come with a picture for their first day. */
  async reqFirstBindConfig(): Promise<void> {
    const { toySn } = this.#model.scannedDevice ?? {}
    this.#model.scannedDevice = null
    const picture = await DccDeviceApi.firstBindPicture(toySn ?? '')
    if (picture) this.#chat.imageAlert.show(picture, GREETING)
  }

  // The phone among the devices

  /** The phone's own device becomes the one that the rest of the app works with. */
  async syncDeviceManager(): Promise<void> {
    const synchronised = this.#syncing.run(
      () => DeviceListService.getDevices(),
      devices => {
        const targetToySn = this.#chat.connection.getToySn()
        const phone = devices.find(({ toySn }) => toySn === targetToySn)
        if (!phone) throw new Error('The phone is not among the devices')
        DeviceStore.setDevicesList([phone], { targetToySn })
      },
      UserCenter.isLogin,
    )
    await synchronised.catch(error => {
      log.warn('devices not synchronised', { error })
      toastError('同步设备信息失败')
    })
  }

  /** For good. */
  end() {
    this.#list.cancel()
    this.#syncing.cancel()
  }
}
