import { MarketConfig } from '../config/MarketConfig'

/** The screens of the badge, which only some markets sell. */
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

/** Whether a screen belongs to a badge that this market doesn't have. */
export const isHardwareDevicePageBlocked = (
  pageName: string,
  market: { supportsHardwareDevice: boolean } = MarketConfig,
) => !market.supportsHardwareDevice && HARDWARE_DEVICE_PAGES.includes(pageName)
