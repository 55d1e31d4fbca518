import { DAY } from '../../src/core/time'
import { PropTypes } from '../../src/services/props/PropTypes'
import { credit, debit } from '../Ledger'
import { noteUse } from '../Props'
import { prices } from '../prices'
import type { Person } from '../Records'
import { propPicture } from '../shop/propPictures'
import type { Viewpoint } from '../Viewpoint'
import type { Role, Texts } from '../world/types'
import { type Call, fromReplica, Refusal, type Routes, tooFewDiamonds } from './Call'
import { day, endOfDay } from './days'

interface Pass {
  tier: string
  level: number
  propId: number
  name: Texts
  desc: Texts
  price: number
  /** Price without the offer; the app shows it struck through. */
  usualPrice?: number
  offer?: Texts
}

const PASSES: Pass[] = [
  {
    tier: 'plus',
    level: 1,
    propId: 501,
    name: { en: 'Candle pass', zh: '烛光畅聊卡', es: 'Pase Vela', ja: 'キャンドルパス', ko: '촛불 패스' },
    desc: {
      en: 'Talk as long as you like',
      zh: '与所有角色畅聊，不限次数',
      es: 'Habla cuanto quieras',
      ja: '好きなだけ話せます',
      ko: '마음껏 대화해요',
    },
    price: prices.props[501],
    usualPrice: 90,
    offer: { en: 'Today', zh: '今日特惠', es: 'Hoy', ja: '本日限り', ko: '오늘만' },
  },
  {
    tier: 'pro',
    level: 2,
    propId: 502,
    name: { en: 'Lantern pass', zh: '灯火畅聊卡', es: 'Pase Farol', ja: 'ランタンパス', ko: '랜턴 패스' },
    desc: {
      en: 'Every model, for long, deep talks',
      zh: '全部模型通用，适合长谈与深聊',
      es: 'Todos los modelos, para charlas largas',
      ja: '全モデル対応、じっくり話したい人に',
      ko: '모든 모델로 길고 깊은 대화',
    },
    price: prices.props[502],
  },
]
const PASS_LASTS = 30 * DAY

/** Prepaid rounds, which can be used with any model. */
const PACKS = [
  { propId: 41, turns: 50, price: prices.props[41] },
  { propId: 42, turns: 300, price: prices.props[42] },
]
const PACK = {
  name: {
    en: 'Conversation pack',
    zh: '对话次数包',
    es: 'Paquete de conversaciones',
    ja: '会話パック',
    ko: '대화 팩',
  },
  desc: {
    en: 'For every character, and it never expires',
    zh: '所有角色通用，长期有效',
    es: 'Para todos los personajes, sin caducidad',
    ja: '全キャラクター共通、期限なし',
    ko: '모든 캐릭터, 기한 없음',
  },
}

const MODELS = [
  {
    modelId: 'ember',
    name: { en: 'Quick', zh: '轻快', es: 'Ágil', ja: '軽快', ko: '경쾌' },
    description: {
      en: 'Quick and light',
      zh: '轻快灵动',
      es: 'Rápido y ligero',
      ja: '軽やかで速い',
      ko: '빠르고 가벼워요',
    },
    tier: 'plus',
    price: prices.models.ember,
  },
  {
    modelId: 'lantern',
    name: { en: 'Attentive', zh: '知心', es: 'Atento', ja: '聞き上手', ko: '세심' },
    description: {
      en: 'Hears what you don’t say',
      zh: '更懂你的话外之音',
      es: 'Escucha lo que no dices',
      ja: '言葉にしないことも感じ取る',
      ko: '말하지 않은 것도 들어줘요',
    },
    tier: 'plus',
    price: prices.models.lantern,
  },
  {
    modelId: 'aurora',
    name: { en: 'Deep', zh: '深谈', es: 'Profundo', ja: 'じっくり', ko: '깊은 대화' },
    description: {
      en: 'For long, deep talks',
      zh: '适合长谈与深聊',
      es: 'Para charlas largas y profundas',
      ja: 'じっくり話したいときに',
      ko: '길고 깊은 대화에',
    },
    tier: 'pro',
    price: prices.models.aurora,
  },
]

const held = ({ pass }: Person) =>
  pass && pass.until > Date.now() ? PASSES.find(({ tier }) => tier === pass.tier) : undefined

/** Returns the price of a round without prepaid ones; 0 if the pass covers the model. */
function roundPrice(person: Person, modelId?: string): number {
  const model = MODELS.find(known => known.modelId === modelId)
  if (!model) return 0
  const needed = PASSES.find(({ tier }) => tier === model.tier)!
  return (held(person)?.level ?? 0) >= needed.level ? 0 : model.price
}

export const canPayRound = (person: Person, modelId?: string): boolean =>
  !!person.turns || roundPrice(person, modelId) <= person.diamonds

/** Takes a prepaid round, or else diamonds. */
export function payRound(person: Person, role: Role, modelId?: string) {
  const price = roundPrice(person, modelId)
  if (!price) return
  if (person.turns) {
    person.turns--
    return noteUse(person, PACK.name, role)
  }
  // During a delayed reply the user may have spent diamonds on something else.
  debit(person, Math.min(price, person.diamonds), {
    en: 'Conversation',
    zh: '畅聊',
    es: 'Conversación',
    ja: '会話',
    ko: '대화',
  })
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

/** Returns passes and packs as the prop shop lists them. */
export const chatGoods = ({ read, origin }: Viewpoint) => [
  ...PASSES.map(({ tier, propId, name, desc, price, usualPrice, offer }) => ({
    propId,
    propType: PropTypes.DIALOGUE_PACK,
    propName: read(name),
    propDesc: read(desc),
    imageUrl: propPicture(origin, tier),
    price,
    periodUnit: 3,
    ifInfiniteCount: 1,
    ...(offer && {
      marketPrice: usualPrice,
      propTag: read(offer),
      deadlineTimestamp: Math.floor(endOfDay() / 1000),
    }),
  })),
  ...PACKS.map(({ propId, turns, price }) => ({
    propId,
    propType: PropTypes.DIALOGUE_PACK,
    propName: read({
      en: `${turns} conversations`,
      zh: `${turns}次畅聊`,
      es: `${turns} conversaciones`,
      ja: `会話${turns}回`,
      ko: `대화 ${turns}회`,
    }),
    propDesc: read(PACK.desc),
    imageUrl: propPicture(origin, 'conversations'),
    price,
  })),
]

/** Returns the price of a pass or pack; undefined for other props. */
export const chatGoodPrice = (propId: number): number | undefined =>
  [...PASSES, ...PACKS].find(good => good.propId === propId)?.price

export function buyForChat(person: Person, propId: number) {
  const pack = PACKS.find(known => known.propId === propId)
  if (pack) {
    debit(person, pack.price, PACK.name)
    person.turns = (person.turns ?? 0) + pack.turns
    return
  }
  const pass = PASSES.find(known => known.propId === propId)!
  const old = held(person)
  if (old && pass.level <= old.level)
    throw new Refusal(2052, {
      en: 'You have this pass, or a better one.',
      zh: '你已拥有此卡或更高级的畅聊卡',
    })
  // The app translates this exact text.
  const remark = (name: string) => `畅聊卡升级折抵返还-(${name})`
  if (old) {
    if (pass.price - old.price > person.diamonds) throw tooFewDiamonds()
    const { en, zh, es = en, ja = en, ko = en } = old.name
    credit(person, old.price, {
      en: remark(en),
      zh: remark(zh),
      es: remark(es),
      ja: remark(ja),
      ko: remark(ko),
    })
  }
  debit(person, pass.price, pass.name)
  person.pass = { tier: pass.tier, until: Date.now() + PASS_LASTS }
}

/** Returns the user's pass and prepaid rounds, as the list of props shows them. */
export function heldForChat(person: Person, { read }: Viewpoint) {
  const pass = held(person)
  const until = person.pass && day(person.pass.until)
  const common = { propType: PropTypes.DIALOGUE_PACK }
  return [
    ...(pass
      ? [
          {
            ...common,
            propId: pass.propId,
            propName: read(pass.name),
            propDesc: read(pass.desc),
            remainingDesc: read({
              en: `Until ${until}`,
              zh: `有效期至${until}`,
              es: `Hasta el ${until}`,
              ja: `${until}まで`,
              ko: `${until}까지`,
            }),
          },
        ]
      : []),
    ...(person.turns
      ? [
          {
            ...common,
            propId: PACKS[0]!.propId,
            propName: read(PACK.name),
            propDesc: read(PACK.desc),
            remainingDesc: read({
              en: `${person.turns} left`,
              zh: `剩余${person.turns}次`,
              es: `Quedan ${person.turns}`,
              ja: `残り${person.turns}回`,
              ko: `${person.turns}회 남음`,
            }),
          },
        ]
      : []),
  ]
}

/** Requests about chat models and their prices. */
export const chatGoodsRoutes: Routes = { '/api/badge/chatModel/info': fromReplica(chatModels) }
