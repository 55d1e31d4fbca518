import { afterEach, beforeEach, expect, test } from 'vitest'
import { UserCenter } from '../../../services/account/UserCenter'
import { HomeStory } from '../testing/HomeStory'

let story: HomeStory
beforeEach(() => {
  story = new HomeStory()
})
afterEach(() => story.end())

const tap = async (roleId: number) => {
  void story.home.roles.switching.onRoleSelected({ roleId })
  await story.settle()
}

test('a home that was told the role before asks again when it gets the active role’s scene', async () => {
  await story.open()
  await story.ready(2, { pushes: false })
  await story.show(1)
  await story.pass(3000)
  expect(story.server.heard('ready_new')).toHaveLength(2)
  await story.ready(1, { pushes: false })
  await story.show(1)
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
})

test('a scene of another role hides no newer word about her', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  await story.show(2)
  await story.ready(2, { pushes: false })
  expect(story.screen.role).toBe(2)
})

test('servers that never agree on the role are asked once a minute', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  for (let scene = 0; scene < 10; scene++) {
    await story.show(2)
    await story.pass(5000)
  }
  expect(story.server.heard('ready_new')).toHaveLength(2)
})

test('who has just bought a role doesn’t read that there is none, though the list beside her scene lacks her', async () => {
  await story.talkingTo(1)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 4, activated: true })
  await story.show(4, { receipt: 'four' })
  expect(story.screen).toMatchObject({ status: 'switching', role: 4 })
})

test('a tap counts, though the list that is still loading lacks the role before', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  const list = Promise.withResolvers<unknown>()
  story.server.answers.indexForGuest = () => list.promise
  await story.bind(9)
  await story.pass(3000)
  await tap(2)
  list.resolve({ roleList: story.server.roles })
  await story.settle()
  expect(story.server.asked('activateForGuest')).toMatchObject([{ activateRoleId: 2 }])
})

test('a tap counts, though the phone is bound to its new user only then', async () => {
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  await story.open()
  await tap(2)
  await story.say({ type: 'iot', commands: [{ method: 'Bind' }] })
  expect(story.server.asked('activate')).toMatchObject([{ activateRoleId: 2 }])
})
