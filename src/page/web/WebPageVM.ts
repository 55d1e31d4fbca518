import { makeObservable, observable, runInAction } from 'mobx'
import { BaseConfig } from '../../config/BaseConfig'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { parseJson } from '../../core/parseJson'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { isIOS } from '../../native/platform'
import type { PageMessage, WebPageState, WebViewHandle } from '../../native/views/WebView'
import { isWhiteListed } from '../../navigation/isWhiteListed'
import type { Screens } from '../../navigation/Screens'
import type { PageOptions } from '../../navigation/toolkit/PageOptions'
import { errorText, toast, toastLong } from '../../services/Toast'
import { messageScript, PAUSE_SCRIPT, readRequest } from './bridge'
import { readLink } from './readLink'
import { buttonsOf } from './topBarButtons'

const log = createLog('WebPageVM')

/** What `WebPageVM` needs from the screen around the page. */
interface WebPageHost {
  close(): void
  goHome(): void
  /** False while another screen covers the page. */
  isInSight(): boolean
  run(address: string): void
  /** Opens an address of another app. Rejects if there is none for it. */
  openElsewhere(address: string): Promise<unknown>
  setTopBar(topBar: PageOptions['topBar']): void
  /** Requests the permission to save pictures. A refusal is explained to the user. */
  maySave(): Promise<boolean>
  /** Saves a Base64 picture to the gallery. */
  saveImage(image: string): Promise<void>
}

/** Parses the host as browsers do: text before "@" is a user name. */
const hostOf = (address: string) => address.match(/^https?:\/\/(?:[^/\\?#]*@)?([^/\\?#]+)/)?.[1]

/** In milliseconds. The delays let a page request a new screen and its own closing in either order. */
const ROUTE_DELAY = 100
const CLOSE_DELAY = 500
/** Links out of the page that follow each other faster don't come from taps. */
const LINK_PAUSE = SECOND
/** A page whose process ends again within this time crashes by itself. */
const CRASH_PAUSE = 30 * SECOND

/** Addresses that web views load themselves. */
const IN_PAGE = /^(https?|about|blob|data):/i

/** Handles the messages between a web page and the app, and the page's navigation. */
export class WebPageVM {
  #web: WebViewHandle | null = null
  readonly #props: Screens['WebPage']
  readonly #host: WebPageHost
  readonly #scope = new Scope()
  /** The page's history has an entry before this one. */
  canGoBack = false
  /** The page is empty, or crashes whenever it loads. */
  hasFailed = false
  #linkedAt = Number.NEGATIVE_INFINITY
  #goneAt = Number.NEGATIVE_INFINITY
  #isClosing = false
  #address: string
  /** The title was set by the opening screen or by the page. */
  #hasTitle: boolean

  constructor(props: Screens['WebPage'], host: WebPageHost) {
    this.#props = props
    this.#host = host
    this.#address = props.url
    this.#hasTitle = Boolean(props.title) && props.title !== t('common.text.loading')
    makeObservable(this, { canGoBack: observable, hasFailed: observable })
  }

  end = () => this.#scope.end()

  setWebViewRef = (web: WebViewHandle | null) => {
    this.#web = web
  }

  willReloadWebView = () => {
    this.#setFailed(false)
    this.#web?.reload()
  }

  #setFailed = (hasFailed: boolean) =>
    runInAction(() => {
      this.hasFailed = hasFailed
    })

  #setCanGoBack = (canGoBack: boolean) =>
    runInAction(() => {
      this.canGoBack = canGoBack
    })

  /** The page's process has ended: the system needed its memory, or the page has crashed. */
  onGone = () => {
    const now = performance.now()
    const isCrashing = now - this.#goneAt < CRASH_PAUSE
    this.#goneAt = now
    if (!isCrashing) return this.willReloadWebView()
    this.#setFailed(true)
    // Its history is gone, too.
    this.#setCanGoBack(false)
  }

  /** Opens links of this app as screens, and hands those of others (mail, phone, payment) to the system. */
  onShouldStartLoadWithRequest = ({ url }: { url: string }): boolean => {
    if (IN_PAGE.test(url)) return true
    const { address, page } = readLink(url)
    const openElsewhere = () =>
      void this.#host.openElsewhere(address).catch(() => {
        if (page) this.#web?.injectJavaScript(`location.assign(${JSON.stringify(page)})`)
        else toast('没有可以打开此链接的应用')
      })
    this.#follow(address, address.startsWith(`${BaseConfig.scheme}://`) ? this.#host.run : openElsewhere)
    return false
  }

  /**
   * Throttles links out of the page: a page that calls them in a loop, even from behind the screen it has opened, would
   * trap the user. A link is followed only after a pause without any.
   */
  #follow(link: string, open: (link: string) => void) {
    const now = performance.now()
    const wasQuiet = now - this.#linkedAt >= LINK_PAUSE
    this.#linkedAt = now
    if (wasQuiet && (this.#isClosing || this.#host.isInSight())) open(link)
  }

  /** The way back leads to the page's last step, not out of the page. */
  get isInSteps(): boolean {
    return Boolean(this.#props.showCloseButton) && this.canGoBack
  }

  /** Goes back in the page's history if the page was opened with a close button; otherwise closes the page. */
  goBack = () => {
    if (!this.isInSteps) return this.#host.close()
    this.#setFailed(false)
    this.#web?.goBack()
  }

  press = (buttonId: string) => {
    if (buttonId === 'back') this.goBack()
    else if (buttonId === 'saveImage') background(this.sendSaveImageToH5(), 'asking a page for its picture')
    else if (buttonId === 'close') this.#props.closeToRoot ? this.#host.goHome() : this.#host.close()
  }

  stopVideo = () => this.#web?.injectJavaScript(PAUSE_SCRIPT)

  /** Asks the page for its picture; the page answers with a "saveImage" message. */
  async sendSaveImageToH5() {
    if (await this.#host.maySave()) this.#web?.injectJavaScript(messageScript({ action: 'saveImage' }))
  }

  onLoadEnd = () => {
    if (!this.#hasTitle) this.#host.setTopBar({ title: { text: hostOf(this.#address) } })
    if (this.#props.shouldBack) this.#scope.after(CLOSE_DELAY, this.#host.close)
  }

  onNavigationStateChange = ({ url, title, canGoBack }: WebPageState) => {
    // An empty page can lead on by itself.
    if (url !== this.#address) this.#setFailed(false)
    this.#address = url
    this.#setCanGoBack(canGoBack)
    // Until a page has its title, web views report the address instead.
    if (!title || /^https?:\/\//.test(title)) return
    if (!this.#props.fixedTitle) this.#setTitle(title)
    this.#showWaysBack()
  }

  #setTitle(text: string) {
    this.#hasTitle = true
    this.#host.setTopBar({ title: { text } })
  }

  #showWaysBack() {
    if (isIOS && this.#props.showCloseButton)
      this.#host.setTopBar({ leftButtons: buttonsOf(...(this.canGoBack ? ['back' as const] : []), 'close') })
  }

  /** Handles messages of whitelisted pages only: links can open any page. */
  onMessage = ({ data, url }: PageMessage) => {
    const request = readRequest(data)
    if (request?.action === 'empty') return this.#setFailed(true)
    if (!isWhiteListed(url)) return log.warn('a page of others was not listened to')
    if (!request) return log.info('a page said something unreadable')
    if (request.action === 'goBackPage') {
      this.#isClosing = true
      this.#host.close()
    } else if (request.action === 'load') this.#setTitle(request.title)
    else if (request.action === 'initData') this.#sendOrder()
    else if (request.action === 'saveImage') void this.#save(request.image)
    else if (request.action === 'goRoute' && request.jumpUrl) {
      const { jumpUrl } = request
      // Not in the page's own scope: the page may close before the delay ends.
      new Scope().after(ROUTE_DELAY, () => this.#follow(jumpUrl, this.#host.run))
    }
    this.stopVideo()
  }

  #sendOrder() {
    const { orderDetail, language } = this.#props
    if (!orderDetail) return
    const data = parseJson(orderDetail)
    if (data === undefined) return log.warn('the order could not be read')
    this.#web?.injectJavaScript(messageScript({ action: 'orderDetail', data, language }))
  }

  async #save(image: string) {
    try {
      await this.#host.saveImage(image)
      toastLong(t('webPage.toast.tax_invoice_saved_to_album'))
    } catch (cause) {
      log.warn('the picture was not saved', { cause })
      toastLong(errorText(new Error(t('webPage.toast.save_failed_please_re_download'), { cause })))
    }
  }
}
