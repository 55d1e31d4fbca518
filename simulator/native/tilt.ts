import type { Tilt, TiltSensor } from '../../src/native/tilt'

const LEVEL: Tilt = { roll: 0, pitch: 0 }
const radians = (degrees: number | null) => ((degrees ?? 0) * Math.PI) / 180

let tilt = LEVEL
const follow = ({ gamma, beta }: DeviceOrientationEvent) => {
  tilt = { roll: radians(gamma), pitch: radians(beta) }
}

/** A laptop stays level; a real phone's browser knows how it is held. */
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
