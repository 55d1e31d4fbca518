import { runInAction } from 'mobx'
import { describe, expect, test, vi } from 'vitest'
import { Scope } from '../../../core/Scope'
import { files } from '../../../native/files/files'
import { storage } from '../../../native/files/storage'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import * as Toast from '../../../services/Toast'
import { UploadService } from '../../../services/uploads/UploadService'
import { choosePhoto, PHOTO } from '../testing/choosePhoto'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

async function withPhoto(size?: { width: number }) {
  const home = await openChat()
  await choosePhoto(home.chat, home.server, size)
  return { home, chat: home.chat, server: home.server }
}

test('a photo is described, and sent with words or without', async () => {
  const { home, server, chat } = await withPhoto()
  expect(chat.photoTurn.isReady).toBe(true)
  await home.say('look')
  expect(server.sent('device_image_text')).toMatchObject([
    { text: 'look', image_text: 'a lantern', images: [{ key: 'badge/photo.jpg' }] },
  ])
  expect(home.screen).toEqual({ shown: 'you: look', thinking: true })
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
})

test.each<[string, (home: Awaited<ReturnType<typeof openChat>>) => unknown]>([
  ['the connection breaks', ({ server }) => server.drop()],
  ['the server stays silent', () => passTime(30_000)],
])('a photo without an answer keeps its words and a retry when %s', async (_case, happens) => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  await happens(home)
  expect(home.screen).toEqual({ shown: 'you: look', retry: true })
  await passTime(30_000)
  expect(server.sent('device_image_text')).toHaveLength(1)
  void chat.turn.retrySendText()
  await passTime()
  expect(home.screen).toEqual({ shown: 'you: look', thinking: true })
  const [first, again] = server.sent('device_image_text')
  expect(again).toEqual(first)
})

/** The chat history with the photo, which has arrived, behind a text whose list of pictures is no list. */
const history = () => ({
  resultList: [
    { input: 'Hello', inputMediaList: '' },
    { inputMediaList: [{ key: 'badge/photo.jpg' }], output: 'A lantern!' },
  ],
})

test('who goes on after a photo has arrived, but not its answer, doesn’t find it in the input', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  server.drop()
  await passTime(2000)
  server.answers.page = history
  await home.say('isn’t it nice?')
  expect(home.screen).toEqual({ shown: 'you: isn’t it nice?', thinking: true })
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
})

test('a retry shows the answer that got lost with the connection, instead of sending the photo again', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  server.drop()
  await passTime(2000)
  server.answers.page = history
  void chat.turn.retrySendText()
  await passTime()
  expect(home.screen).toEqual({ shown: 'role: A lantern!' })
  expect(server.sent('device_image_text')).toHaveLength(1)
})

test('a photo is neither sent again nor found in the input where the history takes eight seconds', async () => {
  const { home, server, chat } = await withPhoto()
  const isSlow = () => new Scope().pause(8000).then(history)
  await home.say('look')
  server.drop()
  await passTime(2000)
  server.answers.page = isSlow
  void chat.turn.retrySendText()
  await passTime(8000)
  expect(home.screen).toEqual({ shown: 'role: A lantern!' })

  await choosePhoto(chat, server)
  await home.say('look again')
  server.drop()
  await passTime(2000)
  await home.say('isn’t it nice?')
  server.say({ type: 'emoji' })
  await passTime(10_000)
  expect(home.screen).toEqual({ shown: 'you: isn’t it nice?', thinking: true })
  expect(server.sent('device_image_text')).toHaveLength(2)
})

test('a photo is neither sent again nor found in the input if the line goes once more while it is looked up', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  server.drop()
  await passTime(2000)
  server.answers.page = () => Promise.reject(new NoAnswer(undefined, { loss: 'cut' }))
  void chat.turn.retrySendText()
  await passTime()
  expect(home.screen).toEqual({ shown: 'you: look', retry: true })
  await home.say('isn’t it nice?')
  server.answers.page = history
  await passTime(2000)
  expect(home.screen).toEqual({ shown: 'you: isn’t it nice?', thinking: true })
  expect(server.sent('device_image_text')).toHaveLength(1)
})

test('of several photos that got lost each comes back with its own words', async () => {
  const { home, server, chat } = await withPhoto()
  const { composer, photoTurn } = chat
  const photos: unknown[] = []
  const send = async (words: string) => {
    photos.push(photoTurn.selectedChatPhoto)
    await home.say(words)
    server.drop()
    await passTime(2000)
  }
  server.answers.page = () => new Scope().pause(3000)
  await send('one')
  await choosePhoto(chat, server)
  await send('two')
  await chat.sendEntry.onSendSuggestion('What do you say?')
  await passTime(10_000)
  const found = () => [composer.inputText, photos.indexOf(photoTurn.selectedChatPhoto)]
  expect(found()).toEqual(['one', 0])
  composer.setInputText('')
  photoTurn.clearChatPhoto()
  await passTime(5000)
  expect(found()).toEqual(['two', 1])
})

test.each([
  ['in words of its own', 'No more photos today.'],
  ['for want of diamonds', '钻石余额不足'],
])('a photo that the server refuses %s comes back with its words', async (_case, words) => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  const data = JSON.stringify({ data: words })
  server.say({ type: 'iot', commands: [{ method: 'DeviceToast', parameters: { data } }] })
  await passTime()
  expect(home.screen).toEqual({ shown: '', input: 'look' })
  expect(chat.photoTurn.isReady).toBe(true)
})

test('who writes on after a photo that failed finds it in the input; one that the server heard is gone', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  await home.say('isn’t it nice?')
  expect(home.screen).toEqual({ shown: 'you: isn’t it nice?', thinking: true })
  server.say({ type: 'tts', state: 'start' })
  await choosePhoto(chat, server)
  await home.say('and this')
  server.drop()
  await passTime(2000)
  await chat.sendEntry.onSendSuggestion('Hello?')
  expect(home.screen).toEqual({ shown: 'you: Hello?', thinking: true, input: 'and this' })
  expect(chat.photoTurn.isReady).toBe(true)
})

test('a photo that the server heard isn’t offered again after the next one', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  await choosePhoto(chat, server)
  await home.say('and this')
  await passTime(1000)
  server.say({ type: 'emoji' })
  await passTime(5000)
  expect(home.screen).toEqual({ shown: 'you: and this', thinking: true })
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
})

test('a photo that the server has isn’t found in the input after six other rounds', async () => {
  const { home, server } = await withPhoto()
  await home.say('look')
  server.drop()
  await passTime(2000)
  const later = Array.from({ length: 6 }, () => ({ input: 'Hello?', output: 'Hi.' }))
  server.answers.page = ({ pageSize }) => ({
    resultList: [...later, ...history().resultList].slice(0, Number(pageSize)),
  })
  await home.say('isn’t it nice?')
  expect(home.screen).toEqual({ shown: 'you: isn’t it nice?', thinking: true })
})

test('a photo that the role before has got isn’t found in the input of the next', async () => {
  const { home, server, chat } = await withPhoto()
  server.answers.page = ({ roleNo }) => (roleNo === '7' ? history() : { resultList: [] })
  await home.say('look')
  server.drop()
  await home.activate(8)
  await passTime(20_000)
  expect([chat.composer.inputText, chat.photoTurn.selectedChatPhoto]).toEqual(['', null])
})

test('a photo without an answer goes with its words to the next role, and is prepared for her', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  server.drop()
  await passTime(2000)
  await home.activate(8)
  expect(home.screen).toEqual({ shown: '', input: 'look' })
  expect(chat.photoTurn.uploadedChatPhoto).toMatchObject({ roleId: 8 })
})

test.each([
  { name: 'a photo that failed comes back when its words', hadPhoto: true },
  { name: 'words that failed don’t come back when they', hadPhoto: false },
])('$name are sent once more', async ({ hadPhoto }) => {
  const home = await openChat()
  const { server, chat } = home
  if (hadPhoto) await choosePhoto(chat, server)
  await home.say('look')
  server.drop()
  await passTime(2000)
  if (!hadPhoto) await choosePhoto(chat, server)
  await home.say('look')
  expect(home.screen).toEqual({ shown: 'you: look', thinking: true })
  expect(chat.photoTurn.isReady).toBe(hadPhoto)
})

test('a photo waits until the server has greeted', async () => {
  const { home, server } = await withPhoto()
  server.greets = false
  server.drop()
  await passTime(2000)
  await home.say('look')
  expect(server.sent('device_image_text')).toEqual([])
  server.greet()
  await passTime()
  expect(server.sent('device_image_text')).toHaveLength(1)
})

test('what is written after a press on “send” that had nothing to send is meant for this role alone', async () => {
  const home = await openChat()
  home.server.travel = () => new Promise(() => {})
  void choosePhoto(home.chat, home.server)
  await home.say('')
  home.chat.composer.setInputText('Luna, do you')
  await home.activate(8)
  expect(home.screen).toEqual({ shown: '' })
})

test('a photo that is taken back while its words are checked is not sent, and nobody complains', async () => {
  const { home, server, chat } = await withPhoto()
  const check = Promise.withResolvers<unknown>()
  server.answers.checkVisitorContentModeration = () => check.promise
  const told = vi.spyOn(Toast, 'toast')
  await home.say('look')
  chat.photoTurn.clearChatPhoto()
  check.resolve({ safe: true })
  await passTime()
  expect(home.screen).toEqual({ shown: '', input: 'look' })
  expect(told).not.toHaveBeenCalled()
})

test('who exchanges a photo while the role is interrupted reads of no failure', async () => {
  const { home, server, chat } = await withPhoto()
  vi.spyOn(chat.session, 'interruptAndWait').mockImplementation(async () => {
    await choosePhoto(chat, server)
    return true
  })
  const told = vi.spyOn(Toast, 'toast')
  await home.say('look')
  expect(home.screen).toEqual({ shown: '', input: 'look' })
  expect(told).not.toHaveBeenCalled()
})

test('a photo that cannot be sent stays with its words', async () => {
  const { home, server, chat } = await withPhoto()
  server.drop()
  await home.say('look')
  expect(home.screen).toEqual({ shown: '', input: 'look' })
  expect(chat.photoTurn.isReady).toBe(true)
})

test('a photo without enough to see is refused, and one for another role never sent', async () => {
  const small = await withPhoto({ width: 299 })
  expect(small.chat.photoTurn).toMatchObject({ chatPhotoFailed: true, isReady: false })
  const { home, server, chat } = await withPhoto()
  await home.activate(8)
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
  await passTime()
  expect(server.sent('device_image_text')).toEqual([])
})

test('a role that the server forgets for a moment finds photo and words', async () => {
  const { home, server, chat } = await withPhoto()
  chat.composer.setInputText('look')
  server.ready(undefined)
  await passTime(6000)
  expect(chat.model.currentRoleId).toBe(7)
  expect(home.screen.input).toBe('look')
  expect(chat.photoTurn.isReady).toBe(true)
})

test('who presses send on a photo that couldn’t be uploaded learns why nothing happens', async () => {
  const { home, server } = await withPhoto({ width: 299 })
  const told = vi.spyOn(Toast, 'toast')
  await home.say('look')
  expect(told).toHaveBeenCalledWith('照片上传失败')
  expect([home.screen, server.sent('device_image_text')]).toEqual([{ shown: '', input: 'look' }, []])
})

test.each([
  ['the same role', 7],
  ['another role', 8],
])('a guest who signs in to send a photo finds it beside %s, uploaded as theirs', async (_case, roleId) => {
  const { home, server, chat } = await withPhoto()
  chat.trial.setRemaining(0, '')
  await home.say('look')
  expect(chat.login.showLoginModal).toBe(true)
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await passTime()
  await home.activate(roleId)
  expect(home.screen).toEqual({ shown: '', input: 'look' })
  expect(chat.photoTurn.uploadedChatPhoto).toMatchObject({ roleId, userId: String(ACCOUNT) })
  void chat.sendEntry.onSendMessage()
  await passTime()
  expect(server.sent('device_image_text')).toMatchObject([{ text: 'look' }])
  UserCenter.logout()
  await passTime()
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
})

test('a guest who signs in doesn’t find a photo in the input that the server has', async () => {
  const { home, server, chat } = await withPhoto()
  await home.say('look')
  server.drop()
  server.answers.page = history
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await passTime(5000)
  expect([chat.composer.inputText, chat.photoTurn.selectedChatPhoto]).toEqual(['', null])
})

test('a photo is prepared for whoever has the phone, also if they sign in while it is uploaded', async () => {
  const { chat, server, activate } = await openChat()
  await choosePhoto(chat, server)
  chat.composer.setInputText('look')
  chat.composer.keepText()
  const { photoTurn } = chat
  vi.mocked(UploadService.aliOSSupLoadAuto).mockImplementation(async () => {
    await new Scope().pause(1000)
    return [{ objectKey: 'badge/photo.jpg', result: '1', host: '' }]
  })
  void photoTurn.uploadSelectedChatPhoto(photoTurn.selectedChatPhoto!)
  await passTime(500)
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await passTime(2000)
  await activate(8)
  await passTime(2000)
  expect(photoTurn.uploadedChatPhoto).toMatchObject({ roleId: 8, userId: String(ACCOUNT) })
  expect(server.mistaken).toEqual([])
  UserCenter.logout()
  await passTime()
})

test.each([
  ['while it is uploaded', false],
  ['only later', true],
])('a photo is prepared for the phone’s guest, whom it gets %s', async (_case, isLater) => {
  const { chat, server } = await openChat()
  const { device } = chat
  runInAction(() => (device.boundUserId = null))
  const choosing = choosePhoto(chat, server)
  if (isLater) await passTime()
  await device.updateVirtualDevice()
  await choosing
  expect(chat.photoTurn).toMatchObject({ isReady: true, chatPhotoUploading: false })
})

test.each([
  ['', false],
  [' without an answer', true],
])(
  'when a session ends its photo%s waits beside the words, and nobody else finds them',
  async (_case, isSent) => {
    const home = await openChat()
    const { chat, server } = home
    LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
    await chat.device.updateVirtualDevice()
    await home.activate(8)
    await choosePhoto(chat, server)
    chat.composer.setInputText('look')
    if (isSent) void chat.sendEntry.onSendMessage()
    await passTime(30_000)
    UserCenter.logout({ isExpired: true })
    await passTime()
    expect([chat.composer.inputText, chat.photoTurn.selectedChatPhoto === null]).toEqual(['look', false])
    LoginCoordinator.onLoginSuccess({ token: 'another', userId: ACCOUNT + 1 })
    await passTime()
    expect([chat.composer.inputText, chat.photoTurn.selectedChatPhoto]).toEqual(['', null])
  },
)

test('when a session ends a photo without words goes with it: nothing tells whose it is', async () => {
  const { chat, server } = await openChat()
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await passTime()
  await choosePhoto(chat, server)
  expect(chat.photoTurn.selectedChatPhoto).not.toBeNull()
  UserCenter.logout({ isExpired: true })
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
})

describe('after the system has ended the app', () => {
  const look = { input: 'look\nand', photo: true }

  test.each<[string, object, (home: Awaited<ReturnType<typeof openChat>>) => unknown]>([
    ['is in the input with its words', look, () => {}],
    ['is in the input with its words, also if it had failed', look, () => passTime(30_000)],
    [
      'is gone if the server has it',
      { input: 'and', photo: false },
      ({ server }) => (server.answers.page = history),
    ],
    ['leaves its words if its file is gone', { ...look, photo: false }, () => files.remove(PHOTO)],
  ])('a photo without an answer %s', async (_case, found, meanwhile) => {
    const { home } = await withPhoto()
    await home.say('look')
    home.chat.composer.setInputText('and')
    await home.startAgain(async () => void (await meanwhile(home)))
    await passTime(5000)
    const { composer, photoTurn } = home.chat
    expect({ input: composer.inputText, photo: photoTurn.isReady }).toEqual(found)
  })

  test('a photo that wasn’t sent yet is still beside its words, also on a full phone', async () => {
    const { home, server } = await withPhoto()
    home.chat.composer.setInputText('look')
    await home.startAgain(async () => {
      await passTime()
      vi.spyOn(storage, 'removeItem').mockRejectedValue(new Error('database or disk is full'))
    })
    expect(home.chat.composer.inputText).toBe('look')
    expect(home.chat.photoTurn.isReady).toBe(true)
    expect(server.asked('understandImage')).toHaveLength(1)
  })

  test('a photo stays beside its words if the session has ended, too, whoever is the guest’s role', async () => {
    const home = await openChat()
    LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
    await passTime()
    await home.activate(8)
    await choosePhoto(home.chat, home.server)
    home.chat.composer.setInputText('look')
    await home.startAgain(async () => {
      UserCenter.logout({ isExpired: true })
      await home.activate(7)
    })
    const { composer, photoTurn } = home.chat
    expect([composer.inputText, photoTurn.selectedChatPhoto === null]).toEqual(['look', false])
  })
})
