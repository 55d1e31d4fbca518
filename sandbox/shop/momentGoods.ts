import { DAY } from '../../src/core/time'
import { PropTypes } from '../../src/services/props/PropTypes'
import { day } from '../api/days'
import { debit } from '../Ledger'
import { prices } from '../prices'
import type { Person } from '../Records'
import type { Sandbox } from '../Sandbox'
import type { Viewpoint } from '../Viewpoint'
import type { Role, Texts } from '../world/types'
import { propPicture } from './propPictures'

interface Good {
  propId: number
  propType: number
  /** Kind of a pack: 2 pictures, 3 films. */
  plotType?: number
  name: Texts
  desc: Texts
  price: number
  /** Unit of the duration: 3 is a month. */
  periodUnit?: number
  pictures?: number
  seconds?: number
}

const PACKS: Good[] = [
  {
    propId: 61,
    propType: PropTypes.DYNAMIC_PACK,
    plotType: 2,
    name: { en: '10 pictures', zh: '图片包 10 次', es: '10 imágenes', ja: '画像10枚', ko: '사진 10장' },
    desc: {
      en: 'For the moments of every character',
      zh: '所有角色的图片朋友圈通用',
      es: 'Para los momentos de todos los personajes',
      ja: '全キャラクターのモーメントに',
      ko: '모든 캐릭터의 모먼트에',
    },
    price: prices.props[61],
    pictures: 10,
  },
  {
    propId: 62,
    propType: PropTypes.DYNAMIC_PACK,
    plotType: 3,
    name: {
      en: '60 seconds of video',
      zh: '视频包 60 秒',
      es: '60 segundos de vídeo',
      ja: '動画60秒',
      ko: '영상 60초',
    },
    desc: {
      en: 'For the moments of every character',
      zh: '所有角色的视频朋友圈通用',
      es: 'Para los momentos de todos los personajes',
      ja: '全キャラクターのモーメントに',
      ko: '모든 캐릭터의 모먼트에',
    },
    price: prices.props[62],
    seconds: 60,
  },
]
const LIVING: Good = {
  propId: 67,
  propType: PropTypes.DYNAMIC_LIFE,
  name: {
    en: 'Living Moments',
    zh: '动态人生',
    es: 'Momentos vivos',
    ja: 'リビングモーメント',
    ko: '리빙 모먼트',
  },
  desc: {
    en: 'New moments every day, whether you chat or not',
    zh: '不聊天，也每天更新朋友圈',
    es: 'Momentos nuevos cada día, chatees o no',
    ja: '話さない日も、毎日新しいモーメント',
    ko: '대화하지 않아도 매일 새 모먼트',
  },
  price: prices.props[67],
  periodUnit: 3,
}
const LIVING_LASTS = 30 * DAY

const offer = ({ name, desc, pictures, seconds, ...good }: Good, view: Viewpoint, image: string) => ({
  ...good,
  propName: view.read(name),
  propDesc: view.read(desc),
  imageUrl: image,
})

/** Returns the packs for moments as the prop shop lists them. */
export const momentPacks = (view: Viewpoint) =>
  PACKS.map(good => offer(good, view, propPicture(view.origin, good.pictures ? 'pictures' : 'films')))

export const livingMoments = (view: Viewpoint) => [offer(LIVING, view, propPicture(view.origin, 'living'))]

/** Buys a prop for moments; returns false for other props. Daily moments belong to a role, so they need `role`. */
export function buyForMoments({ moments }: Sandbox, person: Person, propId: number, role?: Role): boolean {
  const good = [...PACKS, LIVING].find(known => known.propId === propId)
  if (!good || (good === LIVING && !role)) return false
  debit(person, good.price, good.name)
  const packs = moments.packs(person)
  packs.pictures += good.pictures ?? 0
  packs.seconds += good.seconds ?? 0
  if (good === LIVING && role) {
    const posting = moments.posting(person, role)
    posting.dynamicUntil = Math.max(Date.now(), posting.dynamicUntil ?? 0) + LIVING_LASTS
  }
  return true
}

/** Returns the user's props for moments, as the list of props shows them. */
export function heldForMoments({ cast, moments }: Sandbox, person: Person, view: Viewpoint) {
  const { pictures, seconds, roles } = moments.packs(person)
  const left = {
    2: {
      en: `${pictures} left`,
      zh: `剩余 ${pictures} 次`,
      es: `Quedan ${pictures}`,
      ja: `残り${pictures}枚`,
      ko: `${pictures}장 남음`,
    },
    3: {
      en: `${seconds} s left`,
      zh: `剩余 ${seconds} 秒`,
      es: `Quedan ${seconds} s`,
      ja: `残り${seconds}秒`,
      ko: `${seconds}초 남음`,
    },
  }
  const held = ({ propId, propType, name, desc }: Good) => ({
    propId,
    propType,
    propName: view.read(name),
    propDesc: view.read(desc),
  })
  const commonPropGroups = PACKS.filter(pack => (pack.pictures ? pictures : seconds) > 0).map(pack => ({
    ...held(pack),
    remainingDesc: view.read(left[pack.plotType as 2 | 3]),
  }))
  const rolePropGroups = cast.roles.flatMap(role => {
    const until = roles[role.id]?.dynamicUntil ?? 0
    if (until < Date.now()) return []
    return {
      roleId: role.id,
      roleName: view.read(role.name),
      roleAvatar: cast.address(role.pictures.avatar, view),
      propList: [
        {
          ...held(LIVING),
          deadlineTimestamp: until,
          // The app appends its word for "expires" without a space.
          expireDate: view.read({
            en: `${day(until)} `,
            zh: day(until),
            es: `${day(until)} `,
            ja: day(until),
            ko: `${day(until)} `,
          }),
          remainingDesc: view.read({
            en: `Until ${day(until)}`,
            zh: `有效期至${day(until)}`,
            es: `Hasta el ${day(until)}`,
            ja: `${day(until)}まで`,
            ko: `${day(until)}까지`,
          }),
        },
      ],
    }
  })
  return { commonPropGroups, rolePropGroups }
}
