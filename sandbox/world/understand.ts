import { simplified } from './characters'
import type { Intent, Role, Scene } from './types'
import { INTENT_WORDS, WEAR_WORDS, type Words } from './words'

/** Feelings come before everything else; small words count only when nothing bigger was said. */
const WEIGHTS: Partial<Record<Intent, number>> = {
  danger: 20,
  photo: 8,
  silence: 8,
  insult: 6,
  real: 5.5,
  sad: 5,
  happy: 4.6,
  courage: 4.5,
  angry: 4.4,
  tired: 4,
  who: 4,
  age: 1,
  praise: 3.5,
  how: 3.5,
  bye: 3.5,
  thanks: 3,
  sorry: 3,
  story: 2.5,
  joke: 2.6,
  game: 2.5,
  bored: 2.4,
  hobby: 2.3,
  pastime: 2.2,
  hello: 2,
  question: 1,
  yes: 0.8,
  no: 0.8,
}
/** Somebody who asks for another outfit is told yes, whatever the outfit is called. */
const WISH_WEIGHT = 9
/** What comes nearest, once a role has said everything that it has to say to something. */
const NEAREST: Partial<Record<Intent, Intent>> = { danger: 'sad', insult: 'no', age: 'who', hobby: 'pastime' }
const INTEREST_WEIGHT = 4.2
/** What a role names first among its interests, it likes best. */
const LIKES_LESS = 0.01
/** Without a better idea a role says something that always fits, or comes back to what it likes itself. */
const SMALL_TALK = { any: 0.1, interest: 0.03, bored: 0.02, how: 0.01 }

const QUESTION =
  /[?？]|\b(what|why|who|where|when|how|which|do you|can you|could you|would you|will you|are you|have you|is it|por que|quien|donde|cuando|cual)\b|(?<!没)什么|为什么|怎么|哪|谁|几|吗|呢|能不能|なぜ|どう|どこ|誰|いつ|왜|뭐|어디|누구|언제|어떻게/

/** "I am not sad": what is denied does not count. Some languages deny before the word, others behind it. */
const DENIED_BEFORE =
  /\b(not|never|no longer|don’t|isn’t|aren’t|wasn’t|no|nunca) (\w+ )?$|[不没别](很|太|是)?$/
const DENIED_BEHIND = /^(い|く|し|じゃ|では|は)*(ない|ありません)|^(하|지|는)* ?않/

/** "día" and "dia" are one word, 謝 and 谢 one character. */
const plain = (text: string): string =>
  simplified(text)
    .toLowerCase()
    .replaceAll("'", '’')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .normalize('NFC')

/** The languages that a text may be written in, told by its script. */
function writtenIn(text: string): (keyof Words)[] {
  if (/[\p{Script=Hiragana}\p{Script=Katakana}]/u.test(text)) return ['ja']
  if (/\p{Script=Hangul}/u.test(text)) return ['ko']
  return /\p{Script=Han}/u.test(text) ? ['zh'] : ['en', 'es']
}

const patterns = new Map<string, RegExp>()

/** Finds any of the words; they are looked for in every message, so the pattern is kept. */
function pattern(words: string): RegExp {
  const known = patterns.get(words)
  if (known) return known
  const forms = plain(words)
  const made = /^[a-z]/.test(forms)
    ? new RegExp(`\\b(${forms.replaceAll('*', '\\w*')})(?!\\w)`, 'g')
    : new RegExp(forms, 'g')
  patterns.set(words, made)
  return made
}

const isSaid = (text: string, words: Words): boolean =>
  writtenIn(text).some(language =>
    [...text.matchAll(pattern(words[language] ?? '(?!)'))].some(
      ({ 0: word, index }) =>
        !DENIED_BEFORE.test(text.slice(0, index)) && !DENIED_BEHIND.test(text.slice(index + word.length)),
    ),
  )

/** The scene in which the role wears what it is asked to put on. */
export function wishedScene(said: string, { outfits, scenes }: Role): Scene | undefined {
  const text = plain(said)
  if (!isSaid(text, WEAR_WORDS)) return
  const wish = outfits.find(({ name }) => Object.values(name).some(word => text.includes(plain(word))))
  return wish && scenes.find(({ outfit }) => outfit === wish.id)
}

/** What a message is about: intents and the role's interests, each with its weight. */
export function understand(said: string, hasPhoto: boolean, role: Role): Map<string, number> {
  const topics = new Map<string, number>([
    ...role.interests.map(({ topic }): [string, number] => [topic, SMALL_TALK.interest]),
    ['how', SMALL_TALK.how],
    ['bored', SMALL_TALK.bored],
    ['any', SMALL_TALK.any],
  ])
  if (hasPhoto) topics.set('photo', WEIGHTS.photo!)
  if (!/[\p{L}\p{N}]/u.test(said)) {
    if (!hasPhoto) topics.set('silence', WEIGHTS.silence!)
    return topics
  }
  const text = plain(said)
    .replace(/\bi ?’?m\b/g, 'i am')
    .replace(/\byou ?’re\b/g, 'you are')
    // "要不要?" asks, and denies nothing.
    .replace(/(\p{Script=Han})不\1/gu, '$1?')
  for (const [name, words] of Object.entries(INTENT_WORDS)) {
    const intent = name as Intent
    if (!isSaid(text, words)) continue
    topics.set(intent, WEIGHTS[intent]!)
    const nearest = NEAREST[intent]
    if (nearest) topics.set(nearest, WEIGHTS[nearest]!)
  }
  for (const [index, { topic, words }] of role.interests.entries())
    if (isSaid(text, words)) topics.set(topic, INTEREST_WEIGHT - index * LIKES_LESS)
  if (wishedScene(said, role)) topics.set('yes', WISH_WEIGHT)
  if (QUESTION.test(text)) topics.set('question', WEIGHTS.question!)
  return topics
}
