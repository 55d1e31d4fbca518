import { getIosIdForVendorAsync } from 'expo-application'
import { NativeModules } from 'react-native'
import { isIOS } from '../platform'

/** What outlives the app on a phone: who comes back after a new installation is the same device. */
export interface DeviceIdentity {
  /** The system's id of the phone; on iOS it changes when none of our apps is left. */
  getSystemId(): Promise<string>
  /** A value of the iOS keychain; empty where there is none. */
  getKeychainValue(key: string): Promise<string>
  /** Rejects off iOS. */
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
