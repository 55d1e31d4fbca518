/*
 * Lets the user settle a Stripe order and turns the final answer into a status.
 */
import type { StripeHost } from '../../../src/native/payments/stripe'
import { payOrder } from '../../phone/checkout'

const STATUS = { pay: 'completed', cancel: 'canceled' }

export const StripeBridge: StripeHost = {
  isAvailable: () => true,
  async pay({ client_secret }) {
    let answer = await payOrder('Stripe', client_secret)
    // The sheet stays open after a refused card.
    while (answer === 'fail') answer = await payOrder('Stripe', client_secret)
    // `cancel` becomes the status `canceled`; an answer that `STATUS` lacks ends in the error
    // below.
    if (answer in STATUS) return { status: STATUS[answer as keyof typeof STATUS] }
    throw new Error('The sheet was lost.')
  },
}
