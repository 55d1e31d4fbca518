import { DAY } from '../../src/core/time'
import { credit, debit } from '../Ledger'
import type { Person } from '../Records'
import { buyForMoments, livingMoments, momentPacks } from '../shop/momentGoods'
import type { Texts } from '../world/types'
import { badRequest, type Call, type Routes, sealed } from './Call'

interface Pass {
  tier: string
  level: number
  propId: number
  name: Texts
  price: number
}

const PASSES: Pass[] = [
  { tier: 'plus', level: 1, propId: 501, name: { en: 'Candle pass', zh: '烛光畅聊卡' }, price: 60 },
  { tier: 'pro', level: 2, propId: 502, name: { en: 'Lantern pass', zh: '灯火畅聊卡' }, price: 120 },
]
const PASS_LASTS = 30 * DAY

const MODELS = [
  {
    modelId: 'ember',
    name: { en: 'Ember', zh: '余烬' },
    description: { en: 'Quick and light', zh: '轻快灵动' },
    tier: 'plus',
    price: 0,
  },
  {
    modelId: 'lantern',
    name: { en: 'Lantern', zh: '灯火' },
    description: { en: 'Remembers and asks back', zh: '更懂你的话外之音' },
    tier: 'plus',
    price: 1,
  },
  {
    modelId: 'aurora',
    name: { en: 'Aurora', zh: '极光' },
    description: { en: 'For long, deep talks', zh: '适合长谈与深聊' },
    tier: 'pro',
    price: 3,
  },
]

const REWARDS = [100, 20, 20, 20, 20, 20, 200]

const held = ({ pass }: Person) =>
  pass && pass.until > Date.now() ? PASSES.find(({ tier }) => tier === pass.tier) : undefined

/** Days as the servers count them, in UTC+8. */
const day = (time = Date.now()) => new Date(time + DAY / 3).toISOString().slice(0, 10)

/** What a round with this model costs somebody. */
export function roundPrice(person: Person, modelId?: string): number {
  const model = MODELS.find(known => known.modelId === modelId)
  if (!model) return 0
  const needed = PASSES.find(({ tier }) => tier === model.tier)!
  return (held(person)?.level ?? 0) >= needed.level ? 0 : model.price
}

function chatModels(call: Call) {
  const { user } = call
  const { read } = call.view
  const pass = held(user)
  return {
    enabled: true,
    defaultModelId: MODELS[0]!.modelId,
    models: MODELS.map(({ modelId, name, description, tier, price }) => ({
      modelId,
      name: read(name),
      description: read(description),
      requiredTier: tier,
      unlimited: roundPrice(user, modelId) === 0,
      diamondPerRound: price,
    })),
    tierCards: PASSES.map(({ tier, level, propId, name, price }) => ({
      tier,
      level,
      propId,
      propName: read(name),
      purchasable: level > (pass?.level ?? 0),
      price,
      payAmount: price - (pass?.price ?? 0),
      validDays: PASS_LASTS / DAY,
    })),
    ...(pass && {
      currentTier: pass.tier,
      currentTierName: read(pass.name),
      currentTierLevel: pass.level,
      currentTierEndDate: day(user.pass!.until),
    }),
  }
}

function buy(call: Call) {
  const { user } = call
  const propId = call.id('propId')
  const pass = PASSES.find(known => String(known.propId) === propId)
  if (!pass && buyForMoments(call.sandbox, user, Number(propId), call.body.roleId ? call.role() : undefined))
    return
  if (!pass) throw badRequest('propId names nothing that is sold')
  if (call.number('price') !== pass.price) throw badRequest('price is no longer right')
  const amount = pass.price - (held(user)?.price ?? 0)
  debit(user, amount, pass.name)
  user.pass = { tier: pass.tier, until: Date.now() + PASS_LASTS }
}

/** Seven days, one reward a day; a missed one is lost. */
function checkins({ checkins }: Person) {
  const today = day()
  const first = checkins[0] ?? today
  const currentDay = Math.round((Date.parse(today) - Date.parse(first)) / DAY) + 1
  const isEnded = currentDay > REWARDS.length
  return {
    available: true,
    ended: isEnded,
    canClaimToday: !isEnded && !checkins.includes(today),
    today,
    todayReward: REWARDS[currentDay - 1] ?? 0,
    currentDay: isEnded ? 0 : currentDay,
    days: REWARDS.map((reward, index) => {
      const date = day(Date.parse(first) + index * DAY)
      const open = date === today ? 'claimable' : date < today ? 'expired' : 'upcoming'
      return { day: index + 1, status: checkins.includes(date) ? 'claimed' : open, reward }
    }),
  }
}

/** Diamonds, and what they buy in the chat. */
export const wallet: Routes = {
  '/api/badge/diamond/show': call => ({ diamondCnt: call.user.diamonds }),
  '/api/badge/diamond/detail/page': call => {
    const movements = call.user.movements?.toReversed() ?? []
    const size = call.number('pageSize')
    const from = (call.number('pageNum') - 1) * size
    return {
      total: movements.length,
      resultList: movements.slice(from, from + size).map(({ at, diamonds, remark }) => ({
        remark: call.view.read(remark),
        acceptTime: new Date(at).toISOString().slice(0, 19).replace('T', ' '),
        type: diamonds > 0 ? 1 : 2,
        diamondCnt: Math.abs(diamonds),
      })),
    }
  },
  '/api/badge/ingot/show': call => {
    call.user
    return { totalIngotCnt: 0, totalAddStock: 0, totalReduceStock: 0, withdrawableAmount: 0 }
  },
  '/api/badge/chatModel/info': chatModels,
  '/api/badge/prop/list': sealed(call => ({
    commonProps: {
      propItemDTOList: [
        ...PASSES.map(({ propId, name, price }) => ({
          propId,
          propName: call.view.read(name),
          price,
          ifInfiniteCount: 1,
          periodUnit: 3,
        })),
        ...momentPacks(call.sandbox, call.view),
      ],
    },
    roleProps: { propItemDTOList: livingMoments(call.sandbox, call.view) },
  })),
  '/api/badge/prop/buy': sealed(buy),
  '/api/badge/checkin/status': sealed(call => checkins(call.user)),
  '/api/badge/checkin/claim': sealed(call => {
    const { user } = call
    const { canClaimToday, ended, todayReward } = checkins(user)
    if (!canClaimToday)
      return { success: false, reason: ended ? 'ENDED' : 'ALREADY_CLAIMED', status: checkins(user) }
    user.checkins.push(day())
    // The app knows this remark and says it in the reader's language.
    credit(user, todayReward, { en: '签到奖励', zh: '签到奖励' })
    return { success: true, reason: 'SUCCESS', diamondAmount: todayReward, status: checkins(user) }
  }),
  '/api/user/listUserPhotos': sealed(call =>
    call.user.photos.map(({ id, key }) => ({
      photoId: id,
      photoUrl: `${call.view.origin}/storage/${key}`,
      photoType: 1,
    })),
  ),
  '/api/user/saveUserPhoto': sealed(call => {
    const key = call.text('objectKey')
    if (!call.sandbox.storage.has(key)) throw badRequest('objectKey names no uploaded picture')
    const id = call.sandbox.records.nextId()
    call.user.photos.push({ id, key })
    return { photoId: id }
  }),
  '/api/user/deleteUserPhoto': sealed(call => {
    const photoId = call.id('photoId')
    call.user.photos = call.user.photos.filter(({ id }) => String(id) !== photoId)
  }),
}
