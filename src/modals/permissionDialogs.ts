import { BaseConfig } from '../config/BaseConfig'
import { background } from '../core/background'
import { t } from '../i18n/KeyedI18n'
import { Res } from '../look/Res'
import { Router } from '../navigation/Router'
import type { PermissionDialogs } from '../services/PermissionManager'

/** A fixed id: only one permission is requested at a time. */
const BANNER = 'PrivacyTopDialog'

/** Dialogs that accompany the system's permission requests. */
export const permissionDialogs: PermissionDialogs = {
  showPurpose({ icon, title, description }) {
    const banner = { image: Res.icon[icon], permName: title, permDesc: description }
    const shown = Router.runCommonModalAction(BANNER, BANNER, banner)
    // Waits for the banner to open: the user may answer the system's dialog before that.
    return () =>
      background(
        shown.then(() => Router.dismissModalAction(BANNER)),
        'closing the purpose of a permission',
      )
  },
  showSettingsAlert(message, onClose) {
    const openSettings = () => {
      onClose?.()
      Router.runURIAction(`${BaseConfig.scheme}://systemSettings`)
    }
    const alert = {
      title: t('common.title.reminder'),
      message,
      buttonTitles: [t('chat.mic_permission.btn.go_settings')],
      onButtonClicks: [openSettings],
      onClose,
    }
    void Router.runCommonModalAction('MessageModal', 'MessageModal', alert)
  },
}
