import { action } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { appEvents } from '../../core/AppEvents'
import type { UserInfo } from '../saved/LocalCacheStore'
import { LoginFlags } from './LoginFlags'
import { UserCenter } from './UserCenter'

/** The server's reply to any kind of login. */
export interface LoginResult extends UserInfo {
  token: string
  userId: number | string
  /** The user hasn't chosen a first role yet. */
  newCustomer?: boolean
  bindStatus?: string
}

/** Starts and ends sessions for the screens. */
export class Logins {
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'didLogin' | 'logout'>
  #goHome: () => void = () => {}

  constructor(session: Pick<typeof UserCenter, 'isLogin' | 'didLogin' | 'logout'>) {
    this.#session = session
  }

  /** Called by `main.ts`. From then on, a session that the server rejects is ended, and the home screen opens. */
  initialize(goHome: () => void) {
    this.#goHome = goHome
    appEvents.on('need_login', () => {
      if (!this.#session.isLogin()) return
      this.#session.logout({ isExpired: true })
      this.popToChatPageAfterLogout()
      appEvents.emit('session_expired')
    })
  }

  /**
   * Stores the session first: listeners of "login_success" use it. What observes the session runs after them.
   */
  onLoginSuccess = action((result: LoginResult) => {
    this.#session.didLogin(result, result.token)
    appEvents.emit('login_success')
    EventTracker.locationEvent('login')
    LoginFlags.clearLoginPlanChannel()
  })

  /** Runs the callback now if a user is signed in; otherwise never. */
  afterLogin(run: () => void) {
    if (this.#session.isLogin()) run()
  }

  popToChatPageAfterLogout = () => this.#goHome()
}

export const LoginCoordinator = new Logins(UserCenter)
