import { compareStructural, reaction } from 'mobx'
import { Animated } from 'react-native'
import type { ComposerRoom } from './ComposerRoom'
import { KEYBOARD_MOVEMENT } from './keyboardMovement'

/** Vertical offset and scale, compared with a scene that has the whole screen. */
interface Place {
  y: number
  scale: number
}
const ALONE: Place = { y: 0, scale: 1 }

/** The role's clip is a square at the lower edge of the screen, in landscape at the upper one. */
export function clipPlace({ measures, compactLayout }: ComposerRoom): Place {
  if (!compactLayout) return ALONE
  const { height, longSide, isLandscape } = measures
  const { top, bottom, side, stand } = compactLayout
  const middle = stand === 'top' ? top + side / 2 : height - bottom - side / 2
  const usual = isLandscape ? longSide / 2 : height - longSide / 2
  return { y: middle - usual, scale: side / longSide }
}

/** The background is a square that covers the screen, and above the composer the remaining area. */
function backgroundPlace({ measures, compactLayout }: ComposerRoom): Place {
  if (!compactLayout) return ALONE
  const { width, height, longSide } = measures
  const left = height - compactLayout.bottom
  return { y: -compactLayout.bottom / 2, scale: Math.max(width, left) / longSide }
}

/** Moves the scene above the composer and back, in step with the keyboard. */
export class SceneShift {
  readonly #room: ComposerRoom
  readonly #clip = { y: new Animated.Value(0), scale: new Animated.Value(1) }
  readonly #background = { y: new Animated.Value(0), scale: new Animated.Value(1) }
  /** 1 while the scene has the whole screen; 0 above the composer, where cameras don't move it. */
  readonly freedom = new Animated.Value(1)
  /**
   * Applied around the camera's own styles. These objects never change, so that moving doesn't render the page again.
   */
  readonly clip = { transform: [{ translateY: this.#clip.y }, { scale: this.#clip.scale }] }
  readonly background = {
    transform: [{ translateY: this.#background.y }, { scale: this.#background.scale }],
  }

  #movement?: Animated.CompositeAnimation

  constructor(room: ComposerRoom) {
    this.#room = room
  }

  start() {
    return reaction(
      () => ({
        size: `${this.#room.measures.width} ${this.#room.measures.height}`,
        clip: clipPlace(this.#room),
        background: backgroundPlace(this.#room),
        freedom: this.#room.compactLayout ? 0 : 1,
      }),
      (now, before) => {
        // A rotation renders the screen again, so nothing is animated.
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
    // Unmounting the scene stops its animations. The values still have to be right for the next scene.
    movement.start(({ finished }) => {
      if (!finished && this.#movement === movement) arrive()
    })
  }
}
