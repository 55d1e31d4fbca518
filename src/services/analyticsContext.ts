import type { EventContext } from '../analytics/EventTracker'
import { DeviceListService } from './DeviceListService'
import { DeviceStore } from './DeviceStore'
import { PromotionAttribution } from './PromotionAttribution'
import { UserCenter } from './UserCenter'

/** What every event tells; the pages come from navigation: `EventTracker.setContext(analyticsContext({ … }))`. */
export const analyticsContext = (pages: Pick<EventContext, 'topPage' | 'previousPage'>): EventContext => ({
  userId: UserCenter.userId,
  sessionChannel: UserCenter.getSesChannel,
  deviceIds: () => DeviceStore.getToyIdList().map(String),
  currentDeviceId: () => String(DeviceStore.current()?.id ?? ''),
  virtualDeviceSerial: DeviceListService.getVirtualToySn,
  attribution: PromotionAttribution.extraEventParams,
  ...pages,
})
