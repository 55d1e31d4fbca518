import { beforeEach, expect, test, vi } from 'vitest'
import { ApiClient } from '../requests/ApiClient'
import { NoAnswer } from '../requests/ApiResponse'
import { RoleVideoTier } from './RoleVideoTier'
import { parseVideoSecondsOptions, tierPrice } from './videoSeconds'

beforeEach(() => void vi.useFakeTimers())

test.each<[price: unknown, seconds: number, costs: number | null]>([
  [100, 15, 300],
  ['40', 10, 80],
  [33.3, 10, 66.6],
  [100, 7, 100],
  [0, 30, 0],
  [-1, 5, null],
  ['', 5, null],
  ['soon', 5, null],
  [null, 5, null],
])('a film whose shortest form costs %s costs for %d seconds %s', (price, seconds, costs) =>
  expect(tierPrice(price, seconds)).toEqual(costs),
)

test('lengths on offer are those that can be chosen, the shortest first', () => {
  const offer = [{ seconds: 30, diamondCost: 60 }, { seconds: 7 }, null, { seconds: 5 }]
  expect(parseVideoSecondsOptions(offer)).toEqual([
    { seconds: 5, diamondCost: null },
    { seconds: 30, diamondCost: 60 },
  ])
  expect(parseVideoSecondsOptions('soon')).toEqual([])
})

test('a length that can’t be saved goes back to the last one that was, and no film may be ordered', async () => {
  const config = { id: 7, type: 2, videoSeconds: 10 }
  const post = vi
    .spyOn(ApiClient, 'query')
    .mockImplementation(async () => ({ code: 0, data: config as never }))
  const tier = new RoleVideoTier()
  await tier.load(1001)
  expect(tier).toMatchObject({ roleId: '1001', seconds: 10, ready: true })

  // Changed on another phone.
  config.type = 3
  tier.select(20)
  expect(await tier.flush()).toBe(true)
  expect(post).toHaveBeenLastCalledWith('/api/userRoleSchedule/updateScheduleConfig', {
    id: 7,
    type: 3,
    roleId: '1001',
    videoSeconds: 20,
  })

  post.mockRejectedValueOnce(new NoAnswer({ code: 500 }))
  tier.select(30)
  // The sheet opens again while the choice is still being saved.
  await tier.load(1001)
  expect(tier.seconds).toBe(30)
  expect(await tier.flush()).toBe(false)
  expect(tier.seconds).toBe(20)

  // Saved after all: the server charges this length from now on.
  config.videoSeconds = 30
  expect([await tier.flush(), tier.seconds]).toEqual([true, 30])
  tier.dispose()
})

test('a sheet that opens again shows the known length at once, and a choice outlives the late answer', async () => {
  let config: object = { id: 7, type: 2, videoSeconds: 30 }
  vi.spyOn(ApiClient, 'query').mockImplementation(async () => ({ code: 0, data: config as never }))
  const tier = new RoleVideoTier()
  await tier.load(1001)
  const again = tier.load(1001)
  expect(tier).toMatchObject({ seconds: 30, ready: true })
  tier.select(10)
  await again
  expect(tier.seconds).toBe(10)
  expect(await tier.flush()).toBe(true)

  // The server has no length any more: it takes the fixed price.
  config = {}
  await tier.load(1001)
  expect(tier.ready).toBe(false)
  tier.dispose()
})
