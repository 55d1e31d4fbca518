import { expect, test } from 'vitest'
import { keyboardCover } from './keyboardCover'

test.each([
  ['an iPhone', true, [336, 508], 336],
  ['an iPad beside real keys', true, [336, 775], 69],
  ['Android with buttons below it', false, [260, 536], 308],
  ['Android, in the lower half of a shared screen', false, [260, 960], 260],
  ['Android, floating', false, [-48, 796], 0],
])('the keyboard of %s', (_case, isIOS, [height, screenY], covered) => {
  expect(keyboardCover(844, { height: height!, screenY: screenY! }, isIOS)).toBe(covered)
})
