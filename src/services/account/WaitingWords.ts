import { reaction, runInAction, when } from 'mobx'
import { AsyncLock } from '../../core/AsyncLock'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { DAY } from '../../core/time'
import { storage } from '../../native/files/storage'
import { storedJson } from '../../native/files/storedJson'

const log = createLog('WaitingWords')

/** What people write in one place, as long as its screen is open. It may come to lie on the phone: no secrets. */
export interface Writing<Words> {
  /** Whose words these are, such as one role's settings: the same each time somebody comes back to them. */
  name(): string
  /** It has loaded what the servers know. */
  isReady?(): boolean
  /** What would be lost now, if anything; plain data. */
  read(): Words | undefined
  write(words: Words): void
}

/** Whom the phone belongs to at the moment. */
interface Writer {
  isLogin(): boolean
  /** Also after the server has ended their session; empty for a guest. */
  id(): string
}

interface Waiting {
  words: unknown
  since: number
}

const unsavedIn = (forms: readonly Writing<unknown>[]) =>
  forms.flatMap((form): [string, Waiting][] => {
    const words = form.read()
    return words === undefined ? [] : [[form.name(), { words, since: Date.now() }]]
  })

/** With the writer's id, so that it goes with them. */
const KEY = 'waiting_words_'
/** Who hasn't come back for their words by then won't. */
const LONGEST = 28 * DAY

/**
 * What people were writing when something closed all screens: the server ended their session, or the phone ended the app.
 * Once they are back, they find it where they left it. It's gone when they sign out, or somebody else comes first.
 */
export class WaitingWords {
  readonly #writer: Writer
  readonly #open = new Set<Writing<unknown>>()
  readonly #waiting = new Map<string, Waiting>()
  readonly #storing = new AsyncLock()
  /** What an earlier run has kept is known. */
  #isRestored = false
  /** Ends what follows the forms while the phone may end the app. */
  #unfollow?: () => void

  constructor(writer: Writer) {
    this.#writer = writer
  }

  /** For a form that has just opened: it gets what waits for it. Returns what to call when it closes. */
  guard(form: Writing<unknown>): () => void {
    const stop = when(
      () => form.isReady?.() ?? true,
      () => this.#begin(form),
    )
    return () => {
      stop()
      this.#open.delete(form)
    }
  }

  #begin(form: Writing<unknown>) {
    this.#open.add(form)
    const waiting = this.#waiting.get(form.name())
    if (!waiting || !this.#writer.isLogin()) return
    this.#waiting.delete(form.name())
    runInAction(() => form.write(waiting.words))
    // The form has them now.
    this.#renew()
  }

  /** For a form that opens later. */
  leave(name: string, words: unknown) {
    this.#waiting.set(name, { words, since: Date.now() })
    this.#renew()
  }

  /** What waits is another by now, and so is what the phone keeps. */
  #renew() {
    void (this.#unfollow ? this.keep() : this.resume())
  }

  /** The session ends, and screens are about to close: what stands there waits from now on. */
  take() {
    for (const [name, waiting] of unsavedIn([...this.#open])) this.#waiting.set(name, waiting)
  }

  /** The phone may end the app from here on. What is still saved by then no longer waits. */
  keep = (): Promise<void> => {
    // Those of now: screens also close because the app is being ended.
    const forms = [...this.#open]
    const unsaved = () => unsavedIn(forms)
    this.#unfollow?.()
    this.#unfollow = reaction(unsaved, () => void this.#store(unsaved))
    return this.#store(unsaved)
  }

  /** The app goes on: open forms still have their words, and what they save now mustn't come back. */
  resume = (): Promise<void> => {
    this.#unfollow?.()
    this.#unfollow = undefined
    return this.#store(() => [])
  }

  /** What waits, and what open forms hold. */
  async #store(unsaved: () => [string, Waiting][]) {
    const id = this.#writer.id()
    if (!id) return
    try {
      await this.#storing.synchronized(async () => {
        // An iPhone tells that the app is active while it still starts.
        if (!this.#isRestored) await this.restore()
        const kept = Object.fromEntries([...this.#waiting, ...unsaved()])
        if (Object.keys(kept).length) await storage.setItem(`${KEY}${id}`, JSON.stringify(kept))
        else await storage.removeItem(`${KEY}${id}`)
      })
    } catch {
      // The error itself may quote them.
      log.warn('words are not kept')
    }
  }

  /** The app has started: what an earlier run has kept waits again. */
  async restore() {
    const id = this.#writer.id()
    const stored = id && (await storedJson(`${KEY}${id}`))
    this.#isRestored = true
    if (!isRecord(stored)) return
    for (const [name, waiting] of Object.entries(stored as Record<string, Waiting>))
      if (Date.now() - waiting.since < LONGEST) this.#waiting.set(name, waiting)
  }

  clear() {
    this.#waiting.clear()
  }
}
