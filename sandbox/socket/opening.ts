import type { Person } from '../Records'
import { touchTopic } from '../world/touches'
import type { Line, Role } from '../world/types'

/** Maximum length of a message that the role quotes. */
const SHORT = 60

/** Returns a line that quotes the user's last message. It has no audio. */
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

/** True for the lines that start a conversation. They trigger neither photos nor scene changes. */
export const isOpening = ({ to }: Line) => to.includes('first') || to.includes('again')

/** Returns the line with which the role greets the user: at the first meeting, or on a new day. */
export function openingLine(role: Role, person: Person, isFirst: boolean): Line | undefined {
  const line = role.lines.find(({ to }) => to.includes(isFirst ? 'first' : 'again'))
  return line && { ...line, aside: isFirst ? undefined : remembered(person, role) }
}
