import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { onReconnect } from '../../../services/onReconnect'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal } from '../../../services/requests/ApiResponse'
import { ResponseCode } from '../../../services/requests/ResponseCode'
import { localTimeText } from '../../../services/values/DateUtil'
import { VisibilityPoller } from '../VisibilityPoller'

const POLL_INTERVAL = 20 * SECOND
const FORBIDDEN = [401, 403]

export interface RoleStateMetric {
  key?: string
  label?: string
  value?: number | string
  unit?: string
  estimated?: boolean
}

/** A role's status as the server sends it. */
interface RoleStateSnapshot {
  enabled?: boolean
  /** Increases with each new computation. */
  version?: number | string
  metrics?: RoleStateMetric[]
  available?: boolean
  advancementEnabled?: boolean
  asOf?: number | string
}

/** A role's status, polled while the page is in view. */
export class RoleStateVM {
  readonly #roleId: string
  readonly #reading = new LatestTask()
  readonly #poll = new VisibilityPoller(POLL_INTERVAL, () => this.load())
  isLoading = true
  snapshot?: RoleStateSnapshot
  error = ''

  constructor(roleId: string | number | undefined) {
    this.#roleId = roleId ? String(roleId) : ''
    makeAutoObservable(this, { snapshot: observableRef }, { autoBind: true })
  }

  get metrics() {
    return this.snapshot?.metrics ?? []
  }

  /** The numbers are frozen because the role no longer posts by itself. */
  get isPaused() {
    return this.snapshot?.available === true && this.snapshot.advancementEnabled === false
  }

  get updatedAt() {
    return localTimeText(this.snapshot?.asOf)
  }

  start() {
    const scope = new Scope()
    scope.own(this.#poll.end)
    scope.own(onReconnect(() => this.error && void this.load()))
    scope.own(this.#reading.cancel)
    // While the screen still slides in.
    this.#poll.setVisible(true)
    return scope.end
  }

  appeared() {
    this.#poll.setVisible(true)
  }

  disappeared() {
    this.#reading.cancel()
    this.#poll.setVisible(false)
  }

  refresh() {
    this.isLoading = true
    void this.load()
  }

  async load(): Promise<void> {
    if (!this.#roleId || UserCenter.isNotLogin())
      return this.#fail(t('roleState.text.log_in_to_view_character'), true)
    try {
      await this.#reading.run(
        async () => {
          const { code, data } = await ApiClient.query<RoleStateSnapshot>(
            '/api/userRoleSchedule/pilotNumericState',
            { roleId: this.#roleId },
          )
          // A server may answer with an older version than the one shown.
          const isOld = Number(data?.version) < Number(this.snapshot?.version)
          if (code !== ResponseCode.Ok || data?.enabled !== true || isOld)
            throw new Error(t('roleState.text.not_updated_yet_please_try'))
          return data
        },
        snapshot => {
          this.isLoading = false
          this.error = ''
          this.snapshot = snapshot
        },
      )
    } catch (error) {
      if (FORBIDDEN.some(code => isRefusal(error, code)))
        this.#fail(t('roleState.text.this_character_s_status_is'), true)
      else this.#fail(t('roleState.text.not_updated_yet_please_try'))
    }
  }

  #fail(words: string, isGone = false) {
    runInAction(() => {
      this.isLoading = false
      this.error = words
      if (isGone) this.snapshot = undefined
    })
  }
}
