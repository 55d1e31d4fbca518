import { appEvents } from '../../core/AppEvents'
import type { Id } from '../../core/ids'
import { t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { toast } from '../../services/Toast'

/**
 * Deletes a moment on the server and emits `MOMENT_DELETED`, so that every list drops it.
 * @param isGone finds out whether the moment was deleted, if the response was lost
 */
export async function deleteMoment(
  moment: { roleId: Id; libraryId: Id; momentType: number },
  isGone: () => Promise<boolean> = async () => false,
) {
  await ApiClient.doPostRequest('/api/userRoleSchedule/deleteMoment', moment).catch(async error => {
    if (!(error instanceof NoAnswer && (await isGone()))) throw error
  })
  appEvents.emit('MOMENT_DELETED', moment)
  toast(t('roleMoment.toast.delete_success'))
}
