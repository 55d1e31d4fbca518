import { computedStruct, makeAutoObservable } from 'mobx'
import { KeyboardBridge, type KeyboardState } from '../../../components/keyboard/KeyboardBridge'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import type { HomeScreen } from '../screen/HomeScreen'
import { getPhotoAttachmentHeight } from './ChatInputBarStyles'
import { type CompactMediaLayout, compactMediaLayout, seenMode } from './composerLayout'
import { SceneShift } from './SceneShift'

const log = createLog('ComposerRoom')

/** Keeps the scene above keyboard and composer, and prevents it from jumping while they move. */
export class ComposerRoom {
  readonly #screen: HomeScreen
  readonly #asking = new LatestTask()
  #lastKeyboardHeight = 0
  /** While the input box is being resized: the keyboard height that the scene's layout goes on using. */
  heldKeyboard: number | null = null
  /** Moves role and background above the composer. */
  readonly shift: SceneShift

  constructor(screen: HomeScreen) {
    this.#screen = screen
    this.shift = new SceneShift(this)
    makeAutoObservable(this, { start: false, compactLayout: computedStruct }, { autoBind: true })
  }

  /** Follows the keyboard; returns the function that stops it. */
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
    // An older answer to `getKeyboardState` would be stale.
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

  /** The role's place above the open composer; undefined while the scene has the whole screen. */
  get compactLayout(): CompactMediaLayout | undefined {
    const { measures, composer, chat } = this.#screen
    const mode = seenMode(composer.chatInputBarMode, composer.keyboardHeight)
    const keyboardHeight = this.heldKeyboard ?? composer.keyboardHeight
    if (measures.isVoiceOnly || !composer.showInputBar) return undefined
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

  /** Points that composer and keyboard or panel take; 0 while neither keyboard nor panel is open. */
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

  /** Handles the system's back button. False if the composer is closed. */
  goBack(): boolean {
    if (!this.#screen.composer.showInputBar) return false
    this.closeInputBar()
    return true
  }

  /** Called when the input box starts and when it finishes resizing. */
  setResizing(isResizing: boolean) {
    const height = this.#screen.composer.keyboardHeight || this.#lastKeyboardHeight
    this.heldKeyboard = isResizing && height ? height : null
  }
}
