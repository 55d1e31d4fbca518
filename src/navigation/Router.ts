import { Linking } from 'react-native'
import { BaseConfig } from '../config/BaseConfig'
import { MarketConfig } from '../config/MarketConfig'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { createLog } from '../core/log'
import { t } from '../i18n/KeyedI18n'
import { isRemote } from '../native/files/fileAddress'
import { isIOS } from '../native/platform'
import { LoginCoordinator } from '../services/account/LoginCoordinator'
import { UserCenter } from '../services/account/UserCenter'
import { PromotionAttribution } from '../services/campaigns/PromotionAttribution'
import { MapUtils } from '../services/MapUtils'
import { openOutside } from '../services/openOutside'
import { combineParams, paramURI, percentDecoded } from '../services/requests/UrlParamUtil'
import { toast, toastLong } from '../services/Toast'
import { isHardwareDevicePageBlocked } from './HardwareDeviceGate'
import { isWhiteListed, mayKnowUser } from './isWhiteListed'
import { Navigator, type ScreenProps } from './Navigator'
import { PageRegistrar } from './PageRegistrar'
import { PageStackTracker } from './PageStackTracker'
import { openingByLink, type ScreenName, type Screens } from './Screens'
import type { PageOptions } from './toolkit/PageOptions'

const log = createLog('router')

/** Shows a message, for everything that this version doesn't have. */
export const tellMissing = () => toast('版本更新，重启APP后查看')

const ASKS_FOR_LOGIN = /[?&]needLogin=1(?=[&#]|$)/

/**
 * Adds the session token to the address of a page with `needLogin`, if that page may know it. The token follows the
 * query that contains `needLogin`: pages with their route behind the "#" read the query there. A token in the link is
 * dropped: it would show somebody else's account.
 */
function withToken(link: string) {
  if (!mayKnowUser(link)) return link
  const address = link.replace(/([?&])([^?&#=]*)(=[^&#]*)?/g, (pair, mark, name) =>
    percentDecoded(name) === 'token' ? mark : pair,
  )
  const [page = ''] = address.split('#')
  const asking = ASKS_FOR_LOGIN.test(address) && !ASKS_FOR_LOGIN.test(page) ? address : page
  const token = `${asking.includes('?') ? '&' : '?'}token=${UserCenter.authToken()}`
  return asking + token + address.slice(asking.length)
}

const isOurs = (address: string) => address.startsWith(`${BaseConfig.scheme}://`)
/** The address inside a link. */
const innerOf = ({ url = '' }: Params) => percentDecoded(url)

type Params = Record<string, unknown> & { pageName?: string; title?: string; url?: string }
type Callback = () => void

/** The props of a screen. They can be omitted if none is required. */
type Opening<Name extends ScreenName> =
  Partial<Screens[Name]> extends Screens[Name]
    ? [props?: Screens[Name] & ScreenProps, success?: Callback]
    : [props: Screens[Name] & ScreenProps, success?: Callback]

/** Options of every dialog over the current screen. */
export const OVERLAY: PageOptions = {
  modalPresentationStyle: 'overCurrentContext',
  animations: { showModal: { enabled: false }, dismissModal: { enabled: false } },
  layout: { componentBackgroundColor: 'transparent' },
}

/** Names of props that hold an address. Links may only set them to addresses on the web, not to files of the phone. */
const ADDRESS = /(ur[il]|image)$/i

/** Actions of links, after the app's scheme. */
const ACTIONS = ['openapp', 'web', 'pushMultiPage', 'switchToTab', 'systemSettings', 'openmap'] as const

/** Returns what kind of address this is; undefined if the app can't open it. */
function kindOf(uri: string, { pageName, url = '' }: Params) {
  if (/^(tel|sms):/.test(uri)) return 'number'
  if (uri.startsWith('http')) return 'page'
  const kind = ACTIONS.find(action => uri.startsWith(`${BaseConfig.scheme}://${action}`))
  const isWeb = kind === 'web' || (kind === 'pushMultiPage' && pageName === 'WebPage')
  // A link of this app runs at once; it needs no web page.
  return isWeb ? (isOurs(url) ? 'openapp' : 'web') : kind
}

/**
 * Opens screens: for other screens by name, and for all addresses that come from outside, from the server or from web
 * pages.
 */
export class AppRouter {
  readonly #navigator: typeof Navigator
  readonly #pages: typeof PageRegistrar
  readonly #opened: typeof PageStackTracker
  /** The component from which screens are pushed and popped: the last one that appeared, dialogs excluded. */
  #current = ''

  constructor(navigator: typeof Navigator, pages: typeof PageRegistrar, opened: typeof PageStackTracker) {
    this.#navigator = navigator
    this.#pages = pages
    this.#opened = opened
  }

  setCurrentNavigator = (componentId: string) => {
    this.#current = componentId
  }

  gotoPage = <Name extends ScreenName>(name: Name, ...[props, success]: Opening<Name>) =>
    this.#openPage({ ...props, pageName: name }, success)

  /** Opens the badge's shop. In the global market only iPhones have it. */
  openHardwarePurchasePage = (props: Screens['TolviHardwareBuyPage'] = {}, success?: Callback) => {
    if (MarketConfig.isGlobal && isIOS) this.#push({ ...props, pageName: 'TolviHardwareBuyPage' }, success)
    else this.gotoPage('TolviHardwareBuyPage', props, success)
  }

  /** Opens any address: a link of the app, a web page, a phone number. */
  runURIAction = (uri: string | undefined, params: Params = {}, callback?: Callback) => {
    if (!uri) return log.warn('请检查链接是否正常')
    PromotionAttribution.updateUrl(uri)
    const record: Params = combineParams(uri, params)
    const inner = innerOf(record)
    // A link may contain another link, but not a third: a long chain would keep the app busy, or open screen after
    // screen.
    if ([uri, inner, innerOf(paramURI(inner))].every(isOurs))
      return log.warn('a link in a link in a link is none')
    const channel = record.channel_from
    if (typeof channel === 'string' && channel) UserCenter.updateSesChannel(channel)

    switch (kindOf(uri, record)) {
      case 'number':
        return void openOutside(uri)
      case 'page':
        return this.#openWeb(uri, record, params, uri)
      case 'web':
        return this.#openWeb(uri, record, params, record.url)
      case 'openapp':
        return this.#openInner(record)
      case 'pushMultiPage':
        return this.#openByLink(record, params, callback)
      case 'switchToTab':
        return this.#goHome(record)
      case 'systemSettings':
        return background(Linking.openSettings(), 'opening the settings')
      case 'openmap':
        return void MapUtils.openByUri(uri, url => this.runURIAction(url))
    }
  }

  /** Shows a screen or dialog over everything that is open. */
  runShowModalAction = ({
    pageName,
    ...props
  }: ScreenProps & { pageName: string; componentId?: string; [prop: string]: unknown }) =>
    this.#navigator.showModalScreen(pageName, props, props.componentId)

  /** Shows a dialog over the current screen, which stays visible. */
  runCommonModalAction = (componentId: string, pageName: string, props: ScreenProps = {}) =>
    this.runShowModalAction({ navigationOptions: OVERLAY, ...props, componentId, pageName })

  dismissModalAction = (componentId: string) => this.#navigator.dismissModal(componentId)

  /** Closes the top screen, whichever it is. A screen that closes itself uses `closeScreen`. */
  runPopAction = (isAnimated = true, callback?: Callback) =>
    void this.#navigator.popTopScreen(this.#current, isAnimated, callback)

  /** Closes this screen only. Does nothing if it has closed already. */
  closeScreen = (componentId: string, isAnimated = true, callback?: Callback) =>
    void this.#navigator.popScreen(componentId, isAnimated, callback)

  /**
   * Returns to the newest open screen of that name; false if there is none. If unsaved input on a screen in between
   * would be lost, the user is asked first and may stay. `runPopToRootAction` asks, too.
   */
  runPopToAction = (pageName: ScreenName, isAnimated = true, callback?: Callback): boolean => {
    const componentId = this.#opened.getComponentId(pageName)
    if (componentId) void this.#navigator.popToScreen(componentId, isAnimated, callback)
    else toastLong('this page is not in curStack, please check')
    return componentId !== undefined
  }

  runPopToRootAction = (isAnimated = true, callback?: Callback) =>
    void this.#navigator.popToRootScreen(this.#current, isAnimated, callback)

  /** Returns to the home screen at once. For users who were signed out: nothing can be saved any more. */
  closeAll = () => this.#navigator.closeAll()

  /** Whether nothing covers this screen, neither another one nor a dialog. Observable. */
  isUncovered = (componentId: string): boolean => this.#navigator.isUncovered(componentId)

  /** Whether nothing covers the home screen. Observable. */
  isHomeUncovered = (): boolean => this.#navigator.isHomeUncovered()

  /** Whether the user sees this screen, perhaps with dialogs over it. */
  isInSight = (componentId: string): boolean => this.#navigator.isInSight(componentId)

  /** Changes the options of an open screen. */
  mergeOptions = (componentId: string, options: PageOptions) =>
    this.#navigator.mergeOptions(componentId, options)

  #openByLink(record: Params, params: Params, callback?: Callback) {
    const { pageName = '' } = record
    const names = openingByLink(pageName)
    if (!names) return log.warn('no link opens this screen', { pageName })
    this.#openPage({ ...this.#allowed(record), ...params, isByLink: true }, callback)
  }

  /** Returns the params that a link may set: the screen, the props that it accepts from links, and the campaign. */
  #allowed(params: Params): Params {
    const names = ['pageName', 'planChannel', ...(openingByLink(params.pageName ?? '') ?? [])]
    const isAllowed = ([name, value]: [string, unknown]) =>
      names.includes(name) && (!ADDRESS.test(name) || isRemote(String(value)))
    return Object.fromEntries(Object.entries(params).filter(isAllowed))
  }

  #openPage(params: Params, success?: Callback) {
    const pageName = params.pageName ?? ''
    if (isHardwareDevicePageBlocked(pageName))
      return log.warn('hardware device page disabled in current market:', { pageName })
    // Only the app itself can open dialogs.
    if (!this.#pages.isPageRegisterd(pageName) || this.#pages.isModal(pageName)) {
      log.error('there is no such screen', { pageName })
      return tellMissing()
    }
    if (pageName === 'ChatPage') this.runPopToRootAction(true, success)
    else this.#push(params, success)
  }

  /** The title is used for the top bar, and also passed as a prop. */
  #push({ pageName = '', ...passProps }: Params, success?: Callback) {
    const request = { screenName: pageName, title: passProps.title, passProps, success }
    background(this.#navigator.pushScreen(this.#current, request), 'opening a screen')
  }

  /** Opens the link inside a link. Without one, the params of a tapped notification are emitted as an event. */
  #openInner(params: Params) {
    if (params.url) this.runURIAction(innerOf(params))
    else if (params.remotePush === '1' && Object.keys(params).length > 1)
      appEvents.emit('ROUTER_OPEN_APP_PARAMS', params)
  }

  #openWeb(uri: string, record: Params, params: Params, address: string | undefined) {
    if (!address) return
    const open = (url: string) => {
      if (!isWhiteListed(url)) return toast('地址不在白名单内')
      const title = record.title || t('common.text.loading')
      this.#push({ ...this.#allowed({ ...record, pageName: 'WebPage' }), ...params, url, title })
    }
    // `needLogin` must be in the link itself, not in an address that it contains.
    const needsLogin = uri
      .slice(uri.indexOf('?') + 1)
      .split(/&|#(?:[^?]*\?)?/)
      .includes('needLogin=1')
    if (needsLogin) LoginCoordinator.afterLogin(() => open(withToken(address)))
    else open(address)
  }

  /**
   * Links of earlier versions with several tabs still lead to the home screen. Only the app itself can pass a callback.
   */
  #goHome({ needPop = '1', callback }: Params) {
    const then = typeof callback === 'function' ? () => callback() : undefined
    if (needPop === '1') this.runPopToRootAction(false, then)
  }
}

export const Router = new AppRouter(Navigator, PageRegistrar, PageStackTracker)
