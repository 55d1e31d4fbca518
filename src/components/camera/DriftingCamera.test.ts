import type { Animated } from 'react-native'
import { expect, onTestFinished, test, vi } from 'vitest'
import { randomOf } from '../../../sandbox/testing/dice'
import { DriftingCamera } from './DriftingCamera'

/** Points by which the camera sways, even while it is held. */
const SWAY = 8

test('what fingers hold stays under them, and the camera drifts on afterwards', () => {
  let frame = (_now: number) => {}
  vi.stubGlobal('requestAnimationFrame', (run: typeof frame) => {
    frame = run
    return 1
  })
  let now = performance.now()
  const pass = (seconds: number) => {
    for (const end = now + 1000 * seconds; now < end; now += 16) frame(now)
  }
  const camera = new DriftingCamera(randomOf(5))
  const place = () => {
    const [x, y] = camera.transform.map(part => Object.values(part)[0] as unknown as Animated.Value)
    return [x, y].map(value => (value as unknown as { __getValue(): number }).__getValue())
  }
  const way = (from: number[]) => Math.hypot(...place().map((value, axis) => value - from[axis]!))
  camera.fit({ width: 390, height: 844, side: 996, stand: 'drift' })
  const stop = camera.start()
  pass(3)

  camera.hold()
  const held = place()
  pass(5)
  expect(way(held)).toBeLessThan(SWAY)
  camera.letGo({ x: 0, y: 0 })
  pass(5)
  expect(way(held)).toBeGreaterThan(SWAY)

  // The picture ended under the fingers, so nobody let go of it.
  camera.hold()
  stop()
  onTestFinished(camera.start())
  const next = place()
  pass(5)
  expect(way(next)).toBeGreaterThan(SWAY)
})
