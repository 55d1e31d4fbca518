import { beforeEach, expect, test, vi } from 'vitest'
import { HOUR, MINUTE } from '../../core/time'
import { syncServerTime } from '../requests/serverNow'
import { InviteCodes } from './InviteCode'

const now = Date.UTC(2026, 0, 1)

beforeEach(() => {
  vi.useFakeTimers({ now })
  syncServerTime(new Date(now).toUTCString())
})

/** Signs a user in and makes the invitation centre answer with these fields. */
function user(centre: object) {
  const session = { token: 'one', isLogin: () => session.token !== '', authToken: () => session.token }
  const ask = vi.fn(async () => ({ code: 200, data: { inviteCode: 'ABCD1234', available: true, ...centre } }))
  const codes = new InviteCodes({ query: ask as never }, session)
  return { session, ask, codes, code: async () => (await codes.fetchActiveInviteCode())?.inviteCode }
}

test.each<[string, object, string | undefined]>([
  ['there is no campaign', {}, 'ABCD1234'],
  ['the campaign runs', { campaign: { startsAt: now, endsAt: now + 1 } }, 'ABCD1234'],
  ['it has not begun', { campaign: { startsAt: now + 1 } }, undefined],
  ['it is over', { campaign: { endsAt: now } }, undefined],
  ['the user has invited enough', { progress: 3, campaign: { personalLimit: 3 } }, undefined],
  ['all rewards are gone', { campaign: { totalLimit: 9, usedCount: 9 } }, undefined],
  ['nothing is known of the campaign', { campaign: {} }, undefined],
  ['the code is none', { inviteCode: 'abcd1234' }, undefined],
])('a code can be used when it can: %s', async (_case, centre, code) => {
  expect(await user(centre).code()).toBe(code)
})

test('a campaign begins and ends by the servers’ clock, whatever the phone’s says', async () => {
  syncServerTime(new Date(now - HOUR).toUTCString())
  expect(await user({ campaign: { endsAt: now } }).code()).toBe('ABCD1234')
  expect(await user({ campaign: { startsAt: now } }).code()).toBeUndefined()
})

test('a code is asked for once, until it may have changed', async () => {
  const { ask, code, codes } = user({ campaign: { endsAt: now + 2 * MINUTE } })
  await Promise.all([code(), code()])
  const invitation = await codes.fetchActiveInviteCode()
  expect(ask).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(2 * MINUTE)
  expect(codes.isValid(invitation)).toBe(false)
  await code()
  expect(ask).toHaveBeenCalledTimes(2)
})

test('a code never goes to the next user', async () => {
  const { session, code, codes } = user({})
  const late = code()
  session.token = 'two'
  expect(await late).toBeUndefined()
  const invitation = await codes.fetchActiveInviteCode()
  session.token = 'three'
  expect(codes.isValid(invitation)).toBe(false)
})
