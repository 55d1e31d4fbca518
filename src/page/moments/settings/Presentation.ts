import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'
import { isRefusal } from '../../../services/requests/ApiResponse'
import { DebouncedSaver, SCHEDULE_BUSY } from '../../../services/schedule/DebouncedSaver'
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

/** What a role's moments are made of, and how long its films are. A choice counts at once and is saved behind it. */
export class Presentation {
  readonly #roleId: string
  readonly #owner: string
  readonly #saver: DebouncedSaver<Choice>
  readonly #refresher: DebouncedSaver<{ warns: boolean }>
  #config: ScheduleConfig = {}
  #saved: Choice = { seconds: DEFAULT_VIDEO_SECONDS }
  /** Nothing is chosen as long as the server hasn't told: then any choice is one. */
  choice: Choice = this.#saved
  lengths: readonly VideoSecondsOption[] = []
  prompts: Partial<Record<ScheduleType, string>> = {}
  /** It may be changed. */
  isLoaded = false
  isSaving = false
  /** The free seconds that are left don't last for the next film. */
  isShort = false

  constructor(roleId: string, owner: string, isValid: () => boolean) {
    this.#roleId = roleId
    this.#owner = owner
    this.#saver = new DebouncedSaver({
      isValid,
      save: choice => updateScheduleConfig(this.#change(choice)),
      onBusy: isBusy =>
        runInAction(() => {
          this.isSaving = isBusy
        }),
      onSuccess: choice => {
        this.#saved = choice
        this.#remember()
      },
      onFailure: () => {
        runInAction(() => {
          this.choice = this.#saved
        })
        toast(t('momentSetting.toast.save_failed'))
      },
      onSettled: ({ changed }) => {
        if (!changed) return
        appEvents.emit('MOMENT_SETTING_CHANGED')
        if (this.#saved.type === ScheduleType.VIDEO) this.refresh(true)
      },
    })
    this.#refresher = new DebouncedSaver({
      isValid,
      save: ({ warns }) => this.#reread(warns),
      onFailure: (_error, { warns }) =>
        toast(t(`momentSetting.toast.price_refresh_${warns ? 'with_save' : 'failed'}`)),
    })
    makeAutoObservable(
      this,
      { choice: observableRef, lengths: observableRef, prompts: observableRef },
      { autoBind: true },
    )
  }

  async load(): Promise<void> {
    background(this.#recall(), 'recall the presentation')
    try {
      const { data = {} } = await queryScheduleConfig(this.#roleId)
      this.#apply(data)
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
    this.choice = { type, seconds }
    this.isShort = false
    void this.#saver.enqueue(this.choice)
  }

  closeNotice() {
    this.isShort = false
  }

  /** Asks what is left and on offer; `warns` tells when too little is left. */
  refresh(warns = false) {
    void this.#refresher.enqueue({ warns })
  }

  flush = () => this.#saver.flush()

  /** What was chosen last is still saved. */
  end() {
    this.#refresher.cancel()
    void this.#saver.flush()
  }

  #change = ({ type = ScheduleType.TEXT, seconds }: Choice): ScheduleChange => ({
    id: this.#config.id ?? null,
    type,
    roleId: this.#roleId,
    ...(type === ScheduleType.VIDEO && { videoSeconds: seconds }),
  })

  async #reread(warns: boolean) {
    // A newer choice is followed by a question of its own.
    if (this.#saver.busy) return
    const { data = {} } = await queryScheduleConfig(this.#roleId)
    if (this.#saver.busy) return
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
      if (isScheduleType(type)) this.choice = this.#saved = { ...this.#saved, type }
      if (Array.isArray(types))
        this.prompts = Object.fromEntries(types.map(({ type, subtitle }) => [type, subtitle]))
    })
  }

  #remember() {
    const types = Object.entries(this.prompts).map(([type, subtitle]) => ({ type: Number(type), subtitle }))
    const { type } = this.#saved
    const kept = storage.multiSet([
      [chosenType(this.#owner), String(type)],
      [TYPES, JSON.stringify(types)],
    ])
    background(kept, 'keep the presentation')
  }

  #apply(config: ScheduleConfig) {
    this.#config = config
    const { type, videoSeconds } = config
    this.#saved = {
      type: isScheduleType(type) ? type : ScheduleType.TEXT,
      seconds: validVideoSeconds(videoSeconds),
    }
    this.choice = this.#saved
    this.#describe(config)
    this.#remember()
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
