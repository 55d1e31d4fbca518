import { fetchMyProps, type UserProp } from '../../services/props/myProps'
import { PropTypes } from '../../services/props/PropTypes'
import { ApiClient } from '../../services/requests/ApiClient'
import { remembered } from '../../services/roles/remembered'

/** Returns the user's prop that lets this role post daily, or undefined if they have none. */
export const fetchDynamicLife = remembered(async (role: string): Promise<UserProp | undefined> => {
  const list = await fetchMyProps()
  const groups = Array.isArray(list?.rolePropGroups) ? list.rolePropGroups : []
  const group = groups.find(
    ({ roleId, roleNo, characterNo }) => String(roleId || roleNo || characterNo || '') === role,
  )
  const props = group?.propList ?? group?.propItemDTOList ?? []
  return props.find(({ propType }) => propType === PropTypes.DYNAMIC_LIFE)
})

/** Returns whether daily posting is switched on. Meaningless without the prop. */
export async function isDynamicLifeOn(roleId: string): Promise<boolean> {
  const { data } = await ApiClient.query<{ enabled?: number }>('/api/user/queryStoryCard', { roleId })
  return data?.enabled === 1
}
