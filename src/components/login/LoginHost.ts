import type { LoginResult } from '../../services/account/LoginCoordinator'
import type { SentCode } from './SentCode'

/** What signing in needs from the home screen. */
export interface LoginHost {
  /** Serial number of the phone's own device, which the server binds to the account. */
  toySn?: string
  /** The guest whose conversations the account takes over. */
  guestUserId?: number | string | null
  /** Opens the sheet where this code is entered. */
  sentCode?: SentCode
  onLoginSuccess: (login: LoginResult, options: { toySn?: string }) => unknown
}

/** Returns the request fields that describe the phone; unknown ones are omitted. */
export const phoneOf = ({ toySn, guestUserId }: LoginHost) => ({
  toySn: toySn || undefined,
  guestUserId: guestUserId ?? undefined,
})
