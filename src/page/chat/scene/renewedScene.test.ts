import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HOUR } from '../../../core/time'
import { HomeStory } from '../testing/HomeStory'

let story: HomeStory

beforeEach(() => {
  story = new HomeStory()
})
afterEach(() => story.end())

/** The user returns to the open app two hours later, and the server sends the scene that it has sent before. */
async function returnLater(scene: Parameters<HomeStory['show']>[1]) {
  await story.talkingTo(1, scene)
  vi.setSystemTime(Date.now() + 2 * HOUR)
  await story.emit('APP_STATE_CHANGE', 'active')
  await story.ready(1)
  await story.show(1, scene)
}

test('a scene that is sent again after its addresses have ended is acknowledged again', async () => {
  await returnLater({ receipt: 'A' })
  expect(story.server.heard('scene_applied')).toMatchObject([{ receipt: 'A' }, { receipt: 'A' }])
})

test('a scene whose film is missing is not asked for every minute from then on', async () => {
  story.missing.add('dream')
  await returnLater({ receipt: 'A', cutScene: 'dream' })
  expect(story.server.heard('storyboard')).toEqual([])
})

test('a movement of the cut-scene is played, though its address has ended before', async () => {
  const scene = { receipt: 'A', cutScene: 'dream,wave' }
  await story.talkingTo(1, scene)
  const { cutScene } = story.home.clips
  const prepare = () => cutScene.prepareCgSegment(cutScene.cgSegments[1]!.url)
  vi.setSystemTime(Date.now() + 2 * HOUR)
  expect(await prepare()).toBe('')
  await story.ready(1)
  await story.show(1, scene)
  expect(await prepare()).toContain('wave')
  await story.pass(1000)
  expect(story.server.heard('scene_applied')).toHaveLength(2)
})
