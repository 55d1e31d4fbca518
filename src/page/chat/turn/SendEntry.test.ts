import { expect, test, vi } from 'vitest'
import { Scope } from '../../../core/Scope'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { Refusal } from '../../../services/requests/ApiResponse'
import * as Toast from '../../../services/Toast'
import type { FakeServer } from '../testing/FakeServer'
import { openChat, passTime } from '../testing/openChat'

test.each<{ name: string; spoil(server: FakeServer): void }>([
  {
    name: 'it breaks a rule',
    spoil: ({ answers }) => (answers.checkVisitorContentModeration = () => ({ safe: false })),
  },
  {
    name: 'the check says nothing',
    spoil: ({ answers }) => (answers.checkVisitorContentModeration = () => ({})),
  },
  {
    name: 'the check is out of reach',
    spoil: ({ answers }) => {
      answers.checkVisitorContentModeration = () => {
        throw new Error('offline')
      }
    },
  },
  { name: 'there is no role', spoil: server => server.ready(undefined) },
])('a text stays in the input when $name', async ({ spoil }) => {
  const home = await openChat()
  spoil(home.server)
  await home.say('hello')
  expect(home.screen).toEqual({ shown: '', input: 'hello' })
  expect(home.server.sent('device_text')).toEqual([])
})

test.each([
  { sent: 'hello', written: 'hello again', stays: 'again' },
  { sent: 'Hello there', written: 'Hello thereAnd another one', stays: 'And another one' },
  { sent: '你好呀', written: '你好呀今天好吗', stays: '今天好吗' },
  { sent: '好', written: '好好', stays: '好' },
  { sent: 'I like yuo', written: 'I like you', stays: 'I like you' },
  { sent: 'a', written: 'a\nabc', stays: 'abc' },
  { sent: '你好！', written: '你好！在吗？', stays: '在吗？' },
])(
  'while "$sent" is checked it is sent once, and who makes "$written" of it keeps "$stays"',
  async ({ sent, written, stays }) => {
    const home = await openChat()
    const check = Promise.withResolvers<unknown>()
    home.server.answers.checkVisitorContentModeration = () => check.promise
    await home.say(sent)
    void home.chat.sendEntry.onSendMessage()
    home.chat.composer.setInputText(written)
    check.resolve({ safe: true })
    await passTime()
    expect(home.server.sent('device_text')).toHaveLength(1)
    expect(home.screen).toEqual({ shown: `you: ${sent}`, thinking: true, input: stays })
  },
)

test('who empties the input while a text is checked, and begins alike, keeps every letter', async () => {
  const home = await openChat()
  const check = Promise.withResolvers<unknown>()
  home.server.answers.checkVisitorContentModeration = () => check.promise
  await home.say('I')
  for (const text of ['', 'It is late']) home.chat.composer.setInputText(text)
  check.resolve({ safe: true })
  await passTime()
  expect(home.screen).toMatchObject({ shown: 'you: I', input: 'It is late' })
})

test.each([
  { isSafe: true, stays: 'hello, are you there?\nNext' },
  { isSafe: false, stays: 'hello, are you there?\nhelloNext' },
])(
  'a text that comes back while the next one is checked stays in the input, and the next one only if refused: $isSafe',
  async ({ isSafe, stays }) => {
    const home = await openChat()
    const check = Promise.withResolvers<unknown>()
    home.server.answers.checkVisitorContentModeration = () => check.promise
    await home.say('hello')
    home.chat.composer.prependToDraft('hello, are you there?')
    home.chat.composer.setInputText(`${home.chat.composer.inputText}Next`)
    check.resolve({ safe: isSafe })
    await passTime()
    expect(home.screen).toMatchObject({ input: stays })
  },
)

test('on a slow line session and words are checked together, and a lost line is told once', async () => {
  const home = await openChat()
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: 5 })
  await passTime()
  await home.activate(7)
  home.server.travel = () => new Scope().pause(8000)
  await home.say('hello')
  await passTime(8000)
  expect(home.server.sent('device_text')).toMatchObject([{ text: 'hello' }])

  const told = vi.spyOn(Toast, 'toastError')
  home.server.travel = () => Promise.reject(new Error('offline'))
  await home.say('hello?')
  expect([told.mock.calls.length, home.screen.input]).toEqual([1, 'hello?'])
})

test('what is said to a role that is still on her way reaches her, and not the one before', async () => {
  const home = await openChat()
  const { server } = home
  const arrive = await home.turnSlowly()
  await home.say('hello')
  expect(server.sent('device_text')).toEqual([])
  await arrive()
  expect(server.sent('device_text')).toMatchObject([{ text: 'hello' }])
  expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })
})

test('what the role before says while another one is on her way isn’t heard under the new name', async () => {
  const home = await openChat()
  const says = (text: string) =>
    home.server.say(
      { type: 'tts', state: 'start' },
      { type: 'tts', state: 'sentence_start', audioTextType: 'text', text },
    )
  const arrive = await home.turnSlowly()
  says('Luna here.')
  expect(home.screen.shown).toBe('')
  await arrive()
  says('Max here.')
  expect(home.chat.round.messageText).toBe('Max here.')
})

test.each([
  { name: 'the server refuses', isRefused: true },
  { name: 'the server doesn’t name', isRefused: false },
])('what is said to a role that $name isn’t said to the one before', async ({ isRefused }) => {
  const home = await openChat()
  const { server, chat } = home
  server.answers.activateForGuest = async () => {
    await new Scope().pause(1000)
    if (isRefused) throw new Refusal({ code: 2999, message: 'Not today.' })
  }
  void chat.roles.switching.onRoleSelected(chat.model.roleList[1]!)
  await home.say('hello, Max')
  server.greets = false
  await passTime(22_000)
  server.greets = true
  server.ready(7)
  await passTime()
  expect(chat.model.currentRoleId).toBe(7)
  expect(server.sent('device_text')).toEqual([])
  expect(home.screen).toEqual({ shown: '', input: 'hello, Max' })
  await home.say('hello, Luna')
  expect(server.sent('device_text')).toMatchObject([{ text: 'hello, Luna' }])
})

test('a text that fails in calm stretches stands there with its retry, not under the caption of the scene', async () => {
  const { chat, server, say } = await openChat()
  expect(chat.isCaptionShown).toBe(true)
  server.drop()
  await say('hello')
  expect([chat.clips.isCalmMode, chat.turn.sendFailed]).toEqual([true, true])
  expect(chat.isCaptionShown).toBe(false)
})

test('a suggested answer leaves the draft alone', async () => {
  const home = await openChat()
  home.chat.composer.setInputText('I was about to')
  void home.chat.sendEntry.onSendSuggestion('Tell me more')
  await passTime()
  expect(home.screen).toEqual({ shown: 'you: Tell me more', thinking: true, input: 'I was about to' })
})

test('a guest without messages left signs in, and finds the text where it was', async () => {
  const home = await openChat()
  home.chat.trial.setRemaining(0, '')
  await home.say('hello')
  expect(home.chat.login.showLoginModal).toBe(true)
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: 5 })
  await passTime()
  await home.activate(7)
  expect(home.chat.model.isLoggedIn).toBe(true)
  expect(home.chat.login.showLoginModal).toBe(false)
  expect(home.chat.composer.inputText).toBe('hello')
  void home.chat.sendEntry.onSendMessage()
  await passTime()
  expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })

  UserCenter.logout()
  expect(home.screen).toEqual({ shown: '' })
})

test.each([
  { name: 'is sent', hasFailed: false },
  { name: 'is tried again', hasFailed: true },
])(
  'a session that is over when a text $name ends, and the text waits in the input',
  async ({ hasFailed }) => {
    LoginCoordinator.initialize(() => {})
    const home = await openChat()
    LoginCoordinator.onLoginSuccess({ token: 'token', userId: 5 })
    await passTime()
    await home.activate(7)
    if (hasFailed) {
      home.server.drop()
      await home.say('hello')
      await passTime(2000)
    }
    home.server.answers.checkTokenExpired = () => ({ valid: false })
    if (hasFailed) await home.chat.turn.retrySendText()
    else await home.say('hello')
    expect(home.server.sent('device_text')).toEqual([])
    expect(home.chat.model.isLoggedIn).toBe(false)
    expect(home.screen).toEqual({ shown: '', input: 'hello' })
  },
)
