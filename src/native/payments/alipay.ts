import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'

/** How a payment ended, as the app that took it says. The servers may know more. */
export interface PaymentResult {
  payResult: 'success' | 'failure' | 'cancel'
}

/** Alipay's app, where people pay; what came of it arrives as an event. */
export interface AlipayHost {
  isAppInstalled(): Promise<unknown>
  /** Hands over the order as the server made it. A `resultCode` of 4000 says that Alipay isn't installed. */
  pay(order: string): Promise<{ resultCode?: number | string } | undefined>
  auth(info: string): Promise<unknown>
  /** Returns the function that stops listening. A host without Alipay never says anything. */
  onResult(listener: (result: PaymentResult) => void): () => void
}

const module = NativeModules.KuvoAlipayModule

export const AlipayBridge: AlipayHost = {
  isAppInstalled: () => module.isAppInstalled(),
  pay: order => module.pay(order),
  auth: info => module.auth_V2WithInfo(info),
  onResult: listener => (module ? onHostEvent(module, 'KuvoAlipayResult', listener) : () => {}),
}
