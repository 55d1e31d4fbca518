import { background } from '../../core/background'
import { Poller } from '../../services/Poller'

/** Polls at once and then at intervals, while its screen is in view and the app in the foreground. */
export class VisibilityPoller {
  readonly #poller: Poller
  readonly #run: () => Promise<unknown>
  isSeen = false

  constructor(every: number, run: () => Promise<unknown>) {
    this.#poller = new Poller({ every })
    this.#run = run
  }

  setVisible = (isVisible: boolean) => {
    if (isVisible === this.isSeen) return
    this.isSeen = isVisible
    if (!isVisible) return this.#poller.stop('news')
    const ask = async () => {
      await this.#run()
      return false
    }
    background(this.#poller.poll('news', ask), 'ask for news')
  }

  end = () => {
    this.isSeen = false
    this.#poller.end()
  }
}
