import { UserCenter } from '../../../services/account/UserCenter'

/** Who has just shown that an account is theirs may ask for its deletion; a link from outside shows nothing. */
class DeletionProof {
  #userId = ''
  #token = ''

  /** `token` is what the server gave for it; in China it gives none. */
  grant(token = '') {
    this.#userId = UserCenter.userId()
    this.#token = token
  }

  /** Good once: the screen that takes it keeps it. Undefined when there is none for this user. */
  take(): { token: string } | undefined {
    const isOwn = this.#userId !== '' && this.#userId === UserCenter.userId()
    const token = this.#token
    this.#userId = this.#token = ''
    return isOwn ? { token } : undefined
  }
}

export const deletionProof = new DeletionProof()
