import { touchTopic } from './touches'
import type { Line, Role } from './types'
import { speaksOf, understand, wishedScene } from './understand'
import { PICTURE_WORDS } from './words'

interface Message {
  text: string
  hasPhoto?: boolean
  /** True if the role has a photo of itself that it can offer. */
  canGivePhoto?: boolean
}

/** Number of rounds within which a role doesn't repeat a line. */
export const REMEMBERED = 10

/** Moods by topic. A mood lasts while the user only gives short answers. */
const LASTING: Record<string, string> = {
  danger: 'danger',
  sad: 'sad',
  insult: 'sad',
  angry: 'angry',
  tired: 'tired',
  courage: 'courage',
  happy: 'happy',
}

/** Returns the mood of the conversation. It ends after two lines about it, unless the user returns to it. */
function moodOf(role: Role, recent: string[]): string | undefined {
  const [last, before] = recent
    .slice(-2)
    .reverse()
    .map(id => role.lines.find(line => line.id === id)?.to ?? [])
  const mood = LASTING[last?.find(topic => topic in LASTING) ?? '']
  return mood && before?.includes(mood) ? undefined : mood
}

/** Returns the answer to a touch that was used least recently. */
function touchedLine(role: Role, said: string, recent: string[]): Line | undefined {
  const topic = touchTopic(said)
  const lines = role.lines.filter(({ to }) => topic !== undefined && to.includes(topic))
  return lines.toSorted((one, other) => recent.lastIndexOf(one.id) - recent.lastIndexOf(other.id))[0]
}

/**
 * Chooses the role's reply: the unused line that fits the message best. It may come with a scene, if the user has asked
 * for an outfit, or with a photo.
 * @param recent ids of the role's last lines, newest last
 * @param random replaces `Math.random` in tests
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
  // After using all its lines, a role repeats the oldest one.
  const lines = unused.length ? unused : role.lines.filter(({ id }) => id === used[0])
  const score = (line: Line) => line.to.reduce((sum, topic) => sum + (topics.get(topic) ?? 0), 0)
  const best = Math.max(...lines.map(score))
  const candidates = lines.filter(line => score(line) === best)
  // The first line of a table is written for a first meeting; others may mention earlier ones.
  const line = candidates[recent.length ? Math.floor(random() * candidates.length) : 0]!
  const wish = wishedScene(message.text, role)
  return { ...line, ...(wish && { scene: wish.id }), ...(givesPhoto && { hasPhoto: true }) }
}
