import type { AppleIapHost } from '../../../src/native/payments/appleIap'
import { createAppStore } from '../../phone/AppStore'
import { storage } from '../files/storage'

export const AppleIapBridge: AppleIapHost = createAppStore(storage)
