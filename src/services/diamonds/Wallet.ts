import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { onReconnect } from '../onReconnect'
import { ApiClient } from '../requests/ApiClient'

/** Longer than it takes until all servers know of a payment. */
export const RECOUNT_AFTER = 2 * SECOND

/** The user's diamond balance, shared by all screens. */
class DiamondWallet {
  #questions = 0
  #answered = 0
  #isWatching = false
  readonly #recount = new Scope()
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
    const { data } = await ApiClient.query<{ diamondCnt?: number }>('/api/badge/diamond/show')
    tell(data?.diamondCnt)
  }

  /** Loads the balance in the background. */
  refresh() {
    if (UserCenter.isLogin()) background(this.load(), 'count the diamonds')
  }

  /** Call once diamonds were spent or credited. Loads the balance twice: the first answer may still be the old one. */
  changed() {
    if (!UserCenter.isLogin()) return
    this.refresh()
    this.#recount.clear()
    this.#recount.after(RECOUNT_AFTER, this.refresh)
    this.#recount.own(appEvents.on('logout_success', this.#recount.clear))
  }
}

export const Wallet = new DiamondWallet()
