import type { Tie } from '../Ties'
import { Viewpoint } from '../Viewpoint'
import { gestureFor } from '../world/gestures'
import { isAction, type Line, type Spoken } from '../world/types'
import type { Voice } from '../world/voice'

/** A sentence with the user's settings applied. */
export interface Sentence {
  text: string
  /** Opus packets; empty if the sentence isn't read aloud. */
  packets: Uint8Array[]
}

export interface Wording {
  sentences: Sentence[]
  sampleRate?: number
  /** The whole line, for the history. */
  text: string
}

interface Listener {
  view: Viewpoint
  tie?: Tie
  voiceOf(line: Line, language: Spoken): Voice | undefined
}

/** Topics whose replies contain the user's name. A name that was just entered is used in any reply. */
const CALLED = ['hello', 'bye', 'sleep', 'name', 'who']

/**
 * Returns the audio of a sentence. Text and voice may have different numbers of sentences: the last one gets the rest.
 */
const packetsFor = (index: number, count: number, voice?: Voice): Uint8Array[] =>
  (index < count - 1 ? voice?.sentences[index] : voice?.sentences.slice(index).flat()) ?? []

/** Applies the user's settings to a line: languages, gestures, and name. */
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

/** Topics of the lines that make up a long answer. Together they take a minute and a half. */
const STORY = ['story', 'ending', 'joke', 'poem', 'hobby', 'trouble', 'nice', 'advice', 'any']

/**
 * Returns a line that goes on like the stories of language models: with paragraphs, a list, and line breaks at the end.
 * The history has it without them.
 */
export function longWordingOf(line: Line, others: Line[], listener: Listener): Wording {
  const more = others.filter(({ id, to }) => id !== line.id && to.some(topic => STORY.includes(topic)))
  const parts = [line, ...more].map(part => wordingOf(part, listener))
  const sentences = parts.flatMap((part, index) => {
    const isListed = index % 8 > 4
    return part.sentences.map(({ text, packets }, at) => {
      const isLast = at === part.sentences.length - 1
      return {
        text: (isListed && !at ? '• ' : '') + text + (isLast ? (isListed ? '\n' : '\n\n') : ''),
        packets,
      }
    })
  })
  return { ...parts[0]!, sentences, text: listener.view.join(parts.map(({ text }) => text)) }
}
