import { makeAutoObservable } from 'mobx'
import { background } from '../../../../core/background'
import { type Id, sameId } from '../../../../core/ids'
import { Latest } from '../../../../core/Latest'
import type { Gameplay } from '../Gameplay'
import { hasSeenTutorial, markTutorialSeen } from './tutorialSeen'

interface TutorialGateHost {
  readonly user: Id
  readonly gameplay: Pick<Gameplay, 'interactionActive' | 'interactionScope'>
}

/**
 * Shows the tutorial before a user's first interaction. Until it is known whether that is necessary, and while the
 * tutorial is open, touches are blocked.
 */
export class TutorialGate {
  readonly #host: TutorialGateHost
  state: 'none' | 'checking' | 'open' = 'none'
  /** The user for whom the tutorial was opened. */
  #user: Id = ''
  readonly #checking = new Latest()

  constructor(host: TutorialGateHost) {
    this.#host = host
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isClosed() {
    return this.state !== 'none'
  }

  check() {
    const { gameplay, user } = this.#host
    const scope = gameplay.interactionScope
    this.#user = user
    this.state = 'checking'
    const checked = this.#checking.run(
      () => hasSeenTutorial(user),
      isSeen => {
        this.state = isSeen ? 'none' : 'open'
      },
      () =>
        gameplay.interactionActive && gameplay.interactionScope === scope && sameId(this.#host.user, user),
    )
    background(checked, 'ask who knows how to touch')
  }

  /** Opens the tutorial on request. */
  show() {
    this.#user = this.#host.user
    this.state = 'open'
  }

  close() {
    if (this.state !== 'open') return
    if (sameId(this.#host.user, this.#user)) background(markTutorialSeen(this.#user), 'remember who knows')
    this.state = 'none'
  }

  /** Called when the interaction ends. */
  clear() {
    this.#checking.cancel()
    this.state = 'none'
  }
}
