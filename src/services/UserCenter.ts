import { appEvents } from '../core/AppEvents'
import { LanguageKey } from '../i18n/texts'

/** The signed-in user as the login handed it over; screens read further fields. */
export interface UserInfo {
  userId?: number | string
  token?: string
  displayId?: string
  [field: string]: unknown
}

/** The app's one session: who is signed in, in which language and time zone. */
export class UserSession {
  #token = ''
  #user: UserInfo = {}
  #language: LanguageKey = LanguageKey.enUS
  #timezone = ''

  userId = (): string => String(this.#user.userId ?? '')
  authToken = (): string => this.#token
  userInfo = (): UserInfo => this.#user
  isLogin = (): boolean => this.#token !== ''
  isNotLogin = (): boolean => !this.isLogin()
  getLanguageKey = (): LanguageKey => this.#language
  getTimezone = (): string => this.#timezone

  /** Takes over a login; every way of signing in ends here, through `LoginCoordinator`. */
  didLogin(user: UserInfo, token: string): void {
    this.#token = token
    this.updateUserInfo(user)
  }

  /** Ends the session on this phone; account screens tell the server first. */
  logout(): void {
    this.#token = ''
    this.#user = {}
    appEvents.emit('logout_success')
  }

  updateUserInfo(user: UserInfo): void {
    this.#user = { ...user }
    appEvents.emit('USER_INFO_UPDATED')
  }
}

export const UserCenter = new UserSession()
