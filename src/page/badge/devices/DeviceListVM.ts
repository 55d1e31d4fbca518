import { makeAutoObservable, runInAction } from 'mobx'
import type { ScannedDevice } from '../../../components/devices/CodeScan'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { isAndroid } from '../../../native/platform'
import { Router } from '../../../navigation/Router'
import { DccDeviceApi } from '../../../services/devices/DccDeviceApi'
import { DeviceListService, type UserToyDevice } from '../../../services/devices/DeviceListService'
import { reloadOnReturn } from '../../../services/keepLoaded'
import { PagedList } from '../../../services/lists/PagedList'
import { PermissionManager } from '../../../services/PermissionManager'

/** Milliseconds until the scanner has closed and the new device is listed. */
const GREETING_DELAY = 500

/** The list of the user's badges and computers, and the scanner that adds one. */
export class DeviceListVM {
  readonly list: PagedList<UserToyDevice>
  showScanModal = false
  /** Picture that the server shows after a badge was bound; empty for none. */
  imageAlertUrl = ''

  constructor(isListed: (device: UserToyDevice) => boolean = () => true) {
    this.list = new PagedList({
      fetchPage: async () => (await DeviceListService.getTolviList()).filter(isListed),
      keyOf: ({ toySn, userToyId }) => toySn || userToyId,
      size: Infinity,
    })
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const life = new Scope()
    const load = () => void this.list.load()
    life.own(this.list.start())
    // An agent is connected at the computer, while the phone sleeps.
    life.own(reloadOnReturn(this.list.revalidate))
    life.own(appEvents.on('EVENT_TOLVI_UNBIND', load))
    life.own(appEvents.on('TOLVI_NAME_CHANGED', load))
    life.own(
      appEvents.on('EVENT_TOLVI_BIND', device => {
        load()
        const { toySn = '' } = Object(device)
        if (toySn) life.after(GREETING_DELAY, () => void this.#greet(toySn, life))
      }),
    )
    return life.end
  }

  async #greet(toySn: string, life: Scope) {
    const url = await DccDeviceApi.firstBindPicture(toySn)
    if (!life.isEnded) runInAction(() => (this.imageAlertUrl = url))
  }

  onCloseImageAlert() {
    this.imageAlertUrl = ''
  }

  /** Android's permission is requested first: its dialog would cover the scanner. */
  async addDevice() {
    if (isAndroid && !(await PermissionManager.checkMultiplePermission(['camera']))) return
    runInAction(() => (this.showScanModal = true))
  }

  onScanModalClose() {
    this.showScanModal = false
  }

  onScanModalSuccess({ serialNumber }: ScannedDevice) {
    // The scanner closes beneath the next page: else the list would show, still without the device.
    Router.gotoPage('DeviceConnectPage', { serialNumber }, this.onScanModalClose)
  }

  openBluetoothProvision() {
    this.showScanModal = false
    Router.gotoPage('BluetoothProvisionPage')
  }
}
