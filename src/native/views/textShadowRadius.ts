import { PixelRatio } from 'react-native'
import { isAndroid } from '../platform'

/** Converts the radius of a text's shadow from points. Android expects pixels. */
export const textShadowRadius = (points: number): number =>
  isAndroid ? PixelRatio.getPixelSizeForLayoutSize(points) : points
