/*
 * Checks how far beside a region a touch still counts, which slots win where regions overlap, and
 * how window points map to the picture. The reach tests probe `hitRegion` with ever more distant
 * points; the others pass single points and compare the outcome.
 */
import { expect, test } from 'vitest'
import { characterPoint, hitRegion, hitSlots } from './hitRegions'
import type { OutfitSlot, PicturePoint } from './OutfitPack'

const box = (x: number, y: number, width: number, height = width): PicturePoint[] => [
  [x, y],
  [x + width, y],
  [x + width, y + height],
  [x, y + height],
]
/**
 * The cast hides that other fields are absent; hit testing reads only these.
 */
const slot = (id: string, kind: string, ...regions: PicturePoint[][]) =>
  ({ id, gesture: { kind }, regions }) as OutfitSlot

/** Returns how many points to the right of a region a touch still counts, on a picture with this shorter side. */
function reach(kind: string, side: number, width = 0.5, aspect = 1) {
  const target = slot('target', kind, box(0.1, 0.1, width, 0.5))
  const hits = (points: number) =>
    hitRegion(target, [0.1 + width + points / (side * Math.max(1, aspect)), 0.3], aspect, side) !== null
  let points = 0
  while (hits(points + 0.5)) points += 0.5
  return points
}

// 2% of 1000 would be 20 points, but a poke stops at 18; a rub's 6% would be 60 and stops at 36.
test.each([
  ['poke', 300, 6],
  ['poke', 600, 12],
  ['poke', 1000, 18],
  ['lift', 1000, 18],
  ['rub', 300, 18],
  ['rub', 1000, 36],
])('a %s on a picture of %d points may miss by %d', (kind, side, points) => {
  expect(reach(kind, side)).toBe(points)
})

test('small regions don’t swell, and a wide picture has the same reach', () => {
  // This region is 10 points wide, so its 30% cap of 3 beats the usual 12.
  expect(reach('poke', 600, 10 / 600)).toBe(3)
  expect(reach('poke', 600, 0.3, 16 / 9)).toBe(12)
})

test('a touch means the nearest region of each kind', () => {
  const slots = [
    slot('hat', 'poke', box(0.1, 0.1, 0.2)),
    slot('ear', 'poke', box(0.25, 0.1, 0.2)),
    slot('coat', 'rub', box(0.1, 0.31, 0.3)),
  ]
  const at = (...point: PicturePoint) => hitSlots(slots, point).map(({ id }) => id)
  // Both regions contain the point, so they tie at distance 0 and both stay.
  expect(at(0.27, 0.2)).toEqual(['hat', 'ear'])
  // Inside the hat and just above the coat: slots with different gestures don't compete.
  expect(at(0.2, 0.29)).toEqual(['hat', 'coat'])
  expect(at(0.9, 0.9)).toEqual([])
})

test('the role is touched where it is drawn, not in the bands beside it', () => {
  const screen = { x: 10, y: 20, width: 400, height: 200 }
  const touch = (pageX: number, pageY: number) => characterPoint({ pageX, pageY }, screen, 1)
  expect(touch(210, 120)).toEqual([0.5, 0.5])
  // The picture is 200 wide and starts at x = 110, so 108 gives -0.01 and is refused despite the
  // rub's padding.
  const atEdge = slot('edge', 'rub', box(0, 0, 0.5))
  expect(hitRegion(atEdge, touch(111, 60))).not.toBeNull()
  expect(hitRegion(atEdge, touch(108, 60))).toBeNull()
})
