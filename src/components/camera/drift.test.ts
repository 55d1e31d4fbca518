import { expect, test } from 'vitest'
import { randomOf } from '../../../sandbox/testing/dice'
import { moveDrift, startDrift, stepDrift } from './drift'

const UPRIGHT = { width: 390, height: 873, side: 1030 }

test.each([
  ['upright', UPRIGHT],
  ['lying', { width: 844, height: 390, side: 996 }],
  ['nearly square', { width: 700, height: 720, side: 850 }],
])('a camera travels all over the picture and never past its edge: %s', (_case, room) => {
  const random = randomOf(7)
  let drift = startDrift(room, 0, random)
  const seen = { left: 0, right: -1e9, top: 0, bottom: -1e9, step: 0 }
  for (let now = 16; now < 10 * 60_000; now += 16) {
    const before = drift
    drift = stepDrift(drift, room, now, 16, random)
    seen.step = Math.max(seen.step, Math.hypot(drift.x - before.x, drift.y - before.y))
    seen.left = Math.min(seen.left, drift.x)
    seen.right = Math.max(seen.right, drift.x)
    seen.top = Math.min(seen.top, drift.y)
    seen.bottom = Math.max(seen.bottom, drift.y)
  }
  // Half a point per frame: the camera never jumps.
  expect(seen.step).toBeLessThan(1)
  const travel = { x: room.side - room.width, y: room.side - room.height }
  expect(seen.left).toBeGreaterThanOrEqual(-travel.x)
  expect(seen.top).toBeGreaterThanOrEqual(-travel.y)
  expect(Math.max(seen.right, seen.bottom)).toBeLessThanOrEqual(0)
  expect((seen.right - seen.left) / travel.x).toBeGreaterThan(0.3)
  expect((seen.bottom - seen.top) / travel.y).toBeGreaterThan(0.3)
})

test('after a stall the camera goes on from where it was', () => {
  const random = randomOf(3)
  let drift = startDrift(UPRIGHT, 0, random)
  for (let now = 16; now < 4000; now += 16) drift = stepDrift(drift, UPRIGHT, now, 16, random)
  const next = stepDrift(drift, UPRIGHT, 9000, 5000, random)
  expect(Math.hypot(next.x - drift.x, next.y - drift.y)).toBeLessThan(3)
})

test('after a while in half a screen the camera still shows the middle of the picture', () => {
  const random = randomOf(3)
  const whole = startDrift(UPRIGHT, 0, random)
  const half = moveDrift(whole, { width: 390, height: 420, side: 496 }, 0, random)
  const { x, y } = moveDrift(half, UPRIGHT, 0, random)
  expect(x).toBeCloseTo((UPRIGHT.width - UPRIGHT.side) / 2)
  expect(y).toBeCloseTo((UPRIGHT.height - UPRIGHT.side) / 2)
})
