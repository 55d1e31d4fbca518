import { DeviceListService } from '../devices/DeviceListService'
import { ApiClient } from '../requests/ApiClient'
import { isRefusal } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'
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

/** Pays with diamonds, at the price that was shown. Other refusals are thrown. */
export async function buyProp(
  { propId, price }: PropItem,
  roleId?: string | number,
): Promise<'bought' | 'tooFewDiamonds'> {
  try {
    await ApiClient.doPostRequest('/api/badge/prop/buy', {
      propId,
      price,
      deviceSn: DeviceListService.getVirtualToySn(),
      ...(roleId !== undefined && { roleId }),
      params_encrypt: true,
    })
    return 'bought'
  } catch (error) {
    if (isRefusal(error, ResponseCode.DIAMONDS_INSUFFICIENT)) return 'tooFewDiamonds'
    throw error
  }
}
