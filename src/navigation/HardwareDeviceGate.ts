import { MarketConfig } from '../config/MarketConfig'

/** Screens for the badge, which is only sold in some markets. */
const HARDWARE_DEVICE_PAGES = [
  'TolviManagerPage',
  'TolviDetailManagerPage',
  'TolviDeviceRenamePage',
  'TolviHardwareBuyPage',
  'AddressFormPage',
  'TolviOrderResultPage',
  'DeviceConnectPage',
  'BluetoothSearchPage',
  'BluetoothProvisionPage',
  'NetworkInputPage',
  'NetworkSettingPage',
  'OpenClawListPage',
  'OpenClawDetailPage',
]

/** Whether a screen is for the badge, in a market without it. */
export const isHardwareDevicePageBlocked = (
  pageName: string,
  market: { supportsHardwareDevice: boolean } = MarketConfig,
) => !market.supportsHardwareDevice && HARDWARE_DEVICE_PAGES.includes(pageName)
