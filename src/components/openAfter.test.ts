import { autorun } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { nativeToast } from '../native/toast'
import { appStack } from '../navigation/appStack'
import { PageRegistrar } from '../navigation/PageRegistrar'
import { NoAnswer } from '../services/requests/ApiResponse'
import { openAfter, openIfStillThere } from './openAfter'

const layer = { content: null }
const home = () => appStack.screen('home')!
const open = (name: string) => appStack.push('home', { id: name, name })

beforeEach(async () => {
  const names = ['Home', 'Role', 'Shop']
  PageRegistrar.register(Object.fromEntries(names.map(name => [name, () => () => null])), {})
  await Promise.all(names.map(name => PageRegistrar.load(name)))
  const stop = autorun(() => void Promise.resolve(appStack.screens.at(-1)?.id).then(appStack.atRest))
  await appStack.setRoot('root', { id: 'home', name: 'Home' })
  home().setLayer('menu', layer)
  return stop
})

test.each<[string, () => unknown, pressed: string, unasked?: string]>([
  ['has closed the menu', () => home().removeLayer('menu'), 'Home Role'],
  // `openIfStillThere` opens above a question, because its check isn't repeated.
  ['is asked something else', () => home().setLayer('question', layer), 'Home', 'Home Role'],
  ['is elsewhere', () => open('Shop'), 'Home Shop'],
  ['was elsewhere', () => open('Shop').then(() => appStack.pop('Shop')), 'Home'],
])(
  'what opens late opens once, and only where people were: who %s',
  async (_who, act, pressed, unasked = pressed) => {
    for (const opening of [openAfter, openIfStillThere]) {
      await appStack.popTo('home')
      const answer = Promise.withResolvers<string | undefined>()
      const openings = [opening(() => answer.promise, open)]
      if (opening === openAfter) openings.push(opening(() => answer.promise, open))
      await act()
      answer.resolve('Role')
      await Promise.all(openings)
      const seen = appStack.screens.map(({ name }) => name).join(' ')
      expect(seen).toBe(opening === openAfter ? pressed : unasked)
      home().removeLayer('question')
      home().setLayer('menu', layer)
    }
  },
)

test('without an answer nothing opens, people are told, and may press again', async () => {
  const told = vi.spyOn(nativeToast, 'show')
  await openAfter(() => Promise.reject(new NoAnswer({ message: 'busy' })), open)
  expect([appStack.screens.length, told.mock.calls.length]).toEqual([1, 1])
  await openAfter(async () => 'Role', open)
  expect(appStack.screens).toHaveLength(2)
})
