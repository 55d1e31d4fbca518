import { makeAutoObservable } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
interface SharedAlertHost {
  readonly model: ChatScreenModel
}

export interface AlertOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /** Which parts of the message stand out, and how. */
  messageRegex?: RegExp
  messageHighlightColor?: string
  onConfirm?(): void
  /** Also when it is cancelled, unless `onCancel` is given. */
  onClose?(): void
  onCancel?(): void
}

/** The one alert of the home screen. A newer one takes the place of the one before. */
export class SharedAlert {
  readonly #model: ChatScreenModel
  #shown: AlertOptions = {}

  constructor(chat: SharedAlertHost) {
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Returns what takes it away without an answer, unless another one has its place by then. */
  showAlert(options: AlertOptions): () => void {
    this.#shown = options
    this.#model.alertTitle = options.title ?? ''
    this.#model.alertMessage = options.message ?? ''
    this.#model.alertConfirmText = options.confirmText ?? ''
    this.#model.alertCancelText = options.cancelText ?? ''
    this.#model.alertMessageRegex = options.messageRegex
    this.#model.alertMessageHighlightColor = options.messageHighlightColor
    this.#model.showAlertModal = true
    return () => {
      if (this.#shown === options) this.hideAlert()
    }
  }

  /** The user has too few diamonds: here is the way to more. */
  promptDiamonds(options: AlertOptions = {}) {
    this.showAlert({
      title: t('chat.title.not_enough_diamonds'),
      message: t('common.text.not_enough_diamonds_should_i'),
      confirmText: t('roleDetail.btn.recharge'),
      cancelText: t('common.title.cancel'),
      onConfirm: () => Router.gotoPage('MyDiamondPage', { fromPage: 'ChatPage' }),
      ...options,
    })
  }

  onAlertConfirm() {
    // First gone, then answered: the answer may be another alert.
    this.hideAlert()
    this.#shown.onConfirm?.()
  }

  onAlertClose() {
    this.hideAlert()
    this.#shown.onClose?.()
  }

  onAlertCancel() {
    this.hideAlert()
    const { onCancel, onClose } = this.#shown
    if (onCancel) onCancel()
    else onClose?.()
  }

  hideAlert() {
    this.#model.showAlertModal = false
  }
}
