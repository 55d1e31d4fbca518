import { MINUTE } from '../../src/core/time'
import { CARDS, type Card } from '../Props'
import { buyForMoments, heldForMoments, livingMoments, momentPacks } from '../shop/momentGoods'
import type { Texts } from '../world/types'
import { badRequest, type Call, fromReplica, priceChanged, type Routes, sealed } from './Call'
import { buyForChat, chatGoodPrice, chatGoods, heldForChat } from './chatGoods'
import { utc } from './days'

function buy(call: Call) {
  const { user, sandbox } = call
  const propId = Number(call.id('propId'))
  const price = chatGoodPrice(propId)
  if (price === undefined) {
    const role = call.body.roleId ? call.role() : undefined
    if (!buyForMoments(sandbox, user, propId, role)) throw badRequest('propId names nothing that is sold')
    return
  }
  if (call.number('price') !== price) throw priceChanged()
  buyForChat(user, propId)
}

const together = (minutes: number): Texts => ({
  en: `${minutes} minutes together`,
  zh: `相处${minutes}分钟`,
  es: `${minutes} minutos juntos`,
  ja: `${minutes}分間いっしょに`,
  ko: `${minutes}분 동안 함께`,
})

/** Returns the user's cards, grouped by kind; each group shows the duration of its first card. */
const heldCards = ({ user, view }: Call) =>
  Object.values(CARDS).flatMap(({ type, name, desc, lasts }: Card) => {
    const cards = user.props?.filter(prop => prop.type === type) ?? []
    if (!cards.length) return []
    const count = cards.length
    const minutes = (cards[0]!.lasts ?? 0) / MINUTE
    return {
      propId: type,
      propType: type,
      propName: view.read(name),
      propDesc: view.read(cards[0]!.lasts === lasts ? desc : together(minutes)),
      remainingDesc: view.read({
        en: `${count} left`,
        zh: `剩余${count}张`,
        es: `Quedan ${count}`,
        ja: `残り${count}枚`,
        ko: `${count}장 남음`,
      }),
    }
  })

/** Requests about props: the shop, what the user owns, and what was used. */
export const props: Routes = {
  '/api/badge/prop/list': fromReplica(
    sealed(call => {
      call.text('deviceSn')
      return {
        commonProps: { propItemDTOList: [...chatGoods(call.view), ...momentPacks(call.view)] },
        roleProps: { propItemDTOList: livingMoments(call.view) },
      }
    }),
  ),
  '/api/badge/prop/buy': sealed(buy),
  '/api/badge/userProp/queryMyPropList': fromReplica(call => {
    const { commonPropGroups, rolePropGroups } = heldForMoments(call.sandbox, call.user, call.view)
    return {
      commonPropGroups: [...heldForChat(call.user, call.view), ...heldCards(call), ...commonPropGroups],
      rolePropGroups,
    }
  }),
  '/api/badge/userProp/queryPropHistory': fromReplica(call => {
    const uses = call.user.propUses?.toReversed() ?? []
    const size = call.number('pageSize')
    const from = (call.number('pageNum') - 1) * size
    return {
      resultList: uses.slice(from, from + size).map(({ name, role, at }) => ({
        propName: call.view.read(name),
        roleName: role ? call.view.read(role) : '',
        createdTime: utc(at),
        status: 1,
      })),
    }
  }),
}
