import { expect, test } from 'vitest'
import { iosInsets } from './iosInsets'

test.each([
  ['a notch', [390, 844], [390, 763], true, [47, 34, 0]],
  ['an island', [393, 852], [393, 759], true, [59, 34, 0]],
  ['an island, lying', [852, 393], [734, 372], true, [0, 21, 59]],
  ['a home button', [375, 667], [375, 647], true, [20, 0, 0]],
  ['a home button, lying', [667, 375], [667, 375], true, [0, 0, 0]],
  ['a tablet, lying', [1180, 820], [1180, 776], false, [24, 20, 0]],
  ['an older host', [390, 844], undefined, true, [47, 34, 0]],
])('an iPhone or iPad with %s', (_case, [width, height], safe, isIPhone, [top, bottom, side]) => {
  const size = safe && { width: safe[0]!, height: safe[1]! }
  expect(iosInsets({ width: width!, height: height! }, size, isIPhone)).toEqual({
    top,
    bottom,
    left: side,
    right: side,
  })
})
