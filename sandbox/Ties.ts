import type { Person } from './Records'
import type { Role } from './world/types'

/** How a role should speak to somebody. What is absent was never chosen. */
export interface Wishes {
  /** 1: it also tells in brackets what it does. */
  replySetting?: number
  /** 1: these are read aloud. */
  bracketTts?: number
  dialogueTextLanguage?: string
  dialogueVoiceLanguage?: string
}

/** Who somebody is to a role. */
export interface IdentityCard {
  nickName: string
  cognition: string
  gender?: number
}

/** What somebody and a role have with each other. */
export interface Tie {
  /** The end of a time that was unlocked; absent for good. */
  until?: number
  /** It was put on the phone. */
  isBound?: boolean
  isLiked?: boolean
  card?: IdentityCard
  /** The role has heard of the card, but not used it yet. */
  isCardNew?: boolean
  wishes?: Wishes
  /** Words that its ears get wrong. */
  hotWords?: string[]
}

export function tieOf(person: Person, role: Role): Tie {
  person.ties ??= {}
  person.ties[role.id] ??= {}
  return person.ties[role.id]!
}

/** How often the two have talked. */
export const roundsWith = ({ rounds }: Person, { id }: Role): number =>
  rounds.filter(({ role }) => role === id).length

/** Guests may meet everybody who isn't locked. The welcome gift is one of them, and then the others have to be unlocked. */
export const isOwned = ({ unlocked, gift = 0 }: Person, role: Role): boolean =>
  unlocked.includes(role.id) || (gift ? gift === role.id : !role.locked)

/** A role whose trial the world has ended is there again once it was unlocked. */
export function isExpired(person: Person, role: Role): boolean {
  const until = person.ties?.[role.id]?.until
  if (until !== undefined) return until <= Date.now()
  return role.expired === true && !person.gift && !person.unlocked.includes(role.id)
}
