import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { Writing } from '../../../services/account/WaitingWords'

interface DraftOwner<Value> {
  /** What stands on the screen. */
  read(): Value
  write(value: Value): void
  /** What was written, over what the server has now: what is still as it was before stays the server's. */
  merge(held: Value, written: Value, before: Value): Value
  load(): Promise<Value>
  save(value: Value): Promise<unknown>
  /** The server has it now. */
  kept(value: Value): void
}

/** What waits for somebody whose session ended: meanwhile they may have written more on another phone. */
export interface Unsaved<Value> {
  written: Value
  before: Value
}

/**
 * What people type and the server keeps. It's saved when they leave it, and only if it changed. It is never taken back:
 * what couldn't be saved stays on the screen, and is saved at the next try.
 */
export class KeptDraft<Value> {
  readonly #owner: DraftOwner<Value>
  #saving?: Promise<void>
  /** As the server has it; before that is known, as the screen began. */
  held: Value
  isLoaded = false

  constructor(owner: DraftOwner<Value>) {
    this.#owner = owner
    this.held = owner.read()
    makeAutoObservable(this, { held: observableRef }, { autoBind: true })
  }

  get isChanged() {
    return !isSame(this.#owner.read(), this.held)
  }

  /** For the way out of a screen. */
  writing(form: Pick<Writing<unknown>, 'name' | 'isReady'>): Writing<Unsaved<Value>> {
    const { read, write } = this.#owner
    return {
      ...form,
      read: () => (this.isChanged ? { written: read(), before: this.held } : undefined),
      write: ({ written, before }) => write(this.#merge(read(), written, before)),
    }
  }

  /** Where nobody else has changed anything, it is just what was written. */
  #merge(held: Value, written: Value, before: Value): Value {
    return isSame(held, before) ? written : this.#owner.merge(held, written, before)
  }

  /** Tells later whether nothing was saved since: then the answer to a question of today counts. */
  since(): () => boolean {
    const { held } = this
    return () => this.held === held
  }

  /** The server's word. Who is writing knows better. */
  take(value: Value) {
    if (this.#saving || this.isChanged) return
    this.#owner.write(value)
    // As the screen reads it: it may leave out blanks that an older app has saved.
    this.#hold(this.#owner.read())
  }

  /** Fails when that can't be done. One at a time; what was typed meanwhile is saved by the next one. */
  async save(): Promise<void> {
    if (this.#saving) {
      await this.#saving.catch(() => {})
      return this.save()
    }
    if (!this.isChanged) return
    this.#saving = this.#save().finally(() => {
      this.#saving = undefined
    })
    return this.#saving
  }

  async #save(): Promise<void> {
    // What was never read isn't written over.
    if (!this.isLoaded) {
      const held = await this.#owner.load()
      this.#owner.write(this.#merge(held, this.#owner.read(), this.held))
      this.#hold(held)
      if (!this.isChanged) return
    }
    const value = this.#owner.read()
    await this.#owner.save(value)
    this.#hold(value)
  }

  #hold(value: Value) {
    runInAction(() => {
      this.held = value
      this.isLoaded = true
    })
    this.#owner.kept(value)
  }
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
