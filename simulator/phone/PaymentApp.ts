/*
 * Runs one payment through `payOrder` and passes the outcome to listeners. `open` hands the work
 * to `background` and returns no result, so the app learns the outcome only through `onResult`.
 */
import { background } from '../../src/core/background'
import { Emitter } from '../../src/core/Emitter'
import type { PaymentResult } from '../../src/native/payments/alipay'
import { type CheckoutAnswer, payOrder } from './checkout'

/**
 * Answers without an entry, such as `lost` or `left`, give undefined in `#take`, so no event is
 * emitted.
 */
const RESULTS: Partial<Record<CheckoutAnswer, PaymentResult['payResult']>> = {
  pay: 'success',
  fail: 'failure',
  cancel: 'cancel',
}

/** A payment app such as a wallet: opens in the foreground and reports the result as an event. */
export class PaymentApp {
  readonly #name: string
  readonly #events = new Emitter<{ result: [PaymentResult] }>()

  constructor(name: string) {
    this.#name = name
  }

  open(payment: unknown) {
    background(this.#take(payment), `paying with ${this.#name}`)
  }

  onResult = (listener: (result: PaymentResult) => void) => this.#events.on('result', listener)

  async #take(payment: unknown) {
    const payResult = RESULTS[await payOrder(this.#name, payment, true)]
    if (payResult) this.#events.emit('result', { payResult })
  }
}
