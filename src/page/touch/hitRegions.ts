import { clamp } from '../../core/clamp'
import type { OutfitGesture, OutfitSlot, PicturePoint, Polygon } from './OutfitPack'

// Fingers are imprecise, so touches a little beside a region still count. The margin is this part of the picture's
// shorter side, but not below or above these limits in points.
const HIT_PADDING_RATIO = 0.02
const HIT_PADDING_MIN_PT = 6
const HIT_PADDING_MAX_PT = 18
const RUB_PADDING_RATIO = 0.06
const RUB_PADDING_MIN_PT = 14
const RUB_PADDING_MAX_PT = 36
/** The padding is at most this part of the region's shorter side, so that small regions stay small. */
const PADDING_OF_REGION = { hit: 0.3, rub: 0.45 }
/** Tolerance for rounding errors. */
const TINY = 1e-7
const USUAL_SIDE = 600

interface Rect {
  x: number
  y: number
  width: number
  height: number
}

/** Returns the picture's size when it is fitted whole into its box. */
function fitted({ width, height }: Pick<Rect, 'width' | 'height'>, aspect: number) {
  const wide = Math.min(width, height * aspect)
  return { width: wide, height: wide / aspect }
}

/** Converts a touch to a point of the role's picture; outside of the picture, values are below 0 or above 1. */
export function characterPoint(
  touch: { pageX: number; pageY: number },
  rect: Rect,
  aspect: number,
): PicturePoint {
  const { width, height } = fitted(rect, aspect)
  return [
    (touch.pageX - rect.x - (rect.width - width) / 2) / width,
    (touch.pageY - rect.y - (rect.height - height) / 2) / height,
  ]
}

/** Returns the length of the picture's shorter side on the screen. */
export function characterShortSide(rect: Pick<Rect, 'width' | 'height'>, aspect: number): number {
  const { width, height } = fitted(rect, aspect)
  return Math.min(width, height)
}

const sidesOf = (poly: Polygon) => poly.map((end, index) => [poly.at(index - 1)!, end] as const)

/** Even-odd rule: counts how often a ray from the point crosses the polygon's sides. */
export const contains = (poly: Polygon, [x, y]: PicturePoint): boolean =>
  sidesOf(poly).filter(
    ([[x1, y1], [x2, y2]]) => y1 > y !== y2 > y && x < ((x2 - x1) * (y - y1)) / (y2 - y1) + x1,
  ).length %
    2 ===
  1

/** A region with its bounding box, which rules out most touches quickly. */
interface PreparedRegion {
  poly: Polygon
  minX: number
  maxX: number
  minY: number
  maxY: number
}

export type Hotspots = Map<OutfitSlot, PreparedRegion[]>

export const prepareHotspots = (slots: readonly OutfitSlot[]): Hotspots =>
  new Map(
    slots.map(slot => [
      slot,
      slot.regions.map(poly => {
        const xs = poly.map(([x]) => x)
        const ys = poly.map(([, y]) => y)
        return {
          poly,
          minX: Math.min(...xs),
          maxX: Math.max(...xs),
          minY: Math.min(...ys),
          maxY: Math.max(...ys),
        }
      }),
    ]),
  )

function distanceToSide([x, y]: PicturePoint, [x1, y1]: PicturePoint, [x2, y2]: PicturePoint) {
  const dx = x2 - x1
  const dy = y2 - y1
  const length = dx * dx + dy * dy
  const part = length ? clamp(((x - x1) * dx + (y - y1) * dy) / length, 0, 1) : 0
  return Math.hypot(x - x1 - part * dx, y - y1 - part * dy)
}

const isPositive = (value: number) => Number.isFinite(value) && value > 0

/** Returns the nearest region that the touch counts for, and how far it is; 0 inside. */
export function hitRegion(
  slot: OutfitSlot,
  point: PicturePoint,
  aspect = 1,
  shortSidePt = USUAL_SIDE,
  hotspots = prepareHotspots([slot]),
): { region: Polygon; distance: number } | null {
  if (!point.every(value => value >= 0 && value <= 1)) return null
  // Distances are in units of the picture's shorter side.
  const ratio = isPositive(aspect) ? aspect : 1
  const scaleX = Math.max(1, ratio)
  const scaleY = Math.max(1, 1 / ratio)
  const scaled = ([x, y]: PicturePoint): PicturePoint => [x * scaleX, y * scaleY]
  const side = isPositive(shortSidePt) ? shortSidePt : USUAL_SIDE
  const isRub = slot.gesture.kind === 'rub'
  const widest = isRub
    ? clamp(RUB_PADDING_RATIO * side, RUB_PADDING_MIN_PT, RUB_PADDING_MAX_PT)
    : clamp(HIT_PADDING_RATIO * side, HIT_PADDING_MIN_PT, HIT_PADDING_MAX_PT)
  const ofRegion = isRub ? PADDING_OF_REGION.rub : PADDING_OF_REGION.hit
  const at = scaled(point)

  const near = (hotspots.get(slot) ?? []).flatMap(({ poly, minX, maxX, minY, maxY }) => {
    const [left, top] = scaled([minX, minY])
    const [right, bottom] = scaled([maxX, maxY])
    const padding = Math.min(widest / side, ofRegion * Math.min(right - left, bottom - top)) + TINY
    const isNear =
      at[0] >= left - padding &&
      at[0] <= right + padding &&
      at[1] >= top - padding &&
      at[1] <= bottom + padding
    if (!isNear) return []
    if (contains(poly, point)) return { region: poly, distance: 0 }
    const distance = Math.min(
      ...sidesOf(poly.map(scaled)).map(([one, other]) => distanceToSide(at, one, other)),
    )
    return distance <= padding ? { region: poly, distance } : []
  })
  return near.reduce<(typeof near)[number] | null>(
    (nearest, hit) => (nearest && nearest.distance <= hit.distance ? nearest : hit),
    null,
  )
}

export const hits = (...touch: Parameters<typeof hitRegion>) => hitRegion(...touch) !== null

/** Returns the touched slots: for each kind of gesture the nearest. */
export function hitSlots(
  slots: readonly OutfitSlot[],
  point: PicturePoint,
  aspect = 1,
  shortSidePt = USUAL_SIDE,
  hotspots = prepareHotspots(slots),
): OutfitSlot[] {
  const nearest = new Map<OutfitGesture['kind'], number>()
  const touched = slots.flatMap(slot => {
    const hit = hitRegion(slot, point, aspect, shortSidePt, hotspots)
    if (!hit) return []
    const { kind } = slot.gesture
    nearest.set(kind, Math.min(hit.distance, nearest.get(kind) ?? hit.distance))
    return { slot, distance: hit.distance }
  })
  return touched
    .filter(({ slot, distance }) => distance <= nearest.get(slot.gesture.kind)! + TINY)
    .map(({ slot }) => slot)
}
