import { getIosIdForVendorAsync } from 'expo-application'
import { NativeModules } from 'react-native'
import { isIOS } from '../platform'

/** Ids that survive a new installation of the app, so that the phone counts as the same device. */
export interface DeviceIdentity {
  /** The system's id of the phone. On iOS it changes once all apps of this company were removed. */
  getSystemId(): Promise<string>
  /** A value of the iOS keychain; empty if there is none. */
  getKeychainValue(key: string): Promise<string>
  /** Rejects on Android. */
  saveKeychainValue(key: string, value: string): Promise<void>
}

const host = NativeModules.CommonRNModule

export const deviceIdentity: DeviceIdentity = {
  getSystemId: async () => (await (isIOS ? getIosIdForVendorAsync() : host?.getAndroidId?.())) ?? '',
  getKeychainValue: async key => (isIOS ? ((await host?.getKeychainValue?.(key)) ?? '') : ''),
  async saveKeychainValue(key, value) {
    if (!isIOS || !host?.saveKeychainValue) throw new Error('仅 iOS 支持')
    await host.saveKeychainValue(key, value)
  },
}
