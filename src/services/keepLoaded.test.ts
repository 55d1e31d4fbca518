import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { appEvents } from '../core/AppEvents'
import { MINUTE, SECOND } from '../core/time'
import { nativeToast } from '../native/toast'
import { DeviceListService } from './devices/DeviceListService'
import { keepLoaded } from './keepLoaded'
import { NoAnswer } from './requests/ApiResponse'

/** A screen that is open on a phone whose servers may be busy. */
function open(
  options?: Parameters<typeof keepLoaded>[1],
  fate: 'there' | 'missed unseen' | 'busy' = 'there',
) {
  vi.useFakeTimers()
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  const told = vi.spyOn(nativeToast, 'show')
  const line = phoneLine()
  const servers = { fate }
  const load = vi.fn(async () => {
    if (servers.fate === 'there') return
    const failure = new NoAnswer({ code: 500, message: 'busy' })
    if (servers.fate === 'busy') throw failure
  })
  onTestFinished(keepLoaded(load, options))
  const loads = () => load.mock.calls.splice(0).length
  return {
    line,
    servers,
    /** Number of loads since the last call. */
    loads,
    told: () => told.mock.calls.splice(0).length,
    async away(milliseconds: number, ...states: string[]) {
      for (const state of states) appEvents.emit('APP_STATE_CHANGE', state)
      await vi.advanceTimersByTimeAsync(milliseconds)
      appEvents.emit('APP_STATE_CHANGE', 'active')
      await vi.advanceTimersByTimeAsync(MINUTE)
      return loads()
    },
  }
}

test('a screen asks again after a real absence, and at each chance until it has all answers', async () => {
  const { line, servers, loads, away } = open()
  expect(loads()).toBe(1)
  expect(await away(2 * SECOND, 'inactive')).toBe(0)
  expect(await away(MINUTE, 'inactive', 'background')).toBe(1)
  servers.fate = 'missed unseen'
  // Some phones always say that they are offline.
  line.lose()
  expect(await away(MINUTE, 'background')).toBe(1)
  line.restore()
  expect(await away(2 * SECOND, 'inactive')).toBe(2)
  servers.fate = 'there'
  expect(await away(2 * SECOND, 'inactive')).toBe(1)
  line.lose()
  line.restore()
  expect(await away(2 * SECOND, 'inactive')).toBe(0)
})

test('what is loaded once is asked for again only until it is there', async () => {
  const { servers, loads, away } = open({ isOnce: true }, 'busy')
  loads()
  expect(await away(MINUTE, 'background')).toBe(1)
  servers.fate = 'there'
  expect(await away(MINUTE, 'background')).toBe(1)
  expect(await away(MINUTE, 'background')).toBe(0)
})

test('people hear why nothing is there, but not of a later reload that fails', async () => {
  const { servers, told, away } = open({}, 'busy')
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(told()).toBe(1)
  servers.fate = 'there'
  await away(SECOND, 'inactive')
  servers.fate = 'busy'
  await away(MINUTE, 'background')
  expect(told()).toBe(0)
})

test('a form also asks when people go on writing after a while, but not at each field', () => {
  const { loads } = open({ isForm: true })
  loads()
  const write = (after: number) => {
    vi.advanceTimersByTime(after)
    appEvents.emit('WRITING_BEGINS')
    return loads()
  }
  expect([SECOND, MINUTE / 2, MINUTE, MINUTE / 2, MINUTE / 2, MINUTE].map(write)).toEqual([0, 0, 1, 0, 0, 1])
})
