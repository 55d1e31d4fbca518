import { observable, runInAction } from 'mobx'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { type TapEvent, TapTarget } from '../../../components/basic/TapTarget'
import { storage } from '../../../native/files/storage'
import { HomeStory } from '../testing/HomeStory'
import { HomeMenu } from './HomeMenu'

let story: HomeStory
beforeEach(async () => {
  story = await new HomeStory().talkingTo(1)
})
afterEach(() => story.end())

/** Opens the home screen with a role in conversation, and nothing over it. */
async function openScreen() {
  const { home } = story
  const measures = observable({ isVoiceOnly: false })
  const covers = { coldStart: 'gone', roleSwitch: 'gone' } as const
  const menu = new HomeMenu({
    model: home.model,
    chat: home,
    layout: home.layout,
    measures,
    covers,
    isVisible: true,
  } as never)
  const end = menu.start()
  onTestFinished(end)
  await story.settle()
  return { menu, measures, end }
}
const areMenusThere = () => [story.home.layout.topControlsWanted, story.home.layout.bottomControlsVisible]

test('a newcomer is told to touch the screen until they have done so; then never again', async () => {
  const first = await openScreen()
  expect(first.menu.guide).toBe('shown')
  first.end()
  const { menu } = await openScreen()
  expect(menu.guide).toBe('shown')
  menu.sceneTapped()
  menu.sceneTapped()
  expect(menu.guide).toBe('fading')
  expect(areMenusThere()).toEqual([false, false])
  await story.pass(130)
  expect(menu.guide).toBe('hidden')
  expect(areMenusThere()).toEqual([true, true])
  // A double tap doesn't hide them again.
  menu.sceneTapped()
  expect(areMenusThere()).toEqual([true, true])
  await story.pass(401)
  menu.sceneTapped()
  expect(areMenusThere()).toEqual([false, false])
  await story.settle()
  expect(menu.guide).toBe('hidden')
  expect((await openScreen()).menu.guide).toBe('hidden')
})

test('the guide waits until only the role is there', async () => {
  runInAction(() => (story.home.login.showLoginModal = true))
  const { menu, measures } = await openScreen()
  expect(menu.guide).toBe('hidden')
  runInAction(() => {
    story.home.login.showLoginModal = false
    measures.isVoiceOnly = true
  })
  expect(menu.guide).toBe('hidden')
  runInAction(() => (measures.isVoiceOnly = false))
  expect(menu.guide).toBe('shown')
})

test('a phone that remembers nothing shows no guide, and its menus work', async () => {
  vi.spyOn(storage, 'getItem').mockRejectedValue(new Error('full'))
  const { menu } = await openScreen()
  expect(menu.guide).toBe('hidden')
  menu.sceneTapped()
  expect(areMenusThere()).toEqual([true, true])
})

test('two taps of which a busy phone hears at once show the menus', async () => {
  await storage.setItem('chat_first_home_guide_completed', '1')
  const { menu } = await openScreen()
  menu.sceneTapped()
  menu.sceneTapped()
  expect(areMenusThere()).toEqual([true, true])
  await story.pass(401)
  menu.sceneTapped()
  expect(areMenusThere()).toEqual([false, false])
})

test('while roles are being removed, a touch of the scene only ends that', async () => {
  await storage.setItem('chat_first_home_guide_completed', '1')
  const { menu } = await openScreen()
  menu.sceneTapped()
  await story.pass(401)
  runInAction(() => (story.home.roles.list.isRolePanelEditing = true))
  menu.sceneTapped()
  expect(story.home.roles.list.isRolePanelEditing).toBe(false)
  expect(areMenusThere()).toEqual([true, true])
})

test('the second tap of a double tap that puts the composer away leaves the menus', async () => {
  await storage.setItem('chat_first_home_guide_completed', '1')
  const { menu } = await openScreen()
  const { composer } = story.home
  menu.sceneTapped()
  composer.openInputBar()
  const tap = { nativeEvent: { pageX: 200, pageY: 300 } } as TapEvent
  await story.pass(1000)
  expect(new TapTarget().accepts(tap)).toBe(true)
  composer.closeInputBar()
  await story.pass(150)
  menu.sceneTapped(tap)
  expect(areMenusThere()).toEqual([true, true])
  await story.pass(401)
  menu.sceneTapped(tap)
  expect(areMenusThere()).toEqual([false, false])
})
