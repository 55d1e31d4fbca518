import { BackHandler } from 'react-native'
import animation from '../assets/loading.json'
import { createLog } from '../core/log'
import { FitStr } from '../i18n/SourceTextI18n'
import { loadingOverlay } from '../native/loadingOverlay'
import { isAndroid } from '../native/platform'
import { toastError } from '../services/Toast'

const log = createLog('LODING')

/** Covers the screen with a spinner while its owner waits for the server. */
export class LoadingManager {
  /** The name of the overlay on screen, once the host has answered; nothing if it couldn't show one. */
  #overlay?: Promise<string | undefined>
  #backKey?: { remove(): void }

  isLoading = () => this.#overlay !== undefined

  /** A modal overlay takes every touch, and the back key with them. */
  show = (modal = true, title = '') => {
    if (this.#overlay) return log.info('loading already showing... ')
    // The host's overlay lies over the app, which hears of the key all the same.
    const backKey = modal ? BackHandler.addEventListener('hardwareBackPress', () => true) : undefined
    this.#backKey = backKey
    this.#overlay = loadingOverlay
      .showLoading({
        modal: modal ? '1' : '0',
        backgroundAlpha: '0.3',
        width: '160',
        height: '160',
        canDismiss: false,
        animationJSON: isAndroid ? JSON.stringify(animation) : animation,
        title: FitStr(title),
      })
      .catch(error => {
        backKey?.remove()
        log.warn('the host showed no overlay', { error })
        return undefined
      })
  }

  /** May overtake the host's answer to `show`: the overlay then goes as soon as it is known. */
  hide = (): void => {
    const overlay = this.#overlay
    this.#overlay = undefined
    this.#backKey?.remove()
    overlay?.then(index => index !== undefined && loadingOverlay.hideLoading(index))
  }

  /** Nothing else can be touched until the work is done, however it ends. Work within such work changes nothing. */
  covering = async <Result>(work: () => Promise<Result>, title?: string): Promise<Result> => {
    if (this.isLoading()) return work()
    this.show(true, title)
    try {
      return await work()
    } finally {
      this.hide()
    }
  }

  /** The same for work that may fail: people are told. */
  attempt = async (work: () => Promise<unknown>): Promise<void> => {
    await this.covering(work).catch(toastError)
  }
}
