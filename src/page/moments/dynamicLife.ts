import { askForMyProps, type UserProp } from '../../services/props/myProps'
import { PropTypes } from '../../services/props/PropTypes'
import { ApiClient } from '../../services/requests/ApiClient'

/** The prop with which this role posts by itself every day, if the user has it. */
export async function askForDynamicLife(role: string): Promise<UserProp | undefined> {
  const list = await askForMyProps()
  const groups = Array.isArray(list?.rolePropGroups) ? list.rolePropGroups : []
  const group = groups.find(
    ({ roleId, roleNo, characterNo }) => String(roleId || roleNo || characterNo || '') === role,
  )
  const props = group?.propList ?? group?.propItemDTOList ?? []
  return props.find(({ propType }) => propType === PropTypes.DYNAMIC_LIFE)
}

/** Whether it is switched on; without the prop this means nothing. */
export async function isDynamicLifeOn(roleId: string): Promise<boolean> {
  const { data } = await ApiClient.doPostRequest<{ enabled?: number }>('/api/user/queryStoryCard', { roleId })
  return data?.enabled === 1
}
