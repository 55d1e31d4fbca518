import { expect, test } from 'vitest'
import { NoAnswer } from '../requests/ApiResponse'
import { PagedList } from './PagedList'

/** A server whose answers come when the test says so. */
function open(size = 2) {
  const asked: { page: number; answer(rows: string): Promise<void>; refuse(): Promise<void> }[] = []
  const settled =
    <Words extends unknown[]>(act: (...words: Words) => void) =>
    async (...words: Words) => {
      act(...words)
      await new Promise(setImmediate)
    }
  const list = new PagedList<string>({
    size,
    keyOf: row => row,
    ask: page =>
      new Promise((resolve, reject) => {
        asked.push({
          page,
          answer: settled(rows => resolve([...rows])),
          refuse: settled(() => reject(new NoAnswer({ code: 500, message: 'no' }))),
        })
      }),
  })
  return { list, asked }
}

test('pages follow each other until a short one, and a row that moved down is there once', async () => {
  const { list, asked } = open()
  void list.load()
  void list.more()
  expect(asked.length).toBe(1)
  await asked[0]!.answer('ab')
  void list.more()
  void list.more()
  expect(asked.map(({ page }) => page)).toEqual([1, 2])
  await asked[1]!.answer('bc')
  expect(list.rows.join('')).toBe('abc')
  void list.more()
  await asked[2]!.answer('')
  expect([list.hasMore, await list.more()]).toEqual([false, false])
})

test('a refresh drops the page that was on its way', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('ab')
  void list.more()
  void list.refresh()
  await asked[2]!.answer('xy')
  await asked[1]!.answer('cd')
  expect([list.rows.join(''), list.loading]).toEqual(['xy', undefined])
  void list.more()
  expect(asked[3]!.page).toBe(2)
})

test('a failed page leaves what was there, and is asked for again', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.refuse()
  expect([list.isFailed, list.isEmpty]).toEqual([true, false])
  void list.load()
  await asked[1]!.answer('ab')
  void list.more()
  await asked[2]!.refuse()
  expect([list.rows.join(''), list.isFailed]).toEqual(['ab', false])
  void list.more()
  expect(asked[3]!.page).toBe(2)
})

test('rows of another filter are replaced, never continued', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('ab')
  void list.restart()
  await asked[1]!.refuse()
  expect([list.rows.join(''), list.isFailed]).toEqual(['', true])
  void list.load()
  await asked[2]!.answer('xy')
  expect([asked[2]!.page, list.rows.join('')]).toEqual([1, 'xy'])
})
