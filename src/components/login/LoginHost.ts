import type { LoginResult } from '../../services/account/LoginCoordinator'

/** What the home screen knows of the phone, and what becomes of a login. */
export interface LoginHost {
  /** The phone's own device, which the server binds to the account. */
  toySn?: string
  /** Whose conversations the account inherits. */
  guestUserId?: number | string | null
  onLoginSuccess: (login: LoginResult, options: { toySn?: string }) => unknown
}

/** What the server is told of the phone; unknown things it isn't told at all. */
export const phoneOf = ({ toySn, guestUserId }: LoginHost) => ({
  toySn: toySn || undefined,
  guestUserId: guestUserId ?? undefined,
})
