import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { SECOND } from '../../../core/time'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastError } from '../../../services/Toast'
import { Watch } from '../../../services/Watch'

interface RoleScheduleInfo {
  deepmindStatus?: string
  fullDesc?: string
  /** Stands in for a text that is missing. */
  deepmind?: string
}

/** A thought doesn't change any more once it was written. */
const known = new Map<string, string>()

/** What a role thought at a moment. The server may still be writing it: it is polled until it has. */
export class InnerThought {
  readonly #id: Id
  readonly #watch = new Watch({ every: 3 * SECOND })
  #isFailureTold = false
  /** Nothing until it is there. */
  text?: string

  constructor(id: Id) {
    this.#id = id
    this.text = known.get(String(id))
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    if (this.text === undefined) background(this.#watch.follow('thought', this.#ask), 'ask for a thought')
    return this.#watch.end
  }

  /** Resolves with whether it is written. Failures in a row are told once. */
  #ask = async (signal: AbortSignal): Promise<boolean> => {
    const url = '/api/userRoleSchedule/getRoleScheduleInfo'
    const asked = ApiClient.doPostRequest<RoleScheduleInfo>(url, { id: this.#id }, undefined, signal)
    const { data = {} } = await asked.catch(error => {
      if (!signal.aborted && !this.#isFailureTold) {
        this.#isFailureTold = true
        toastError(error)
      }
      throw error
    })
    this.#isFailureTold = false
    if (data.deepmindStatus?.toUpperCase() !== 'READY') return false
    runInAction(() => {
      this.text = data.fullDesc || data.deepmind || ''
    })
    if (data.fullDesc) known.set(String(this.#id), data.fullDesc)
    return true
  }
}
