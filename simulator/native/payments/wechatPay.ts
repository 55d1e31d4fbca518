/*
 * Simulates WeChat's payments, sign-in and transfers to the wallet. Payments go to a `PaymentApp`,
 * and their results come through `onPayment`. `auth` only says whether the user is being asked;
 * the answer follows as an `auth` event. Without a document, sign-in and transfers go ahead
 * without a question.
 */
import { background } from '../../../src/core/background'
import { Emitter } from '../../../src/core/Emitter'
import type { WechatAuthResult, WechatPayHost } from '../../../src/native/payments/wechatPay'
import { askUser } from '../../phone/askUser'
import { askCounter } from '../../phone/counter'
import { inPhonesLanguage as say } from '../../phone/inPhonesLanguage'
import { PaymentApp } from '../../phone/PaymentApp'
import { isInstalled } from '../../phone/sharing'

const app = new PaymentApp(say({ en: 'WeChat Pay', zh: '微信支付' }))
const answers = new Emitter<{ auth: [WechatAuthResult] }>()

function askWhoSomebodyIs() {
  // Returns a handler instead of emitting at once, so that each button can carry its own result.
  const end = (result: WechatAuthResult) => () => answers.emit('auth', result)
  const agree = end({ errCode: 0, code: `wechat-${Date.now()}` })
  // Emits before `auth` has returned: a listener must be subscribed before the call.
  if (typeof document === 'undefined') return agree()
  askUser({
    title: say({ en: 'Sign in with WeChat', zh: '微信登录' }),
    message: say({ en: 'This stands in for WeChat.', zh: '此处代替微信。' }),
    answers: [
      { text: say({ en: 'Allow', zh: '允许' }), onPress: agree },
      {
        text: say({ en: 'Fail', zh: '失败' }),
        style: 'destructive',
        onPress: end({ errCode: -4, message: say({ en: 'WeChat has refused.', zh: '微信已拒绝。' }) }),
      },
      { text: say({ en: 'Cancel', zh: '取消' }), style: 'cancel', onPress: end({ errCode: -2 }) },
    ],
  })
}

export const wechatPay: WechatPayHost = {
  init: async () => true,
  isWXAppInstalled: async () => Number(isInstalled('wechat')),
  pay: async payment => app.open(payment),
  async auth() {
    if (!isInstalled('wechat')) return 0
    askWhoSomebodyIs()
    return 1
  },
  async merchantTransfer({ query: payment }) {
    const take = () => askCounter('pay', { payment })
    if (typeof document === 'undefined') return take()
    // Fetched before asking, because the question names the price.
    const { price } = await askCounter<{ price: string }>('bill', { payment })
    askUser({
      title: say({ en: 'WeChat', zh: '微信' }),
      message: say({ en: `${price} for your wallet.`, zh: `${price}，转入零钱。` }),
      answers: [
        { text: say({ en: 'Not now', zh: '以后再说' }), style: 'cancel' },
        {
          text: say({ en: 'Take the money', zh: '收款' }),
          // `merchantTransfer` doesn't wait for this press, so its caller can't learn the outcome
          // here; `background` takes over the promise.
          onPress: () => background(take(), 'taking the money'),
        },
      ],
    })
  },
  onPayment: app.onResult,
  onAuth: listener => answers.on('auth', listener),
}
