import { expect, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { MINUTE } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { ChatPhotoService } from '../../../services/chat/ChatPhotoService'
import { ChatHistoryVM } from '../../chatHistory/ChatHistoryVM'
import { openChat, passTime } from '../testing/openChat'

const push = (photo: object) => ({
  type: 'iot' as const,
  commands: [{ method: 'ChatPhotoPush', parameters: { ...photo } }],
})

test.each([
  { name: 'of this role', photo: { photoId: 1, roleId: '7' }, isShown: true },
  { name: 'of nobody in particular', photo: { photoId: 1 }, isShown: true },
  { name: 'of another role', photo: { photoId: 1, roleId: 8 }, isShown: false },
  { name: 'without an id', photo: { roleId: 7 }, isShown: false },
])('a photo $name', async ({ photo, isShown }) => {
  const { chat, server } = await openChat()
  server.say(push(photo))
  expect(chat.photoPill.pendingChatPhoto !== null).toBe(isShown)
  expect([chat.senderName, chat.ongoingReply.roleSpeaking]).toEqual([isShown ? 'Luna' : '', false])
})

test('a photo that was looked at and not unlocked fades away after its time', async () => {
  const { chat, server } = await openChat()
  const { composer, photoPill } = chat
  server.say(push({ photoId: 1, pillDismissSeconds: 10 }))
  composer.openInputBar()
  photoPill.onPressChatPhotoPill()
  expect(composer.showInputBar).toBe(false)
  expect(photoPill.activeChatPhotoModal).toMatchObject({ photoId: 1 })
  photoPill.closeChatPhotoModal()
  expect(composer.showInputBar).toBe(true)
  await passTime(9000)
  photoPill.onPressChatPhotoPill()
  photoPill.closeChatPhotoModal()
  await passTime(10_100)
  expect(photoPill.pendingChatPhoto).toMatchObject({ fadingOut: true })
  await passTime(420)
  expect(photoPill.pendingChatPhoto).toBeNull()
})

test('who only speaks has the server look for a photo, once an hour', async () => {
  const { chat, server } = await openChat()
  vi.spyOn(UserCenter, 'isNotLogin').mockReturnValue(false)
  const asked = () => server.asked('pending').length
  const speak = () => chat.photoPill.ensureChatPhotoCapabilityRegistered()
  const before = asked()
  await speak()
  await speak()
  expect(asked()).toBe(before + 1)
  vi.setSystemTime(Date.now() + 3_600_000)
  await speak()
  expect(asked()).toBe(before + 2)
})

test('a photo that came unasked is viewed on behalf of the phone', async () => {
  const { chat, server } = await openChat()
  vi.spyOn(UserCenter, 'isNotLogin').mockReturnValue(false)
  ChatPhotoService.setActiveChatPhotoDeviceSn('')
  server.say(push({ photoId: 1 }))
  chat.photoPill.onPressChatPhotoPill()
  expect(server.asked('markViewed')).toMatchObject([{ photoId: 1, deviceSn: 'VAPP1' }])
})

test('an unlocked photo leaves the pill at once, and stays open', async () => {
  const { chat, server } = await openChat()
  server.say(push({ photoId: 1 }))
  chat.photoPill.onPressChatPhotoPill()
  // In the chat history, which may lie over the home.
  new ChatHistoryVM({}).photoUnlocked('1', 'https://picture')
  expect(chat.photoPill).toMatchObject({
    pendingChatPhoto: null,
    activeChatPhotoModal: { unlocked: true, hdUrl: 'https://picture' },
  })
})

/** The user returns to the app after this many milliseconds. */
async function lookAway(time: number) {
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await passTime(time)
  appEvents.emit('APP_STATE_CHANGE', 'active')
}

test('after a return a photo that was unlocked on another phone is offered no more, but one that has just come is', async () => {
  const { chat, server } = await openChat()
  vi.spyOn(UserCenter, 'isNotLogin').mockReturnValue(false)
  server.say(push({ photoId: 1 }))
  // The server that is asked may not know of the photo yet.
  await lookAway(1000)
  await passTime(100)
  expect(chat.photoPill.pendingChatPhoto).toMatchObject({ photoId: 1 })
  await lookAway(MINUTE)
  await passTime(100)
  expect(chat.photoPill.pendingChatPhoto).toBeNull()
})

test('a photo that is opened right after a return fades away, too, once it was looked at', async () => {
  const { chat, server } = await openChat()
  const { photoPill } = chat
  vi.spyOn(UserCenter, 'isNotLogin').mockReturnValue(false)
  const photo = { photoId: 1, pillDismissSeconds: 10 }
  server.say(push(photo))
  server.answers.pending = () => ({ hasPending: true, photo })
  await lookAway(MINUTE)
  photoPill.onPressChatPhotoPill()
  await passTime(1000)
  photoPill.closeChatPhotoModal()
  await passTime(11_000)
  expect(photoPill.pendingChatPhoto).toBeNull()
})
