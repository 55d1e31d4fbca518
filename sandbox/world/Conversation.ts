import { touchTopic } from './touches'
import type { Line, Role } from './types'
import { speaksOf, understand, wishedScene } from './understand'
import { PICTURE_WORDS } from './words'

interface Message {
  text: string
  hasPhoto?: boolean
  /** The role has a picture of itself to give, should somebody ask. */
  canGivePhoto?: boolean
}

/** A role says nothing twice within so many rounds. */
export const REMEMBERED = 10

/** What a role speaks of as long as people only nod, and what it goes over to. */
const LASTING: Record<string, string> = {
  danger: 'danger',
  sad: 'sad',
  insult: 'sad',
  angry: 'angry',
  tired: 'tired',
  courage: 'courage',
  happy: 'happy',
}

/** The mood that the talk is in. Two lines about it are enough, unless people come back to it. */
function moodOf(role: Role, recent: string[]): string | undefined {
  const [last, before] = recent
    .slice(-2)
    .reverse()
    .map(id => role.lines.find(line => line.id === id)?.to ?? [])
  const mood = LASTING[last?.find(topic => topic in LASTING) ?? '']
  return mood && before?.includes(mood) ? undefined : mood
}

/** What the role answers to a hand: of its few words for each touch those that are longest ago. */
function touchedLine(role: Role, said: string, recent: string[]): Line | undefined {
  const topic = touchTopic(said)
  const lines = role.lines.filter(({ to }) => topic !== undefined && to.includes(topic))
  return lines.toSorted((one, other) => recent.lastIndexOf(one.id) - recent.lastIndexOf(other.id))[0]
}

/**
 * Picks what a role says: the line that answers most of what was said, in its own words, and none of those that it
 * has just used. Asked to wear something, it goes where it wears that; asked for a picture, it gives one.
 * @param recent ids of its last lines, newest last
 * @param random as `Math.random`
 */
export function nextLine(role: Role, message: Message, recent: string[], random = Math.random): Line {
  const touched = touchedLine(role, message.text, recent)
  if (touched) return touched
  const last = role.lines.find(({ id }) => id === recent.at(-1))
  const asksForPicture = speaksOf(message.text, PICTURE_WORDS)
  const givesPhoto = asksForPicture && message.canGivePhoto === true
  const topics = understand(message.text, message.hasPhoto === true, role, {
    mood: moodOf(role, recent),
    isAsked: last?.text.en.at(-1)?.endsWith('?') === true,
    ...(asksForPicture && { picture: givesPhoto ? 'given' : 'none' }),
  })
  const used = recent.slice(-REMEMBERED)
  const unused = role.lines.filter(({ id }) => !used.includes(id))
  // A role with few lines repeats the one that is longest ago.
  const lines = unused.length ? unused : role.lines.filter(({ id }) => id === used[0])
  const score = (line: Line) => line.to.reduce((sum, topic) => sum + (topics.get(topic) ?? 0), 0)
  const best = Math.max(...lines.map(score))
  const candidates = lines.filter(line => score(line) === best)
  // Whoever comes for the first time isn't told how good it is to meet again.
  const line = candidates[recent.length ? Math.floor(random() * candidates.length) : 0]!
  const wish = wishedScene(message.text, role)
  return { ...line, ...(wish && { scene: wish.id }), ...(givesPhoto && { hasPhoto: true }) }
}
