import type { OfRole } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { activateRole, bindRole } from '../../../services/roles/activateRole'
import { HomeBadges } from '../../badge/placing/HomeBadges'

/** The way of a role onto one of the user's badges, where the market has any. */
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
