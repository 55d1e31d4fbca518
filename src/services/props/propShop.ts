import { ownToySn } from '../devices/ownToySn'
import { ApiClient } from '../requests/ApiClient'
import type { PropItem } from './propUtil'

/** Some props have `title` and `desc` instead of `propName` and `propDesc`. */
type ListedProp = PropItem & { title?: string; desc?: string }

interface PropShelf {
  propItemDTOList?: ListedProp[]
}

interface PropShopList {
  /** Props that work with every role. */
  commonProps?: PropShelf
  /** Props for a single role. */
  roleProps?: PropShelf
}

const propsOn = (shelf: PropShelf | undefined): PropItem[] =>
  (shelf?.propItemDTOList ?? []).map(({ title, desc, ...prop }) => ({
    ...prop,
    propName: prop.propName || title,
    propDesc: prop.propDesc || desc,
  }))

/** Loads what the shop sells. */
export async function listProps(): Promise<{ commonProps: PropItem[]; roleProps: PropItem[] }> {
  const { data } = await ApiClient.query<PropShopList>('/api/badge/prop/list', {
    deviceSn: await ownToySn(),
    params_encrypt: true,
  })
  return { commonProps: propsOn(data?.commonProps), roleProps: propsOn(data?.roleProps) }
}

/** Buys a prop for diamonds, at the price shown. Props for a single role need `roleId`. */
export const buyProp = async (
  { propId, price }: { propId?: unknown; price?: unknown },
  roleId?: string | number,
) =>
  ApiClient.mutate('/api/badge/prop/buy', {
    propId,
    price,
    deviceSn: await ownToySn(),
    ...(roleId !== undefined && { roleId }),
    params_encrypt: true,
  })
