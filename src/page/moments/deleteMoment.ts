import { appEvents } from '../../core/AppEvents'
import type { Id } from '../../core/ids'
import { t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../../services/requests/ApiClient'
import { verifyOnFailure } from '../../services/requests/verifyOnFailure'
import { toast } from '../../services/Toast'

/**
 * Deletes a moment on the server and emits `MOMENT_DELETED`, so that every list drops it.
 * @param isGone asks the server whether the moment was deleted
 */
export async function deleteMoment(
  moment: { roleId: Id; libraryId: Id; momentType: number },
  isGone: () => Promise<boolean>,
) {
  await verifyOnFailure(ApiClient.mutate('/api/userRoleSchedule/deleteMoment', moment), isGone)
  appEvents.emit('MOMENT_DELETED', moment)
  toast(t('roleMoment.toast.delete_success'))
}
