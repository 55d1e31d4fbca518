import { View, type ViewStyle } from 'react-native'
import { isIOS } from '../../../src/native/platform'
import type { GradientFill, LinearGradientProps } from '../../../src/native/views/LinearGradient'

const TOP = { x: 0.5, y: 0 }
const BOTTOM = { x: 0.5, y: 1 }
const percent = (part: number) => `${+(part * 100).toFixed(2)}%`

/**
 * Returns the gradient as a CSS `background-image`. `start` and `end` are fractions of the view's size, as on phones.
 */
export function backgroundImage({ colors, locations, start = TOP, end = BOTTOM }: GradientFill): string {
  const places = colors.map((_color, index) => locations?.[index] ?? index / Math.max(1, colors.length - 1))
  const isUpright = start.x === end.x
  if (isUpright || start.y === end.y) {
    const [from, to] = isUpright ? [start.y, end.y] : [start.x, end.x]
    const isForward = to >= from
    const along = (place: number) => {
      const at = from + place * (to - from)
      return percent(isForward ? at : 1 - at)
    }
    const direction = isUpright ? (isForward ? 'bottom' : 'top') : isForward ? 'right' : 'left'
    return `linear-gradient(to ${direction}, ${colors.map((color, index) => `${color} ${along(places[index]!)}`).join(', ')})`
  }
  // CSS defines slanted gradients by angle, not by points: uses an SVG instead.
  const stops = colors.map((color, index) => `<stop offset="${places[index]}" stop-color="${color}"/>`)
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="100%" height="100%"><linearGradient id="g" ` +
    `x1="${start.x}" y1="${start.y}" x2="${end.x}" y2="${end.y}">${stops.join('')}</linearGradient>` +
    `<rect width="100%" height="100%" fill="url(#g)"/></svg>`
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}")`
}

/** On iOS the gradient cuts off whatever lies outside of it, also its own shadow. */
const CUT: ViewStyle | false = isIOS && { overflow: 'hidden', boxShadow: 'none' }

export function LinearGradient({ colors, locations, start, end, style, ...view }: LinearGradientProps) {
  const fill = { backgroundImage: backgroundImage({ colors, locations, start, end }) }
  return <View {...view} style={[style, fill, CUT]} />
}
