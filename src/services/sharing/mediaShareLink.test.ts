import { expect, test } from 'vitest'
import { buildMediaShareUrl } from './mediaShareLink'

test.each([
  ['with its key', ' a/b c ', '&object_key=a%2Fb%20c'],
  ['without a key', undefined, ''],
  ['with an address for a key', 'HTTPS://a.b/c', ''],
])('the page of a shared medium: %s', (_case, key, end) => {
  expect(buildMediaShareUrl('https://x.y/z?1', key)).toMatch(/\/share_media\?source=/)
  expect(buildMediaShareUrl('https://x.y/z?1', key).split('source=')[1]).toBe(
    `https%3A%2F%2Fx.y%2Fz%3F1${end}`,
  )
})
