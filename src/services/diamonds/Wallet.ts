import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../core/background'
import { UserCenter } from '../account/UserCenter'
import { onceOnlineAgain } from '../onceOnlineAgain'
import { ApiClient } from '../requests/ApiClient'

/** How many diamonds the user has: one number, wherever it stands. */
class DiamondWallet {
  #questions = 0
  #answered = 0
  #isWatching = false
  known = { owner: '', diamonds: 0 }

  constructor() {
    // Who is signed in can't be observed: what depends on it is worked out each time.
    makeAutoObservable(this, { known: observableRef, diamonds: false, told: false }, { autoBind: true })
  }

  get diamonds(): number {
    return this.told ?? 0
  }

  /** For a screen: nothing while nobody has said how many. */
  get told(): number | undefined {
    return this.known.owner === UserCenter.userId() ? this.known.diamonds : undefined
  }

  /** Several answers tell the balance: each tells it by this, and none counts that was overtaken by a newer one. */
  asking() {
    const question = ++this.#questions
    const owner = UserCenter.userId()
    return (answer: unknown) => {
      if (question < this.#answered) return
      this.#answered = question
      runInAction(() => {
        this.known = { owner, diamonds: Number(answer) || 0 }
      })
    }
  }

  /** Fails like any request; what was known stays. */
  async count(): Promise<void> {
    const tell = this.asking()
    const { data } = await ApiClient.doPostRequest<{ diamondCnt?: number }>('/api/badge/diamond/show')
    tell(data?.diamondCnt)
  }

  /** The same where nobody waits for the number. Without a network it comes as soon as there is one. */
  refresh() {
    if (!this.#isWatching) onceOnlineAgain(this.refresh)
    this.#isWatching = true
    if (UserCenter.isLogin()) background(this.count(), 'count the diamonds')
  }
}

export const Wallet = new DiamondWallet()
