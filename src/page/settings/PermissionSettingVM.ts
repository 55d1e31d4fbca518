import { makeAutoObservable, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { MomentPushSettings } from '../../services/MomentPushSettings'
import { PushService } from '../../services/PushService'

export class PermissionSettingVM {
  readonly moments = new MomentPushSettings()
  /** False also on hosts that can't report the permission. */
  isGranted = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const scope = new Scope()
    scope.own(this.moments.start())
    // The user may return from the system settings with another permission.
    scope.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && this.#check()))
    this.#check()
    return scope.end
  }

  reappeared() {
    this.#check()
    this.moments.refreshSoon()
  }

  async askForNotifications(): Promise<void> {
    if (this.isGranted) return
    if (!PushService.tellsPermission) return PushService.openSettings()
    const status = await PushService.requestPushPermission()
    this.#tell(status)
    if (status === 'granted') await PushService.notifyUserAccountToken(true)
    else if (status === 'denied' || status === 'blocked') PushService.openSettings()
  }

  #check() {
    background(PushService.checkPermissionStatus().then(this.#tell), 'check the permission')
  }

  #tell = (status: string | null) =>
    runInAction(() => (this.isGranted = status === 'granted' && PushService.tellsPermission))
}
