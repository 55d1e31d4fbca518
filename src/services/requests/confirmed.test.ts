import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SECOND } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { NoAnswer } from './ApiResponse'
import { confirmed } from './confirmed'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  UserCenter.logout()
  vi.useRealTimers()
})

test.each([
  ['the server doesn’t say whether it was done', '1', () => new Promise<never>(() => {})],
  ['another user has signed in, who never had it', '2', async () => true],
])('a deletion without a response has failed if %s', async (_case, userId, isGone) => {
  UserCenter.didLogin({ userId: '1' }, 'token')
  const request = Promise.withResolvers<void>()
  const failed = expect(confirmed(request.promise, isGone)).rejects.toThrow(NoAnswer)
  UserCenter.didLogin({ userId }, 'token')
  request.reject(new NoAnswer())
  await vi.advanceTimersByTimeAsync(5 * SECOND)
  await failed
})
