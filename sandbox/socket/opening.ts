import type { Person } from '../Records'
import { touchTopic } from '../world/touches'
import type { Line, Role } from '../world/types'

/** Longer words of somebody aren't repeated to them. */
const SHORT = 60

/** What they said when they last talked: it is read, not heard. */
function remembered({ rounds }: Person, role: Role): Line | undefined {
  const isWorthIt = (said: string) => said !== '' && said.length <= SHORT && !touchTopic(said)
  const last = rounds.findLast(round => round.role === role.id && isWorthIt(round.said))
  if (!last) return
  const { said } = last
  const text = {
    en: [`(You said yesterday: “${said}”)`],
    zh: [`（昨天你说：“${said}”）`],
    es: [`(Ayer dijiste: «${said}»)`],
    ja: [`（昨日、「${said}」って言ってたね）`],
    ko: [`(어제 네가 말했지: “${said}”)`],
  }
  return { id: 'remembered', to: [], text }
}

/** Nobody has asked for it, so nothing follows from it. */
export const isOpening = ({ to }: Line) => to.includes('first') || to.includes('again')

/** What a role says before anybody else does: to whoever it has never seen, or not since yesterday. */
export function openingLine(role: Role, person: Person, isFirst: boolean): Line | undefined {
  const line = role.lines.find(({ to }) => to.includes(isFirst ? 'first' : 'again'))
  return line && { ...line, aside: isFirst ? undefined : remembered(person, role) }
}
