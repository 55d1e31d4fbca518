/*
 * Turns free notes into a persona form by pattern matching alone. Clauses supply the name, age and
 * occupation, sentences supply the background and fate, and word lists choose the traits and tone.
 * A field without a match gets a default or the notes themselves.
 */
import { speaksOf } from '../world/understand'
import type { Steps } from './Work'

const NAMED = /(?:name is|named|called|叫做?|名叫)\s*["“「]?([A-Z][\p{L}’'-]+|\p{Script=Han}{1,4})/u
/** A name on its own, as notes often begin: "Mira, 24, a quiet baker". */
const NAME = /^(?:[A-Z][\p{L}’'-]+|\p{Script=Han}{1,4})$/u
/**
 * The groups are a number before “years” or 岁, digits after “age” or 年龄, and digits that fill a
 * whole clause. Only the first may hold Chinese numerals, so only it goes through `inDigits`.
 */
const AGED = /(\d{1,4}|[一二三四五六七八九十]+)\s*(?:years|岁)|(?:aged?|年龄)\s*(\d{1,4})|^(\d{1,4})$/i
const HOT = { en: 'angry|hot*|rude|wild|fierce', zh: '暴躁|脾气|凶|火爆' }
const OPEN = { en: 'cheerful|outgoing|loud|funny|playful|lively', zh: '外向|开朗|活泼|搞笑|话多' }
const COLD = { en: 'cold|cool|distant|strict|silent', zh: '冷|高傲|严肃|沉默' }

/** Converts an age in Chinese numerals: 二十六 to 26. */
const inDigits = (age: string) =>
  age
    .replace(/^十/, '一十')
    .replace(/十$/, '〇')
    .replace('十', '')
    .replace(/\D/g, digit => String('〇一二三四五六七八九'.indexOf(digit)))

/** Fills the persona's form from notes: what they say goes into its field, the rest gets plausible values. */
export function writePersona(notes: string): Steps {
  const sentences = notes.split(/(?<=[.!?。！？\n])/).flatMap(sentence => sentence.trim() || [])
  // Rounding outwards lets neighbouring thirds overlap, so that short notes fill all three. One
  // sentence appears in each part; four give sentences 1–2, 2–3 and 3–4.
  const part = (share: number) =>
    sentences
      .slice(Math.floor(share * sentences.length), Math.ceil((share + 1 / 3) * sentences.length))
      .join(' ')
  const clauses = notes.split(/[,.!?，。！？\n]/).flatMap(clause => clause.trim() || [])
  const [first = ''] = clauses
  const [, name = NAME.test(first) ? first : notes.trim().slice(0, 12)] = notes.match(NAMED) ?? []
  const [, years = '', other, alone = '24'] = clauses.find(clause => AGED.test(clause))?.match(AGED) ?? []
  const isTold = (clause: string) => clause === name || NAMED.test(clause) || AGED.test(clause)
  return {
    characterProfile: {
      creativeMode: 1,
      baseInfo: {
        name: name.slice(0, 20),
        age: inDigits(years) || (other ?? alone),
        occupation: (clauses.find(clause => !isTold(clause)) ?? notes).slice(0, 50),
      },
      personality: [
        speaksOf(notes, HOT) ? '暴躁' : '温和',
        speaksOf(notes, OPEN) ? '外向' : '内向',
        '感性',
        '独立',
        '担当',
        '自我',
        '坚强',
      ],
      worldView: { background: part(0) },
      characterFate: { past: part(1 / 3), present: part(2 / 3) || notes },
      otherDescriptionsInput: notes.slice(0, 5000),
    },
    dialogueStyle: {
      dialogueTone: speaksOf(notes, COLD) ? '偏冷酷' : speaksOf(notes, OPEN) ? '偏热情' : '均衡',
    },
  }
}
