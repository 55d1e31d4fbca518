import type { GestureResponderEvent } from 'react-native'

/**
 * Measures how far the finger has moved that began a touch. PanResponder's distances add up all fingers on the screen,
 * those of the other hand, too.
 */
export function fingerWay() {
  let start = { identifier: 0, pageX: 0, pageY: 0 }
  let way = { dx: 0, dy: 0 }
  return {
    begin({ nativeEvent }: GestureResponderEvent) {
      start = nativeEvent
      way = { dx: 0, dy: 0 }
    },
    /** The distance in points; the last one if another finger has moved, or none is left. */
    follow({ nativeEvent: { touches } }: GestureResponderEvent) {
      const finger = touches.find(({ identifier }) => identifier === start.identifier)
      if (finger) way = { dx: finger.pageX - start.pageX, dy: finger.pageY - start.pageY }
      return way
    },
  }
}
