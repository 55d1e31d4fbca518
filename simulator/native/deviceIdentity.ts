import type { DeviceIdentity } from '../../src/native/deviceIdentity'
import { isIOS } from '../../src/native/platform'
import { storage } from './storage'

const KEYCHAIN = 'keychain:'
const ANDROID_ID = 'androidId'

/** Kept with the phone's storage: a new phone is a new device. */
export const deviceIdentity: DeviceIdentity = {
  async getAndroidId() {
    if (isIOS) return ''
    const known = await storage.getItem(ANDROID_ID)
    if (known) return known
    const digits = crypto.getRandomValues(new Uint8Array(8))
    const id = Array.from(digits, digit => digit.toString(16).padStart(2, '0')).join('')
    await storage.setItem(ANDROID_ID, id)
    return id
  },
  getKeychainValue: async key => (isIOS ? ((await storage.getItem(KEYCHAIN + key)) ?? '') : ''),
  async saveKeychainValue(key, value) {
    if (!isIOS) throw new Error('仅 iOS 支持')
    await storage.setItem(KEYCHAIN + key, value)
  },
}
