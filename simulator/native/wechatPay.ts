import { Emitter } from '../../src/core/Emitter'
import type { WechatAuthResult, WechatPayHost } from '../../src/native/wechatPay'
import { askUser } from '../phone/askUser'
import { PaymentApp } from '../phone/PaymentApp'
import { isInstalled } from '../phone/sharing'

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
  async merchantTransfer() {
    if (typeof document === 'undefined') return
    askUser({
      title: 'WeChat',
      message: 'The money is on its way to your wallet.',
      answers: [{ text: 'Done' }],
    })
  },
  onPayment: app.onResult,
  onAuth: listener => answers.on('auth', listener),
}
