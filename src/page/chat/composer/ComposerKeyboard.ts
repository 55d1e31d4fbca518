import { makeAutoObservable, reaction } from 'mobx'
import { KeyboardBridge, type KeyboardState } from '../../../components/keyboard/KeyboardBridge'
import { Latest } from '../../../core/Latest'
import { Scope } from '../../../core/Scope'
import type { ScreenMeasures } from '../screen/ScreenMeasures'

/** A keyboard that is back by then never left. */
const TURN = 350

/** What this part may ask of the composer. */
interface ComposerKeyboardHost {
  readonly measures: Pick<ScreenMeasures, 'canTurnWithKeyboard' | 'isLandscape'>
  readonly hasPanel: boolean
  readonly isFull: boolean
  /** In points; the home screen always listens. */
  readonly knownHeight: number
  focus(): void
  close(): void
}

/**
 * The room for the keyboard, and what it means when the keyboard goes: the user has finished, or the system took it
 * away for a moment.
 */
export class ComposerKeyboard {
  readonly #composer: ComposerKeyboardHost
  readonly #asking = new Latest()
  #life = new Scope()
  /** Until then a keyboard that goes is called back. */
  #heldUntil = 0
  #turnedAt = Number.NEGATIVE_INFINITY
  /** It has risen since a panel took its place: whoever hides it now has finished. */
  #isBack = false
  #stopDoubting = () => {}
  /** The input box grows or shrinks, for which the keyboard may leave and come again. */
  #isResizing = false

  /** In points; 0 while there is none. */
  height = 0

  constructor(composer: ComposerKeyboardHost) {
    this.#composer = composer
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const life = new Scope()
    this.#life = life
    KeyboardBridge.setIQKeyboardEnabled(false)
    life.own(() => KeyboardBridge.setIQKeyboardEnabled(true))
    life.own(KeyboardBridge.startKeyboardStateListening(this.changed))
    life.own(this.#asking.cancel)
    // It may have risen with the composer's first picture.
    this.height = this.#composer.knownHeight
    life.own(
      reaction(
        () => this.#composer.measures.isLandscape,
        () => {
          this.#turnedAt = performance.now()
        },
      ),
    )
    return life.end
  }

  /** The user goes on writing: whatever hides the keyboard meanwhile is none of theirs. */
  keepUp(milliseconds: number) {
    this.#heldUntil = performance.now() + milliseconds
  }

  /** A panel takes its place. */
  giveWay() {
    this.#heldUntil = 0
    this.#isBack = false
  }

  setResizing(isResizing: boolean) {
    this.#isResizing = isResizing
    // What it told meanwhile wasn't listened to. Without an answer the next change tells.
    if (!isResizing) this.#asking.run(KeyboardBridge.getKeyboardState, this.changed).catch(() => {})
  }

  changed({ visible, height }: KeyboardState) {
    this.#asking.cancel()
    this.#stopDoubting()
    if (this.#isResizing && this.height > 0) return
    if (visible || this.height === 0) {
      if (this.height === 0) this.#isBack = visible
      this.height = visible ? height : 0
      return
    }
    const { measures, focus } = this.#composer
    const leftAt = performance.now()
    if (leftAt < this.#heldUntil) focus()
    // A turned phone takes the keyboard away and brings it back.
    else if (measures.canTurnWithKeyboard && !this.#isReplaced)
      this.#stopDoubting = this.#life.after(TURN, () => this.left(Math.abs(this.#turnedAt - leftAt) <= TURN))
    else this.left(false)
  }

  /** It really has gone. */
  left(hasTurned: boolean) {
    const { isFull, focus, close } = this.#composer
    this.height = 0
    if (this.#isReplaced) return
    if (hasTurned) focus()
    else if (!isFull) close()
  }

  get #isReplaced() {
    return this.#composer.hasPanel && !this.#isBack
  }
}
