import { AsyncLock } from '../../src/core/AsyncLock'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import type { KeyValueStorage } from '../../src/native/files/storage'
import type { PlayProduct } from '../../src/native/payments/googlePlay'
import { type CheckoutAnswer, checkout } from './checkout'
import { askCounter } from './counter'

/** A purchase, stored on the phone until the app has finished it. */
export interface Purchase {
  id: string
  productId: string
  /** The store's signature; missing while a parent's approval is pending. */
  proof?: string
  account?: string
  order?: string
  /** The purchase API that sold it: the App Store has two. */
  by?: string
}

/** Time until a parent approves a purchase. */
const APPROVAL_TAKES = 20 * SECOND

export const failure = (code: number | string, message: string) => Object.assign(new Error(message), { code })

/** Common parts of App Store and Google Play: selling, and storing purchases that the app hasn't finished. */
export class AppShop {
  readonly #name: string
  readonly #shop: 'appstore' | 'googleplay'
  readonly #storage: Pick<KeyValueStorage<string>, 'getItem' | 'setItem'>
  readonly #changes = new AsyncLock()
  /** Called after a parent has approved a purchase. */
  onApproval: (purchase: Purchase) => void = () => {}

  constructor(
    name: string,
    shop: 'appstore' | 'googleplay',
    storage: Pick<KeyValueStorage<string>, 'getItem' | 'setItem'>,
  ) {
    this.#name = name
    this.#shop = shop
    this.#storage = storage
    if (typeof document !== 'undefined') this.#awaitApproval()
  }

  products = (ids: string[]): Promise<(PlayProduct & { title: string })[]> => askCounter('products', { ids })

  unfinished = async (): Promise<Purchase[]> => JSON.parse((await this.#storage.getItem(this.#shop)) ?? '[]')

  finish = (id: string) => this.#change(purchases => purchases.filter(purchase => purchase.id !== id))

  /** Shows the checkout and completes the purchase. */
  async sell(
    purchase: Omit<Purchase, 'id' | 'proof'>,
  ): Promise<{ answer: CheckoutAnswer; purchase?: Purchase }> {
    const [product] = await this.products([purchase.productId])
    if (!product) throw failure('BILLING_4', 'There is no such thing in the shop.')
    const answer = await checkout.ask({
      payee: this.#name,
      what: product.title,
      price: product.formattedPrice,
      mayAsk: true,
    })
    if (answer === 'cancel' || answer === 'fail') return { answer }
    if (answer !== 'later') return { answer, purchase: await this.#take({ ...purchase, id: '' }) }
    const waiting = { ...purchase, id: `waiting-${Date.now()}` }
    await this.#change(purchases => [...purchases, waiting])
    this.#awaitApproval()
    return { answer, purchase: waiting }
  }

  #awaitApproval = () => new Scope().after(APPROVAL_TAKES, () => void this.approve())

  /** Approves all pending purchases. */
  approve = async () => {
    for (const purchase of await this.unfinished())
      if (!purchase.proof) {
        const taken = await this.#take(purchase)
        this.onApproval(taken)
      }
  }

  /** Charges the purchase, and stores it with its signature. */
  async #take(purchase: Purchase): Promise<Purchase> {
    const { productId, account, order } = purchase
    const { transactionId, proof } = await askCounter<{ transactionId: string; proof: string }>('sell', {
      shop: this.#shop,
      productId,
      account,
      order,
    })
    const taken = { ...purchase, id: transactionId, proof }
    await this.#change(purchases => [...purchases.filter(({ id }) => id !== purchase.id), taken])
    return taken
  }

  #change = (edit: (purchases: Purchase[]) => Purchase[]) =>
    this.#changes.synchronized(async () =>
      this.#storage.setItem(this.#shop, JSON.stringify(edit(await this.unfinished()))),
    )
}
