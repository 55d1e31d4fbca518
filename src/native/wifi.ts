import WifiManager from 'react-native-wifi-reborn'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'

/** The Wi-Fi networks that the phone knows of. Both need the permission for its location. */
export interface Wifi {
  /** The network that the phone is in; it may stand in quotation marks. */
  currentName(): Promise<string>
  /** All that are nearby, after a fresh look where the phone still takes one. iPhones don't tell an app. */
  namesNearby(): Promise<string[]>
}

/** A look that was broken off never ends. */
const LONGEST_LOOK = 10 * SECOND

export const wifi: Wifi = {
  currentName: () => WifiManager.getCurrentWifiSSID(),
  async namesNearby() {
    const found = await Promise.race([WifiManager.reScanAndLoadWifiList(), new Scope().pause(LONGEST_LOOK)])
    // Android looks four times in two minutes; who wants more gets a sentence, and what was seen last when asked for it.
    const networks = Array.isArray(found) ? found : await WifiManager.loadWifiList()
    return networks.map(({ SSID }) => SSID)
  },
}
