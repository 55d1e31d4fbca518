import { reaction, runInAction, when } from 'mobx'
import { AsyncLock } from '../../core/AsyncLock'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { DAY } from '../../core/time'
import { storage } from '../../native/files/storage'
import { storedJson } from '../../native/files/storedJson'

const log = createLog('DraftStore')

/** Access to the unsaved input of an open form. The input may be stored on the phone: no passwords or ID numbers. */
export interface DraftSource<Words> {
  /**
   * Identifies the form and its subject, such as the settings of one role. Must be the same each time the form opens.
   */
  name(): string
  /** The form has loaded the server's values. Defaults to true. */
  isReady?(): boolean
  /** The unsaved input as plain data; undefined if there is none. */
  read(): Words | undefined
  write(words: Words): void
}

/** The user to whom drafts belong. */
interface Writer {
  isLogin(): boolean
  /** Kept after the server has ended the session; empty for guests. */
  id(): string
}

interface Waiting {
  words: unknown
  since: number
}

const unsavedIn = (forms: readonly DraftSource<unknown>[]) =>
  forms.flatMap((form): [string, Waiting][] => {
    const words = form.read()
    return words === undefined ? [] : [[form.name(), { words, since: Date.now() }]]
  })

/** Storage key; the user's id follows, so that signing out deletes the drafts. */
const KEY = 'waiting_words_'
/** Older drafts are dropped. */
const LONGEST_DRAFT = 28 * DAY

/**
 * Keeps the input of open forms when the server ends the session or the system kills the app, and restores it when the
 * form opens again. Signing out, or a login by another user, deletes all drafts.
 */
export class DraftStore {
  readonly #writer: Writer
  readonly #open = new Set<DraftSource<unknown>>()
  readonly #waiting = new Map<string, Waiting>()
  readonly #storing = new AsyncLock()
  /** Drafts stored by an earlier run have been loaded. */
  #isRestored = false
  /** Stops storing changes of open forms. Set while the app is in the background. */
  #unfollow?: () => void

  constructor(writer: Writer) {
    this.#writer = writer
  }

  /**
   * Registers an open form and restores its draft. Returns the function to call when the form closes. If the app is in
   * the background by then, its words wait for the next one: Android closes and reopens all screens when a foldable is
   * unfolded or the text size changes.
   */
  guard(form: DraftSource<unknown>): () => void {
    const stop = when(
      () => form.isReady?.() ?? true,
      () => this.#begin(form),
    )
    return () => {
      stop()
      // After a sign-out there is no writer, and the next user would find the words.
      if (this.#open.delete(form) && this.#unfollow && this.#writer.id()) this.#take([form])
    }
  }

  #begin(form: DraftSource<unknown>) {
    this.#open.add(form)
    const waiting = this.#waiting.get(form.name())
    if (!waiting || !this.#writer.isLogin()) return
    this.#waiting.delete(form.name())
    runInAction(() => form.write(waiting.words))
    // The form holds the draft now, so the stored copy is outdated.
    this.#renew()
  }

  /** Sets the draft for the next time a form opens; undefined removes it. */
  leave(name: string, words: unknown) {
    if (words === undefined) this.#waiting.delete(name)
    else this.#waiting.set(name, { words, since: Date.now() })
    this.#renew()
  }

  /** Returns what `leave` has set. */
  left = (name: string): unknown => this.#waiting.get(name)?.words

  /** Updates the stored drafts. */
  #renew() {
    void (this.#unfollow ? this.persist() : this.resume())
  }

  /** Turns the input of all open forms into drafts. Called before the end of a session closes the screens. */
  captureOpenForms = () => this.#take([...this.#open])

  #take(forms: readonly DraftSource<unknown>[]) {
    for (const [name, waiting] of unsavedIn(forms)) this.#waiting.set(name, waiting)
  }

  /**
   * Stores drafts and the input of open forms, because the system may kill the app from now on. Follows the forms:
   * input that is saved in the background is removed again.
   */
  persist = (): Promise<void> => {
    const unsaved = () => unsavedIn([...this.#open])
    this.#unfollow?.()
    this.#unfollow = reaction(unsaved, () => void this.#store(unsaved))
    return this.#store(unsaved)
  }

  /**
   * Called when the app is active again. Removes the input of open forms from storage: it would reappear after it has
   * been saved.
   */
  resume = (): Promise<void> => {
    this.#unfollow?.()
    this.#unfollow = undefined
    return this.#store(() => [])
  }

  /** Stores the drafts together with the input that `unsaved` returns. */
  async #store(unsaved: () => [string, Waiting][]) {
    const id = this.#writer.id()
    if (!id) return
    try {
      await this.#storing.synchronized(async () => {
        // iOS reports "active" while the app is still starting; storing then would overwrite the earlier drafts.
        if (!this.#isRestored) await this.restore()
        const kept = Object.fromEntries([...this.#waiting, ...unsaved()])
        if (Object.keys(kept).length) await storage.setItem(`${KEY}${id}`, JSON.stringify(kept))
        else await storage.removeItem(`${KEY}${id}`)
      })
    } catch {
      // The error isn't logged: its message may quote the user's input.
      log.warn('words are not kept')
    }
  }

  /** Loads the drafts that an earlier run has stored. */
  async restore() {
    const id = this.#writer.id()
    const stored = id && (await storedJson(`${KEY}${id}`))
    this.#isRestored = true
    if (!isRecord(stored)) return
    for (const [name, waiting] of Object.entries(stored as Record<string, Waiting>))
      if (Date.now() - waiting.since < LONGEST_DRAFT) this.#waiting.set(name, waiting)
  }

  clear() {
    this.#waiting.clear()
  }
}
