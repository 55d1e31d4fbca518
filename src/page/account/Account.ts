import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { LoadingManager } from '../../components/LoadingManager'
import { askForUser } from '../../services/account/askForUser'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { ApiClient } from '../../services/requests/ApiClient'
import { isRefusal, NoAnswer } from '../../services/requests/ApiResponse'
import type { UserInfo } from '../../services/saved/LocalCacheStore'
import { toastError } from '../../services/Toast'

/** Resolves with whether the server knows of no session any more; why it still does has been told. */
async function endSession(mayAskAgain = true): Promise<boolean> {
  try {
    const { data } = await ApiClient.doRequest<{ success?: boolean }>('/api/user/logout', {
      method: 'POST',
      suppressLoginOnUnauthorized: true,
    })
    return data?.success === true
  } catch (error) {
    // It had ended before, maybe by the first of two questions.
    if (isRefusal(error, 401)) return true
    if (mayAskAgain && error instanceof NoAnswer) return endSession(false)
    toastError(error, '未知异常，请稍后重试')
    return false
  }
}

/** The user's own record, as the server has it now, and the way out of the account. */
export class Account {
  userInfo: UserInfo = {}
  userInfoRequestCount = 0
  isLoggingOut = false

  constructor() {
    makeAutoObservable(this, { userInfo: observableRef }, { autoBind: true })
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
    const hasEnded = await new LoadingManager().covering(endSession)
    runInAction(() => {
      this.isLoggingOut = false
    })
    if (!hasEnded) return
    EventTracker.clickEvent({ ad: 'log_out' })
    UserCenter.logout()
    LoginCoordinator.popToChatPageAfterLogout()
  }
}
