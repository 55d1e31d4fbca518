import type { Person } from '../Records'
import { NEWCOMER_VOICES } from '../world/newcomers/newcomerVoices'
import { speaksOf } from '../world/understand'

/** A voice that somebody had made. */
export interface ClonedVoice {
  id: number
  title: string
  description: string
  /** The voice of the studio that speaks for it. */
  likeness: string
  readyAt: number
  isFailed: boolean
}

/** What the app calls it wherever a role is given a voice. */
export const voiceValue = ({ id }: ClonedVoice) => `clone-${id}`

const LOW = { en: 'man|male|deep|low|dad|father|grandfather|boy|he', zh: '男|低沉|爸|爷|叔|哥' }
const HIGH = { en: 'woman|female|mum|mother|girl|she|soft', zh: '女|妈|奶|姐|妹|温柔' }

/** The studio's voice that fits best to what was written, else to how high the sample sounds. */
export function nearestVoice(words: string, isLow: boolean): string {
  const isMan = speaksOf(words, LOW) || (isLow && !speaksOf(words, HIGH))
  const voices = NEWCOMER_VOICES.filter(({ gender }) => (gender === 1) === isMan)
  const named = voices.find(({ content, tag }) =>
    [content, tag].some(({ en }) => speaksOf(words, { en: en.toLowerCase() })),
  )
  return (named ?? voices.at(-1)!).id
}

/** Whose recordings sound when a role speaks with this voice: a cloned one has none of its own. */
export const likenessOf = ({ voices = [] }: Person, value: unknown) =>
  voices.find(voice => voiceValue(voice) === value)?.likeness ?? value
