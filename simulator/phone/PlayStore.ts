/*
 * Presents an `AppShop` through the Google Play interface. A sale runs through the shop, and its
 * answer becomes either a `PlayPurchase` or a thrown failure code. Purchases stay listed as
 * unfinished until they are consumed.
 */
import { Emitter } from '../../src/core/Emitter'
import type { KeyValueStorage } from '../../src/native/files/storage'
import type { GooglePlayHost, PlayPurchase } from '../../src/native/payments/googlePlay'
import { AppShop, failure, type Purchase } from './AppShop'

/**
 * The proof decides the status: without one the purchase is pending and its id serves as the
 * token.
 */
const purchaseOf = ({ id, productId, proof, account = '', order = '' }: Purchase): PlayPurchase => ({
  status: proof ? 'purchased' : 'pending',
  purchaseToken: proof ?? id,
  accountId: account,
  profileId: order,
  productIds: [productId],
})

/** Google Play on a simulated Android phone. */
export function createPlayStore(
  storage: Pick<KeyValueStorage<string>, 'getItem' | 'setItem'>,
): GooglePlayHost & Pick<AppShop, 'approve'> {
  const shop = new AppShop('Google Play', 'googleplay', storage)
  const updates = new Emitter<{ purchase: [PlayPurchase] }>()
  // `startPurchase` has already returned the pending purchase by the time of an approval, so the
  // approved one reaches the app as an event.
  shop.onApproval = purchase => updates.emit('purchase', purchaseOf(purchase))

  return {
    approve: shop.approve,
    getProducts: shop.products,
    async startPurchase(productId, _offer, _price, _currency, account, order) {
      // An unfinished purchase of the same product blocks a new sale until `consumePurchase` has
      // finished it.
      const held = (await shop.unfinished()).some(purchase => purchase.productId === productId)
      if (held) throw failure('BILLING_7', 'This item is owned already.')
      const { answer, purchase } = await shop.sell({ productId, account, order })
      if (answer === 'pay' || answer === 'later') return purchaseOf(purchase!)
      if (answer === 'cancel') throw failure('USER_CANCELED', 'Cancelled')
      throw failure(answer === 'lost' ? 'BILLING_12' : 'BILLING_6', 'Google Play could not be reached.')
    },
    getPurchases: async () => (await shop.unfinished()).map(purchaseOf),
    async consumePurchase(token) {
      // A token that matches no proof is ignored without an error.
      const purchase = (await shop.unfinished()).find(({ proof }) => proof === token)
      if (purchase) await shop.finish(purchase.id)
    },
    onPurchase: listener => updates.on('purchase', listener),
  }
}
