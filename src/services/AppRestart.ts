import { background } from '../core/background'
import { createLog } from '../core/log'
import { storage } from '../native/files/storage'
import { restart } from '../native/host/restart'

const log = createLog('AppRestart')

const LINK = 'link_after_restart'

/** Unsaved input that a restart would lose. */
interface PersistedInput {
  /** Stores the input, because the app may end at any time. */
  persist(): Promise<unknown>
  /** Deletes the stored copy: the app is active again and still holds the input. */
  resume(): Promise<unknown>
}

/**
 * Restarts the script. After a restart the system reports the link that opened the app once more; `takeLink` tells
 * whether it still has to be followed.
 */
class Restarter {
  /** The last link that can't be followed before a login. */
  waitingLink = ''
  /** Each callback returns whether a restart now would lose or interrupt something. */
  readonly #losses = new Set<() => boolean>()
  readonly #inputs = new Set<PersistedInput>()
  #isOutOfSight = false

  /** True if an automatic restart would neither lose nor interrupt anything. */
  get isHarmless(): boolean {
    return ![...this.#losses].some(wouldLose => wouldLose())
  }

  /** Registers a callback that can prevent automatic restarts. Returns the function that removes it. */
  preventWhile(wouldLose: () => boolean): () => void {
    this.#losses.add(wouldLose)
    return () => void this.#losses.delete(wouldLose)
  }

  /** Registers input that has to survive a restart or the end of the app. Returns the function that removes it. */
  persistOnExit(input: PersistedInput): () => void {
    this.#inputs.add(input)
    return () => void this.#inputs.delete(input)
  }

  /** The system may kill an app in the background without notice, so input is stored as soon as the app is left. */
  stateChanged = (state: string) => {
    this.#isOutOfSight = state === 'background'
    if (state === 'background') background(this.#tellAll('persist'), 'keep what is written')
    if (state === 'active') background(this.#tellAll('resume'), 'forget what was kept')
  }

  /**
   * Call after input has changed, such as when it was sent. Updates the stored copy if the app is in the background.
   */
  updatePersisted() {
    if (this.#isOutOfSight) this.stateChanged('background')
  }

  async #tellAll(what: keyof PersistedInput) {
    await Promise.all([...this.#inputs].map(input => input[what]()))
  }

  async begin() {
    await this.#tellAll('persist').catch(error => log.warn('words are lost', { error }))
    await storage
      .setItem(LINK, this.waitingLink)
      .catch(error => log.warn('no link is handed over', { error }))
    restart()
  }

  /**
   * Returns the link that still has to be followed after a restart, or "" if there is none. Null if this start wasn't a
   * restart.
   */
  async takeLink(): Promise<string | null> {
    const link = await storage.getItem(LINK)
    if (link !== null) background(storage.removeItem(LINK), 'forget the link')
    return link
  }
}

export const AppRestart = new Restarter()
