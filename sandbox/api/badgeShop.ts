import { PayTool } from '../../src/services/recharge/diamondOrders'
import { prices } from '../prices'
import { orderBadge } from '../shop/badgeOrders'
import { paymentWords } from '../shop/paymentWords'
import { badRequest, fromReplica, type Routes, sealed } from './Call'

export const badgeShop: Routes = {
  '/api/badge/iosAudit/order/buy': sealed(call => {
    if (call.number('price') !== prices.badge) throw badRequest(`price must be ${prices.badge}`)
    const payTool = [PayTool.ALIPAY, PayTool.WECHAT].find(tool => tool === call.body.payTool)
    if (!payTool) throw badRequest('payTool names no way to pay')
    const order = orderBadge(call.sandbox.records, call.user, call.text('deliveryAddressInfo'))
    const { orderNo, secret } = order
    return { orderNo, payInfo: paymentWords({ payTool, orderNo, secret, amount: prices.badge.toFixed(2) }) }
  }),
  '/api/badge/iosAudit/order/query': fromReplica(
    sealed(call => {
      const orderNo = call.text('orderNo')
      const order = call.user.badgeOrders?.find(known => known.orderNo === orderNo)
      if (!order) throw badRequest('orderNo names no order of theirs')
      return { payStatus: order.payStatus }
    }),
  ),
}
