import { expect, onTestFinished, test, vi } from 'vitest'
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
  onTestFinished(() => void vi.useRealTimers())
  const rise = new AffinityRise(liking(1, 90))
  rise.setReduced(true)
  rise.update(liking(2, 0), [1, 2])
  rise.update(liking(2, 10), [1, 2])
  expect([rise.told, rise.shown?.current]).toEqual([{ level: 2, opens: true }, 10])
  vi.advanceTimersByTime(2000)
  expect(rise.told).toBeNull()
  rise.update(liking(3, 0), [1, 2])
  expect(rise.told).toEqual({ level: 3, opens: false })
})
