import type { GestureResponderEvent, NativeTouchEvent } from 'react-native'
import { createLog } from '../../core/log'

/** Ignored taps are found under this name, also those on the scene and on pictures. */
const log = createLog('DebounceButton')

/** Milliseconds; a touch this soon after something has appeared or changed was meant for what was there before. */
export const UNSEEN = 400
/** Points between two taps of a finger that doesn't aim anew. */
const SAME_PLACE = 20

export type TapEvent = Partial<Pick<GestureResponderEvent, 'timeStamp' | 'nativeEvent'>>

function tapOf({ timeStamp, nativeEvent }: TapEvent) {
  // Screen readers and keyboards press without a place, or at 0; browsers leave out `nativeEvent` for some keys.
  const { pageX: x = 0, pageY: y = 0 }: Partial<NativeTouchEvent> = nativeEvent ?? {}
  // Monotonic: unlike `Date.now`, unaffected by changes of the phone's clock.
  const handledAt = performance.now()
  return { x, y, handledAt, touchedAt: timeStamp || handledAt }
}
type Tap = ReturnType<typeof tapOf>

/**
 * Milliseconds between two taps. A slow phone may handle two quick ones far apart, or two slow ones together. Touches
 * have a clock of their own, which on iPhones stops in standby.
 */
const pause = (first: Tap, second: Tap) =>
  Math.min(second.handledAt - first.handledAt, Math.abs(second.touchedAt - first.touchedAt))

const isSamePlace = (first: Tap, second: Tap) =>
  second.x > 0 && Math.hypot(second.x - first.x, second.y - first.y) < SAME_PLACE

const NEVER = Number.NEGATIVE_INFINITY

/** Something that people tap: a button, a backdrop, the scene. It knows which taps to ignore. */
export class TapTarget {
  #last: Tap = { x: 0, y: 0, handledAt: NEVER, touchedAt: NEVER }

  /**
   * False for a tap that follows the last one here within `interval` milliseconds, and for the second of a double tap
   * whose first hit something else in this place: the first has removed, covered or moved that.
   */
  accepts(event: TapEvent = {}, interval = 0): boolean {
    const tap = tapOf(event)
    const elapsed = pause(this.#last, tap)
    if (latest !== this && isSamePlace(latest.#last, tap) && pause(latest.#last, tap) < UNSEEN)
      log.info('ignored a tap that was meant for what was there before')
    else if (interval && elapsed <= interval) log.info(`忽略快速点击，间隔 : ${Math.round(elapsed)}`)
    else {
      this.#last = tap
      latest = this
      return true
    }
    return false
  }
}

/** The one that was tapped last. */
let latest = new TapTarget()
