import type { Frame, Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { openScreen, openStage } from './browser'
import { worldOf } from './visits'

const stage = await openStage()

const heard = (app: Frame) => app.locator('#heard').textContent()
/** Returns the buttons of an example on the kit page. */
const buttons = (app: Frame, example: string) => app.getByTestId(example).getByRole('button')

test('a button counts once, by hand and by keyboard, and a busy one waits', async () => {
  const { page, app } = await stage.phone({ kit: 'buttons' })
  const plain = buttons(app, 'DebounceButton')
  await plain.dblclick()
  expect(await heard(app)).toBe('DebounceButton ×1')
  // Retries, because a press too soon after the last one is ignored.
  await expect
    .poll(async () => {
      await plain.press('Enter')
      return heard(app)
    })
    .toBe('DebounceButton ×2')
  // A slow phone handles two quick taps far apart.
  await plain.evaluate(async button => {
    for (const value of [10_000, 10_200]) {
      await new Promise(resolve => setTimeout(resolve, 500))
      const click = new MouseEvent('click', { bubbles: true })
      button.dispatchEvent(Object.defineProperty(click, 'timeStamp', { value }))
    }
  })
  expect(await heard(app)).toBe('DebounceButton ×3')

  const join = buttons(app, 'PillButton, busy for two seconds')
  const width = async () => (await join.boundingBox())!.width
  const before = await width()
  await join.click()
  await join.click({ force: true })
  expect(await heard(app)).toBe('join ×1')
  expect(await width()).toBe(before)
  await expect.poll(() => join.getAttribute('aria-busy')).not.toBe('true')

  await buttons(app, 'PrimaryButton, disabled').click({ force: true })
  expect(await heard(app)).toBe('join ×1')
  await page.context().close()
})

test('a button that has just changed takes no press, an unchanged one takes all', async () => {
  const { page, app } = await stage.phone({ kit: 'buttons' })
  const place = app.getByTestId('Buttons that change in place')
  /**
   * Presses until the button has another title, and once more at that moment, with a finger that stays down for `held`
   * milliseconds. Returns what was heard.
   */
  const pressOn = (title: string, held: number) =>
    place.evaluate(
      async (node, { title, held }) => {
        const { left, width, bottom } = node.getBoundingClientRect()
        const at = { clientX: left + width / 2, clientY: bottom - 20 }
        const fire = (kind: string, buttons = 0) =>
          document
            .elementFromPoint(at.clientX, at.clientY)!
            .dispatchEvent(new MouseEvent(kind, { ...at, buttons, bubbles: true }))
        fire('click')
        while (!node.textContent.endsWith(title)) await new Promise(requestAnimationFrame)
        fire('mousedown', 1)
        await new Promise(resolve => setTimeout(resolve, held))
        fire('mouseup')
        fire('click')
        return document.getElementById('heard')!.textContent
      },
      { title, held },
    )
  await place.getByText('Next').click({ trial: true })
  expect(await pressOn('Order', 500)).toBe('next ×1')
  await place.getByText('Order').click({ trial: true })
  expect(await pressOn('Delete', 0)).toBe('ordered ×1')

  await app.getByText('+1').click({ clickCount: 5 })
  expect(await heard(app)).toBe('counted ×5')
  await page.context().close()
})

test('a double tap on a full-screen picture puts its button away once', async () => {
  const phone = await stage.phoneOf()
  const { app, page, person } = phone
  const { portrait } = worldOf(stage, person)
  await openScreen(phone, 'MediaFullScreenPage', { mediaType: 'image', mediaUri: portrait })
  await app.getByTestId('close').click({ trial: true })
  await app.getByTestId('medium').dblclick()
  await app.getByTestId('close').waitFor({ state: 'detached' })
  await page.context().close()
})

test('the marker of a switch goes to what was pressed', async () => {
  const { page, app } = await stage.phone({ kit: 'buttons' })
  const second = app.getByRole('tab', { name: 'my timbre' })
  await second.click()
  expect(await heard(app)).toBe('switch 1 ×1')
  expect(await second.getAttribute('aria-selected')).toBe('true')
  await page.context().close()
})

test('a picture that fails gives its place to another, and a tall one shows its top', async () => {
  const { page, app } = await stage.phone({ kit: 'pictures' })
  const failed = app.getByTestId('WWImage, failed: no holder, default, big, fallback, transparent')
  await expect.poll(() => failed.locator('img[src*="empty_error"]').count()).toBe(1)
  const tall = app
    .getByTestId('WWImage: a tall picture from its centre and from its top')
    .locator('img')
    .last()
  // The picture has 300 × 900 pixels, its box a width of 72 points.
  await expect.poll(async () => (await tall.boundingBox())!.height).toBe(216)
  await page.context().close()
})

test('an empty text is as high as a line, as on phones', async () => {
  const { page, app } = await stage.phone({ kit: 'widgets' })
  const box = await app
    .getByTestId('Text: empty, also with a limit of lines')
    .locator('> div')
    .last()
    .boundingBox()
  // Each line has 34 points.
  expect(box!.height).toBe(2 * 34)
  await page.context().close()
})

test('every choice of a list can be reached over the keyboard', async () => {
  const { page, app } = await stage.phone({ kit: 'inputs' })
  const fields = app.getByTestId('DropdownInput: choices, chosen, choices only, plain')
  await fields.getByRole('textbox').nth(1).click()
  await fields.getByTestId('dropdown-arrow').nth(1).click()
  await app.getByRole('radio', { name: 'Hill' }).click()
  expect(await heard(app)).toBe('Hill ×1')
  await page.context().close()
})

test('a dialog leaves before its answer runs, and only those close who may', async () => {
  const { page, app } = await stage.phone({ kit: 'dialogs', os: 'android' })
  const things = app.getByTestId('Over the whole screen')
  const open = async (name: string): Promise<Locator> => {
    await things.getByText(name, { exact: true }).click()
    const dialog = app.getByRole('alertdialog').last()
    await dialog.getByText('OK').click({ trial: true })
    return dialog
  }
  const told = (what: string) => expect.poll(() => heard(app)).toBe(`${what} ×1`)

  let dialog = await open('Alert')
  await dialog.getByText('Cancel').dblclick()
  await told('Alert: cancelled')
  await open('Alert')
  await page.keyboard.press('Escape')
  await told('Alert: closed')

  dialog = await open('Message')
  await dialog.getByText('OK').click()
  await told('Message: second')

  dialog = await open('Forced message')
  await page.keyboard.press('Escape')
  await dialog.getByText('OK').click()
  await told('Forced message: pressed')
  expect(await dialog.isVisible()).toBe(true)
  await page.context().close()
})
