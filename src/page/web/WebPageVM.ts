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
import { toastLong } from '../../services/Toast'
import { messageScript, PAUSE_SCRIPT, readRequest } from './bridge'
import { buttonsOf } from './topBarButtons'

const log = createLog('WebPage')

/** The app around a web page. */
interface WebPageHost {
  close(): void
  goHome(): void
  /** People see the page. */
  isInSight(): boolean
  run(address: string): void
  setTopBar(topBar: PageOptions['topBar']): void
  /** Whether a picture may go into the gallery; people are told what a refusal means. */
  maySave(): Promise<boolean>
  /** Puts a picture, given as Base64, into the gallery. */
  saveImage(image: string): Promise<void>
}

/** As the browser reads it: a name in front of "@" is no host. */
const hostOf = (address: string) => address.match(/^https?:\/\/(?:[^/\\?#]*@)?([^/\\?#]+)/)?.[1]

/** A page that asks for another screen and for its own end gets both, in whatever order it asks. */
const ROUTE_DELAY = 100
const CLOSE_DELAY = 500
/** Nobody taps links faster. */
const LINK_PAUSE = SECOND

/** What a web page and the app around it do for each other. */
export class WebPageVM {
  #web: WebViewHandle | null = null
  readonly #props: Screens['WebPage']
  readonly #host: WebPageHost
  readonly #scope = new Scope()
  #canGoBack = false
  #linkedAt = Number.NEGATIVE_INFINITY
  #isClosing = false
  #address: string
  /** By whoever opened the page, or by the page itself. */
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

  /** Links that belong to the app open its screens, and no page. */
  onShouldStartLoadWithRequest = ({ url }: { url: string }): boolean => {
    const isLink = url.startsWith(`${BaseConfig.scheme}://`)
    if (isLink) this.#follow(url)
    return !isLink
  }

  /**
   * Any page can call links without end, also under the screen that one of them has opened. It has to be quiet before it
   * is heard again: people who come back can leave it.
   */
  #follow(link: string) {
    const now = performance.now()
    const wasQuiet = now - this.#linkedAt >= LINK_PAUSE
    this.#linkedAt = now
    if (wasQuiet && (this.#isClosing || this.#host.isInSight())) this.#host.run(link)
  }

  /** The back key: on the web first, if the page was opened that way. */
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

  /** The page draws the picture, and sends it when it is asked to. */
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
    // A page without a title yet shows its address there.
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

  /** Pages of others, which a link may lead to, can't move the app. */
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
      // The screen may have gone by then: no scope of its own.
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
    } catch (error) {
      log.warn('the picture was not saved', { error })
      toastLong(t('webPage.toast.save_failed_please_re_download'))
    }
  }
}
