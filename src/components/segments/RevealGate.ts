import { Scope } from '../../core/Scope'
import { supportsFirstFrame } from '../../native/media/LocalVideo'

/** A loaded video whose first picture is never told of shows after all. */
const FIRST_FRAME_TIMEOUT_MS = 1500
/** An older host tells of no first picture: by then it is there. */
const LEGACY_REVEAL_DELAY_MS = 120

/** Decides when a video that was just loaded may be seen: with its first picture, never black. */
export class RevealGate {
  readonly #reveal: () => void
  /** The host tells of first pictures. */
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

  /** May come before the video counts as loaded. */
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
