import { background } from '../../core/background'
import { Watch } from '../../services/Watch'

/** Polls at once and then at intervals, while its screen is in view and the app in the foreground. */
export class WhileSeen {
  readonly #watch: Watch
  readonly #run: () => Promise<unknown>
  isSeen = false

  constructor(every: number, run: () => Promise<unknown>) {
    this.#watch = new Watch({ every })
    this.#run = run
  }

  setVisible = (isVisible: boolean) => {
    if (isVisible === this.isSeen) return
    this.isSeen = isVisible
    if (!isVisible) return this.#watch.stop('news')
    const ask = async () => {
      await this.#run()
      return false
    }
    background(this.#watch.follow('news', ask), 'ask for news')
  }

  end = () => {
    this.isSeen = false
    this.#watch.end()
  }
}
