import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { isRecord } from '../../../core/isRecord'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { OptimisticMomentSetting } from '../../../services/schedule/OptimisticMomentSetting'
import { toastUnlessLoaded } from '../../../services/Toast'
import { isDynamicLifeOn } from '../dynamicLife'

const CONFIG = 'momentSettingUpdateFrequencyConfig'

/** Source texts, and the id of the prop for daily posting. */
const DEFAULTS = {
  title: '更新频率',
  subtitle: '设置朋友圈的更新频率，频率越高，角色的生活越丰富',
  dialogueTitle: '仅对话后更新',
  dialogueSubtitle: '每次对话后10-30分钟，角色会根据对话内容，发布一条新的朋友圈',
  dynamicTitle: '动态人生',
  dynamicSubtitle: '无论是否对话，角色都会根据人设、对话历史、日程安排等内容，自动发布新的朋友圈，每日5-10条',
  dynamicPropId: 67,
}

/** How often a role posts: only after chats, or daily. A choice shows at once and is saved in the background. */
export class Frequency {
  readonly #roleId: string
  /** Undefined until the server has answered, so that any choice counts as a change. */
  readonly #choice: OptimisticMomentSetting<boolean | undefined>
  /** Daily posting was bought, but isn't switched on yet. */
  #isOwed = false
  isLoaded = false
  config = DEFAULTS

  constructor(roleId: string, isValid: () => boolean) {
    this.#roleId = roleId
    this.#choice = new OptimisticMomentSetting<boolean | undefined>(undefined, {
      isValid,
      save: isDynamic => ApiClient.mutate('/api/user/toggleStoryCard', { roleId, enable: isDynamic ? 1 : 0 }),
      isSaved: async isDynamic => (await isDynamicLifeOn(roleId)) === isDynamic,
      failed: 'momentSetting.toast.frequency_save_failed',
    })
    makeAutoObservable(this, { config: observableRef }, { autoBind: true })
  }

  get isDynamic() {
    return this.#choice.value
  }

  get isSaving() {
    return this.#choice.isSaving
  }

  get isUnclear() {
    return this.#choice.isUnclear
  }

  async loadTexts(): Promise<void> {
    const configs = await RemoteConfigCache.requestConfigs([CONFIG], {
      allowEmpty: true,
      waitForNetwork: true,
    }).catch(() => undefined)
    const own = configs?.[CONFIG]
    if (!isRecord(own)) return
    runInAction(() => {
      this.config = {
        ...DEFAULTS,
        ...own,
        dynamicPropId: Number(own.dynamicPropId) || DEFAULTS.dynamicPropId,
      }
    })
  }

  /**
   * Loads the setting. Can be repeated: a choice that is being saved, or made meanwhile, stays.
   * @param isOwned whether the user has the prop; without it daily posting is off
   */
  async load(isOwned: Promise<boolean>): Promise<void> {
    const { isDynamic: before, isSaving: wasSaving } = this
    this.isLoaded = before !== undefined
    const isOn = (await isDynamicLifeOn(this.#roleId).catch(toastUnlessLoaded(this.isLoaded))) ?? undefined
    const isDynamic = (await isOwned) ? isOn : false
    runInAction(() => {
      const isCurrent = !wasSaving && !this.isSaving && this.isDynamic === before
      if (isCurrent && isDynamic !== undefined) this.#choice.setServerValue(isDynamic)
      this.isLoaded = true
    })
    await this.retry()
  }

  /** Daily posting ends with its prop. Buying another one must switch it on again. */
  propEnded() {
    if (this.isDynamic) this.#choice.setServerValue(false)
  }

  /** Resolves once the choice is saved or rolled back. */
  async choose(isDynamic: boolean): Promise<void> {
    if (!this.isLoaded) return
    const isHeld = isDynamic === this.isDynamic && !this.isUnclear
    // The same choice may be on its way already, and still fail.
    if (isHeld ? !this.isSaving : await this.#choice.choose(isDynamic)) this.#isOwed = false
  }

  /** Switches daily posting on. If that fails, `retry` tries again. */
  async bought() {
    this.#isOwed = true
    await this.retry()
  }

  async retry() {
    if (this.#isOwed) await this.choose(true)
  }

  flush = () => this.#choice.flush()
}
