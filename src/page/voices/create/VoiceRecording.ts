import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { AsyncLock } from '../../../core/AsyncLock'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { fileAddress } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { keepAwake } from '../../../native/keepAwake'
import { microphone } from '../../../native/media/microphone'
import { audioFocus } from '../../../services/audioFocus'
import { wavFile, wavLength } from '../../../services/voices/wavFile'

type State = 'none' | 'opening' | 'running' | 'paused' | 'saving' | 'finished'

/** Number of loudness bars shown. */
const BARS = 32
const LOUDEST = 32768
/**
 * Pauses after samples of pure zeros for this long. A working microphone always has some noise, so another app must
 * have taken it.
 */
const SILENCE = 1.5 * SECOND

/** Returns the peak from 0 to 1. The square root makes speech visible, which is far below the maximum. */
const loudness = (samples: Int16Array) =>
  Math.min(1, Math.sqrt(samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0) / LOUDEST))

/** Survives when the system ends the app, until the next recording begins. */
const path = () => `${files.documents}/record.wav`

/** A recording may be restored while the closing screen is still writing it. */
const filing = new AsyncLock()

/** The data of a recording, besides its file. */
export interface Recorded {
  seconds: number
  finishedAt: number
  /** Bytes of the whole file. Missing in data of older versions. */
  size?: number
}

/** Records the user's voice to a file, with pauses. */
export class VoiceRecording {
  state: State = 'none'
  /** Recorded seconds. */
  seconds = 0
  /** Recent loudness from 0 to 1, newest last. */
  levels: readonly number[] = []
  /** Address of the finished file; empty before. */
  uri = ''
  /** Identifies the recording, because all use the same file. Changes with each pause. */
  finishedAt = 0
  /** Length of the whole file, in bytes. */
  size?: number
  /** `finishedAt` of the recording in the file. */
  #writtenAt = 0
  #pieces: Int16Array[] = []
  #samples = 0
  #rate = 16_000
  /**
   * The open microphone and everything tied to it. Ends with each pause: a phone that took the microphone away never
   * returns it.
   */
  #hearing = new Scope()
  #limit = () => 0
  #onLimit = () => {}

  constructor() {
    makeAutoObservable(this, { levels: observableRef }, { autoBind: true })
  }

  get isUnderWay() {
    return this.state !== 'none' && this.state !== 'finished'
  }

  /**
   * @param limit returns the maximum length in seconds
   * @param onLimit called when it is reached
   */
  async start(limit: () => number, onLimit: () => void) {
    this.discard()
    // On a full phone the file would stay, and be restored in place of this recording if that is as long.
    background(
      filing.synchronized(() => files.remove(path())),
      'delete the recording before',
    )
    this.#limit = limit
    this.#onLimit = onLimit
    await this.#listen()
  }

  /** Pauses or continues. */
  async toggle() {
    if (this.state === 'running') this.pause()
    else if (this.state === 'paused') await this.#listen()
  }

  async #listen() {
    const hearing = new Scope()
    this.#hearing = hearing
    // Mutes the role, whose voice must not get into the sample.
    hearing.own(audioFocus.request())
    hearing.own(keepAwake())
    let stopWaiting = () => {}
    const waitForSound = () => {
      stopWaiting()
      stopWaiting = hearing.after(SILENCE, this.pause)
    }
    this.state = 'opening'
    try {
      const close = await microphone.listen((samples, rate) => {
        if (hearing.isEnded || this.state !== 'running') return
        if (samples.some(Boolean)) waitForSound()
        this.#hear(samples, rate)
      })
      // Closes the microphone at once if the recording was stopped while it opened.
      hearing.own(close)
    } catch (error) {
      if (hearing.isEnded) return
      this.pause()
      throw error
    }
    if (hearing.isEnded) return
    runInAction(() => (this.state = 'running'))
    waitForSound()
  }

  #hear(samples: Int16Array, rate: number) {
    const room = Math.floor(this.#limit() * rate) - this.#samples
    const heard = samples.subarray(0, Math.max(0, room))
    this.#pieces.push(heard)
    this.#samples += heard.length
    this.#rate = rate
    runInAction(() => {
      this.seconds = this.#samples / rate
      this.levels = [...this.levels, loudness(heard)].slice(-BARS)
    })
    if (samples.length >= room) this.#onLimit()
  }

  /** Pauses, and keeps what was recorded. */
  pause() {
    if (this.state !== 'opening' && this.state !== 'running') return
    this.#hearing.end()
    this.state = this.#samples ? 'paused' : 'none'
    this.finishedAt = Date.now()
    this.size = wavLength(this.#samples)
  }

  /** Pauses, and writes the file: the system may end the app. Then the recording comes back as a finished one. */
  async pauseAndStore() {
    this.pause()
    if (this.state === 'paused') await this.#write()
  }

  async #write() {
    const { finishedAt } = this
    if (this.#writtenAt === finishedAt) return
    const file = wavFile(this.#pieces, this.#rate)
    await filing.synchronized(() => files.write(path(), file))
    this.#writtenAt = finishedAt
  }

  /** Writes the file. If that fails, the recording stays paused in memory. */
  async finish() {
    this.pause()
    if (this.state !== 'paused') return
    const pieces = this.#pieces
    const isDiscarded = () => pieces !== this.#pieces
    this.state = 'saving'
    try {
      await this.#write()
    } catch (error) {
      runInAction(() => {
        if (!isDiscarded()) this.state = 'paused'
      })
      throw error
    }
    if (isDiscarded()) return
    this.#forget()
    this.#finished()
  }

  #finished() {
    runInAction(() => {
      this.uri = fileAddress(path())
      this.state = 'finished'
    })
  }

  /** Undefined unless a recording is paused or finished. */
  get recorded(): Recorded | undefined {
    const { state, seconds, finishedAt, size } = this
    return state === 'paused' || state === 'saving' || state === 'finished'
      ? { seconds, finishedAt, size }
      : undefined
  }

  /** Resolves with true if the file is there, whole, and was taken over. */
  async restore(recorded: Recorded): Promise<boolean> {
    const file = await filing.synchronized(() => files.stat(path()))
    const { seconds, finishedAt, size = file?.size } = recorded
    if (!file || file.size !== size || this.state !== 'none') return false
    runInAction(() => {
      this.seconds = seconds
      this.finishedAt = finishedAt
      this.size = size
      this.#finished()
    })
    return true
  }

  /** Deletes the recording from memory, and closes the microphone. */
  discard() {
    this.#hearing.end()
    this.#forget()
    this.state = 'none'
    this.seconds = 0
    this.levels = []
    this.uri = ''
  }

  #forget() {
    this.#pieces = []
    this.#samples = 0
  }
}
