import { expect, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { openHome } from '../testing/openHome'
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
