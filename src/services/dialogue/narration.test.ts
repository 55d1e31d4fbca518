import { expect, test } from 'vitest'
import { piecesOf } from './narration'

test.each([
  ['words alone', 'Hello', ['Hello']],
  ['both scripts, mixed', 'Hi (waves） there', ['Hi ', '*(waves）', ' there']],
  ['an open action at the start', '(wav', ['*(wav']],
  ['an open action right after another', '(a)(b', ['*(a)', '*(b']],
  ['an open bracket after words is still spoken', 'Hi (wav', ['Hi (wav']],
])('%s', (_case, text, pieces) => {
  expect(piecesOf(text).map(piece => (piece.isAction ? `*${piece.text}` : piece.text))).toEqual(pieces)
})

test.each([
  ['a word', 'And you?', 'you?'],
  ['a character, in a script without spaces', '提灯的人。', '人。'],
  ['the end of an action', 'Hi (she waves)', 'waves)'],
  ['a word after a long row of dashes', `${'-'.repeat(3000)} so`, 'so'],
  ['as many marks as fit on a line', `So${'!'.repeat(30)}`, '!'.repeat(16)],
])('the mark at the end of a text stays with %s', (_case, text, last) => {
  const pieces = piecesOf(text, true)
  expect(pieces.map(piece => piece.text).join('')).toBe(text)
  expect(pieces.filter(({ isEnd }) => isEnd).map(piece => piece.text)).toEqual([last])
})
