import { expect, test } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { RealNameGate } from './IdentifyService'

const gateFor = (answers: unknown[], requiresRealNameAuth = true) =>
  new RealNameGate({ askForUser: async () => answers.shift() as never, requiresRealNameAuth })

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
