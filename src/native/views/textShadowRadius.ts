import { PixelRatio } from 'react-native'
import { isAndroid } from '../platform'

/** Of a text's shadow, in points; Android counts it in pixels. */
export const textShadowRadius = (points: number): number =>
  isAndroid ? PixelRatio.getPixelSizeForLayoutSize(points) : points
