import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { appEvents } from '../core/AppEvents'
import { MINUTE, SECOND } from '../core/time'
import { onReturn } from './onReturn'
import { ApiClient } from './requests/ApiClient'

test('a screen asks again after a real absence, and once the phone is online, until it has an answer', async () => {
  vi.useFakeTimers()
  const { lose, restore } = phoneLine()
  let isBusy = false
  const load = vi.fn(async () => {
    if (isBusy) ApiClient.unanswered++
  })
  onTestFinished(onReturn(load))
  /** Returns how often the screen has asked by then. */
  const away = async (milliseconds: number, ...states: string[]) => {
    for (const state of states) appEvents.emit('APP_STATE_CHANGE', state)
    await vi.advanceTimersByTimeAsync(milliseconds)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await vi.advanceTimersByTimeAsync(MINUTE)
    return load.mock.calls.length
  }
  expect(await away(2 * SECOND, 'inactive')).toBe(0)
  expect(await away(MINUTE, 'inactive', 'background')).toBe(1)
  isBusy = true
  // Some phones always say that they are offline.
  lose()
  expect(await away(MINUTE, 'background')).toBe(2)
  restore()
  expect(await away(2 * SECOND, 'inactive')).toBe(4)
  isBusy = false
  expect(await away(2 * SECOND, 'inactive')).toBe(5)
  lose()
  restore()
  expect(await away(2 * SECOND, 'inactive')).toBe(5)
})

test('a form also asks when somebody begins to write, but not at each field', () => {
  vi.useFakeTimers()
  const load = vi.fn()
  onTestFinished(onReturn(load, { isForm: true }))
  /** Returns how often the form has asked by then. */
  const write = (after: number) => {
    vi.advanceTimersByTime(after)
    appEvents.emit('WRITING_BEGINS')
    return load.mock.calls.length
  }
  expect([SECOND, MINUTE, SECOND, MINUTE].map(write)).toEqual([0, 1, 1, 2])
})
