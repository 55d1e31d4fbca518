import { expect, test } from 'vitest'
import type { CascadeItem } from '../../services/pickers/pickerSources'
import { cascade } from './cascade'

const PLACES: CascadeItem[] = [
  { North: [{ Lampton: ['Harbour', 'Hill'] }, { Mistley: [''] }] },
  { South: [{ Mistley: ['Mill', 'Hill'] }, { Sunby: ['Beach'] }] },
]

test.each([
  ['what is there stays', ['North', 'Lampton', 'Hill'], ['North', 'Lampton', 'Hill']],
  [
    'a city that the new province has too stays, a district likewise',
    ['South', 'Mistley', 'Hill'],
    undefined,
  ],
  ['a city that it lacks gives way to its first', ['South', 'Lampton', 'Hill'], ['South', 'Mistley', 'Hill']],
  ['a city without districts has one without a name', ['North', 'Mistley', 'Mill'], ['North', 'Mistley', '']],
  ['nothing chosen yet: the first of each', [], ['North', 'Lampton', 'Harbour']],
  ['a province that is gone', ['West', 'Sunby', 'Beach'], ['North', 'Lampton', 'Harbour']],
])('%s', (_case, wanted, selection = wanted) => {
  expect(cascade(PLACES, wanted, 3).selection).toEqual(selection)
})

test('one column is a plain list, and no data are no columns', () => {
  expect(cascade(['a', 'b'], ['b'], 1)).toEqual({ selection: ['b'], lists: [['a', 'b']] })
  expect(cascade([], ['b'], 3)).toEqual({ selection: [], lists: [] })
})
