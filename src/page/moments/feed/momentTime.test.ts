import { beforeEach, expect, test, vi } from 'vitest'
import { KeyedI18n } from '../../../i18n/KeyedI18n'
import { LanguageKey } from '../../../i18n/texts/languages'
import { UserCenter } from '../../../services/account/UserCenter'
import { momentDay, momentTime } from './momentTime'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-01-02T09:00:00Z') }))

const { enUS, zhCN, esES, koKR } = LanguageKey
test.each<[at: string, language: LanguageKey, beside: string, above: string]>([
  ['2026-01-02T00:05:00', enUS, '00:05', 'today'],
  ['2026-01-01T23:55:00', enUS, '1 days ago', 'yesterday'],
  ['2025-12-31T12:00:00', enUS, '2 days ago', '2025Y12M31day'],
  ['2025-12-31T12:00:00', zhCN, '2天前', '2025年12月31日'],
  ['2025-12-31T12:00:00', esES, 'Hace 2 d', '2025año12mes31dia'],
  ['2025-12-31T12:00:00', koKR, '2일 전', '2025Y12M31day'],
  // Dated in the future: the phone's clock is behind the server's.
  ['2026-01-04T07:30:00', enUS, '01M04day 07:30', '01M04day'],
  ['2026-01-04T07:30:00', zhCN, '1月4日 07:30', '1月4日'],
  ['some time', enUS, 'some time', 'some time'],
])('%s reads in %s beside a moment "%s", over a day "%s"', (at, language, beside, above) => {
  vi.spyOn(UserCenter, 'getTimezone').mockReturnValue('UTC')
  KeyedI18n.setLang(language)
  expect([momentTime(at), momentDay(at)]).toEqual([beside, above])
})

test.each<[zone: string, now: string, at: string, beside: string, above: string]>([
  ['America/Los_Angeles', '2026-01-02T08:30:00Z', '2026-01-02T07:30:00.000Z', '1 days ago', 'yesterday'],
  ['Asia/Tokyo', '2026-01-02T16:00:00Z', '2026-01-02T15:30:00+00:00', '00:30', 'today'],
  // Without a zone a time is in the user's own.
  ['Asia/Tokyo', '2026-01-02T16:00:00Z', '2026-01-03 00:30:00', '00:30', 'today'],
  // Daylight saving time begins there at midnight: the day has no 00:00.
  ['America/Santiago', '2026-09-07T15:00:00Z', '2026-09-06T15:00:00Z', '1 days ago', 'yesterday'],
])('days are those of %s: at %s, %s reads "%s" and "%s"', (zone, now, at, beside, above) => {
  KeyedI18n.setLang(enUS)
  vi.setSystemTime(now)
  vi.spyOn(UserCenter, 'getTimezone').mockReturnValue(zone)
  expect([momentTime(at), momentDay(at)]).toEqual([beside, above])
})
