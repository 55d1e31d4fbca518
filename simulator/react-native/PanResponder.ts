import type { PanResponder as PhonePanResponder } from 'react-native'
import original from 'react-native-web/dist/exports/PanResponder'
import { swallowClick } from '../phone/dragging'

const Original = original as typeof PhonePanResponder

export default {
  ...Original,
  /** Drops the click after a gesture: the browser would press the element on which it began. */
  create: (config: Parameters<typeof PhonePanResponder.create>[0]) =>
    Original.create({
      ...config,
      onPanResponderRelease(event, gesture) {
        swallowClick()
        config.onPanResponderRelease?.(event, gesture)
      },
    }),
}
