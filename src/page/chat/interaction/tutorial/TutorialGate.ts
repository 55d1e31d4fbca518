import { makeAutoObservable } from 'mobx'
import { background } from '../../../../core/background'
import { type Id, sameId } from '../../../../core/ids'
import { LatestTask } from '../../../../core/LatestTask'
import type { InteractionMode } from '../InteractionMode'
import { hasSeenTutorial, markTutorialSeen } from './tutorialSeen'

/**
 * Shows the tutorial before a user's first interaction. Until it is known whether that is necessary, and while the
 * tutorial is open, touches are blocked.
 */
export class TutorialGate {
  readonly #mode: InteractionMode
  state: 'none' | 'checking' | 'open' = 'none'
  /** The user for whom the tutorial was opened. */
  #user: Id = ''
  readonly #checking = new LatestTask()

  constructor(mode: InteractionMode) {
    this.#mode = mode
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isClosed() {
    return this.state !== 'none'
  }

  check() {
    const { gameplay, user } = this.#mode
    const scope = gameplay.interactionScope
    this.#user = user
    this.state = 'checking'
    const checked = this.#checking.run(
      () => hasSeenTutorial(user),
      isSeen => {
        this.state = isSeen ? 'none' : 'open'
      },
      () =>
        gameplay.interactionActive && gameplay.interactionScope === scope && sameId(this.#mode.user, user),
    )
    background(checked, 'ask who knows how to touch')
  }

  /** Opens the tutorial on request. */
  show() {
    this.#user = this.#mode.user
    this.state = 'open'
  }

  close() {
    if (this.state !== 'open') return
    if (sameId(this.#mode.user, this.#user)) background(markTutorialSeen(this.#user), 'remember who knows')
    this.state = 'none'
  }

  /** Called when the interaction ends. */
  clear() {
    this.#checking.cancel()
    this.state = 'none'
  }
}
