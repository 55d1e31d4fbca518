import { makeAutoObservable, runInAction } from 'mobx'
import { Latest } from '../../core/Latest'
import { UserCenter } from '../../services/account/UserCenter'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { HomeStyleStore } from '../../services/HomeStyleStore'
import { ApiClient } from '../../services/requests/ApiClient'
import { toastError } from '../../services/Toast'

/** What the home screen shows, and how it moves. */
export class HomeStyleSettingVM {
  readonly #reading = new Latest()
  /** The server keeps it for the phone's own device. */
  showSchedule = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get enableGyroscope() {
    return HomeStyleStore.enableGyroscope
  }

  async load(): Promise<void> {
    void HomeStyleStore.loadForUser(UserCenter.userId())
    const serialNumber = DeviceListService.getVirtualToySn()
    if (!serialNumber) return
    await this.#reading.run(
      () =>
        ApiClient.commonPost<{ scheduleOverviewSwitch?: string }>('/api/dcc/dcc/device/queryDeviceBaseInfo', {
          serialNumber,
          bizCode: 'badge',
          withConfig: true,
        }),
      device => {
        this.showSchedule = device?.scheduleOverviewSwitch === 'open'
      },
    )
  }

  /** Shown at once, and taken back if the server refuses. */
  async setShowSchedule(isShown: boolean): Promise<void> {
    // What the server had before is no longer of interest.
    this.#reading.cancel()
    const before = this.showSchedule
    this.showSchedule = isShown
    const serialNumber = DeviceListService.getVirtualToySn()
    if (!serialNumber) return
    try {
      await ApiClient.doPostRequest('/api/dcc/updateScheduleOverview', {
        serialNumber,
        scheduleOverview: isShown,
        bizCode: 'badge',
      })
    } catch (error) {
      runInAction(() => {
        this.showSchedule = before
      })
      toastError(error)
    }
  }

  setEnableGyroscope(isOn: boolean) {
    void HomeStyleStore.setEnableGyroscope(isOn, UserCenter.userId())
  }
}
