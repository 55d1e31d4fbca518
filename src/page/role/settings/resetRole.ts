import type { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { ownToySn } from '../../../services/devices/ownToySn'
import type { LoadingManager } from '../../../services/LoadingManager'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { checkOutcome } from '../../../services/requests/checkOutcome'
import { toast } from '../../../services/Toast'
import { newTexts, type SettingTexts } from './settingTexts'

interface ResetHost {
  readonly roleId: number | string
  readonly alert: ScreenAlert
  readonly loading: LoadingManager
  /** Called after a reset, so that responses to earlier requests can be ignored. */
  didReset?(): void
  readonly texts?: SettingTexts
}

async function reset({ roleId, loading, didReset, texts = newTexts }: ResetHost) {
  await loading.attempt(async () => {
    const params = { toySn: await ownToySn(), roleId, params_encrypt: true }
    const send = () => ApiClient.mutate('/api/user/resetRole', params)
    await send().catch(error => {
      if (!(error instanceof NoAnswer)) throw error
      // A second reset is harmless, and tells that the role is reset.
      return checkOutcome(error, send)
    })
    didReset?.()
    toast(t(texts.resetDone))
    appEvents.emit('ROLE_BIND_STATE_CHANGED', roleId)
    appEvents.emit('ROLE_RESET', roleId)
  })
}

/** Asks for confirmation, then deletes the history between user and role. */
export function askToReset(host: ResetHost, name = '') {
  const { texts = newTexts } = host
  host.alert.showAlert({
    // On a line of its own the name isn't broken in the middle.
    title: [t(texts.reset), name].filter(Boolean).join('\n'),
    message: t(texts.resetNote),
    confirmText: t(texts.resetConfirm),
    cancelText: t('common.title.cancel'),
    onConfirm: () => void reset(host),
  })
}
