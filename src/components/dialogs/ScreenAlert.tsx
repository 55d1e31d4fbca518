import { makeAutoObservable, observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import type { ScreenName } from '../../navigation/Screens'
import { AlertDialog } from './AlertDialog'
import { NoticeDialog } from './NoticeDialog'

export interface AlertOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /** It tells something: a cross stands there in place of the second button. */
  isNotice?: boolean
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
  /** Each one is drawn anew, also while the one before leaves. */
  count = 0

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
    this.count += 1
    return () => this.#putAway(options)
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

  // An answer belongs to the alert that it was given to: another one may have come while that one left. First it has
  // gone, then it is answered: the answer may be another alert.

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

/** Stands once in a screen that has a `ScreenAlert`. */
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
      onCancel={() => alert.onAlertCancel(shown)}
    />
  )
})
