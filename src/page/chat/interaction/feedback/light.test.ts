import { expect, test } from 'vitest'
import { dice } from '../../testing/dice'
import { localCompanions, peripheralPieces, starAnchor } from './curtain'
import { appendTrail, ribbon, type TrailPoint } from './trail'

const STAGE = { x: 24, y: 48, width: 342, height: 750 }
const CONTROLS = [
  { x: 16, y: 60, width: 358, height: 44 },
  { x: 120, y: 740, width: 250, height: 48 },
]

test('the stars of a reaction cover no control, wherever it was touched', () => {
  for (let x = 0; x <= 390; x += 13)
    for (let y = 0; y <= 844; y += 13) {
      const star = starAnchor({ x, y }, STAGE, CONTROLS)
      const stars = [
        ...(star ? [star, ...localCompanions(star, STAGE, CONTROLS)] : []),
        ...peripheralPieces(STAGE, CONTROLS),
      ]
      const covering = stars.filter(({ x, y, size }) =>
        CONTROLS.some(
          control =>
            Math.abs(x - control.x - control.width / 2) < (size + control.width) / 2 &&
            Math.abs(y - control.y - control.height / 2) < (size + control.height) / 2,
        ),
      )
      expect(covering).toEqual([])
    }
  expect(starAnchor({ x: 195, y: 400 }, STAGE, CONTROLS)).toMatchObject({ x: 195, y: 304 })
})

test('the ribbon stays short behind the finger, however that goes', () => {
  const roll = dice(3)
  let trail: TrailPoint[] = []
  let finger = { x: 200, y: 400 }
  for (let time = 0; time < 20_000; time += roll([8, 16, 40])) {
    finger = { x: finger.x + roll([-9, -1, 0, 0, 2, 14]), y: finger.y + roll([-12, -1, 0, 0, 1, 11]) }
    trail = appendTrail(trail, finger, time)
    expect(trail.at(-1)).toMatchObject(finger)
    const pieces = ribbon(trail)
    expect(pieces.reduce((sum, { length }) => sum + length, 0)).toBeLessThan(77)
    expect(pieces.every(({ part }) => part >= 0 && part <= 1)).toBe(true)
  }
  expect(appendTrail(trail, finger, 30_000)).toHaveLength(1)
})
