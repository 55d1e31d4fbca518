import { expect, test, vi } from 'vitest'
import { HOUR, MINUTE } from '../../core/time'
import { storage } from '../../native/files/storage'

vi.doMock('../../native/files/storage', () => ({ storage }))

test('a phone whose clock is wrong knows the servers’ time before their first answer', async () => {
  const run = await import('./serverNow')
  run.syncServerTime(new Date(Date.now() - HOUR).toUTCString())
  vi.resetModules()
  const next = await import('./serverNow')
  await next.recallServerTime()
  expect(Math.abs(next.serverNow() - (Date.now() - HOUR))).toBeLessThan(MINUTE)
})
