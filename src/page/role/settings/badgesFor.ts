import { t } from '../../../i18n/KeyedI18n'
import { activateRole, bindRole } from '../../../services/roles/activateRole'
import { HomeBadges } from '../../badge/placing/HomeBadges'

/** The way of a role onto one of the user's badges, where the market has any. */
export const badgesFor = (roleId: number | string) =>
  new HomeBadges({
    roles: {
      async activateRole({ toySn, userToyId }) {
        if (!toySn || !userToyId) throw new Error(t('roleSettingNew.toast.device_info_invalid'))
        await bindRole(toySn, roleId)
        await activateRole({ userToyId, activateRoleId: roleId })
        return true
      },
    },
  })
