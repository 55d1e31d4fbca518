import { expect, onTestFinished, test, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { AudioManager } from '../../native/audio'
import { ApiClient } from '../../services/ApiClient'
import { LoginCoordinator, type LoginResult } from '../../services/LoginCoordinator'
import { ServiceManager } from '../../services/ServiceManager'
import { UserCenter } from '../../services/UserCenter'
import { ChatVM } from './ChatVM'

/** The home screen's store and the product's servers, in one process: nothing between them is made up. */
async function openHome() {
  for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.stubGlobal('WebSocket', sandbox.WebSocket)
  await ServiceManager.init()
  const chat = new ChatVM()
  onTestFinished(() => {
    chat.end()
    vi.unstubAllGlobals()
    vi.restoreAllMocks()
  })
  chat.start()
  await vi.waitFor(() => expect(chat.model.chatStatus).toBe('chatting'), 5000)
  return { sandbox, chat }
}

test('a guest sees a role, talks to it, and hears its answer', async () => {
  const { chat } = await openHome()
  const heard = vi.spyOn(AudioManager, 'enqueueOpusAudio')
  expect(chat.model.currentRole?.characterName).toBeTruthy()
  expect(chat.model.remainDialogCount).toBeGreaterThan(0)
  chat.composer.setInputText('Hello!')
  expect(await chat.sendEntry.onSendMessage()).toBe(true)
  expect(chat.model.inputText).toBe('')
  await vi.waitFor(() => expect(chat.model.ttsReplyEnded).toBe(true), 5000)
  expect(chat.model.messageText).toBe('Hello, I am the little lantern. How was your day?')
  expect(heard).toHaveBeenCalled()
})

test('a connection that breaks in the middle of an answer leaves nothing to do but go on', async () => {
  const { chat, sandbox } = await openHome()
  sandbox.trouble.nextReply({ drop: true })
  await chat.sendEntry.onSendMessage('Hello!')
  await vi.waitFor(() => expect(chat.model.status).not.toBe('connected'), 5000)
  await vi.waitFor(() => expect(chat.model.status).toBe('connected'), 5000)
  await vi.waitFor(() => expect(chat.model.sessionId).toBeTruthy())
  expect(await chat.sendEntry.onSendMessage('Good night')).toBe(true)
  await vi.waitFor(() => expect(chat.model.messageText).toMatch('Good night'), 5000)
})

/** Signs in as the sheet does, with a code by e-mail. */
async function signIn({ sandbox, chat }: Awaited<ReturnType<typeof openHome>>, emailOrMobile: string) {
  const body = { emailOrMobile, authType: 'email', sendType: 'regOrLogin', params_encrypt: true }
  await ApiClient.doPostRequest('/api/user/sendCode', body)
  const { code } = sandbox.codes.valid.at(-1)!
  const toySn = chat.connection.getToySn()
  const { data } = await ApiClient.doPostRequest<LoginResult>('/api/user/checkCode', { ...body, code, toySn })
  await chat.login.onLoginSuccess({ ...data!, newCustomer: false }, { toySn })
  await vi.waitFor(() => expect(chat.model.chatStatus).toBe('chatting'), 5000)
}

test('a session that the server ends brings the login sheet; the role and the draft are still there', async () => {
  const home = await openHome()
  const { chat, sandbox } = home
  LoginCoordinator.initialize(() => {})
  await signIn(home, 'ada@example.com')
  chat.composer.setInputText('Do you like the sea?')
  sandbox.trouble.expireSessions()
  expect(await chat.sendEntry.onSendMessage()).toBe(false)
  expect(chat.model.showLoginModal).toBe(true)
  await vi.waitFor(() => expect(chat.model.chatStatus).toBe('chatting'), 5000)
  await signIn(home, 'ada@example.com')
  expect(chat.model).toMatchObject({ showLoginModal: false, inputText: 'Do you like the sea?' })
  UserCenter.logout()
})
