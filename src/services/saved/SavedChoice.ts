import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Refusal } from '../requests/ApiResponse'

/**
 * What people choose on the screen and the server keeps: it changes at once, and goes back when it can't be saved
 * (optimistic update with rollback). Who chooses quickly is saved one after the other, so that the last choice stays.
 */
export class SavedChoice<Value> {
  readonly #save: (value: Value) => Promise<unknown>
  /** What the server has. */
  #held: Value
  #queue: Promise<unknown> = Promise.resolve()
  #choices = 0
  /** Choices that the server may not have yet. */
  #onTheirWay = 0
  value: Value
  isSaving = false
  /** The last choice was never answered: the server may have that one, whatever is shown. */
  isUnclear = false

  constructor(initial: Value, save: (value: Value) => Promise<unknown>) {
    this.#save = save
    this.#held = initial
    this.value = initial
    makeAutoObservable(this, { value: observableRef }, { autoBind: true })
  }

  /** Tells later whether nothing was chosen since: only then an answer to a question of now counts. */
  since(): () => boolean {
    const choices = this.#onTheirWay ? undefined : this.#choices
    return () => choices === this.#choices
  }

  /** The server's word. */
  load(value: Value) {
    this.#held = value
    this.value = value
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
        this.#held = value
        this.#setUnclear(false)
        return true
      } catch (error) {
        this.#setUnclear(!(error instanceof Refusal))
        if (!isLatest()) return false
        runInAction(() => {
          this.value = this.#held
        })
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

  #setUnclear(isUnclear: boolean) {
    runInAction(() => {
      this.isUnclear = isUnclear
    })
  }

  #setSaving(isSaving: boolean) {
    runInAction(() => {
      this.isSaving = isSaving
    })
  }
}
