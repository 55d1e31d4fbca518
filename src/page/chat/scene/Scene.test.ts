import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { HOUR, MINUTE, SECOND } from '../../../core/time'
import { mediaHost } from '../../../native/media/mediaHost'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { CHAT_ASSET_DIR } from '../clips/AssetLoader'
import { HomeStory, roles } from '../testing/HomeStory'

let story: HomeStory

beforeEach(() => {
  story = new HomeStory()
})
afterEach(() => story.end())

const talking = (role: number, background = 'sky', clip = 'calm') => ({
  status: 'chatting',
  role,
  background,
  clip,
  isCovered: false,
})

test('a first start is covered until the pushed scene can move; then the server learns that it is shown', async () => {
  await story.open()
  await story.ready(1)
  expect(story.screen).toMatchObject({ status: 'initializing', isCovered: true })
  await story.show(1, { receipt: 'A' })
  expect(story.screen).toMatchObject({ background: 'sky', isCovered: true })
  await story.pass(200)
  expect(story.screen).toMatchObject({ status: 'chatting', clip: 'calm', isCovered: true })
  expect(story.server.heard('scene_applied')).toEqual([])
  await story.pass(620)
  expect(story.screen).toEqual(talking(1))
  expect(story.server.heard('material_callback')).toMatchObject([{ uniId: 'material of A' }])
  expect(story.server.heard('scene_applied')).toMatchObject([{ receipt: 'A' }])
})

test('no null of the server goes back to it', async () => {
  await story.open()
  await story.ready(1)
  const scene = story.scene(1, { receipt: 'A' })
  const data = { ...scene.data, uniId: undefined, scheduleId: undefined }
  await story.say({ type: 'storyboard', ...scene, data })
  await story.pass(820)
  expect(story.screen).toEqual(talking(1))
  expect(story.server.heard('material_callback')).toMatchObject([{ uniId: '', scheduleId: '' }])
})

/** Restarts the app with a stored scene. */
async function openAgain(scene = {}) {
  await story.talkingTo(1, { receipt: 'A', ...scene })
  await story.close()
  story.downloads.length = 0
  await story.open()
}

test('the next start offers the stored scene, and shows it at the server’s word without any download', async () => {
  await openAgain()
  expect(story.server.heard('ready_new')).toMatchObject([{ sceneReceipt: 'A' }])
  await story.ready(1)
  expect(story.screen).toMatchObject({ status: 'initializing', background: '' })
  await story.confirm(1, 'A')
  expect(story.screen).toEqual(talking(1))
  expect(story.downloads).toEqual([])
})

test.each([
  ['that the phone finds late is offered all the same', 500, 'A'],
  ['for which the phone looks in vain does not hold up the start', Number.POSITIVE_INFINITY, null],
])('a stored scene %s', async (_case, time, sceneReceipt) => {
  await story.talkingTo(1, { receipt: 'A' })
  await story.close()
  vi.spyOn(mediaHost, 'isLocalVideoPlayable').mockImplementation(
    () => new Promise(resolve => time < SECOND && setTimeout(resolve, time, true)),
  )
  await story.open()
  await story.pass(SECOND)
  await story.connect()
  expect(story.server.heard('ready_new')[0]).toMatchObject({ sceneReceipt })
})

test.each([
  ['without a network', new NoAnswer()],
  ['while the server refuses everybody', new Refusal({ code: 403, message: 'not now' })],
])('a start %s shows who was there last, and goes on from there', async (_case, failure) => {
  await story.talkingTo(2, { receipt: 'B' })
  await story.close()
  const { authDeviceLoginEncrypt: auth } = story.server.answers
  story.server.answers.authDeviceLoginEncrypt = () => {
    throw failure
  }
  await story.open()
  expect(story.screen).toEqual(talking(2))
  expect(story.home.model.currentRole).toMatchObject({ characterName: 'Role 2' })
  story.server.answers.authDeviceLoginEncrypt = auth!
  await story.pass(2000)
  await story.connect()
  expect(story.server.heard('ready_new')).toMatchObject([{ sceneReceipt: 'B' }])
  await story.ready(1)
  await story.show(1, { receipt: 'A', background: 'rain' })
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1, 'rain'))
})

test('a start on a slow line shows who was there last, too', async () => {
  await story.talkingTo(2, { receipt: 'B' })
  await story.close()
  const { authDeviceLoginEncrypt: auth } = story.server.answers
  story.server.answers.authDeviceLoginEncrypt = async params => {
    await new Promise(resolve => setTimeout(resolve, 8 * SECOND))
    return auth!(params)
  }
  await story.start()
  await story.pass(5 * SECOND)
  expect(story.screen).toEqual(talking(2))
  expect(story.home.connection.isOffline).toBe(false)
  await story.pass(3 * SECOND)
  await story.connect()
  await story.ready(2)
  await story.confirm(2, 'B')
  expect(story.screen).toEqual(talking(2))
})

test('the word on the stored scene may come before the word on the roles', async () => {
  await openAgain()
  await story.confirm(1, 'A')
  expect(story.screen.status).toBe('initializing')
  await story.ready(1)
  expect(story.screen).toEqual(talking(1))
})

test.each([
  ['the server refuses it', () => story.confirm(1, 'B')],
  ['the server says nothing', () => story.pass(3500)],
])('when %s, the phone asks for a scene and shows that', async (_case, happens) => {
  await openAgain()
  await story.ready(1)
  await happens()
  expect(story.server.heard('storyboard')).not.toEqual([])
  await story.show(1, { background: 'rain' })
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1, 'rain'))
})

test.each([
  [
    'the next evening',
    async () => {
      await story.close()
      await story.open()
      await story.ready(1)
      await story.confirm(1, 'A')
    },
  ],
  ['in an app that stays open', () => story.home.clips.pushEmoji('happy')],
])(
  'a role is there at once and can smile %s, when the addresses of her clips have ended',
  async (_case, comeBack) => {
    const scene = { receipt: 'A', smile: 'smile' }
    await story.talkingTo(1, scene)
    vi.setSystemTime(Date.now() + 2 * HOUR)
    await comeBack()
    await story.settle()
    expect(story.screen).toEqual(talking(1))
    expect(story.server.heard('ready_new').at(-1)).toMatchObject({ sceneReceipt: null })
    await story.ready(1)
    await story.show(1, scene)
    expect(story.screen).toEqual(talking(1))
    await story.home.clips.pushEmoji('happy')
    expect(story.view.next).toBe('smile.mp4')
    expect(story.downloads.filter(name => name === 'calm')).toHaveLength(1)
  },
)

test('another person’s stored scene is not shown', async () => {
  await openAgain()
  await story.ready(1)
  await story.say({
    type: 'scene_checked',
    sceneCheckId: story.server.heard('ready_new').at(-1)!.sceneCheckId,
    sceneUserId: 6,
    sceneReceipt: 'A',
    data: { roleId: 1 },
  })
  expect(story.screen.background).toBe('')
})

test('an answer to an earlier question changes nothing', async () => {
  await story.open()
  await story.ready(2, { check: 'earlier' })
  expect(story.screen).toMatchObject({ status: 'initializing', role: '' })
})

test('a scene that comes before the roles waits for them', async () => {
  await story.open()
  await story.show(1, { receipt: 'A' })
  expect(story.screen.role).toBe('')
  await story.ready(1)
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1))
})

test('a scene that waits for the roles is dropped when another role is active by then', async () => {
  await story.open()
  await story.show(2, { receipt: 'B' })
  await story.bind(1)
  await story.ready(1)
  expect(story.screen.role).toBe(1)
})

test('a server that pushes nothing is asked every minute', async () => {
  await story.open()
  await story.ready(1, { pushes: false })
  expect(story.server.heard('storyboard')).toHaveLength(1)
  await story.show(1)
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1))
  await story.pass(60_000)
  expect(story.server.heard('storyboard')).toHaveLength(2)
  await story.show(1, { background: 'night', clip: 'calm' })
  expect(story.screen).toEqual(talking(1, 'night'))
  expect(story.server.heard('scene_applied')).toEqual([])
})

test('a list of roles that fails once does not keep the scene away', async () => {
  await story.open()
  await story.ready(1)
  const { answers } = story.server
  const { indexForGuest } = answers
  answers.indexForGuest = () => Promise.reject(new Error('no network'))
  await story.pass(3500)
  answers.indexForGuest = indexForGuest!
  await story.pass(2000)
  expect(story.server.heard('ready_new')).toHaveLength(2)
  await story.ready(1, { pushes: false })
  await story.show(1)
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1))
})

test('a pushed scene with nothing to show makes the phone ask, once', async () => {
  await story.open()
  await story.ready(1)
  await story.show(1, { receipt: 'A', clip: '' })
  expect(story.server.heard('storyboard')).toHaveLength(1)
  expect(story.home.scene.first.stuckBy).toBeUndefined()
  await story.show(1, { clip: '' })
  await story.pass(5000)
  expect(story.screen.isCovered).toBe(true)
  expect(story.home.scene.first.stuckBy).toBe('media')
  await story.show(1)
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1))
})

test('clips that are missing on the servers keep no role away as long as there is another', async () => {
  for (const name of ['rain', 'snow', 'fog', 'dew', 'ice']) story.missing.add(name)
  await story.talkingTo(1, { receipt: 'A', clip: 'rain,snow,fog,dew,ice,calm' })
  expect(story.screen).toEqual(talking(1))
})

test('while no clip can be had, each requested scene tries one of them', async () => {
  const clips = ['rain', 'snow', 'fog']
  for (const name of clips) story.missing.add(name)
  await story.open()
  await story.ready(1)
  await story.show(1, { receipt: 'A', clip: String(clips) })
  await story.show(1, { clip: String(clips) })
  story.downloads.length = 0
  await story.show(1, { clip: String(clips) })
  expect(story.downloads).toHaveLength(1)
})

test('clips that failed twice are loaded at the return to the app, though the socket has survived', async () => {
  story.missing.add('calm')
  await story.talkingTo(1, { receipt: 'A', cutScene: 'dream' })
  const { assets } = story.home.clips
  const load = () => assets.loadAssetToCache('https://media/calm', 'calm', { cacheExt: '.mp4' })
  for (let count = 0; count < 2; count++) await load()
  story.missing.clear()
  expect(await load()).toBeUndefined()
  appEvents.emit('APP_STATE_CHANGE', 'active')
  expect(await load()).toBeDefined()
})

test('each pushed scene with nothing to show makes the phone ask', async () => {
  await story.open()
  await story.ready(1)
  await story.show(1, { receipt: 'A', clip: '' })
  await story.show(2, { receipt: 'B', clip: '' })
  await story.ready(2)
  await story.show(2)
  await story.pass(1000)
  expect(story.screen).toEqual(talking(2))
})

test('a background that cannot be loaded is shown from afar, and that scene is not kept', async () => {
  story.missing.add('sky')
  await story.talkingTo(1, { receipt: 'A' })
  expect(story.home.model.backgroundImage).toMatch('https://media/sky')
  expect(story.server.heard('scene_applied')).toEqual([])
})

test('a background from afar is loaded with the next storyboard', async () => {
  story.missing.add('sky')
  await story.open()
  await story.ready(1, { pushes: false })
  await story.show(1)
  await story.pass(1000)
  expect(story.home.model.backgroundImage).toMatch('https://media/sky')
  story.missing.clear()
  await story.show(1)
  expect(story.home.model.backgroundImage).toBe(`file://${CHAT_ASSET_DIR}/sky`)
})

test.each([
  ['without an MD5', { hasMd5: false }],
  ['that cannot be stored', { background: 'missing' }],
  ['of a cut-scene that cannot be stored', { cutScene: 'missing.jpg' }],
])('a picture %s is not loaded again with each storyboard', async (_case, scene) => {
  story.missing.add('missing').add('missing.jpg')
  await story.open()
  await story.ready(1, { pushes: false })
  await story.show(1, scene)
  await story.pass(1000)
  const { model, clips } = story.home
  const shown = () => [model.backgroundImage, clips.cutScene.cgUrl]
  const before = shown()
  expect(String(before)).toMatch('https://media/')
  await story.show(1, scene)
  expect(shown()).toEqual(before)
})

test('the cut-scene may come late: the scene is kept when it is there', async () => {
  const dream = Promise.withResolvers<void>()
  story.slow.set('dream', dream)
  await story.talkingTo(1, { receipt: 'A', cutScene: 'dream' })
  expect(story.screen).toEqual(talking(1))
  expect(story.server.heard('scene_applied')).toEqual([])
  dream.resolve()
  await story.settle()
  expect(story.home.clips.cutScene.cgVisible).toBe(true)
  expect(story.server.heard('scene_applied')).toHaveLength(1)
})

test('a role who laughs without a word is seen: her cut-scene goes for a minute', async () => {
  await story.talkingTo(1, { receipt: 'A', cutScene: 'dream' })
  const { cutScene } = story.home.clips
  expect(cutScene.cgVisible).toBe(true)
  await story.say({ type: 'tts', state: 'start' })
  await story.say({ type: 'tts', state: 'sentence_start', text: '', audioTextType: 'sound' })
  expect(cutScene.cgVisible).toBe(false)
  await story.pass(MINUTE)
  expect(cutScene.cgVisible).toBe(true)
})

test('a cut-scene whose player fails again and again comes back, and is downloaded once more at most', async () => {
  await story.talkingTo(1, { receipt: 'A', cutScene: 'dream' })
  const { clips, scene } = story.home
  for (const receipt of ['B', 'C', 'D']) {
    scene.onCgMediaError(clips.cutScene.cgUrl)
    await story.show(1, { receipt, cutScene: 'dream' })
    expect(clips.cutScene.cgVisible).toBe(true)
  }
  expect(story.downloads.filter(name => name === 'dream')).toHaveLength(2)
})

test('a role whose clips could not be had at first appears when the two talk', async () => {
  story.missing.add('calm')
  await story.talkingTo(1, { receipt: 'A', cutScene: 'dream' })
  expect(story.screen).toEqual(talking(1, 'sky', ''))
  story.missing.clear()
  story.home.clips.setIsCalmMode(false)
  await story.settle()
  expect(story.screen).toEqual(talking(1))
})

test('a background whose file can’t be drawn is shown from its address, and downloaded again', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  const { model, scene } = story.home
  const file = model.backgroundImage
  scene.shown.backgroundFailed()
  expect(model.backgroundImage).toMatch(/^https:.*sky/)
  await story.show(1, { receipt: 'B' })
  expect(model.backgroundImage).toBe(file)
  expect(story.downloads.filter(name => name === 'sky')).toHaveLength(2)
})

test('a new scene of the role takes over in one step, when all of it is there', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  const rain = Promise.withResolvers<void>()
  story.slow.set('rain', rain)
  await story.show(1, { receipt: 'B', background: 'rain', clip: 'wet' })
  expect(story.screen).toEqual(talking(1, 'sky'))
  rain.resolve()
  await story.settle()
  expect(story.screen).toEqual(talking(1, 'rain'))
  story.view.finishClip()
  expect(story.screen.clip).toBe('wet')
  await story.show(1, { receipt: 'B', background: 'rain', clip: 'wet' })
  expect(story.server.heard('scene_applied').map(({ receipt }) => receipt)).toEqual(['A', 'B', 'B'])
})

test('an incomplete scene leaves the old one, and the phone asks', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  story.missing.add('rain')
  await story.show(1, { receipt: 'B', background: 'rain' })
  expect(story.screen).toEqual(talking(1))
  expect(story.server.heard('storyboard')).toHaveLength(1)
})

test('a damaged scene counts as incomplete', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  const { data, ...frame } = story.scene(1, { receipt: 'B' })
  const backgroundDetail = { background: 'https://media/rain', backgroundMD5: 5 as unknown as string }
  await story.say({ type: 'storyboard', ...frame, data: { ...data, backgroundDetail } })
  expect(story.screen).toEqual(talking(1))
  expect(story.server.heard('storyboard')).toHaveLength(1)
})

test('a lost connection leaves the scene; the next one confirms it or brings another', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  await story.drop()
  expect(story.screen).toEqual(talking(1))
  const begins = vi.spyOn(story.view, 'playUrl')
  await story.reconnect()
  expect(story.server.heard('ready_new')).toMatchObject([{ sceneReceipt: 'A' }])
  await story.ready(1)
  await story.confirm(1, 'A')
  expect(story.screen).toEqual(talking(1))
  expect(begins).not.toHaveBeenCalled()
  await story.drop()
  await story.reconnect()
  await story.ready(1)
  await story.show(1, { receipt: 'B', background: 'rain' })
  expect(story.screen).toEqual(talking(1, 'rain'))
})

test('the role’s new scene is seen though the line died while nobody spoke; a line that is merely quiet stays', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  await story.pass(2 * MINUTE + 5 * SECOND)
  expect(story.server.heard('ready_new')).toMatchObject([{}, { sceneReceipt: 'A' }])
  await story.ready(1)
  await story.confirm(1, 'A')
  await story.pass(MINUTE)
  expect([story.home.model.status, story.screen]).toEqual(['connected', talking(1)])
  story.server.freezeConnection()
  await story.pass(100 * SECOND)
  await story.connect()
  await story.ready(1)
  await story.show(1, { receipt: 'B', background: 'sea' })
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1, 'sea'))
})

test('a scene that could not be kept gives way to the stored one, if that is the current one again', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  story.missing.add('rain')
  await story.show(1, { receipt: 'B', background: 'rain' })
  await story.show(1, { background: 'rain' })
  expect(story.home.model.backgroundImage).toMatch('https://media/rain')
  await story.drop()
  await story.reconnect()
  await story.ready(1)
  await story.confirm(1, 'A')
  expect(story.screen).toEqual(talking(1))
})

test('a connection that is lost while the first scene loads begins anew', async () => {
  const sky = Promise.withResolvers<void>()
  story.slow.set('sky', sky)
  await story.open()
  await story.ready(1)
  await story.show(1, { receipt: 'A' })
  await story.drop()
  sky.resolve()
  await story.pass(1000)
  expect(story.screen.status).toBe('initializing')
  await story.pass(1000)
  await story.connect()
  await story.ready(1)
  await story.show(1, { receipt: 'A' })
  await story.pass(1000)
  expect(story.screen).toEqual(talking(1))
})

test('another role’s scene covers the old one until it is there', async () => {
  await story.talkingTo(1, { receipt: 'A' })
  const rain = Promise.withResolvers<void>()
  story.slow.set('rain', rain)
  await story.show(2, { receipt: 'B', background: 'rain', clip: 'wet' })
  expect(story.screen).toMatchObject({ status: 'switching', role: 2, background: '' })
  rain.resolve()
  await story.pass(1000)
  expect(story.screen).toEqual(talking(2, 'rain', 'wet'))
})

test.each([
  ['expired', { roleId: 1, roleStatus: 2 }, 'roleExpired'],
  ['not the user’s any more', { roleId: 9, roleStatus: 1 }, 'noRole'],
])('a pushed scene of a role that is %s ends the talk', async (_case, role, status) => {
  await story.talkingTo(1, { receipt: 'A' })
  story.server.roles = [role]
  await story.show(1, { receipt: 'B' })
  expect(story.screen).toMatchObject({ status, background: '' })
})

test.each([true, false])(
  'after an expired role another can be talked to; the server pushes its scene: %s',
  async pushes => {
    story.server.roles = [{ roleId: 1, roleStatus: 2 }, ...roles(2)]
    await story.open()
    await story.ready(1, { pushes })
    await story.drop()
    await story.reconnect()
    await story.ready(2, { pushes })
    await story.show(2, { receipt: pushes ? 'two' : undefined })
    await story.pass(1000)
    expect(story.screen).toEqual(talking(2))
  },
)

async function breakClip() {
  const url = `${CHAT_ASSET_DIR}/${story.view.current}`
  story.home.clips.onAnimationError({ message: '', url, error: { localizedDescription: 'broken' } })
  await story.settle()
}

test('a damaged clip is loaded anew when the home is seen again', async () => {
  await story.talkingTo(1)
  story.downloads.length = 0
  await breakClip()
  story.view.stop()
  const downloadsBefore = vi.fn()
  story.view.playUrl = () => downloadsBefore([...story.downloads])
  story.home.scene.resumeHomeScene()
  await story.settle()
  expect(downloadsBefore.mock.calls).toEqual([[['calm']]])
})

test.each([
  ['clip', breakClip],
  ['background', () => story.home.scene.shown.backgroundFailed()],
  ['cut-scene', () => story.home.scene.onCgMediaError(story.home.clips.cutScene.cgUrl)],
])('a damaged %s of a stored scene spoils it for good', async (_medium, fail) => {
  await openAgain({ cutScene: 'dream' })
  await story.ready(1)
  await story.confirm(1, 'A')
  await fail()
  await story.settle()
  expect(story.server.heard('storyboard')).not.toEqual([])
  await story.close()
  await story.open()
  expect(story.server.heard('ready_new')).toMatchObject([{ sceneReceipt: null }])
})
