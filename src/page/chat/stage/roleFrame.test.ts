import { expect, test } from 'vitest'
import { clampZoom, clipLift, panBounds, type SceneRoom } from './roleFrame'
import { tiltOffset } from './Tilt'

const upright: SceneRoom = { width: 390, height: 844, longSide: 844, isLandscape: false }
const lying: SceneRoom = { width: 844, height: 390, longSide: 844, isLandscape: true }
/** On Android the screen continues beneath the system's bars. */
const android: SceneRoom = { ...upright, height: 800 }

test.each([
  ['upright a role can be moved until the background ends, and down', upright, 1, [227, 0, 253]],
  ['drawn nearer, it can be moved further', upright, 1.5, [438, -211, 380]],
  ['drawn away, the background stays and bounds it', upright, 0.9, [227, 0, 228]],
  ['lying it fills the width and stays', lying, 1, [0, 0, 0]],
])('%s', (_case, room, zoom, expected) => {
  const { maxX, minY, maxY } = panBounds(room, zoom)
  expect([maxX, minY, maxY].map(Math.round)).toEqual(expected)
})

test.each([
  [upright, 9, 1.5],
  [upright, 0.1, 1 / 1.2],
  [lying, 1.3, 1],
  [lying, 0.1, 390 / 844],
])('a pinch ends where the scene would look wrong (%#)', (room, wanted, expected) => {
  expect(clampZoom(room, wanted)).toBeCloseTo(expected)
})

/** Returns the upper and lower edge of the clip as it is drawn, measured from the top of the screen. */
function clipEdges(room: SceneRoom, zoom: number) {
  const top = room.isLandscape ? 0 : room.height - room.longSide
  const middle = top + room.longSide / 2 + clipLift(room, zoom)
  return { top: middle - (room.longSide * zoom) / 2, bottom: middle + (room.longSide * zoom) / 2 }
}

test('a smaller role stands on the lower edge, lying it hangs from the upper one and is seen whole', () => {
  expect(clipEdges(upright, 0.9).bottom).toBeCloseTo(844)
  expect(clipEdges(lying, 390 / 844)).toEqual({ top: expect.closeTo(0), bottom: expect.closeTo(390) })
})

test.each([
  ['iOS', { x: 0.234, y: -0.468 }],
  ['Android', { x: 0.13, y: 0.52 }],
])('however the phone is tilted, the background covers the screen: %s', (_case, gains) => {
  const feel = { ...gains, yielding: 1, duration: 0 }
  for (const room of [upright, android])
    for (const x of [-227, 0, 227])
      for (const angle of [-9, -1.2, 0.6, 9]) {
        const camera = { zoom: 1, backgroundPlace: { x, y: 0 } }
        const offset = tiltOffset(room, camera, { roll: angle, pitch: angle }, feel)
        const free = (room.longSide * 1.1 - room.width) / 2
        expect(Math.abs(offset.x + x)).toBeLessThanOrEqual(free)
        expect(Math.abs(offset.y)).toBeLessThanOrEqual((room.longSide * 1.1 - room.height) / 2)
        if (angle > 1.2) expect(offset).toEqual(tiltOffset(room, camera, { roll: 1.2, pitch: 1.2 }, feel))
      }
})
