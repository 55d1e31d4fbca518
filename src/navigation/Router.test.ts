import { beforeEach, expect, test, vi } from 'vitest'
import { BaseConfig } from '../config/BaseConfig'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { t } from '../i18n/KeyedI18n'
import { nativeToast } from '../native/toast'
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
  vi.restoreAllMocks()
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
  const screen = () => () => null
  pages.register(
    {
      ChatPage: screen,
      CustomTopicPage: screen,
      SquarePage: screen,
      WebPage: screen,
      RoleSettingPage: screen,
      AddressFormPage: screen,
    },
    {},
  )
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
    { screenName: 'RoleSettingPage', passProps: { roleId: '7', characterNo: 'C1' } },
  ],
  [
    'a screen inside another link',
    `${app}openapp?url=${encodeURIComponent(`${app}pushMultiPage?pageName=SquarePage`)}`,
    { screenName: 'SquarePage', passProps: {} },
  ],
  ['a page by its address', page, web(page)],
  ['a page with a broken escape', `${page}?share=100%`, web(`${page}?share=100%`, { share: '100%' })],
  ['a page with a query of its own', `${app}web?url=${page}?a=1&b=2`, web(`${page}?a=1&b=2`)],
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

test('only a listed page learns who is signed in', () => {
  const address = `${page}?needLogin=1`
  router.runURIAction(address)
  expect(opened).toEqual([])
  signIn()
  router.runURIAction(address)
  expect(opened).toEqual([web(`${address}&token=secret`, { needLogin: '1' })])
  const host = new URL(page).host
  router.runURIAction(`https://evil.example\\.${host}/?needLogin=1`)
  expect(opened).toHaveLength(1)
})

test('a screen gets its title as a prop too', () => {
  const topics = { title: 'Hobbies', list: ['tea'], saveCallback: () => {} }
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
