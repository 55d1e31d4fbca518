import { makeAutoObservable, runInAction } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { endSession } from '../../services/account/endSession'
import { userRecord } from '../../services/account/fetchUser'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { LoadingManager } from '../../services/LoadingManager'
import type { UserInfo } from '../../services/saved/LocalCacheStore'

/** The signed-in user's record from the server, and signing out. */
export class Account {
  readonly record = userRecord()
  isLoggingOut = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    return this.record.start()
  }

  reappeared() {
    void this.record.load()
  }

  get userInfo(): UserInfo {
    return this.record.value ?? {}
  }

  /** False until the server has answered once. */
  get isKnown() {
    return this.record.value !== undefined
  }

  get logoutDisabled() {
    return (this.record.isLoading && !this.isKnown) || this.isLoggingOut
  }

  async logout(): Promise<void> {
    if (this.logoutDisabled) return
    this.isLoggingOut = true
    const hasEnded = await new LoadingManager().showWhile(() =>
      endSession('/api/user/logout', { isEndEnough: true }),
    )
    runInAction(() => (this.isLoggingOut = false))
    if (!hasEnded) return
    EventTracker.clickEvent({ ad: 'log_out' })
    UserCenter.logout()
    LoginCoordinator.popToChatPageAfterLogout()
  }
}
