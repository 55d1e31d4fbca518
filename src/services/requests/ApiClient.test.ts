import { inspect } from 'node:util'
import { beforeEach, expect, test, vi } from 'vitest'
import { MORNING } from '../../../sandbox/testing/dice'
import { settings } from '../../config/settings'
import { appEvents } from '../../core/AppEvents'
import { addLogSink } from '../../core/log'
import { HOUR, SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { network } from '../../native/network'
import { nativeToast } from '../../native/toast'
import { mayBeStale } from '../RecentWrite'
import { toastError } from '../Toast'
import { RequestLayer, type RequestOptions } from './ApiClient'
import { type ApiResponse, NoAnswer, RequestFailure } from './ApiResponse'
import { apiSignHead } from './apiSignHead'
import { dataOrToast } from './dataOrToast'
import { decryptText, encryptText } from './requestCipher'
import { ServiceRegion } from './ServiceManager'

interface Received {
  url: string
  method?: string
  headers: Record<string, string>
  body?: string
}

const KEY = settings.cipherKeys.production

/** A phone in the Chinese market, with a server that returns `deps.answer`. */
function phone() {
  const region = new ServiceRegion({ isGlobal: false, isDebug: false })
  const received: Received[] = []
  const deps = {
    region,
    isOnline: true,
    /** The Date header of responses. */
    date: '',
    isNetConnected: () => deps.isOnline,
    answer: async (_request: Received): Promise<string> => JSON.stringify({ code: 0, data: { yes: true } }),
    fetch: async (url: string, request: RequestInit) => {
      const seen = { url, ...request, headers: request.headers } as Received
      received.push(seen)
      const text = await deps.answer(seen)
      return { text: async () => text, headers: new Headers({ date: deps.date }) }
    },
  }
  const session = { token: 'token-1' }
  const api = new RequestLayer(deps)
  api.setHeaderInfoProvider({
    getAuthToken: () => session.token,
    getVersion: () => '1.2.3',
    getDeviceId: () => 'phone-1',
    getChannelFrom: () => 'toy_app',
    getOSVersion: () => '18.0',
    getLongitude: () => '',
    getLatitude: () => '',
    getLanguage: () => 'ja-JP',
    getTimeZone: () => 'Asia/Tokyo',
    getAppId: () => 'toy',
    getCountry: () => 'China',
  })
  const answers = (...replies: (ApiResponse | string)[]) => {
    deps.answer = async () => {
      const reply = replies.length > 1 ? replies.shift() : replies[0]
      return typeof reply === 'string' ? reply : JSON.stringify(reply)
    }
  }
  return { api, deps, region, session, received, answers }
}

const failure = (promise: Promise<unknown>) =>
  promise.then(
    () => 'resolved',
    error => ({
      ...(error instanceof RequestFailure && { name: error.name, code: error.code }),
      ...(error instanceof NoAnswer && error.loss && { loss: error.loss }),
      message: error.message,
    }),
  )

beforeEach(() => void vi.useFakeTimers({ now: MORNING }))

test('a request waits for the region, and is signed over exactly what it sends', async () => {
  const { api, region, received } = phone()
  const headers = { lang: 'ko-KR' }
  const reply = api.mutate('/api/x', { name: '月', count: 1, none: undefined }, { headers })
  await vi.advanceTimersByTimeAsync(100)
  expect(received).toEqual([])
  await region.init()
  expect(await reply).toEqual({ code: 0, data: { yes: true } })
  const [request] = received
  expect(request).toMatchObject({
    url: `${settings.apiHosts.China.prod}/api/x`,
    method: 'POST',
    body: '{"name":"月","count":1}',
    headers: {
      'Content-Type': 'application/json',
      'badge-auth-token': 'token-1',
      'platform-version': '1.2.3',
      'device-id': 'phone-1',
      timezone: 'Asia/Tokyo',
      country: 'China',
      // The caller's own replace the common ones.
      ...headers,
    },
  })
  const { nonce = '', time = '', sign } = request!.headers
  expect(sign).toBe(
    apiSignHead({ body: request!.body!, nonce, url: '/api/x', time }, settings.signingKeys.release).sign,
  )
})

test('the signature is the one that the servers compute', () => {
  // echo -n 'body={"a":1}&key=k&time=5&url=/x&nonce=n' | openssl dgst -sha256 -hmac k
  const { sign } = apiSignHead({ body: '{"a":1}', nonce: 'n', url: '/x', time: '5' }, 'k')
  expect(sign).toBe('97ceb3c23760a6498bd8065cb8c0bdc7cdd54de36867359f9321a2f3bd67a6c4')
})

test('a request tells the servers’ time, whatever the phone’s clock and a hotel’s sign-in page say', async () => {
  const { api, region, received, deps, answers } = phone()
  await region.init()
  const sentAfter = async (date: number, answer: ApiResponse | string) => {
    deps.date = new Date(date).toUTCString()
    answers(answer)
    await api.query('/x').catch(() => {})
    await api.query('/x').catch(() => {})
    return Number(received.at(-1)!.headers.time)
  }
  const now = Date.now()
  expect(await sentAfter(now - HOUR, { code: 7 })).toBe(now - HOUR)
  expect(await sentAfter(0, '<html>')).toBe(now - HOUR)
  expect(await sentAfter(now, { code: 0 })).toBe(now)
  // Smaller differences may come from a slow response.
  expect(await sentAfter(now - 20 * SECOND, { code: 0 })).toBe(now)
  // The phone sleeps for an hour before it reads the response.
  deps.answer = async () => {
    vi.setSystemTime(now + HOUR)
    return '{"code":0}'
  }
  await api.query('/x')
  await api.query('/x')
  expect(Number(received.at(-1)!.headers.time)).toBe(now + HOUR)
})

test('a GET carries its parameters in the address and no body; nonces are never the same', async () => {
  const { api, region, received } = phone()
  await region.init()
  await api.get('/x', { a: 1 })
  await api.get('/x?b=2', { a: 1 })
  await api.query('/x', {})
  expect(received.map(({ url, body }) => [new URL(url).search, body])).toEqual([
    ['?a=1', undefined],
    ['?b=2&a=1', undefined],
    ['', undefined],
  ])
  expect(new Set(received.map(({ headers }) => headers.nonce)).size).toBe(3)
})

test('an encrypted call hides its parameters, and a sealed reply takes the place of the outer one', async () => {
  const { api, region, received, answers } = phone()
  await region.init()
  const nonce = '0123456789ab0123456789ab'
  const inner = JSON.stringify({ code: 2046, message: 'not enough' })
  answers({ code: 0, data: { json: encryptText(inner, KEY, nonce) } }, { code: 0, data: { plain: 1 } })
  const params = { mobile: '13800001111', params_encrypt: true }
  expect(await failure(api.query('/x', params))).toMatchObject({ code: 2046, message: 'not enough' })
  const body = received[0]!.body!
  expect(body).not.toContain('13800001111')
  expect(decryptText(JSON.parse(body).json, KEY)).toBe('{"mobile":"13800001111"}')
  expect(await api.query('/x', params)).toEqual({ code: 0, data: { plain: 1 } })
})

const UNKNOWN = t('common.text.unknown_error_please_try_again')

test.each<[string, object | string, unknown]>([
  ['null data becomes an empty record', { code: 200, data: null }, 'resolved'],
  ['a refusal keeps its words', { code: 7, message: 'no' }, { name: 'Refusal', code: 7, message: 'no' }],
  ['one without words has none', '{"code":7,"message":null}', { name: 'Refusal', code: 7, message: '' }],
  ['some name their code in the data', { data: { code: 61004 } }, { name: 'Refusal', code: 61004 }],
  ['a server in trouble keeps its words', { code: 502, message: 'x' }, { name: 'NoAnswer', message: 'x' }],
  ['a text is no success, and no refusal', { code: '0' }, { name: 'NoAnswer' }],
  ['nor is a record without a code', { data: { id: 1 } }, { name: 'NoAnswer' }],
  ['a gateway’s page has words for people', '<html>', { name: 'NoAnswer', message: UNKNOWN }],
  ['and so has a JSON that is no envelope', '[]', { name: 'NoAnswer', message: UNKNOWN }],
])('%s', async (_case, reply, outcome) => {
  const { api, region, answers } = phone()
  await region.init()
  answers(typeof reply === 'string' ? reply : JSON.stringify(reply))
  const seen = await failure(api.query('/x'))
  if (typeof outcome === 'string') expect(seen).toBe(outcome)
  else expect(seen).toMatchObject(outcome as object)
})

test('a field that is null is a missing one unless null says something; a list keeps its places', async () => {
  const { api, region, answers } = phone()
  await region.init()
  const text =
    '{"code":0,"message":null,"data":{"name":null,"supportedLanguages":null,"list":[null,{"end":null,"start":0}]}}'
  const json = encryptText(text, KEY, '0123456789ab0123456789ab')
  answers(text, { code: 0, data: { json } })
  const read = { code: 0, data: { supportedLanguages: null, list: [null, { start: 0 }] } }
  expect(await api.query('/x')).toStrictEqual(read)
  expect(await api.query('/x', { params_encrypt: true })).toStrictEqual(read)
})

test('a host outside the product is told no session token, and answers as it likes', async () => {
  const { api, region, received, answers } = phone()
  await region.init()
  answers('{"country":"JP"}')
  const address = `https://${settings.geolocationHost}/json`
  expect(await api.get(address)).toEqual({ country: 'JP' })
  expect(received[0]).toMatchObject({ url: address, headers: { 'badge-auth-token': '' } })
})

test.each<[string, RequestOptions, newToken: string, times: number]>([
  ['ends the session that sent the request', {}, 'token-1', 1],
  ['to a call that minds itself ends nothing', { suppressLoginOnUnauthorized: true }, 'token-1', 0],
  ['that comes after another login ends nothing', {}, 'token-2', 0],
])('a 401 %s', async (_case, options, newToken, times) => {
  const { api, region, deps, session } = phone()
  await region.init()
  deps.answer = async () => {
    session.token = newToken
    return '{"code":401}'
  }
  const asked = vi.fn()
  const stop = appEvents.on('need_login', asked)
  expect(await failure(api.query('/x', {}, options))).toMatchObject({ code: 401 })
  expect(asked).toHaveBeenCalledTimes(times)
  stop()
})

test('a caller can end a request at any time, and nothing is sent later', async () => {
  const { api, region, received, deps } = phone()
  const early = new AbortController()
  const waiting = failure(api.query('/x', {}, { signal: early.signal }))
  early.abort()
  expect(await waiting).toEqual({ message: 'Request cancelled' })
  await region.init()
  expect(received).toEqual([])

  deps.answer = () => new Promise(() => {})
  const late = new AbortController()
  const flying = failure(api.query('/x', {}, { signal: late.signal }))
  await vi.advanceTimersByTimeAsync(1)
  late.abort()
  expect(await flying).toEqual({ message: 'Request cancelled' })
})

test('what is loaded while a change is on its way may be the old value', () => {
  vi.useFakeTimers({ now: Date.now() + HOUR })
  const { api, deps } = phone()
  deps.answer = () => new Promise(() => {})
  void api.query('/api/lamp/show')
  expect(mayBeStale()).toBe(false)
  void api.mutate('/api/lamp/buy')
  expect(mayBeStale()).toBe(true)
})

test('no reply in time, or no network at all, is told in different words', async () => {
  const { api, region, deps } = phone()
  await region.init()
  deps.answer = () => new Promise(() => {})
  const slow = failure(api.query('/x', {}, { timeout: 0 }))
  await vi.advanceTimersByTimeAsync(29_999)
  expect(await Promise.race([slow, 'still waiting'])).toBe('still waiting')
  await vi.advanceTimersByTimeAsync(1)
  expect(await slow).toMatchObject({ message: 'Network request failed' })

  deps.isOnline = false
  deps.answer = () => Promise.reject(new TypeError('Failed to fetch'))
  expect(await failure(api.query('/x'))).toMatchObject({ code: '-100001' })
})

test('a request ends without an answer as soon as the phone loses its line', async () => {
  const { api, region, deps } = phone()
  await region.init()
  const watched = vi.spyOn(network, 'watch')
  const { promise: hanging, resolve: answer } = Promise.withResolvers<string>()
  deps.answer = () => hanging
  const after = async (...states: boolean[]) => {
    const request = failure(api.query('/x'))
    await vi.advanceTimersByTimeAsync(0)
    const [tell] = watched.mock.lastCall!
    for (const isConnected of states) tell({ isConnected, type: 'cellular' })
    return request
  }
  const lost = { name: 'NoAnswer', message: 'Network request failed', loss: 'cut' }
  expect(await after(true, false)).toMatchObject(lost)
  expect(await after(false, true, false)).toMatchObject(lost)
  // Only iPhones report it.
  deps.isOnline = false
  const words = t('request.text.network_abnormality_detected_please_chec')
  expect(await after(true, false)).toMatchObject({ code: '-100001', message: words, loss: 'cut' })
  // Some phones always say that they are offline.
  watched.mockImplementation(listener => {
    listener({ isConnected: false, type: 'none' })
    return () => {}
  })
  const working = after(false)
  await vi.advanceTimersByTimeAsync(SECOND)
  answer('{"code":0}')
  expect(await working).toBe('resolved')
})

test('who awaits data alone gets it, or reads why there is none', async () => {
  const { api, region, answers } = phone()
  await region.init()
  const shown = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  answers({ code: 0 }, { code: 5, message: 'Server full' })
  expect(await dataOrToast(api.query('/x'))).toEqual({})
  expect(shown).not.toHaveBeenCalled()
  expect(await dataOrToast(api.query('/x'))).toBeUndefined()
  expect(shown).toHaveBeenCalledWith({ message: 'Server full', duration: 'short' })
})

/** Private data that must never appear in the log. */
const PRIVATE = { name: '林小雨', idNumber: '310101199001011234', code: 'wechat-code', token: 'delete-token' }

test.each<[string, ReturnType<typeof phone>['deps']['answer']]>([
  ['is refused', async ({ body }) => JSON.stringify({ code: 9, message: `No: ${body}`, data: body })],
  ['gets no answer', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['gets an answer that can’t be read', async ({ body }) => `<html>${body}</html>`],
])('a request that %s leaves neither parameters nor the server’s words in the log', async (_case, answer) => {
  const { api, region, deps } = phone()
  await region.init()
  deps.answer = answer
  const written: string[] = []
  const stop = addLogSink((_level, ...line) => written.push(inspect(line, { depth: 9, showHidden: true })))
  await api.get('/x', PRIVATE).catch(toastError)
  await dataOrToast(api.query('/x', PRIVATE))
  stop()
  expect(written.length).toBeGreaterThan(1)
  for (const secret of Object.values(PRIVATE)) expect(written.join()).not.toContain(secret)
})
