import { SECOND } from '../../src/core/time'
import type { Person, Records } from '../Records'
import { newcomer } from '../works/newcomer'
import { isReady } from '../works/works'
import type { Role } from '../world/types'
import { incomeOf } from './Income'

/** Ingots for each who unlocks a free role; of a paid one half of its price, at ten for a diamond. */
const FOR_A_FAN = 100
const FOR_A_DIAMOND = 5

/** The first comes after so long; each one takes longer than the one before. */
const FIRST_FAN = 20 * SECOND

function earn(author: Person, role: Role, at: number) {
  const { fans, movements } = incomeOf(author)
  fans[role.id] ??= { count: 0, ingots: 0 }
  const ofRole = fans[role.id]!
  const ingots = role.price ? FOR_A_DIAMOND * role.price : FOR_A_FAN
  ofRole.count++
  ofRole.ingots += ingots
  movements.push({
    at,
    ingots,
    remark: { en: `Somebody unlocked ${role.name.en}`, zh: `有人解锁了${role.name.zh}` },
  })
}

/** Somebody of the sandbox's people unlocked a role: whoever made it has a share. */
export function payAuthor(records: Records, role: Role) {
  const author = records.person(role.author)
  if (author) earn(author, role, Date.now())
}

/** Roles that strangers can find. */
const published = (person: Person) =>
  (person.works ?? []).flatMap(work => {
    const role = work.out && isReady(work.out) && newcomer(work, work.out, person)
    return role && !role.isUnlisted ? { role, since: work.out!.readyAt } : []
  })

/** The world beyond the sandbox finds a new role, one after the other. */
export function letFansCome(person: Person, pace: number) {
  const now = Date.now()
  for (const { role, since } of published(person)) {
    const count = () => incomeOf(person).fans[role.id]?.count ?? 0
    // The gaps grow by the same time, so the moments grow by its square.
    const next = () => since + (FIRST_FAN * pace * (count() + 1) * (count() + 2)) / 2
    while (pace > 0 && next() <= now) earn(person, role, next())
  }
}

/** So many come at once to everything that was made. */
export function sendFans(people: Person[], count: number) {
  for (const person of people)
    for (const { role } of published(person))
      for (let fan = 0; fan < count; fan++) earn(person, role, Date.now())
}
