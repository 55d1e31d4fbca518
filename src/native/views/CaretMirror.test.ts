import { expect, test, vi } from 'vitest'
import { dice, stories } from '../../../sandbox/testing/dice'
import { CaretMirror } from './CaretMirror'

const at = (caret: number) => ({ start: caret, end: caret })
const now = () => performance.now()

test.each([
  { name: 'nobody has touched the field yet', edit: () => {}, caret: 5 },
  { name: 'the user taps into the text', edit: (field: CaretMirror) => field.moved(at(2), now()), caret: 2 },
  {
    name: 'the user selects backwards',
    edit: (field: CaretMirror) => field.moved({ start: 4, end: 1 }, now()),
    caret: 1,
  },
  {
    name: 'the user types in the middle',
    edit: (field: CaretMirror) => {
      field.moved(at(2), now())
      field.typed('heXYllo', now())
    },
    caret: 4,
  },
  {
    name: 'the user deletes what was selected',
    edit: (field: CaretMirror) => {
      field.moved({ start: 1, end: 4 }, now())
      field.typed('ho', now())
    },
    caret: 1,
  },
  { name: 'the user empties the field', edit: (field: CaretMirror) => field.typed('', now()), caret: 0 },
])('$name', ({ edit, caret }) => {
  const field = new CaretMirror('hello')
  edit(field)
  expect(field.caret).toBe(caret)
})

/** Milliseconds from a change by the app to one by the user. */
const LATE = -1000
const ON_ITS_WAY = 10
const NEW = 300

test.each<[string, before: string, set: [string, number?], after: number, typed: string, both: string]>([
  ['a message comes back', '', ['Hello'], LATE, 'H', 'Hello\nH'],
  ['a message comes back before a draft', 'So', ['Hi\nSo'], LATE, 'Sos', 'Hi\nSos'],
  ['a draft is sent', 'Hello', [''], LATE, 'Hello!', '!'],
  ['a draft is being sent', 'Hello', [''], ON_ITS_WAY, 'Hello!', '!'],
  ['a draft is sent, and the next begins alike', 'HelloHe', ['He'], ON_ITS_WAY, 'HelloHey', 'Hey'],
  [
    'a message comes back before a draft that begins alike',
    'Hi',
    ['Hi there\nHi'],
    LATE,
    'His',
    'Hi there\nHis',
  ],
  ['a draft has just been sent', 'Hello', [''], ON_ITS_WAY, 'H', 'H'],
  ['brackets are inserted', 'I ', ['I ()', 3], LATE, 'I w', 'I (w)'],
  [
    'a draft is sent, and pinyin behind it becomes its character',
    '你好！ni',
    ['ni'],
    ON_ITS_WAY,
    '你好！你',
    '你',
  ],
  ['a draft is sent, and the first letter behind it corrected', 'Hi! i', ['i'], ON_ITS_WAY, 'Hi! I ', 'I '],
  ['a draft is sent, and the first letter behind it deleted', 'Hi! J', ['J'], ON_ITS_WAY, 'Hi! ', ''],
  ['the user shortens what has come back', '', ['Hi there'], NEW, 'Hi ', 'Hi '],
  ['the user deletes what has come back', '', ['Hello'], NEW, '', ''],
  ['the same is said at once again', '好', [''], ON_ITS_WAY, '好', '好'],
  ['the next word begins like the one sent', '好', [''], NEW, '好的', '好的'],
  ['the next word is the beginning of the one sent', 'Hello!', [''], NEW, 'Hello', 'Hello'],
])('what the user types is neither lost nor doubled: %s', (_case, before, set, after, typed, both) => {
  vi.useFakeTimers()
  const field = new CaretMirror(before)
  field.put(...set)
  const time = now() + after
  // The script may hear of it much later.
  vi.advanceTimersByTime(1900)
  expect(field.typed(typed, time)).toBe(both)
  expect(field.text).toBe(both)
})

test('old news of the caret move nothing after an insertion; typing ends that', () => {
  vi.useFakeTimers()
  const field = new CaretMirror('hello')
  const before = now()
  field.put('()hello', 1)
  vi.advanceTimersByTime(1900)
  field.moved(at(7), before)
  expect(field.caret).toBe(1)
  field.typed('(a)hello', now())
  field.moved(at(2), now())
  expect(field.caret).toBe(2)
})

test.each(stories(50))('what people write is there once, sent or in the field: story %i', async story => {
  vi.useFakeTimers()
  const roll = dice(story)
  /** Milliseconds until the script hears of a change, and until the field hears of the script. */
  const [lag, way] = [roll([0, 50, 300, 1900]), roll([0, 20, 150])]
  const mirror = new CaretMirror('')
  const field = { text: '', count: 0 }
  const sent = new Set<string>()
  let heard = 0
  let written = ''

  const show = (text: string, known = heard) =>
    setTimeout(() => {
      if (known === field.count) field.text = text
    }, way)
  function put(text: string, caret?: number) {
    mirror.put(text, caret)
    show(text)
  }
  function type(letters: string) {
    written += letters
    field.text += letters
    field.count++
    const [time, { text, count }] = [now(), { ...field }]
    setTimeout(() => {
      heard = count
      const both = mirror.typed(text, time)
      if (both !== text) show(both)
    }, lag)
  }
  function send() {
    const { text } = mirror
    if (!text) return
    sent.add(text)
    put('', 0)
    if (roll([true, false])) return
    setTimeout(() => {
      sent.delete(text)
      put([text, mirror.text].filter(Boolean).join('\n'))
    }, 700)
  }

  for (let letter = 0x4e00; letter < 0x4e40; letter += 2) {
    type(String.fromCharCode(letter, letter + 1).slice(roll([0, 1])))
    if (roll([1, 2, 3, 4, 5]) === 1) setTimeout(send, lag)
    await vi.advanceTimersByTimeAsync(roll([60, 130, 210, 400]))
  }
  await vi.advanceTimersByTimeAsync(5000)
  expect([...sent, field.text].join('').replaceAll('\n', '').split('').sort().join('')).toBe(written)
  expect(mirror.text).toBe(field.text)
})
