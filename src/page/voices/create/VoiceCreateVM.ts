import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { RecordBridge } from '../../../native/media/recorder'
import type { SoundFile } from '../../../native/media/videoSound'
import { UserCenter } from '../../../services/account/UserCenter'
import { Checkout } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast, toastError } from '../../../services/Toast'
import { UploadService } from '../../../services/uploads/UploadService'
import { AudioExtractor } from '../../../services/voices/AudioExtractor'
import { chooseSound, forgetSounds } from '../../../services/voices/chooseSound'
import { type CloneVoice, fetchOwnVoices } from '../../../services/voices/Voice'
import { lengthFault, QUALITIES, type Quality, soundFault } from './sampleRules'
import { type Recorded, VoiceRecording } from './VoiceRecording'

/** An audio file, or the sound track of a video. */
interface ChosenSound extends SoundFile {
  /** Seconds; 0 until the player has loaded the file. */
  duration: number
  /** Tells samples apart: the sound tracks of all videos have the same address. */
  chosenAt: number
}

/** Tells the voice that was ordered last from others, which may have the same name. */
interface Ordered {
  sample: string | number
  name: string
  /** The voices that existed before, if known. */
  before?: readonly CloneVoice['id'][]
}

/** Input that is restored if the app was closed meanwhile. */
interface Begun {
  name: string
  description: string
  qualityType: Quality
  recorded?: Recorded
  ordered?: Ordered
}

async function askForPrice() {
  const { data } = await ApiClient.query<{ diamondCount?: unknown }>('/api/badge/cloneVoice/diamondConfig')
  return Number(data?.diamondCount) || 0
}

const DRAFT = 'VoiceCreatePage'

/** Milliseconds until the screen has closed. */
const CLOSING = 300

/** Orders a voice cloned from a sample. File and recording are kept separately, so that switching loses neither. */
export class VoiceCreateVM {
  readonly alert = new ScreenAlert('VoiceCreatePage')
  /** Asks before any input is lost. Name, description and recording can be restored later, a chosen file can't. */
  readonly leaveGuard = new LeaveGuard(this.alert, [
    {
      name: () => DRAFT,
      read: () => this.#begun,
      write: ({ recorded, ...words }: Begun) => {
        Object.assign(this, words)
        if (recorded) background(this.#restore(recorded), 'restore the recording')
      },
    },
  ])
  readonly recording = new VoiceRecording()
  readonly #checkout = new Checkout()
  readonly #close: () => void
  #isOver = false
  isFileMode = true
  file?: ChosenSound
  /** The sound track of a video is being extracted. */
  isExtracting = false
  isPlaying = false
  /**
   * Part of the player's key: changes with each sample and after each playback, so that the next one starts at the
   * beginning.
   */
  playCount = 0
  name = ''
  description = ''
  qualityType: Quality = 0
  /** Price of the high-fidelity quality. */
  readonly price = new ServerRecord(askForPrice)
  showSources = false
  /** Object key of the current sample, so that a retry doesn't upload it again. */
  #uploaded = ''
  ordered?: Ordered

  constructor(close: () => void) {
    this.#close = close
    makeAutoObservable(this, { file: observableRef, ordered: observableRef }, { autoBind: true })
  }

  start() {
    const closePrice = this.price.start()
    // The microphone records nothing in the background.
    const keep = () => background(this.recording.pauseAndStore(), 'keep the recording')
    const stop = appEvents.on('APP_STATE_CHANGE', state => state === 'background' && keep())
    const close = this.leaveGuard.start()
    return () => {
      this.#isOver = true
      stop()
      // The system may have closed the screen, or the end of the session. Who signs out leaves nothing on the phone.
      if (!this.leaveGuard.isOpen && UserCenter.dataOwnerId()) {
        keep()
        // When a session ends, the draft is taken before: a recording under way has only now become part of it.
        if (UserCenter.isNotLogin()) UserCenter.drafts.leave(DRAFT, this.#begun)
      }
      close()
      closePrice()
      this.recording.discard()
      this.#checkout.end()
      background(forgetSounds(), 'delete copies of sounds')
    }
  }

  async #restore(recorded: Recorded) {
    if (await this.recording.restore(recorded)) this.onModeChange(false)
  }

  /** The sample to play and to order. */
  get sample(): { uri: string; duration: number } | undefined {
    if (this.isFileMode) return this.file
    const { uri, seconds } = this.recording
    return uri ? { uri, duration: seconds } : undefined
  }

  get isOrdering() {
    return this.#checkout.isBusy
  }

  get canCreate() {
    return !this.isOrdering && !this.isExtracting && !this.recording.isUnderWay
  }

  get createDiamondCount() {
    return this.qualityType === 1 ? this.price.value : 0
  }

  onQualityChange(quality: Quality) {
    if (quality === this.qualityType || this.isOrdering || this.recording.isUnderWay) return
    this.qualityType = quality
    this.isPlaying = false
  }

  disappeared() {
    this.recording.pause()
    this.isPlaying = false
  }

  onModeChange(isFileMode: boolean) {
    if (this.isOrdering || isFileMode === this.isFileMode) return
    this.recording.pause()
    this.isFileMode = isFileMode
    this.renewSample()
  }

  /** Called when the sample changes: its upload and playback no longer apply. */
  renewSample() {
    this.#uploaded = ''
    this.isPlaying = false
    this.playCount++
  }

  onAdd() {
    this.showSources = true
  }

  closeSources() {
    this.showSources = false
  }

  async onFileAdd() {
    try {
      const sound = await chooseSound()
      if (sound) this.chooseFile(sound)
    } catch (error) {
      toastError(error, t('voiceCreate.toast.error_selecting_file'))
    }
  }

  async onFileAddFromGallery() {
    // Set only once a video is chosen: on iOS the picker never answers if a dialog closes it, and the spinner would
    // stay.
    const extract = () => runInAction(() => (this.isExtracting = true))
    try {
      const sound = await AudioExtractor.chooseVideo(extract)
      if (sound) this.chooseFile(sound)
    } catch (error) {
      if (!this.#isOver) toastError(error, t('voiceCreate.toast.error_selecting_file'))
    } finally {
      runInAction(() => (this.isExtracting = false))
    }
  }

  chooseFile(sound: SoundFile) {
    if (this.isOrdering || this.#isOver) return
    const fault = soundFault(sound, this.qualityType)
    if (fault) return toast(fault)
    this.file = { ...sound, duration: 0, chosenAt: Date.now() }
    this.renewSample()
  }

  /** Called when the player knows the length of the sample. */
  onLoad(uri: string, duration: number) {
    if (this.file?.uri === uri) this.file = { ...this.file, duration }
  }

  /** Removes a file that can't be played, because it is no use as a sample. */
  onPlayFailed(uri: string) {
    if (this.file?.uri !== uri) return this.onPlayEnd()
    this.file = undefined
    this.renewSample()
    toast(t('voiceCreate.toast.error_selecting_file'))
  }

  async toggleRecording() {
    const { recording } = this
    try {
      if (recording.isUnderWay) return await recording.toggle()
      // The keyboard would cover the text to read aloud.
      Keyboard.dismiss()
      if (!(await RecordBridge.requestPermission()))
        return toast(t('voiceCreate.toast.please_allow_microphone_permission'))
      if (this.#isOver || this.isFileMode) return
      this.renewSample()
      await recording.start(() => QUALITIES[this.qualityType].recordingEnds, this.#reachLimit)
    } catch (error) {
      toastError(error)
    }
  }

  #reachLimit = () => {
    toast(this.qualityType === 1 ? '录音已达到10分钟限制' : '录音已达到2分钟限制')
    background(this.finishRecording(), 'finish the recording')
  }

  async finishRecording() {
    await this.recording.finish().catch(toastError)
  }

  onPlay() {
    this.isPlaying = !this.isPlaying
  }

  onPlayEnd() {
    this.isPlaying = false
    this.playCount++
  }

  onDelete() {
    if (this.isOrdering) return
    if (this.isFileMode) this.file = undefined
    else this.recording.discard()
    this.renewSample()
  }

  onNameChange(name: string) {
    this.name = name
  }

  onDescriptionChange(description: string) {
    this.description = description
  }

  /** Returns true if everything is filled in and valid; otherwise tells the user what isn't. */
  #isReady(): boolean {
    const { sample, qualityType, file } = this
    if (!sample) return this.#refuse(t('voiceCreate.toast.please_select_or_record_audio'))
    if (!this.name) return this.#refuse(t('voiceCreate.toast.please_fill_in_the_sound'))
    const fault = lengthFault(sample.duration, qualityType)
    if (fault && qualityType === 1) {
      this.alert.showAlert({ title: t('common.title.reminder'), message: FitStr(fault) })
      return false
    }
    if (fault) return this.#refuse(fault)
    // The file may have been chosen for the other quality, which has other limits.
    const fileFault = this.isFileMode && file && soundFault(file, qualityType)
    return fileFault ? this.#refuse(fileFault) : true
  }

  #refuse(words: string): false {
    toast(words)
    return false
  }

  async onCreate() {
    if (!this.canCreate || !this.#isReady()) return
    this.isPlaying = false
    const { isFileMode, file, recording, name, description, qualityType } = this
    const sample = isFileMode ? file!.uri : recording.finishedAt
    const wish = JSON.stringify([isFileMode && file!.chosenAt, name, description, qualityType])
    const isOrdered = await this.#checkout.purchase(PAID_ITEMS.voice(sample, wish), {
      price: () => this.createDiamondCount,
      prices: this.price,
      prepare: () => this.#prepare(sample),
      send: this.#order,
      // Free voices aren't in the diamond records.
      wasDelivered: async () =>
        this.ordered?.sample === sample ? (await fetchOwnVoices())?.some(this.#isOrdered) : undefined,
      onInsufficientDiamonds: this.alert.promptDiamonds,
    })
    if (!isOrdered) return
    this.leaveGuard.open()
    this.#close()
    new Scope().after(CLOSING, () => toast(t('voiceCreate.toast.submitted_your_voice_is_being')))
  }

  #isOrdered = ({ id, title }: CloneVoice) =>
    title?.trim() === this.ordered?.name && !this.ordered?.before?.some(known => sameId(known, id))

  #prepare = async (sample: Ordered['sample']) => {
    const key = this.#uploaded || (await UploadService.storeFile(this.sample!.uri, { format: '.mp3' }))
    if (!key) throw new Error('上传音频文件失败')
    this.#uploaded = key
    const name = this.name.trim()
    // Another phone may make or delete voices meanwhile, so their number tells nothing.
    const before = (await fetchOwnVoices())?.map(({ id }) => id)
    runInAction(() => (this.ordered = { sample, name, before }))
  }

  #order = () => {
    const { name, description, qualityType, createDiamondCount: diamondCount = 0 } = this
    return ApiClient.mutate('/api/badge/cloneVoice/add', {
      name,
      description,
      voicePath: this.#uploaded,
      diamondCount,
      qualityType,
    })
  }

  get #begun(): Begun | undefined {
    const { file, recording, name, description, qualityType, ordered } = this
    return file || recording.state !== 'none' || name || description
      ? { name, description, qualityType, recorded: recording.recorded, ordered }
      : undefined
  }
}
