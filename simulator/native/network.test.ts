import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'
import { expect, test, vi } from 'vitest'
import { appEvents } from '../../src/core/AppEvents'
import { network } from '../../src/native/network'

vi.mock('expo-network', () => ({ addNetworkStateListener: vi.fn(), getNetworkStateAsync: vi.fn() }))

const WIFI = { isConnected: true, type: 'WIFI' } as NetworkState
const NONE = { isConnected: false, type: 'NONE' } as NetworkState

test('one subscription serves everybody, and a late answer of the system changes nothing', async () => {
  const answer = Promise.withResolvers<NetworkState>()
  vi.mocked(getNetworkStateAsync).mockReturnValueOnce(answer.promise)
  const [first, second] = [vi.fn(), vi.fn()]
  network.watch(first)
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
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.waitFor(() => expect(first).toHaveBeenLastCalledWith({ isConnected: false, type: 'none' }))
  expect(second).toHaveBeenCalledTimes(1)
  expect(addNetworkStateListener).toHaveBeenCalledTimes(1)
})
