import { DeviceListService } from '../devices/DeviceListService'
import { ApiClient } from '../requests/ApiClient'
import type { PropItem } from './propUtil'

/** Some props come with other names for their words. */
type ListedProp = PropItem & { title?: string; desc?: string }

interface PropShelf {
  propItemDTOList?: ListedProp[]
}

interface PropShopList {
  /** Good for all roles. */
  commonProps?: PropShelf
  /** For one role. */
  roleProps?: PropShelf
}

const propsOn = (shelf: PropShelf | undefined): PropItem[] =>
  (shelf?.propItemDTOList ?? []).map(({ title, desc, ...prop }) => ({
    ...prop,
    propName: prop.propName || title,
    propDesc: prop.propDesc || desc,
  }))

/** What the shop sells. Nothing without the phone's own device, which the session brings. */
export async function listProps(): Promise<{ commonProps: PropItem[]; roleProps: PropItem[] } | undefined> {
  const deviceSn = DeviceListService.getVirtualToySn()
  if (!deviceSn) return
  const { data } = await ApiClient.doPostRequest<PropShopList>('/api/badge/prop/list', {
    deviceSn,
    params_encrypt: true,
  })
  return { commonProps: propsOn(data?.commonProps), roleProps: propsOn(data?.roleProps) }
}

/** Pays with diamonds, at the price that was shown; some props are for one role. */
export const buyProp = ({ propId, price }: { propId?: unknown; price?: unknown }, roleId?: string | number) =>
  ApiClient.doPostRequest('/api/badge/prop/buy', {
    propId,
    price,
    deviceSn: DeviceListService.getVirtualToySn(),
    ...(roleId !== undefined && { roleId }),
    params_encrypt: true,
  })
