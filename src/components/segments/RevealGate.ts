import { Scope } from '../../core/Scope'
import { supportsFirstFrame } from '../../native/media/LocalVideo'

/** Shows a loaded video whose first frame was never reported. */
const FIRST_FRAME_TIMEOUT_MS = 1500
/** For older hosts, which don't report first frames: long enough for one to be drawn. */
const LEGACY_REVEAL_DELAY_MS = 120

/** Delays showing a loaded video until its first frame is drawn, so that it never flashes black. */
export class RevealGate {
  readonly #reveal: () => void
  /** False on older hosts, which don't report a clip's first frame. */
  readonly #isSupported = supportsFirstFrame()
  readonly #life = new Scope()
  #isLoaded = false
  #hasFrame = false

  constructor(reveal: () => void) {
    this.#reveal = reveal
  }

  loaded = () => {
    if (this.#isLoaded) return
    this.#isLoaded = true
    if (this.#hasFrame) this.#finish()
    else this.#life.after(this.#isSupported ? FIRST_FRAME_TIMEOUT_MS : LEGACY_REVEAL_DELAY_MS, this.#finish)
  }

  /** May be called before `loaded`. */
  firstFrame = () => {
    if (!this.#isSupported) return
    this.#hasFrame = true
    if (this.#isLoaded) this.#finish()
  }

  cancel = () => this.#life.end()

  #finish = () => {
    if (this.#life.isEnded) return
    this.#life.end()
    this.#reveal()
  }
}
