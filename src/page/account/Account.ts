import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { LoadingManager } from '../../components/LoadingManager'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { askForUser } from '../../services/account/askForUser'
import { endSession } from '../../services/account/endSession'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { onceOnlineAgain } from '../../services/onceOnlineAgain'
import { onReturn } from '../../services/onReturn'
import type { UserInfo } from '../../services/saved/LocalCacheStore'
import { toastLoadError } from '../../services/Toast'

/** The signed-in user's record from the server, and signing out. */
export class Account {
  /** The newest request has succeeded. */
  #isNew = false
  userInfo: UserInfo = {}
  userInfoRequestCount = 0
  isLoggingOut = false

  constructor() {
    makeAutoObservable(this, { userInfo: observableRef }, { autoBind: true })
  }

  /** Loads the record once the phone is online, if the newest request has failed. */
  start() {
    const life = new Scope()
    life.own(onceOnlineAgain(() => this.#isNew || this.appeared()))
    life.own(onReturn(this.appeared))
    return life.end
  }

  appeared() {
    background(this.fetchUserInfo(), 'load the account')
  }

  /** False until the server has answered once. */
  get isKnown() {
    return Object.keys(this.userInfo).length > 0
  }

  get logoutDisabled() {
    return this.userInfoRequestCount > 0 || this.isLoggingOut
  }

  /** Reloads the record. After a failure, which `tell` shows, the old record stays. */
  async fetchUserInfo(tell = toastLoadError): Promise<void> {
    this.userInfoRequestCount++
    this.#isNew = false
    const user = await askForUser(tell)
    runInAction(() => {
      this.userInfoRequestCount--
      this.#isNew = user !== undefined
      if (user) this.userInfo = user
    })
  }

  async logout(): Promise<void> {
    if (this.logoutDisabled) return
    this.isLoggingOut = true
    const hasEnded = await new LoadingManager().covering(() =>
      endSession('/api/user/logout', { isEndEnough: true }),
    )
    runInAction(() => (this.isLoggingOut = false))
    if (!hasEnded) return
    EventTracker.clickEvent({ ad: 'log_out' })
    UserCenter.logout()
    LoginCoordinator.popToChatPageAfterLogout()
  }
}
