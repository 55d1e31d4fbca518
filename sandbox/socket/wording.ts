import type { Tie } from '../Ties'
import { Viewpoint } from '../Viewpoint'
import { gestureFor } from '../world/gestures'
import { isAction, type Line, type Spoken } from '../world/types'
import type { Voice } from '../world/voice'

/** A sentence as one person reads and hears it. */
export interface Sentence {
  text: string
  /** Nothing of it is heard without them. */
  packets: Uint8Array[]
}

export interface Wording {
  sentences: Sentence[]
  sampleRate?: number
  /** All of it, as the history keeps it. */
  text: string
}

interface Listener {
  view: Viewpoint
  tie?: Tie
  voiceOf(line: Line, language: Spoken): Voice | undefined
}

/** People are called by their names when they come and go, and as soon as the role has learned the name. */
const CALLED = ['hello', 'bye', 'sleep', 'name', 'who']

/** A text and a voice in two languages may have different numbers of sentences: the last one gets what is left. */
const packetsFor = (index: number, count: number, voice?: Voice): Uint8Array[] =>
  (index < count - 1 ? voice?.sentences[index] : voice?.sentences.slice(index).flat()) ?? []

/** Puts a line into the words that somebody chose: language, stage directions, and their own name. */
export function wordingOf(line: Line, { view: phone, tie, voiceOf }: Listener): Wording {
  const { replySetting, bracketTts, dialogueTextLanguage, dialogueVoiceLanguage } = tie?.wishes ?? {}
  const view = dialogueTextLanguage ? new Viewpoint(phone.origin, dialogueTextLanguage) : phone
  const spoken = dialogueVoiceLanguage ? new Viewpoint('', dialogueVoiceLanguage).language : view.language
  let sampleRate: number | undefined
  const read = (part: Line): Sentence[] => {
    const voice = voiceOf(part, spoken)
    sampleRate ??= voice?.sampleRate
    const texts = view.sentences(part)
    return texts.map((text, index) => ({ text, packets: packetsFor(index, texts.length, voice) }))
  }

  let sentences = read(line)
  if (line.aside) sentences = sentences.toSpliced(1, 0, ...read(line.aside))
  const said = sentences.filter(({ text }) => !isAction(text))
  if (replySetting === 0 && said.length) sentences = said
  if (replySetting === 1 && said.length === sentences.length)
    sentences = [...read(gestureFor(line.expression)), ...sentences]
  const { nickName } = tie?.card ?? {}
  const isCalled = nickName && (tie?.isCardNew || line.to.some(topic => CALLED.includes(topic)))
  sentences = sentences.map(({ text, packets }) => {
    if (isAction(text)) return { text, packets: bracketTts === 1 ? packets : [] }
    const isFirst = text === said[0]?.text
    const name = view.read({
      en: `Ah, ${nickName}. `,
      zh: `${nickName}，`,
      ja: `${nickName}さん、`,
      ko: `아, ${nickName}. `,
    })
    return { text: isCalled && isFirst ? name + text : text, packets }
  })
  const text = view.join(sentences.map(sentence => sentence.text))
  return { sentences, sampleRate, text }
}
