import { NativeModules } from 'react-native'
import { tooOld } from '../host/tooOld'

/** The field of an order that the payment sheet needs. The server adds others. */
export interface StripePayment {
  client_secret: string
  [field: string]: unknown
}

/** Stripe's sheet for payments by card. */
export interface StripeHost {
  isAvailable(): boolean
  /**
   * Resolves with "canceled" if the user closed the sheet, and "failed" if the card was refused. Rejects if the sheet
   * couldn't be shown.
   */
  pay(payment: StripePayment): Promise<{ status?: string } | undefined>
}

const module = NativeModules.KuvoStripeModule

export const StripeBridge: StripeHost = {
  isAvailable: () => module !== undefined && module !== null,
  pay: payment => (module?.pay ?? tooOld)(payment),
}
