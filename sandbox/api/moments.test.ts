import { BufferSource, Input, MP4 } from 'mediabunny'
import { expect, test, vi } from 'vitest'
import { MINUTE } from '../../src/core/time'
import { reuseSignedUrls } from '../../src/services/values/signedUrls'
import { giveCommonPast } from '../Past'
import { Sandbox } from '../Sandbox'
import { Phone } from '../testing/Phone'
import { portrait } from '../testing/portrait'
import { Viewpoint } from '../Viewpoint'
import { world } from '../world/world'

const ROLE = 1001

async function follow(language = 'en-US') {
  const sandbox = new Sandbox({ world, pace: 0 })
  const person = sandbox.welcome({ isGuest: false, diamonds: 100 })
  const phone = new Phone(sandbox, { language })
  phone.token = sandbox.records.startSession(person)
  const ask = async (path: string, params: object = {}, options = {}) =>
    (await phone.ask(path, { roleId: ROLE, deviceSn: 'VAPP1', ...params }, options)).data
  const feed = async (lastId?: number) =>
    (await ask('/api/userRoleSchedule/timelineV2', { lastId, pageSize: 10 })).momentList
  return { sandbox, person, ask, feed }
}

test('a feed is read to its end, and what was seen no longer counts as new', async () => {
  const { ask, feed } = await follow()
  const first = await feed()
  const rest = await feed(first.at(-1).id)
  expect([first.length, rest.length, await feed(rest.at(-1).id)]).toEqual([10, 2, []])
  const unread = async (lastId: number) =>
    (await ask('/api/userRoleSchedule/timelineUnreadCount', { lastId })).unreadCount
  expect([await unread(0), await unread(first[3].id), await unread(first[0].id)]).toEqual([12, 3, 0])
})

test('pictures are paid for, made, and paid back when they come to nothing', async () => {
  const { sandbox, person, ask, feed } = await follow()
  const [post] = await feed()
  const order = { libraryId: post.libraryId, targetType: 2 }
  await ask('/api/userRoleSchedule/upgradeSchedule', order)
  expect(person.diamonds).toBe(90)
  const [made] = await feed()
  expect([made.currentLevel, made.items.length]).toEqual([2, 1])

  sandbox.moments.failsNext = true
  await ask('/api/userRoleSchedule/redoMoment', { libraryId: made.libraryId, currentLevel: 2 })
  const { redoResults } = await ask('/api/badge/role/querySelfieGenerateStatus')
  expect(redoResults).toMatchObject([{ libraryId: made.libraryId, success: false }])
  const { items } = reuseSignedUrls((await feed())[0], made)
  expect([person.diamonds, items]).toEqual([90, made.items])
})

test('packs pay for pictures and films before diamonds do', async () => {
  const { sandbox, person, ask, feed } = await follow()
  const packs = Object.assign(sandbox.moments.packs(person), { pictures: 1, seconds: 5 })
  for (const targetType of [2, 3]) {
    const [{ libraryId, upgradeCostDiamond }] = await feed()
    expect(upgradeCostDiamond).toBe(0)
    await ask('/api/userRoleSchedule/upgradeSchedule', { libraryId, targetType })
  }
  expect([packs.pictures, packs.seconds, person.diamonds]).toEqual([0, 0, 100])
})

test('a role that lives by itself posts without a talk, and after each talk anyway', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { person, ask, feed } = await follow()
  const newest = async () => (await feed())[0].id
  const first = await newest()
  giveCommonPast(person, world.roles[0]!, new Viewpoint(''), 1)
  person.rounds[0]!.at = Date.now()
  vi.setSystemTime(Date.now() + 2 * MINUTE)
  const afterTalk = await newest()
  expect(afterTalk).toBeGreaterThan(first)
  vi.setSystemTime(Date.now() + 400 * MINUTE)
  expect(await newest()).toBe(afterTalk)

  await ask('/api/badge/prop/buy', { propId: 67, price: 30 }, { sealed: true })
  await ask('/api/user/toggleStoryCard', { enable: 1 })
  expect(await newest()).toBeGreaterThan(afterTalk)
})

test('a neighbour tells something after a talk, too, and shows their face with it', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { person, ask } = await follow()
  const role = world.neighbours![0]!
  const posts = async () =>
    (await ask('/api/userRoleSchedule/timelineV2', { roleId: role.id, pageSize: 10 })).momentList
  expect(await posts()).toEqual([])
  await ask('/api/userRoleSchedule/updateScheduleConfig', { roleId: role.id, type: 3 })
  giveCommonPast(person, role, new Viewpoint(''), 1)
  person.rounds[0]!.at = Date.now()
  vi.setSystemTime(Date.now() + 2 * MINUTE)
  expect(await posts()).toMatchObject([
    {
      type: 1,
      currentLevel: 2,
      moments: expect.stringContaining('pears'),
      items: [{ url: expect.stringContaining('portrait') }],
    },
  ])
})

test.each([
  ['zh-TW', '今晚燈上結了第一層霜，每一盞我都擦了兩遍。'],
  ['ko-KR', '오늘 밤 등불에 첫서리가 내렸어. 하나하나 두 번씩 닦았지.'],
])('moments are told in %s', async (language, text) => {
  const { feed } = await follow(language)
  expect((await feed())[0].moments).toBe(text)
})

test.each(world.roles)('every picture and film is there that $folder tells of', async role => {
  const { sandbox, person, ask } = await follow()
  // Enough rounds for the timeline to start with dramas.
  giveCommonPast(person, role, new Viewpoint(''), 60)
  const { posts } = sandbox.moments.posting(person, role)
  for (let more = 0; more < 2; more++) sandbox.moments.post(person, role)
  const missing: string[] = []
  for (const level of [2, 3] as const) {
    for (const post of posts) post.level = level
    const { momentList } = await ask('/api/userRoleSchedule/timelineV2', { roleId: role.id, pageSize: 50 })
    expect(momentList.length).toBe(16)
    for (const address of momentList.flatMap(({ items }: { items: object[] }) =>
      items.flatMap(Object.values),
    ))
      if (address && !(await sandbox.fetch(address)).ok) missing.push(address)
  }
  expect(missing).toEqual([])
})

test.each([
  ['seen', { photoId: 7, aspectRatio: 1 }],
  ['not seen', { aspectRatio: 2 }],
])('a drama of two minutes lasts two, with its owner %s', async (_case, params) => {
  const { sandbox, person, ask, feed } = await follow()
  giveCommonPast(person, world.roles[0]!, new Viewpoint(''), 120)
  person.diamonds = 120
  person.photos = [{ id: 7, key: 'me.png' }]
  sandbox.storage.write('me.png', portrait())
  await ask('/api/badge/role/shortDrama/apply', { durationMin: 2, costDiamond: 120, ...params })
  for (const order of person.orders) order.until = Date.now()
  const [drama] = await feed()
  expect([drama.durationMin, person.diamonds]).toEqual([2, 0])
  const { videoUrl } = drama.items[0]
  expect(videoUrl.includes('me.png')).toBe('photoId' in params)
  const film = await (await sandbox.fetch(videoUrl)).arrayBuffer()
  const seconds = await new Input({ source: new BufferSource(film), formats: [MP4] }).computeDuration()
  expect(seconds).toBeCloseTo(120, 0)
})

test.each([world.roles[0]!, world.neighbours![0]!])(
  'pictures that were ordered show $folder, and whoever is on them too',
  async ({ id: roleId }) => {
    const { sandbox, person, ask } = await follow()
    person.photos = [{ id: 7, key: 'me.jpg' }]
    sandbox.storage.write('me.jpg', sandbox.cast.files.read('pictures/town.jpg')!)
    person.unlocked.push(roleId)
    const order = async (params: object) => {
      await ask('/api/badge/role/selfie', { roleId, ...params })
      for (const waiting of person.orders) waiting.until = Date.now()
      const { momentList } = await ask('/api/userRoleSchedule/timelineV2', { roleId, pageSize: 1 })
      return momentList[0]
    }
    const alone = await order({})
    const together = await order({ photoId: 7, generateType: 2 })
    for (const { items } of [alone, together])
      for (const address of [items[0].url, items[0].videoUrl])
        expect([address, (await sandbox.fetch(address)).status]).toEqual([address, 200])
    expect(person.diamonds).toBe(75)
  },
)
