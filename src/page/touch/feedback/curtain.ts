import type { Point, Size } from '../../../core/geometry'
import type { Rect } from '../gestures/picture'

/**
 * Milliseconds between the clip view accepting a reaction and its first stars: the ripple at the finger comes first.
 */
export const curtainDelay = 40
/** End of the timeline for full motion; its points aren't milliseconds. */
export const curtainTimeline = 1100
/** Milliseconds; with this duration the stars are brightest (point 180) at the second haptic pulse. */
const FULL = 1400
const REDUCED = 360

export const durationForMotion = (isReduced: boolean) => (isReduced ? REDUCED : FULL)

export interface CurtainItem extends Point {
  key: string
  type: 'star' | 'shard'
  size: number
  opacity: number
  /** In degrees. */
  rotation?: number
  /** Points that the item drifts while it fades. */
  dx?: number
  dy?: number
}

const EDGE = 24
const MAIN_SIZE = 74
/** Offsets of the main star from the touch, in order of preference: where the hand doesn't cover it. */
const MAIN_PLACES = [
  [0, -96],
  [-76, -64],
  [76, -64],
  [-96, 8],
  [96, 8],
  [0, 104],
] as const

/** Stands in for a stage that can't be measured: the screen without margins. */
export const estimatedStage = ({ width, height }: Size): Rect => ({
  x: EDGE,
  y: height > width ? 2 * EDGE : 0,
  width: width - 2 * EDGE,
  height: height - (height > width ? 3 * EDGE : EDGE),
})

/** Whether an item lies fully on the stage and overlaps no control. */
function isFree({ x, y }: Point, size: number, stage: Rect, controls: readonly Rect[]) {
  const half = size / 2
  const isOnStage =
    x - half >= stage.x &&
    x + half <= stage.x + stage.width &&
    y - half >= stage.y &&
    y + half <= stage.y + stage.height
  return (
    isOnStage &&
    !controls.some(
      rect =>
        x + half > rect.x &&
        x - half < rect.x + rect.width &&
        y + half > rect.y &&
        y - half < rect.y + rect.height,
    )
  )
}

/** Returns the large main star, or undefined if there is no room for it. */
export function starAnchor(touch: Point, stage: Rect, controls: readonly Rect[]): CurtainItem | undefined {
  const place = MAIN_PLACES.map(([dx, dy]) => ({ x: touch.x + dx, y: touch.y + dy })).find(at =>
    isFree(at, MAIN_SIZE, stage, controls),
  )
  return place && { ...place, key: 'main', type: 'star', size: MAIN_SIZE, opacity: 1 }
}

/** Type, angle in degrees, distance from the main star, size and opacity. */
const COMPANIONS = [
  ['star', -28, 62, 26, 0.95],
  ['shard', 24, 56, 20, 0.9],
  ['star', 158, 66, 20, 0.8],
  ['shard', 206, 52, 16, 0.85],
  ['star', 96, 74, 14, 0.7],
] as const

export const localCompanions = (anchor: Point, stage: Rect, controls: readonly Rect[]): CurtainItem[] =>
  COMPANIONS.map(([type, angle, distance, size, opacity], at) => {
    const turn = (angle * Math.PI) / 180
    const place = { x: anchor.x + distance * Math.cos(turn), y: anchor.y + distance * Math.sin(turn) }
    return { ...place, key: `near-${at}`, type, size, opacity, rotation: type === 'shard' ? angle : 0 }
  }).filter(item => isFree(item, item.size, stage, controls))

/**
 * Type, place as parts of the stage's width and height, size and opacity. The middle stays free for the role's face.
 */
const PIECES = [
  ['star', 0.06, 0.2, 24, 0.8],
  ['shard', 0.12, 0.42, 18, 0.7],
  ['star', 0.05, 0.62, 16, 0.6],
  ['shard', 0.1, 0.8, 20, 0.7],
  ['star', 0.94, 0.26, 20, 0.8],
  ['shard', 0.89, 0.46, 16, 0.7],
  ['star', 0.95, 0.66, 26, 0.65],
  ['shard', 0.88, 0.84, 18, 0.6],
  ['star', 0.3, 0.05, 14, 0.6],
  ['star', 0.72, 0.07, 18, 0.6],
] as const
const DRIFT = 26

export const peripheralPieces = (stage: Rect, controls: readonly Rect[]): CurtainItem[] =>
  PIECES.map(([type, across, down, size, opacity], at) => ({
    key: `far-${at}`,
    type,
    x: stage.x + across * stage.width,
    y: stage.y + down * stage.height,
    size,
    opacity,
    rotation: type === 'shard' ? at * 47 : 0,
    dx: (across < 0.5 ? -0.4 : 0.4) * DRIFT,
    dy: DRIFT,
  })).filter(item => isFree(item, item.size, stage, controls))
