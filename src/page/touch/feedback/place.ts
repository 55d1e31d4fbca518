import { clamp } from '../../../core/clamp'

export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

const EDGE = 18
/** The hand covers what is under it: light shows above the fingertip. */
const ABOVE_FINGER = 34

/** Where the light of a stroke is seen. */
export const visibleStrokePoint = ({ x, y }: Point, { width, height }: Size): Point => ({
  x: clamp(x, EDGE, width - EDGE),
  y: clamp(y - ABOVE_FINGER, EDGE, height - EDGE),
})

/** Around a touch, the nicest first. In degrees. */
const ACCENT_TURNS = [-45, 145, 65, -135, 25, 115, -65, -155, 0, 90, 180, -90]
const ACCENT_DISTANCE = 40
const ACCENT_EDGE = 7

/** Up to three places around a touch for something that glitters, all on the screen. */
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
