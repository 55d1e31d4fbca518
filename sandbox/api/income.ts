import { conversion, conversionRules, convert, quote, settleConversions } from '../income/conversions'
import { letFansCome } from '../income/fans'
import { incomeOf, totals } from '../income/Income'
import {
  previewWithdrawal,
  settleWithdrawals,
  withdraw,
  withdrawal,
  withdrawalRules,
} from '../income/withdrawals'
import { newcomer } from '../works/newcomer'
import { isReady } from '../works/works'
import { badRequest, type Call, fromReplica, type Handler, type Routes } from './Call'
import { utc } from './days'

/** Settles due earnings and orders before the request is handled. */
export const settled =
  (handler: Handler): Handler =>
  call => {
    const { user, sandbox } = call
    letFansCome(user, sandbox.pace)
    settleConversions(user)
    settleWithdrawals(user, sandbox.pace)
    return handler(call)
  }

function summary({ user }: Call) {
  const { came, went, left } = totals(incomeOf(user))
  return { totalIngotCnt: left, totalAddStock: came, totalReduceStock: went, withdrawableAmount: left / 100 }
}

function movements(call: Call) {
  const { view, body } = call
  const shown = incomeOf(call.user)
    .movements.filter(({ order }) => order?.kind !== 'INGOT_CONVERT' || body.includeIngotConversion === true)
    .toReversed()
    .toSorted((one, other) => other.at - one.at)
  const size = call.number('pageSize')
  const from = (call.number('pageNum') - 1) * size
  return {
    total: shown.length,
    resultList: shown.slice(from, from + size).map(({ at, ingots, remark, order, isReturned }) => ({
      type: ingots > 0 ? 1 : 2,
      acceptCnt: Math.abs(ingots),
      acceptTime: utc(at),
      remark: view.read(remark),
      businessType: order?.kind,
      businessStatus: isReturned ? 'FAILED_REFUNDED' : undefined,
      source: order?.kind === 'CASH' ? 201 : undefined,
      orderNo: order?.orderNo,
    })),
  }
}

function roles(call: Call) {
  const { user, sandbox, view, isGlobal } = call
  const { fans } = incomeOf(user)
  return {
    resultList: (user.works ?? []).flatMap(work => {
      if (!work.out) return []
      const role = newcomer(work, work.out, user)
      const { count, ingots } = fans[role.id] ?? { count: 0, ingots: 0 }
      return {
        id: role.id,
        name: view.read(role.name),
        nickname: view.read(role.name),
        avatar: sandbox.cast.address(role.pictures.avatar, view),
        totalIngotIncome: isGlobal ? ingots : ingots / 100,
        usageCnt: count,
      }
    }),
  }
}

function accounts({ user }: Call) {
  const { wechat, stripe } = incomeOf(user)
  return {
    accountList: [
      ...(stripe ? [{ accountType: 3, account: stripe.id }] : []),
      ...(wechat ? [{ accountType: 1, account: `wx-${user.id}`, nickname: wechat }] : []),
    ],
  }
}

function voices({ user: { voices = [] } }: Call) {
  const ready = voices.filter(isReady)
  return {
    totalCount: voices.length,
    doingCount: voices.length - ready.length,
    successCount: ready.filter(({ isFailed }) => !isFailed).length,
  }
}

/** Requests about earnings: ingots, which users exchange for diamonds outside China, and withdraw as cash in China. */
export const income: Routes = {
  '/api/badge/ingot/show': fromReplica(settled(summary)),
  '/api/badge/ingot/detail/page': fromReplica(settled(movements)),
  '/api/badge/role/detail/page': fromReplica(settled(roles)),
  '/api/badge/cloneVoice/statistics': fromReplica(voices),
  '/api/ingot/convert/config': fromReplica(settled(conversionRules)),
  '/api/ingot/convert/preview': fromReplica(settled(quote)),
  '/api/ingot/convert/apply': settled(convert),
  '/api/ingot/convert/detail': fromReplica(settled(conversion)),
  '/api/withdraw/config': fromReplica(withdrawalRules),
  '/api/withdraw/preview': fromReplica(settled(previewWithdrawal)),
  '/api/withdraw/apply': settled(withdraw),
  '/api/withdraw/detail': fromReplica(settled(withdrawal)),
  '/api/withdraw/selectUserThirdAccount': fromReplica(accounts),
  '/api/withdraw/bindWithdrawAccount': call => {
    if (call.number('accountType') !== 1) throw badRequest('only WeChat accounts are bound here')
    call.text('code')
    incomeOf(call.user).wechat = call.user.name
  },
}
