import { expect, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { NavigationStack } from '../../../navigation/toolkit/NavigationStack'
import { FakeClipView } from '../testing/FakeClipView'
import { openHome, until } from '../testing/openHome'
import { HomeScreen } from './HomeScreen'

test('a return to the app plays no clip beneath another screen', async () => {
  const { chat } = await openHome()
  const home = new HomeScreen(chat, 'home')
  const pause = vi.spyOn(chat.clips, 'setVideoPaused')
  const end = home.start()
  home.appeared()
  home.disappeared()
  expect(pause).toHaveBeenLastCalledWith(true)
  appEvents.emit('APP_STATE_CHANGE', 'background')
  appEvents.emit('APP_STATE_CHANGE', 'active')
  expect(pause).toHaveBeenLastCalledWith(true)
  end()
})

test('a home screen that Android has drawn anew plays on after a return to the app', async () => {
  const stack = new NavigationStack(() => (() => null) as never)
  void stack.setRoot('home', { name: 'Home' })
  const [screen] = stack.screens
  screen!.bind({})
  stack.atRest(screen!.id)
  // The system ends the activity, not the script; then the user opens the app again.
  screen!.bind(null)
  const { chat } = await openHome()
  const home = new HomeScreen(chat, 'home')
  const pause = vi.spyOn(chat.clips, 'setVideoPaused')
  const end = home.start()
  screen!.bind({ componentDidAppear: () => home.appeared() })
  stack.atRest(screen!.id)
  appEvents.emit('APP_STATE_CHANGE', 'background')
  appEvents.emit('APP_STATE_CHANGE', 'active')
  expect([home.isVisible, pause.mock.lastCall]).toEqual([true, [false]])
  end()
})

test('a role whose clip the system has ended in the background is there at the return', async () => {
  const { chat } = await openHome()
  const view = new FakeClipView(chat.clips)
  chat.clips.setAlphaVideoRef(view)
  const home = new HomeScreen(chat, 'home')
  const end = home.start()
  home.appeared()
  await until(() => view.current !== '')
  appEvents.emit('APP_STATE_CHANGE', 'background')
  view.stop()
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await until(() => view.current !== '')
  end()
})
