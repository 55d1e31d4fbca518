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
const chosenType = (owner: string) => `MOMENT_SETTING_SELECTED_TYPE_${owner}`

interface Choice {
  type?: ScheduleType
  seconds: VideoSeconds
}

/** What a role's moments are made of, and how long its films are. A choice counts at once, and is saved behind it. */
export class Presentation {
  readonly #roleId: string
  readonly #owner: string
  readonly #choice: MomentChoice<Choice>
  readonly #refresher: DebouncedSaver<{ warns: boolean }>
  #config: ScheduleConfig = {}
  lengths: readonly VideoSecondsOption[] = []
  prompts: Partial<Record<ScheduleType, string>> = {}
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
        saved: this.#remember,
        settled: ({ type }) => {
          if (type === ScheduleType.VIDEO) this.refresh(true)
        },
      },
    )
    this.#refresher = new DebouncedSaver({
      isValid,
      save: ({ warns }) => this.#reread(warns),
      onFailure: (_error, { warns }) =>
        toast(t(`momentSetting.toast.price_refresh_${warns ? 'with_save' : 'failed'}`)),
    })
    makeAutoObservable(this, { lengths: observableRef, prompts: observableRef }, { autoBind: true })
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

  /** Without a length the present one stays. */
  choose(type: ScheduleType, seconds = this.choice.seconds) {
    if (!this.isLoaded || (type === this.choice.type && seconds === this.choice.seconds)) return
    this.isShort = false
    void this.#choice.choose({ type, seconds })
  }

  closeNotice() {
    this.isShort = false
  }

  /** Asks what is left and on offer; `warns` tells when too little is left. */
  refresh(warns = false) {
    void this.#refresher.enqueue({ warns })
  }

  flush = () => this.#choice.flush()

  /** What was chosen last is still saved. */
  end() {
    this.#refresher.cancel()
    void this.#choice.flush()
  }

  #change = ({ type = ScheduleType.TEXT, seconds }: Choice): ScheduleChange => ({
    id: this.#config.id ?? null,
    type,
    roleId: this.#roleId,
    ...(type === ScheduleType.VIDEO && { videoSeconds: seconds }),
  })

  async #reread(warns: boolean) {
    // A newer choice is followed by a question of its own.
    if (this.isSaving) return
    const { data = {} } = await queryScheduleConfig(this.#roleId)
    if (this.isSaving) return
    runInAction(() => {
      this.#describe(data)
      const { type, seconds } = this.choice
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
        this.prompts = Object.fromEntries(types.map(({ type, subtitle }) => [type, subtitle]))
    })
  }

  #remember = ({ type }: Choice) => {
    const types = Object.entries(this.prompts).map(([type, subtitle]) => ({ type: Number(type), subtitle }))
    const kept = storage.multiSet([
      [chosenType(this.#owner), String(type)],
      [TYPES, JSON.stringify(types)],
    ])
    background(kept, 'keep the presentation')
  }

  #apply(config: ScheduleConfig) {
    this.#config = config
    const { type, videoSeconds } = config
    const choice = {
      type: isScheduleType(type) ? type : ScheduleType.TEXT,
      seconds: validVideoSeconds(videoSeconds),
    }
    this.#choice.load(choice)
    this.#describe(config)
    this.#remember(choice)
  }

  #describe({ typeConfig, videoSecondsOptions }: ScheduleConfig) {
    const lengths = parseVideoSecondsOptions(videoSecondsOptions)
    if (lengths.length) this.lengths = lengths
    if (!typeConfig) return
    const { text, image, video } = typeConfig
    this.prompts = {
      [ScheduleType.TEXT]: text?.prompt,
      [ScheduleType.IMAGE]: image?.prompt,
      [ScheduleType.VIDEO]: video?.prompt,
    }
  }
}
