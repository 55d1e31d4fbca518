import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SECOND } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { NoAnswer, Refusal } from './ApiResponse'
import { verifyOnFailure } from './verifyOnFailure'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => UserCenter.logout())

test.each([
  ['the server doesn’t say whether it was done', '1', () => Promise.reject(new NoAnswer())],
  ['another user has signed in, who never had it', '2', async () => true],
])('a deletion without a response has failed if %s', async (_case, userId, isGone) => {
  UserCenter.didLogin({ userId: '1' }, 'token')
  const request = Promise.withResolvers<void>()
  const failed = expect(verifyOnFailure(request.promise, isGone)).rejects.toThrow(NoAnswer)
  UserCenter.didLogin({ userId }, 'token')
  request.reject(new NoAnswer())
  await vi.advanceTimersByTimeAsync(5 * SECOND)
  await failed
})

test('a refusal is final for an account, whatever the account before it has tried', async () => {
  const link = (error: Error, isLinked: boolean) =>
    verifyOnFailure(Promise.reject(error), async () => isLinked, 'google')
  UserCenter.didLogin({ userId: '1' }, 'token')
  await expect(link(new NoAnswer(), false)).rejects.toThrow(NoAnswer)
  UserCenter.didLogin({ userId: '2' }, 'token')
  await expect(link(new Refusal({ code: 1 }), true)).rejects.toThrow(Refusal)
  UserCenter.didLogin({ userId: '1' }, 'token')
  expect(await link(new Refusal({ code: 1 }), true)).toBeUndefined()
})
