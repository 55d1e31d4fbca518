import { DeviceListService } from '../devices/DeviceListService'
import { ApiClient } from '../requests/ApiClient'
import type { PropItem } from './propUtil'

interface PropShopList {
  /** Good for all roles. */
  commonProps?: { propItemDTOList?: PropItem[] }
  /** For one role. */
  roleProps?: { propItemDTOList?: PropItem[] }
}

/** What the shop sells. Nothing without the phone's own device, which the session brings. */
export async function listProps(): Promise<{ commonProps: PropItem[]; roleProps: PropItem[] } | undefined> {
  const deviceSn = DeviceListService.getVirtualToySn()
  if (!deviceSn) return
  const { data } = await ApiClient.doPostRequest<PropShopList>('/api/badge/prop/list', {
    deviceSn,
    params_encrypt: true,
  })
  return {
    commonProps: data?.commonProps?.propItemDTOList ?? [],
    roleProps: data?.roleProps?.propItemDTOList ?? [],
  }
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
