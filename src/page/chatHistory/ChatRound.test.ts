import { beforeEach, expect, test, vi } from 'vitest'
import { timeLabel } from './ChatRound'

const NOW = new Date(2026, 4, 20, 15, 0)
beforeEach(() => void vi.useFakeTimers({ now: NOW }))

const at = (...time: [number, number, number, number, number, number?]) => new Date(...time).getTime()

test.each([
  ['today', at(2026, 4, 20, 8, 5), '08:05'],
  ['in seconds', at(2026, 4, 20, 8, 5) / 1000, '08:05'],
  ['yesterday', at(2026, 4, 19, 23, 50), '昨天 23:50'],
  ['this year', at(2026, 0, 1, 7, 0), '01-01 07:00'],
  ['long ago', at(2024, 11, 31, 7, 0), '2024-12-31 07:00'],
  ['no time', 'soon', ''],
  ['none at all', undefined, ''],
])('the oldest round says when it was: %s', (_case, createTime, label) =>
  expect(timeLabel({ createTime }, undefined)).toBe(label),
)

test('a date without a zone is one of UTC', () =>
  expect(timeLabel({ createTime: '2026-05-20 05:00:00' }, undefined)).toBe(
    timeLabel({ createTime: Date.UTC(2026, 4, 20, 5) }, undefined),
  ))

test.each([
  [at(2026, 4, 20, 8, 30, 59), ''],
  [at(2026, 4, 20, 8, 31), '08:31'],
])('a label follows a pause of more than half an hour', (createTime, label) =>
  expect(timeLabel({ createTime }, { createTime: at(2026, 4, 20, 8, 0) })).toBe(label),
)
