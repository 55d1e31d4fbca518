import { expect, test } from 'vitest'
import { anyPhrase, markedText } from './markedText'

/** Puts marked parts in brackets. */
const shown = (...input: Parameters<typeof markedText>) =>
  markedText(...input)
    .map(part => (part.isMarked ? `[${part.text}]` : part.text))
    .join('|')

test.each<[string, Parameters<typeof markedText>, string]>([
  ['every number of a sentence', ['Pay 30 or 60 now', '\\d+'], 'Pay |[30]| or |[60]| now'],
  ['a mark at the start', ['30 now', /\d+/], '[30]| now'],
  ['an expression keeps its own flags', ['Ab ab', /AB/i], '[Ab]| |[ab]'],
  ['a pattern that finds nothing at all ends', ['abc', 'x*'], 'abc'],
  ['no pattern', ['abc'], 'abc'],
  ['no text', [undefined, /a/], ''],
])('%s', (_case, input, expected) => {
  expect(shown(...input)).toBe(expected)
})

test('a phrase is found as it is written, the longer one first', () => {
  const text = 'Terms of use (v1.0) and Terms, not v1x0'
  expect(shown(text, anyPhrase(['Terms', 'Terms of use', '(v1.0)', '', undefined]))).toBe(
    '[Terms of use]| |[(v1.0)]| and |[Terms]|, not v1x0',
  )
  expect(anyPhrase(['', undefined])).toBe(undefined)
})
