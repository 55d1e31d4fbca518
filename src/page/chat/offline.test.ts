import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NetMonitor } from '../../analytics/NetStatus'
import { MarketConfig } from '../../config/MarketConfig'
import { HOUR, SECOND } from '../../core/time'
import { network } from '../../native/network'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { HomeStory } from './testing/HomeStory'
import { stateOf } from './testing/stateOf'
import { touchableOutfit } from './testing/touchableOutfit'

vi.mock('../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig } }
})

let story: HomeStory
beforeEach(() => {
  Object.assign(MarketConfig, { isGlobal: true, supportsHardwareDevice: false })
  story = new HomeStory()
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  Object.assign(story.server.answers, {
    info: () => ({ enabled: true, models: [{ modelId: 'aurora' }] }),
    status: () => ({ available: true, today: 'monday' }),
    queryList: () => ({ dataList: [{ toySn: 'B1' }] }),
    getCharacterInfo: () => ({
      imageList: [touchableOutfit],
    }),
    getList: () => ({ homeNotification: { imageUrl: 'https://media/code' } }),
    timelineUnreadCount: () => ({ unreadCount: 3 }),
  })
})
afterEach(() => story.end())

/** What the home has loaded by itself. */
const known = () => {
  const { chatModelVM, checkinVM, badges, gameplay, fanGroupGuideVM, prompts } = story.home
  return {
    model: chatModelVM.listenModelId(),
    checkin: checkinVM.showEntry,
    badges: badges.hasDevices,
    touch: gameplay.isOffered,
    fans: fanGroupGuideVM.isBannerShown,
    moments: prompts.momentBadgeText,
  }
}

/** The phone's connection, for the app's next start. A phone doesn't notice that its Wi-Fi wants a sign-in. */
function line({ isNoticed = true } = {}) {
  const listeners = new Set<Parameters<typeof network.watch>[0]>()
  let isConnected = true
  const tell = () => {
    for (const listener of listeners) listener({ isConnected, type: 'wifi' })
  }
  vi.spyOn(network, 'watch').mockImplementation(listener => {
    listeners.add(listener)
    listener({ isConnected, type: 'wifi' })
    return () => listeners.delete(listener)
  })
  return {
    break() {
      isConnected = !isNoticed
      story.server.travel = () => Promise.reject(new NoAnswer())
      tell()
    },
    restore() {
      isConnected = true
      story.server.travel = undefined
      tell()
    },
  }
}

test.each([
  { phone: 'Android', isGlobal: true, isNoticed: true },
  { phone: 'iPhone', isGlobal: true, isNoticed: true },
  { phone: 'Android', isGlobal: false, isNoticed: true },
  { phone: 'iPhone', isGlobal: false, isNoticed: true },
  { phone: 'Android', isGlobal: true, isNoticed: false },
  { phone: 'iPhone', isGlobal: false, isNoticed: false },
])(
  'the home started offline is complete once online: $phone, global $isGlobal, noticed $isNoticed',
  async ({ phone, isGlobal, isNoticed }) => {
    Object.assign(MarketConfig, { isGlobal, supportsHardwareDevice: !isGlobal })
    await story.talkingTo(1, { cloth: 'lamps' })
    const complete = known()
    await story.close()
    await story.pass(HOUR)
    const { break: goOffline, restore } = line({ isNoticed })
    goOffline()
    if (phone === 'iPhone') new NetMonitor().initialize(network, '2.0.0')
    await story.start()
    await story.pass(10 * SECOND)
    expect(story.screen).toMatchObject({ status: 'chatting', role: 1 })
    restore()
    await story.pass(2 * SECOND)
    await story.connect()
    await story.ready(1)
    await story.confirm(1, 'scene of 1')
    await story.settle()
    expect(known()).toEqual(complete)
  },
)

test('a new customer who starts offline is offered the gift once online, and only once', async () => {
  story.server.answers.getUserInfo = () => ({ newCustomer: true })
  const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const { break: goOffline, restore } = line()
  goOffline()
  await story.start()
  for (const _loss of [1, 2]) {
    goOffline()
    await story.pass(10 * SECOND)
    restore()
    await story.pass(10 * SECOND)
  }
  expect(opened.mock.calls.map(([page]) => page)).toEqual(['NewCustomerGiftPage'])
})

test('who returns in the morning before the phone has found its Wi-Fi sees the new day once it has', async () => {
  const { break: goOffline, restore } = line()
  await story.talkingTo(1, { cloth: 'lamps' })
  await story.emit('APP_STATE_CHANGE', 'background')
  goOffline()
  await story.pass(8 * HOUR)
  Object.assign(story.server.answers, {
    status: () => ({ available: true, today: 'tuesday' }),
    timelineUnreadCount: () => ({ unreadCount: 5 }),
  })
  await story.emit('APP_STATE_CHANGE', 'active')
  await story.pass(3 * SECOND)
  restore()
  await story.pass(SECOND)
  const { checkinVM, prompts } = story.home
  expect([checkinVM.status?.today, prompts.momentBadgeText]).toEqual(['tuesday', '5'])
})

test('a chat pass is there once the phone is online, though the line broke just after the purchase', async () => {
  const { break: goOffline, restore } = line()
  const { answers } = story.server
  const models = { enabled: true, models: [{ modelId: 'aurora' }] }
  const tierCards = [{ tier: 'plus', level: 1, propId: 1, price: 60, purchasable: true }]
  answers.info = () => ({ ...models, tierCards })
  await story.talkingTo(1, { cloth: 'lamps' })
  const { passes } = story.home.chatModelVM
  answers.buy = () => {
    answers.info = () => ({ ...models, tierCards, currentTier: 'plus' })
    queueMicrotask(goOffline)
    return {}
  }
  passes.openPurchase()
  expect(await passes.confirmBuy(() => {})).toBe(true)
  expect(passes.currentTier).toBeUndefined()
  restore()
  await story.settle()
  expect(passes.currentTier?.tier).toBe('plus')
})

/** What a new connection changes on every home: nobody sees it. */
const SESSION = /model\.(status|sessionId|sceneOrigin)|socket|handshake|roleInitializationProgress/

test('a short loss of the line changes nothing for who is writing and buying, and nothing is asked twice', async () => {
  const { break: goOffline, restore } = line()
  await story.talkingTo(1, { cloth: 'lamps' })
  const { composer, chatModelVM, checkinVM } = story.home
  checkinVM.close()
  composer.setInputText('Do you like the')
  composer.openChatModelPanel()
  chatModelVM.passes.openPurchase()
  await story.settle()
  const look = () => {
    const seen = Object.entries(stateOf(story.home)).filter(([path]) => !SESSION.test(path))
    const asked = ['info', 'status', 'getUserInfo', 'getCharacterInfo', 'timelineUnreadCount']
    return { ...Object.fromEntries(seen), asked: asked.map(name => story.server.asked(name).length) }
  }
  const before = look()
  goOffline()
  await story.drop()
  await story.pass(SECOND)
  expect(look()).toEqual(before)
  restore()
  await story.reconnect()
  await story.ready(1)
  await story.confirm(1, 'scene of 1')
  await story.settle()
  expect(look()).toEqual(before)
})

test('the roles are listed again if the line broke as somebody came back to the home', async () => {
  const { break: goOffline, restore } = line()
  await story.talkingTo(1, { cloth: 'lamps' })
  goOffline()
  await story.home.roles.updateRoleList()
  const asked = () => story.server.asked('indexForGuest').length
  const before = asked()
  restore()
  await story.settle()
  expect(asked()).toBeGreaterThan(before)
})
