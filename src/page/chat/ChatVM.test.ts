import { inspect } from 'node:util'
import { expect, onTestFinished, test, vi } from 'vitest'
import { isKeptAwake } from '../../../simulator/native/keepAwake'
import { addLogSink } from '../../core/log'
import { AudioManager } from '../../native/media/audio'
import { AppRestart } from '../../services/AppRestart'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { LocalCacheStore } from '../../services/saved/LocalCacheStore'
import { openChat } from './testing/openChat'
import { openHome, until } from './testing/openHome'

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

test('the phone doesn’t lock itself before the role has finished', async () => {
  const { chat } = await openHome()
  expect(isKeptAwake()).toBe(false)
  await chat.sendEntry.onSendMessage('Hello!')
  await until(() => chat.round.ttsReplyEnded)
  expect(isKeptAwake()).toBe(true)
  await until(() => !isKeptAwake())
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
  // Her words are still being typed.
  expect(AppRestart.isHarmless).toBe(false)
  await until(() => AppRestart.isHarmless)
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

test('nothing goes on once the home has ended', async () => {
  const { chat, server, say } = await openChat()
  await say('Hello!')
  server.drop()
  expect(vi.getTimerCount()).toBeGreaterThan(2)
  chat.end()
  expect(vi.getTimerCount()).toBe(0)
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
  // Whether the servers have refused a message can be read all the same.
  expect(lines.join()).toMatch(/device_text_status.*failed/)
})

test.each([
  ['the same person finds the draft', 'ada@example.com', 'Do you like the sea?'],
  ['another person doesn’t', 'eve@example.com', ''],
])(
  'a session that the server ends brings the login sheet, and the role stays; %s',
  async (_case, next, inputText) => {
    const { chat, sandbox, signIn } = await openHome()
    LoginCoordinator.initialize(() => {})
    await signIn('ada@example.com')
    chat.composer.setInputText('Do you like the sea?')
    sandbox.trouble.expireSessions()
    expect(await chat.sendEntry.onSendMessage()).toBe(false)
    expect(chat.login.showLoginModal).toBe(true)
    await until(() => chat.model.chatStatus === 'chatting')
    await signIn(next)
    expect(chat.login.showLoginModal).toBe(false)
    expect(chat.composer.inputText).toBe(inputText)
    UserCenter.logout()
  },
)

test('a guest who signs in finds what they were saying, whoever was signed in before the app started', async () => {
  await LocalCacheStore.cacheUserInfo({ token: '', user: { userId: 4711 } })
  await UserCenter.setup()
  const { chat, signIn } = await openHome()
  chat.composer.setInputText('Do you like the sea?')
  chat.composer.keepText()
  await signIn('eve@example.com')
  expect(chat.composer.inputText).toBe('Do you like the sea?')
  UserCenter.logout()
})
