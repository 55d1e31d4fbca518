import { beforeEach, expect, test, vi } from 'vitest'
import { Gliding } from './Gliding'

beforeEach(() => void vi.useFakeTimers({ toFake: ['performance'] }))

const thrown = (speed: number, bound: number) => {
  const glide = new Gliding()
  glide.letGo(speed, -bound, bound)
  return glide
}

test.each([
  ['in the open', 1000],
  ['towards a near edge', 60],
])('what is let go moves on as fast as the finger did: %s', (_case, bound) => {
  const glide = thrown(0.8, bound)
  vi.advanceTimersByTime(10)
  expect(glide.value / 10).toBeGreaterThan(0.7)
  expect(glide.value / 10).toBeLessThanOrEqual(0.8)
  vi.advanceTimersByTime(5000)
  expect(glide.value).toBe(glide.rest)
  expect(glide.rest).toBeLessThanOrEqual(bound)
})

test('a finger catches it where it is', () => {
  const glide = thrown(1, 1000)
  vi.advanceTimersByTime(100)
  const caught = glide.value
  glide.hold()
  vi.advanceTimersByTime(1000)
  expect(glide.value).toBe(caught)
})

test('at its edge it stays, however hard it is thrown', () => {
  const glide = thrown(1, 0)
  expect([glide.rest, glide.isGliding]).toEqual([0, false])
})
