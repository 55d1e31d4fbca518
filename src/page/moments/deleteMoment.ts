import { appEvents } from '../../core/AppEvents'
import type { Id } from '../../core/ids'
import { t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../../services/requests/ApiClient'
import { toast } from '../../services/Toast'

/** Everybody who shows the moment hears of it. */
export async function deleteMoment(moment: { roleId: Id; libraryId: Id; momentType: number }) {
  await ApiClient.doPostRequest('/api/userRoleSchedule/deleteMoment', moment)
  appEvents.emit('MOMENT_DELETED', moment)
  toast(t('roleMoment.toast.delete_success'))
}
