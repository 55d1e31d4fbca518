import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { MINUTE } from '../../core/time'
import { locale } from '../../native/locale'
import { network } from '../../native/network'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { localDayText } from '../../services/values/DateUtil'
import { InvitationVM, isOpen } from './InvitationVM'

test.each([
  ['there is room', {}, true],
  ['the user’s friends are all there', { personalLimit: 3 }, false],
  ['everybody’s are', { totalLimit: 9, usedCount: 9 }, false],
  ['it is over', { endsAt: 100 }, false],
  ['it hasn’t begun', { startsAt: 500 }, true],
])('friends bring something: %s', (_case, campaign, open) =>
  expect(isOpen({ progress: 3, campaign: { endsAt: 200, ...campaign } }, 100)).toBe(open),
)

test('an inviter whose answer was lost is there all the same', async () => {
  const centre = { people: [], earned: 0, inviter: undefined as object | undefined }
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params) => {
    if (path === '/api/invitation/center') return { code: 0, data: { ...centre } } as never
    centre.inviter = { inviteCode: params?.inviteCode }
    throw new NoAnswer()
  })
  const vm = new InvitationVM()
  await vm.load()
  expect(await vm.bindInviter('abc')).toBe(false)
  expect([centre.inviter, vm.bindingError]).toEqual([undefined, '请输入8位邀请码'])
  expect(await vm.bindInviter(' abcd1234 ')).toBe(true)
  await vi.waitFor(() => expect(vm.summary?.inviter).toEqual({ inviteCode: 'ABCD1234' }))
})

test('invited people who are listed stay when the next ones fail offline, and the phone is online again', async () => {
  const pages = [
    { people: [{ userId: 1 }], nextCursor: 1 },
    { people: [{ userId: 2 }], nextCursor: 2 },
  ]
  vi.spyOn(ApiClient, 'query').mockImplementation(async (_path, { beforeId = 0 } = {}) => {
    const data = pages[Number(beforeId)]
    if (!data) throw new NoAnswer()
    return { code: 0, data } as never
  })
  const watched = vi.spyOn(network, 'watch')
  const vm = new InvitationVM()
  onTestFinished(vm.start())
  for (const count of [1, 2, 2]) {
    await vi.waitFor(() => expect(vm.busy).toBe(false))
    expect(vm.summary?.people).toHaveLength(count)
    await vm.load(true)
  }
  for (const isConnected of [false, true]) watched.mock.lastCall![0]({ isConnected, type: 'wifi' })
  await vi.waitFor(() => expect(vm.busy).toBe(false))
  expect(vm.summary?.people).toHaveLength(2)
})

test('who retries after pulling down has failed gets the first page again, and no second one below it', async () => {
  const vm = new InvitationVM()
  const ask = vi.spyOn(ApiClient, 'query')
  const page = { code: 0, data: { people: [{ userId: 1 }], nextCursor: 1 } }
  ask.mockResolvedValueOnce(page).mockRejectedValueOnce(new NoAnswer()).mockResolvedValueOnce(page)
  await vm.load()
  await vm.load()
  await vm.retry()
  expect(vm.summary?.people).toHaveLength(1)
})

test.each([
  ['en-GB', '04/12/2026'],
  ['en-US', '12/4/2026'],
])('a phone that speaks %s writes 4 December as %s', (tag, day) => {
  vi.spyOn(locale, 'preferredLanguages').mockReturnValue([tag])
  expect(localDayText(new Date(2026, 11, 4).getTime())).toBe(day)
})

test('who returns from sharing the link sees whom it has brought; a longer list stays, with its new figures', async () => {
  const centre = { earned: 0, people: [{ displayId: 1 }], nextCursor: 1 }
  vi.spyOn(ApiClient, 'query').mockImplementation(
    async () => ({ code: 0, data: structuredClone(centre) }) as never,
  )
  vi.useFakeTimers({ toFake: ['Date'] })
  const vm = new InvitationVM()
  onTestFinished(vm.start())
  await vi.waitFor(() => expect(vm.summary?.people).toHaveLength(1))
  const join = async (earned: number, people: number) => {
    centre.earned = earned
    centre.people.unshift({ displayId: earned })
    appEvents.emit('APP_STATE_CHANGE', 'background')
    vi.setSystemTime(Date.now() + MINUTE)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await vi.waitFor(() => expect(vm.summary?.earned).toBe(earned))
    expect(vm.summary?.people).toHaveLength(people)
  }
  await join(10, 2)
  await vm.load(true)
  await join(20, 4)
})
