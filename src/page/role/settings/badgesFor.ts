import type { OfRole } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { activateRole, bindRole } from '../../../services/roles/activateRole'
import { HomeBadges } from '../../badge/placing/HomeBadges'

/** Binds the role to one of the user's badges and activates it there. */
export const badgesFor = (of: OfRole) =>
  new HomeBadges({
    activated: 'roleSettingNew.toast.activated_to_tolvi',
    roles: {
      async activateRole({ toySn, userToyId }) {
        if (!toySn || !userToyId) throw new Error(t('roleSettingNew.toast.device_info_invalid'))
        await bindRole(toySn, of.roleId)
        await activateRole({ userToyId, activateRoleId: of.roleId })
        return true
      },
    },
  })
