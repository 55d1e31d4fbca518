import { expect, test } from 'vitest'
import type { Tie } from '../Ties'
import { tinyWorld } from '../testing/tinyWorld'
import { Viewpoint } from '../Viewpoint'
import { wordingOf } from './wording'

const { lines } = tinyWorld.roles[0]!
const packet = new Uint8Array(1)

/** Returns the line's text, with a mark after each sentence that is read aloud. */
const read = (id: string, tie: Tie, language = 'en-US') =>
  wordingOf(lines.find(line => line.id === id)!, {
    view: new Viewpoint('', language),
    tie,
    voiceOf: part => ({ sampleRate: 16000, sentences: part.text.en.map(() => [packet]) }),
  }).sentences.map(({ text, packets }) => text + (packets.length ? ' ♪' : ''))

const card = { nickName: 'Robin', cognition: '' }

test.each<[string, string, Tie, string[]]>([
  ['as written', 'story', {}, ['(Flickers)', 'Once there was a moth that loved the moon. ♪']],
  [
    'without brackets',
    'story',
    { wishes: { replySetting: 0 } },
    ['Once there was a moth that loved the moon. ♪'],
  ],
  [
    'with brackets, read aloud',
    'joy',
    { wishes: { replySetting: 1, bracketTts: 1 } },
    ['(beams at you) ♪', 'You make me glow! ♪'],
  ],
  ['in another language', 'joy', { wishes: { dialogueTextLanguage: 'zh-TW' } }, ['你讓我亮了起來！ ♪']],
  ['with a name just learned', 'joy', { card, isCardNew: true }, ['Ah, Robin. You make me glow! ♪']],
  ['with a name known for long', 'joy', { card }, ['You make me glow! ♪']],
  ['a greeting', 'bye', { card }, ['Ah, Robin. Good night. I will keep the light on. ♪']],
])('a role speaks as somebody wishes: %s', (_case, id, tie, sentences) => {
  expect(read(id, tie)).toEqual(sentences)
})
