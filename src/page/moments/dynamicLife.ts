import { UserCenter } from '../../services/account/UserCenter'
import { fetchMyProps, type UserProp } from '../../services/props/myProps'
import { PropTypes } from '../../services/props/PropTypes'
import { ApiClient } from '../../services/requests/ApiClient'

/** Last answers of `fetchDynamicLife` by user and role. */
const held = new Map<string, UserProp | undefined>()
const keyOf = (role: string) => `${UserCenter.userId()}_${role}`

/** What `fetchDynamicLife` resolved with last, for screens that can't wait. */
export const knownDynamicLife = (role: string) => held.get(keyOf(role))

/** Returns the user's prop that lets this role post daily, or undefined if they have none. */
export async function fetchDynamicLife(role: string): Promise<UserProp | undefined> {
  const key = keyOf(role)
  const list = await fetchMyProps()
  const groups = Array.isArray(list?.rolePropGroups) ? list.rolePropGroups : []
  const group = groups.find(
    ({ roleId, roleNo, characterNo }) => String(roleId || roleNo || characterNo || '') === role,
  )
  const props = group?.propList ?? group?.propItemDTOList ?? []
  const prop = props.find(({ propType }) => propType === PropTypes.DYNAMIC_LIFE)
  held.set(key, prop)
  return prop
}

/** Returns whether daily posting is switched on. Meaningless without the prop. */
export async function isDynamicLifeOn(roleId: string): Promise<boolean> {
  const { data } = await ApiClient.query<{ enabled?: number }>('/api/user/queryStoryCard', { roleId })
  return data?.enabled === 1
}
