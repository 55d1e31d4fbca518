import { sameId } from '../../src/core/ids'
import { MINUTE } from '../../src/core/time'
import { debit } from '../Ledger'
import { prices } from '../prices'
import type { Person } from '../Records'
import { isExpired, roundsWith } from '../Ties'
import {
  badRequest,
  type Call,
  fromReplica,
  gone,
  priceChanged,
  Refusal,
  type Routes,
  roleExpired,
  sealed,
} from './Call'
import { redoStatus, secondsOf } from './moments'

const filmPrices = () => ({ selfie: prices.selfie, groupPhoto: prices.groupPhoto })
const dramaPrices = () => [1, 2, 3].map(durationMin => ({ durationMin, diamond: prices.drama * durationMin }))
/** Rounds of conversation that each minute of a drama is made from. */
const ROUNDS_A_MINUTE = 60
const GENERATING_TAKES = MINUTE

const WORKS = {
  selfie: { en: 'Selfie of ', zh: '自拍：', es: 'Selfi de ', ja: '自撮り：', ko: '셀카: ' },
  together: {
    en: 'Photo with ',
    zh: '合影：',
    es: 'Foto con ',
    ja: 'ふたりの写真：',
    ko: '같이 찍은 사진: ',
  },
  drama: {
    en: 'Short drama with ',
    zh: '短剧：',
    es: 'Minidrama con ',
    ja: 'ショートドラマ：',
    ko: '숏드라마: ',
  },
}

/** Returns the key of the user's portrait that is to appear in the picture, too. */
function portraitOf(call: Call) {
  const photoId = call.optional('photoId')
  const portrait = call.user.photos.find(({ id }) => String(id) === photoId)?.key
  if (photoId && !portrait) throw gone('portrait')
  return portrait
}

/** Orders a selfie or drama, which takes `GENERATING_TAKES`. */
function order(
  call: Call,
  kind: 'selfie' | 'drama',
  price: number,
  details: Partial<Person['orders'][number]> = {},
) {
  const { user } = call
  const role = call.role()
  if (isExpired(user, role)) throw roleExpired()
  const what = WORKS[kind === 'selfie' && details.portrait ? 'together' : kind]
  const { en, zh, es = en, ja = en, ko = en } = role.name
  debit(user, price, {
    en: what.en + en,
    zh: what.zh + zh,
    es: what.es + es,
    ja: what.ja + ja,
    ko: what.ko + ko,
  })
  user.orders = [...user.orders, { role: role.id, kind, until: Date.now() + GENERATING_TAKES, ...details }]
  return { message: call.view.read({ en: 'On its way', zh: '正在生成' }) }
}

/** Requests about the home screen's roles, selfies and dramas. */
export const roles: Routes = {
  '/api/user/indexForGuest': fromReplica(call => {
    // New users request a guest's roles to choose their first one.
    const person =
      call.body.guest === true ? (call.person ?? call.sandbox.guest(call.id('userId'))) : call.user
    if (!person) throw badRequest('userId names no guest')
    return {
      roleList: call.sandbox.cast.homeRoles(person, call.view),
      ...call.sandbox.trialsOf(person, call.view),
    }
  }),
  '/api/user/hideHomeRole': call => {
    const { user } = call
    const role = call.role()
    if (user.role === role.id) throw badRequest('the active role can’t be taken off the home screen')
    user.hidden.push(role.id)
  },
  '/api/user/selectGuestRole': sealed(call => {
    call.device('toySn')
    const { user } = call
    const role = call.role()
    if (isExpired(user, role)) throw roleExpired()
    user.role = role.id
    user.gift = role.id
    user.isNew = false
  }),
  '/api/user/chatTips': fromReplica(call => {
    call.text('toySn')
    return { tips: call.view.read(call.role().shortDesc) }
  }),
  '/api/badge/role/generateDiamondCost': fromReplica(call => ({
    ...filmPrices(),
    roleCosts: call.sandbox.cast.roles.map(({ id }) => ({ roleId: id, ...filmPrices() })),
    shortDrama: dramaPrices(),
  })),
  '/api/badge/role/querySelfieGenerateStatus': fromReplica(call => {
    const running = call.user.orders.filter(
      ({ role, until }) => role === call.role().id && until > Date.now(),
    )
    return {
      selfieGenerating: running.some(({ kind }) => kind === 'selfie'),
      shortDramaGenerating: running.some(({ kind }) => kind === 'drama'),
      ...redoStatus(call),
    }
  }),
  '/api/badge/role/selfie': call => {
    const portrait = portraitOf(call)
    const seconds = secondsOf(call, call.role())
    const price = filmPrices()[portrait ? 'groupPhoto' : 'selfie'] * seconds
    return order(call, 'selfie', price / 5, { portrait, seconds })
  },
  '/api/badge/role/shortDrama/lastVoice': fromReplica(call => {
    const { user } = call
    const role = call.role()
    return {
      precheckAggregated: true,
      shortDramaCosts: dramaPrices(),
      diamondBalance: user.diamonds,
      chatRoundCount: roundsWith(user, role),
      voiceSource: 1,
      ttsValue: 'calm',
    }
  }),
  '/api/badge/role/shortDrama/apply': call => {
    const minutes = call.number('durationMin')
    const price = dramaPrices().find(({ durationMin }) => durationMin === minutes)
    if (!price) throw badRequest('durationMin must be 1, 2 or 3')
    const role = call.role()
    if (!call.sandbox.moments.life(role))
      throw new Refusal(500, { en: 'This character has no drama yet.', zh: '这个角色还没有短剧' })
    if (roundsWith(call.user, role) < minutes * ROUNDS_A_MINUTE)
      throw badRequest('too few rounds of conversation')
    if (call.number('costDiamond') !== price.diamond) throw priceChanged()
    const isOwn = call.body.voiceSource === 2
    if (isOwn && !call.user.voices?.some(({ id }) => sameId(id, call.body.voiceId))) throw gone('voice')
    const isWide = call.number('aspectRatio') === 2
    return order(call, 'drama', price.diamond, { isWide, portrait: portraitOf(call), seconds: 60 * minutes })
  },
}
