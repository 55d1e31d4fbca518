import { runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MINUTE, SECOND } from '../../../core/time'
import { files } from '../../../native/files/files'
import { mediaHost } from '../../../native/media/mediaHost'
import { ChatScreenModel } from '../ChatScreenModel'
import type { Storyboard } from '../frames'
import { FakeClipView } from '../testing/FakeClipView'
import { CHAT_ASSET_DIR } from './AssetLoader'
import { Clips } from './Clips'

let model: ChatScreenModel
let clips: Clips
let view: FakeClipView
/** Downloads by address, each of which waits until the test releases it. */
let held: Map<string, () => void>

const clip = (name: string) => ({ anim: `https://media/${name}.mp4`, animMD5: name })
const scene = (over: Storyboard['data'] = {}): Storyboard => ({
  data: {
    roleId: 7,
    dialog: {
      animationGroups: [
        { emoji: 'cal', animations: [clip('calm')] },
        { emoji: 'happy', animations: [clip('happy')] },
      ],
    },
    ...over,
  },
})
const show = (storyboard: Storyboard) =>
  runInAction(() => {
    model.storyboard = storyboard
    model.currentRoleId = Number(storyboard.data?.roleId)
  })

beforeEach(() => {
  vi.useFakeTimers()
  held = new Map()
  vi.stubGlobal('fetch', async (url: string) => {
    if (held.has(url)) await new Promise<void>(resolve => held.set(url, resolve))
    return new Response(url)
  })
  model = new ChatScreenModel()
  clips = new Clips({
    model,
    scene: { playSceneCache: vi.fn(), clipFailed: vi.fn(), resumeHomeScene: vi.fn() },
    ongoingReply: { isOn: false },
  } as never)
  view = new FakeClipView(clips)
  clips.setAlphaVideoRef(view)
  show(scene())
})
afterEach(async () => {
  clips.end()
  await files.remove(CHAT_ASSET_DIR)
})

test('the role is calm, shows an expression between two calm clips, and is calm again', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  expect([view.current, view.next]).toEqual(['calm.mp4', 'calm.mp4'])
  await clips.pushEmoji('happy')
  view.finishClip()
  expect(view.current).toBe('happy.mp4')
  await vi.waitFor(() => expect(view.next).toBe('calm.mp4'))
  await clips.pushEmoji('unheard of')
  expect(view.next).toBe('calm.mp4')
})

test('a calm clip that loads slowly does not push the expression away', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  show(
    scene({
      dialog: {
        animationGroups: [
          { emoji: 'cal', animations: [clip('slow')] },
          { emoji: 'happy', animations: [clip('happy')] },
        ],
      },
    }),
  )
  held.set('https://media/slow.mp4', () => {})
  view.finishClip()
  await clips.pushEmoji('happy')
  held.get('https://media/slow.mp4')!()
  await vi.waitFor(async () => expect(await files.stat(`${CHAT_ASSET_DIR}/slow.mp4`)).toBeDefined())
  expect(view.next).toBe('happy.mp4')
})

test('a role whose next clip cannot be had goes on with the one it has, until another can', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  show(scene({ dialog: { animationGroups: [{ emoji: 'cal', animations: [clip('new')] }] } }))
  vi.stubGlobal('fetch', async () => new Response('', { status: 503 }))
  view.finishClip()
  await vi.waitFor(() => expect(view.next).toBe('calm.mp4'))
  vi.stubGlobal('fetch', async () => new Response('a clip'))
  view.finishClip()
  await vi.waitFor(() => expect(view.next).toBe('new.mp4'))
})

test('the role rests beneath a cut-scene in the clothes of the scene on screen', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  clips.setHidden(true)
  clips.onAnimationPresented({ currentUrl: 'calm.mp4', cycle: 1, width: 640, height: 640 })
  expect(view.pause).toHaveBeenCalled()
  show(scene({ dialog: { animationGroups: [{ emoji: 'cal', animations: [clip('new')] }] } }))
  clips.continueWith(await clips.prepareRandomCalmAnimationForStoryboard())
  expect(view.current).toBe('new.mp4')
})

test('an expression sent beneath a cut-scene is shown with the role', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  clips.setHidden(true)
  clips.onAnimationPresented({ currentUrl: 'calm.mp4', cycle: 1, width: 640, height: 640 })
  await clips.pushEmoji('happy')
  clips.setHidden(false)
  await vi.waitFor(() => expect([view.current, view.next]).toEqual(['happy.mp4', 'calm.mp4']))
})

test('a clip view that comes in the place of another shows the role too', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  clips.setAlphaVideoRef(null)
  view = new FakeClipView(clips)
  clips.setAlphaVideoRef(view)
  await clips.maybePlayRandomCalmOnStoryboard()
  expect(view.current).toBe('calm.mp4')
})

test('what loads for a role that has left is not played', async () => {
  held.set('https://media/calm.mp4', () => {})
  const starting = clips.maybePlayRandomCalmOnStoryboard()
  await vi.waitFor(() => expect(held.get('https://media/calm.mp4')).toHaveLength(0))
  clips.clearRoleMedia()
  held.get('https://media/calm.mp4')!()
  expect(await starting).toBeUndefined()
  expect(view.current).toBe('')
})

test('a damaged clip is loaded once more', async () => {
  vi.spyOn(mediaHost, 'isLocalVideoPlayable').mockResolvedValueOnce(false)
  expect(await clips.prepareCalmAnimation(clip('calm'))).toMatchObject({ calmAnim: clip('calm') })
})

test('a role whose player fails again and again stays, and is downloaded once more at most', async () => {
  const download = vi.fn(async () => new Response('a clip'))
  vi.stubGlobal('fetch', download)
  for (let failed = 0; failed < 4; failed++) {
    const played = await clips.maybePlayRandomCalmOnStoryboard()
    expect(played?.localUrl).toBeDefined()
    clips.onAnimationError({
      message: '',
      error: { localizedDescription: 'no decoder' },
      url: played!.localUrl,
    })
    clips.onAnimationStopped()
    await vi.advanceTimersByTimeAsync(MINUTE)
  }
  expect(download).toHaveBeenCalledTimes(2)
})

test.each([
  ['cannot be played', 200, false],
  ['is missing', 404, true],
])('a clip that %s is downloaded twice in ten minutes, not at each turn', async (_case, status, playable) => {
  await clips.maybePlayRandomCalmOnStoryboard()
  show(scene({ dialog: { animationGroups: [{ emoji: 'cal', animations: [clip('new')] }] } }))
  const download = vi.fn(async () => new Response('damaged', { status }))
  vi.stubGlobal('fetch', download)
  vi.spyOn(mediaHost, 'isLocalVideoPlayable').mockResolvedValue(playable)
  const pass = async (turns: number) => {
    for (let turn = 0; turn < turns; turn++) {
      view.finishClip()
      await vi.waitFor(() => expect(view.next).toBe('calm.mp4'))
      vi.advanceTimersByTime(MINUTE)
    }
  }
  await pass(9)
  expect(download).toHaveBeenCalledTimes(2)
  await pass(9)
  expect(download).toHaveBeenCalledTimes(4)
})

test('the cut-scene hides while the two talk and comes back a minute after the last words', async () => {
  const storyboard = scene({ cgDetails: [{ ...clip('dream'), animType: 'IMG' }] })
  show(storyboard)
  await clips.cutScene.resolveStoryboardCg(storyboard)
  expect(clips.cutScene).toMatchObject({ cgVisible: true, cgAnimType: 'image' })
  clips.setIsCalmMode(false)
  vi.advanceTimersByTime(50 * SECOND)
  clips.setIsCalmMode(false)
  vi.advanceTimersByTime(MINUTE - 1)
  expect(clips.cutScene.cgVisible).toBe(false)
  vi.advanceTimersByTime(1)
  expect(clips.cutScene.cgVisible).toBe(true)
})

const segment = (md5: string, role: string) => ({ md5, role, url: `https://media/${md5}.mp4` })
test.each([
  ['rest and movement', [segment('a', 'idle'), segment('b', 'disturb')], 2],
  ['movements only', [segment('a', 'disturb'), segment('b', 'disturb')], 0],
  ['a rest alone', [segment('a', 'idle')], 0],
  ['segments without a key', [segment('a', 'idle'), segment('', 'disturb')], 0],
])('a cut-scene of %s loops in %i segments', async (_case, videos, count) => {
  const storyboard = scene({ cgDetails: [{ ...clip('dream'), videos }] })
  show(storyboard)
  await clips.cutScene.resolveStoryboardCg(storyboard)
  expect(clips.cutScene.cgSegments).toHaveLength(count)
  const file = await clips.cutScene.prepareCgSegment('https://media/b.mp4')
  expect(file !== '').toBe(count > 0)
})

test('only a drawn frame of a calm clip can be touched, and only for its own outfit', async () => {
  await clips.maybePlayRandomCalmOnStoryboard()
  const frame = { currentUrl: 'calm.mp4', cycle: 1, width: 512, height: 512 }
  clips.onAnimationPresented({ ...frame, width: 0 })
  expect(clips.playing.canPresentOutfitIdle).toBe(false)
  clips.onAnimationPresented(frame)
  expect(clips.playing.canPresentOutfitIdle).toBe(true)
  show(scene({ cloth: 'another' }))
  expect(clips.playing.canPresentOutfitIdle).toBe(false)
})
