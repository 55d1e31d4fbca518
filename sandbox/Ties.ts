import type { Person } from './Records'
import type { Role } from './world/types'

/** How a role should speak with the user. Absent fields were never chosen. */
export interface Wishes {
  /** 1: replies also contain the role's gestures, in brackets. */
  replySetting?: number
  /** 1: gestures are read aloud. */
  bracketTts?: number
  dialogueTextLanguage?: string
  dialogueVoiceLanguage?: string
}

/** How the user introduces themselves to a role. */
export interface IdentityCard {
  nickName: string
  cognition: string
  gender?: number
}

/** What is stored for a user and a role. */
export interface Tie {
  /** End of the trial; absent if the role is unlocked for good. */
  until?: number
  /** True once the role was added to the phone. */
  isBound?: boolean
  isLiked?: boolean
  card?: IdentityCard
  /** True until the role has used the card in a reply. */
  isCardNew?: boolean
  wishes?: Wishes
  /** Words that the speech recognition should prefer. */
  hotWords?: string[]
}

export function tieOf(person: Person, role: Role): Tie {
  person.ties ??= {}
  person.ties[role.id] ??= {}
  return person.ties[role.id]!
}

/** Returns the number of rounds that the user has talked with the role. */
export const roundsWith = ({ rounds }: Person, { id }: Role): number =>
  rounds.filter(({ role }) => role === id).length

/**
 * True for unlocked roles and the welcome gift. Without a gift, as for guests, every role that isn't locked is owned.
 */
export const isOwned = ({ unlocked, gift = 0 }: Person, role: Role): boolean =>
  unlocked.includes(role.id) || (gift ? gift === role.id : !role.locked)

/** True if the role's trial is over. Roles whose trial has ended in the world itself can be unlocked. */
export function isExpired(person: Person, role: Role): boolean {
  const until = person.ties?.[role.id]?.until
  if (until !== undefined) return until <= Date.now()
  return role.expired === true && !person.gift && !person.unlocked.includes(role.id)
}
