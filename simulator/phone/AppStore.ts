import { Emitter } from '../../src/core/Emitter'
import type { KeyValueStorage } from '../../src/native/files/storage'
import type { AppleIapHost, AppleReceipt, AppleTransaction } from '../../src/native/payments/appleIap'
import { AppShop, failure, type Purchase } from './AppShop'
import { inPhonesLanguage } from './inPhonesLanguage'

const UNAPPROVED = { en: 'Somebody has to approve this first.', zh: '需要先得到家长同意。' }
const UNREACHABLE = { en: 'Cannot connect to the App Store.', zh: '无法连接到 App Store。' }

const receiptOf = ({ id, proof = '', account }: Purchase): AppleReceipt => ({
  receipt: proof,
  transactionIdentifier: id,
  account,
})
const transactionOf = ({ id, proof, productId }: Purchase): AppleTransaction => ({
  transactionId: id,
  jwsRepresentation: proof,
  productId,
})

/** The App Store of a simulated iPhone, with its old (`sk1`) and new (`sk2`) purchase API. */
export function createAppStore(
  storage: Pick<KeyValueStorage<string>, 'getItem' | 'setItem'>,
): AppleIapHost & Pick<AppShop, 'approve'> {
  const shop = new AppShop('App Store', 'appstore', storage)
  const updates = new Emitter<{ changed: [] }>()
  shop.onApproval = () => updates.emit('changed')
  const unfinished = async (by: string) =>
    (await shop.unfinished()).filter(purchase => purchase.by === by && purchase.proof)

  /** Until the app has finished a purchase, the App Store hands it out again instead of selling the same anew. */
  const sell = async (wanted: Parameters<AppShop['sell']>[0]) => {
    const held = (await shop.unfinished()).find(
      ({ productId, proof }) => proof && productId === wanted.productId,
    )
    return held ? { answer: 'pay' as const, purchase: held } : shop.sell(wanted)
  }

  return {
    approve: shop.approve,
    getProducts: shop.products,
    async startPurchase(productId, account) {
      const { answer, purchase } = await sell({ productId, account, by: 'sk1' })
      if (answer === 'pay') return receiptOf(purchase!)
      if (answer === 'cancel') throw failure(2, 'Cancelled')
      throw failure(0, inPhonesLanguage(answer === 'later' ? UNAPPROVED : UNREACHABLE))
    },
    getUnfinished: async () =>
      (await unfinished('sk1')).map(purchase => ({
        ...receiptOf(purchase),
        productId: purchase.productId,
      })),
    finishPurchase: shop.finish,

    supportsSk2: () => true,
    async sk2Purchase(productId, appAccountToken) {
      const { answer, purchase } = await sell({ productId, order: appAccountToken, by: 'sk2' })
      if (answer === 'cancel') return { status: 'cancelled' }
      if (answer === 'later') return { status: 'pending' }
      if (answer === 'pay') return { status: 'verified', transaction: transactionOf(purchase!) }
      throw failure(answer === 'lost' ? 'SK2_PURCHASE_UNCERTAIN' : 'FAILED', inPhonesLanguage(UNREACHABLE))
    },
    sk2GetUnfinished: async () => (await unfinished('sk2')).map(transactionOf),
    sk2Finish: shop.finish,
    addSk2TransactionListener: listener => updates.on('changed', listener),
  }
}
