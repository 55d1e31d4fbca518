import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { Writing } from '../account/WaitingWords'
import { Refusal } from '../requests/ApiResponse'

interface DraftOwner<Value> {
  /** What stands on the screen. */
  read(): Value
  write(value: Value): void
  /** What was written, over what the server has now: what is still as it was before stays the server's. */
  merge(held: Value, written: Value, before: Value): Value
  /** Nothing when the server says nothing of it. */
  load(): Promise<Value | undefined>
  save(value: Value): Promise<unknown>
  /** The server has it now. */
  kept(value: Value): void
}

/** What somebody has changed: everything that is neither as the server had it, nor as it may have it. */
interface Unsaved<Value> {
  written: Value
  before: Value
  /** It was sent, and nobody knows whether it arrived. */
  sent?: Value
}

/**
 * What people type and the server keeps. It's saved when they leave it, and only if it changed. It is never taken back:
 * what couldn't be saved stays on the screen, and is saved at the next try. Others may write in the same place from
 * another phone: what wasn't changed here stays theirs. The words themselves stay with their owner, who can have a way of
 * their own to put two versions together; `FilledForm` holds a form's answers, and does it by their names.
 */
export class KeptDraft<Value> {
  readonly #owner: DraftOwner<Value>
  #saving?: Promise<void>
  /** As the server has it; before that is known, as the screen began. */
  held: Value
  /** What was sent last, while nobody knows whether it arrived. */
  sent?: Value = undefined
  isLoaded = false

  constructor(owner: DraftOwner<Value>) {
    this.#owner = owner
    this.held = owner.read()
    makeAutoObservable(this, { held: observableRef, sent: observableRef }, { autoBind: true })
  }

  get isChanged() {
    return this.sent !== undefined || !isSame(this.#owner.read(), this.held)
  }

  /** For the way out of a screen. */
  writing(form: Pick<Writing<unknown>, 'name' | 'isReady'>): Writing<Unsaved<Value>> {
    return {
      ...form,
      read: () => (this.isChanged ? this.#unsaved : undefined),
      write: unsaved => this.#show(this.#owner.read(), unsaved),
    }
  }

  get #unsaved(): Unsaved<Value> {
    return { written: this.#owner.read(), before: this.held, sent: this.sent }
  }

  /** Puts what was changed here over what the server has. What was sent, and taken back since, may be there: it goes. */
  #show(held: Value, { written, before, sent }: Unsaved<Value>) {
    const over = (below: Value, known: Value) =>
      isSame(below, known) ? written : this.#owner.merge(below, written, known)
    const merged = over(held, before)
    this.#owner.write(sent === undefined ? merged : over(merged, sent))
  }

  /** Tells later whether the server's words are still those of now: only then an answer to a question of now counts. */
  since(): () => boolean {
    const { held } = this
    return () => this.held === held
  }

  /** Fails when the server can't be asked. */
  async load(): Promise<void> {
    const isCurrent = this.since()
    const value = await this.#owner.load()
    if (value !== undefined && isCurrent()) this.take(value)
  }

  /** The server's word. Who is writing knows better. */
  take(value: Value) {
    if (!this.#saving) this.#take(value)
  }

  #take(value: Value) {
    if (isSame(value, this.held)) return this.#hold(this.held, this.sent)
    const unsaved = this.#unsaved
    // As the screen reads it: it may leave out blanks that an older app has saved.
    this.#owner.write(value)
    const held = this.#owner.read()
    this.#show(held, unsaved)
    this.#hold(held)
  }

  /** Fails when that can't be done. One at a time; what was typed meanwhile is saved by the next one. */
  async save({ isWanted = false } = {}): Promise<void> {
    if (this.#saving) {
      await this.#saving.catch(() => {})
      return this.save({ isWanted })
    }
    if (!this.isChanged && !isWanted) return
    this.#saving = this.#save(isWanted).finally(() => {
      this.#saving = undefined
    })
    return this.#saving
  }

  async #save(isWanted: boolean): Promise<void> {
    // What was never read, or written on another phone meanwhile, isn't written over.
    const held = await this.#owner.load()
    runInAction(() => this.#take(held ?? this.held))
    if (!this.isChanged && !isWanted) return
    const value = this.#owner.read()
    try {
      await this.#owner.save(value)
    } catch (error) {
      runInAction(() => {
        this.sent = error instanceof Refusal ? undefined : value
      })
      throw error
    }
    this.#hold(value)
  }

  /** The server has it now; `sent` may still arrive. */
  #hold(held: Value, sent?: Value) {
    runInAction(() => {
      this.held = held
      this.sent = sent
      this.isLoaded = true
    })
    this.#owner.kept(held)
  }
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
