import { makeAutoObservable, reaction } from 'mobx'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { UserCenter } from '../../services/account/UserCenter'
import { DccDeviceApi, type DeviceBaseInfo } from '../../services/devices/DccDeviceApi'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { HomeStyleStore } from '../../services/HomeStyleStore'
import { loadOnline } from '../../services/onceOnlineAgain'
import { SavedChoice } from '../../services/saved/SavedChoice'
import { toastError } from '../../services/Toast'

export class HomeStyleSettingVM {
  /** Whether the home screen shows the schedule. Stored on the server, with the phone's virtual device. */
  readonly overview = new SavedChoice(false, async isShown => {
    const serialNumber = DeviceListService.getVirtualToySn()
    // Without a virtual device (the phone has never been online) the switch goes back and a toast asks to try again.
    if (!serialNumber) throw new Error('')
    await DccDeviceApi.updateScheduleOverview(serialNumber, isShown)
  })

  constructor() {
    makeAutoObservable(this, { overview: false }, { autoBind: true })
  }

  start() {
    const load = () => this.overview.isUnclear && background(this.load(), 'load the home’s style')
    const scope = new Scope()
    scope.own(loadOnline(load))
    scope.own(reaction(DeviceListService.getVirtualToySn, load))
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
    const device = await DccDeviceApi.ask<DeviceBaseInfo>('queryDeviceBaseInfo', serialNumber, {
      withConfig: true,
    })
    if (device && isCurrent()) this.overview.load(device.scheduleOverviewSwitch === 'open')
  }

  async setShowSchedule(isShown: boolean): Promise<void> {
    await this.overview.choose(isShown).catch(toastError)
  }

  setEnableGyroscope(isOn: boolean) {
    void HomeStyleStore.setEnableGyroscope(isOn, UserCenter.userId())
  }
}
