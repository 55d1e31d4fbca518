import type { GooglePlayHost } from '../../../src/native/payments/googlePlay'
import { address, isAndroid } from '../../phone/address'
import { createPlayStore } from '../../phone/PlayStore'
import { storage } from '../files/storage'

/** A shop that has lost its own service says nothing at all: `?shop=silent`. */
const isSilent = address.get('shop') === 'silent'
const nothing = () => new Promise<never>(() => {})
const silence = {
  getProducts: nothing,
  getPurchases: nothing,
  startPurchase: nothing,
  consumePurchase: nothing,
}

export const googlePlay: GooglePlayHost | undefined = isAndroid
  ? { ...createPlayStore(storage), ...(isSilent && silence) }
  : undefined
