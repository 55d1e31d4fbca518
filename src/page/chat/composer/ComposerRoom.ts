import { computedStruct, makeAutoObservable } from 'mobx'
import { Animated } from 'react-native'
import { KeyboardBridge, type KeyboardState } from '../../../components/keyboard/KeyboardBridge'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import { getPhotoAttachmentHeight } from './ChatInputBarStyles'
import type { Composer } from './Composer'
import { type CompactMediaLayout, compactMediaLayout, seenMode } from './composerLayout'
import { SceneShift } from './SceneShift'

const log = createLog('ComposerRoom')

/** As long as the cut-scene needs to come. */
const FADE_TO_CUT_SCENE = 420

/** What this part may ask of the home screen. */
export interface ComposerRoomHost {
  readonly model: ChatScreenModel
  readonly composer: Pick<Composer, 'openInputBar' | 'closeInputBar' | 'setKeyboardVisible'>
  readonly measures: ScreenMeasures
  /** The screen may be turned again, or no longer. */
  refreshOrientation(): void
}

/**
 * The keyboard that the scene is laid out for, though another one is up: while the input box grows or shrinks, and
 * while a cut-scene comes over the role.
 */
interface Hold {
  during: 'resizing' | 'cutScene'
  keyboardHeight: number
}

/** Keeps the scene above keyboard and composer, and still while they move. */
export class ComposerRoom {
  readonly #screen: ComposerRoomHost
  readonly #asking = new Latest()
  #lastKeyboardHeight = 0
  hold: Hold | null = null
  /** What moves role and background out of the way. */
  readonly shift: SceneShift
  /** Of the role's clip: it gives way to a cut-scene that comes. */
  readonly expressionOpacity = new Animated.Value(1)

  constructor(screen: ComposerRoomHost) {
    this.#screen = screen
    this.shift = new SceneShift(this)
    makeAutoObservable(
      this,
      { start: false, shift: false, expressionOpacity: false, compactLayout: computedStruct },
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
    life.own(() => this.expressionOpacity.stopAnimation())
    return life.end
  }

  keyboardChanged({ visible, height }: KeyboardState) {
    // What it was before is no news any more.
    this.#asking.cancel()
    const { model, composer, refreshOrientation } = this.#screen
    const hasDropped = model.keyboardVisible && !visible
    if (visible && height > 0) this.#lastKeyboardHeight = height
    if (hasDropped && model.showInputBar && this.#awaitsCutScene) this.#keep('cutScene')
    composer.setKeyboardVisible(visible, visible ? height : 0)
    if (hasDropped) refreshOrientation()
  }

  // The scene's room

  get measures() {
    return this.#screen.measures
  }

  get #keyboardHeight() {
    const { showInputBar, keyboardHeight } = this.#screen.model
    if (!this.hold || (this.hold.during === 'cutScene' && showInputBar && keyboardHeight))
      return keyboardHeight
    return this.hold.keyboardHeight
  }

  /** Where the role is over the open composer; nothing while it has the whole screen. */
  get compactLayout(): CompactMediaLayout | undefined {
    const { model, measures } = this.#screen
    const { chatInputBarMode, showInputBar, selectedChatPhoto } = model
    const mode = seenMode(chatInputBarMode, model.keyboardHeight)
    const keyboardHeight = this.#keyboardHeight
    const isOpen = showInputBar || this.hold?.during === 'cutScene'
    if (measures.isLandscape || !isOpen) return undefined
    if (mode === ChatInputBarMode.TEXT_INPUT && !keyboardHeight) return undefined
    return compactMediaLayout({
      width: measures.width,
      height: measures.height,
      top: safeArea.getInsets().top,
      keyboardHeight,
      mode,
      extraBottom: selectedChatPhoto ? getPhotoAttachmentHeight() : 0,
    })
  }

  /** How much of an upright screen the composer takes with its keyboard or panel; 0 while it has neither. */
  get composerHeight() {
    return this.compactLayout?.bottom ?? 0
  }

  // The composer

  openInputBar() {
    this.release()
    this.#screen.refreshOrientation()
    this.#screen.composer.openInputBar()
  }

  closeInputBar() {
    this.release()
    if (this.#awaitsCutScene && this.#keep('cutScene'))
      Animated.timing(this.expressionOpacity, {
        toValue: 0,
        duration: FADE_TO_CUT_SCENE,
        useNativeDriver: true,
      }).start()
    this.#screen.composer.closeInputBar()
    this.#screen.refreshOrientation()
  }

  /** The phone's back key. False when there is nothing to close. */
  goBack(): boolean {
    if (!this.#screen.model.showInputBar) return false
    this.closeInputBar()
    return true
  }

  /** The input box begins to grow over the screen or to shrink, or has done so. */
  setResizing(isResizing: boolean) {
    if (isResizing) this.#keep('resizing')
    else if (this.hold?.during === 'resizing') this.hold = null
  }

  /** Nothing moves any more that the scene had to stand still for. */
  release() {
    this.hold = null
    this.expressionOpacity.stopAnimation()
    this.expressionOpacity.setValue(1)
  }

  /** With the composer gone, a cut-scene takes the role's place. One that is there already won't come. */
  get #awaitsCutScene() {
    const { cgVisible, cgUrl, bottomBarMode, isCgOverlayShown } = this.#screen.model
    const isDue = cgVisible && cgUrl !== '' && !isCgOverlayShown
    return !this.#screen.measures.isLandscape && bottomBarMode !== 'text' && isDue
  }

  #keep(during: Hold['during']): boolean {
    const keyboardHeight = this.#screen.model.keyboardHeight || this.#lastKeyboardHeight
    if (keyboardHeight && this.hold?.during !== 'resizing') this.hold = { during, keyboardHeight }
    return keyboardHeight > 0
  }
}
