import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { fileAddress } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { microphone } from '../../../native/media/microphone'
import { wavFile } from '../../../services/voices/wavFile'

type State = 'none' | 'opening' | 'running' | 'paused' | 'saving' | 'finished'

/** So many bars of loudness are shown. */
const BARS = 32
const LOUDEST = 32768

/** From 0 to 1; speech is mostly far from the loudest that there can be. */
const loudness = (samples: Int16Array) =>
  Math.min(1, Math.sqrt(samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0) / LOUDEST))

/** What somebody says into the phone. */
export class VoiceRecording {
  state: State = 'none'
  /** Seconds that were recorded. */
  seconds = 0
  /** How loud the last moments were, newest last. */
  levels: readonly number[] = []
  /** Its file, once it is finished. */
  uri = ''
  #pieces: Int16Array[] = []
  #samples = 0
  #rate = 16_000
  #close?: () => void
  /** Counts recordings: what comes late of an older one is dropped. */
  #take = 0

  constructor() {
    makeAutoObservable(this, { levels: observableRef }, { autoBind: true })
  }

  get isUnderWay() {
    return this.state !== 'none' && this.state !== 'finished'
  }

  /** @param onLimit it has become as long as it may be */
  async start(limit: () => number, onLimit: () => void) {
    this.discard()
    const take = this.#take
    this.state = 'opening'
    try {
      const close = await microphone.listen((samples, rate) => {
        if (take !== this.#take || this.state !== 'running') return
        this.#hear(samples, rate)
        if (this.seconds >= limit()) onLimit()
      })
      // Somebody thought better of it while the microphone opened.
      if (take !== this.#take) return close()
      this.#close = close
      runInAction(() => {
        this.state = 'running'
      })
    } catch (error) {
      if (take === this.#take) this.discard()
      throw error
    }
  }

  #hear(samples: Int16Array, rate: number) {
    this.#pieces.push(samples)
    this.#samples += samples.length
    this.#rate = rate
    runInAction(() => {
      this.seconds = this.#samples / rate
      this.levels = [...this.levels, loudness(samples)].slice(-BARS)
    })
  }

  toggle() {
    if (this.state === 'running') this.state = 'paused'
    else if (this.state === 'paused') this.state = 'running'
  }

  /** Nobody sees the recorder any more: it hears nothing, and what was said stays. */
  rest() {
    if (this.state === 'opening') this.discard()
    else if (this.state === 'running') this.state = 'paused'
  }

  /** Writes the file. What was said stays until that has worked. */
  async finish() {
    if (this.state !== 'running' && this.state !== 'paused') return
    const take = this.#take
    this.state = 'saving'
    const path = `${files.documents}/record.wav`
    try {
      await files.write(path, wavFile(this.#pieces, this.#rate))
    } catch (error) {
      runInAction(() => {
        if (take === this.#take) this.state = 'paused'
      })
      throw error
    }
    if (take !== this.#take) return
    this.#release()
    runInAction(() => {
      this.uri = fileAddress(path)
      this.state = 'finished'
    })
  }

  /** Also closes the microphone. */
  discard() {
    this.#take++
    this.#release()
    this.state = 'none'
    this.seconds = 0
    this.levels = []
    this.uri = ''
  }

  #release() {
    this.#close?.()
    this.#close = undefined
    this.#pieces = []
    this.#samples = 0
  }
}
