import { makeAutoObservable, observableRef } from 'mobx'
import { LatestTask } from '../../core/LatestTask'
import { createLog } from '../../core/log'
import { RecentWrite } from '../RecentWrite'
import { OptimisticMomentSetting } from './OptimisticMomentSetting'
import { queryScheduleConfig, type ScheduleConfig, updateScheduleConfig } from './ScheduleConfig'
import { DEFAULT_VIDEO_SECONDS, isVideoSeconds, type VideoSeconds, validVideoSeconds } from './videoSeconds'

const log = createLog('RoleVideoTier')

/**
 * The length of a role's films. Before selling one: call `load` when the offer opens, show `VideoTierSlider`, compute
 * the price with `tierPrice`, and await `flush` right before the order.
 */
export class RoleVideoTier {
  roleId = ''
  /** The role's setting has loaded, so the length can be changed. */
  ready = false
  /** Belongs to the role that was loaded last. */
  choice?: OptimisticMomentSetting<VideoSeconds> = undefined
  readonly #loading = new LatestTask()
  /** The length that was last saved for this role. */
  #saved = new RecentWrite<VideoSeconds>()
  #isDisposed = false

  constructor() {
    makeAutoObservable(this, { choice: observableRef }, { autoBind: true })
  }

  get seconds(): VideoSeconds {
    return this.choice?.value ?? DEFAULT_VIDEO_SECONDS
  }

  /**
   * The length that is known already stays until the answer. Fails silently: as long as none is known, `ready` stays
   * false, and films cost the server's fixed price.
   */
  async load(role: string | number | null | undefined): Promise<void> {
    const roleId = role ? String(role) : ''
    this.#loading.cancel()
    // The server's value would overwrite a choice that is still being saved.
    if (roleId === this.roleId && this.choice?.isSaving) return
    if (roleId !== this.roleId) {
      this.#saved = new RecentWrite()
      this.ready = false
    }
    this.roleId = roleId
    if (!roleId) return
    await this.#ask().catch(error => log.info('length of films not known', { roleId, error }))
  }

  #ask = () =>
    this.#loading.run(
      async () => (await queryScheduleConfig(this.roleId)).data,
      (config = {}) => this.#apply(config),
    )

  select(seconds: number): void {
    if (!this.ready || !isVideoSeconds(seconds) || seconds === this.seconds) return
    // An answer on its way has the old length.
    this.#loading.cancel()
    void this.choice?.choose(seconds)
  }

  /**
   * Has the server's length and the shown one agree: films are charged by the server's, which may not have loaded, or
   * come from another phone. Resolves with false after telling that a choice couldn't be saved. Rejects if the length
   * isn't known.
   */
  async flush(): Promise<boolean> {
    if (this.#isDisposed) return false
    if (this.choice?.isSaving) return this.choice.flush()
    return this.#ask()
  }

  dispose(): void {
    this.#isDisposed = true
    this.#loading.cancel()
    this.#saved.end()
    this.choice?.cancel()
  }

  #apply({ id, type, videoSeconds }: ScheduleConfig) {
    if (id === undefined || type === undefined) {
      this.ready = false
      return
    }
    const { roleId, choice } = this
    const saved = this.#saved
    // After a lost response the server may have a later choice than the one that was saved.
    const isOld = !choice?.isUnclear && saved.rejectsAsStale(seconds => seconds !== videoSeconds)
    this.choice = new OptimisticMomentSetting(isOld ? this.seconds : validVideoSeconds(videoSeconds), {
      async save(seconds) {
        // The type of moments is saved along: another phone may have changed it since.
        const { data } = await queryScheduleConfig(roleId)
        const now = { id: data?.id ?? id, type: data?.type ?? type }
        await updateScheduleConfig({ ...now, roleId, videoSeconds: seconds })
      },
      isSaved: async seconds => (await queryScheduleConfig(roleId)).data?.videoSeconds === seconds,
      saved: seconds => saved.confirm(seconds),
      isValid: () => !this.#isDisposed,
      failed: 'roleVideoTier.toast.failed_to_save_video_duration',
    })
    this.ready = true
  }
}
