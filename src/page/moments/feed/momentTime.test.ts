import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { KeyedI18n } from '../../../i18n/KeyedI18n'
import { LanguageKey } from '../../../i18n/texts/languages'
import { momentDay, momentTime } from './momentTime'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-01-02T09:00:00') }))
afterEach(() => void vi.useRealTimers())

const { enUS, zhCN, esES, koKR } = LanguageKey
test.each<[at: string, language: LanguageKey, beside: string, above: string]>([
  ['2026-01-02T00:05:00', enUS, '00:05', 'today'],
  ['2026-01-01T23:55:00', enUS, '1 days ago', 'yesterday'],
  ['2025-12-31T12:00:00', enUS, '2 days ago', 'December 31, 2025'],
  ['2025-12-31T12:00:00', zhCN, '2天前', '2025年12月31日'],
  ['2025-12-31T12:00:00', esES, 'Hace 2 d', '31 de diciembre de 2025'],
  ['2025-12-31T12:00:00', koKR, '2일 전', '2025년 12월 31일'],
  // The phone's clock is slow.
  ['2026-01-04T07:30:00', enUS, 'January 4 07:30', 'January 4'],
  ['2026-01-04T07:30:00', zhCN, '1月4日 07:30', '1月4日'],
  ['some time', enUS, 'some time', 'some time'],
])('%s reads in %s beside a moment "%s", over a day "%s"', (at, language, beside, above) => {
  KeyedI18n.setLang(language)
  expect([momentTime(at), momentDay(at)]).toEqual([beside, above])
})
