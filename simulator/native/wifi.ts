import type { Wifi } from '../../src/native/wifi'
import { surroundings } from '../badge/Surroundings'

/** The phone is in the first network of its surroundings. */
export const wifi: Wifi = {
  currentName: async () => `"${surroundings.networks[0]?.ssid ?? ''}"`,
  namesNearby: async () => surroundings.networks.map(({ ssid }) => ssid),
}
