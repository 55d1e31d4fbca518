import { beforeEach, expect, test, vi } from 'vitest'
import { TapTarget } from './TapTarget'

/** Goes on from test to test, as the last tap is remembered. */
let now = 0
beforeEach(() => void vi.spyOn(performance, 'now').mockImplementation(() => now))

test.each([
  ['what the first has brought', { isNew: true }, false],
  ['what the first has brought, on a slow phone', { isNew: true, drawing: 1000 }, false],
  ['what the first has brought, later', { isNew: true, after: 400 }, true],
  ['what the first has brought, elsewhere', { isNew: true, x: 136 }, true],
  ['a row that the first has moved here', {}, true],
  [
    'the same button, which is back after a failure',
    { isNew: true, meaning: 'Retry', before: 'Retry' },
    true,
  ],
  ['the scene that the first has uncovered', { meaning: 'scene' }, false],
])(
  'a second tap hits %s',
  (_, { isNew, after = 150, drawing = after, x = 105, before, meaning }: Second, counts) => {
    const [first, old] = [new TapTarget(), new TapTarget()]
    now += 1000
    const start = now
    const tap = (pageX: number, timeStamp: number) =>
      ({ timeStamp, nativeEvent: { pageX, pageY: 700 } }) as never
    expect(first.accepts(tap(100, start), 0, before)).toBe(true)
    now += drawing
    const second = isNew ? new TapTarget() : old
    expect(second.accepts(tap(x, start + after), 0, meaning)).toBe(counts)
  },
)

/** The second tap: milliseconds after the first, and until the phone has drawn what that did. */
interface Second {
  isNew?: boolean
  after?: number
  drawing?: number
  x?: number
  /** Meaning of what the first tap hits. */
  before?: string
  meaning?: string
}
