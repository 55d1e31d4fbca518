import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { MAX_REPLICATION_LAG } from '../RecentWrite'
import { Refusal } from '../requests/ApiResponse'
import { type SettingStore, saveSetting } from './savedSetting'

/**
 * A setting that changes on the screen at once, and is reset if the server can't save it (optimistic update with
 * rollback). Quick changes are saved one after another, so that the last one wins.
 */
export class OptimisticSetting<Value> {
  readonly #store: SettingStore<Value>
  /** The server's value, as last known. */
  serverValue: Value
  #queue: Promise<unknown> = Promise.resolve()
  #choices = 0
  /** Number of choices that aren't saved yet. */
  #onTheirWay = 0
  /** From then on all servers know the last choice that was saved. */
  #knownFrom = 0
  value: Value
  isSaving = false
  /** The server's value may differ from `serverValue`: it hasn't been loaded, or the last save got no response. */
  isUnclear = true

  constructor(initial: Value, store: SettingStore<Value>) {
    this.#store = store
    this.serverValue = initial
    this.value = initial
    makeAutoObservable(this, { serverValue: observableRef, value: observableRef }, { autoBind: true })
  }

  /**
   * Returns a function that tells whether nothing was chosen since now. It returns false, too, if a choice is being saved
   * at this moment, or has just been. Then responses to requests sent now may be outdated.
   */
  since(): () => boolean {
    const isSettled = !this.#onTheirWay && Date.now() >= this.#knownFrom
    const choices = isSettled ? this.#choices : undefined
    return () => choices === this.#choices
  }

  /** Sets the server's value. An unsaved choice stays on the screen. */
  setServerValue(value: Value) {
    this.serverValue = value
    if (!this.#onTheirWay) this.value = value
    this.isUnclear = false
  }

  /** Resolves with true if this choice was saved, with false if a newer one replaced it. Rejects if saving failed. */
  choose(value: Value): Promise<boolean> {
    this.value = value
    const choice = ++this.#choices
    this.#onTheirWay++
    const isLatest = () => choice === this.#choices
    const saved = this.#queue.then(async () => {
      if (!isLatest()) return false
      this.#setSaving(true)
      try {
        await saveSetting(this.#store, value)
        this.#knownFrom = Date.now() + MAX_REPLICATION_LAG
        runInAction(() => {
          this.serverValue = value
          this.isUnclear = false
          this.#store.saved?.(value)
        })
        return true
      } catch (error) {
        runInAction(() => {
          this.isUnclear ||= !(error instanceof Refusal)
          if (isLatest()) this.value = this.serverValue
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
    runInAction(() => (this.isSaving = isSaving))
  }
}
