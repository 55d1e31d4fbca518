import { background } from '../core/background'
import { createLog } from '../core/log'
import { storage } from '../native/files/storage'
import { restart } from '../native/host/restart'

const log = createLog('AppRestart')

const LINK = 'link_after_restart'

/** Words that an end of the app would take along. */
interface Keeper {
  /** They lie on the phone from here on. */
  keep(): Promise<unknown>
  /** The app goes on, and still has them. */
  resume(): Promise<unknown>
}

/**
 * Starts the whole script again. The phone then names the link that opened the app once more, as if it hadn't been
 * followed; so the start is told which link still waits, if any.
 */
class Restarter {
  /** The newest link that waits for a login. */
  waitingLink = ''
  /** Each tells whether something would be lost now. */
  readonly #losses = new Set<() => boolean>()
  readonly #keepers = new Set<Keeper>()
  #isOutOfSight = false

  /** Nobody is in the middle of something: the app may start anew though nobody asked for it. */
  get isHarmless(): boolean {
    return ![...this.#losses].some(wouldLose => wouldLose())
  }

  /** Returns the function that stops asking. */
  spare(wouldLose: () => boolean): () => void {
    this.#losses.add(wouldLose)
    return () => void this.#losses.delete(wouldLose)
  }

  /** From here on these words outlive the app, whoever ends it. Returns the function that ends that. */
  keeps(keeper: Keeper): () => void {
    this.#keepers.add(keeper)
    return () => void this.#keepers.delete(keeper)
  }

  /** A phone may end an app that people have left, and says nothing then. */
  stateChanged = (state: string) => {
    this.#isOutOfSight = state === 'background'
    if (state === 'background') background(this.#tellAll('keep'), 'keep what is written')
    if (state === 'active') background(this.#tellAll('resume'), 'forget what was kept')
  }

  /** Words have changed while nobody sees the app, because they were sent for instance: what lies on the phone is old. */
  keepAnew() {
    if (this.#isOutOfSight) this.stateChanged('background')
  }

  async #tellAll(what: keyof Keeper) {
    await Promise.all([...this.#keepers].map(keeper => keeper[what]()))
  }

  async begin() {
    await this.#tellAll('keep').catch(error => log.warn('words are lost', { error }))
    await storage
      .setItem(LINK, this.waitingLink)
      .catch(error => log.warn('no link is handed over', { error }))
    restart()
  }

  /** Null when the app was opened, not started again. */
  async takeLink(): Promise<string | null> {
    const link = await storage.getItem(LINK)
    if (link !== null) await storage.removeItem(LINK)
    return link
  }
}

export const AppRestart = new Restarter()
