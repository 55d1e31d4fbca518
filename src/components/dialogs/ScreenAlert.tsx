import { makeAutoObservable, observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import type { ScreenName } from '../../navigation/Screens'
import { AlertDialog } from './AlertDialog'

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

/** The one alert of a screen, which any part of its store can show. A newer one takes the place of the one before. */
export class ScreenAlert {
  readonly #screen: ScreenName
  shown?: AlertOptions

  constructor(screen: ScreenName) {
    this.#screen = screen
    makeAutoObservable(this, { shown: observableRef }, { autoBind: true })
  }

  get isShown() {
    return this.shown !== undefined
  }

  /** Returns what takes it away without an answer, unless another one has its place by then. */
  showAlert(options: AlertOptions): () => void {
    this.shown = options
    return () => {
      if (this.shown === options) this.hideAlert()
    }
  }

  /** The user has too few diamonds: here is the way to more, and back to this screen. */
  promptDiamonds(options: AlertOptions = {}) {
    this.showAlert({
      title: t(this.#screen === 'ChatPage' ? 'chat.title.not_enough_diamonds' : 'common.title.reminder'),
      message: t('common.text.not_enough_diamonds_should_i'),
      confirmText: t('roleDetail.btn.recharge'),
      onConfirm: () => Router.gotoPage('MyDiamondPage', { fromPage: this.#screen }),
      ...options,
    })
  }

  /** In China some things are for certified adults: here is the way to become one. */
  promptRealName(message: string) {
    this.showAlert({
      title: t('identitySelect.alert.realname_title'),
      message,
      cancelText: t('square.identify_alert.btn.cancel'),
      confirmText: t('square.identify.btn'),
      onConfirm: () => Router.gotoPage('IdentifyPage'),
    })
  }

  onAlertConfirm() {
    // First gone, then answered: the answer may be another alert.
    this.#take()?.onConfirm?.()
  }

  onAlertClose() {
    this.#take()?.onClose?.()
  }

  onAlertCancel() {
    const { onCancel, onClose } = this.#take() ?? {}
    if (onCancel) onCancel()
    else onClose?.()
  }

  hideAlert() {
    this.shown = undefined
  }

  #take() {
    const { shown } = this
    this.hideAlert()
    return shown
  }
}

interface ScreenAlertViewProps {
  alert: ScreenAlert
  keyboardHeight?: number
}

/** Stands once in a screen that has a `ScreenAlert`. */
export const ScreenAlertView = observer(function ScreenAlertView({
  alert,
  keyboardHeight,
}: ScreenAlertViewProps) {
  if (!alert.shown) return null
  const { title, message, confirmText, cancelText, messageRegex, messageHighlightColor } = alert.shown
  return (
    <AlertDialog
      title={title}
      message={message}
      messageRegex={messageRegex}
      messageHighlightColor={messageHighlightColor}
      confirmText={confirmText}
      cancelText={cancelText}
      keyboardHeight={keyboardHeight}
      onConfirm={alert.onAlertConfirm}
      onClose={alert.onAlertClose}
      onCancel={alert.onAlertCancel}
    />
  )
})
