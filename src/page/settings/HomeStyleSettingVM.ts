import { makeAutoObservable, reaction } from 'mobx'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { UserCenter } from '../../services/account/UserCenter'
import { DccDeviceApi, type DeviceBaseInfo } from '../../services/devices/DccDeviceApi'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { ownToySn } from '../../services/devices/ownToySn'
import { HomeStyleStore } from '../../services/HomeStyleStore'
import { keepLoaded } from '../../services/keepLoaded'
import { OptimisticSetting } from '../../services/saved/OptimisticSetting'
import { toastError } from '../../services/Toast'

export class HomeStyleSettingVM {
  /**
   * Whether the home screen shows the schedule. Stored on the server, with the phone's virtual device; undefined until it
   * has answered.
   */
  readonly overview = new OptimisticSetting<boolean | undefined>(
    undefined,
    DccDeviceApi.scheduleOverview(ownToySn),
  )

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const scope = new Scope()
    const isMissing = () => this.overview.isUnclear
    const load = async () => isMissing() && this.load()
    scope.own(keepLoaded(load, { isMissing }))
    // Right after a start the phone's device isn't known yet.
    scope.own(reaction(DeviceListService.isPhoneKnown, () => background(load(), 'load the home’s style')))
    return scope.end
  }

  get enableGyroscope() {
    return HomeStyleStore.enableGyroscope
  }

  async load(): Promise<void> {
    void HomeStyleStore.loadForUser(UserCenter.userId())
    const serialNumber = DeviceListService.getVirtualToySn()
    if (!serialNumber) return
    const isCurrent = this.overview.since()
    const { data } = await DccDeviceApi.query<DeviceBaseInfo>('queryDeviceBaseInfo', serialNumber, {
      withConfig: true,
    })
    if (isCurrent()) this.overview.setServerValue(data?.scheduleOverviewSwitch === 'open')
  }

  async setShowSchedule(isShown: boolean): Promise<void> {
    await this.overview.choose(isShown).catch(toastError)
  }

  setEnableGyroscope(isOn: boolean) {
    void HomeStyleStore.setEnableGyroscope(isOn, UserCenter.userId())
  }
}
