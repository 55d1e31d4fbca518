import { appEvents } from '../../core/AppEvents'
import type { Id } from '../../core/ids'
import { t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../../services/requests/ApiClient'
import { toast } from '../../services/Toast'

/** Deletes a moment on the server and emits `MOMENT_DELETED`, so that every list drops it. */
export async function deleteMoment(moment: { roleId: Id; libraryId: Id; momentType: number }) {
  await ApiClient.doPostRequest('/api/userRoleSchedule/deleteMoment', moment)
  appEvents.emit('MOMENT_DELETED', moment)
  toast(t('roleMoment.toast.delete_success'))
}
