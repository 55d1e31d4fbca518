import { expect, test } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

test('the last words are shown to go on from, but never over others', async () => {
  const { chat, server } = await openChat()
  const open = async (...outputs: string[]) => {
    server.answers.page = () => ({ resultList: outputs.map(output => ({ output })) })
    await chat.lastReply.restoreLastRoleMessage()
    return chat.round.messageText
  }
  expect(await open(' ', 'See you!')).toBe('See you!')
  expect(await open('Older')).toBe('See you!')
})

test('who begins to write without a connection sees the last words once it is there', async () => {
  const { chat, server } = await openChat()
  server.answers.page = () => {
    throw new NoAnswer()
  }
  chat.composer.openInputBar()
  await passTime()
  server.answers.page = () => ({ resultList: [{ output: 'See you!' }] })
  server.drop()
  await passTime(2000)
  expect(chat.round.messageText).toBe('See you!')
})

test.each<[string, (home: Awaited<ReturnType<typeof openChat>>) => unknown]>([
  ['a change of role', ({ activate }) => activate(8)],
  [
    'a change of user',
    ({ activate }) => {
      LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
      return activate(7)
    },
  ],
  [
    'a photo without words',
    ({ chat }) => chat.turn.sendPhoto('', { uploaded: { key: 'photo', imageText: 'a cat' } } as never),
  ],
])('last words that come late aren’t shown after %s', async (_case, change) => {
  const home = await openChat()
  const { chat, server } = home
  const late = Promise.withResolvers<unknown>()
  server.answers.page = () => late.promise
  const asked = chat.lastReply.restoreLastRoleMessage()
  await change(home)
  late.resolve({ resultList: [{ output: 'See you!' }] })
  await asked
  expect(chat.round.messageText).toBe('')
})

test.each([
  { name: 'stands there whole once the connection is back', kept: 'Once upon a time there was a fox.' },
  { name: 'stands there whole if the first request fails', kept: 'Once upon a time it rained.', fails: 1 },
  { name: 'stands there whole if it was kept in paragraphs', kept: 'Once upon\n\na time.\n\nThe end.' },
  {
    name: 'stands there whole if it is kept only seconds later',
    kept: 'Once upon a time it rained.',
    late: 1,
  },
  { name: 'that the server didn’t keep stays as it is', kept: 'Good evening.', late: 2 },
])('an answer that the network broke off $name', async ({ kept, fails = 0, late = 0 }) => {
  const { chat, server, say } = await openChat()
  await say('Tell me a story')
  const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text' } as const
  server.say({ type: 'tts', state: 'start' }, { ...sentence, text: 'Once upon a time' })
  server.answers.page = () => {
    const asked = server.asked('page').length
    if (asked <= fails) throw new NoAnswer()
    return { resultList: [{ output: asked <= late ? 'Good evening.' : kept }] }
  }
  // The user is already writing on.
  chat.composer.openInputBar()
  server.drop()
  expect(chat.round).toMatchObject({ messageText: 'Once upon a time', ttsReplyEnded: false })
  await passTime(2000 + (fails + late) * 5000)
  const messageText = kept.startsWith('Once') ? kept : 'Once upon a time'
  expect(chat.round).toMatchObject({ messageText, ttsReplyEnded: true })
})

test('an answer that the network broke off isn’t completed with the one before, which began alike', async () => {
  const { chat, server, say } = await openChat()
  const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text' } as const
  const before = '(smiles) Good morning!'
  server.answers.page = () => ({ resultList: [{ output: before }] })
  await say('Hello')
  server.say({ type: 'tts', state: 'start' }, { ...sentence, text: before }, { type: 'reply', state: 'end' })
  await say('Will it rain today?')
  server.say({ type: 'tts', state: 'start' }, { ...sentence, text: '(smiles)' })
  server.drop()
  await passTime(30_000)
  expect(chat.round.messageText).toBe('(smiles)')
})

test('an answer that is complete only after minutes without a network can be read, too', async () => {
  const { chat, server } = await openChat()
  const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text' } as const
  server.say({ type: 'tts', state: 'start' }, { ...sentence, text: 'Once upon a time' })
  server.answers.page = () => {
    if (server.hangsUp) throw new NoAnswer()
    return { resultList: [{ output: 'Once upon a time there was a fox.' }] }
  }
  server.hangsUp = true
  server.drop()
  await passTime(120_000)
  expect(chat.isCaptionShown).toBe(true)
  server.hangsUp = false
  await passTime(5000)
  expect([chat.isCaptionShown, chat.round.messageText]).toEqual([false, 'Once upon a time there was a fox.'])
})

test('an answer stands there whole also after the line has died unnoticed in the middle of it', async () => {
  const { chat, server } = await openChat()
  const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text' } as const
  server.say({ type: 'tts', state: 'start' }, { ...sentence, text: 'Once upon a time' })
  server.answers.page = () => ({ resultList: [{ output: 'Once upon a time there was a fox.' }] })
  server.freezeConnection()
  await passTime(45_000)
  expect(chat.round.messageText).toBe('Once upon a time there was a fox.')
})

test('a role that was reset shows nothing of the past, and what the user is writing stays', async () => {
  const { chat, server } = await openChat()
  const photo = { method: 'ChatPhotoPush', parameters: { photoId: 1 } } as const
  server.say({ type: 'iot', commands: [photo] })
  chat.round.showSavedReply('See you!')
  chat.composer.setInputText('Do you like')
  const shown = () => [chat.round.messageText, chat.photoPill.pendingChatPhoto?.photoId]
  appEvents.emit('ROLE_RESET', 8)
  expect(shown()).toEqual(['See you!', 1])
  appEvents.emit('ROLE_RESET', '7')
  expect(shown()).toEqual(['', undefined])
  expect(chat.composer.inputText).toBe('Do you like')
})
