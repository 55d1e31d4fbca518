import { action, makeAutoObservable } from 'mobx'
import { Dimensions } from 'react-native'
import { isAndroid, isIPhone } from '../../../native/platform'
import type { Layout } from './Layout'

/** What this part may ask of the home screen. */
interface ScreenMeasuresHost {
  readonly layout: Pick<Layout, 'setWindowLayout' | 'windowLayout'>
}

interface Size {
  width: number
  height: number
}

/** A lying window wider than this has no room for the composer. */
const WIDEST_WITH_COMPOSER = 1.6
/** An unfolded phone's window, nearly square, that is laid out as a phone's. */
const UNFOLDED = [466, 678]

const isLying = ({ width, height }: Size) => width > height
const larger = (one: Size, other: Size): Size => ({
  width: Math.max(one.width, other.width),
  height: Math.max(one.height, other.height),
})
const sizeOf = ({ width, height }: Size): Size => ({ width, height })

/**
 * The room that the home screen has, and which way up: every layout over the scene follows from it. iOS tells it surely
 * by the screen's root view. Some Androids leave the system's bars out of the window, and the keyboard out of the root
 * view: there the larger one counts. The phone's screen tells nothing, since the app may share it with another.
 */
export class ScreenMeasures {
  readonly #screen: ScreenMeasuresHost
  window = sizeOf(Dimensions.get('window'))

  constructor(screen: ScreenMeasuresHost) {
    this.#screen = screen
    makeAutoObservable(this, { start: false })
  }

  /** Follows the window; returns what ends that. */
  start = () => {
    const listener = Dimensions.addEventListener(
      'change',
      action(({ window }: { window: Size }) => {
        this.window = sizeOf(window)
        // The root view is laid out a moment later: until then it has the window.
        this.#screen.layout.setWindowLayout(window.width, window.height)
      }),
    )
    return () => listener.remove()
  }

  get #size(): Size {
    const { windowLayout } = this.#screen.layout
    if (isAndroid)
      return isLying(windowLayout) === isLying(this.window) ? larger(windowLayout, this.window) : this.window
    return windowLayout.width > 0 && windowLayout.height > 0 ? windowLayout : this.window
  }

  get width() {
    return this.#size.width
  }
  get height() {
    return this.#size.height
  }

  get isLandscape() {
    return this.width > this.height
  }

  /** The side of the square that covers the screen whichever way it is turned. */
  get longSide() {
    return Math.max(this.width, this.height)
  }

  /** Only the role and its words have room. */
  get isVoiceOnly() {
    const { width, height } = this.window
    return height > 0 && width > height && !this.#hasRoomLying
  }

  /** The window may turn while somebody types. */
  get canTurnWithKeyboard() {
    const { width, height } = this.window
    return Math.min(width, height) > 0 && this.#hasRoomLying
  }

  get #hasRoomLying() {
    const { width, height } = this.window
    const [short, long] = [Math.min(width, height), Math.max(width, height)]
    const isUnfolded = isIPhone && Math.round(short) === UNFOLDED[0] && Math.round(long) === UNFOLDED[1]
    return long / short <= WIDEST_WITH_COMPOSER && !isUnfolded
  }
}
