import type { EventContext } from '../analytics/EventTracker'
import { UserCenter } from './account/UserCenter'
import { PromotionAttribution } from './campaigns/PromotionAttribution'
import { DeviceListService } from './devices/DeviceListService'
import { DeviceStore } from './devices/DeviceStore'

/** Returns the properties common to all analytics events. Navigation supplies the pages. */
export const analyticsContext = (pages: Pick<EventContext, 'topPage' | 'previousPage'>): EventContext => ({
  userId: UserCenter.userId,
  sessionChannel: UserCenter.getSesChannel,
  deviceIds: () => DeviceStore.getToyIdList().map(String),
  currentDeviceId: () => String(DeviceStore.current()?.id ?? ''),
  virtualDeviceSerial: DeviceListService.getVirtualToySn,
  attribution: PromotionAttribution.extraEventParams,
  ...pages,
})
