import { observable, runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HOUR } from '../../../core/time'
import { storage } from '../../../native/files/storage'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { HomeStory, roles } from '../testing/HomeStory'

const ACTIVATE = 'activateForGuest'
const LIST = 'indexForGuest'
const EXPIRED = 2103

let story: HomeStory
beforeEach(() => {
  story = new HomeStory()
})
afterEach(() => story.end())

const refuse = (code: number) => () => {
  throw new Refusal({ code, message: 'refused' })
}
const tap = async (roleId: number) => {
  const role = story.home.model.roleList.find(one => one.roleId === roleId)!
  void story.home.roles.switching.onRoleSelected(role)
  await story.settle()
}
const tapAnd = (answer: () => unknown) => {
  story.server.answers[ACTIVATE] = answer
  return tap(2)
}
const activated = () => story.server.asked(ACTIVATE).map(({ activateRoleId }) => activateRoleId)

/** Both roles have a stored scene. */
async function knowsTwo(first = {}) {
  await story.talkingTo(1, first)
  await story.show(2, { receipt: 'two', background: 'rain', clip: 'wet' })
  await story.pass(1000)
}

test('the roles of a guest whom the server doesn’t know yet are waited for: one may have expired', async () => {
  const { authDeviceLoginEncrypt: auth } = story.server.answers
  story.server.roles = [{ ...roles(1)[0]!, roleStatus: 2 }]
  story.server.answers.authDeviceLoginEncrypt = params => ({ ...(auth?.(params) as object), userId: null })
  await story.open()
  await story.ready(1, { pushes: false })
  await story.show(1)
  await story.pass(1000)
  expect(story.screen.status).not.toBe('chatting')
  story.server.answers.authDeviceLoginEncrypt = auth!
  await story.home.device.updateVirtualDevice()
  await story.pass(2000)
  await story.ready(1, { pushes: false })
  expect(story.screen).toMatchObject({ status: 'roleExpired', role: 1 })
})

test('no role is chosen while another page covers the home: a new customer may be choosing there', async () => {
  const isVisible = observable.box(false)
  await story.open()
  Object.assign(story.home, { isHomeVisible: () => isVisible.get() })
  await story.ready(undefined)
  await story.pass(10_000)
  expect(activated()).toEqual([])
  runInAction(() => isVisible.set(true))
  await story.settle()
  expect(activated()).toEqual([1])
})

// The user's own switch

test('a role whose scene is on the phone is there at once, and the server’s word changes nothing on screen', async () => {
  await knowsTwo()
  await tap(1)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky', clip: 'calm' })
  expect(activated()).toEqual([1])
  await story.bind(1)
  expect(story.server.heard('ready_new').at(-1)).toMatchObject({ sceneReceipt: 'scene of 1' })
  await story.ready(1)
  await story.confirm(1, 'scene of 1')
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky', clip: 'calm' })
})

test('the next evening each role whose scene is on the phone gets new addresses for her clips', async () => {
  await knowsTwo({ smile: 'smile' })
  await story.close()
  vi.setSystemTime(Date.now() + 2 * HOUR)
  await story.open()
  const last = () => story.server.heard('ready_new').at(-1)
  await story.ready(2)
  await story.confirm(2, 'two')
  expect(last()).toMatchObject({ sceneReceipt: null })
  await story.ready(2)
  await story.show(2, { receipt: 'two', background: 'rain', clip: 'wet' })
  await tap(1)
  // A clip that isn't on the phone is wanted before the server has answered.
  await story.home.clips.pushEmoji('happy')
  await story.bind(1)
  await story.ready(1)
  await story.confirm(1, 'scene of 1')
  expect(last()).toMatchObject({ sceneReceipt: null })
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky', clip: 'calm' })
})

test('a tap on a role counts, though the background of its stored scene is damaged', async () => {
  await knowsTwo()
  await tap(1)
  story.home.scene.shown.backgroundFailed()
  await story.settle()
  // The server has not changed the role yet.
  await story.ready(2)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
  await story.bind(1)
  expect(story.server.heard('ready_new').at(-1)).toMatchObject({ sceneReceipt: null })
  await story.ready(1)
  await story.show(1, { receipt: 'new', background: 'rain' })
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'rain' })
})

test('a role wears her new outfit, though one file of its scene can’t be loaded', async () => {
  await knowsTwo()
  await tap(1)
  await story.bind(1)
  await story.ready(1)
  story.missing.add('snow')
  const scene = { background: 'snow', clip: 'coat' }
  await story.show(1, { ...scene, receipt: 'new' })
  expect(story.screen).toMatchObject({ role: 1, background: 'sky', clip: 'calm' })
  await story.ready(1, { pushes: false })
  await story.show(1, scene)
  story.view.finishClip()
  await story.settle()
  story.view.finishClip()
  expect(story.screen).toMatchObject({ role: 1, background: 'snow', clip: 'coat' })
})

test('who taps a role and leaves the home at once comes back to that role’s clip', async () => {
  await knowsTwo()
  const { home } = story
  const tapped = tap(1)
  Object.assign(home, { isHomeVisible: () => false })
  home.clips.setVideoPaused(true)
  await tapped
  await story.pass(1000)
  Object.assign(home, { isHomeVisible: () => true })
  home.clips.setVideoPaused(false)
  home.scene.resumeHomeScene()
  await story.settle()
  expect(story.screen).toMatchObject({ role: 1, background: 'sky', clip: 'calm' })
})

test('a new role is covered until its scene comes; word about others is not heard meanwhile', async () => {
  await story.talkingTo(1)
  await tap(3)
  expect(story.screen).toMatchObject({ status: 'switching', role: 3, background: '' })
  await story.bind(2)
  await story.show(1, { receipt: 'late' })
  await story.ready(1)
  expect(story.screen).toMatchObject({ status: 'switching', role: 3 })
  await story.bind(3)
  await story.ready(3)
  await story.show(3, { receipt: 'three', background: 'rain' })
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 3, background: 'rain' })
})

test('the role that is left stops speaking; the new one may', async () => {
  await story.talkingTo(1)
  const playing = vi.spyOn(story.home.voice, 'isRemoteAudioPlaying').mockResolvedValue(true)
  await story.say({ type: 'tts', state: 'start', chainId: 'a' })
  await story.say({ type: 'tts', state: 'sentence_start', text: 'As I was saying', audioTextType: 'text' })
  await tap(2)
  playing.mockResolvedValue(false)
  expect(story.server.heard('abort')).toHaveLength(1)
  expect(story.home.round.messageText).toBe('')
  await story.bind(2)
  expect(story.server.heard('abort')).toHaveLength(1)
})

test('a chat server that is behind neither brings the role before back nor breaks off the new one', async () => {
  await story.talkingTo(1)
  await tap(2)
  await story.bind(2)
  await story.ready(1)
  await story.show(2, { receipt: 'two' })
  await story.pass(1000)
  await story.say({ type: 'tts', state: 'start', chainId: 'a' })
  await story.say({ type: 'tts', state: 'sentence_start', text: 'Hello', audioTextType: 'text' })
  await story.bind(2)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2 })
  expect(story.home.round.messageText).toBe('Hello')
  await story.pass(2000)
  await story.ready(1)
  expect(story.screen.role).toBe(1)
})

test('who turns to a third role at once meets her, though "RoleBind" has just named the second', async () => {
  await story.talkingTo(1)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated: true })
  await story.bind(2)
  await story.emit('START_CHAT_WITH_ROLE', { roleId: 3, activated: true })
  await story.ready(3)
  await story.show(3, { receipt: 'three' })
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 3 })
})

test.each([
  ['pushes scenes', true],
  ['is asked for scenes', false],
])(
  'a role that was just bought stays, though the list of a server that %s lacks it',
  async (_case, pushes) => {
    await story.open()
    await story.ready(1, { pushes })
    await story.show(1, { receipt: pushes ? 'one' : undefined })
    await story.pass(1000)
    await story.emit('START_CHAT_WITH_ROLE', { roleId: 4, characterName: 'Vela', activated: true })
    await story.bind(4)
    if (pushes) await story.ready(4)
    story.server.roles = roles(1, 2, 3, 4)
    await story.pass(3000)
    await story.ready(4, { pushes })
    await story.show(4, { receipt: pushes ? 'four' : undefined })
    await story.pass(1000)
    expect(story.screen).toMatchObject({ status: 'chatting', role: 4 })
    expect(activated()).toEqual([])
  },
)

test('a second tap overtakes the first', async () => {
  await story.talkingTo(1)
  const first = Promise.withResolvers<void>()
  story.server.answers[ACTIVATE] = ({ activateRoleId }) => activateRoleId === 2 && first.promise
  await tap(2)
  await tap(3)
  first.reject(new Error('late'))
  await story.settle()
  await story.bind(2)
  expect(story.screen).toMatchObject({ status: 'switching', role: 3 })
})

test('a connection that is lost during a switch changes nothing about it', async () => {
  await knowsTwo()
  void story.home.roles.switching.onRoleSelected(story.home.model.roleList[0]!)
  await story.drop()
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky' })
  await story.reconnect()
  await story.ready(1)
  await story.confirm(1, 'scene of 1')
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky' })
})

test.each([
  ['is refused', () => tapAnd(refuse(500))],
  [
    'fails while the connection is away',
    async () => {
      const late = Promise.withResolvers<void>()
      await tapAnd(() => late.promise)
      await story.drop()
      late.reject(new Error('offline'))
      await story.reconnect()
    },
  ],
  [
    'comes to nothing',
    async () => {
      await tapAnd(() => undefined)
      await story.pass(20_000)
    },
  ],
])('after a switch that %s the home hears the role that is really active', async (_case, happens) => {
  await story.talkingTo(1)
  await happens()
  await story.ready(1)
  await story.show(1, { receipt: 'again' })
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky' })
  expect(story.home.model.roleList[0]).toMatchObject({ roleId: 1 })
})

test('without a network the role before is there again, and stays when it comes back', async () => {
  await knowsTwo()
  await story.drop()
  story.server.answers[ACTIVATE] = () => {
    throw new NoAnswer()
  }
  await tap(3)
  const before = { status: 'chatting', role: 2, background: 'rain', clip: 'wet' }
  expect(story.screen).toMatchObject(before)
  await story.reconnect()
  await story.ready(2)
  await story.confirm(2, 'two')
  expect(story.screen).toMatchObject(before)
})

test.each([
  ['still loads', 0],
  ['is on screen', 1000],
])('word on the role may come when its scene %s', async (_case, later) => {
  await story.talkingTo(1)
  await tap(2)
  const scene = { receipt: 'two', background: 'rain', clip: 'wet' }
  await story.show(2, scene)
  await story.pass(later)
  await story.bind(2)
  await story.ready(2)
  await story.show(2, scene)
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2, background: 'rain', clip: 'wet' })
})

test('there and back again at once: the first role is there as before', async () => {
  await knowsTwo()
  await tap(1)
  await tap(2)
  await story.bind(1)
  await story.bind(2)
  await story.ready(2)
  await story.confirm(2, 'two')
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2, background: 'rain', clip: 'wet' })
})

test('where the phone asks for scenes, a role is covered until its own is there; then the server may change it', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  await story.show(1)
  await story.pass(1000)
  const rain = Promise.withResolvers<void>()
  story.slow.set('rain', rain)
  await tap(2)
  await story.bind(2)
  await story.show(2, { background: 'rain', clip: 'wet' })
  expect(story.screen).toMatchObject({ status: 'switching', background: '' })
  rain.resolve()
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2, background: 'rain', clip: 'wet' })
  await tap(1)
  await story.bind(1)
  await story.show(1)
  await story.bind(3)
  expect(story.screen.role).toBe(3)
})

test.each<{ name: string; happens(): Promise<void>; role: number }>([
  { name: 'a badge chooses another role', happens: () => story.bind(2), role: 2 },
  {
    name: 'the connection is lost',
    async happens() {
      await story.drop()
      await story.reconnect()
      await story.ready(1, { pushes: false })
    },
    role: 1,
  },
  {
    name: 'the user wants a role that can’t come, and the list fails again',
    async happens() {
      story.server.answers[LIST] = refuse(500)
      await story.drop()
      await story.reconnect()
      await story.ready(1, { pushes: false })
      await story.pass(1000)
      story.server.answers[ACTIVATE] = refuse(500)
      await story.home.roles.switching.onRoleSelected({ roleId: 2 })
      await story.ready(1, { pushes: false })
      story.server.answers[LIST] = () => ({ roleList: story.server.roles })
      await story.pass(2000)
      await story.ready(1, { pushes: false })
    },
    role: 1,
  },
])(
  'where the phone asks for scenes, one comes when $name while the list loads',
  async ({ happens, role }) => {
    await story.open()
    const list = Promise.withResolvers<unknown>()
    story.server.answers[LIST] = () => list.promise
    await story.ready(1, { pushes: false })
    await happens()
    list.resolve({ roleList: story.server.roles })
    await story.settle()
    expect(story.server.heard('storyboard')).not.toEqual([])
    await story.show(role)
    await story.pass(1000)
    expect(story.screen).toMatchObject({ status: 'chatting', role })
  },
)

test('a role that leaves while its first scene is being prepared, and comes back, gets one', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  await story.show(1)
  await story.say({ type: 'iot', commands: [{ method: 'BadgeBind' }] })
  await story.pass(1000)
  await story.bind(1)
  await story.show(1)
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1, background: 'sky' })
})

test('a badge that speaks for another role ends the switch', async () => {
  await story.talkingTo(1)
  await tap(2)
  await story.say({ type: 'iot', commands: [{ method: 'BadgeBind' }] })
  await story.bind(3)
  expect(story.screen.role).toBe(3)
})

test.each([
  ['', () => {}],
  [', also if another notice has replaced hers', () => story.home.sharedAlert.showAlert({})],
])('a role that has expired gives way to a usable one%s', async (_case, replace) => {
  signIn()
  await story.talkingTo(1)
  story.server.answers.bindRole = ({ roleId }) => roleId === 2 && refuse(EXPIRED)()
  await tap(2)
  expect(story.home.sharedAlert.isShown).toBe(true)
  replace()
  story.home.sharedAlert.onAlertClose()
  await story.settle()
  expect(story.screen).toMatchObject({ role: 1 })
  expect(story.home.model.roleList[0]).toMatchObject({ roleId: 1 })
  expect(story.server.asked('activate')).toMatchObject([{ activateRoleId: 1 }])
})

test('a role that comes while the user reads of the expired one stays', async () => {
  signIn()
  await story.talkingTo(1)
  story.server.answers.bindRole = refuse(EXPIRED)
  await tap(2)
  await story.bind(3)
  story.home.sharedAlert.onAlertClose()
  await story.settle()
  expect(story.screen.role).toBe(3)
})

test('a slow answer to the user’s choice does not undo what a badge has chosen since', async () => {
  signIn()
  await story.talkingTo(1)
  const late = Promise.withResolvers<void>()
  story.server.answers.activate = () => late.promise
  await tap(2)
  await story.bind(2)
  await story.bind(3)
  late.resolve()
  await story.settle()
  expect(story.screen.role).toBe(3)
})

test('a switch by the server names the role it leads to', async () => {
  await knowsTwo()
  await tap(1)
  await story.bind(1)
  await story.bind(3)
  expect(story.home.roles.switching.switchTitle).toContain('Role 3')
})

test('who has no usable role is told so, though the server names one', async () => {
  story.server.roles = []
  await story.open()
  await story.ready(1, { pushes: false })
  await story.pass(10_000)
  expect(story.screen).toMatchObject({ status: 'noRole', role: '' })
})

// Started on another screen

const startChat = (activated: boolean) => story.emit('START_CHAT_WITH_ROLE', { roleId: 2, activated })

test('a chat that another screen has arranged only waits for the server', async () => {
  await story.talkingTo(1)
  await startChat(true)
  expect(story.screen).toMatchObject({ status: 'switching', role: 2 })
  expect(story.home.roles.switching.switchTitle).toContain('Role 2')
  await story.bind(2)
  await story.pass(10_000)
  expect(activated()).toEqual([])
})

test('a role who is there stays, when a slow activation makes the server name her again', async () => {
  await story.talkingTo(1)
  await startChat(true)
  const slow = Promise.withResolvers<void>()
  story.server.answers[ACTIVATE] = () => slow.promise
  await story.pass(5000)
  await story.ready(2)
  await story.show(2, { receipt: 'two' })
  await story.pass(5000)
  await story.say({ type: 'tts', state: 'start', chainId: 'a' })
  await story.say({ type: 'tts', state: 'sentence_start', text: 'Hello', audioTextType: 'text' })
  slow.resolve()
  await story.bind(2)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 2 })
  expect(story.home.round.messageText).toBe('Hello')
})

test('when the server stays silent, the home activates the role, and asks the user in the end', async () => {
  await story.talkingTo(1)
  await startChat(true)
  await story.pass(3500)
  expect(activated()).toEqual([2])
  await story.pass(7000)
  expect(story.home.sharedAlert.isShown).toBe(true)
  story.home.sharedAlert.onAlertConfirm()
  await story.settle()
  expect(activated()).toEqual([2, 2])
  await story.pass(7000)
  story.home.sharedAlert.onAlertCancel()
  await story.ready(1)
  await story.show(1, { receipt: 'again' })
  await story.pass(1000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
})

test('a question that another alert has replaced counts as answered once that has gone', async () => {
  await story.talkingTo(1)
  story.server.answers[ACTIVATE] = refuse(500)
  await startChat(false)
  story.home.sharedAlert.promptDiamonds()
  await story.settle()
  expect(story.home.roles.switching.target).toBe(2)
  story.home.sharedAlert.onAlertCancel()
  await story.ready(1)
  expect(story.screen.role).toBe(1)
})

test('a role of the panel that the server names late is there all the time', async () => {
  await knowsTwo()
  await tap(1)
  await story.pass(10_000)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
  await story.bind(1)
  expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
})

test('a connection that is lost meanwhile does not keep the home from asking', async () => {
  await story.talkingTo(1)
  await startChat(false)
  await story.drop()
  await story.reconnect()
  await story.pass(7000)
  expect(story.home.sharedAlert.isShown).toBe(true)
})

test.each([
  { name: 'the question whether to retry goes when the server answers', isReplaced: false },
  { name: 'but not what has taken its place meanwhile', isReplaced: true },
])('$name', async ({ isReplaced }) => {
  await story.talkingTo(1)
  story.server.answers[ACTIVATE] = refuse(500)
  await startChat(false)
  expect(story.home.sharedAlert.isShown).toBe(true)
  if (isReplaced) story.home.sharedAlert.promptDiamonds()
  await story.bind(2)
  expect(story.home.sharedAlert.isShown).toBe(isReplaced)
})

// A home without a role

function signIn() {
  UserCenter.didLogin({ userId: story.server.user }, 'token')
}

test.each([
  ['the one talked to last', '3', [1, 2, 3], 3],
  ['the server’s proposal, when that one has expired', '3', [1, 2], 1],
  ['the first, when there is no other reason', null, [2, 3], 2],
])('the role is %s', async (_case, last, usable, chosen) => {
  signIn()
  if (last) await storage.setItem(`tolvi_last_active_role_${story.server.user}`, last)
  story.server.roles = roles(1, 2, 3).map(role => ({
    ...role,
    roleStatus: usable.includes(Number(role.roleId)) ? 1 : 2,
  }))
  await story.open()
  await story.ready(undefined)
  expect(story.screen.status).toBe('noRole')
  await story.pass(5000)
  expect(story.server.asked('activate')).toMatchObject([{ activateRoleId: chosen }])
})

test('who signs out and in again meets the role that they talked to last', async () => {
  signIn()
  await story.talkingTo(3)
  UserCenter.logout()
  await story.pass(2000)
  signIn()
  await story.say({ type: 'iot', commands: [{ method: 'Bind' }] })
  await story.pass(1000)
  expect(story.server.asked('activate')).toMatchObject([{ activateRoleId: 3 }])
})

test('two failures are forgiven, the third is told', async () => {
  await story.open()
  await story.ready(undefined)
  story.server.answers[LIST] = refuse(500)
  await story.pass(5000)
  await story.pass(4000)
  const tries = story.server.asked(LIST).filter(({ avatarImageSizeType }) => avatarImageSizeType)
  expect(tries).toHaveLength(3)
  expect(story.screen.status).toBe('noRole')
})

test('whose last role was taken down gets another one', async () => {
  signIn()
  await storage.setItem(`tolvi_last_active_role_${story.server.user}`, '3')
  story.server.answers.bindRole = ({ roleId }) => roleId === 3 && refuse(500)()
  await story.open()
  await story.ready(undefined)
  await story.pass(7000)
  expect(story.server.asked('activate')).toMatchObject([{ activateRoleId: 1 }])
})

test('a device that the server has not given back to the user is waited for', async () => {
  signIn()
  await story.open()
  await story.ready(undefined)
  const { answers } = story.server
  const device = answers.authDeviceLoginEncrypt!({}) as object
  answers.bindRole = refuse(500)
  answers.authDeviceLoginEncrypt = () => ({ ...device, userToyId: '' })
  await story.pass(5000)
  delete answers.bindRole
  answers.authDeviceLoginEncrypt = () => device
  await story.pass(2000)
  expect(story.server.asked('activate')).toMatchObject([{ activateRoleId: 1 }])
})

test('a guest whose roles could not be loaded gets one later', async () => {
  signIn()
  await story.talkingTo(1)
  story.server.answers[LIST] = refuse(500)
  UserCenter.logout()
  await story.settle()
  expect(story.screen.status).toBe('noRole')
  story.server.answers[LIST] = () => ({ roleList: story.server.roles })
  await story.pass(5000)
  expect(activated()).toEqual([1])
})

test('a role that comes while a guest’s list loads stays', async () => {
  signIn()
  await story.talkingTo(1)
  const list = Promise.withResolvers<unknown>()
  story.server.answers[LIST] = () => list.promise
  UserCenter.logout()
  await story.bind(3)
  list.resolve({ roleList: story.server.roles })
  await story.settle()
  expect(activated()).toEqual([])
})

test('the user’s own choice ends the automatic one', async () => {
  await story.open()
  await story.home.roles.updateRoleList()
  await story.ready(undefined)
  const list = Promise.withResolvers<unknown>()
  story.server.answers[LIST] = () => list.promise
  await story.pass(5000)
  await tap(2)
  list.resolve({ roleList: story.server.roles })
  await story.settle()
  expect(activated()).toEqual([2])
})

test('an active role that is not the user’s any more is replaced, also when the list fails once', async () => {
  await story.open()
  let isFirst = true
  story.server.answers[LIST] = ({ avatarImageSizeType }) => {
    const fails = isFirst && avatarImageSizeType
    if (avatarImageSizeType) isFirst = false
    if (fails) throw new NoAnswer()
    return { roleList: story.server.roles }
  }
  await story.ready(9)
  await story.pass(2000)
  expect(activated()).toEqual([1])
})

test('a server that has lost the active role gets one again', async () => {
  await story.talkingTo(1)
  await story.drop()
  await story.reconnect()
  await story.ready(undefined)
  await story.pass(5000)
  expect(activated()).toEqual([1])
})

test.each([2, '2'])('an expired role (%j) is shown as such, and can be bought back', async status => {
  const roleStatus = status as 2
  story.server.roles = [{ roleId: 1, roleStatus }, ...roles(2)]
  await story.open()
  await story.ready(1)
  expect(story.screen).toMatchObject({ status: 'roleExpired', role: 1, isCovered: false })
  await story.emit('ROLE_UNLOCK_SUCCESS', { roleId: '1' })
  expect(activated()).toEqual([1])
})

test.each([
  ['word on her', () => story.ready(1)],
  ['scene', () => story.show(1, { receipt: 'early' })],
])(
  'a role that was bought back is there, though the first %s still calls her expired',
  async (_case, comes) => {
    story.server.roles = [{ ...roles(1)[0]!, roleStatus: 2 }]
    await story.open()
    await story.ready(1)
    await story.bind(1)
    await comes()
    expect(story.screen.status).toBe('switching')
    story.server.roles = roles(1)
    const asked = story.server.heard('ready_new').length
    await story.pass(3000)
    expect(story.server.heard('ready_new')).toHaveLength(asked + 1)
    await story.ready(1)
    await story.show(1, { receipt: 'one' })
    await story.pass(1000)
    expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
  },
)

// The list

test('the server’s list keeps the user’s order, and an old reply doesn’t bring back a removed role', async () => {
  signIn()
  await story.talkingTo(1)
  const { model, roles: part } = story.home
  part.list.moveRoleToFront(3)
  expect(model.roleList.map(({ roleId }) => roleId)).toEqual([3, 1, 2])
  part.list.merge(roles(4, 2, 3))
  expect(model.roleList.map(({ roleId }) => roleId)).toEqual([3, 2, 4])

  part.list.onToggleRolePanelExpanded()
  expect(part.list.startEditing()).toBe(true)
  const late = Promise.withResolvers<unknown>()
  story.server.answers[LIST] = () => late.promise
  void part.updateRoleList()
  await part.list.removeRole(2)
  late.resolve({ roleList: roles(3, 2, 4) })
  await story.settle()
  expect(model.roleList.map(({ roleId }) => roleId)).toEqual([3, 4])
  await part.list.removeRole(1)
  expect(story.server.asked('hideHomeRole')).toHaveLength(1)

  story.server.answers.hideHomeRole = () => ({ success: false })
  await part.list.removeRole(4)
  expect(model.roleList.map(({ roleId }) => roleId)).toEqual([3, 4])
})
