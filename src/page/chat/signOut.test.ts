import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { ApiClient } from '../../services/requests/ApiClient'
import { ChatVM } from './ChatVM'
import { HomeScreen } from './screen/HomeScreen'
import { HomeStory } from './testing/HomeStory'
import { openChat, passTime } from './testing/openChat'
import { openHome, until } from './testing/openHome'
import { ACCOUNT } from './testing/SilentServer'
import { stateOf } from './testing/stateOf'

vi.mock('../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig, supportsHardwareDevice: true } }
})

/** What may differ after Ada was there. */
const HARMLESS = new RegExp(
  [
    // Counts connections and replies
    'sessionId|sceneCheckId|lastFrameAt|Revision',
    // The controls that are shown
    'layout|isRolePanelExpanded',
    // Calm clips are picked at random
    '\\.calm\\.',
    // Is only shown together with a reply
    'synchronizedSubtitle',
  ].join('|'),
)

test('who signs out takes everything along', async () => {
  const { chat, sandbox, signIn } = await openHome()
  const look = () => {
    const state = Object.entries(stateOf(chat)).filter(([path]) => !HARMLESS.test(path))
    // Signatures of addresses change with each answer.
    return Object.fromEntries(state.map(([path, value]) => [path, String(value).replace(/\?.*/, '')]))
  }
  const signOut = async () => {
    await ApiClient.mutate('/api/user/logout', { params_encrypt: true })
    UserCenter.logout()
    await vi.advanceTimersByTimeAsync(5000)
    return look()
  }
  const visitOfEve = async () => {
    await signIn('eve@example.com')
    await vi.advanceTimersByTimeAsync(5000)
    chat.checkinVM.close()
    return { user: look(), guest: await signOut() }
  }
  const before = await visitOfEve()

  await signIn('ada@example.com')
  const ada = sandbox.records.people.find(({ email }) => email === 'ada@example.com')!
  Object.assign(ada, { isNew: false, photos: [{ id: 77, key: 'ada.jpg' }] })
  Object.assign(sandbox.badges.make(), { owner: ada.id, isBound: true, name: 'Shelf' })
  const { badges, chatModelVM, checkinVM, composer, creations, outfits, roles } = chat
  await until(() => checkinVM.visible)
  await checkinVM.claimToday()
  await chat.sendEntry.onSendMessage('Hello!')
  await until(() => chat.round.ttsReplyEnded)
  await Promise.all([badges.fetchDeviceList(), outfits.load(), roles.updateRoleList()])
  chatModelVM.selectModel('aurora')
  chatModelVM.passes.openPurchase()
  roles.list.onToggleRolePanelExpanded()
  roles.onRoleLongPress()
  badges.openDeviceSelector()
  badges.openScanModal()
  await chat.roleShareVM.open()
  creations.openSelfieModal()
  creations.pictures.onRoleSelfiePress()
  await creations.pictures.onTogetherPress()
  creations.shortDrama.onShortDramaPress()
  creations.shortDrama.onChooseShortDramaVoice()
  composer.openInputBar()
  composer.setInputText('My secret')
  void chat.photoTurn.uploadSelectedChatPhoto({ path: '/photo.jpg', width: 100, height: 100 })
  await vi.advanceTimersByTimeAsync(1000)
  chat.photoPill.pushed({ photoId: 5 })
  expect(look()).toMatchObject({
    'home.ofUser.badges.deviceList.0.name': 'Shelf',
    'home.ofUser.chatModelVM.selectedModelId': 'aurora',
    'home.ofUser.checkinVM.status.days.0.status': 'claimed',
    'home.composer.inputText': 'My secret',
    'home.ofUser.creations.studio.selectedUserPhotoId': '77',
    'home.ofUser.outfits.status': 'shown',
    'home.photoPill.pendingChatPhoto.photoId': '5',
    'home.photoTurn.selectedChatPhoto.path': '/photo.jpg',
  })

  expect(await signOut()).toEqual(before.guest)
  expect(await visitOfEve()).toEqual(before)
})

test('who was active for somebody who has signed out is not the guest’s role', async () => {
  const story = new HomeStory()
  onTestFinished(() => story.end())
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  await story.open()
  UserCenter.logout()
  await story.ready(3)
  expect(story.screen.role).toBe('')
})

test('the open drawer, with its owner’s name and earnings, closes when the server ends the session', async () => {
  const home = new HomeScreen(new ChatVM(), 'home')
  UserCenter.didLogin({ userId: 1, name: 'Ada' }, 'token')
  onTestFinished(home.start())
  home.openUserSidePanel()
  UserCenter.updateUserInfo({ name: 'Ada L.' })
  expect(home.isSidePanelOpen).toBe(true)
  UserCenter.logout({ isExpired: true })
  expect(home.isSidePanelOpen).toBe(false)
})

test('a guest who chooses another region keeps what they were writing', async () => {
  const { chat } = await openChat()
  chat.composer.setInputText('Hello')
  UserCenter.logout()
  expect(chat.composer).toMatchObject({ inputText: 'Hello', isFromEndedSession: false })
})

test('words in doubt go with who has written them', async () => {
  const home = await openChat()
  const { server } = home
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await passTime()
  server.activate(8)
  await passTime()
  server.forgets = true
  await home.say('My secret')
  server.drop()
  await home.say('Anybody there?')
  UserCenter.logout()
  await passTime()
  LoginCoordinator.onLoginSuccess({ token: 'other', userId: 99 })
  await passTime(20_000)
  expect(home.chat.composer.inputText).toBe('')
  UserCenter.logout()
})

test('a role who is speaking falls silent when the user signs out, not only once the guest has a role', async () => {
  const { server } = await openChat()
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await passTime()
  server.activate(8)
  await passTime()
  server.say(
    { type: 'tts', state: 'start', chainId: 1 },
    { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'You know what?', chainId: 1 },
  )
  server.sound(100)
  await passTime(500)
  const aborts = server.sent('abort').length
  server.travel = () => new Promise(() => {})
  UserCenter.logout()
  await passTime()
  expect(server.sent('abort')).toHaveLength(aborts + 1)
})

test.each([
  ['a guest', false],
  ['somebody who has signed in since', true],
])(
  'a request that is refused late, for an ended session, changes nothing for %s',
  async (_case, isLoggedIn) => {
    const { chat, server } = await openChat()
    if (isLoggedIn) LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
    await passTime()
    server.activate(8)
    await passTime()
    appEvents.emit('need_login')
    expect(chat.model).toMatchObject({ currentRoleId: 8, isLoggedIn })
    UserCenter.logout()
  },
)
