import { SECOND } from '../../src/core/time'
import type { Person, Records } from '../Records'
import { newcomer } from '../works/newcomer'
import { isReady } from '../works/works'
import type { Role } from '../world/types'
import { incomeOf } from './Income'

/** Ingots for each unlock: a fixed number for free roles, half the price for others (a diamond is worth ten ingots). */
const FOR_A_FAN = 100
const FOR_A_DIAMOND = 5

/** Time until the first unlock; each gap is longer than the one before by this time. */
const FIRST_FAN = 20 * SECOND

function earn(author: Person, role: Role, at: number) {
  const { fans, movements } = incomeOf(author)
  fans[role.id] ??= { count: 0, ingots: 0 }
  const ofRole = fans[role.id]!
  // Users give their roles one name for all languages.
  const name = role.name.en
  const ingots = role.price ? FOR_A_DIAMOND * role.price : FOR_A_FAN
  ofRole.count++
  ofRole.ingots += ingots
  movements.push({
    at,
    ingots,
    remark: {
      en: `Somebody unlocked ${name}`,
      zh: `有人解锁了${name}`,
      es: `Alguien ha desbloqueado a ${name}`,
      ja: `${name}が解放されました`,
      ko: `${name} 잠금이 해제됐어요`,
    },
  })
}

/** Credits the author's share when a user unlocks the role. */
export function payAuthor(records: Records, role: Role) {
  const author = records.person(role.author)
  if (author) earn(author, role, Date.now())
}

/** Returns the user's roles that others can find. */
const published = (person: Person) =>
  (person.works ?? []).flatMap(work => {
    const role = work.out && isReady(work.out) && newcomer(work, work.out, person)
    return role && !role.isUnlisted ? { role, since: work.out!.readyAt } : []
  })

/** Adds the due unlocks by invented users. */
export function letFansCome(person: Person, pace: number) {
  const now = Date.now()
  for (const { role, since } of published(person)) {
    const count = () => incomeOf(person).fans[role.id]?.count ?? 0
    // The gaps grow linearly, so the times grow quadratically.
    const next = () => since + (FIRST_FAN * pace * (count() + 1) * (count() + 2)) / 2
    while (pace > 0 && next() <= now) earn(person, role, next())
  }
}

/** Adds `count` unlocks to each published role. */
export function sendFans(people: Person[], count: number) {
  for (const person of people)
    for (const { role } of published(person))
      for (let fan = 0; fan < count; fan++) earn(person, role, Date.now())
}
