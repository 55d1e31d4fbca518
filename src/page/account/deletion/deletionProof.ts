import { UserCenter } from '../../../services/account/UserCenter'

/**
 * Allows one deletion request after the user has entered a verification code. Links can open the deletion page without
 * one.
 */
class DeletionProof {
  #granted?: { token: string; isSameUser(): boolean }

  /** @param token the server's answer to the code; China has none. */
  grant(token = '') {
    this.#granted = { token, isSameUser: UserCenter.sameUserCheck() }
  }

  /** Returns the proof and deletes it. Undefined without one for the signed-in user. */
  take(): { token: string } | undefined {
    const granted = this.#granted
    this.#granted = undefined
    return granted?.isSameUser() ? granted : undefined
  }
}

export const deletionProof = new DeletionProof()
