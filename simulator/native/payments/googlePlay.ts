/*
 * Builds the simulated Play Store on the phone's storage, for Android only: elsewhere the export
 * is undefined, so callers must check.
 */
import type { GooglePlayHost } from '../../../src/native/payments/googlePlay'
import { isAndroid, isShopLost } from '../../phone/address'
import { createPlayStore } from '../../phone/PlayStore'
import { silentWhile } from '../../phone/silentWhile'
import { phoneStorage } from '../files/storage'

export const googlePlay: GooglePlayHost | undefined = isAndroid
  ? silentWhile(isShopLost, createPlayStore(phoneStorage))
  : undefined
