import { expect, test } from 'vitest'
import { NoAnswer } from '../requests/ApiResponse'
import { PagedList } from './PagedList'

/** A list whose requests are answered by the test. */
function open(options: Partial<ConstructorParameters<typeof PagedList<string>>[0]> = {}) {
  const asked: { page: number; answer(rows: string): Promise<void>; refuse(): Promise<void> }[] = []
  const settled =
    <Words extends unknown[]>(act: (...words: Words) => void) =>
    async (...words: Words) => {
      act(...words)
      await new Promise(setImmediate)
    }
  const list = new PagedList<string>({
    size: 2,
    keyOf: row => row,
    ...options,
    fetchPage: page =>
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
  void list.loadMore()
  expect(asked.length).toBe(1)
  await asked[0]!.answer('ab')
  void list.loadMore()
  void list.loadMore()
  expect(asked.map(({ page }) => page)).toEqual([1, 2])
  await asked[1]!.answer('bc')
  expect(list.rows.join('')).toBe('abc')
  void list.loadMore()
  await asked[2]!.answer('')
  expect([list.hasMore, await list.loadMore()]).toEqual([false, false])
})

test('a refresh drops the page that was on its way', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('ab')
  void list.loadMore()
  void list.refresh()
  await asked[2]!.answer('xy')
  await asked[1]!.answer('cd')
  expect([list.rows.join(''), list.loading]).toEqual(['xy', undefined])
  void list.loadMore()
  expect(asked[3]!.page).toBe(2)
})

test('a failed page leaves what was there, and is asked for again by hand only', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.refuse()
  expect([list.pause, list.canLoadMore]).toEqual(['failed', false])
  void list.loadMore()
  await asked[1]!.answer('ab')
  expect([list.pause, list.canLoadMore]).toEqual([undefined, true])
  void list.loadMore()
  await asked[2]!.refuse()
  expect([list.rows.join(''), list.pause, list.canLoadMore]).toEqual(['ab', 'failed', false])
  void list.loadMore()
  await asked[3]!.answer('c')
  expect(asked.map(({ page }) => page)).toEqual([1, 1, 2, 2])

  // After a failed refresh `loadMore` reloads the first page.
  void list.refresh()
  await asked[4]!.refuse()
  void list.loadMore()
  // The spinner appears at the end of the list, where the user pressed.
  expect([asked[5]!.page, list.loading]).toEqual([1, 'more'])
})

test('who comes back far down finds their place: pages come again one by one, also after a failure', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('ab')
  void list.loadMore()
  await asked[1]!.answer('c')
  void list.reloadAll()
  await asked[2]!.answer('xa')
  expect(list.rows.join('')).toBe('xabc')
  list.change(rows => rows.filter(row => row !== 'c'))
  await asked[3]!.refuse()
  expect([list.rows.join(''), list.pause]).toEqual(['xab', 'failed'])
  void list.loadMore()
  await asked[4]!.answer('xa')
  await asked[5]!.answer('bc')
  expect([list.rows.join(''), list.canLoadMore]).toEqual(['xabc', true])
  expect(asked.map(({ page }) => page)).toEqual([1, 2, 1, 2, 1, 2])
})

test('a reload that nobody has asked for runs and fails unseen, also in an empty list', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('')
  void list.revalidate()
  expect([list.loading, list.canLoadMore]).toEqual([undefined, false])
  await asked[1]!.refuse()
  expect(list.pause).toBeUndefined()
})

test.each(['loadQuietly', 'revalidate'] as const)(
  'a pull to refresh ends if %s replaces it and fails',
  async reload => {
    const { list, asked } = open()
    void list.load()
    await asked[0]!.answer('ab')
    void list.refresh()
    list[reload]().catch(() => {})
    await asked[2]!.refuse()
    expect([list.rows.join(''), list.loading, list.pause]).toEqual(['ab', undefined, 'failed'])
  },
)

test('rows of another filter are replaced, never continued', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('a')
  void list.replace()
  await asked[1]!.refuse()
  expect([list.rows.join(''), list.pause]).toEqual(['', 'failed'])
  void list.loadMore()
  await asked[2]!.answer('xy')
  expect([asked[2]!.page, list.rows.join('')]).toEqual([1, 'xy'])
})

test.each([
  ['brings what is there already', 'ab', {}],
  ['holds nothing that is shown', 'cd', { isShown: (row: string) => row < 'c' }],
])('nobody reads on for ever when each page %s', async (_case, page, options) => {
  const { list, asked } = open(options)
  void list.load()
  await asked[0]!.answer('ab')
  const goOn = async () => {
    while (list.canLoadMore) {
      void list.loadMore()
      await asked.at(-1)!.answer(page)
    }
    return [asked.length, list.pause]
  }
  expect(await goOn()).toEqual([6, 'emptyPages'])
  void list.loadMore()
  await asked.at(-1)!.answer(page)
  expect(await goOn()).toEqual([11, 'emptyPages'])
})

test('a list that has ended asks for nothing until it is loaded again', async () => {
  const { list, asked } = open()
  void list.load()
  await asked[0]!.answer('ab')
  void list.loadMore()
  list.end()
  expect([list.loading, list.canLoadMore]).toEqual([undefined, false])
})
