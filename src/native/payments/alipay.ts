import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { tooOld } from '../host/tooOld'

/** Result of a payment as the payment app reports it. The server may know better. */
export interface PaymentResult {
  payResult: 'success' | 'failure' | 'cancel'
}

/** Payments by Alipay's app. Results arrive as events. */
export interface AlipayHost {
  isAppInstalled(): Promise<unknown>
  /** Passes on the order that the server has created. A `resultCode` of 4000 means that Alipay isn't installed. */
  pay(order: string): Promise<{ resultCode?: number | string } | undefined>
  auth(info: string): Promise<unknown>
  /** Returns the function that removes the listener. On a host without Alipay it is never called. */
  onResult(listener: (result: PaymentResult) => void): () => void
}

const module = NativeModules.KuvoAlipayModule

export const AlipayBridge: AlipayHost = {
  isAppInstalled: () => (module?.isAppInstalled ?? tooOld)(),
  pay: order => (module?.pay ?? tooOld)(order),
  auth: info => (module?.auth_V2WithInfo ?? tooOld)(info),
  onResult: listener => (module ? onHostEvent(module, 'KuvoAlipayResult', listener) : () => {}),
}
