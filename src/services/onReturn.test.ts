import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { appEvents } from '../core/AppEvents'
import { MINUTE, SECOND } from '../core/time'
import { onReturn } from './onReturn'

test('a screen asks again after a real absence, once the phone is online', () => {
  vi.useFakeTimers()
  const { lose, restore } = phoneLine()
  const load = vi.fn()
  onTestFinished(onReturn(load))
  /** Returns how often the screen has asked by then. */
  const away = (milliseconds: number, ...states: string[]) => {
    for (const state of states) appEvents.emit('APP_STATE_CHANGE', state)
    vi.advanceTimersByTime(milliseconds)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    return load.mock.calls.length
  }
  expect(away(2 * SECOND, 'inactive')).toBe(0)
  expect(away(MINUTE, 'inactive', 'background')).toBe(1)
  lose()
  expect(away(MINUTE, 'background')).toBe(1)
  restore()
  expect(load).toHaveBeenCalledTimes(2)
  lose()
  restore()
  expect(load).toHaveBeenCalledTimes(2)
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
