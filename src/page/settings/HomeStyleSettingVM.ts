import { makeAutoObservable } from 'mobx'
import { UserCenter } from '../../services/account/UserCenter'
import { DccDeviceApi, type DeviceBaseInfo } from '../../services/devices/DccDeviceApi'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { HomeStyleStore } from '../../services/HomeStyleStore'
import { SavedChoice } from '../../services/saved/SavedChoice'
import { toastError } from '../../services/Toast'

/** What the home screen shows, and how it moves. */
export class HomeStyleSettingVM {
  /** The server keeps it for the phone's own device. */
  readonly overview = new SavedChoice(false, async isShown => {
    const serialNumber = DeviceListService.getVirtualToySn()
    // The phone hasn't been online yet, say: the switch goes back, and people hear that they may try again.
    if (!serialNumber) throw new Error('')
    await DccDeviceApi.updateScheduleOverview(serialNumber, isShown)
  })

  constructor() {
    makeAutoObservable(this, { overview: false }, { autoBind: true })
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
    if (isCurrent()) this.overview.load(device?.scheduleOverviewSwitch === 'open')
  }

  async setShowSchedule(isShown: boolean): Promise<void> {
    await this.overview.choose(isShown).catch(toastError)
  }

  setEnableGyroscope(isOn: boolean) {
    void HomeStyleStore.setEnableGyroscope(isOn, UserCenter.userId())
  }
}
