import { MINUTE } from '../../src/core/time'
import type { Wifi } from '../../src/native/wifi'
import { surroundings } from '../badge/Surroundings'
import { location } from '../phone/switches'
import { mayUseLocation } from './permissions'

/** Android allows this many scans in two minutes, and otherwise returns the last result. */
const LOOKS = 4

let looks: number[] = []
let seen: string[] = []

async function needLocation() {
  if (!(await mayUseLocation())) throw new Error('Location permission is not granted')
  if (!location.isOn) throw new Error('Location service is turned off')
}

/** The phone is connected to the first network of its surroundings. */
export const wifi: Wifi = {
  async currentName() {
    await needLocation()
    return `"${surroundings.networks[0]?.ssid ?? ''}"`
  },
  async namesNearby() {
    await needLocation()
    const now = Date.now()
    looks = looks.filter(time => now - time < 2 * MINUTE)
    if (looks.length < LOOKS) {
      looks.push(now)
      seen = surroundings.networks.map(({ ssid }) => ssid)
    }
    return seen
  },
}
