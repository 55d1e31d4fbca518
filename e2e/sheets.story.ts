import type { Frame, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openStage } from './browser'

const stage = await openStage()

const heard = (app: Frame) => app.locator('#heard').textContent()

/** Drags the sheet down by one of its rows, and rests before letting go. */
async function pull(page: Page, row: Locator, distance: number) {
  const { x, y } = (await row.boundingBox())!
  await page.mouse.move(x + 10, y + 5)
  await page.mouse.down()
  await page.mouse.move(x + 10, y + 5 + distance, { steps: 10 })
  // A resting finger still moves a little. That last movement determines the speed, not the drag before.
  await page.waitForTimeout(100)
  await page.mouse.move(x + 10, y + 4 + distance)
  await page.mouse.up()
}

test('a sheet follows the finger, and a choice counts once', async () => {
  const { page, app } = await stage.phone({ kit: 'sheets' })
  const sheet = app.getByTestId('ActionSheetList')
  const row = sheet.getByText('Upload audio files')
  const open = async () => {
    // The second click must not press anything in the sheet.
    await app.getByText('ActionSheetList', { exact: true }).first().dblclick()
    // Waits for the end of the animation.
    await row.click({ trial: true })
  }
  const top = async () => (await sheet.boundingBox())!.y
  await open()
  const place = await top()

  // After a short drag the sheet returns, and the row isn't pressed.
  await pull(page, row, 60)
  await expect.poll(async () => Math.abs((await top()) - place)).toBeLessThan(1)
  expect(await heard(app)).toBe('')
  await pull(page, row, 250)
  await expect.poll(() => heard(app)).toBe('ActionSheetList: closed ×1')

  await open()
  await row.dblclick()
  await page.mouse.click(550, 200)
  await expect.poll(() => heard(app)).toBe('ActionSheetList: Upload audio files ×1')

  // A finger that trembles presses, too.
  await open()
  await pull(page, row, 12)
  await expect.poll(() => heard(app)).toBe('ActionSheetList: Upload audio files ×2')
  await page.context().close()
})

test('no closed sheet is left lying over the screen', async () => {
  const { page, app } = await stage.phone({ kit: 'sheets', os: 'android' })
  const sheet = app.getByTestId('ActionSheetList')
  const row = app.getByText('Upload audio files')
  // The back key closes it while a finger drags it.
  await app.getByText('ActionSheetList', { exact: true }).first().click()
  await row.click({ trial: true })
  const { x, y } = (await row.boundingBox())!
  await page.mouse.move(x + 10, y + 5)
  await page.mouse.down()
  await page.mouse.move(x + 10, y + 65, { steps: 5 })
  await app.evaluate(() => window.phone?.back())
  await page.mouse.move(x + 10, y + 70, { steps: 5 })
  await page.mouse.up()
  await sheet.waitFor({ state: 'detached' })
  expect(await heard(app)).toBe('ActionSheetList: closed ×1')

  await app.getByText('That can’t be drawn').click()
  await expect.poll(() => heard(app)).toBe('That can’t be drawn: closed ×1')

  // The owner doesn't remove it: it comes back.
  await app.getByText('Still wanted after it has closed').click()
  await expect
    .poll(async () => {
      await page.mouse.click(550, 200)
      return heard(app)
    })
    .toMatch(/^Still wanted: closed ×[2-9]/)
  await page.context().close()
})

test('a picture over the whole screen that can’t be had leaves by itself', async () => {
  const { page, app } = await stage.phone({ kit: 'sheets' })
  await app.getByText('ImageAlertModal, without its picture').click()
  await expect.poll(() => heard(app)).toBe('ImageAlertModal, without its picture: closed ×1')
  await page.context().close()
})

test('a text that is too long can’t be left; nobody hears so of pinyin that becomes characters', async () => {
  const { page, app } = await stage.phone({ kit: 'inputs' })
  await app.getByText('TextInputModal, too long').click()
  const editor = app.getByTestId('TextInputModal')
  const count = () => editor.getByTestId('typed-length').textContent()
  const field = editor.getByRole('textbox')
  const finish = (options = {}) => editor.getByText('Complete').click(options)
  expect(await count()).toBe('More than 640 words')
  await finish()
  await app.getByText('The number of words has exceeded').waitFor()

  await field.fill('A lamp '.repeat(28))
  await expect.poll(count).toBe('196 words')
  const told = editor.getByTestId('typed-length').evaluate(async node => {
    const counts = new Set<string>()
    while (!counts.has('197 words')) {
      await new Promise(requestAnimationFrame)
      counts.add(node.textContent)
    }
    return [...counts]
  })
  const input = await page.context().newCDPSession(page)
  await Promise.all([
    input.send('Input.imeSetComposition', { text: 'denglong', selectionStart: 8, selectionEnd: 8 }),
    input.send('Input.insertText', { text: '灯' }),
  ])
  expect((await told).join()).not.toContain('More')
  expect(await field.inputValue()).toMatch(/lamp 灯$/)
  await expect
    .poll(async () => {
      // A press too soon after the last one is ignored.
      if (!(await heard(app))) await finish({ timeout: 300 }).catch(() => {})
      return heard(app)
    })
    .toBe('TextInputModal, too long: closed ×1')
  await page.context().close()
})

test('one of several options is marked, confirmed once, and in view when the sheet comes again', async () => {
  const { page, app } = await stage.phone({ kit: 'pickers' })
  const open = app.getByRole('button', { name: 'PickerStyleModal' })
  await open.click()
  const option = app.getByRole('radio', { name: /^Like a letter/ })
  await option.click()
  await option.getByText('It is late.').waitFor()
  await app.getByTestId('option-confirm').click()
  await option.waitFor({ state: 'detached' })
  expect(await heard(app)).toBe('PickerStyleModal: 5 ×1')
  await open.click()
  await expect.poll(async () => (await option.boundingBox())?.y).toBeLessThan(600)
  expect(await option.getAttribute('aria-checked')).toBe('true')
  await page.context().close()
})
