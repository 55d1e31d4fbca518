import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { SECOND } from '../../../core/time'
import { Poller } from '../../../services/Poller'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastLoadError } from '../../../services/Toast'

interface RoleScheduleInfo {
  deepmindStatus?: string
  fullDesc?: string
  /** Fallback for a missing `fullDesc`. */
  deepmind?: string
}

/** Cache of written thoughts, by id; they never change. */
const known = new Map<string, string>()

/** A role's inner thought about a moment. Polls until the server has written it. */
export class InnerThought {
  readonly #id: Id
  readonly #poller = new Poller({ every: 3 * SECOND })
  #isFailureTold = false
  /** Undefined until loaded. */
  text?: string

  constructor(id: Id) {
    this.#id = id
    this.text = known.get(String(id))
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    if (this.text === undefined) background(this.#poller.poll('thought', this.#ask), 'ask for a thought')
    return this.#poller.end
  }

  /** Resolves with whether the thought is written. Of several failures in a row only the first is shown. */
  #ask = async (signal: AbortSignal): Promise<boolean> => {
    const url = '/api/userRoleSchedule/getRoleScheduleInfo'
    const asked = ApiClient.query<RoleScheduleInfo>(url, { id: this.#id }, { signal })
    const { data = {} } = await asked.catch(error => {
      if (!signal.aborted && !this.#isFailureTold) {
        this.#isFailureTold = true
        toastLoadError(error)
      }
      throw error
    })
    this.#isFailureTold = false
    if (data.deepmindStatus?.toUpperCase() !== 'READY') return false
    runInAction(() => (this.text = data.fullDesc || data.deepmind || ''))
    if (data.fullDesc) known.set(String(this.#id), data.fullDesc)
    return true
  }
}
