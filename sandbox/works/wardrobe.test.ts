/*
 * Checks that the first piece of an outfit with a known colour decides the look made from an
 * uploaded portrait.
 */
import { expect, test } from 'vitest'
import type { Work } from './Work'
import { drawnIn } from './wardrobe'

test.each([
  ['蓝色毛衣，白色裙子', 'blue'],
  ['white shirt and blue jeans', 'pale'],
  ['毛衣+黑鞋', 'dark'],
])('%s is drawn in the colour that is named first', (words, look) => {
  const work = { quick: { portrait: '/storage/me.png' } } as Work
  expect(drawnIn(work, [words], 0)).toBe(`/storage/me.png/${look}.png`)
})
