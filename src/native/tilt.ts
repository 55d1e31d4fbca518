import { NativeModules } from 'react-native'

/**
 * How the phone is tilted, in portrait: nothing asks in landscape. The unit is the host's choice; at 1.2 the scene has
 * moved as far as it can, which suits radians.
 */
export interface Tilt {
  roll: number
  pitch: number
  /** Not smoothed; Android only. */
  rawRoll?: number
  rawPitch?: number
}

export interface TiltSensor {
  startDeviceTiltTracking(): Promise<void>
  stopDeviceTiltTracking(): Promise<void>
  getCurrentDeviceTilt(): Promise<Tilt>
}

const host = (NativeModules.CommonRNModule ?? {}) as Partial<TiltSensor>

/** An older host reports no tilt, and some hosts omit an angle. */
export const tiltSensor: TiltSensor = {
  startDeviceTiltTracking: async () => host.startDeviceTiltTracking?.(),
  stopDeviceTiltTracking: async () => host.stopDeviceTiltTracking?.(),
  getCurrentDeviceTilt: async () => ({ roll: 0, pitch: 0, ...(await host.getCurrentDeviceTilt?.()) }),
}
