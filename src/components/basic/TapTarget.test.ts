import { beforeEach, expect, test, vi } from 'vitest'
import { TapTarget } from './TapTarget'

/** Goes on from test to test, as the last tap is remembered. */
let now = 0
beforeEach(() => void vi.spyOn(performance, 'now').mockImplementation(() => now))

test.each([
  ['what has appeared there', {}, false],
  ['what has appeared there, on a slow phone', { drawing: 1000 }, false],
  ['what has appeared there, later', { after: 400 }, true],
  ['something else', { x: 136 }, true],
  ['something else, by a screen reader', { x: 0 }, true],
  ['the same thing', { isSame: true }, true],
  ['the same thing, within its interval', { isSame: true, interval: 150 }, false],
  ['the same thing, after its interval', { isSame: true, interval: 149 }, true],
])(
  'a second tap hits %s',
  (_, { isSame, interval, after = 150, drawing = after, x = 105 }: Second, counts) => {
    const first = new TapTarget()
    now += 1000
    const start = now
    const tap = (pageX: number, timeStamp: number) =>
      ({ timeStamp, nativeEvent: { pageX, pageY: 700 } }) as never
    expect(first.accepts(tap(100, start))).toBe(true)
    now += drawing
    const second = isSame ? first : new TapTarget()
    expect(second.accepts(tap(x, start + after), interval)).toBe(counts)
  },
)

/** The second tap: milliseconds after the first, and until the phone has drawn what that did. */
interface Second {
  isSame?: boolean
  interval?: number
  after?: number
  drawing?: number
  x?: number
}
