import { makeAutoObservable, reaction } from 'mobx'
import { KeyboardBridge, type KeyboardState } from '../../../components/keyboard/KeyboardBridge'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import type { ChatInputBarVM } from './ChatInputBarVM'

/** Milliseconds in which a rotation hides the keyboard and shows it again. */
const TURN = 350

/**
 * Reserves room for the keyboard, and decides what its closing means: the user has finished, or the system has hidden
 * it for a moment.
 */
export class ComposerKeyboard {
  readonly #bar: ChatInputBarVM
  readonly #asking = new LatestTask()
  #life = new Scope()
  /** `performance.now()` until which a closing keyboard is opened again. */
  #heldUntil = 0
  #turnedAt = Number.NEGATIVE_INFINITY
  /** The keyboard was called back since a panel replaced it: closing it now closes the composer. */
  #isBack = false
  #stopDoubting = () => {}
  /** The input box is being resized, for which the keyboard may close and open again. */
  #isResizing = false

  /** Points; 0 while the keyboard is closed. */
  height = 0

  constructor(bar: ChatInputBarVM) {
    this.#bar = bar
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const life = new Scope()
    this.#life = life
    KeyboardBridge.setIQKeyboardEnabled(false)
    life.own(() => KeyboardBridge.setIQKeyboardEnabled(true))
    life.own(KeyboardBridge.startKeyboardStateListening(this.changed))
    life.own(this.#asking.cancel)
    // The keyboard may have opened before this listener was added.
    this.height = this.#bar.chat.composer.keyboardHeight
    life.own(
      reaction(
        () => this.#bar.measures.isLandscape,
        () => {
          this.#turnedAt = performance.now()
        },
      ),
    )
    return life.end
  }

  /** The user goes on typing: for this time a closing keyboard is opened again. */
  keepUp(milliseconds: number) {
    this.#heldUntil = performance.now() + milliseconds
  }

  /** A panel replaces the keyboard. */
  giveWay() {
    this.#heldUntil = 0
    this.#isBack = false
  }

  /** The user goes on writing over a panel. */
  comeBack() {
    // Otherwise the keyboard is still closing for the panel.
    if (this.height === 0) this.#isBack = true
  }

  setResizing(isResizing: boolean) {
    this.#isResizing = isResizing
    // Events were ignored while resizing, so the current state is requested. If that fails, the next event corrects it.
    if (!isResizing) this.#asking.run(KeyboardBridge.getKeyboardState, this.changed).catch(() => {})
  }

  changed({ visible, height }: KeyboardState) {
    this.#asking.cancel()
    this.#stopDoubting()
    if (this.#isResizing && this.height > 0) return
    if (visible || this.height === 0) {
      this.height = visible ? height : 0
      return
    }
    const { measures, focus } = this.#bar
    const leftAt = performance.now()
    if (leftAt < this.#heldUntil) focus()
    // A rotation hides the keyboard for a moment.
    else if (measures.canTurnWithKeyboard && !this.#isReplaced)
      this.#stopDoubting = this.#life.after(TURN, () => this.left(Math.abs(this.#turnedAt - leftAt) <= TURN))
    else this.left(false)
  }

  /** Handles a keyboard that has closed for good. */
  left(hasTurned: boolean) {
    const { isFull, focus, close } = this.#bar
    this.height = 0
    if (this.#isReplaced) return
    if (hasTurned) focus()
    else if (!isFull) close()
  }

  get #isReplaced() {
    return this.#bar.hasPanel && !this.#isBack
  }
}
