import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Refusal } from '../requests/ApiResponse'

/**
 * What people choose on the screen and the server keeps: it changes at once, and goes back when it can't be saved
 * (optimistic update with rollback). Who chooses quickly is saved one after the other, so that the last choice stays.
 */
export class SavedChoice<Value> {
  readonly #save: (value: Value) => Promise<unknown>
  /** What the server has, as far as is known. */
  held: Value
  #queue: Promise<unknown> = Promise.resolve()
  #choices = 0
  /** Choices that the server may not have yet. */
  #onTheirWay = 0
  value: Value
  isSaving = false
  /** The server may have another value than `held`: it was never asked, or didn't answer the last choice. */
  isUnclear = true

  constructor(initial: Value, save: (value: Value) => Promise<unknown>) {
    this.#save = save
    this.held = initial
    this.value = initial
    makeAutoObservable(this, { held: observableRef, value: observableRef }, { autoBind: true })
  }

  /** Tells later whether nothing was chosen since: only then an answer to a question of now counts. */
  since(): () => boolean {
    const choices = this.#onTheirWay ? undefined : this.#choices
    return () => choices === this.#choices
  }

  /** The server's word. A choice on its way stays on the screen. */
  load(value: Value) {
    this.held = value
    if (!this.#onTheirWay) this.value = value
    this.isUnclear = false
  }

  /** Resolves with whether this very choice was saved; rejects when it couldn't be. */
  choose(value: Value): Promise<boolean> {
    this.value = value
    const choice = ++this.#choices
    this.#onTheirWay++
    const isLatest = () => choice === this.#choices
    const saved = this.#queue.then(async () => {
      if (!isLatest()) return false
      this.#setSaving(true)
      try {
        await this.#save(value)
        runInAction(() => {
          this.held = value
          this.isUnclear = false
        })
        return true
      } catch (error) {
        runInAction(() => {
          this.isUnclear = !(error instanceof Refusal)
          if (isLatest()) this.value = this.held
        })
        if (!isLatest()) return false
        throw error
      } finally {
        this.#setSaving(false)
      }
    })
    const arrived = () => {
      this.#onTheirWay--
    }
    this.#queue = saved.then(arrived, arrived)
    return saved
  }

  #setSaving(isSaving: boolean) {
    runInAction(() => {
      this.isSaving = isSaving
    })
  }
}
