import { afterAll, beforeAll, expect, test } from 'vitest'
import { inviteCode } from '../sandbox/api/invitation'
import { openScreen, picture, Stage } from './browser'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

test('roles are found by topic, by order and by a word that the phone keeps; a friend is thanked', async () => {
  const friend = stage.sandbox.welcome({ isGuest: false, email: 'mika@home.example' })
  const phone = await stage.phoneOf({ email: 'ada@home.example' }, { os: 'android' })
  const { page, app, person } = phone
  await openScreen(phone, 'SquarePage')
  await app
    .getByTestId(/^role-\d+$/)
    .first()
    .waitFor()
  await picture(phone, 'square')
  const makers = app.getByRole('tab', { name: 'Makers' })
  await makers.click()
  await expect.poll(() => makers.getAttribute('aria-selected')).toBe('true')
  await app.getByTestId('sort').click()
  await app.getByTestId('sort-newest').click()

  await app.getByTestId('search').click()
  const field = app.getByTestId('search-field')
  await field.fill('lamp')
  await field.press('Enter')
  const found = app
    .getByTestId('CharacterSearchPage')
    .getByTestId(/^role-\d+$/)
    .first()
  await found.waitFor()
  await field.fill('')
  await app.getByText('lamp', { exact: true }).click()
  await found.click()
  await app.getByTestId('RoleDetailNewPage').waitFor()

  await openScreen(phone, 'InvitationPage')
  await app.getByTestId('add-inviter').click()
  await app.getByTestId('inviter-code').fill(inviteCode(friend).toLowerCase())
  await app.getByTestId('inviter-code').press('Enter')
  await app.getByText(`Invited by: ${friend.name}-${inviteCode(friend)}`).waitFor()
  await picture(phone, 'invitation')
  expect([friend.movements?.at(-1)?.diamonds, person.movements?.at(-1)?.diamonds]).toEqual([60, 60])
  await page.context().close()
})
