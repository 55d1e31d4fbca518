import { afterEach, beforeEach, expect, test } from 'vitest'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { HomeStory, roles } from '../testing/HomeStory'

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

test('who taps two roles on a dead line is back with the one they talked to', async () => {
  await story.talkingTo(1)
  const dead = Promise.withResolvers<void>()
  story.server.answers.activateForGuest = () => dead.promise
  await tap(2)
  await tap(3)
  dead.reject(new NoAnswer())
  await story.settle()
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
})

test('who gives up a chat that can’t begin without a network is back with the role before', async () => {
  await story.talkingTo(1)
  await story.drop()
  story.server.answers.activateForGuest = () => Promise.reject(new NoAnswer())
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: false })
  story.home.sharedAlert.onAlertCancel()
  await story.settle()
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
})

test('a chat that another screen has arranged isn’t activated again once the scene is there', async () => {
  await story.talkingTo(1)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: true })
  await story.show(2, { receipt: 'two' })
  await story.pass(3500)
  expect(story.server.asked('activateForGuest')).toEqual([])
  expect(story.home.roles.switching.target).toBe('')
})

test('a role that the server names twice isn’t asked for again at once: the first answer would be dropped', async () => {
  await story.talkingTo(1)
  await tap(2)
  await story.bind(2)
  const asked = story.server.heard('ready_new').length
  await story.bind(2)
  expect(story.server.heard('ready_new')).toHaveLength(asked)
})

test('the photo that a role offers is asked for, though the server has named her before her "RoleBind"', async () => {
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  await story.talkingTo(1)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: false })
  await story.ready(2)
  const before = story.server.asked('pending').length
  await story.bind(2)
  expect(story.server.asked('pending')).toHaveLength(before + 1)
})

/** Whether words may go out now. */
async function maySpeak() {
  let isConfirmed = false
  void story.home.roles.switching.untilConfirmed().then(() => (isConfirmed = true))
  await story.settle()
  return () => isConfirmed
}

test('words don’t wait for the next connection after a switch that failed', async () => {
  await story.talkingTo(1)
  await story.drop()
  story.server.answers.activateForGuest = () => Promise.reject(new NoAnswer())
  await tap(2)
  expect((await maySpeak())()).toBe(true)
})

test('who has read that a role has expired may speak once the server has named another', async () => {
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  await story.talkingTo(1)
  story.server.answers.bindRole = () => Promise.reject(new Refusal({ code: 2103, message: 'over' }))
  await tap(2)
  await story.show(3, { receipt: 'three' })
  story.home.sharedAlert.onAlertClose()
  const asked = story.server.heard('ready_new').length
  const isConfirmed = await maySpeak()
  expect([isConfirmed(), story.server.heard('ready_new').length]).toEqual([false, asked + 1])
  await story.ready(3)
  expect(isConfirmed()).toBe(true)
})

test.each([
  ['in the panel', () => tap(1)],
  ['on her page', () => story.emit('START_CHAT_WITH_ROLE', { roleId: 1, activated: false })],
])(
  'who turns to another role and back at once, %s, stays with the last one, though servers are behind',
  async (_where, turnBack) => {
    await story.talkingTo(1)
    await tap(2)
    await story.bind(2)
    story.server.answers.activateForGuest = () => new Promise(() => {})
    await turnBack()
    // Answers the question that followed the first "RoleBind", as before it.
    await story.ready(1)
    const isConfirmed = await maySpeak()
    expect(isConfirmed()).toBe(false)
    await story.bind(1)
    expect(isConfirmed()).toBe(true)
    // Answers the question that followed the second, as before that.
    await story.ready(2)
    expect(story.screen.role).toBe(1)
  },
)

test('who turns back at once stays there, though an older answer comes before the "RoleBind" of the first tap', async () => {
  await story.talkingTo(1)
  story.home.socket.sendReadyNew()
  await tap(2)
  await tap(1)
  await story.ready(1)
  await story.bind(2)
  expect(story.screen.role).toBe(1)
})

test('of two roles that are tapped right after a reconnect the second is there as soon as the server names her', async () => {
  await story.talkingTo(1)
  await story.drop()
  await story.reconnect()
  await tap(2)
  await tap(3)
  await story.ready(3)
  await story.show(3, { receipt: 'three' })
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 3, isCovered: false })
})

test.each([
  [
    'with whom somebody begins to talk',
    async () => {
      await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: false })
      await story.ready(2)
    },
  ],
  ['whom another phone has chosen', () => {}],
])('a role %s stays, though a server names the one before once more', async (_who, choose) => {
  await story.talkingTo(1)
  await choose()
  await story.show(2, { receipt: 'two' })
  await story.pass(500)
  await story.bind(2)
  await story.ready(1)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2 })
})

test('who begins to talk with a role meets her, though the only server that names her is behind at first', async () => {
  await story.talkingTo(1)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: false })
  await story.ready(1)
  const asked = story.server.heard('ready_new').length
  await story.pass(3000)
  expect(story.server.heard('ready_new')).toHaveLength(asked + 1)
})

test('who is refused a role stays with the one that the server names, though the scene of another still comes', async () => {
  await story.talkingTo(1)
  story.server.answers.activateForGuest = () => Promise.reject(new Refusal({ code: 2999, message: 'no' }))
  await tap(3)
  await story.ready(2)
  await story.show(1, { receipt: 'old' })
  expect(story.screen.role).toBe(2)
})

test('who begins to talk with a role gets no other one, though the list beside her name lacks her', async () => {
  await story.talkingTo(1)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 4, activated: false })
  await story.ready(4)
  await story.pass(500)
  expect(story.server.asked('activateForGuest')).toMatchObject([{ activateRoleId: 4 }])
})

test('who has just bought a role again doesn’t read that she has expired, though the list still says so', async () => {
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  const [one, two] = roles(1, 2)
  story.server.roles = [one!, { ...two!, roleStatus: 2 }]
  await story.open()
  await story.ready(2, { pushes: false })
  await story.emit('ROLE_UNLOCK_SUCCESS', { roleId: 2 })
  await story.bind(2)
  expect(story.home.sharedAlert.isShown).toBe(false)
})

test('a server that sends the role before is asked for the new one half a second later, though her list still loads', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  story.server.answers.indexForGuest = () => new Promise(() => {})
  await story.bind(2)
  await story.ready(2, { pushes: false })
  for (let late = 0; late < 2; late++) {
    await story.show(1)
    const asked = story.server.heard('storyboard').length
    await story.pass(500)
    await story.ready(2, { pushes: false })
    expect(story.server.heard('storyboard')).toHaveLength(asked + 1)
  }
})

test.each([true, false])(
  'a role is there soon, though the server has her scene only when it sends "RoleBind"; pushes: %s',
  async pushes => {
    await story.open()
    await story.ready(1, { pushes })
    await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: false })
    await story.ready(2, { pushes })
    const questions = () => story.server.heard('ready_new').length + story.server.heard('storyboard').length
    const asked = questions()
    await story.bind(2)
    await story.pass(500)
    expect(questions()).toBeGreaterThan(asked)
  },
)
