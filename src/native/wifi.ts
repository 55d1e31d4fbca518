import WifiManager from 'react-native-wifi-reborn'

/** The Wi-Fi networks that the phone knows of. Both need the permission for its location. */
export interface Wifi {
  /** The network that the phone is in; it may stand in quotation marks. */
  currentName(): Promise<string>
  /** All that are nearby, after a fresh look. iPhones don't tell an app. */
  namesNearby(): Promise<string[]>
}

export const wifi: Wifi = {
  currentName: () => WifiManager.getCurrentWifiSSID(),
  namesNearby: async () => (await WifiManager.reScanAndLoadWifiList()).map(({ SSID }) => SSID),
}
