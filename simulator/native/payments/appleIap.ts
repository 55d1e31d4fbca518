/*
 * Builds the simulated App Store on the phone's storage and wraps it in `silentWhile`, with
 * `isShopLost` as the condition.
 */
import type { AppleIapHost } from '../../../src/native/payments/appleIap'
import { createAppStore } from '../../phone/AppStore'
import { isShopLost } from '../../phone/address'
import { silentWhile } from '../../phone/silentWhile'
import { phoneStorage } from '../files/storage'

export const AppleIapBridge: AppleIapHost = silentWhile(isShopLost, createAppStore(phoneStorage))
