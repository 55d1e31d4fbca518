import { expect, onTestFinished, test, vi } from 'vitest'
import { HOUR } from '../core/time'
import { mayBeStale, noteChange, RecentWrite } from './RecentWrite'

test('once the phone’s clock is set back, a write from before it makes no answer stale', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const write = new RecentWrite()
  onTestFinished(write.end)
  const isStale = () => [mayBeStale(), write.rejectsAsStale(() => true)]
  noteChange()
  write.confirm()
  expect(isStale()).toEqual([true, true])
  vi.setSystemTime(Date.now() - HOUR)
  expect(isStale()).toEqual([false, false])
})
