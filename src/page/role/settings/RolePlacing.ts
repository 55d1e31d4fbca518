import { makeAutoObservable, observable, runInAction } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { DeviceListService, type UserToyDevice } from '../../../services/devices/DeviceListService'
import { activateRole, bindRole } from '../../../services/roles/activateRole'
import { type DeviceModel, HomeDevices } from '../../badge/placing/HomeDevices'

type Device = Pick<UserToyDevice, 'toySn' | 'userToyId'>

/** Puts the role on one of the user's badges, where the market has any. A new one can be added on the way. */
export class RolePlacing {
  readonly model: DeviceModel = observable({
    deviceList: [],
    selectedDevice: null,
    showDeviceSelector: false,
    deviceSelectorSubmitting: false,
    showScanModal: false,
    showEditNameModal: false,
    scannedDevice: null,
  })
  readonly devices: HomeDevices
  readonly #roleId: number | string
  /** With which a new badge greets. */
  imageAlertUrl = ''

  constructor(roleId: number | string) {
    this.#roleId = roleId
    this.devices = new HomeDevices({
      model: this.model,
      connection: { getToySn: DeviceListService.getVirtualToySn },
      roles: { activateRole: device => this.#activate(device) },
      imageAlert: {
        show: url =>
          runInAction(() => {
            this.imageAlertUrl = url
          }),
      },
    })
    makeAutoObservable(this, { model: false, devices: false }, { autoBind: true })
  }

  async openDeviceSelector() {
    await this.devices.fetchDeviceList()
    this.devices.openDeviceSelector()
  }

  onCloseImageAlert() {
    this.imageAlertUrl = ''
  }

  async #activate({ toySn, userToyId }: Device): Promise<boolean> {
    if (!toySn || !userToyId) throw new Error(t('roleSettingNew.toast.device_info_invalid'))
    await bindRole(toySn, this.#roleId)
    await activateRole({ userToyId, activateRoleId: this.#roleId })
    return true
  }
}
