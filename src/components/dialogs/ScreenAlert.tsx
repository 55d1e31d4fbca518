import { makeAutoObservable, observableRef } from 'mobx'
import { t } from '../../i18n/KeyedI18n'
import { observer } from '../../look/observer'
import { Router } from '../../navigation/Router'
import type { ScreenName } from '../../navigation/Screens'
import { AlertDialog } from './AlertDialog'
import { NoticeDialog } from './NoticeDialog'

export interface AlertOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /** Shows a close button in place of the cancel button. */
  isNotice?: boolean
  /** Highlights the matches in the message; has no effect without `messageHighlightColor`. */
  messageRegex?: RegExp
  messageHighlightColor?: string
  onConfirm?(): void
  /** Also fires on cancel, unless `onCancel` is given. */
  onClose?(): void
  /** Makes the cancel button an answer of its own: a close button is shown, too. */
  onCancel?(): void
}

/** The single alert of a screen, which any part of its store can show. A new alert replaces the current one. */
export class ScreenAlert {
  readonly #screen: ScreenName
  shown?: AlertOptions
  /** Key of the dialog: each alert gets a new one, even while the previous one is closing. */
  count = 0

  constructor(screen: ScreenName) {
    this.#screen = screen
    makeAutoObservable(this, { shown: observableRef }, { autoBind: true })
  }

  get isShown() {
    return this.shown !== undefined
  }

  /** Returns a function that hides this alert without an answer; it does nothing once another alert is shown. */
  showAlert(options: AlertOptions): () => void {
    this.shown = options
    this.count += 1
    return () => this.#putAway(options)
  }

  /** Reports too few diamonds and offers to buy more, then to return to this screen. */
  promptDiamonds(options: AlertOptions = {}) {
    this.showAlert({
      title: t(this.#screen === 'ChatPage' ? 'chat.title.not_enough_diamonds' : 'common.title.reminder'),
      message: t('common.text.not_enough_diamonds_should_i'),
      confirmText: t('roleDetail.btn.recharge'),
      onConfirm: () => Router.gotoPage('MyDiamondPage', { fromPage: this.#screen }),
      ...options,
    })
  }

  /** Offers identity verification: in China some features are restricted to certified adults. */
  promptRealName(message: string) {
    this.showAlert({
      title: t('identitySelect.alert.realname_title'),
      message,
      cancelText: t('square.identify_alert.btn.cancel'),
      confirmText: t('square.identify.btn'),
      onConfirm: () => Router.gotoPage('IdentifyPage'),
    })
  }

  // Handlers get the alert that they belong to, since a newer one may be shown by now. It is hidden before its callback
  // runs, because that may show another alert.

  onAlertConfirm(alert = this.shown) {
    this.#putAway(alert)
    alert?.onConfirm?.()
  }

  onAlertClose(alert = this.shown) {
    this.#putAway(alert)
    alert?.onClose?.()
  }

  onAlertCancel(alert = this.shown) {
    this.#putAway(alert)
    if (alert?.onCancel) alert.onCancel()
    else alert?.onClose?.()
  }

  hideAlert() {
    this.shown = undefined
  }

  #putAway(alert: AlertOptions | undefined) {
    if (this.shown === alert) this.hideAlert()
  }
}

interface ScreenAlertViewProps {
  alert: ScreenAlert
  keyboardHeight?: number
}

/** Draws a screen's `ScreenAlert`; belongs into the screen once. */
export const ScreenAlertView = observer(function ScreenAlertView({
  alert,
  keyboardHeight,
}: ScreenAlertViewProps) {
  const { shown } = alert
  if (!shown) return null
  const { title, message, confirmText, cancelText, messageRegex, messageHighlightColor } = shown
  if (shown.isNotice)
    return (
      <NoticeDialog
        key={alert.count}
        title={title}
        message={message}
        confirmText={confirmText}
        showCloseBtn
        onConfirm={() => alert.onAlertConfirm(shown)}
        onClose={() => alert.onAlertClose(shown)}
      />
    )
  return (
    <AlertDialog
      key={alert.count}
      title={title}
      message={message}
      messageRegex={messageRegex}
      messageHighlightColor={messageHighlightColor}
      confirmText={confirmText}
      cancelText={cancelText}
      keyboardHeight={keyboardHeight}
      onConfirm={() => alert.onAlertConfirm(shown)}
      onClose={() => alert.onAlertClose(shown)}
      onCancel={shown.onCancel && (() => alert.onAlertCancel(shown))}
    />
  )
})
