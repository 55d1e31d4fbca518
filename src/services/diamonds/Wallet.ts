import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../core/background'
import { UserCenter } from '../account/UserCenter'
import { onReconnect } from '../onReconnect'
import { ApiClient } from '../requests/ApiClient'

/** The user's diamond balance, shared by all screens. */
class DiamondWallet {
  #questions = 0
  #answered = 0
  #isWatching = false
  known: { owner: string; diamonds?: number } = { owner: '' }

  constructor() {
    makeAutoObservable(this, { known: observableRef }, { autoBind: true })
  }

  /** Undefined until the server has answered. */
  get balance(): number | undefined {
    return this.known.owner === UserCenter.userId() ? this.known.diamonds : undefined
  }

  /**
   * Call before a request whose response contains the balance, and pass that balance to the returned function. It
   * ignores responses that a newer request has overtaken.
   */
  asking() {
    const question = ++this.#questions
    const owner = UserCenter.userId()
    return (answer: unknown) => {
      if (question < this.#answered) return
      this.#answered = question
      runInAction(() => (this.known = { owner, diamonds: Number(answer) || 0 }))
    }
  }

  /** Loads the balance, after a failure again once the phone is online. Until then the last known number stays. */
  async load(): Promise<void> {
    if (!this.#isWatching) onReconnect(() => this.#questions > this.#answered && this.refresh())
    this.#isWatching = true
    const tell = this.asking()
    const { data } = await ApiClient.doPostRequest<{ diamondCnt?: number }>('/api/badge/diamond/show')
    tell(data?.diamondCnt)
  }

  /** Loads the balance in the background. */
  refresh() {
    if (UserCenter.isLogin()) background(this.load(), 'count the diamonds')
  }
}

export const Wallet = new DiamondWallet()
