import { expect, test } from 'vitest'
import { parseFanGroupNotification } from './homeNotification'

test.each([
  [
    'an object',
    { title: ' Join ', imageUrl: 'https://x.example/code.png ' },
    ['Join', 'https://x.example/code.png'],
  ],
  ['its JSON text', '{"title":"Join","imageUrl":"u"}', ['Join', 'u']],
  ['damaged text', '{"title":', ['', '']],
  ['nothing', null, ['', '']],
  ['wrong types', { title: 7, imageUrl: ['u'] }, ['', '']],
])('the invitation as %s', (_case, value, [title, imageUrl]) => {
  expect(parseFanGroupNotification(value)).toEqual({ title, imageUrl })
})
