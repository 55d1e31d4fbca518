import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'
import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../src/core/AppEvents'
import { SECOND } from '../../src/core/time'
import { network } from '../../src/native/network'

vi.mock('expo-network', () => ({ addNetworkStateListener: vi.fn(), getNetworkStateAsync: vi.fn() }))

const WIFI = { isConnected: true, type: 'WIFI' } as NetworkState
const MOBILE = { isConnected: true, type: 'CELLULAR' } as NetworkState
const NONE = { isConnected: false, type: 'NONE' } as NetworkState

const appears = () => appEvents.emit('APP_STATE_CHANGE', 'active')

test('one subscription serves everybody, and a late answer of the system changes nothing', async () => {
  const answer = Promise.withResolvers<NetworkState>()
  vi.mocked(getNetworkStateAsync).mockReturnValueOnce(answer.promise)
  const [first, second] = [vi.fn(), vi.fn()]
  network.watch(first)
  first.mockClear()
  const [report] = vi.mocked(addNetworkStateListener).mock.lastCall!
  report(WIFI)
  answer.resolve(NONE)
  await answer.promise
  network.watch(second)()
  // The signal's strength has changed.
  report({ ...WIFI })
  expect([first, second].map(({ mock }) => mock.calls)).toEqual(
    Array(2).fill([[{ isConnected: true, type: 'wifi' }]]),
  )

  // The line was lost while the app slept.
  vi.mocked(getNetworkStateAsync).mockResolvedValueOnce(NONE)
  appears()
  await vi.waitFor(() => expect(first).toHaveBeenLastCalledWith({ isConnected: false, type: 'none' }))
  expect(second).toHaveBeenCalledTimes(1)
  expect(addNetworkStateListener).toHaveBeenCalledTimes(1)
})

test('a phone that is online never counts as offline for long', async () => {
  vi.useFakeTimers()
  const states: unknown[] = []
  onTestFinished(network.watch(({ type }) => states.push(type)))
  const [report] = vi.mocked(addNetworkStateListener).mock.lastCall!
  const ask = () => {
    const { promise, resolve } = Promise.withResolvers<NetworkState>()
    vi.mocked(getNetworkStateAsync).mockReturnValueOnce(promise)
    appears()
    return resolve
  }
  report(WIFI)
  states.length = 0

  // The system repeats its state while it is asked.
  const answerLate = ask()
  report({ ...WIFI })
  answerLate(NONE)
  // Of two questions the first is answered last.
  const [answerFirst, answerSecond] = [ask(), ask()]
  answerSecond(WIFI)
  await vi.advanceTimersByTimeAsync(0)
  answerFirst(NONE)
  // An iPhone that doesn't know says that it is offline after five seconds.
  const answerInDoubt = ask()
  await vi.advanceTimersByTimeAsync(5 * SECOND)
  answerInDoubt(NONE)
  await vi.advanceTimersByTimeAsync(0)
  expect(states).toEqual([])

  // What was sent over Wi-Fi ends before anything is sent over mobile data; the way back interrupts nothing.
  report(MOBILE)
  expect(states).toEqual(['none'])
  await vi.advanceTimersByTimeAsync(0)
  report(WIFI)
  expect(states).toEqual(['none', 'cellular', 'wifi'])
  // What an app that was asleep during the change has sent since isn't interrupted.
  ask()(MOBILE)
  await vi.advanceTimersByTimeAsync(0)
  report(WIFI)
  expect(states.slice(3)).toEqual(['cellular', 'wifi'])
  // The line is lost on the way to mobile data.
  report(MOBILE)
  report(NONE)
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(states.slice(5)).toEqual(['none'])
})
