import { compareStructural, reaction } from 'mobx'
import { Animated } from 'react-native'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import type { CompactMediaLayout } from './composerLayout'
import { KEYBOARD_MOVEMENT } from './keyboardMovement'

/** What this part may ask of the composer's room. */
interface SceneShiftHost {
  readonly measures: Pick<ScreenMeasures, 'width' | 'height' | 'longSide'>
  readonly compactLayout: CompactMediaLayout | undefined
}

/** How far a layer is moved down from where it stands alone, and how large it is then. */
interface Place {
  y: number
  scale: number
}
const ALONE: Place = { y: 0, scale: 1 }

/** The role's clip is a square on the lower edge of the screen. */
function clipPlace({ measures, compactLayout }: SceneShiftHost): Place {
  if (!compactLayout) return ALONE
  const { height, longSide } = measures
  const { top, bottom, side, stand } = compactLayout
  const middle = stand === 'top' ? top + side / 2 : height - bottom - side / 2
  return { y: middle - (height - longSide / 2), scale: side / longSide }
}

/** The background is a square around the middle of the screen; over the composer it covers what is left. */
function backgroundPlace({ measures, compactLayout }: SceneShiftHost): Place {
  if (!compactLayout) return ALONE
  const { width, height, longSide } = measures
  const left = height - compactLayout.bottom
  return { y: -compactLayout.bottom / 2, scale: Math.max(width, left) / longSide }
}

/** Moves the scene out of the composer's way, and back, together with the keyboard. */
export class SceneShift {
  readonly #host: SceneShiftHost
  readonly #clip = { y: new Animated.Value(0), scale: new Animated.Value(1) }
  readonly #background = { y: new Animated.Value(0), scale: new Animated.Value(1) }
  /** 1 while the scene has the screen for itself; over the composer, at 0, no camera moves it. */
  readonly freedom = new Animated.Value(1)
  /** Styles around the camera's own. They never change, so no movement draws the page anew. */
  readonly clip = { transform: [{ translateY: this.#clip.y }, { scale: this.#clip.scale }] }
  readonly background = {
    transform: [{ translateY: this.#background.y }, { scale: this.#background.scale }],
  }

  #movement?: Animated.CompositeAnimation

  constructor(host: SceneShiftHost) {
    this.#host = host
  }

  start() {
    return reaction(
      () => ({
        size: `${this.#host.measures.width} ${this.#host.measures.height}`,
        clip: clipPlace(this.#host),
        background: backgroundPlace(this.#host),
        freedom: this.#host.compactLayout ? 0 : 1,
      }),
      (now, before) => {
        // A turned screen is drawn anew; nothing travels over it.
        const isTurned = before?.size !== now.size
        this.#move(
          [
            [this.#clip.y, now.clip.y],
            [this.#clip.scale, now.clip.scale],
            [this.#background.y, now.background.y],
            [this.#background.scale, now.background.scale],
            [this.freedom, now.freedom],
          ],
          isTurned,
        )
      },
      { fireImmediately: true, equals: compareStructural },
    )
  }

  #move(values: [Animated.Value, number][], isImmediate: boolean) {
    const movement = Animated.parallel(
      values.map(([value, toValue]) =>
        Animated.timing(value, { toValue, ...KEYBOARD_MOVEMENT, useNativeDriver: true }),
      ),
    )
    const arrive = () => {
      for (const [value, to] of values) value.setValue(to)
    }
    this.#movement = movement
    if (isImmediate) return arrive()
    // A scene that goes stops what moves it; the next one has to find its place all the same.
    movement.start(({ finished }) => {
      if (!finished && this.#movement === movement) arrive()
    })
  }
}
