import { AppState } from 'react-native'
import { beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../core/AppEvents'
import { storage } from '../native/files/storage'
import { type AnalyticsEdition, FunnelAnalytics } from './ProductAnalytics'

const QUEUE = '@sorvik/production-analytics/global/v1/queue'
const edition: AnalyticsEdition = {
  isActive: true,
  environment: 'prod',
  path: '/api/user/analytics/',
  keys: {
    anonymousId: '@sorvik/production-analytics/global/v1/anonymous-id',
    queue: QUEUE,
    policy: '@sorvik/production-analytics/global/v1/policy',
  },
  switch: 'mayCollect',
}

interface Batch {
  kind: string
  token: string
  sessionId: string
  events: { eventName: string }[]
}

/** A server that accepts every batch, and a phone connected to it. */
function phone(host = 'https://api.example') {
  const batches: Batch[] = []
  const user = { id: '', token: '' }
  const server = { mayCollect: '1' as unknown, takes: (events: number) => events }
  const query = async <Data>(
    url: string,
    params: Record<string, unknown>,
    { headers }: { headers: Record<string, string> },
  ) => {
    if (url.endsWith('/getList')) return { data: { mayCollect: server.mayCollect } as Data }
    const { events, sessionId } = params as unknown as Batch
    batches.push({ kind: url.split('/').pop()!, token: headers['badge-auth-token']!, sessionId, events })
    return { data: { accepted: server.takes(events.length) } as Data }
  }
  const deps = {
    api: { query },
    region: {
      whenEnvReady: async () => {},
      getServiceSafely: async () => 'China',
      getEnv: () => 'prod',
      getApiHost: () => host,
    },
    session: { isLogin: () => user.id !== '', userId: () => user.id, authToken: () => user.token },
  }
  const analytics = new FunnelAnalytics(edition)
  const start = async () => {
    analytics.start(deps)
    await vi.advanceTimersByTimeAsync(0)
  }
  return { analytics, batches, user, server, start }
}

const names = (batch: Batch | undefined) => batch?.events.map(({ eventName }) => eventName)

beforeEach(() => void vi.useFakeTimers({ now: 1_800_000_000_000 }))

test('a guest who signs in stays the same visitor; each batch has one owner', async () => {
  const { analytics, batches, user, start } = phone()
  await start()
  analytics.track('login_prompt_shown')
  Object.assign(user, { id: '7', token: 'token-7' })
  analytics.track('auth_result', { result: 'success' })
  await vi.advanceTimersByTimeAsync(90_000)
  expect(batches.map(({ kind, token }) => [kind, token])).toEqual([
    ['anonymous', ''],
    ['anonymous', ''],
    ['authenticated', 'token-7'],
  ])
  expect(batches.map(names)).toEqual([['app_open'], ['login_prompt_shown'], ['auth_result']])
  expect(new Set(batches.map(({ sessionId }) => sessionId)).size).toBe(1)

  Object.assign(user, { id: '8', token: 'token-8' })
  analytics.track('chat_ready')
  await vi.advanceTimersByTimeAsync(30_000)
  expect(batches.at(-1)!.sessionId).not.toBe(batches[0]!.sessionId)
})

test('what somebody did before they signed out waits for them, and nobody else sends it', async () => {
  const { analytics, batches, user, server, start } = phone()
  const signIn = async (id: string) => {
    Object.assign(user, { id, token: id && `token-${id}` })
    if (!id) appEvents.emit('logout_success')
    await vi.advanceTimersByTimeAsync(60_000)
  }
  await signIn('7')
  server.takes = () => 0
  await start()
  analytics.track('chat_ready')
  await vi.advanceTimersByTimeAsync(0)
  await signIn('')
  server.takes = events => events
  batches.length = 0
  await signIn('8')
  analytics.track('chat_resumed')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(batches.map(names)).toEqual([['chat_resumed']])
  await signIn('7')
  analytics.track('chat_resumed')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(batches.slice(1).map(({ token }) => token)).toEqual(['token-7', 'token-7'])
  expect(batches.flatMap(names)).toContain('chat_ready')
})

test('every return to the app is counted, also the first one after a start that nobody saw', async () => {
  const { batches, start } = phone()
  vi.spyOn(AppState, 'currentState', 'get').mockReturnValue('background')
  await start()
  for (const state of ['active', 'active', 'background', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(batches.flatMap(names)).toEqual(['app_open', 'app_open', 'app_open'])
})

test('what the server didn’t take whole is sent again, also after a restart', async () => {
  const first = phone()
  first.server.takes = events => events - 1
  await first.start()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(first.batches.map(names)).toEqual([['app_open'], ['app_open']])

  const second = phone()
  await second.start()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(second.batches.flatMap(names)).toEqual(['app_open', 'app_open'])
})

test.each<[string, string, unknown]>([
  ['a server that forbids it', 'https://api.example', 0],
  ['a sandbox', 'http://localhost:8080', '1'],
])('%s gets nothing, and nothing is kept', async (_case, host, mayCollect) => {
  const { server, start, batches, analytics } = phone(host)
  server.mayCollect = mayCollect
  await start()
  analytics.track('chat_ready')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(batches).toEqual([])
  expect(JSON.parse((await storage.getItem(QUEUE)) ?? '[]')).toEqual([])
})

test('a long time without network keeps the newest events', async () => {
  const { analytics, batches, server, start } = phone()
  server.takes = () => 0
  await start()
  for (let index = 0; index < 320; index++) analytics.track('chat_send_attempt')
  await vi.advanceTimersByTimeAsync(1)
  expect(JSON.parse((await storage.getItem(QUEUE))!)).toHaveLength(300)
  server.takes = events => events
  await vi.advanceTimersByTimeAsync(30_000)
  expect(batches.at(-1)!.events).toHaveLength(50)
})
