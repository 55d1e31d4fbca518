import { makeAutoObservable, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { Latest } from '../../core/Latest'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { toast } from '../Toast'
import { DebouncedSaver } from './DebouncedSaver'
import {
  queryScheduleConfig,
  type ScheduleChange,
  type ScheduleConfig,
  updateScheduleConfig,
} from './ScheduleConfig'
import { DEFAULT_VIDEO_SECONDS, isVideoSeconds, type VideoSeconds, validVideoSeconds } from './videoSeconds'

const log = createLog('RoleVideoTier')

/**
 * How long a role's films are to be. Whoever sells a film loads it when the offer opens, shows it with
 * `VideoTierSlider`, prices it with `tierPrice`, and waits for `flush` before ordering.
 */
export class RoleVideoTier {
  roleId = ''
  seconds: VideoSeconds = DEFAULT_VIDEO_SECONDS
  /** The server has told of the role: the length may be changed. */
  ready = false
  /** A change isn't saved yet. */
  saving = false
  #savedSeconds: VideoSeconds = DEFAULT_VIDEO_SECONDS
  #config: Required<Pick<ScheduleConfig, 'id' | 'type'>> | undefined
  readonly #loading = new Latest()
  #isDisposed = false
  readonly #saver = new DebouncedSaver<Required<ScheduleChange>>({
    isValid: () => !this.#isDisposed,
    save: updateScheduleConfig,
    onBusy: isBusy =>
      runInAction(() => {
        this.saving = isBusy
      }),
    onSuccess: ({ roleId, videoSeconds }) => {
      if (roleId === this.roleId) this.#savedSeconds = videoSeconds
    },
    onFailure: (_error, { roleId }) => {
      if (roleId === this.roleId)
        runInAction(() => {
          this.seconds = this.#savedSeconds
        })
      toast(t('roleVideoTier.toast.failed_to_save_video_duration'))
    },
    onSettled: ({ changed }) => {
      if (changed) appEvents.emit('MOMENT_SETTING_CHANGED')
    },
  })

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** A failure is silent: the tier then isn't ready, and films cost what the server says. */
  async load(role: string | number | null | undefined): Promise<void> {
    const roleId = role ? String(role) : ''
    this.#loading.cancel()
    // What the user chose for this role is on its way to the server.
    if (roleId === this.roleId && this.#saver.busy) return
    this.roleId = roleId
    this.ready = false
    this.#config = undefined
    if (!roleId) return
    const loaded = this.#loading.run(
      async () => (await queryScheduleConfig(roleId)).data,
      (config = {}) => this.#apply(config),
    )
    await loaded.catch(error => log.info('length of films not known', { roleId, error }))
  }

  select(seconds: number): void {
    if (!this.ready || !this.#config || !isVideoSeconds(seconds) || seconds === this.seconds) return
    this.seconds = seconds
    void this.#saver.enqueue({ roleId: this.roleId, ...this.#config, videoSeconds: seconds })
  }

  /** Resolves with whether the server knows the length that is shown: only then may a film be ordered. */
  flush(): Promise<boolean> {
    return this.#saver.flush()
  }

  dispose(): void {
    this.#isDisposed = true
    this.#loading.cancel()
    this.#saver.cancel()
  }

  #apply({ id, type, videoSeconds }: ScheduleConfig) {
    if (id === undefined || type === undefined) return
    this.#config = { id, type }
    this.#savedSeconds = this.seconds = validVideoSeconds(videoSeconds)
    this.ready = true
  }
}
