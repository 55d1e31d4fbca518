/*
 * Finds the main colour of a picture by drawing it on a sheet of 16 by 16 pixels and letting each
 * pixel vote. colourOf names the colour of one pixel from its hue, strength and brightness; lookOf
 * counts the names and picks the heaviest.
 */
import { render, svgImage, svgSheet } from './works/svgImage'
import type { Look } from './world/glances'

/** The picture is scaled down to this many pixels a side. */
const DOTS = 16

/** Returns the main colour of a PNG or JPEG; undefined if it can't be read. */
export function lookOf(bytes: Uint8Array): Look | undefined {
  const image = svgImage(bytes, `width="${DOTS}" height="${DOTS}"`)
  const { pixels } = render(svgSheet(DOTS, DOTS, image), DOTS)
  // Each pixel has four bytes: red, green, blue and alpha.
  const dots = Array.from({ length: DOTS * DOTS }, (_, at) => colourOf(pixels.subarray(at * 4, at * 4 + 4)))
  // A sheet that is transparent throughout means that nothing was drawn.
  if (!dots.some(({ isThere }) => isThere)) return
  const light = dots.reduce((sum, dot) => sum + dot.light, 0) / dots.length
  if (light < 0.14) return 'dark'
  const counts = Map.groupBy(dots, ({ look }) => look)
  // Grey counts half: it is usually the background.
  const weight = (look: Look) =>
    (counts.get(look)?.length ?? 0) * (['grey', 'pale', 'dark'].includes(look) ? 0.5 : 1)
  return [...counts.keys()].toSorted((one, other) => weight(other) - weight(one))[0]
}

/**
 * Ends are inclusive and must ascend, as the first match wins. Red is at both ends of the circle.
 */
const HUES: [end: number, look: Look][] = [
  [16, 'red'],
  [70, 'yellow'],
  [165, 'green'],
  [250, 'blue'],
  [290, 'violet'],
  [340, 'pink'],
  [360, 'red'],
]

function colourOf([red = 0, green = 0, blue = 0, alpha = 0]: Uint8Array): {
  look: Look
  light: number
  isThere: boolean
} {
  const most = Math.max(red, green, blue)
  const range = most - Math.min(red, green, blue)
  const light = most / 255
  const strength = most && range / most
  // Greys divide by zero here, but their strength of 0 returns before the hue is used.
  const sixth =
    most === red
      ? (green - blue) / range
      : most === green
        ? 2 + (blue - red) / range
        : 4 + (red - green) / range
  // Makes negative angles positive: -12 becomes 348, a red.
  const hue = (sixth * 60 + 360) % 360
  const look = (): Look => {
    if (light < 0.16) return 'dark'
    if (strength < 0.16) return light > 0.8 ? 'pale' : 'grey'
    if (hue < 50 && light < 0.62) return 'brown'
    return HUES.find(([end]) => hue <= end)?.[1] ?? 'red'
  }
  return { look: look(), light, isThere: alpha > 0 }
}
