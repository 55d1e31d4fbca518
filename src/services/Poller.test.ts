import { AppState } from 'react-native'
import { beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../core/AppEvents'
import { SECOND } from '../core/time'
import { network } from '../native/network'
import { DeviceListService } from './devices/DeviceListService'
import { Poller } from './Poller'
import { mayBeStale, noteChange } from './RecentWrite'
import { Refusal } from './requests/ApiResponse'

beforeEach(() => void vi.useFakeTimers())
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND)
const watching = () => new Poller({ every: 3 * SECOND })
const notYet = () => vi.fn(async (_signal: AbortSignal) => false)

test('a failed question is told and asked again until it’s done', async () => {
  const answers = [() => Promise.reject(new Error('no network')), () => false, () => true]
  const ask = vi.fn(async () => answers[ask.mock.calls.length - 1]!())
  await expect(watching().poll('picture', ask)).rejects.toThrow('no network')
  await pass(60)
  expect(ask).toHaveBeenCalledTimes(3)
})

test.each(['background', 'inactive'] as const)(
  'an app that is in the state "%s" asks nothing; back in it people hear at once',
  async away => {
    const state = vi.spyOn(AppState, 'currentState', 'get').mockReturnValue(away)
    const poller = watching()
    const ask = notYet()
    const first = poller.poll('film', ask)
    await pass(30)
    expect(ask).toHaveBeenCalledTimes(0)
    state.mockReturnValue('active')
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await expect(first).resolves.toBe(false)
    expect(ask).toHaveBeenCalledTimes(1)
    await pass(3)
    expect(ask).toHaveBeenCalledTimes(2)
    poller.end()
  },
)

test('a question that failed offline is repeated once the phone is online, any other not', async () => {
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  const connection = vi.spyOn(network, 'watch')
  const poller = watching()
  const ask = notYet().mockRejectedValueOnce(new Error('no network'))
  poller.poll('state', ask).catch(() => {})
  const [tell] = connection.mock.lastCall!
  for (const _loss of ['first', 'second']) {
    await pass(0)
    for (const isConnected of [false, true]) tell({ isConnected, type: 'wifi' })
  }
  expect(ask).toHaveBeenCalledTimes(2)
  poller.end()
  DeviceListService.setVirtualDevice(null)
})

test('whoever asks anew takes the place of the one before, whose late answer nobody hears', async () => {
  const poller = watching()
  const [old, ask] = [notYet(), notYet()]
  old.mockReturnValue(new Promise(() => {}))
  const first = poller.poll('outfit', old)
  void poller.poll('outfit', ask)
  await expect(first).resolves.toBe(false)
  expect(old.mock.lastCall![0].aborted).toBe(true)
  await pass(3)
  expect([old, ask].map(({ mock }) => mock.calls.length)).toEqual([1, 2])
  poller.end()
})

test.each<[string, (poller: Poller) => void, number]>([
  ['stopped', poller => poller.stop('order'), 1],
  ['ended with its screen', poller => poller.end(), 0],
  ['ended with the session', () => appEvents.emit('logout_success'), 1],
])(
  'a watch that was %s asks no more, and only a screen that is there begins anew',
  async (_case, end, after) => {
    const poller = watching()
    const ask = notYet()
    void poller.poll('order', ask)
    await pass(4)
    expect(ask).toHaveBeenCalledTimes(2)
    end(poller)
    await pass(30)
    expect(ask).toHaveBeenCalledTimes(2)
    void poller.poll('order', ask)
    expect(ask).toHaveBeenCalledTimes(2 + after)
    poller.end()
  },
)

test('an order that the servers have known is followed on, however often they refuse later', async () => {
  const poller = new Poller({ every: 3 * SECOND, onNotFound() {} })
  const ask = notYet()
    .mockResolvedValueOnce(false)
    .mockRejectedValue(new Refusal({ code: 500 }))
  await poller.poll('order', ask)
  await pass(60)
  expect(ask).toHaveBeenCalledTimes(21)
  poller.end()
})

test('other servers may not know yet that work has just ended, but know what ended long ago', async () => {
  for (const answers of [[true], [false, true]]) {
    await pass(60)
    const ask = vi.fn(async () => answers[ask.mock.calls.length - 1]!)
    await watching().poll('order', ask)
    await pass(4)
    expect(mayBeStale()).toBe(answers.length > 1)
  }
})

test('work that had ended before is no news, however often it is asked about after a change', async () => {
  noteChange()
  const ask = vi.fn(async () => true)
  await watching().poll('outfit', ask, true)
  await pass(4)
  expect([ask.mock.calls.length, mayBeStale()]).toEqual([3, false])
})

test.each([false, true])('whom the servers don’t know asks once; just ordered: %s', async isOrdered => {
  const ask = vi.fn(() => Promise.reject(new Refusal({ code: '401' })))
  await expect(watching().poll('order', ask, isOrdered)).rejects.toThrow(Refusal)
  await pass(30)
  expect(ask).toHaveBeenCalledTimes(1)
})
