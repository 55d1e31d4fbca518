import { makeAutoObservable, runInAction } from 'mobx'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { LatestTask } from '../core/LatestTask'
import { Scope } from '../core/Scope'
import { t } from '../i18n/KeyedI18n'
import { keepLoaded } from './keepLoaded'
import { RecentWrite } from './RecentWrite'
import { ApiClient } from './requests/ApiClient'
import { saveSetting } from './saved/savedSetting'
import { toast, toastError, toastLoadError } from './Toast'

interface Switches {
  momentPushSwitch?: number
  /** The account's own setting; sent along with a role's. */
  userMomentPushSwitch?: number
}

const isSwitch = (value: unknown) => value === 0 || value === 1

/** Push notifications about moments, for the whole account or one role. */
export class MomentPushSettings {
  /** Undefined for the whole account. */
  readonly #roleId?: string
  readonly #reading = new LatestTask()
  readonly #saved = new RecentWrite<boolean>()
  readonly #life = new Scope()
  /** Undefined until the server has answered. */
  isOn?: boolean
  isOnForAll?: boolean
  isSaving = false
  /** The last finished request has failed. */
  isFailed = false

  constructor(roleId?: string) {
    this.#roleId = roleId
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Notifications are off for the whole account, so this role's can't be switched on. */
  get isBlocked() {
    return this.#roleId !== undefined && this.isOnForAll === false
  }

  get isLocked() {
    return this.isOn === undefined || this.isSaving
  }

  start() {
    this.#life.own(appEvents.on('MOMENT_PUSH_SETTINGS_CHANGED', this.refreshSoon))
    this.#life.own(keepLoaded(this.refresh, { isMissing: () => this.isFailed }))
    this.#life.own(this.#reading.cancel)
    this.#life.own(this.#saved.end)
    return this.#life.end
  }

  refreshSoon() {
    background(this.refresh(), 'ask whether moments are announced')
  }

  async refresh(): Promise<void> {
    if (this.isSaving || this.#life.isEnded) return
    try {
      await this.#reading.run(
        async () => {
          const { data = {} } = await this.#query()
          const isComplete =
            isSwitch(data.momentPushSwitch) && (!this.#roleId || isSwitch(data.userMomentPushSwitch))
          if (!isComplete) throw new Error(t('globalLoginFlow.error.generic'))
          return data
        },
        ({ momentPushSwitch, userMomentPushSwitch = momentPushSwitch }) => {
          const isOn = momentPushSwitch === 1
          if (this.#saved.rejectsAsStale(saved => saved !== isOn, this.refreshSoon)) return
          this.isOn = isOn
          this.isOnForAll = userMomentPushSwitch === 1
          this.isFailed = false
        },
      )
    } catch (error) {
      runInAction(() => (this.isFailed = true))
      throw error
    }
  }

  /** Changes the setting on the server first; the switch follows. */
  async toggle(isOn: boolean): Promise<void> {
    if (this.isLocked || this.isBlocked) return
    this.isSaving = true
    this.#reading.cancel()
    try {
      const momentPushSwitch = isOn ? 1 : 0
      await saveSetting(
        {
          save: async () => {
            const { data } = await ApiClient.mutate<{ success?: boolean }>(
              `/api/${this.#owner}/updateMomentPushSettings`,
              { roleId: this.#roleId, momentPushSwitch },
            )
            if (!data?.success) throw new Error(t('globalLoginFlow.error.generic'))
          },
          isSaved: async () => (await this.#query()).data?.momentPushSwitch === momentPushSwitch,
        },
        isOn,
      )
      this.#saved.confirm(isOn)
      runInAction(() => (this.isOn = isOn))
      toast(t(isOn ? 'momentPushSettings.toast.already_turned_on' : 'momentPushSettings.toast.closed'))
      appEvents.emit('MOMENT_PUSH_SETTINGS_CHANGED')
    } catch (error) {
      toastError(error)
    }
    runInAction(() => (this.isSaving = false))
    await this.refresh().catch(toastLoadError)
  }

  get #owner() {
    return this.#roleId ? 'role' : 'user'
  }

  #query = () =>
    ApiClient.query<Switches>(`/api/${this.#owner}/queryMomentPushSettings`, { roleId: this.#roleId })
}
