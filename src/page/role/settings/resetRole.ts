import type { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import type { LoadingManager } from '../../../components/LoadingManager'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast } from '../../../services/Toast'

interface ResetHost {
  readonly roleId: number | string
  readonly alert: ScreenAlert
  readonly loading: LoadingManager
  /** Answers from before count no more. */
  didReset?(): void
}

async function reset({ roleId, loading, didReset }: ResetHost) {
  await loading.attempt(async () => {
    await ApiClient.doPostRequest('/api/user/resetRole', {
      toySn: DeviceListService.getVirtualToySn(),
      roleId,
      params_encrypt: true,
    })
    didReset?.()
    toast(t('roleSettingNew.toast.reset_success'))
    appEvents.emit('ROLE_BIND_STATE_CHANGED', roleId)
  })
}

/** The role forgets all that it had with the user, who is asked first. */
export const askToReset = (host: ResetHost, name = '') =>
  void host.alert.showAlert({
    title: [t('roleSettingNew.field.reset_title'), name].filter(Boolean).join(' · '),
    message: t('roleSettingNew.field.reset_desc'),
    confirmText: t('roleSettingNew.btn.reset_now'),
    cancelText: t('common.title.cancel'),
    onConfirm: () => void reset(host),
  })
