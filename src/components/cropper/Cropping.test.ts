import { expect, test } from 'vitest'
import type { Movement } from '../camera/Fingers'
import { Cropping, type CropShape } from './Cropping'

const PLACE = { x: 20, y: 100, width: 350, height: 600 }
const hand = (movement: Partial<Movement>): Movement => ({
  isPinch: false,
  from: { x: 195, y: 400 },
  dx: 0,
  dy: 0,
  stretch: 1,
  ...movement,
})

test.each<[string, CropShape, [width: number, height: number], [number, number, number, number]]>([
  ['a free frame holds the whole picture', 'free', [1000, 1500], [0, 0, 1000, 1500]],
  ['a portrait of a wide photo', { width: 9, height: 16 }, [4000, 3000], [1156, 0, 1688, 3000]],
  ['an avatar of a wide photo', { width: 1, height: 1 }, [4000, 3000], [500, 0, 3000, 3000]],
  ['a circle in a tall photo', 'round', [1000, 1500], [0, 250, 1000, 1000]],
])('%s', (_case, shape, [width, height], crop) => {
  expect(Object.values(new Cropping({ width, height }, shape, PLACE).crop)).toEqual(crop)
})

test('fingers move and enlarge the picture, and never leave a gap in the frame', () => {
  const cropping = new Cropping({ width: 1000, height: 1500 }, 'round', PLACE)
  const fingers = cropping.moving()
  fingers.hold()
  fingers.follow(hand({ dy: 1000 }))
  expect(cropping.crop).toEqual({ x: 0, y: 0, width: 1000, height: 1000 })
  fingers.hold()
  // Pinched at the centre of the frame, which stays in place.
  fingers.follow(hand({ isPinch: true, stretch: 2 }))
  expect(cropping.crop).toEqual({ x: 250, y: 250, width: 500, height: 500 })
  fingers.follow(hand({ isPinch: true, stretch: 0.1 }))
  expect(cropping.crop).toEqual({ x: 0, y: 0, width: 1000, height: 1000 })
})

test('a corner of a free frame stays on the picture, and the frame stays large enough to be touched', () => {
  const cropping = new Cropping({ width: 700, height: 700 }, 'free', PLACE)
  const corner = cropping.pulling({ x: 1, y: 1 })
  corner.hold()
  corner.follow(hand({ dx: -175, dy: 300 }))
  expect(cropping.crop).toEqual({ x: 0, y: 0, width: 350, height: 700 })
  corner.follow(hand({ dx: -900, dy: -900 }))
  expect(cropping.crop).toEqual({ x: 0, y: 0, width: 160, height: 160 })
})
