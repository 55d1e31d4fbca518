import { expect, test } from 'vitest'
import { countdownText, secondsUntil } from './countdown'

test.each([
  ['over an hour', 3725, '01:02:05'],
  ['under a minute', 59, '00:59'],
  ['days are told in hours', 360_000, '100:00:00'],
])('%s', (_case, seconds, text) => {
  expect(countdownText(seconds).replace(/[\u00a0\u2060]/g, '')).toBe(text)
})

test('half a second, the past and no end at all leave nothing to count', () => {
  expect([secondsUntil(10_500, 10_000), secondsUntil(9_000, 10_000), secondsUntil(0, 10_000)]).toEqual([
    0, 0, 0,
  ])
})
