import { expect, test, vi } from 'vitest'
import { CaretMirror } from './CaretMirror'

const at = (caret: number) => ({ start: caret, end: caret })

test.each([
  { name: 'nobody has touched the field yet', edit: () => {}, caret: 5 },
  { name: 'the user taps into the text', edit: (field: CaretMirror) => field.moved(at(2)), caret: 2 },
  {
    name: 'the user selects backwards',
    edit: (field: CaretMirror) => field.moved({ start: 4, end: 1 }),
    caret: 1,
  },
  {
    name: 'the user types in the middle',
    edit: (field: CaretMirror) => {
      field.moved(at(2))
      field.typed('heXYllo')
    },
    caret: 4,
  },
  {
    name: 'the user deletes what was selected',
    edit: (field: CaretMirror) => {
      field.moved({ start: 1, end: 4 })
      field.typed('ho')
    },
    caret: 1,
  },
  { name: 'the user empties the field', edit: (field: CaretMirror) => field.typed(''), caret: 0 },
])('$name', ({ edit, caret }) => {
  const field = new CaretMirror('hello')
  edit(field)
  expect(field.caret).toBe(caret)
})

test.each<[string, before: string, set: [string, number?], typed: string, both: string]>([
  ['a message comes back', '', ['Hello'], 'H', 'Hello\nH'],
  ['a message comes back before a draft', 'So', ['Hi\nSo'], 'Sos', 'Hi\nSos'],
  ['a draft is sent', 'Hello', [''], 'Hello!', '!'],
  ['brackets are inserted', 'I ', ['I ()', 3], 'I w', 'I (w)'],
  ['the user edits what the app has set', '', ['Hello'], 'Hell', 'Hell'],
  ['the user deletes what the app has set', '', ['Hello'], '', ''],
  ['a new word begins like the one sent before', 'ha', [''], 'haha', 'haha'],
])('a key of which the script hears late stays: %s', (_case, before, set, typed, both) => {
  vi.useFakeTimers()
  const field = new CaretMirror(before)
  field.put(...set)
  expect(field.typed(typed)).toBe(both)
  expect(field.text).toBe(both)
})

test('old news of the caret move nothing after an insertion; typing ends that', () => {
  vi.useFakeTimers()
  const field = new CaretMirror('hello')
  field.put('()hello', 1)
  field.moved(at(7))
  expect(field.caret).toBe(1)
  field.typed('(a)hello')
  field.moved(at(2))
  expect(field.caret).toBe(2)
})
