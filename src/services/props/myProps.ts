import type { Id } from '../../core/ids'
import { isRecord } from '../../core/isRecord'
import { ApiClient } from '../requests/ApiClient'
import { type CommonPropIconType, getCommonPropIconType } from './PropTypes'

export interface UserProp {
  propId?: number
  propType?: number
  propName?: string
  propDesc?: string
  /** Remaining amount or time, as text from the server. */
  remainingDesc?: string
  expireDate?: string
  expireTime?: string
  deadlineDesc?: string
  /** Seconds or milliseconds since 1970, see `instantOf`. */
  deadlineTimestamp?: number
  deadlineTime?: number
}

interface RolePropGroup {
  roleId?: Id
  roleNo?: Id
  characterNo?: Id
  roleAvatar?: string
  roleName?: string
  propList?: UserProp[]
  propItemDTOList?: UserProp[]
}

interface MyPropList {
  /** Props that work with every role. */
  commonPropGroups?: UserProp[]
  rolePropGroups?: RolePropGroup[]
}

export const fetchMyProps = async (): Promise<MyPropList | undefined> =>
  (await ApiClient.query<MyPropList>('/api/badge/userProp/queryMyPropList')).data

type Shown = Pick<UserProp, 'propId' | 'propName' | 'propDesc' | 'remainingDesc'>
type CommonPropEntry = Shown & Pick<UserProp, 'propType'> & { iconType: CommonPropIconType }
type RolePropEntry = Shown & Pick<RolePropGroup, 'roleId' | 'roleAvatar' | 'roleName'>

const records = <Item extends object>(list: Item[] | undefined): Item[] =>
  Array.isArray(list) ? list.map(item => (isRecord(item) ? item : ({} as Item))) : []

const shown = ({ propId, propName, propDesc, remainingDesc }: UserProp): Shown => ({
  propId,
  propName,
  propDesc,
  remainingDesc,
})

/** Flattens the user's props into two lists, in the server's order. */
export const normalizeMyPropList = (
  list?: MyPropList,
): { commonProps: CommonPropEntry[]; roleProps: RolePropEntry[] } => ({
  commonProps: records(list?.commonPropGroups).map(prop => ({
    ...shown(prop),
    propType: prop.propType,
    iconType: getCommonPropIconType(prop.propType, prop.propName),
  })),
  roleProps: records(list?.rolePropGroups).flatMap(({ roleId, roleAvatar, roleName, propList }) =>
    records(propList).map(prop => ({ roleId, roleAvatar, roleName, ...shown(prop) })),
  ),
})
