import { AppState } from 'react-native'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../core/AppEvents'
import { SECOND } from '../core/time'
import { Watch } from './Watch'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND)

test('one chain asks until it’s done, also after a failure', async () => {
  const watch = new Watch({ every: 3 * SECOND })
  const answers = [() => false, () => Promise.reject(new Error('no network')), () => true]
  const ask = vi.fn(async () => answers[ask.mock.calls.length - 1]!())
  watch.until('picture', ask)
  watch.until('picture', ask)
  await pass(2)
  expect(ask).toHaveBeenCalledTimes(0)
  await pass(20)
  expect(ask).toHaveBeenCalledTimes(3)
  expect(watch.isWatching('picture')).toBe(false)
})

test('nothing is asked in the background; back in the app people hear at once', async () => {
  const state = vi.spyOn(AppState, 'currentState', 'get').mockReturnValue('background')
  const watch = new Watch({ every: 3 * SECOND })
  const ask = vi.fn(async () => false)
  watch.until('film', ask)
  await pass(30)
  expect(ask).toHaveBeenCalledTimes(0)
  state.mockReturnValue('active')
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await pass(0)
  expect(ask).toHaveBeenCalledTimes(1)
  await pass(3)
  expect(ask).toHaveBeenCalledTimes(2)
  watch.end()
  await pass(30)
  expect(ask).toHaveBeenCalledTimes(2)
  state.mockRestore()
})
