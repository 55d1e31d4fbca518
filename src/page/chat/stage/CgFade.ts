import { action, makeAutoObservable, reaction } from 'mobx'
import { Animated } from 'react-native'
import { Scope } from '../../../core/Scope'
import type { Display } from '../clips/Display'
import type { ScreenMeasures } from '../screen/ScreenMeasures'

const ENTRY = 420
const EXIT = 360

/** Fades the cut-scene over the role in and out. */
export class CgFade {
  readonly #display: Display
  readonly #measures: ScreenMeasures
  readonly opacity = new Animated.Value(0)
  /** True until the cut-scene has faded out completely. */
  isDrawn = false
  /** True once the cut-scene is fully visible: fingers move it instead of the role. */
  isInteractable = false
  /** False until something of the cut-scene has loaded: the role is visible through it. */
  isOpaque = false

  constructor(display: Display, measures: ScreenMeasures) {
    this.#display = display
    this.#measures = measures
    makeAutoObservable(this, { start: false })
  }

  start() {
    const life = new Scope()
    life.own(() => this.opacity.stopAnimation())
    life.own(
      reaction(
        () => this.#display.isCgOverlayShown,
        isShown => this.#show(isShown),
        { fireImmediately: true },
      ),
    )
    return life.end
  }

  get hidesRole() {
    return this.isInteractable && this.isOpaque
  }

  /** Called once something has loaded. Returns the function to call when it is unmounted. */
  loaded() {
    this.isOpaque = true
    return action(() => {
      this.isOpaque = false
    })
  }

  /** Shows the cut-scene of another role from the start. */
  restart() {
    this.opacity.setValue(0)
    this.#settle(false)
    if (this.#display.isCgOverlayShown) this.#show(true)
  }

  #settle = action((isShown: boolean) => {
    this.isDrawn = isShown
    this.isInteractable = isShown
  })

  /** Fades only on voice-only screens, and only what the user didn't ask for. */
  get #isImmediate() {
    return !this.#measures.isVoiceOnly || this.#display.keyboardDisplay === 'cg'
  }

  #show = action((isShown: boolean) => {
    if (isShown === this.isDrawn && isShown === this.isInteractable) return
    this.isInteractable = false
    if (isShown) this.isDrawn = true
    if (this.#isImmediate) {
      this.opacity.setValue(isShown ? 1 : 0)
      return this.#settle(isShown)
    }
    Animated.timing(this.opacity, {
      toValue: isShown ? 1 : 0,
      duration: isShown ? ENTRY : EXIT,
      useNativeDriver: true,
    }).start(({ finished }) => finished && this.#settle(isShown))
  })
}
