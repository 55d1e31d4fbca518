import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storage } from '../../../native/files/storage'
import { deviceIdentity } from '../../../native/host/deviceIdentity'
import { failureOf } from '../../../services/requests/ApiResponse'
import * as Toast from '../../../services/Toast'
import { ChatVM } from '../ChatVM'
import { FakeServer } from '../testing/FakeServer'
import { FakeSocket } from '../testing/FakeSocket'
import { openChat, passTime } from '../testing/openChat'
import { SilentServer } from '../testing/SilentServer'
import { CLIENT_ID_KEY, getOrCreateClientId } from './clientId'

const AUTH = 'authDeviceLoginEncrypt'

let server: FakeServer
let chat: ChatVM
beforeEach(() => {
  vi.useFakeTimers()
  server = new FakeServer()
  chat = new ChatVM()
})
afterEach(() => chat.end())

/** Device authentication fails this many times before it succeeds. */
function failFirst(failures: number) {
  const answer = server.answers[AUTH]
  const auth = vi.fn(params => {
    if (auth.mock.calls.length <= failures) throw new Error('offline')
    return answer?.(params)
  })
  server.answers[AUTH] = auth
  return auth
}

test('who asks for a connection while one is being made shares it', async () => {
  const auth = failFirst(0)
  chat.start()
  void chat.connection.initializeVirtualDeviceAndConnect()
  await passTime()
  expect(auth).toHaveBeenCalledTimes(1)
  expect(server.sent('hello')).toHaveLength(1)
})

test('a connection that is back before the phone tries again isn’t made a second time', async () => {
  chat.start()
  await passTime()
  server.drop()
  await passTime(1000)
  void chat.connection.initializeVirtualDeviceAndConnect()
  await passTime(5000)
  expect(server.sent('hello')).toHaveLength(2)
})

test('abroad a cold start that fails is tried again every two seconds, without a word', async () => {
  const auth = failFirst(2)
  chat.start()
  await passTime(3900)
  expect(chat.model.status).toBe('idle')
  await passTime(200)
  expect(auth).toHaveBeenCalledTimes(3)
  expect(chat.model.status).toBe('connected')
})

test('a server that refuses the phone is quoted for as long as it does; the network isn’t blamed', async () => {
  const answer = server.answers[AUTH]!
  server.answers[AUTH] = () => {
    throw failureOf({ code: 500, message: 'The servers are busy.' })
  }
  chat.start()
  await passTime(10_000)
  expect(chat.connection).toMatchObject({ isOffline: true, refusal: 'The servers are busy.' })
  server.answers[AUTH] = answer
  await passTime(2000)
  expect(chat.connection).toMatchObject({ isOffline: false, refusal: '' })
})

test('after the first scene a failure is told once, and tried again until the device is known', async () => {
  const toast = vi.spyOn(Toast, 'toastError')
  failFirst(3)
  chat.start()
  await passTime()
  chat.connection.coldStart.finish()
  await passTime(6100)
  expect(toast).toHaveBeenCalledTimes(1)
  expect(chat.model.status).toBe('connected')
})

test('a role that the user chooses while the device is asked for does not keep the phone from connecting', async () => {
  const answer = server.answers[AUTH]
  const late = Promise.withResolvers<void>()
  server.answers[AUTH] = params => late.promise.then(() => answer?.(params))
  chat.start()
  await passTime()
  chat.connection.coldStart.finish()
  late.resolve()
  await passTime()
  expect(chat.model.status).toBe('connected')
})

test('abroad a start that hangs is given up after 50 seconds and begun anew', async () => {
  const answer = server.answers[AUTH]
  server.answers[AUTH] = () => new Promise(() => {})
  chat.start()
  await passTime(49_000)
  server.answers[AUTH] = params => answer?.(params)
  expect(chat.model.status).toBe('idle')
  await passTime(2000)
  expect(chat.model.status).toBe('connected')
})

test('a new device is bound to its guest once it is online, and only once', async () => {
  const polls: string[] = []
  const answer = server.answers[AUTH]
  server.answers[AUTH] = params => ({ ...(answer?.(params) as object), bound: false })
  server.answers.queryDeviceOnlineStatus = () => {
    polls.push('online?')
    return { deviceStatus: polls.length > 1 ? 'ready' : 'offline' }
  }
  server.answers.asyncBindForGuest = ({ toySn, userId }) => void polls.push(`bind ${toySn} to ${userId}`)
  server.answers.queryBindResultForGuest = () => {
    polls.push('bound?')
    return { bindStatus: 'BOUND' }
  }
  chat.start()
  await passTime(10_000)
  expect(polls).toEqual(['online?', 'online?', 'bind VAPP1 to 5', 'bound?'])
  server.drop()
  await passTime(10_000)
  expect(polls).toHaveLength(4)
})

test('who stays without a connection is told after a while, and no longer when it is back', async () => {
  const { server, chat } = await openChat()
  server.drop()
  await passTime(2000)
  expect([chat.model.status, chat.connection.isOffline]).toEqual(['connected', false])
  vi.stubGlobal(
    'WebSocket',
    class {
      static readonly OPEN = 1
      constructor() {
        throw new Error('no network')
      }
    },
  )
  server.drop()
  await passTime(4900)
  expect(chat.connection.isOffline).toBe(false)
  await passTime(200)
  expect(chat.connection.isOffline).toBe(true)
})

test('a socket that took too long to open is closed as soon as it does, beside the one that replaced it', async () => {
  const sockets: FakeSocket[] = []
  vi.stubGlobal(
    'WebSocket',
    class extends FakeSocket {
      constructor() {
        super()
        sockets.push(this)
      }
    },
  )
  chat.start()
  await passTime(20_000)
  for (const socket of sockets) socket.open()
  expect(sockets.map(({ readyState, heard }) => [readyState, heard.length > 0])).toEqual([
    [3, false],
    [1, true],
  ])
})

test('a lost socket comes back after two seconds, with the session that it had', async () => {
  const { server, chat } = await openChat()
  const { sessionId } = chat.model
  server.drop()
  expect(chat.model.status).toBe('disconnected')
  await passTime(1900)
  expect(server.sent('hello')).toHaveLength(1)
  await passTime(100)
  expect(server.sent('hello').at(-1)).toMatchObject({ session_id: sessionId })
  expect(chat.model.status).toBe('connected')
  await passTime(5000)
  expect(server.sent('ping')).toHaveLength(1)
  chat.end()
  server.drop()
  await passTime(10_000)
  expect(server.sent('hello')).toHaveLength(2)
})

test('a server that takes each call and hangs up is away', async () => {
  const { server, chat } = await openChat()
  server.hangsUp = true
  server.drop()
  await passTime(5100)
  expect(chat.connection.isOffline).toBe(true)
  await passTime(10_000)
  expect(chat.connection.isOffline).toBe(true)
  server.hangsUp = false
  await passTime(2000)
  expect(chat.connection.isOffline).toBe(false)
})

test('a line that died without a word is found dead by the next message, whose retry is heard', async () => {
  const home = await openChat()
  const { server, chat } = home
  server.freezeConnection()
  await passTime(60_000)
  await home.say('hello')
  await passTime(30_000)
  expect(home.screen).toEqual({ shown: 'you: hello', retry: true })
  void chat.turn.retrySendText()
  await passTime()
  expect(server.sent('device_text_retry')).toMatchObject([{ text: 'hello', status_only: false }])
})

test('a line that died while the role spoke is found dead by whoever breaks in, within moments', async () => {
  const home = await openChat()
  const { server, chat } = home
  await home.say('hello')
  server.say({ type: 'tts', state: 'start' })
  await passTime(100)
  server.freezeConnection()
  await home.say('stop')
  await passTime(5000)
  expect(home.screen).toEqual({ shown: 'you: stop', retry: true })
  void chat.turn.retrySendText()
  await passTime()
  expect(server.lastWords).toBe('stop')
})

test('a server that takes the call and says nothing is called anew', async () => {
  const silent = new SilentServer([])
  chat.start()
  await passTime(14_000)
  expect(chat.model.status).toBe('connecting')
  await passTime(1000)
  expect(chat.model.status).toBe('error')
  await passTime(2000)
  silent.open()
  expect(chat.model.status).toBe('connected')
  await passTime(20_000)
  expect(chat.model.status).toBe('connected')
})

test.each([
  ['a minute, and goes on', 60_000, 1],
  ['an hour, and connects anew: the line may be dead', 3_600_000, 2],
])('the phone slept for %s', async (_case, time, connections) => {
  const { server, chat } = await openChat()
  await passTime(5000)
  vi.setSystemTime(Date.now() + time)
  await passTime(5000)
  expect(server.sent('hello')).toHaveLength(connections)
  expect(chat.model.status).toBe('connected')
})

test('an installation keeps its id; the plain storage of older versions moves to the keychain', async () => {
  await deviceIdentity.saveKeychainValue(CLIENT_ID_KEY, '')
  await storage.setItem(CLIENT_ID_KEY, 'app:old')
  expect(await getOrCreateClientId()).toBe('app:old')
  expect(await storage.getItem(CLIENT_ID_KEY)).toBeNull()
  expect(await getOrCreateClientId()).toBe('app:old')
  await deviceIdentity.saveKeychainValue(CLIENT_ID_KEY, '')
  const id = await getOrCreateClientId()
  expect(id).toMatch(/^app:[0-9a-z]{2}(:[0-9a-z]{2}){4}$/)
  expect(await getOrCreateClientId()).toBe(id)
})
