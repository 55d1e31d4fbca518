/*
 * Checks which name, age and occupation `writePersona` takes from notes in English and Chinese.
 * Both clauses about Finn count as told, so his occupation falls back to the whole notes; “3 cats”
 * must not become an age.
 */
import { expect, test } from 'vitest'
import { writePersona } from './writePersona'

test.each([
  ['Mira, a quiet night baker who loves jazz.', 'Mira', '24', 'a quiet night baker who loves jazz'],
  [
    'Rowan, 31, mends the lamps of a harbour town. Speaks little.',
    'Rowan',
    '31',
    'mends the lamps of a harbour town',
  ],
  ['Her name is Hazel, 31 years old. She mends lamps.', 'Hazel', '31', 'She mends lamps'],
  ['A sailor called Finn. Aged 40.', 'Finn', '40', 'A sailor called Finn. Aged 40.'],
  ['Vera, 3 cats live with her', 'Vera', '24', '3 cats live with her'],
  ['米拉，二十六岁，夜里烤面包', '米拉', '26', '夜里烤面包'],
])('%s', (notes, name, age, occupation) => {
  expect(writePersona(notes).characterProfile?.baseInfo).toEqual({ name, age, occupation })
})
