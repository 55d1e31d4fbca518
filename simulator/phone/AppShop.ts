import { AsyncLock } from '../../src/core/AsyncLock'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import type { KeyValueStorage } from '../../src/native/files/storage'
import type { PlayProduct } from '../../src/native/payments/googlePlay'
import { type CheckoutAnswer, checkout } from './checkout'
import { askCounter } from './counter'

/** A purchase as the phone remembers it until the app has finished it. */
export interface Purchase {
  id: string
  productId: string
  /** What the shop has signed; nothing while somebody has to agree. */
  proof?: string
  account?: string
  order?: string
  /** Which of the shop's interfaces sold it. */
  by?: string
}

/** So long a parent thinks about it. */
const APPROVAL_TAKES = 20 * SECOND

export const failure = (code: number | string, message: string) => Object.assign(new Error(message), { code })

/** What App Store and Google Play have in common: they sell, and remember what the app hasn't finished. */
export class AppShop {
  readonly #name: string
  readonly #shop: 'appstore' | 'googleplay'
  readonly #storage: Pick<KeyValueStorage<string>, 'getItem' | 'setItem'>
  readonly #changes = new AsyncLock()
  /** Called when somebody has agreed to a purchase. */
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

  /** Asks whoever holds the phone, and sells. */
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

  /** Somebody agrees to all that waits. */
  approve = async () => {
    for (const purchase of await this.unfinished())
      if (!purchase.proof) {
        const taken = await this.#take(purchase)
        this.onApproval(taken)
      }
  }

  /** The shop takes the money. */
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
