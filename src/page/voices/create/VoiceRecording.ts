import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { fileAddress } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { microphone } from '../../../native/media/microphone'
import { otherSounds } from '../../../services/otherSounds'
import { wavFile } from '../../../services/voices/wavFile'

type State = 'none' | 'opening' | 'running' | 'paused' | 'saving' | 'finished'

/** So many bars of loudness are shown. */
const BARS = 32
const LOUDEST = 32768
/** No microphone hears nothing at all for so long: somebody else has it. */
const SILENCE = 1.5 * SECOND

/** From 0 to 1; speech is mostly far from the loudest that there can be. */
const loudness = (samples: Int16Array) =>
  Math.min(1, Math.sqrt(samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0) / LOUDEST))

/** Stays when the phone ends the app; the next recording takes its place. */
const path = () => `${files.documents}/record.wav`

/** What is known of a finished recording beside its file. */
export interface Recorded {
  seconds: number
  finishedAt: number
}

/** What somebody says into the phone. */
export class VoiceRecording {
  state: State = 'none'
  /** Seconds that were recorded. */
  seconds = 0
  /** How loud the last moments were, newest last. */
  levels: readonly number[] = []
  /** Its file, once it is finished. */
  uri = ''
  /** Tells it from the one before, which had the same file. */
  finishedAt = 0
  #pieces: Int16Array[] = []
  #samples = 0
  #rate = 16_000
  /** An open microphone, and all that waits for it. Each pause ends it: a phone that took it away never gives it back. */
  #hearing = new Scope()
  #limit = () => 0
  #onLimit = () => {}

  constructor() {
    makeAutoObservable(this, { levels: observableRef }, { autoBind: true })
  }

  get isUnderWay() {
    return this.state !== 'none' && this.state !== 'finished'
  }

  /** @param onLimit it has become as long as it may be */
  async start(limit: () => number, onLimit: () => void) {
    this.discard()
    this.#limit = limit
    this.#onLimit = onLimit
    await this.#listen()
  }

  /** Pauses, or goes on after what was said. */
  async toggle() {
    if (this.state === 'running') this.rest()
    else if (this.state === 'paused') await this.#listen()
  }

  async #listen() {
    const hearing = new Scope()
    this.#hearing = hearing
    // The role's words must not get into the sample.
    hearing.own(otherSounds.begin())
    let stopWaiting = () => {}
    const waitForSound = () => {
      stopWaiting()
      stopWaiting = hearing.after(SILENCE, this.rest)
    }
    this.state = 'opening'
    try {
      const close = await microphone.listen((samples, rate) => {
        if (hearing.isEnded || this.state !== 'running') return
        if (samples.some(Boolean)) waitForSound()
        this.#hear(samples, rate)
      })
      // Somebody may have thought better of it while the microphone opened: then it closes at once.
      hearing.own(close)
    } catch (error) {
      if (hearing.isEnded) return
      this.rest()
      throw error
    }
    if (hearing.isEnded) return
    runInAction(() => {
      this.state = 'running'
    })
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

  /** Hears nothing more; what was said stays. */
  rest() {
    if (this.state !== 'opening' && this.state !== 'running') return
    this.#hearing.end()
    this.state = this.#samples ? 'paused' : 'none'
  }

  /** Writes the file. What was said stays until that has worked. */
  async finish() {
    this.rest()
    if (this.state !== 'paused') return
    const pieces = this.#pieces
    const isDiscarded = () => pieces !== this.#pieces
    this.state = 'saving'
    try {
      await files.write(path(), wavFile(pieces, this.#rate))
    } catch (error) {
      runInAction(() => {
        if (!isDiscarded()) this.state = 'paused'
      })
      throw error
    }
    if (isDiscarded()) return
    this.#forget()
    this.#finished({ seconds: this.seconds, finishedAt: Date.now() })
  }

  #finished(recorded: Recorded) {
    runInAction(() => Object.assign(this, recorded, { uri: fileAddress(path()), state: 'finished' }))
  }

  /** Undefined as long as there is nothing to come back to. */
  get recorded(): Recorded | undefined {
    const { state, seconds, finishedAt } = this
    return state === 'finished' ? { seconds, finishedAt } : undefined
  }

  /** Resolves with whether the recording is there again. */
  async restore(recorded: Recorded): Promise<boolean> {
    if (!(await files.stat(path())) || this.state !== 'none') return false
    this.#finished(recorded)
    return true
  }

  /** Also closes the microphone. */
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
