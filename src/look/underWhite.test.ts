import { expect, test } from 'vitest'
import { underWhite } from './underWhite'

test.each([
  ['a dark colour stays', '#34408C', '#34408C'],
  ['so does the lightest grey that white can be read on', '#767676', '#767676'],
  ['white becomes that grey, or hardly darker', '#FFFFFF', '#757575'],
  ['a hue keeps its character', '#ffe6de', '#81736e'],
])('%s', (_case, colour, shown) => expect(underWhite(colour)).toBe(shown))
