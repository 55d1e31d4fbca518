import { expect, test } from 'vitest'
import { isGreaterVersion } from './isGreaterVersion'

test.each([
  ['1.6.9', '1.7.0', true, true],
  ['1.10.0', '1.9.0', false, false],
  ['1.7', '1.7.0', false, true],
  ['', '1.7.0', true, true],
  ['1.7.0', undefined, false, false],
])('from %s to %s is an update: %s, at least as new: %s', (base, other, isNewer, isSameOrNewer) => {
  expect([isGreaterVersion(base, other), isGreaterVersion(base, other, true)]).toEqual([
    isNewer,
    isSameOrNewer,
  ])
})
