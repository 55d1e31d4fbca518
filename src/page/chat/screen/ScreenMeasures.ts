import { action, makeAutoObservable } from 'mobx'
import { Dimensions } from 'react-native'
import type { Size } from '../../../core/geometry'
import { isAndroid, isIPhone } from '../../../native/platform'
import type { HomeScreen } from './HomeScreen'

/** Ratio of the window's sides: a longer landscape window has no room for the composer. */
const WIDEST_WITH_COMPOSER = 1.6
/** Window of an unfolded phone in points. It is nearly square, but laid out like that of any phone. */
const UNFOLDED = [466, 678]

const isLandscape = ({ width, height }: Size) => width > height
const larger = (one: Size, other: Size): Size => ({
  width: Math.max(one.width, other.width),
  height: Math.max(one.height, other.height),
})
const sizeOf = ({ width, height }: Size): Size => ({ width, height })

/**
 * Size and orientation of the home screen; every layout over the scene depends on them. On iOS the size of the root
 * view is reliable. Some Androids leave the system's bars out of the window's size, and the keyboard out of the root
 * view's: there the larger one counts. The size of the phone's display is of no use, since the app may share it with
 * another.
 */
export class ScreenMeasures {
  readonly #screen: HomeScreen
  window = sizeOf(Dimensions.get('window'))

  constructor(screen: HomeScreen) {
    this.#screen = screen
    makeAutoObservable(this, { start: false })
  }

  /** Observes the window's size; returns the function that ends it. */
  start = () => {
    const listener = Dimensions.addEventListener(
      'change',
      action(({ window }: { window: Size }) => {
        this.window = sizeOf(window)
        // The root view is laid out a moment later: until then it gets the window's size.
        this.#screen.layout.setWindowLayout(window.width, window.height)
      }),
    )
    return () => listener.remove()
  }

  get #size(): Size {
    const { windowLayout } = this.#screen.layout
    if (isAndroid)
      return isLandscape(windowLayout) === isLandscape(this.window)
        ? larger(windowLayout, this.window)
        : this.window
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

  /** Side of the square that covers the screen in both orientations. */
  get longSide() {
    return Math.max(this.width, this.height)
  }

  /** True for a low landscape window, which only has room for the role and its words. */
  get isVoiceOnly() {
    const { width, height } = this.window
    return height > 0 && width > height && !this.#hasRoomLying
  }

  /** Whether the window may be rotated while the user is typing. */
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
