import { makeAutoObservable } from 'mobx'
import { Animated, Easing } from 'react-native'
import type { SeenView } from '../../../touch/measureInWindow'
import type { HomeScreen } from '../../screen/HomeScreen'

const VOICE_DOCK_DURATION_MS = 260

/** State of the dock. Its button opens two hold-to-talk buttons: one for the narrator, one for the user. */
export class VoiceDock {
  readonly #screen: HomeScreen
  isExpanded = false
  isMoving = false
  isReduced = true
  /** 0 when closed, 1 when open. */
  readonly progress = new Animated.Value(0)
  /** The whole dock, and its button. */
  readonly views: Record<'dock' | 'toggle', SeenView | null> = { dock: null, toggle: null }

  constructor(screen: HomeScreen) {
    this.#screen = screen
    makeAutoObservable(this, { views: false }, { autoBind: true })
  }

  toggle() {
    // While recording, the button under the finger must not disappear.
    if (this.isExpanded && this.#screen.chat.talk.isBusy) return
    this.isExpanded = !this.isExpanded
    this.isMoving = true
    void this.#screen.interaction.controls.refresh()
    Animated.timing(this.progress, {
      toValue: Number(this.isExpanded),
      duration: this.isReduced ? 0 : VOICE_DOCK_DURATION_MS,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    }).start(({ finished }) => finished && this.finishAnimation())
  }

  /** Ends the animation at once. */
  finishAnimation() {
    this.progress.setValue(Number(this.isExpanded))
    if (!this.isMoving) return
    this.isMoving = false
    void this.#screen.interaction.controls.refresh()
  }

  setReduced(isReduced: boolean) {
    this.isReduced = isReduced
    if (isReduced) this.finishAnimation()
  }

  /** Closes the dock without animation. */
  close() {
    this.isExpanded = false
    this.isMoving = false
    this.progress.setValue(0)
  }

  /** The part of the dock that covers the screen now. */
  get view() {
    return this.isExpanded || this.isMoving ? this.views.dock : this.views.toggle
  }
}
