import { BackHandler } from 'react-native'
import animation from '../assets/loading.json'
import { createLog } from '../core/log'
import { FitStr } from '../i18n/SourceTextI18n'
import { loadingOverlay } from '../native/loadingOverlay'
import { isAndroid } from '../native/platform'
import { toastError } from './Toast'

const log = createLog('LODING')

/** Covers the screen with a spinner during a request. */
export class LoadingManager {
  /** Id of the native overlay, pending until the host returns it. Undefined if none could be shown. */
  #overlay?: Promise<string | undefined>
  #backKey?: { remove(): void }

  isLoading = () => this.#overlay !== undefined

  /** A modal overlay blocks touches and the back key. */
  show = (modal = true, title = '') => {
    if (this.#overlay) return log.info('loading already showing... ')
    // The native overlay doesn't consume the back key: the app would still handle it.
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

  /** May be called before the host has answered `show`: the overlay is then hidden as soon as its id arrives. */
  hide = (): void => {
    const overlay = this.#overlay
    this.#overlay = undefined
    this.#backKey?.remove()
    void overlay?.then(index => index !== undefined && loadingOverlay.hideLoading(index))
  }

  /** Blocks all touches until `work` settles. Nested calls share the outer overlay. */
  showWhile = async <Result>(work: () => Promise<Result>, title?: string): Promise<Result> => {
    if (this.isLoading()) return work()
    this.show(true, title)
    try {
      return await work()
    } finally {
      this.hide()
    }
  }

  /** Like `showWhile`, but shows a failure as a toast instead of rejecting. */
  attempt = async (work: () => Promise<unknown>): Promise<void> => {
    await this.showWhile(work).catch(toastError)
  }
}
