import { inspect } from 'node:util'
import { expect, onTestFinished, test, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { addLogSink } from '../../core/log'
import { AudioManager } from '../../native/media/audio'
import { AppRestart } from '../../services/AppRestart'
import { LoginCoordinator, type LoginResult } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { ApiClient } from '../../services/requests/ApiClient'
import { ServiceManager } from '../../services/requests/ServiceManager'
import { LocalCacheStore } from '../../services/saved/LocalCacheStore'
import { ChatVM } from './ChatVM'

/** Moves the clock until the condition is true. */
async function until(isSo: () => boolean) {
  for (let step = 0; step < 200 && !isSo(); step++) await vi.advanceTimersByTimeAsync(50)
  expect(isSo(), String(isSo)).toBe(true)
}

/** The home screen's store, connected to the sandbox's servers in the same process. */
async function openHome() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.stubGlobal('WebSocket', sandbox.WebSocket)
  await ServiceManager.init()
  const chat = new ChatVM()
  onTestFinished(() => {
    chat.end()
    vi.useRealTimers()
    vi.unstubAllGlobals()
    vi.restoreAllMocks()
  })
  chat.start()
  await until(() => chat.model.chatStatus === 'chatting')
  return { sandbox, chat }
}

test('a guest sees a role, talks to it, and hears its answer', async () => {
  const { chat } = await openHome()
  const heard = vi.spyOn(AudioManager, 'enqueueOpusAudio')
  expect(chat.model.currentRole?.characterName).toBeTruthy()
  expect(chat.trial.remainDialogCount).toBeGreaterThan(0)
  chat.composer.setInputText('Hello!')
  expect(await chat.sendEntry.onSendMessage()).toBe(true)
  expect(chat.composer.inputText).toBe('')
  await until(() => chat.round.ttsReplyEnded)
  expect(chat.round.messageText).toBe('Hello, I am the little lantern. How was your day?')
  expect(heard).toHaveBeenCalled()
})

test('the app starts anew by itself only while no words are lost', async () => {
  const { chat } = await openHome()
  const { composer, sendEntry, round } = chat
  expect(AppRestart.isHarmless).toBe(true)
  composer.openInputBar()
  composer.setInputText('Half a senten')
  expect(AppRestart.isHarmless).toBe(false)
  composer.closeInputBar()
  expect(AppRestart.isHarmless).toBe(false)
  await sendEntry.onSendMessage()
  expect(AppRestart.isHarmless).toBe(false)
  await until(() => round.ttsReplyEnded)
  expect(AppRestart.isHarmless).toBe(true)
})

test('a connection that breaks in the middle of an answer leaves nothing to do but go on', async () => {
  const { chat, sandbox } = await openHome()
  sandbox.trouble.nextReply({ drop: true })
  await chat.sendEntry.onSendMessage('Hello!')
  await until(() => chat.model.status !== 'connected')
  await until(() => chat.model.status === 'connected' && chat.model.sessionId !== '')
  expect(await chat.sendEntry.onSendMessage('Good night')).toBe(true)
  await until(() => chat.round.messageText.includes('Good night'))
})

test('no line of the log quotes anybody, or tells whose phone it is', async () => {
  const lines: string[] = []
  onTestFinished(addLogSink((...line) => lines.push(inspect(line, { depth: null }))))
  const { chat, sandbox } = await openHome()
  sandbox.trouble.nextReply({ state: 'failed' })
  await chat.sendEntry.onSendMessage('Hello!')
  await until(() => chat.turn.sendFailed)
  await chat.turn.retrySendText()
  await until(() => chat.round.ttsReplyEnded)
  const { macId, toySn, clientId } = [...sandbox.chats][0]!.device
  for (const secret of ['Hello', 'lantern', macId, toySn, clientId, 'Bearer'])
    expect(lines.filter(line => line.includes(secret))).toEqual([])
  expect(lines.join()).toContain(macId.slice(-4))
})

/** Signs in with a code by e-mail, as the login sheet does. */
async function signIn({ sandbox, chat }: Awaited<ReturnType<typeof openHome>>, emailOrMobile: string) {
  const body = { emailOrMobile, authType: 'email', sendType: 'regOrLogin', params_encrypt: true }
  await ApiClient.doPostRequest('/api/user/sendCode', body)
  const { code } = sandbox.codes.valid.at(-1)!
  const toySn = chat.connection.getToySn()
  const { data } = await ApiClient.doPostRequest<LoginResult>('/api/user/checkCode', { ...body, code, toySn })
  await chat.login.onLoginSuccess({ ...data!, newCustomer: false }, { toySn })
  await until(() => chat.model.chatStatus === 'chatting')
}

test.each([
  ['the same person finds the draft', 'ada@example.com', 'Do you like the sea?'],
  ['another person doesn’t', 'eve@example.com', ''],
])(
  'a session that the server ends brings the login sheet, and the role stays; %s',
  async (_case, next, inputText) => {
    const home = await openHome()
    const { chat, sandbox } = home
    LoginCoordinator.initialize(() => {})
    await signIn(home, 'ada@example.com')
    chat.composer.setInputText('Do you like the sea?')
    sandbox.trouble.expireSessions()
    expect(await chat.sendEntry.onSendMessage()).toBe(false)
    expect(chat.login.showLoginModal).toBe(true)
    await until(() => chat.model.chatStatus === 'chatting')
    await signIn(home, next)
    expect(chat.login.showLoginModal).toBe(false)
    expect(chat.composer.inputText).toBe(inputText)
    UserCenter.logout()
  },
)

test('a guest who signs in finds what they were saying, whoever was signed in before the app started', async () => {
  await LocalCacheStore.cacheUserInfo({ token: '', user: { userId: 4711 } })
  await UserCenter.setup()
  const home = await openHome()
  home.chat.composer.setInputText('Do you like the sea?')
  home.chat.composer.keepText()
  await signIn(home, 'eve@example.com')
  expect(home.chat.composer.inputText).toBe('Do you like the sea?')
  UserCenter.logout()
})
