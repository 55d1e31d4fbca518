import type { Rect } from '../gestures/picture'
import type { Point, Size } from './place'

/** From the view's word that it will react until the stars begin, in milliseconds: the light of the touch comes first. */
export const curtainDelay = 40
/** Full motion runs to this mark of its timeline. */
export const curtainTimeline = 1100
/** The peak of the stars, mark 180, falls on the second pulse of the phone. */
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
  /** How far it drifts while it fades. */
  dx?: number
  dy?: number
}

const EDGE = 24
const MAIN_SIZE = 74
/** The main star stands beside the touch, where the hand doesn't cover it: above, then to the sides. */
const MAIN_PLACES = [
  [0, -96],
  [-76, -64],
  [76, -64],
  [-96, 8],
  [96, 8],
  [0, 104],
] as const

/** A stage that can't be measured: the screen without its edges. */
export const estimatedStage = ({ width, height }: Size): Rect => ({
  x: EDGE,
  y: height > width ? 2 * EDGE : 0,
  width: width - 2 * EDGE,
  height: height - (height > width ? 3 * EDGE : EDGE),
})

/** All of an item of that size lies on the stage, and beside every control. */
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

/** The one large star; nothing where there is no room for it. */
export function starAnchor(touch: Point, stage: Rect, controls: readonly Rect[]): CurtainItem | undefined {
  const place = MAIN_PLACES.map(([dx, dy]) => ({ x: touch.x + dx, y: touch.y + dy })).find(at =>
    isFree(at, MAIN_SIZE, stage, controls),
  )
  return place && { ...place, key: 'main', type: 'star', size: MAIN_SIZE, opacity: 1 }
}

/** By distance from the main star: smaller the farther. Angles in degrees. */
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

/** Around the stage, as parts of its sides: her face in the middle stays free. */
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
