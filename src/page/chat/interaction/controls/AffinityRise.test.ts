import { Animated } from 'react-native'
import { expect, test, vi } from 'vitest'
import { AffinityRise } from './AffinityRise'
import { affinitySnapshot } from './affinity'

const liking = (currentLevel: unknown, likingDegreeValue: unknown, maxLikingDegree: unknown = 100) =>
  affinitySnapshot({ currentLevel, likingDegreeValue, maxLikingDegree } as never)

test.each([
  ['numbers as text', liking('3', '20'), { level: 3, current: 20, max: 100 }],
  ['more than there is', liking(3, 120), { level: 3, current: 100, max: 100 }],
  ['no level', liking(null, 20), { current: 20, max: 100 }],
  ['nothing to reach', liking(3, 20, 0), undefined],
  ['no word', affinitySnapshot(undefined), undefined],
])('%s: the meter shows what makes sense', (_case, shown, expected) => expect(shown).toEqual(expected))

test('a new level is told once, for two seconds, and what it opens', () => {
  vi.useFakeTimers()
  const rise = new AffinityRise(liking(1, 90))
  rise.setReduced(true)
  rise.update(liking(2, 0), [1, 2])
  rise.update(liking(2, 10), [1, 2])
  expect([rise.notice, rise.shown?.current]).toEqual([{ amount: 0, level: 2, opens: true }, 10])
  vi.advanceTimersByTime(2000)
  expect(rise.notice).toBeNull()
  rise.update(liking(3, 0), [1, 2])
  expect(rise.notice).toEqual({ amount: 0, level: 3, opens: false })
})

test('points that were won are told one after the other, each once, and not to who comes later', () => {
  vi.useFakeTimers()
  // Without this, animations would end at once in tests.
  vi.spyOn(Animated, 'timing').mockImplementation((_value, { duration }) => {
    const start = (end?: (result: { finished: boolean }) => void) =>
      void setTimeout(() => end?.({ finished: true }), duration)
    return { start, stop() {}, reset() {} }
  })
  const award = (id: string, amount: number, from: number) => ({
    id,
    amount,
    before: { currentLevel: 1, likingDegreeValue: from, maxLikingDegree: 100 },
    after: { currentLevel: 1, likingDegreeValue: from + amount, maxLikingDegree: 100 },
  })
  const old = award('old', 5, 0)
  const rise = new AffinityRise(liking(1, 5), old)
  const seen = () => [rise.notice?.amount, rise.shown?.current]
  rise.update(liking(1, 5), [], old)
  expect(seen()).toEqual([undefined, 5])
  rise.update(liking(1, 5), [], award('a', 10, 5))
  rise.update(liking(1, 5), [], award('b', 20, 15))
  rise.update(liking(1, 40), [], award('b', 20, 15))
  expect(seen()).toEqual([10, 15])
  vi.advanceTimersByTime(1000)
  expect(seen()).toEqual([20, 35])
  vi.advanceTimersByTime(2000)
  expect(seen()).toEqual([undefined, 40])
})
