import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MarketConfig } from '../../../config/MarketConfig'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { HomeStory } from '../testing/HomeStory'
import { Covers } from './Covers'

vi.mock('../../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig } }
})

let story: HomeStory
let covers: Covers
let end: () => void
beforeEach(() => {
  story = new HomeStory()
})
afterEach(async () => {
  end()
  Object.assign(MarketConfig, { isGlobal: true })
  await story.end()
})

const follow = () => {
  covers = new Covers({ model: story.home.model, chat: story.home } as never)
  end = covers.start()
}
const tap = async (roleId: number) => {
  covers.onRoleSelected(story.home.model.roleList.find(role => role.roleId === roleId)!)
  await story.settle()
}

test('the first start is covered until the role is there', async () => {
  await story.open()
  follow()
  await story.ready(1)
  expect(covers).toMatchObject({ isColdStartDrawn: true, coldStart: 'shown' })
  await story.show(1, { receipt: 'one' })
  await story.pass(SECOND)
  expect(covers).toMatchObject({ isColdStartDrawn: true, coldStart: 'fading' })
  covers.coldStartGone()
  expect(covers.isColdStartDrawn).toBe(false)
})

test('a role who comes without a first scene of her own is uncovered, too', async () => {
  await story.open()
  follow()
  await story.bind(1)
  await story.show(1)
  expect(covers.coldStart).toBe('fading')
})

test.each([
  ['once its background has loaded', () => covers.backgroundLoaded()],
  ['after half a second at most', () => story.pass(SECOND / 2)],
])('a start with a stored scene is uncovered %s', async (_case, wait) => {
  await story.talkingTo(1, { receipt: 'one' })
  await story.close()
  await story.open()
  follow()
  await story.ready(1)
  await story.confirm(1, 'one')
  expect(covers.isColdStartDrawn).toBe(true)
  await wait()
  expect(covers.isColdStartDrawn).toBe(false)
})

test.each([
  ['in China the cover gives way after half a minute', false],
  ['elsewhere the connection itself gives up', true],
])('a scene that never comes: %s', async (_case, isGlobal) => {
  Object.assign(MarketConfig, { isGlobal })
  await story.open()
  follow()
  await story.ready(1)
  await story.pass(29 * SECOND)
  expect(covers.isColdStartDrawn).toBe(true)
  await story.pass(2 * SECOND)
  expect(covers.isColdStartDrawn).toBe(isGlobal)
})

test('a new role is covered until its scene comes; before that no tap leads to a third one', async () => {
  await story.talkingTo(1)
  follow()
  await tap(2)
  expect(covers.roleSwitch).toBe('shown')
  await tap(3)
  expect(story.screen.role).toBe(2)
  await story.bind(2)
  await story.ready(2)
  await story.show(2, { receipt: 'two' })
  await story.pass(SECOND)
  expect(covers).toMatchObject({ roleSwitch: 'fading', isColdStartDrawn: false })
  await tap(3)
  expect(story.screen.role).toBe(3)
})

test('the last background stays behind the cover of a role whose picture isn’t known yet', async () => {
  await story.talkingTo(1)
  follow()
  const { backgroundImage } = story.home.model
  await story.bind(2)
  expect(story.home.model.backgroundImage).toBe('')
  expect(covers.lastBackground).toBe(backgroundImage)
})

test('the cover shows no background whose file was deleted with its user’s data', async () => {
  await story.talkingTo(1)
  follow()
  expect(covers.lastBackground).not.toBe('')
  UserCenter.logout()
  expect(covers.lastBackground).toBe('')
})

test('the cover goes also when the server stops pushing scenes while the phone looks for a stored one', async () => {
  await story.talkingTo(1)
  follow()
  const tapped = tap(2)
  story.server.ready(2, { pushes: false })
  await tapped
  await story.show(2)
  await story.pass(SECOND)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2 })
  expect(covers.roleSwitch).toBe('fading')
})

test('a role whose scene is on the phone is only veiled for a moment, and the way back is open at once', async () => {
  await story.talkingTo(1)
  await story.show(2, { receipt: 'two' })
  await story.pass(SECOND)
  follow()
  await tap(1)
  expect(covers.roleSwitch).toBe('fading')
  await tap(2)
  expect(story.screen.role).toBe(2)
  expect(covers.roleSwitch).toBe('fading')
})
