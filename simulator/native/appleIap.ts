import type { AppleIapHost } from '../../src/native/appleIap'
import { createAppStore } from '../phone/AppStore'
import { storage } from './storage'

export const AppleIapBridge: AppleIapHost = createAppStore(storage)
