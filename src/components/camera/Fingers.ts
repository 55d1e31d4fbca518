import { type GestureResponderEvent, type GestureResponderHandlers, PanResponder } from 'react-native'

interface Point {
  x: number
  y: number
}

/** Speeds in points a millisecond. */
export type Speed = Point

/** What one or two fingers have done since they came down together. */
export interface Movement {
  /** Two fingers pinch. */
  isPinch: boolean
  /** Where they began, between them. */
  from: Point
  dx: number
  dy: number
  /** How much farther apart they are: 2 is twice as far. */
  stretch: number
}

export const STILL: Speed = { x: 0, y: 0 }

/** What fingers move. */
export interface Movable {
  /** They take hold of it, or their number has changed: what follows counts from here. */
  hold(): void
  follow(movement: Movement): void
  letGo(speed: Speed): void
  /** In place of `letGo`: the hand hasn't moved it at all. */
  tapped?(): void
  /** Leaves touches that it doesn't want to what lies in it and around it. Without this it takes every touch and keeps it. */
  wants?(fingers: number): boolean
}

/** One finger's touch as it is. */
export interface FingerTouch {
  pageX: number
  pageY: number
  timestamp: number
  /** So many are on the screen. */
  fingers: number
}

/** What a single finger may touch instead of moving it. */
export interface Touchable {
  /** True takes the touch, until another finger comes. */
  down(touch: FingerTouch): boolean
  move(touch: FingerTouch): void
  up(touch: FingerTouch): void
  /** Another finger has come, or the system has taken the touch away. */
  cancelTouch(): void
  /** No finger is left on the screen. */
  allPointersUp(): void
}

/** Of this much movement the last speed is made, in milliseconds. */
const RECENT = 80
/** A finger that rested so long before it left throws nothing. */
const RESTED = 60

interface Hand extends Point {
  count: number
  distance: number
  at: number
}

/** One finger, or the middle between the first two. */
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
 * Lets fingers move something: the handlers for the view that they touch. It keeps a touch that it has. A press that
 * moves less than `slack` on both axes is a tap. `touchable` is asked first.
 */
export function movedByFingers(
  thing: Movable,
  slack: number,
  touchable?: Touchable,
): GestureResponderHandlers {
  let start: Hand | undefined
  /** The last part of the way. */
  let trail: Hand[] = []
  let isTap = false
  /** The touch isn't the thing's own. */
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
    // What lies in it may have the first finger.
    onMoveShouldSetPanResponderCapture: event =>
      thing.wants !== undefined && event.nativeEvent.touches.length > 1 && wants(event),
    onPanResponderTerminationRequest: event => !wants(event),
    onPanResponderGrant(event) {
      isTap = true
      touchable?.allPointersUp()
      isTaken = touchable?.down(touchOf(event)) === true
      // Fingers that came down on something else have begun already.
      begin(event)
    },
    // Each finger that comes or goes.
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
      else if (isTap && thing.tapped) thing.tapped()
      else thing.letGo(speedOf(trail, event.nativeEvent.timestamp))
    },
    // The system has taken the touch away.
    onPanResponderTerminate() {
      if (isTaken) touchable?.cancelTouch()
      else thing.letGo(STILL)
    },
  }).panHandlers
}
