import { beforeEach, expect, test } from 'vitest'
import { setLayoutScaleWidth } from '../look/LayoutScale'
import { aiLogoPlace } from './aiLogoPlace'

beforeEach(() => setLayoutScaleWidth(390))

const box = { width: 300, height: 300 }

test.each([
  [
    'a wide picture leaves bands above and below',
    { width: 600, height: 300 },
    true,
    { right: 4, bottom: 79 },
  ],
  ['a tall one at the sides', { width: 300, height: 600 }, true, { right: 79, bottom: 4 }],
  ['a picture that covers its box leaves none', { width: 600, height: 300 }, false, { right: 4, bottom: 4 }],
  ['one of unknown size counts as its box', { width: 0, height: 0 }, true, { right: 4, bottom: 4 }],
])('%s', (_case, picture, isContained, corner) => {
  const place = aiLogoPlace(box, picture, isContained)
  expect(place).toMatchObject(corner)
  expect(place.width).toBe(90)
  expect(place.height).toBeCloseTo(12.1, 1)
})
