import { expect, test } from 'vitest'
import { inviteCode } from '../sandbox/api/invitation'
import { HOUR, MINUTE } from '../src/core/time'
import { openScreen, openStage, picture } from './browser'
import { readAnswer } from './readAnswer'
import { say } from './talking'

const stage = await openStage()
stage.sandbox.trouble.habits = ['behind', 'expiring']

/**
 * Waits for an element, and returns its id if a tap at its centre would hit it at once, else "nothing": a double tap on
 * the button before must not press it.
 */
async function touchAtOnce(id: string) {
  const find = () => document.querySelector(`[data-testid="${id}"]`)
  // Observes the document: on a busy machine the next frame would be too late.
  await new Promise<void>(resolve => {
    new MutationObserver((_changes, watch) => {
      if (!find()) return
      watch.disconnect()
      resolve()
    }).observe(document, { childList: true, subtree: true })
  })
  const { x, y, width, height } = find()!.getBoundingClientRect()
  return document.elementFromPoint(x + width / 2, y + height / 2) === find() ? id : 'nothing'
}

test('a role is found by topic, order or word, and speaks at home; a friend is thanked', async () => {
  const friend = stage.sandbox.welcome({ isGuest: false, email: 'mika@home.example' })
  const phone = await stage.phoneOf({ email: 'ada@home.example' }, { os: 'android' })
  const { page, app, person } = phone
  await openScreen(phone, 'SquarePage')
  const card = app.getByTestId(/^role-\d+$/).first()
  await card.hover()
  await picture(phone, 'square')
  const { y } = (await card.boundingBox())!
  await page.mouse.wheel(0, 300)
  await expect.poll(async () => (await card.boundingBox())?.y).toBe(y - 300)
  // A wheel or trackpad turns the page as a finger does.
  await page.mouse.wheel(300, 0)
  const second = app.getByRole('tab').nth(1)
  await expect.poll(() => second.getAttribute('aria-selected')).toBe('true')
  const makers = app.getByRole('tab', { name: 'Makers' })
  await makers.click()
  await expect.poll(() => makers.getAttribute('aria-selected')).toBe('true')
  await app.getByTestId('sort').click()
  await app.getByTestId('sort-newest').click()

  const touched = app.evaluate(touchAtOnce, 'search-field')
  await app.getByTestId('search').click()
  expect(await touched).toBe('nothing')
  const field = app.getByTestId('search-field')
  await field.fill('street lamps')
  await field.press('Enter')
  const found = app
    .getByTestId('CharacterSearchPage')
    .getByTestId(/^role-\d+$/)
    .first()
  await found.waitFor()
  await field.fill('')
  await app.getByText('street lamps', { exact: true }).click()
  await found.click()
  await picture(phone, 'square-role')
  await app.getByTestId('unlock').click()
  await app.getByTestId('role-unlocked-next').click()
  await app.getByTestId('save').click()
  await app.getByTestId('IdsPage').waitFor({ state: 'detached' })
  await app.getByTestId('scene').click()
  await say(phone, 'Tell me a story')
  await readAnswer(stage, phone, 'Tell me a story')
  await picture(phone, 'square-talk')

  await openScreen(phone, 'InvitationPage')
  await app.getByTestId('add-inviter').click()
  // A keyboard that composes letters, such as one for pinyin.
  await app.getByTestId('inviter-code').focus()
  const code = inviteCode(friend).toLowerCase()
  const keyboard = await page.context().newCDPSession(page)
  for (let end = 1; end <= code.length; end++) {
    const text = code.slice(0, end)
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
  }
  await keyboard.send('Input.insertText', { text: code })
  await app.getByTestId('inviter-code').press('Enter')
  await app.getByText(`Invited by: ${friend.name}-${inviteCode(friend)}`).waitFor()
  await picture(phone, 'invitation')
  await app.getByTestId('share-link').click()
  const sheet = app.getByRole('alertdialog', { name: 'Share with others' })
  await sheet.getByText(`code=${inviteCode(person)}`).waitFor()
  await sheet.getByText('Cancel').click()
  expect([friend.movements?.at(-1)?.diamonds, person.movements?.at(-1)?.diamonds]).toEqual([60, 60])
  await page.context().close()
})

test('after a long absence pictures of roles get new addresses, even if the first request fails', async () => {
  const { trouble } = stage.sandbox
  // The app takes them for expired at once.
  trouble.urlsLast = MINUTE
  const phone = await stage.phoneOf({}, { os: 'ios' })
  const { page, app } = phone
  await openScreen(phone, 'SquarePage')
  const address = () =>
    app
      .getByTestId(/^role-\d+$/)
      .first()
      .locator('img[src*="/media/"]')
      .last()
      .getAttribute('src')
  const old = await address()
  trouble.urlsLast = HOUR
  await page.getByRole('button', { name: 'Home screen' }).click()
  trouble.refuse('/api/character/getCharacterList', 500)
  await app.getByLabel('Open the app').click()
  await expect.poll(address).not.toBe(old)
  await page.context().close()
})
