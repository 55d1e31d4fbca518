import { expect, test } from 'vitest'
import { IdCardUtil } from './IdCardUtil'

const idNumber = (birth: string) => `110101${birth}001`
test.each([
  ['on the birthday', ` ${idNumber('20080315')}x `, '2026-03-15', 18],
  ['the day before', idNumber('20080315') + 7, '2026-03-14', 17],
  ['born on a leap day, the day before', idNumber('20080229') + 7, '2026-02-28', 17],
  ['born on a leap day, the day after', idNumber('20080229') + 7, '2026-03-01', 18],
  ['born today', idNumber('20260301') + 7, '2026-03-01', 0],
  ['not born yet', idNumber('20260302') + 7, '2026-03-01', null],
  ['30 February', idNumber('20080230') + 7, '2026-03-01', null],
  ['month 13', idNumber('20081301') + 7, '2026-03-01', null],
  ['the year 50', idNumber('00500101') + 7, '2026-03-01', null],
  ['17 characters', idNumber('20080315'), '2026-03-01', null],
  ['a letter at the end', `${idNumber('20080315')}A`, '2026-03-01', null],
])('the age in an ID number: %s', (_case, number, today, age) => {
  const now = new Date(`${today}T00:00`)
  expect(IdCardUtil.getAgeFromIdCard(number, now)).toBe(age)
  expect(IdCardUtil.isUnder18ByIdCard(number, now)).toBe(age !== null && age < 18)
})
