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
import { errorWords, toastLong } from '../../services/Toast'
import { messageScript, PAUSE_SCRIPT, readRequest } from './bridge'
import { buttonsOf } from './topBarButtons'

const log = createLog('WebPageVM')

/** What `WebPageVM` needs from the screen around the page. */
interface WebPageHost {
  close(): void
  goHome(): void
  /** False while another screen covers the page. */
  isInSight(): boolean
  run(address: string): void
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
/** App links that follow each other faster don't come from taps. */
const LINK_PAUSE = SECOND

/** Handles the messages between a web page and the app, and the page's navigation. */
export class WebPageVM {
  #web: WebViewHandle | null = null
  readonly #props: Screens['WebPage']
  readonly #host: WebPageHost
  readonly #scope = new Scope()
  #canGoBack = false
  #linkedAt = Number.NEGATIVE_INFINITY
  #isClosing = false
  #address: string
  /** The title was set by the opening screen or by the page. */
  #hasTitle: boolean

  constructor(props: Screens['WebPage'], host: WebPageHost) {
    this.#props = props
    this.#host = host
    this.#address = props.url
    this.#hasTitle = Boolean(props.title) && props.title !== t('common.text.loading')
  }

  end = () => this.#scope.end()

  setWebViewRef = (web: WebViewHandle | null) => {
    this.#web = web
  }

  willReloadWebView = () => this.#web?.reload()

  /** Opens app links as screens instead of loading them. */
  onShouldStartLoadWithRequest = ({ url }: { url: string }): boolean => {
    const isLink = url.startsWith(`${BaseConfig.scheme}://`)
    if (isLink) this.#follow(url)
    return !isLink
  }

  /**
   * Throttles app links: a page that calls them in a loop, even from behind the screen it has opened, would trap the
   * user. A link is followed only after a pause without any.
   */
  #follow(link: string) {
    const now = performance.now()
    const wasQuiet = now - this.#linkedAt >= LINK_PAUSE
    this.#linkedAt = now
    if (wasQuiet && (this.#isClosing || this.#host.isInSight())) this.#host.run(link)
  }

  /** Goes back in the page's history if the page was opened with a close button; otherwise closes the page. */
  goBack = () => {
    if (this.#props.showCloseButton && this.#canGoBack) this.#web?.goBack()
    else this.#host.close()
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
    this.#address = url
    this.#canGoBack = canGoBack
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
      this.#host.setTopBar({ leftButtons: buttonsOf(...(this.#canGoBack ? ['back' as const] : []), 'close') })
  }

  /** Handles messages of whitelisted pages only: links can open any page. */
  onMessage = ({ data, url }: PageMessage) => {
    if (!isWhiteListed(url)) return log.warn('a page of others was not listened to')
    const request = readRequest(data)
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
      new Scope().after(ROUTE_DELAY, () => this.#host.run(jumpUrl))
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
      toastLong(errorWords(new Error(t('webPage.toast.save_failed_please_re_download'), { cause })))
    }
  }
}
