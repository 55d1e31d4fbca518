import { makeAutoObservable, runInAction } from 'mobx'
import { Latest } from '../../../core/Latest'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastError } from '../../../services/Toast'

const ASK_EVERY = 3 * SECOND

interface RoleScheduleInfo {
  deepmindStatus?: string
  fullDesc?: string
  /** Stands in for a text that is missing. */
  deepmind?: string
}

/** A thought doesn't change any more once it was written. */
const known = new Map<string, string>()

/** What a role thought at a moment. The server may still be writing it: it is asked until it has. */
export class InnerThought {
  readonly #id: string
  readonly #asking = new Latest()
  readonly #life = new Scope()
  #isFailureTold = false
  /** Nothing until it is there. */
  text?: string

  constructor(id: string | number) {
    this.#id = String(id)
    this.text = known.get(this.#id)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(this.#asking.cancel)
    if (this.text === undefined) void this.#ask()
    return this.#life.end
  }

  async #ask(): Promise<void> {
    try {
      await this.#asking.run(
        () =>
          ApiClient.doPostRequest<RoleScheduleInfo>('/api/userRoleSchedule/getRoleScheduleInfo', {
            id: this.#id,
          }),
        ({ data = {} }) => {
          this.#isFailureTold = false
          if (data.deepmindStatus?.toUpperCase() !== 'READY') return
          this.text = data.fullDesc || data.deepmind || ''
          if (data.fullDesc) known.set(this.#id, data.fullDesc)
        },
      )
    } catch (error) {
      if (!this.#isFailureTold) toastError(error)
      runInAction(() => {
        this.#isFailureTold = true
      })
    }
    if (this.text === undefined) this.#life.after(ASK_EVERY, () => void this.#ask())
  }
}
