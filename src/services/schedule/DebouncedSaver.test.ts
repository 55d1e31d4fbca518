import { beforeEach, expect, test, vi } from 'vitest'
import { Refusal } from '../requests/ApiResponse'
import { DebouncedSaver } from './DebouncedSaver'

beforeEach(() => void vi.useFakeTimers())

const BUSY = 4501010

/** A saver whose requests get these codes in turn, each after 100 ms; 0 is success. */
function saverWith(...codes: number[]) {
  const seen: string[] = []
  const start = Date.now()
  const now = () => Date.now() - start
  const facts = { isValid: true }
  const saver = new DebouncedSaver<string>({
    isValid: () => facts.isValid,
    async save(value) {
      seen.push(`${now()} ${value}`)
      await new Promise(resolve => setTimeout(resolve, 100))
      const code = codes.shift() ?? 0
      if (code) throw new Refusal({ code })
    },
    onSuccess: value => seen.push(`saved ${value}`),
    onFailure: (_error, value) => seen.push(`lost ${value}`),
    onSettled: ({ changed }) => seen.push(changed ? 'settled' : 'settled in vain'),
  })
  const change = (value: string) =>
    void saver.enqueue(value).then(isSaved => seen.push(`${value}: ${isSaved}`))
  return { saver, seen, change, facts }
}

test('of changes that follow fast one request carries the last, and all learn how it went', async () => {
  const { seen, change } = saverWith()
  change('5')
  await vi.advanceTimersByTimeAsync(100)
  change('10')
  await vi.advanceTimersByTimeAsync(5000)
  expect(seen).toEqual(['600 10', 'saved 10', 'settled', '5: true', '10: true'])
})

test('while the server is busy it is asked three times', async () => {
  const { seen, change } = saverWith(BUSY, BUSY, BUSY)
  change('5')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(seen).toEqual(['500 5', '2600 5', '6700 5', 'lost 5', 'settled in vain', '5: false'])
})

test('a newer value takes the place of one that the busy server refused', async () => {
  const { seen, change } = saverWith(BUSY)
  change('5')
  await vi.advanceTimersByTimeAsync(550)
  change('10')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(seen).toEqual(['500 5', '2600 10', 'saved 10', 'settled', '5: true', '10: true'])
})

test('a failure after a success ends what follows as not saved, yet changed', async () => {
  const { seen, change } = saverWith(0, 500)
  change('5')
  await vi.advanceTimersByTimeAsync(550)
  change('10')
  await vi.advanceTimersByTimeAsync(5000)
  expect(seen).toEqual(['500 5', 'saved 5', '1050 10', 'lost 10', 'settled', '5: false', '10: false'])
})

test('who leaves saves at once; another user’s value is forgotten, also on its way', async () => {
  const { saver, seen, change, facts } = saverWith()
  expect(await saver.flush()).toBe(true)
  change('5')
  const flushed = saver.flush()
  await vi.advanceTimersByTimeAsync(50)
  facts.isValid = false
  await vi.advanceTimersByTimeAsync(5000)
  expect(seen).toEqual(['0 5', '5: false'])
  expect(await flushed).toBe(false)
  facts.isValid = true
  expect(await saver.enqueue('10')).toBe(false)
})
