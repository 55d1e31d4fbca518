import { runInAction } from 'mobx'
import { Scope } from '../../../core/Scope'

/** A flag that resets itself after a time-out, in case the server's message that should reset it gets lost. */
export class AutoResetFlag {
  readonly #apply: (value: boolean) => void
  readonly #timeout: number
  readonly #life = new Scope()
  #cancel?: () => void

  constructor(apply: (value: boolean) => void, timeout: number) {
    this.#apply = apply
    this.#timeout = timeout
  }

  set = (value: boolean, timeout = this.#timeout) => {
    this.#cancel?.()
    runInAction(() => this.#apply(value))
    if (value) this.#cancel = this.#life.after(timeout, () => this.set(false))
  }

  end() {
    this.#life.end()
  }
}
