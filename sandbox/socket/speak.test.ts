import { beforeEach, expect, test, vi } from 'vitest'
import { Scope } from '../../src/core/Scope'
import { speak } from './speak'

beforeEach(() => void vi.useFakeTimers())

test.each([1, 0.1])('at a pace of %d a long voice takes that much of its time', async pace => {
  const packets = Array.from({ length: 100 }, () => new Uint8Array(1))
  const start = Date.now()
  const ended = speak(
    { sendFrame() {}, sendAudio() {}, pace, pause: new Scope().pause },
    {
      sentences: [{ text: '…', packets }],
    },
  )
  await vi.runAllTimersAsync()
  await ended
  expect((Date.now() - start) / pace).toBeGreaterThan(5500)
  expect((Date.now() - start) / pace).toBeLessThan(6100)
})
