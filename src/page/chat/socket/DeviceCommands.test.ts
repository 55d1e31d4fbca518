import { expect, test, vi } from 'vitest'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import * as Toast from '../../../services/Toast'
import { openChat, passTime } from '../testing/openChat'

const command = (method: string, parameters: Record<string, unknown> = {}) => ({
  type: 'iot' as const,
  commands: [{ method, parameters }],
})
const refusal = (data: string, code = '') => command('DeviceToast', { data: JSON.stringify({ data, code }) })

test.each([
  {
    name: 'a guest without diamonds signs in',
    frame: refusal('钻石余额不足'),
    seen: { login: { showLoginModal: true } },
  },
  {
    name: 'a role whose time is over can be bought',
    isUser: true,
    frame: refusal('该角色的体验时间已结束。'),
    seen: { sharedAlert: { isShown: true } },
  },
  {
    name: 'a model that costs too much is named in an alert',
    isUser: true,
    frame: refusal('Too dear', 'CHAT_MODEL_DIAMOND_INSUFFICIENT'),
    seen: { sharedAlert: { shown: { message: expect.stringContaining('Aurora') } } },
  },
  { name: 'a user learns it', isUser: true, frame: refusal('钻石余额不足'), told: '钻石余额不足' },
])('the server refuses a message, which goes back into the input: $name', async row => {
  const { frame, seen = {}, told, isUser } = row
  const home = await openChat()
  const toast = vi.spyOn(Toast, 'toast')
  home.server.answers.info = () => ({ enabled: true, models: [{ modelId: 'a', name: 'Aurora' }] })
  if (isUser) {
    LoginCoordinator.onLoginSuccess({ token: 'token', userId: 5 })
    await passTime()
    await home.activate(7)
  }
  await home.say('hello')
  home.server.say(frame)
  expect(home.screen).toEqual({ shown: '', input: 'hello' })
  expect(home.chat).toMatchObject(seen)
  expect(toast.mock.calls).toEqual(told ? [[told]] : [])
  if (isUser) UserCenter.logout()
})

test('who reads a reason of the server’s own waits no longer, and hears the answer if one comes after all', async () => {
  const home = await openChat()
  const toast = vi.spyOn(Toast, 'toast')
  await home.say('hello')
  home.server.say(refusal('Busy tonight'))
  await passTime(40_000)
  expect(home.screen).toEqual({ shown: 'you: hello' })
  expect(toast.mock.calls).toEqual([['Busy tonight']])
  home.server.say(
    { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Hi.' },
    { type: 'tts', state: 'sentence_end' },
  )
  await passTime(1000)
  expect(home.screen).toEqual({ shown: 'role: Hi.' })
})

test('a badge that turns to another role forgets what was said to the one before', async () => {
  const home = await openChat()
  await home.say('hello')
  home.chat.composer.setInputText('and')
  home.server.say(command('BadgeBind'))
  expect(home.screen).toEqual({ shown: '' })
  expect(home.chat.model.currentRoleId).toBe('')
})

test.each([
  ['the server named at the start', 7],
  ['a badge brought', 8],
])('a device that is bound leaves the talk with the role that %s', async (_case, roleId) => {
  const { chat, server, activate } = await openChat()
  if (roleId !== chat.model.currentRoleId) await activate(roleId)
  chat.composer.openInputBar()
  chat.composer.setInputText('Do you')
  server.say(command('Bind', { uuid: 'one' }))
  await passTime()
  expect(chat.model.currentRoleId).toBe(roleId)
  expect(chat.composer).toMatchObject({ showInputBar: true, inputText: 'Do you' })
})

test('a device that was taken from its role gets another one only when it is bound again', async () => {
  const { server } = await openChat()
  const choose = vi.fn()
  server.answers.activateForGuest = choose
  const bind = async (uuid: string) => {
    server.say(command('Bind', { uuid }))
    await passTime()
  }
  server.say(command('Unbind'))
  await bind('one')
  expect(choose).not.toHaveBeenCalled()
  await bind('two')
  expect(choose).toHaveBeenCalledTimes(1)
  expect(server.sent('command_callback').map(({ uuid }) => uuid)).toEqual(['one', 'two'])
})
