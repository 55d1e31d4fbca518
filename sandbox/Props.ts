import { DAY } from '../src/core/time'
import { PropTypes } from '../src/services/props/PropTypes'
import type { Person, Records } from './Records'
import type { Role, Texts } from './world/types'

/** A prop that the user owns and hasn't used yet. */
export interface HeldProp {
  id: number
  /** A value of `PropTypes`. */
  type: number
  /** Milliseconds for which the unlocked role can be used; unlimited if absent. */
  lasts?: number
}

export interface Card {
  type: number
  name: Texts
  desc: Texts
  lasts?: number
}

/** Cards that unlock a role. */
export const CARDS = {
  exchange: {
    type: PropTypes.CHARACTER_REDEEM,
    name: {
      en: 'Exchange card',
      zh: '角色兑换卡',
      es: 'Tarjeta de canje',
      ja: '交換カード',
      ko: '교환 카드',
    },
    desc: {
      en: 'Yours for good',
      zh: '永久解锁一位角色',
      es: 'Tuyo para siempre',
      ja: 'ずっとあなたのもの',
      ko: '영원히 내 것',
    },
  },
  trial: {
    type: PropTypes.ROLE_EXPERIENCE_CARD,
    name: { en: 'Trial card', zh: '角色体验卡', es: 'Tarjeta de prueba', ja: '体験カード', ko: '체험 카드' },
    desc: {
      en: 'Three days together',
      zh: '相处三天',
      es: 'Tres días juntos',
      ja: '三日間いっしょに',
      ko: '사흘 동안 함께',
    },
    lasts: 3 * DAY,
  },
} satisfies Record<string, Card>
export type CardName = keyof typeof CARDS

/** Gives the user a card. `lasts` replaces the usual length of a trial. */
export function giveCard(records: Records, person: Person, name: CardName, lasts?: number): HeldProp {
  const { type, lasts: usual }: Card = CARDS[name]
  const prop = { id: records.nextId(), type, lasts: usual && (lasts ?? usual) }
  person.props = [...(person.props ?? []), prop]
  return prop
}

/** A used prop, as the history shows it. */
export interface PropUse {
  name: Texts
  /** Name of the role it was used for. */
  role?: Texts
  at: number
}

export function noteUse(person: Person, name: Texts, role?: Pick<Role, 'name'>) {
  person.propUses = [...(person.propUses ?? []), { name, role: role?.name, at: Date.now() }]
}

/** Removes a prop and returns it; undefined if the user doesn't own it. */
export function takeProp(person: Person, id: unknown): HeldProp | undefined {
  const prop = person.props?.find(held => String(held.id) === String(id))
  person.props = person.props?.filter(held => held !== prop)
  return prop
}
