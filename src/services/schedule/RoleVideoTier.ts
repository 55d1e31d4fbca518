import { makeAutoObservable, observableRef } from 'mobx'
import { Latest } from '../../core/Latest'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { toastLong } from '../Toast'
import { MomentChoice } from './MomentChoice'
import { queryScheduleConfig, type ScheduleConfig, updateScheduleConfig } from './ScheduleConfig'
import { DEFAULT_VIDEO_SECONDS, isVideoSeconds, type VideoSeconds, validVideoSeconds } from './videoSeconds'

const log = createLog('RoleVideoTier')

/**
 * The length of a role's films. Before selling one: call `load` when the offer opens, show `VideoTierSlider`, compute
 * the price with `tierPrice`, and await `flush` before the order.
 */
export class RoleVideoTier {
  roleId = ''
  /** The role's setting has loaded, so the length can be changed. */
  ready = false
  /** Belongs to the role that was loaded last. */
  choice?: MomentChoice<VideoSeconds> = undefined
  readonly #loading = new Latest()
  #isDisposed = false

  constructor() {
    makeAutoObservable(this, { choice: observableRef }, { autoBind: true })
  }

  get seconds(): VideoSeconds {
    return this.choice?.value ?? DEFAULT_VIDEO_SECONDS
  }

  /** Fails silently: `ready` stays false, and films cost the server's fixed price. */
  async load(role: string | number | null | undefined): Promise<void> {
    const roleId = role ? String(role) : ''
    this.#loading.cancel()
    // The server's value would overwrite a choice that is still being saved.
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

  /**
   * Resolves with whether the server has the shown length. Films may only be ordered then, or the price would be wrong.
   */
  async flush(): Promise<boolean> {
    const { choice, roleId } = this
    if (!choice || this.#isDisposed) return !this.#isDisposed
    if (choice.isSaving) return choice.flush()
    // Another phone may have saved another length since: its price is shown first. Without an answer the server decides.
    const now = await queryScheduleConfig(roleId).catch(() => undefined)
    const seconds = now?.data?.videoSeconds
    if (!isVideoSeconds(seconds) || seconds === choice.value) return true
    choice.load(seconds)
    toastLong(t('common.text.price_arrived'))
    return false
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
      async save(seconds) {
        // The type of moments is saved along: another phone may have changed it since.
        const { data } = await queryScheduleConfig(roleId)
        const now = { id: data?.id ?? id, type: data?.type ?? type }
        await updateScheduleConfig({ ...now, roleId, videoSeconds: seconds })
      },
      isValid: () => !this.#isDisposed,
      failed: 'roleVideoTier.toast.failed_to_save_video_duration',
    })
    this.ready = true
  }
}
