import type { PanResponder as PhonePanResponder } from 'react-native'
import original from 'react-native-web/dist/exports/PanResponder'
import { swallowClick } from '../phone/dragging'

const Original = original as typeof PhonePanResponder

export default {
  ...Original,
  /** Who takes a touch keeps it from what it began on: a browser would press that all the same. */
  create: (config: Parameters<typeof PhonePanResponder.create>[0]) =>
    Original.create({
      ...config,
      onPanResponderRelease(event, gesture) {
        swallowClick()
        config.onPanResponderRelease?.(event, gesture)
      },
    }),
}
