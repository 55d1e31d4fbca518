import { Linking } from 'react-native'
import { beforeEach, expect, test, vi } from 'vitest'
import { BaseConfig } from '../config/BaseConfig'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { t } from '../i18n/KeyedI18n'
import { nativeToast } from '../native/toast'
import { modals, screens } from '../screens'
import { UserCenter } from '../services/account/UserCenter'
import type { Navigator, PushRequest } from './Navigator'
import { Pages } from './PageRegistrar'
import { PageStack } from './PageStackTracker'
import { AppRouter } from './Router'

const app = `${BaseConfig.scheme}://`
const page = `${settings.webOrigin}/help`

let opened: Pick<PushRequest, 'screenName' | 'passProps' | 'title'>[]
let told: string[]
let goneHome: unknown[]
let router: AppRouter

beforeEach(() => {
  opened = []
  told = []
  goneHome = []
  vi.spyOn(nativeToast, 'show').mockImplementation(({ message }) => void told.push(message))
  const navigator: Partial<typeof Navigator> = {
    async pushScreen(_from, { screenName, passProps, title }) {
      opened.push({ screenName, passProps, ...(title && { title }) })
    },
    async popToRootScreen(_from, _isAnimated, callback) {
      goneHome.push(callback)
    },
  }
  const pages = new Pages()
  pages.register(screens, modals)
  router = new AppRouter(navigator as typeof Navigator, pages, new PageStack())
})

const signIn = () => {
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  vi.spyOn(UserCenter, 'authToken').mockReturnValue('secret')
}

const web = (url: string, more = {}) => {
  const title = t('common.text.loading')
  return { screenName: 'WebPage', passProps: { url, title, ...more }, title }
}

test.each([
  [
    'a screen with its props',
    `${app}pushMultiPage?pageName=RoleSettingPage&roleId=7&characterNo=C1`,
    { screenName: 'RoleSettingPage', passProps: { roleId: '7', characterNo: 'C1', isByLink: true } },
  ],
  [
    'a screen inside another link',
    `${app}openapp?url=${encodeURIComponent(`${app}pushMultiPage?pageName=SquarePage`)}`,
    { screenName: 'SquarePage', passProps: { isByLink: true } },
  ],
  ['a page by its address', page, web(page)],
  ['a page with a broken escape', `${page}?share=100%`, web(`${page}?share=100%`)],
  [
    'a screen that somebody took for a page',
    `${app}web?url=${encodeURIComponent(`${app}pushMultiPage?pageName=SquarePage`)}`,
    { screenName: 'SquarePage', passProps: { isByLink: true } },
  ],
  ['a page with a query of its own', `${app}web?url=${page}?a=1&b=2`, web(`${page}?a=1&b=2`)],
  [
    'a page with what a link may say of it, and no more',
    `${app}web?showCloseButton=1&planChannel=spring&bottomBtn=x&navigationOptions=x&componentId=x&url=${page}`,
    web(page, { showCloseButton: '1', planChannel: 'spring' }),
  ],
])('opens %s', (_case, uri, screen) => {
  router.runURIAction(uri)
  expect(opened).toEqual([screen])
})

test.each([
  ['a page of strangers', 'https://evil.example/', '地址不在白名单内'],
  ['a screen that isn’t built', `${app}pushMultiPage?pageName=NextYearPage`, '版本更新，重启APP后查看'],
  ['a badge screen where no badge is sold', `${app}pushMultiPage?pageName=AddressFormPage`, undefined],
  ['a page without an address', `${app}web`, undefined],
  ['a registration', `${app}register`, undefined],
])('does not open %s', (_case, uri, toast) => {
  router.runURIAction(uri)
  expect(opened).toEqual([])
  expect(told).toEqual(toast ? [toast] : [])
})

test.each([
  ['that asks', `${page}?needLogin=1`, `${page}?needLogin=1&token=secret`],
  ['without a query', `${app}web?needLogin=1&url=${page}`, `${page}?token=secret`],
  ['with a place in it', `${page}?needLogin=1#top`, `${page}?needLogin=1&token=secret#top`],
  ['with a road of its own', `${app}web?needLogin=1&url=${page}#/a?b=1`, `${page}?token=secret#/a?b=1`],
  [
    'that asks on a road behind another question',
    `${page}?a=1#/a?needLogin=1`,
    `${page}?a=1#/a?needLogin=1&token=secret`,
  ],
  ['that asks on its own road', `${page}#/a?needLogin=1`, `${page}#/a?needLogin=1&token=secret`],
  [
    'that was given another account',
    `${page}?token=theirs&needLogin=1&%74oken=theirs#/a?token=theirs`,
    `${page}?&needLogin=1&&token=secret#/a?`,
  ],
])('a page %s learns who is signed in', (_case, link, url) => {
  router.runURIAction(link)
  expect(opened).toEqual([])
  signIn()
  router.runURIAction(link)
  expect(opened).toMatchObject([{ passProps: { url } }])
})

test('a page over an open line opens, and learns nothing', () => {
  const url = `http://shop.${new URL(page).host}/?needLogin=1`
  signIn()
  router.runURIAction(url)
  expect(opened).toMatchObject([{ passProps: { url } }])
})

test.each(['openapp', 'web'])('a link in a link in a link is none, however long the chain: %s', action => {
  const square = `${app}pushMultiPage?pageName=SquarePage`
  for (const times of [2, 7000]) router.runURIAction(`${app}${action}?url=`.repeat(times) + square)
  expect(opened).toEqual([])
})

const linkTo = (pageName: string, props: Record<string, string>) =>
  `${app}pushMultiPage?${new URLSearchParams({ pageName, ...props })}`

/** Anybody can write a link. Each of these opens nothing, or a screen with only the allowed props. */
test.each<[string, string, object?]>([
  [
    'uploads a file of the phone',
    linkTo('CostumePreviewPage', { characterNo: 'C1', localImagePath: '/data/session', imageUrl: page }),
  ],
  [
    'shows a file of the phone, and offers to share it',
    linkTo('ShortDramaPlayerPage', { url: 'file:///data/session', roleName: 'Ember' }),
    { roleName: 'Ember' },
  ],
  [
    'shows a file without saying so',
    linkTo('MediaFullScreenPage', { mediaType: 'image', mediaUri: 'data/session', coverUri: page }),
    { mediaType: 'image', coverUri: page },
  ],
  [
    'hands over an order to be paid',
    linkTo('DiamondResultPage', { orderNo: '1', payType: 'alipay', payInfo: 'pay=somebody' }),
    { orderNo: '1', payType: 'alipay' },
  ],
  ['says that a role was just unlocked', linkTo('IdsPage', { roleId: '1', unlock: 'true' }), { roleId: '1' }],
  [
    'reads what somebody else has said',
    linkTo('ChatHistoryPage', { roleId: '1', userId: '2' }),
    { roleId: '1' },
  ],
  [
    'changes how a screen lies in the app',
    linkTo('SquarePage', { navigationOptions: '{}', componentId: 'root' }),
    {},
  ],
  ['opens a page of strangers as a screen', linkTo('WebPage', { url: 'https://evil.example/login' })],
  ['opens a page of strangers inside another link', `${app}openapp?url=${app}web?url=https://evil.example/`],
  ['asks in the app’s name', linkTo('MessageModal', { title: 'Your code?' })],
  ['moves people to other servers', linkTo('ServiceInit', {})],
  ['keeps people until they choose', linkTo('NewCustomerGiftPage', {})],
  [
    'has people write what nobody takes',
    `${app}openapp?url=${linkTo('CustomTopicPage', { title: 'Hobbies' })}`,
  ],
  ['names what every object has', linkTo('constructor', {})],
  ['has the token sent to strangers', `https://evil.example\\.${new URL(page).host}/?needLogin=1`],
])('no link %s', (_case, link, heard) => {
  signIn()
  router.runURIAction(link)
  expect(opened.map(({ passProps }) => passProps)).toEqual(heard ? [{ ...heard, isByLink: true }] : [])
  expect(JSON.stringify(opened)).not.toContain('secret')
})

test('what the app itself hands over passes whole; a campaign comes along with any link', () => {
  const request = {
    characterNo: 'C1',
    imageUrl: 'file:///cut.jpg',
    localImagePath: '/cut.jpg',
    diamondValue: 5,
    wasBoughtMeanwhile: async () => false,
  }
  router.gotoPage('CostumePreviewPage', request)
  router.runURIAction(linkTo('SquarePage', { planChannel: 'spring', x: '1' }), { remotePush: '1' })
  expect(opened.map(({ passProps }) => passProps)).toEqual([
    request,
    { planChannel: 'spring', remotePush: '1', isByLink: true },
  ])
})

test('who presses a number that no app can call reads why nothing happens', async () => {
  vi.spyOn(Linking, 'openURL').mockRejectedValue(new Error('No Activity found to handle tel:110'))
  router.runURIAction('tel:110')
  await vi.waitFor(() => expect(told).toEqual(['没有可以打开此链接的应用']))
})

test('a screen gets its title as a prop too', () => {
  const topics = { title: 'Hobbies', of: 'C1', list: ['tea'], saveCallback: () => {} }
  router.gotoPage('CustomTopicPage', topics)
  expect(opened).toEqual([{ screenName: 'CustomTopicPage', passProps: topics, title: 'Hobbies' }])
})

test('links to the home screen lead back to it; what they call a callback is none', () => {
  router.runURIAction(`${app}pushMultiPage?pageName=ChatPage`)
  router.runURIAction(`${app}switchToTab?callback=x`)
  expect(opened).toEqual([])
  expect(goneHome).toEqual([undefined, undefined])
})

test('a tapped notification that opens nothing tells what it carries', () => {
  const heard: unknown[] = []
  const stop = appEvents.on('ROUTER_OPEN_APP_PARAMS', params => heard.push(params))
  router.runURIAction(`${app}openapp?remotePush=1`)
  router.runURIAction(`${app}openapp?remotePush=1&id=5`)
  stop()
  expect(heard).toEqual([{ remotePush: '1', id: '5' }])
})
