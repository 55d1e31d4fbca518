import { NativeModules } from 'react-native'

/** What the sheet needs of an order; the server adds what else it knows. */
export interface StripePayment {
  client_secret: string
  [field: string]: unknown
}

/** Stripe's sheet, where people pay by card. */
export interface StripeHost {
  isAvailable(): boolean
  /** "canceled" when it was closed, "failed" when the card was refused; rejects when no sheet could be shown. */
  pay(payment: StripePayment): Promise<{ status?: string } | undefined>
}

const module = NativeModules.KuvoStripeModule

export const StripeBridge: StripeHost = {
  isAvailable: () => module !== undefined && module !== null,
  pay: payment => module.pay(payment),
}
