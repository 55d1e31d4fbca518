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
