/*
 * Hands orders to a simulated payment app. `pay` answers as soon as the app has been told to open,
 * without waiting for the user; results come through `onResult`.
 */
import type { AlipayHost } from '../../../src/native/payments/alipay'
import { inPhonesLanguage as say } from '../../phone/inPhonesLanguage'
import { PaymentApp } from '../../phone/PaymentApp'
import { isInstalled } from '../../phone/sharing'

const app = new PaymentApp(say({ en: 'Alipay', zh: '支付宝' }))

export const AlipayBridge: AlipayHost = {
  isAppInstalled: async () => isInstalled('alipay'),
  async pay(order) {
    if (!isInstalled('alipay')) return { resultCode: 4000 }
    app.open(order)
    return { resultCode: 9000 }
  },
  auth: async () => ({ resultCode: 9000 }),
  onResult: app.onResult,
}
