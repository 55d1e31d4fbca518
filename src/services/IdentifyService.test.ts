import { expect, test } from 'vitest'
import { appEvents } from '../core/AppEvents'
import { IdCardUtil } from './IdCardUtil'
import { RealNameGate } from './IdentifyService'
import { TextCheckUtil } from './TextCheckUtil'

const gateFor = (answers: unknown[], requiresRealNameAuth = true) =>
  new RealNameGate({ api: { commonPost: async () => answers.shift() as never }, requiresRealNameAuth })

test.each([
  ['an adult', { isCertified: true, age: 30 }, true],
  ['17', { isCertified: true, age: 17 }, undefined],
  ['17 as text', { isCertified: true, age: '17' }, undefined],
  ['no age', { isCertified: true, age: null }, true],
  ['an empty age', { isCertified: true, age: '' }, true],
  ['words as age', { isCertified: true, age: 'abc' }, true],
  ['not certified', { isCertified: false, age: 30 }, undefined],
])('the gate opens for certified adults: %s', async (_case, user, isCertified) =>
  expect(await gateFor([user]).queryResult()).toEqual({ isCertified, age: user.age }),
)

test('a failure tells nothing and forgets nothing; a sign-out forgets, also what is still on its way', async () => {
  const gate = gateFor([{ isCertified: true, age: 30 }, undefined, {}, { isCertified: true }])
  gate.registerLoginEvent()
  await gate.queryResult()
  expect(await gate.queryResult()).toBeUndefined()
  expect(await gate.queryResult()).toBeUndefined()
  expect(gate.identify.isCertified).toBe(true)
  const late = gate.queryResult()
  appEvents.emit('logout_success')
  await late
  expect(gate.identify).toEqual({})
  expect(await gateFor([], false).queryResult()).toEqual({ isCertified: true })
})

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

test('a name loses its emoji and keeps everything else', () =>
  expect(TextCheckUtil.removeEmojis('李🇨🇳 A👨‍👩‍👧‍👦n👩🏽‍🚀n·7️⃣7#*❤️🏴󠁧󠁢󠁥󠁮󠁧󠁿-é🏿')).toBe('李 Ann·7#*-é'))
