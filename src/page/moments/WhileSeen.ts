import { AppState } from 'react-native'
import { appEvents } from '../../core/AppEvents'
import { Scope } from '../../core/Scope'

/** Does something at once and then again and again, as long as its screen is in view and the app in front. */
export class WhileSeen {
  readonly #every: number
  readonly #run: () => void
  #isScreenSeen = false
  #running?: Scope

  constructor(every: number, run: () => void) {
    this.#every = every
    this.#run = run
  }

  get isSeen() {
    return this.#running !== undefined
  }

  /** Returns what ends it for good. */
  start() {
    const stopListening = appEvents.on('APP_STATE_CHANGE', this.#update)
    return () => {
      stopListening()
      this.setVisible(false)
    }
  }

  setVisible = (isVisible: boolean) => {
    this.#isScreenSeen = isVisible
    this.#update()
  }

  #update = () => {
    const isSeen = this.#isScreenSeen && AppState.currentState === 'active'
    if (isSeen === this.isSeen) return
    this.#running?.end()
    this.#running = isSeen ? new Scope() : undefined
    if (!isSeen) return
    this.#running!.every(this.#every, this.#run)
    this.#run()
  }
}
