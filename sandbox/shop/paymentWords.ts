import { PayTool } from '../../src/services/recharge/diamondOrders'

interface Payment {
  payTool: PayTool
  orderNo: string
  /** "198.00" */
  amount: string
  /** Only the payer's phone and who takes the money know it. */
  secret: string
}

/** What the app hands on to Alipay or WeChat, as the server words it. */
export const paymentWords = ({ payTool, orderNo, amount, secret }: Payment): string =>
  JSON.stringify({
    pay_info:
      payTool === PayTool.ALIPAY
        ? `out_trade_no=${orderNo}&total_amount=${amount}&sign=${secret}`
        : {
            appid: 'sandbox-wechat',
            partnerId: '1600000000',
            prepayId: `wx${secret}`,
            packageVal: 'Sign=WXPay',
            nonceStr: secret.slice(0, 8),
            timestamp: String(Math.floor(Date.now() / 1000)),
            sign: secret.slice(-12),
          },
  })
