import type { DeviceIdentity } from '../../../src/native/host/deviceIdentity'
import { isIOS } from '../../../src/native/platform'
import { phoneStorage } from '../files/storage'

const KEYCHAIN = 'keychain:'
const SYSTEM_ID = 'systemId'

/** Stored with the phone's data: deleting that makes it another device. */
export const deviceIdentity: DeviceIdentity = {
  async getSystemId() {
    const known = await phoneStorage.getItem(SYSTEM_ID)
    if (known) return known
    const digits = crypto.getRandomValues(new Uint8Array(8))
    const id = Array.from(digits, digit => digit.toString(16).padStart(2, '0')).join('')
    await phoneStorage.setItem(SYSTEM_ID, id)
    return id
  },
  getKeychainValue: async key => (isIOS ? ((await phoneStorage.getItem(KEYCHAIN + key)) ?? '') : ''),
  async saveKeychainValue(key, value) {
    if (!isIOS) throw new Error('仅 iOS 支持')
    await phoneStorage.setItem(KEYCHAIN + key, value)
  },
}
