import { makeAutoObservable } from 'mobx'
import { Animated, Easing } from 'react-native'
import type { SeenView } from '../../../touch/measureInWindow'

const VOICE_DOCK_DURATION_MS = 260

interface VoiceDockHost {
  /** Nobody speaks: what is under a finger mustn't go. */
  canCollapse(): boolean
  /** It has another size, or will have. */
  moved(): void
}

/** The button to speak opens into two that are held: one for the narrator, one for the user. */
export class VoiceDock {
  readonly #host: VoiceDockHost
  isExpanded = false
  isMoving = false
  isReduced = true
  /** 0 closed, 1 open. */
  readonly progress = new Animated.Value(0)
  /** All of it, and the button alone. */
  readonly views: Record<'dock' | 'toggle', SeenView | null> = { dock: null, toggle: null }

  constructor(host: VoiceDockHost) {
    this.#host = host
    makeAutoObservable(this, { progress: false, views: false }, { autoBind: true })
  }

  toggle() {
    if (this.isExpanded && !this.#host.canCollapse()) return
    this.isExpanded = !this.isExpanded
    this.isMoving = true
    this.#host.moved()
    Animated.timing(this.progress, {
      toValue: Number(this.isExpanded),
      duration: this.isReduced ? 0 : VOICE_DOCK_DURATION_MS,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    }).start(({ finished }) => finished && this.settle())
  }

  /** It stands where it belongs. */
  settle() {
    this.progress.setValue(Number(this.isExpanded))
    if (!this.isMoving) return
    this.isMoving = false
    this.#host.moved()
  }

  setReduced(isReduced: boolean) {
    this.isReduced = isReduced
    if (isReduced) this.settle()
  }

  /** Each time the role is touched it begins closed. */
  close() {
    this.isExpanded = false
    this.isMoving = false
    this.progress.setValue(0)
  }

  /** What of it takes up the screen now. */
  get view() {
    return this.isExpanded || this.isMoving ? this.views.dock : this.views.toggle
  }
}
