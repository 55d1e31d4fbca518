import { PayTool } from '../../src/services/recharge/diamondOrders'

interface Payment {
  payTool: PayTool
  orderNo: string
  /** With two decimal places: "198.00". */
  amount: string
  /** Identifies the order; known only to the payer's phone and the payment provider. */
  secret: string
}

/** Returns the text that the app passes to Alipay or WeChat. */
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
