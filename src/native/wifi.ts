import WifiManager from 'react-native-wifi-reborn'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'

/** The Wi-Fi networks that the phone knows. Both functions need the location permission. */
export interface Wifi {
  /** Name of the current network, perhaps in quotation marks. */
  currentName(): Promise<string>
  /** Names of the networks nearby that have one, after a new scan if the phone still allows one. Not available on iOS. */
  namesNearby(): Promise<string[]>
}

/** The library's name for Android's networks without one. */
const HIDDEN = '(hidden SSID)'
/** A scan that was aborted never resolves. */
const SCAN_TIMEOUT = 10 * SECOND

export const wifi: Wifi = {
  currentName: () => WifiManager.getCurrentWifiSSID(),
  async namesNearby() {
    const found = await Promise.race([WifiManager.reScanAndLoadWifiList(), new Scope().pause(SCAN_TIMEOUT)])
    // Android allows four scans in two minutes. After that it resolves with a text, and the last results have to be
    // loaded.
    const networks = Array.isArray(found) ? found : await WifiManager.loadWifiList()
    return networks.map(({ SSID }) => SSID).filter(name => name !== HIDDEN)
  },
}
