import { expect, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { HOUR, SECOND } from '../../core/time'
import { network } from '../../native/network'
import { renewExpired } from './renewExpired'

test('pictures whose addresses have expired in the background are asked for anew, once, and only online', async () => {
  vi.useFakeTimers()
  const sign = () => ({ url: `https://media/1.webp?Expires=${(Date.now() + HOUR) / SECOND}` })
  let rows = [sign()]
  const load = vi.fn(async () => {
    rows = [sign()]
  })
  const watch = vi.spyOn(network, 'watch')
  const stop = renewExpired(() => rows, load)
  const connect = (isConnected: boolean) => watch.mock.calls[0]![0]({ isConnected, type: 'wifi' })
  const returnAfter = async (time: number) => {
    await vi.advanceTimersByTimeAsync(time)
    for (const state of ['background', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
    return load.mock.calls.length
  }
  expect([await returnAfter(HOUR / 2), await returnAfter(HOUR), await returnAfter(0)]).toEqual([0, 1, 1])
  connect(false)
  expect(await returnAfter(2 * HOUR)).toBe(1)
  connect(true)
  expect(load).toHaveBeenCalledTimes(2)
  stop()
  expect(await returnAfter(2 * HOUR)).toBe(2)
})
