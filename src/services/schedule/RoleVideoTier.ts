import { makeAutoObservable, observableRef } from 'mobx'
import { Latest } from '../../core/Latest'
import { createLog } from '../../core/log'
import { MomentChoice } from './MomentChoice'
import { queryScheduleConfig, type ScheduleConfig, updateScheduleConfig } from './ScheduleConfig'
import { DEFAULT_VIDEO_SECONDS, isVideoSeconds, type VideoSeconds, validVideoSeconds } from './videoSeconds'

const log = createLog('RoleVideoTier')

/**
 * How long a role's films are to be. Whoever sells a film loads it when the offer opens, shows it with
 * `VideoTierSlider`, prices it with `tierPrice`, and waits for `flush` before ordering.
 */
export class RoleVideoTier {
  roleId = ''
  /** The server has told of the role: the length may be changed. */
  ready = false
  /** Of the role that was loaded last. */
  choice?: MomentChoice<VideoSeconds> = undefined
  readonly #loading = new Latest()
  #isDisposed = false

  constructor() {
    makeAutoObservable(this, { choice: observableRef }, { autoBind: true })
  }

  get seconds(): VideoSeconds {
    return this.choice?.value ?? DEFAULT_VIDEO_SECONDS
  }

  /** A failure is silent: the tier then isn't ready, and films cost what the server says. */
  async load(role: string | number | null | undefined): Promise<void> {
    const roleId = role ? String(role) : ''
    this.#loading.cancel()
    // What the user chose for this role is on its way to the server.
    if (roleId === this.roleId && this.choice?.isSaving) return
    this.roleId = roleId
    this.ready = false
    if (!roleId) return
    const loaded = this.#loading.run(
      async () => (await queryScheduleConfig(roleId)).data,
      (config = {}) => this.#apply(config),
    )
    await loaded.catch(error => log.info('length of films not known', { roleId, error }))
  }

  select(seconds: number): void {
    if (!this.ready || !isVideoSeconds(seconds) || seconds === this.seconds) return
    void this.choice?.choose(seconds)
  }

  /** Resolves with whether the server knows the length that is shown: only then may a film be ordered. */
  async flush(): Promise<boolean> {
    return this.choice?.flush() ?? !this.#isDisposed
  }

  dispose(): void {
    this.#isDisposed = true
    this.#loading.cancel()
    this.choice?.cancel()
  }

  #apply({ id, type, videoSeconds }: ScheduleConfig) {
    if (id === undefined || type === undefined) return
    const { roleId } = this
    this.choice = new MomentChoice(validVideoSeconds(videoSeconds), {
      save: seconds => updateScheduleConfig({ id, type, roleId, videoSeconds: seconds }),
      isValid: () => !this.#isDisposed,
      failed: 'roleVideoTier.toast.failed_to_save_video_duration',
    })
    this.ready = true
  }
}
