import type { StripeHost } from '../../../src/native/payments/stripe'
import { payOrder } from '../../phone/checkout'

const STATUS = { pay: 'completed', fail: 'failed', cancel: 'canceled' }

export const StripeBridge: StripeHost = {
  isAvailable: () => true,
  async pay({ client_secret }) {
    const answer = await payOrder('Stripe', client_secret)
    if (answer in STATUS) return { status: STATUS[answer as keyof typeof STATUS] }
    throw new Error('The sheet was lost.')
  },
}
