import { background } from '../../../src/core/background'
import { Emitter } from '../../../src/core/Emitter'
import type { WechatAuthResult, WechatPayHost } from '../../../src/native/payments/wechatPay'
import { askUser } from '../../phone/askUser'
import { askCounter } from '../../phone/counter'
import { PaymentApp } from '../../phone/PaymentApp'
import { isInstalled } from '../../phone/sharing'

const app = new PaymentApp('WeChat Pay')
const answers = new Emitter<{ auth: [WechatAuthResult] }>()

function askWhoSomebodyIs() {
  const say = (result: WechatAuthResult) => () => answers.emit('auth', result)
  const agree = say({ errCode: 0, code: `wechat-${Date.now()}` })
  if (typeof document === 'undefined') return agree()
  askUser({
    title: 'Sign in with WeChat',
    message: 'This stands in for WeChat.',
    answers: [
      { text: 'Allow', onPress: agree },
      { text: 'Fail', style: 'destructive', onPress: say({ errCode: -4, message: 'WeChat has refused.' }) },
      { text: 'Cancel', style: 'cancel', onPress: say({ errCode: -2 }) },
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
    const { price } = await askCounter<{ price: string }>('bill', { payment })
    askUser({
      title: 'WeChat',
      message: `${price} for your wallet.`,
      answers: [
        { text: 'Not now', style: 'cancel' },
        { text: 'Take the money', onPress: () => background(take(), 'taking the money') },
      ],
    })
  },
  onPayment: app.onResult,
  onAuth: listener => answers.on('auth', listener),
}
