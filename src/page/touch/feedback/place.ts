import { clamp } from '../../../core/clamp'
import type { Point, Size } from '../../../core/geometry'

const EDGE = 18
/** Points above the fingertip: the hand covers everything below. */
const ABOVE_FINGER = 34

/** Returns where the light of a stroke is drawn: above the fingertip, within the screen. */
export const visibleStrokePoint = ({ x, y }: Point, { width, height }: Size): Point => ({
  x: clamp(x, EDGE, width - EDGE),
  y: clamp(y - ABOVE_FINGER, EDGE, height - EDGE),
})

/** Directions around a touch in degrees, in order of preference. */
const ACCENT_TURNS = [-45, 145, 65, -135, 25, 115, -65, -155, 0, 90, 180, -90]
const ACCENT_DISTANCE = 40
const ACCENT_EDGE = 7

/** Returns up to three places around a touch for small sparkles, all on the screen. */
export const accentPoints = ({ x, y }: Point, { width, height }: Size): Point[] =>
  ACCENT_TURNS.map(turn => {
    const angle = (turn * Math.PI) / 180
    return { x: x + ACCENT_DISTANCE * Math.cos(angle), y: y + ACCENT_DISTANCE * Math.sin(angle) }
  })
    .filter(
      at =>
        at.x >= ACCENT_EDGE &&
        at.x <= width - ACCENT_EDGE &&
        at.y >= ACCENT_EDGE &&
        at.y <= height - ACCENT_EDGE,
    )
    .slice(0, 3)
