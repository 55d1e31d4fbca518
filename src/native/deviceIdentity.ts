import { NativeModules } from 'react-native'
import { isIOS } from './platform'

/** What outlives the app on a phone: who comes back after a new installation is the same device. */
export interface DeviceIdentity {
  /** Android's id of the phone; empty elsewhere. */
  getAndroidId(): Promise<string>
  /** A value of the iOS keychain; empty where there is none. */
  getKeychainValue(key: string): Promise<string>
  /** Rejects off iOS. */
  saveKeychainValue(key: string, value: string): Promise<void>
}

const host = NativeModules.CommonRNModule as Partial<DeviceIdentity> | undefined

export const deviceIdentity: DeviceIdentity = {
  getAndroidId: async () => (isIOS ? '' : ((await host?.getAndroidId?.()) ?? '')),
  getKeychainValue: async key => (isIOS ? ((await host?.getKeychainValue?.(key)) ?? '') : ''),
  async saveKeychainValue(key, value) {
    if (!isIOS || !host?.saveKeychainValue) throw new Error('仅 iOS 支持')
    await host.saveKeychainValue(key, value)
  },
}
