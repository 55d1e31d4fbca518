import { computedStruct, makeAutoObservable } from 'mobx'
import { KeyboardBridge, type KeyboardState } from '../../../components/keyboard/KeyboardBridge'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import type { PhotoTurn } from '../turn/PhotoTurn'
import { getPhotoAttachmentHeight } from './ChatInputBarStyles'
import type { Composer } from './Composer'
import { type CompactMediaLayout, compactMediaLayout, seenMode } from './composerLayout'
import { SceneShift } from './SceneShift'

const log = createLog('ComposerRoom')

/** What this part may ask of the home screen. */
export interface ComposerRoomHost {
  readonly chat: { readonly photoTurn: Pick<PhotoTurn, 'selectedChatPhoto'> }
  readonly composer: Pick<
    Composer,
    | 'openInputBar'
    | 'closeInputBar'
    | 'setKeyboardVisible'
    | 'keyboardVisible'
    | 'chatInputBarMode'
    | 'showInputBar'
    | 'keyboardHeight'
  >
  readonly measures: ScreenMeasures
  /** The screen may be turned again, or no longer. */
  refreshOrientation(): void
}

/** Keeps the scene above keyboard and composer, and still while they move. */
export class ComposerRoom {
  readonly #screen: ComposerRoomHost
  readonly #asking = new Latest()
  #lastKeyboardHeight = 0
  /** While the input box grows or shrinks: the keyboard that the scene goes on being laid out for. */
  heldKeyboard: number | null = null
  /** What moves role and background out of the way. */
  readonly shift: SceneShift

  constructor(screen: ComposerRoomHost) {
    this.#screen = screen
    this.shift = new SceneShift(this)
    makeAutoObservable(
      this,
      { start: false, shift: false, compactLayout: computedStruct },
      { autoBind: true },
    )
  }

  /** Follows the keyboard; returns what ends that. */
  start() {
    const life = new Scope()
    life.own(KeyboardBridge.startKeyboardStateListening(this.keyboardChanged))
    life.own(this.#asking.cancel)
    life.own(this.shift.start())
    this.#asking
      .run(KeyboardBridge.getKeyboardState, this.keyboardChanged)
      .catch(error => log.warn('getKeyboardState error', { error }))
    return life.end
  }

  keyboardChanged({ visible, height }: KeyboardState) {
    // What it was before is no news any more.
    this.#asking.cancel()
    const { composer, refreshOrientation } = this.#screen
    const hasDropped = composer.keyboardVisible && !visible
    if (visible && height > 0) this.#lastKeyboardHeight = height
    composer.setKeyboardVisible(visible, visible ? height : 0)
    if (hasDropped) refreshOrientation()
  }

  // The scene's room

  get measures() {
    return this.#screen.measures
  }

  /** Where the role is over the open composer; nothing while it has the whole screen. */
  get compactLayout(): CompactMediaLayout | undefined {
    const { measures, composer, chat } = this.#screen
    const mode = seenMode(composer.chatInputBarMode, composer.keyboardHeight)
    const keyboardHeight = this.heldKeyboard ?? composer.keyboardHeight
    if (measures.isLandscape || !composer.showInputBar) return undefined
    if (mode === ChatInputBarMode.TEXT_INPUT && !keyboardHeight) return undefined
    return compactMediaLayout({
      width: measures.width,
      height: measures.height,
      top: safeArea.getInsets().top,
      keyboardHeight,
      mode,
      extraBottom: chat.photoTurn.selectedChatPhoto ? getPhotoAttachmentHeight() : 0,
    })
  }

  /** How much of an upright screen the composer takes with its keyboard or panel; 0 while it has neither. */
  get composerHeight() {
    return this.compactLayout?.bottom ?? 0
  }

  // The composer

  openInputBar() {
    this.heldKeyboard = null
    this.#screen.refreshOrientation()
    this.#screen.composer.openInputBar()
  }

  closeInputBar() {
    this.heldKeyboard = null
    this.#screen.composer.closeInputBar()
    this.#screen.refreshOrientation()
  }

  /** The phone's back key. False when there is nothing to close. */
  goBack(): boolean {
    if (!this.#screen.composer.showInputBar) return false
    this.closeInputBar()
    return true
  }

  /** The input box begins to grow over the screen or to shrink, or has done so. */
  setResizing(isResizing: boolean) {
    const height = this.#screen.composer.keyboardHeight || this.#lastKeyboardHeight
    this.heldKeyboard = isResizing && height ? height : null
  }
}
