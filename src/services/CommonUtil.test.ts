import { afterEach, expect, test, vi } from 'vitest'
import { isGreaterVersion } from '../core/isGreaterVersion'
import { AsyncLock } from './AsyncLock'
import { CommonUtil } from './CommonUtil'
import { getPickAreaSourceByCountryTree, getPickDateSource } from './pickerSources'
import { combineParams, paramURI } from './UrlParamUtil'

afterEach(() => void vi.useRealTimers())

test.each([
  ['1.6.9', '1.7.0', true, true],
  ['1.10.0', '1.9.0', false, false],
  ['1.7', '1.7.0', false, true],
  ['', '1.7.0', true, true],
  ['1.7.0', undefined, false, false],
])('from %s to %s is an update: %s, at least as new: %s', (base, other, isNewer, isSameOrNewer) => {
  expect([isGreaterVersion(base, other), isGreaterVersion(base, other, true)]).toEqual([
    isNewer,
    isSameOrNewer,
  ])
})

test.each([
  [CommonUtil.secretMobile('+86 13812345678'), '138****5678'],
  [CommonUtil.secretMobile('12-34'), '12-34'],
  [CommonUtil.limitStr('你好吗', 4), '你好'],
  [CommonUtil.limitStr('a😀b', 4), 'a'],
  [CommonUtil.formatMinutesSeconds(65_000), "1'5''"],
  [CommonUtil.formatMinutesSeconds(60_999), "1'"],
  [CommonUtil.formatMinutesSeconds(999), ''],
  [CommonUtil.getVideoPlayDurationString(65), '01:05'],
  [CommonUtil.getVideoPlayDurationString(3665.9), '01:01:05'],
  [CommonUtil.getVideoPlayDurationString(-1), '00:00'],
])('%s reads as %s', (text, expected) => expect(text).toBe(expected))

test.each([
  ['x?url=a/b?c=1&d=2', { url: 'a/b?c=1&d=2' }],
  ['app://web?url=https%3A%2F%2Fh%2Fp%3Fc%3D1%26d%3D2&b=1', { url: 'https://h/p?c=1&d=2&b=1' }],
  ['x?id=YWJj==&a=1&a=2', { id: 'YWJj==', a: '2' }],
  ['x?off=100%', { off: '100%' }],
  ['x', {}],
])('the parameters of %s', (url, params) => expect(paramURI(url)).toEqual(params))

test('only a plain record with something in it is one that is not empty', () => {
  const values = [{ a: 1 }, {}, [1], new Date(), new Error('x'), null, 'text']
  expect(values.filter(CommonUtil.isObjectNotEmpty)).toEqual([{ a: 1 }])
})

test('further fields win over parameters', () =>
  expect(combineParams('x?a=1&b=2', { b: 3 })).toEqual({ a: '1', b: 3 }))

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

test('a lock runs one step at a time, in order, and goes on after a failure', async () => {
  const lock = new AsyncLock()
  const ran: string[] = []
  const first = lock.synchronized(async () => {
    await new Promise(resolve => setTimeout(resolve, 2))
    ran.push('first')
    throw new Error('broken')
  })
  const second = lock.synchronized(() => ran.push('second'))
  expect(lock.isLock).toBe(true)
  await expect(first).rejects.toThrow('broken')
  await second
  expect([ran, lock.isLock]).toEqual([['first', 'second'], false])
})
