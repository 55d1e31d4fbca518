import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'
import { UserCenter } from '../../../services/account/UserCenter'
import { isRefusal } from '../../../services/requests/ApiResponse'
import { DebouncedSaver, SCHEDULE_BUSY } from '../../../services/schedule/DebouncedSaver'
import { OptimisticMomentSetting } from '../../../services/schedule/OptimisticMomentSetting'
import {
  isScheduleType,
  queryScheduleConfig,
  type ScheduleChange,
  type ScheduleConfig,
  ScheduleType,
  updateScheduleConfig,
} from '../../../services/schedule/ScheduleConfig'
import {
  DEFAULT_VIDEO_SECONDS,
  isVideoSecondsShort,
  parseVideoSecondsLeft,
  parseVideoSecondsOptions,
  type VideoSeconds,
  type VideoSecondsOption,
  validVideoSeconds,
} from '../../../services/schedule/videoSeconds'
import { toast, toastError, toastLoadError } from '../../../services/Toast'

/** Storage keys. The last choice and the server's texts are shown until the server has answered. */
const TYPES = 'MOMENT_SETTING_MOMENT_TYPES'
const chosenType = (owner: string) => `MOMENT_SETTING_SELECTED_TYPE_${owner}` as const

interface Choice {
  type?: ScheduleType
  seconds: VideoSeconds
}

/** A form of moments, with its texts. */
interface MomentTypeOption {
  type: ScheduleType
  /** Source texts. */
  title: string
  subtitle: string
  appImgUrl: string
  badgeImgUrl: string
}

interface StoredOption extends MomentTypeOption {
  /** Key of the language in which the server wrote the texts. */
  language: string
}

const DEFAULT_TYPES: readonly MomentTypeOption[] = [
  { type: ScheduleType.TEXT, title: '文字版朋友圈', subtitle: '免费生成文字版朋友圈' },
  { type: ScheduleType.IMAGE, title: '图片版朋友圈', subtitle: NO_FIGURE },
  { type: ScheduleType.VIDEO, title: '视频版朋友圈', subtitle: NO_FIGURE },
].map(option => ({ ...option, appImgUrl: '', badgeImgUrl: '' }))

/**
 * The form of a role's moments (text, pictures or film) and the length of its films. A choice shows at once and is
 * saved in the background.
 */
export class Presentation {
  readonly #roleId: string
  readonly #owner: string
  readonly #choice: OptimisticMomentSetting<Choice>
  readonly #refresher: DebouncedSaver<{ warns: boolean; choice: Choice }>
  /** Undefined until the server has answered. */
  #config?: ScheduleConfig
  /** The newest refresh has failed; `retry` repeats it. */
  #missed?: { warns: boolean }
  lengths: readonly VideoSecondsOption[] = []
  types = DEFAULT_TYPES
  /** Loading has ended, perhaps with a failure; choices are accepted. */
  isLoaded = false
  /** The remaining free seconds don't cover the next film. */
  isShort = false

  constructor(roleId: string, owner: string, isValid: () => boolean) {
    this.#roleId = roleId
    this.#owner = owner
    this.#choice = new OptimisticMomentSetting(
      { seconds: DEFAULT_VIDEO_SECONDS },
      {
        isValid,
        save: choice => updateScheduleConfig(this.#change(choice)),
        isSaved: async ({ type, seconds }) => {
          const { data } = await queryScheduleConfig(this.#roleId)
          return data?.type === type && (type !== ScheduleType.VIDEO || data?.videoSeconds === seconds)
        },
        failed: 'momentSetting.toast.save_failed',
        saved: this.#rememberChoice,
        settled: ({ type }) => {
          if (type === ScheduleType.VIDEO) this.refresh(true)
        },
      },
    )
    this.#refresher = new DebouncedSaver({
      isValid,
      save: ({ warns, choice }) => this.#reread(warns, choice),
      onFailure: (cause, { warns, choice }) => {
        if (!this.#isLatest(choice)) return
        this.#missed = { warns }
        const words = t(`momentSetting.toast.price_refresh_${warns ? 'with_save' : 'failed'}`)
        toastLoadError(new Error(words, { cause }))
      },
    })
    makeAutoObservable(this, { lengths: observableRef, types: observableRef }, { autoBind: true })
  }

  /** `type` is undefined until a stored value or the server's was read, so that any choice counts as a change. */
  get choice(): Choice {
    return this.#choice.value
  }

  get isSaving() {
    return this.#choice.isSaving
  }

  get isUnclear() {
    return this.#choice.isUnclear
  }

  async load(onError = toastLoadError): Promise<void> {
    this.isLoaded = false
    background(this.#recall(), 'recall the presentation')
    try {
      const { data = {} } = await queryScheduleConfig(this.#roleId)
      runInAction(() => this.#config ?? this.#apply(data))
    } catch (error) {
      if (isRefusal(error, SCHEDULE_BUSY)) toast(t('momentSetting.toast.load_failed'))
      else onError(error)
    }
    runInAction(() => (this.isLoaded = true))
  }

  /** Takes over what another phone has changed. A choice that is being saved, or made meanwhile, stays. */
  async renew(): Promise<void> {
    if (!this.#config) return this.load()
    const { choice } = this
    if (!this.#isLatest(choice)) return
    const { data = {} } = await queryScheduleConfig(this.#roleId)
    if (this.#isLatest(choice)) runInAction(() => this.#apply(data))
  }

  /**
   * Keeps the present length if none is given. Loads the settings first if that has failed, so as not to overwrite
   * unknown ones.
   */
  async choose(type: ScheduleType, length?: VideoSeconds) {
    if (!this.isLoaded) return
    if (!this.#config) {
      await this.load(toastError)
      if (!this.#config) return
    }
    const seconds = length ?? this.choice.seconds
    const isShown = type === this.choice.type && seconds === this.choice.seconds
    if (isShown && !this.isUnclear) return
    this.closeNotice()
    void this.#choice.choose({ type, seconds })
  }

  retry() {
    if (this.#missed) this.refresh(this.#missed.warns)
  }

  closeNotice() {
    this.isShort = false
  }

  /**
   * Reloads the offered lengths and the remaining free seconds.
   * @param warns whether to show a notice if too few are left
   */
  refresh(warns = false) {
    this.#missed = undefined
    void this.#refresher.enqueue({ warns, choice: this.choice })
  }

  flush = () => this.#choice.flush()

  /** Still saves a pending choice. */
  end() {
    this.#refresher.cancel()
    void this.#choice.flush()
  }

  #change = ({ type = ScheduleType.TEXT, seconds }: Choice): ScheduleChange => ({
    id: this.#config?.id ?? null,
    type,
    roleId: this.#roleId,
    ...(type === ScheduleType.VIDEO && { videoSeconds: seconds }),
  })

  /** False after a newer choice, which triggers a refresh of its own. */
  #isLatest = (choice: Choice) => choice === this.choice && !this.isSaving

  async #reread(warns: boolean, choice: Choice) {
    if (!this.#isLatest(choice)) return
    const { data = {} } = await queryScheduleConfig(this.#roleId)
    if (!this.#isLatest(choice)) return
    runInAction(() => {
      this.#describe(data)
      const { type, seconds } = choice
      const left = parseVideoSecondsLeft(data.videoSecondsLeft)
      this.isShort = warns && type === ScheduleType.VIDEO && isVideoSecondsShort(left, seconds)
    })
  }

  async #recall() {
    const [type, types] = await Promise.all([storedJson(chosenType(this.#owner)), storedJson(TYPES)])
    if (this.isLoaded) return
    const language = UserCenter.getLanguageKey()
    runInAction(() => {
      if (isScheduleType(type)) this.#choice.setServerValue({ ...this.choice, type })
      if (Array.isArray(types))
        this.types = DEFAULT_TYPES.map(option => ({
          ...option,
          ...types.find(
            (kept?: Partial<StoredOption>) => kept?.type === option.type && kept.language === language,
          ),
        }))
    })
  }

  #rememberChoice = ({ type }: Choice) =>
    background(storage.setItem(chosenType(this.#owner), String(type)), 'keep the presentation')

  #apply(config: ScheduleConfig) {
    this.#config = config
    const { type, videoSeconds } = config
    const choice = {
      type: isScheduleType(type) ? type : ScheduleType.TEXT,
      seconds: validVideoSeconds(videoSeconds),
    }
    this.#choice.setServerValue(choice)
    this.#describe(config)
    this.#rememberChoice(choice)
  }

  #describe({ typeConfig, videoSecondsOptions }: ScheduleConfig) {
    const lengths = parseVideoSecondsOptions(videoSecondsOptions)
    if (lengths.length) this.lengths = lengths
    if (!typeConfig) return
    const told = [typeConfig.text, typeConfig.image, typeConfig.video]
    this.types = DEFAULT_TYPES.map(({ type, title }, index) => {
      const { prompt = '', appImgUrl = '', badgeImgUrl = '' } = told[index] ?? {}
      return { type, title, subtitle: prompt, appImgUrl, badgeImgUrl }
    })
    const language = UserCenter.getLanguageKey()
    const stored = this.types.map((option): StoredOption => ({ ...option, language }))
    background(storage.setItem(TYPES, JSON.stringify(stored)), 'keep the types')
  }
}
