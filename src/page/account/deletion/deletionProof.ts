import { UserCenter } from '../../../services/account/UserCenter'

/**
 * Allows one deletion request after the user has entered a verification code. Links can open the deletion page without
 * one.
 */
class DeletionProof {
  #userId = ''
  #token = ''

  /** @param token the server's answer to the code; China has none. */
  grant(token = '') {
    this.#userId = UserCenter.userId()
    this.#token = token
  }

  /** Returns the proof and deletes it. Undefined without one for the signed-in user. */
  take(): { token: string } | undefined {
    const isOwn = this.#userId !== '' && this.#userId === UserCenter.userId()
    const token = this.#token
    this.#userId = this.#token = ''
    return isOwn ? { token } : undefined
  }
}

export const deletionProof = new DeletionProof()
