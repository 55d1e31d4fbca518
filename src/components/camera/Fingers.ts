import { type GestureResponderEvent, type GestureResponderHandlers, PanResponder } from 'react-native'
import type { Point } from '../../core/geometry'

/** In points per millisecond. */
export type Speed = Point

/** Movement of one or two fingers since the number of fingers last changed. */
export interface Movement {
  isPinch: boolean
  /** Where the finger began, or the middle between two fingers. */
  from: Point
  dx: number
  dy: number
  /** Ratio of the fingers' present distance to the first one. */
  stretch: number
}

export const STILL: Speed = { x: 0, y: 0 }

/** Something that can be dragged, pinched and thrown. */
export interface Movable {
  /** A gesture begins, or the number of fingers has changed. Later movements are relative to this moment. */
  hold(): void
  follow(movement: Movement): void
  letGo(speed: Speed): void
  /** Called instead of `letGo` if the finger hasn't moved. */
  tapped?(tap: GestureResponderEvent): void
  /**
   * False leaves a touch to the views inside and around this one. Without this method every touch is taken and kept.
   */
  wants?(fingers: number): boolean
}

export interface FingerTouch {
  pageX: number
  pageY: number
  timestamp: number
  /** Number of fingers on the screen. */
  fingers: number
}

/** Gets the touches of a single finger instead of moving with it. */
export interface Touchable {
  /** True takes the touch until a second finger comes down. */
  down(touch: FingerTouch): boolean
  move(touch: FingerTouch): void
  up(touch: FingerTouch): void
  /** A second finger came down, or the system cancelled the touch. */
  cancelTouch(): void
  allPointersUp(): void
}

/** Milliseconds of movement from which the final speed is computed. */
const RECENT = 80
/** Milliseconds: a finger that rested this long before it was lifted has no speed. */
const RESTED = 60

interface Hand extends Point {
  count: number
  distance: number
  at: number
}

/** Position of one finger, or the middle between the first two. */
function handOf({ nativeEvent: { touches, timestamp } }: GestureResponderEvent): Hand {
  const [one, other = one] = touches
  return {
    count: Math.min(2, touches.length),
    x: (one!.pageX + other!.pageX) / 2,
    y: (one!.pageY + other!.pageY) / 2,
    distance: Math.max(1, Math.hypot(one!.pageX - other!.pageX, one!.pageY - other!.pageY)),
    at: timestamp,
  }
}

const touchOf = ({
  nativeEvent: { pageX, pageY, timestamp, touches },
}: GestureResponderEvent): FingerTouch => ({
  pageX,
  pageY,
  timestamp,
  fingers: touches.length,
})

function speedOf(trail: readonly Hand[], now: number): Speed {
  const first = trail[0]!
  const last = trail.at(-1)!
  const time = last.at - first.at
  if (!time || now - last.at > RESTED) return STILL
  return { x: (last.x - first.x) / time, y: (last.y - first.y) / time }
}

/**
 * Returns the touch handlers of the view whose `thing` the fingers move. A press that moves less than `slack` points on
 * both axes is a tap. `touchable` is offered each first finger before `thing`.
 */
export function movedByFingers(
  thing: Movable,
  slack: number,
  touchable?: Touchable,
): GestureResponderHandlers {
  let start: Hand | undefined
  /** Positions of the last `RECENT` milliseconds. */
  let trail: Hand[] = []
  let isTap = false
  /** `touchable` has taken the touch. */
  let isTaken = false

  const begin = (event: GestureResponderEvent) => {
    if (!event.nativeEvent.touches.length) return
    const hand = handOf(event)
    if (isTaken && hand.count === 1) return
    if (isTaken) touchable?.cancelTouch()
    isTaken = false
    start = hand
    trail = [hand]
    isTap &&= hand.count === 1
    thing.hold()
  }

  const wants = ({ nativeEvent }: GestureResponderEvent) => thing.wants?.(nativeEvent.touches.length) ?? true
  return PanResponder.create({
    onStartShouldSetPanResponder: wants,
    onMoveShouldSetPanResponder: event => thing.wants !== undefined && wants(event),
    // Leaves the first finger to the views inside.
    onMoveShouldSetPanResponderCapture: event =>
      thing.wants !== undefined && event.nativeEvent.touches.length > 1 && wants(event),
    onPanResponderTerminationRequest: event => !wants(event),
    onPanResponderGrant(event) {
      isTap = true
      touchable?.allPointersUp()
      isTaken = touchable?.down(touchOf(event)) === true
      // `onPanResponderStart` doesn't fire for fingers that came down on another view.
      begin(event)
    },
    // Fire for each finger that comes down or is lifted.
    onPanResponderStart: begin,
    onPanResponderEnd: begin,
    onPanResponderMove(event) {
      if (!event.nativeEvent.touches.length) return
      const hand = handOf(event)
      if (isTaken && hand.count === 1) return touchable?.move(touchOf(event))
      if (start?.count !== hand.count) return begin(event)
      trail = [...trail.filter(({ at }) => hand.at - at <= RECENT), hand]
      const dx = hand.x - start.x
      const dy = hand.y - start.y
      isTap &&= Math.max(Math.abs(dx), Math.abs(dy)) < slack
      thing.follow({
        isPinch: hand.count > 1,
        from: start,
        dx,
        dy,
        stretch: hand.distance / start.distance,
      })
    },
    onPanResponderRelease(event) {
      touchable?.allPointersUp()
      if (isTaken) touchable?.up(touchOf(event))
      else if (isTap && thing.tapped) thing.tapped(event)
      else thing.letGo(speedOf(trail, event.nativeEvent.timestamp))
    },
    // The system cancelled the touch.
    onPanResponderTerminate() {
      if (isTaken) touchable?.cancelTouch()
      else thing.letGo(STILL)
    },
  }).panHandlers
}
