import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'
import { isRefusal } from '../../../services/requests/ApiResponse'
import { DebouncedSaver, SCHEDULE_BUSY } from '../../../services/schedule/DebouncedSaver'
import { MomentChoice } from '../../../services/schedule/MomentChoice'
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
import { toast, toastError } from '../../../services/Toast'

/** The phone keeps what was chosen, and what the server says of each type: it shows at once the next time. */
const TYPES = 'MOMENT_SETTING_MOMENT_TYPES'
const chosenType = (owner: string) => `MOMENT_SETTING_SELECTED_TYPE_${owner}` as const

interface Choice {
  type?: ScheduleType
  seconds: VideoSeconds
}

/** What moments can be made of, in words. Older versions of the app read the same from the phone. */
interface MomentTypeOption {
  type: ScheduleType
  /** Source texts. */
  title: string
  subtitle: string
  appImgUrl: string
  badgeImgUrl: string
}

const DEFAULT_TYPES: readonly MomentTypeOption[] = [
  { type: ScheduleType.TEXT, title: '文字版朋友圈', subtitle: '免费生成文字版朋友圈' },
  { type: ScheduleType.IMAGE, title: '图片版朋友圈', subtitle: '' },
  { type: ScheduleType.VIDEO, title: '视频版朋友圈', subtitle: '' },
].map(option => ({ ...option, appImgUrl: '', badgeImgUrl: '' }))

/** What a role's moments are made of, and how long its films are. A choice counts at once, and is saved behind it. */
export class Presentation {
  readonly #roleId: string
  readonly #owner: string
  readonly #choice: MomentChoice<Choice>
  readonly #refresher: DebouncedSaver<{ warns: boolean; choice: Choice }>
  /** Nothing as long as the server hasn't told. */
  #config?: ScheduleConfig
  lengths: readonly VideoSecondsOption[] = []
  types = DEFAULT_TYPES
  /** It may be changed. */
  isLoaded = false
  /** The free seconds that are left don't last for the next film. */
  isShort = false

  constructor(roleId: string, owner: string, isValid: () => boolean) {
    this.#roleId = roleId
    this.#owner = owner
    this.#choice = new MomentChoice(
      { seconds: DEFAULT_VIDEO_SECONDS },
      {
        isValid,
        save: choice => updateScheduleConfig(this.#change(choice)),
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
      onFailure: (_error, { warns, choice }) => {
        if (this.#isLatest(choice))
          toast(t(`momentSetting.toast.price_refresh_${warns ? 'with_save' : 'failed'}`))
      },
    })
    makeAutoObservable(this, { lengths: observableRef, types: observableRef }, { autoBind: true })
  }

  /** Nothing is chosen as long as the server hasn't told: then any choice is one. */
  get choice(): Choice {
    return this.#choice.value
  }

  get isSaving() {
    return this.#choice.isSaving
  }

  async load(): Promise<void> {
    background(this.#recall(), 'recall the presentation')
    try {
      const { data = {} } = await queryScheduleConfig(this.#roleId)
      runInAction(() => this.#apply(data))
    } catch (error) {
      if (isRefusal(error, SCHEDULE_BUSY)) toast(t('momentSetting.toast.load_failed'))
      else toastError(error)
    }
    runInAction(() => {
      this.isLoaded = true
    })
  }

  /** Without a length the present one stays. What was never read isn't written over: it is read first. */
  async choose(type: ScheduleType, length?: VideoSeconds) {
    if (!this.isLoaded) return
    if (!this.#config) {
      this.isLoaded = false
      await this.load()
      if (!this.#config) return
    }
    const seconds = length ?? this.choice.seconds
    if (type === this.choice.type && seconds === this.choice.seconds) return
    this.closeNotice()
    void this.#choice.choose({ type, seconds })
  }

  closeNotice() {
    this.isShort = false
  }

  /** Asks what is left and on offer; `warns` tells when too little is left. */
  refresh(warns = false) {
    void this.#refresher.enqueue({ warns, choice: this.choice })
  }

  flush = () => this.#choice.flush()

  /** What was chosen last is still saved. */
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

  /** A newer choice is followed by a question of its own. */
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
    runInAction(() => {
      if (isScheduleType(type)) this.#choice.load({ ...this.choice, type })
      if (Array.isArray(types))
        this.types = DEFAULT_TYPES.map(option => ({
          ...option,
          ...types.find((kept: Partial<MomentTypeOption>) => kept?.type === option.type),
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
    this.#choice.load(choice)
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
    background(storage.setItem(TYPES, JSON.stringify(this.types)), 'keep the types')
  }
}
