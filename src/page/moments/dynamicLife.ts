import type { MyPropList, UserProp } from '../../services/props/myProps'
import { PropTypes } from '../../services/props/PropTypes'

/** The prop with which this role posts by itself, if the user has it. */
export function dynamicLifeOf(list: MyPropList | undefined, role: string): UserProp | undefined {
  const groups = Array.isArray(list?.rolePropGroups) ? list.rolePropGroups : []
  const group = groups.find(
    ({ roleId, roleNo, characterNo }) => String(roleId || roleNo || characterNo || '') === role,
  )
  const props = group?.propList ?? group?.propItemDTOList ?? []
  return props.find(({ propType }) => propType === PropTypes.DYNAMIC_LIFE)
}
