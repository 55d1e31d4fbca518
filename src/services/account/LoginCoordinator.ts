import { EventTracker } from '../../analytics/EventTracker'
import { appEvents } from '../../core/AppEvents'
import type { UserInfo } from '../saved/LocalCacheStore'
import { LoginFlags } from './LoginFlags'
import { UserCenter } from './UserCenter'

/** What every way of signing in ends with. */
export interface LoginResult extends UserInfo {
  token: string
  userId: number | string
  /** Has not chosen the first character yet. */
  newCustomer?: boolean
  bindStatus?: string
}

/** Stands between the ways of signing in, the session and the screens. */
export class Logins {
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'didLogin' | 'logout'>
  #goHome: () => void = () => {}

  constructor(session: Pick<typeof UserCenter, 'isLogin' | 'didLogin' | 'logout'>) {
    this.#session = session
  }

  /** From now on a session that the server refuses ends at the home screen. `main.ts` calls it with the way there. */
  initialize(goHome: () => void) {
    this.#goHome = goHome
    appEvents.on('need_login', () => {
      if (!this.#session.isLogin()) return
      this.#session.logout({ isExpired: true })
      this.popToChatPageAfterLogout()
      appEvents.emit('session_expired')
    })
  }

  /** Who listens to the login sees the new session already. */
  onLoginSuccess(result: LoginResult) {
    this.#session.didLogin(result, result.token)
    appEvents.emit('login_success')
    EventTracker.locationEvent('login')
    LoginFlags.clearLoginPlanChannel()
  }

  /** Runs at once for a signed-in user, and never for a guest. */
  afterLogin(run: () => void) {
    if (this.#session.isLogin()) run()
  }

  popToChatPageAfterLogout = () => this.#goHome()
}

export const LoginCoordinator = new Logins(UserCenter)
