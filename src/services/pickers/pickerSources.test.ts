import { expect, test, vi } from 'vitest'
import { getPickAreaSourceByCountryTree, getPickDateSource } from './pickerSources'

test('a birthday lies between today and this day a hundred years ago', () => {
  vi.useFakeTimers({ now: new Date(2028, 1, 10) })
  const years = getPickDateSource(100) as Record<string, Record<string, string[]>[]>[]
  const days = (year: string, month: number) =>
    years.find(item => year in item)?.[year]?.find(item => month in item)?.[month]
  expect([years.length, days('2028', 2)?.at(-1), days('2028', 3)]).toEqual([101, '10', undefined])
  expect([days('1928', 2)?.[0], days('1928', 1)?.[0], days('2024', 2)?.length]).toEqual(['10', '1', 29])
})

test('every Chinese province has cities, and every city something to choose', () => {
  const provinces = getPickAreaSourceByCountryTree().flatMap(item => Object.values(item)) as Record<
    string,
    string[]
  >[][]
  expect(provinces).toHaveLength(31)
  expect(
    provinces.every(cities => cities.length && cities.every(city => Object.values(city)[0]!.length)),
  ).toBe(true)
})
