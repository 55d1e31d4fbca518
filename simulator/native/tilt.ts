import type { Tilt, TiltSensor } from '../../src/native/tilt'

const LEVEL: Tilt = { roll: 0, pitch: 0 }
const radians = (degrees: number | null) => ((degrees ?? 0) * Math.PI) / 180

let tilt = LEVEL
const follow = ({ gamma, beta }: DeviceOrientationEvent) => {
  tilt = { roll: radians(gamma), pitch: radians(beta) }
}

/** Uses the browser's motion sensor. Computers have none and stay level. */
export const tiltSensor: TiltSensor = {
  async startDeviceTiltTracking() {
    globalThis.addEventListener?.('deviceorientation', follow)
  },
  async stopDeviceTiltTracking() {
    globalThis.removeEventListener?.('deviceorientation', follow)
    tilt = LEVEL
  },
  getCurrentDeviceTilt: async () => tilt,
}
