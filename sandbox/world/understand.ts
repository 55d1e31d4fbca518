import type { Intent, Role, Spoken } from './types'

/** Words that give an intent away. English words stand alone, or begin a longer one when they end in "*". */
const WORDS: Partial<Record<Intent, Record<Spoken, string>>> = {
  hello: {
    en: 'hi|hello|hey|good morning|good evening|good afternoon|morning|i am back|i’m back|i am home',
    zh: '你好|您好|嗨|哈喽|早上好|早安|晚上好|下午好|在吗|我回来了|我来了',
  },
  bye: {
    en: 'bye|goodbye|good night|see you|talk later|gotta go|have to go|going to bed|going to sleep',
    zh: '再见|拜拜|晚安|回头聊|先走了|去睡|睡觉了|明天见|下次聊',
  },
  who: {
    en: 'who are you|your name|about yourself|about you|how old are you|where are you from|what are you',
    zh: '你是谁|叫什么|介绍一下|你多大|你几岁|哪里人|你的名字|你是什么',
  },
  how: {
    en: 'how are you|how is it going|how’s it going|what are you doing|what are you up to|how was your|how do you feel|your day',
    zh: '你好吗|最近怎么样|过得怎么样|在干什么|在干嘛|在做什么|忙什么|今天怎么样|心情怎么样',
  },
  thanks: {
    en: 'thank*|thx|i appreciate|grateful|that helped',
    zh: '谢谢|多谢|感谢|谢啦|帮了大忙',
  },
  praise: {
    en: 'love you|like you|miss you|missed you|beautiful|pretty|cute|lovely|sweet|kind of you|you are great|you are wonderful|smart|amazing|my friend|hug*',
    zh: '喜欢你|爱你|想你|好美|漂亮|可爱|温柔|真棒|厉害|聪明|好看|抱抱|最好的朋友',
  },
  happy: {
    en: 'happy|glad|great news|good news|i won|i passed|got the job|excited|wonderful day|yay|birthday',
    zh: '开心|高兴|好消息|通过了|考上了|升职|激动|太棒了|生日',
  },
  sad: {
    en: 'sad|lonely|alone|cry*|hurt*|heartbroken|broke up|depress*|down today|unhappy|lost my|died|afraid|scared|worried|anxious|nobody',
    zh: '难过|伤心|孤独|孤单|哭|失恋|分手|抑郁|不开心|去世|害怕|担心|焦虑|没人|委屈|想家',
  },
  angry: {
    en: 'angry|annoy*|hate|mad at|furious|unfair|so rude|pissed|stupid|shut up',
    zh: '生气|气死|讨厌|烦死|愤怒|不公平|太过分|闭嘴|笨蛋|吵架',
  },
  tired: {
    en: 'tired|exhaust*|sleepy|can’t sleep|stress*|overwork*|ill|sick|headache|busy day|long day|burnt out|overtime|exam*|deadline*',
    zh: '累|困|疲惫|失眠|睡不着|压力|加班|生病|头疼|头痛|感冒|考试|忙死|熬夜',
  },
  bored: {
    en: 'bored|boring|tell me|a story|a joke|something fun|sing*|surprise me|let us play|let’s play|a game|what now|anything new',
    zh: '无聊|讲个|故事|笑话|唱歌|好玩|解闷|随便聊|有什么新|玩个|聊点',
  },
  sorry: {
    en: 'sorry|apolog*|forgive me|my fault',
    zh: '对不起|抱歉|不好意思|原谅|我错了',
  },
  yes: {
    en: 'haha*|lol|yes|yeah|yep|sure|ok|okay|of course|gladly|exactly|right|i do|let’s do it',
    zh: '哈哈|嘻嘻|好的|好呀|好啊|可以|当然|没问题|对呀|是的|嗯|行',
  },
  no: {
    en: 'no|nope|never|not really|don’t want|no way|i don’t',
    zh: '不要|不是|不行|不想|没有|才不|不用',
  },
}

const QUESTION: Record<Spoken, RegExp> = {
  en: /\?|\b(what|why|who|where|when|how|which|do you|can you|could you|would you|will you|are you|have you|is it)\b/,
  zh: /[?？]|什么|为什么|怎么|哪|谁|几|吗|呢|能不能|可不可以|是不是/,
}

/** Feelings come before everything else; small words count only when nothing bigger was said. */
const WEIGHTS: Partial<Record<Intent, number>> = {
  photo: 8,
  silence: 8,
  sad: 5,
  angry: 4.5,
  tired: 4,
  happy: 4,
  who: 4,
  praise: 3.5,
  how: 3.5,
  bye: 3.5,
  thanks: 3,
  sorry: 3,
  bored: 2.5,
  hello: 2,
  question: 1,
  yes: 0.8,
  no: 0.8,
}
const INTEREST_WEIGHT = 4.2
/** "I am not sad": what is denied does not count. */
const DENIAL: Record<Spoken, RegExp> = {
  en: /\b(not|never|no longer|don’t|isn’t|aren’t|wasn’t) (\w+ )?$/,
  zh: /[不没别]很?$/,
}

function pattern(word: string, language: Spoken): RegExp {
  const escaped = word.replace(/[.+?^${}()|[\]\\]/g, '\\$&')
  if (language === 'zh') return new RegExp(escaped, 'g')
  const isOpen = word.endsWith('*')
  return new RegExp(`\\b${escaped.replace(/\*$/, '')}${isOpen ? '' : '(?![\\w])'}`, 'g')
}

const patterns = new Map<string, RegExp[]>()

function isSaid(text: string, words: string[], language: Spoken): boolean {
  const name = language + words.join('|')
  const found = patterns.get(name) ?? words.map(word => pattern(word, language))
  patterns.set(name, found)
  return found.some(word =>
    [...text.matchAll(word)].some(({ index }) => !DENIAL[language].test(text.slice(0, index))),
  )
}

/** What somebody wrote in, told by its letters. */
const writtenIn = (text: string): Spoken => (/\p{Script=Han}/u.test(text) ? 'zh' : 'en')

/** What a message is about: intents and the role's interests, each with its weight. */
export function understand(said: string, hasPhoto: boolean, role: Role): Map<string, number> {
  // Without a better idea it says something that always fits, or comes back to what it likes itself.
  const topics = new Map<string, number>([
    ...role.interests.map(({ topic }): [string, number] => [topic, 0.03]),
    ['how', 0.01],
    ['bored', 0.02],
    ['any', 0.1],
  ])
  if (hasPhoto) topics.set('photo', WEIGHTS.photo!)
  const text = said
    .toLowerCase()
    .replaceAll("'", '’')
    .replace(/\bim\b/g, 'i am')
  if (!/[\p{L}\p{N}]/u.test(text)) {
    if (!hasPhoto) topics.set('silence', WEIGHTS.silence!)
    return topics
  }
  const language = writtenIn(text)
  for (const [intent, words] of Object.entries(WORDS))
    if (isSaid(text, words[language].split('|'), language)) topics.set(intent, WEIGHTS[intent as Intent]!)
  // A longer word may follow: "paint" hears "painting". Two or three letters must stand alone.
  for (const { topic, words } of role.interests)
    if (
      isSaid(
        text,
        words[language].map(word => (word.length > 3 ? `${word}*` : word)),
        language,
      )
    )
      topics.set(topic, INTEREST_WEIGHT)
  if (QUESTION[language].test(text)) topics.set('question', WEIGHTS.question!)
  return topics
}
