import type { Person } from '../Records'
import { NEWCOMER_VOICES } from '../world/newcomers/newcomerVoices'
import { speaksOf } from '../world/understand'

/** A voice that a user has cloned from a recording. */
export interface ClonedVoice {
  id: number
  title: string
  description: string
  /** Id of the recorded voice that is used in its place. */
  likeness: string
  readyAt: number
  isFailed: boolean
}

/** Returns the value that stands for a cloned voice in the role's form. */
export const voiceValue = ({ id }: ClonedVoice) => `clone-${id}`

const LOW = { en: 'man|male|deep|low|dad|father|grandfather|boy|he', zh: '男|低沉|爸|爷|叔|哥' }
const HIGH = { en: 'woman|female|mum|mother|girl|she|soft', zh: '女|妈|奶|姐|妹|温柔' }

/** Chooses a recorded voice by the user's description, else by the pitch of the sample. */
export function nearestVoice(words: string, isLow: boolean): string {
  const isMan = speaksOf(words, LOW) || (isLow && !speaksOf(words, HIGH))
  const voices = NEWCOMER_VOICES.filter(({ gender }) => (gender === 1) === isMan)
  const named = voices.find(({ content, tag }) =>
    [content, tag].some(({ en }) => speaksOf(words, { en: en.toLowerCase() })),
  )
  return (named ?? voices.at(-1)!).id
}

/** Returns the recorded voice for a form value: cloned voices have no recordings of their own. */
export const likenessOf = ({ voices = [] }: Person, value: unknown) =>
  voices.find(voice => voiceValue(voice) === value)?.likeness ?? value

/** False for a cloned voice that its owner has deleted. */
export const hasVoice = ({ voices = [] }: Person, value: unknown) =>
  [...NEWCOMER_VOICES.map(({ id }) => id), ...voices.map(voiceValue)].some(known => known === value)
