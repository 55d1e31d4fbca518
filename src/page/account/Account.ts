import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { LoadingManager } from '../../components/LoadingManager'
import { askForUser } from '../../services/account/askForUser'
import { endSession } from '../../services/account/endSession'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import type { UserInfo } from '../../services/saved/LocalCacheStore'

/** The user's own record, as the server has it now, and the way out of the account. */
export class Account {
  userInfo: UserInfo = {}
  userInfoRequestCount = 0
  isLoggingOut = false

  constructor() {
    makeAutoObservable(this, { userInfo: observableRef }, { autoBind: true })
  }

  /** The server has told it. */
  get isKnown() {
    return Object.keys(this.userInfo).length > 0
  }

  get logoutDisabled() {
    return this.userInfoRequestCount > 0 || this.isLoggingOut
  }

  /** A failure has been told; what was known stays. */
  async fetchUserInfo(): Promise<void> {
    this.userInfoRequestCount++
    const user = await askForUser()
    runInAction(() => {
      this.userInfoRequestCount--
      if (user) this.userInfo = user
    })
  }

  async logout(): Promise<void> {
    if (this.logoutDisabled) return
    this.isLoggingOut = true
    const hasEnded = await new LoadingManager().covering(() =>
      endSession('/api/user/logout', { isEndEnough: true }),
    )
    runInAction(() => {
      this.isLoggingOut = false
    })
    if (!hasEnded) return
    EventTracker.clickEvent({ ad: 'log_out' })
    UserCenter.logout()
    LoginCoordinator.popToChatPageAfterLogout()
  }
}
