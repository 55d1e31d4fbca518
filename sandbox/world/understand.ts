import { simplified } from './characters'
import type { Intent, Role, Scene } from './types'
import {
  FAVOUR_WEIGHT,
  INTEREST_WEIGHT,
  LASTING_WEIGHT,
  LIKES_LESS,
  NAMED_WEIGHT,
  NEAREST,
  OWN_INTEREST,
  SMALL_TALK,
  WEIGHTS,
  WISH_WEIGHT,
} from './weights'
import { INTENT_WORDS, WEAR_WORDS, type Words } from './words'

const smallTalk = ({ interests }: Role): [string, number][] => [
  ...Object.entries(SMALL_TALK),
  ...interests.map(({ topic }): [string, number] => [topic, OWN_INTEREST]),
]
/**
 * Maximum length of a short message. "No" is an answer, "no bus came, so I walked" isn't. In letters; a Chinese
 * character counts as three.
 */
const BRIEF = 18
/** Maximum length of a greeting, in which interests are ignored: "Hey little robot" isn't about robots. */
const GREETING = 27
/** Maximum length of a message that only calls the role by its name. */
const CALLED = 6
/** Weight of an interest in a question to the role itself; lower than usual, so that the line answers the question. */
const BESIDES = 1.22

/** Questions are recognised by their mark or their beginning: "that is what I said" is none. */
const QUESTION = new RegExp(
  [
    '[?？]',
    '(^|, ?)(\\w+ )?(what|why|who|where|how|which|when (is|are|do|did|will|was))\\b',
    '^((so|and|but|ok|wait|then|hey|oh|ooh) )*(is|are|do|does|did|can|could|would|should|any|got any) \\w+',
    '^((so|and|but|ok|wait|then|hey|oh|ooh) )*(am|was|were|have|has|will) (i|you|he|she|it|we|they|this|that|there)\\b',
    '\\b(do|are|can|could|would|will|have|did) you\\b',
    '\\b(por que|quien|donde|cuando|cual|que)\\b.*[?]',
    '(?<!没)什么(?!都|也)|为什么|(?<!不)怎么|哪|谁|(?<!十|好)几(?!个月|天)|吗|^那?[你他她它].{0,4}呢|后来呢',
    '多[少大高久远重快]|啥|还是不|^[^我]{1,8}还是(?![很有没得要会想])',
    'なぜ|どう|どこ|誰|いつ|왜|뭐|어디|누구|언제|어떻게',
  ].join('|'),
)

/** Reported questions, such as "She asked me why", aren't questions to the role. */
const REPORTED =
  /\b(asked|wonder\w*|(don’t|to) know|no idea|not sure) (me |us |him |her )?(if|what|why|who|where|how|which|when)\b(?!.*[?])|问(我|他|她)|不知道|^因为|[他她师妈爸板]说/

/** Questions that can't be answered with yes or no. */
const OPEN =
  /^([\w’]+ ){0,2}(what(?! do you think)|why|who|where|how|which|when)\b|什么|怎么(?!样)|哪|谁|几|多[少大高久远重快]|啥|呢|^那?有|\bor\b/

/** Intents that only questions can have. */
const ASKED: Intent[] = ['silly', 'opinion', 'favourite', 'like', 'ever', 'able', 'have', 'you']
/** Intents that questions with "what" or "why" can't have. */
const YES_OR_NO: Intent[] = ['silly', 'opinion', 'like', 'ever', 'able', 'have']

/** Negations before or after a word, depending on the language: in "I am not sad", "sad" doesn't count. */
const DENIED_BEFORE =
  /(\b(not|never|no longer|no|nunca)|(?<!ca|could)n’t) (\w+ )?$|([不没]|(?<!特)别)(很|太|是)?$/
const DENIED_BEHIND = /^(い|く|し|じゃ|では|は)*(ない|ありません)|^(하|지|는)* ?않/

/**
 * In questions, these intents only count if the user speaks about themselves: "Can you cheer me up?", but not "Are you
 * sad?".
 */
const TOLD: Intent[] = [
  ...(['sad', 'happy', 'angry', 'tired', 'courage', 'bored', 'sorry', 'praise', 'thanks'] as const),
  ...(['pastime', 'sleep', 'name', 'trouble', 'nice', 'yes', 'no'] as const),
]
const OF_ONESELF = /\b(i|me|my|mine|we|us|our|yo|mi)\b|我|咱|私|僕|俺|나|내|저/

/** Informal spellings, and what they are replaced with. */
const SHORT_FORMS: [RegExp, string][] = [
  [/([a-z])\1{2,}/g, '$1'],
  [/\bu\b/g, 'you'],
  [/\br\b/g, 'are'],
  [/^ur\b/, 'you are'],
  [/\bur\b/g, 'your'],
  [/\bi ?’?m\b/g, 'i am'],
  [/\byou ?’?re\b/g, 'you are'],
  [/\b(do|did|is|was|ca|wo|does|would|could|should)nt\b/g, '$1n’t'],
  [/\bwanna\b/g, 'want to'],
  [/\bgonna\b/g, 'going to'],
  [/\b(what|that|it|how|who)s\b/g, '$1’s'],
  [/\b(you are|your) ((so|such|really|very|kinda|quite|just|a|an|the|my|too|actually) )+/g, 'you are '],
]

/** Normalises text for comparisons: lower case, no accents, simplified characters. */
const plain = (text: string): string =>
  simplified(text)
    // In "要不要" the negation forms a question.
    .replace(/((?!还)\p{Script=Han})[不没]\1/gu, '$1吗')
    .toLowerCase()
    .replaceAll("'", '’')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .normalize('NFC')

/** Forms of address by the role's species: "little robot", "小狐狸". */
const ADDRESS =
  /^((hey|hi|hello|little|mr|my|dear) )*(fox|robot|owl|cat|dragon)\b(?! \w+ )|^([小大]?(狐狸|机器人|猫头鹰|猫咪?|龙)(姐姐|哥哥|先生)?)+(?=[ ，,!！]|$)/

/** Returns the languages that a text may be in, by its script. */
function writtenIn(text: string): (keyof Words)[] {
  if (/[\p{Script=Hiragana}\p{Script=Katakana}]/u.test(text)) return ['ja', 'signs']
  if (/\p{Script=Hangul}/u.test(text)) return ['ko', 'signs']
  return /\p{Script=Han}/u.test(text) ? ['zh', 'signs'] : ['en', 'es', 'signs']
}

const patterns = new Map<string, RegExp>()

/** Returns a pattern that matches any of the words; cached, because every message needs it. */
function pattern(words: string): RegExp {
  const known = patterns.get(words)
  if (known) return known
  const forms = plain(words)
  const made = /^[(^]*[a-z]/.test(forms)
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

/** True if the text contains any of the words without a negation. */
export const speaksOf = (text: string, words: Words): boolean => isSaid(plain(text), words)

/** Returns the scene with the outfit that the user asks for. */
export function wishedScene(said: string, { outfits, scenes }: Role): Scene | undefined {
  const text = plain(said)
  if (!isSaid(text, WEAR_WORDS)) return
  const wish = outfits.find(({ name }) => Object.values(name).some(word => text.includes(plain(word))))
  return wish && scenes.find(({ outfit }) => outfit === wish.id)
}

/** Context of a message: the conversation's mood, and whether the role has just asked a question. */
interface Talk {
  mood?: string
  isAsked?: boolean
  /** Set if the user asks for a photo of the role: whether it can offer one. */
  picture?: 'given' | 'none'
}

/** Actions are written in brackets or between asterisks. */
const DONE = /[(（]([^)）]*\p{L}[^)）]*)[)）]?|\*([^*]*\p{L}[^*]*)\*/gu
const SENTENCE = /[^.!?。！？…\n]+[.!?。！？…]*/g
/** From this length on, a message only mentions its interests in passing. Counted like `BRIEF`. */
const LONG = 120

type Topics = Map<string, number>
const lengthOf = (text: string) => text.replace(/\p{Script=Han}/gu, 'han').length
const weightOf = (topics: Topics) => Math.max(0, ...topics.values())

/** Returns the topics of a sentence with their weights. */
function topicsOf(text: string, { interests }: Role, isTelling: boolean): Topics {
  const topics: Topics = new Map()
  const add = (intent: Intent) => topics.set(intent, WEIGHTS[intent]!)
  const length = lengthOf(text)
  const isBrief = length <= BRIEF
  const isQuestion = QUESTION.test(text) && !REPORTED.test(text)
  const isOpen = OPEN.test(text)
  const isToRole = isSaid(text, INTENT_WORDS.you!)
  const isOfOneself = OF_ONESELF.test(text)
  if (isQuestion) {
    add('question')
    add(isToRole ? (isOpen ? 'you' : 'habit') : isOpen ? 'question' : 'guess')
  }

  for (const [name, words] of Object.entries(INTENT_WORDS)) {
    const intent = name as Intent
    if (WEIGHTS[intent]! < 0.96 && !isBrief) continue
    if (!isQuestion && ASKED.includes(intent)) continue
    if (isQuestion && !isOfOneself && TOLD.includes(intent)) continue
    if (isOpen && YES_OR_NO.includes(intent)) continue
    // In a long text, praise is usually about another person.
    if (intent === 'praise' && !isToRole && !isBrief) continue
    if (isSaid(text, words)) add(intent)
  }

  const isGreeting = topics.has('hello') && !isQuestion && length <= GREETING
  for (const [index, { topic, words }] of interests.entries())
    if (!isGreeting && isSaid(text, words))
      topics.set(
        isQuestion ? `${topic}?` : topic,
        (isTelling ? NAMED_WEIGHT : isQuestion && isToRole ? BESIDES : INTEREST_WEIGHT) - index * LIKES_LESS,
      )
  return topics
}

/**
 * Returns the topics of a message, intents and interests, with their weights. A long one is reduced to its weightiest
 * sentence.
 */
export function understand(
  said: string,
  hasPhoto: boolean,
  role: Role,
  { mood, isAsked, picture }: Talk = {},
): Topics {
  const written = SHORT_FORMS.reduce((known, [form, full]) => known.replace(form, full), plain(said).trim())
  // Names may contain words with a meaning of their own.
  const text = Object.values(role.name)
    .reduce((rest, name) => rest.replace(pattern(name), ''), written)
    .replace(ADDRESS, '')
    .trim()
  const length = lengthOf(text)
  const sentences = text.replace(DONE, '').match(SENTENCE) ?? []
  const topics = sentences
    .map(sentence => topicsOf(sentence.trim(), role, length > LONG))
    .reduce((most, next) => (weightOf(next) >= weightOf(most) ? next : most), new Map())
  // Actions only count if the words around them say little.
  if (weightOf(topics) < WEIGHTS.hello!)
    for (const [, inBrackets, betweenStars] of text.matchAll(DONE)) {
      const done = topicsOf(inBrackets ?? betweenStars!, role, true)
      if (weightOf(done) < WEIGHTS.hello!) done.set('done', WEIGHTS.done!)
      for (const [topic, weight] of done) topics.set(topic, weight)
    }
  if (hasPhoto) topics.set('photo', WEIGHTS.photo!)
  else if (!/[\p{L}\p{N}]/u.test(written)) topics.set('silence', WEIGHTS.silence!)
  if (isAsked && !topics.has('question')) topics.set('answer', WEIGHTS.answer!)

  for (const [intent, nearest] of Object.entries(NEAREST))
    if (topics.has(intent) && !topics.has(nearest)) topics.set(nearest, topics.get(intent)! - LIKES_LESS)
  if (written !== text && length <= CALLED) topics.set('hello', topics.get('hello') ?? LASTING_WEIGHT)
  if (mood && (length <= BRIEF || mood === 'danger') && !topics.has(mood)) topics.set(mood, LASTING_WEIGHT)
  if (picture === 'given' || wishedScene(said, role)) {
    topics.set('favour', FAVOUR_WEIGHT)
    topics.set('yes', WISH_WEIGHT)
  } else if (picture === 'none') {
    // Without a photo, the role explains where selfies can be ordered.
    topics.delete('favour')
    topics.set('app', FAVOUR_WEIGHT)
  }
  return new Map([...smallTalk(role), ...topics])
}
