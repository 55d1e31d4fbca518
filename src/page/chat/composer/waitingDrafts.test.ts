import { expect, onTestFinished, test, vi } from 'vitest'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { ChatVM } from '../ChatVM'
import { choosePhoto } from '../testing/choosePhoto'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

// Deletes the user's values once more after a second, when the next test already has its own.
vi.mock('../../../services/account/clearUserData', () => ({
  clearUserData: async () => {},
  filesForgotten: async () => {},
}))

type Home = Awaited<ReturnType<typeof openChat>>

const signIn = async (home: Home, userId = ACCOUNT) => {
  LoginCoordinator.onLoginSuccess({ token: `token of ${userId}`, userId })
  await home.activate(7)
}

/** A signed-in user who has written half a message to role 7, and chosen a photo. */
async function openWriting() {
  const home = await openChat()
  onTestFinished(() => UserCenter.logout())
  await signIn(home)
  await choosePhoto(home.chat, home.server)
  home.chat.composer.setInputText('Luna, do you ')
  return home
}

const draftIn = ({ chat, screen }: Home) => [screen.input, chat.photoTurn.isReady]

test.each<[string, (home: Home) => Promise<unknown>]>([
  [
    'the user selects another role',
    async ({ chat }) => chat.roles.switching.onRoleSelected(chat.model.roleList[1]!),
  ],
  ['another phone brings another role', home => home.activate(8)],
  [
    'a badge does',
    async home => {
      home.server.say({ type: 'iot', commands: [{ method: 'BadgeBind' }] })
      await home.activate(8)
    },
  ],
  ['another phone does while this app sleeps', home => home.startAgain(() => home.activate(8))],
  [
    'another phone does while this app has ended',
    home =>
      home.startAgain(async () => {
        home.server.activeRole = 8
      }),
  ],
])('a half-written message waits for its role: %s', async (_case, change) => {
  const home = await openWriting()
  await change(home)
  await passTime(1000)
  expect([home.chat.model.currentRoleId, ...draftIn(home)]).toEqual([8, undefined, false])
  await home.startAgain()
  await home.activate(7)
  expect(draftIn(home)).toEqual(['Luna, do you ', true])
  home.chat.composer.setInputText('')
  home.chat.photoTurn.clearChatPhoto()
  await home.activate(8)
  await home.activate(7)
  expect(draftIn(home)).toEqual([undefined, false])
})

test('a half-written message outlives a start that ends before the home screen has a scene', async () => {
  const home = await openWriting()
  await home.activate(8)
  home.server.activeRole = 7
  home.chat.end()
  const start = new ChatVM()
  start.start()
  await passTime(2000)
  start.end()
  await home.startAgain()
  expect(draftIn(home)).toEqual(['Luna, do you ', true])
})

test('a half-written message outlives an end of the app while the server names no role', async () => {
  const home = await openWriting()
  await passTime(3000)
  home.server.ready(undefined)
  await passTime()
  expect(home.chat.model.currentRoleId).toBe('')
  await home.startAgain()
  expect(draftIn(home)).toEqual(['Luna, do you ', true])
})

test('who goes on writing after the system has ended the app has buttons once the keyboard is gone', async () => {
  const home = await openWriting()
  home.chat.composer.openInputBar()
  await home.startAgain()
  expect(home.chat.composer.showInputBar).toBe(true)
  expect(home.chat.layout).toMatchObject({ topControlsVisible: true, bottomControlsVisible: true })
})

test('a photo goes with the words that told whose it is, once their session has ended', async () => {
  const home = await openWriting()
  const { chat } = home
  UserCenter.logout({ isExpired: true })
  await home.activate(7)
  expect(chat.photoTurn.selectedChatPhoto).not.toBeNull()
  chat.composer.setInputText('')
  expect(chat.photoTurn.selectedChatPhoto).toBeNull()
})

test('who signs in again keeps the photo beside other words', async () => {
  const home = await openWriting()
  UserCenter.logout({ isExpired: true })
  await home.activate(7)
  await signIn(home)
  home.chat.composer.setInputText('')
  expect(home.chat.photoTurn.selectedChatPhoto).not.toBeNull()
})

test('a half-written message waits for its writer', async () => {
  const home = await openWriting()
  await home.activate(8)
  UserCenter.logout({ isExpired: true })
  await home.activate(7)
  expect(draftIn(home)).toEqual([undefined, false])
  await signIn(home)
  expect(draftIn(home)).toEqual(['Luna, do you ', true])
  await home.activate(8)
  await signIn(home, ACCOUNT + 1)
  expect(draftIn(home)).toEqual([undefined, false])
})

/** Beside the draft for role 7, the user comes back to it with words that role 8 didn't get. */
async function openUnsent() {
  const home = await openWriting()
  await home.activate(8)
  home.server.drop()
  await home.say('Max?')
  await passTime(2000)
  await home.activate(7)
  return home
}

test('words that couldn’t be sent are shown to the next role, whose own draft waits', async () => {
  const home = await openUnsent()
  expect(home.screen.input).toBe('Max?')
  home.chat.composer.setInputText('')
  home.chat.composer.setInputText('like the sea?')
  await home.activate(8)
  await home.activate(7)
  expect(home.screen.input).toBe('Luna, do you \nlike the sea?')
})

test('after the system has ended the app a message has its own photo, not that of the draft that waits', async () => {
  const home = await openUnsent()
  await choosePhoto(home.chat, home.server, { width: 700 })
  await home.startAgain()
  expect([home.screen.input, home.chat.photoTurn.selectedChatPhoto?.width]).toEqual(['Max?', 700])
  home.chat.composer.setInputText('')
  home.chat.photoTurn.clearChatPhoto()
  await home.activate(8)
  await home.activate(7)
  expect([home.screen.input, home.chat.photoTurn.selectedChatPhoto?.width]).toEqual(['Luna, do you ', 640])
})
