import { beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../core/AppEvents'
import { trace } from '../native/host/trace'
import type { Connectivity } from '../native/network'
import { Pages } from '../navigation/PageRegistrar'
import { buildTestAnalyticsEvent } from './AnalyticsEvent'
import { EventReporter, EventTracker } from './EventTracker'
import { ExposureTracker } from './ExposureTracker'
import { NetMonitor } from './NetStatus'
import { PageTimes } from './PageTimeTracker'
import { sanitizeRequestTelemetry } from './RequestTelemetry'

/** Events that the host got to send. */
const sent: Record<string, string>[] = []

beforeEach(() => {
  vi.useFakeTimers()
  sent.length = 0
  vi.spyOn(trace, 'send').mockImplementation((event, properties) => void sent.push({ event, ...properties }))
})

const context = {
  userId: () => '7',
  sessionChannel: () => 'toy_app',
  deviceIds: () => ['1', '2'],
  currentDeviceId: () => '5',
  virtualDeviceSerial: () => 'VAPP1',
  topPage: () => 'SquarePage',
  previousPage: () => 'ChatPage',
  attribution: () => ({ client_type: 'pembrix__app' }),
}

test('an event tells the state of the app, and its own fields win; foreign names stay here', () => {
  const tracker = new EventReporter()
  tracker.setContext(context)
  tracker.customEventWithNode('connect', { page: 'own', id: 5, 'a-b': 1, ok: true })
  expect(sent).toEqual([
    expect.objectContaining({
      event: 'app_custom',
      node: 'connect',
      page: 'own',
      ref_page: 'ChatPage',
      ok: 'true',
      userid_num: '7',
      bind_toy_id: '1,2',
      client_type: 'pembrix__app',
    }),
  ])
  expect(Object.keys(sent[0]!)).not.toContain('id')
  expect(Object.keys(sent[0]!)).not.toContain('a-b')
})

const cyclic: Record<string, unknown> = {}
cyclic.self = cyclic

test.each<[string, object, string]>([
  [
    'a role',
    { roleId: 3, characterNo: 'C3', roleData: { name: 'SECRET' } },
    '{"roleId":3,"characterNo":"C3"}',
  ],
  ['a page of the web', { url: 'https://h/SECRET?token=SECRET', title: 'SECRET' }, '{}'],
  ['somebody’s home', { address: { region: 'SECRET', detailAddress: 'SECRET' } }, '{}'],
  ['an order that can be paid', { orderNo: '7', payInfo: 'sign=SECRET' }, '{"orderNo":"7"}'],
  ['a store, which is no data', { store: cyclic }, '{}'],
])('of how a page was opened only ids and kinds are told: %s', (_case, properties, told) => {
  new EventReporter().pageEvent('SquarePage', properties)
  expect(sent).toEqual([expect.objectContaining({ page: 'square', ad_ext: told })])
})

test('only named pages report their stay, and not while the app is away', () => {
  const times = new PageTimes()
  const pages = new Pages()
  const screen = () => () => null
  pages.register({ SquarePage: screen, ChatPage: screen }, { MessageModal: screen })
  times.setup(pages)
  const stays = () => sent.map(({ page, difftime }) => [page, difftime])
  times.begin('SquarePage')
  times.begin('MessageModal')
  vi.advanceTimersByTime(200)
  appEvents.emit('APP_STATE_CHANGE', 'inactive')
  appEvents.emit('APP_STATE_CHANGE', 'background')
  vi.advanceTimersByTime(5000)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  vi.advanceTimersByTime(300)
  times.end('SquarePage')
  expect(stays()).toEqual([
    ['square', '200'],
    ['square', '300'],
  ])
  times.begin('SquarePage')
  vi.advanceTimersByTime(99)
  times.end('SquarePage')
  times.begin('ChatPage')
  vi.advanceTimersByTime(999)
  times.end('ChatPage')
  expect(stays()).toHaveLength(2)
})

test('a return to the app tells how long it was away', () => {
  const stop = ExposureTracker.initialize()
  for (const state of ['inactive', 'background', 'active', 'active']) {
    appEvents.emit('APP_STATE_CHANGE', state)
    vi.advanceTimersByTime(100)
  }
  stop()
  expect(sent).toEqual([expect.objectContaining({ from_state: 'background', suspend_duration: '200' })])
})

test('the first connection is announced once; an old host tells nothing', () => {
  const announced = vi.fn()
  const stop = appEvents.on('COMMON_NET_FIRSTCONNECTED', announced)
  let tell: (state: Connectivity) => void = () => {}
  const monitor = {
    watch: (listener: typeof tell) => {
      tell = listener
      return () => {}
    },
  }
  const status = new NetMonitor()
  status.initialize(monitor, '0.9.9')
  tell({ isConnected: false, type: 'none' })
  expect(status.isNetConnected()).toBe(true)
  status.initialize(monitor, '1.0.0')
  for (const isConnected of [false, true, false, true]) tell({ isConnected, type: 'wifi' })
  stop()
  expect(announced).toHaveBeenCalledTimes(1)
  expect(status.netInfoParam()).toEqual({ net_isconnect: true, network_type: 'wifi' })
})

test.each([
  ['/known?x=1', 2046, 12.7, { urlpath: '/known', code: '2046', timeInterval: 12 }],
  ['/api/user/138', '-100001', -1, { urlpath: 'unmapped', code: '-100001', timeInterval: 0 }],
  ['/x', 4501011, Number.NaN, { urlpath: 'unmapped', code: '-', timeInterval: 0 }],
])('what is told of a request to %s', (urlpath, code, timeInterval, expected) => {
  const statistics = { urlpath, code, timeInterval, responseTime: 0 }
  expect(sanitizeRequestTelemetry(statistics, { '/known': 'Known' })).toEqual({
    ...expected,
    responseTime: 0,
  })
})

test('a counted event keeps known words and plain ids only, and has to name a version', () => {
  const fields: object = {
    entryPoint: 'elsewhere',
    method: 'voice',
    roleId: 12345,
    productId: '1a',
    durationMs: 1.5,
  }
  const origin = { eventId: 'id', now: 5, platform: 'ios', appVersion: '1.9.29' } as const
  expect(buildTestAnalyticsEvent('chat_ready', fields, origin)).toEqual({
    eventId: 'id',
    eventName: 'chat_ready',
    occurredAtMs: 5,
    platform: 'ios',
    appVersion: '1.9.29',
    method: 'voice',
    roleId: '12345',
  })
  expect(buildTestAnalyticsEvent('chat_ready', fields, { ...origin, appVersion: '.1' })).toBeUndefined()
})

test('an event never fails, whether nothing is known yet or the host breaks', () => {
  vi.mocked(trace.send).mockImplementationOnce(() => {
    throw new Error('host')
  })
  EventTracker.lanuchEvent()
  EventTracker.lanuchEvent()
  expect(sent).toEqual([expect.objectContaining({ event: 'AppStart', userid_num: '-', page: '' })])
})
