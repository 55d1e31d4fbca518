import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { MINUTE, SECOND } from '../../core/time'
import { network } from '../../native/network'
import { nativeToast } from '../../native/toast'
import { DeviceListService } from '../devices/DeviceListService'
import { noteChange } from '../RecentWrite'
import { NoAnswer } from '../requests/ApiResponse'
import { resetShownErrors } from '../Toast'
import { ServerRecord } from './ServerRecord'

const settled = () => new Promise(setImmediate)

function open(isReasonShown = false) {
  resetShownErrors()
  const told = vi.spyOn(nativeToast, 'show')
  const asked: PromiseWithResolvers<string>[] = []
  const record = new ServerRecord(
    () => {
      asked.push(Promise.withResolvers())
      return asked.at(-1)!.promise
    },
    { isReasonShown },
  )
  const refuse = (message = 'busy') => {
    asked.at(-1)!.reject(new NoAnswer({ code: 500, message }))
    return settled()
  }
  return { record, asked, refuse, told: () => told.mock.calls.length }
}

test('a failure leaves what was there, and is over as soon as somebody asks again', async () => {
  const { record, asked, refuse, told } = open()
  void record.load()
  expect(record).toMatchObject({ isPending: true, isFailed: false })
  await refuse()
  expect(record).toMatchObject({ isPending: false, isFailed: true })
  void record.load()
  expect(record.isPending).toBe(true)
  asked[1]!.resolve('tea')
  await settled()
  void record.refresh()
  expect(record).toMatchObject({ value: 'tea', isRefreshing: true })
  await refuse()
  expect(record).toMatchObject({ value: 'tea', isRefreshing: false, isFailed: false })
  expect(told()).toBe(2)
})

test('a failure that the screen shows is no toast as well, unless something else stands there', async () => {
  const { record, asked, refuse, told } = open(true)
  void record.load()
  await refuse()
  expect([record.reason, told()]).toEqual(['busy', 0])
  void record.load()
  asked[1]!.resolve('tea')
  await settled()
  void record.load()
  await refuse('still busy')
  expect([record.reason, told()]).toEqual(['', 1])
})

test('whoever has to know waits for the newest answer, and asks again after a failure', async () => {
  const { record, asked, refuse, told } = open()
  record.start()
  const first = record.ensureLoaded()
  void record.load()
  asked[1]!.resolve('tea')
  expect(await first).toBe('tea')
  expect(await record.ensureLoaded()).toBe('tea')
  expect(asked).toHaveLength(2)

  // The refresh fails: the old value stays visible, but no longer counts as known.
  void record.refresh()
  const second = record.ensureLoaded()
  await refuse()
  expect(await second).toBeUndefined()
  expect(told()).toBe(1)
  const third = record.ensureLoaded()
  asked[3]!.resolve('coffee')
  expect(await third).toBe('coffee')

  void record.load()
  const last = record.ensureLoaded()
  record.end()
  expect(await last).toBeUndefined()
  expect(asked).toHaveLength(5)
})

test('a reload takes what a slow server answers, and is repeated after a change, for one that is behind', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { record, asked } = open()
  void record.load()
  asked[0]!.resolve('tea')
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(asked).toHaveLength(1)
  const isLoaded = record.load()
  await vi.advanceTimersByTimeAsync(4 * SECOND)
  noteChange()
  await vi.advanceTimersByTimeAsync(4 * SECOND)
  asked[1]!.resolve('coffee')
  expect([await isLoaded, record.value]).toEqual([true, 'coffee'])
  await vi.advanceTimersByTimeAsync(SECOND)
  asked[2]!.resolve('milk')
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect([record.value, asked.length]).toEqual(['milk', 4])
  asked[3]!.resolve('honey')
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect([record.value, asked.length]).toEqual(['honey', 4])

  void record.load()
  asked[4]!.resolve('juice')
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(asked).toHaveLength(5)

  noteChange()
  void record.load()
  asked[5]!.resolve('tea')
  await vi.advanceTimersByTimeAsync(SECOND / 4)
  record.end()
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(asked).toHaveLength(6)
})

test.each([0, 1])(
  'screen %i of two that share a record closes: the other is still kept up to date',
  async first => {
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    const { record, asked } = open()
    const screens = [record.start(), record.start()]
    screens[first]!()
    asked.at(-1)!.resolve('tea')
    await vi.advanceTimersByTimeAsync(SECOND)
    expect([record.value, asked.length]).toEqual(['tea', 2])
    const leaveFor = async (time: number) => {
      appEvents.emit('APP_STATE_CHANGE', 'background')
      await vi.advanceTimersByTimeAsync(time)
      appEvents.emit('APP_STATE_CHANGE', 'active')
    }
    await leaveFor(MINUTE)
    expect(asked).toHaveLength(3)
    screens[1 - first]!()
    await leaveFor(MINUTE)
    expect(asked).toHaveLength(3)
  },
)

test('a request that hangs since the phone was offline for a moment keeps nobody waiting', async () => {
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  const connection = vi.spyOn(network, 'watch')
  const { record, asked } = open()
  onTestFinished(record.start())
  const reconnect = () => {
    for (const isConnected of [false, true])
      for (const [tell] of connection.mock.calls) tell({ isConnected, type: 'wifi' })
  }
  reconnect()
  asked.at(-1)!.resolve('tea')
  await settled()
  expect(record.value).toBe('tea')
  reconnect()
  expect(asked).toHaveLength(2)
})
