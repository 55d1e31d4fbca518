import type { Frame, Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { endAndReturn, openStage, type PhoneOptions, picture } from './browser'
import { readAnswer } from './readAnswer'
import { meet } from './talking'

const PORTRAIT = 'sandbox/world/media/girl/outfit-1/portrait.webp'

const stage = await openStage({ pace: 0.2 })

/** Opens a new phone with the composer open. */
async function writing(options?: PhoneOptions) {
  const phone = await stage.phone(options)
  await meet(phone)
  await phone.app.getByTestId('chat-text-entry').click()
  await phone.app.getByTestId('chat-input').waitFor()
  return phone
}

const isKeyboardUp = (app: Frame) => app.locator('#keyboard.up').isVisible()

/** On Android, a view that extends beyond its parents can be tapped but not scrolled. */
const isInsideAll = (part: Locator) =>
  part.evaluate(node => {
    const { left, top, width, height } = node.getBoundingClientRect()
    const [x, y] = [left + width / 2, top + height / 2]
    for (let around = node.parentElement; around; around = around.parentElement) {
      const box = around.getBoundingClientRect()
      if (x < box.left || x > box.right || y < box.top || y > box.bottom) return false
    }
    return true
  })

test('the return key sends, and the keyboard stays for the next words', async () => {
  const phone = await writing()
  const { app, page } = phone
  expect(await app.getByText('send', { exact: true }).count()).toBe(1)
  await app.getByTestId('chat-input').fill('Good evening')
  stage.sandbox.trouble.latency = 300
  await page.keyboard.press('Enter')
  await page.keyboard.type('Good to see you')
  await readAnswer(stage, phone, 'Good evening')
  stage.sandbox.trouble.latency = 0
  await page.keyboard.press('Enter')
  await readAnswer(stage, phone, 'Good to see you')
  // A tap on the reply keeps the keyboard open.
  await app.getByTestId('reply-text').click()
  expect(await app.getByTestId('chat-input').inputValue()).toBe('')
  expect(await isKeyboardUp(app)).toBe(true)
  await picture(phone, 'composer-answered')
  // In the enlarged composer the return key adds a line.
  await app.getByLabel('Larger input box').click()
  await app.getByTestId('chat-input').click()
  // It doesn't reach out of the screen.
  expect((await app.getByTestId('chat-input').boundingBox())!.y).toBeGreaterThan(0)
  await page.keyboard.type('One')
  await page.keyboard.press('Enter')
  await page.keyboard.type('two')
  expect(await app.getByTestId('chat-input').inputValue()).toBe('One\ntwo')
  // Opening a panel shrinks the composer and closes the keyboard.
  await app.getByTestId('composer').getByLabel('Reply suggestions').click()
  await expect.poll(() => isKeyboardUp(app)).toBe(false)
  await page.context().close()
})

test.each(['ios', 'android'] as const)(
  'a photo and a wish go with a text, and a closed composer keeps it: %s',
  async os => {
    const phone = await writing({ os })
    const { app, page } = phone
    await page.keyboard.type('Look')
    await app.getByTestId('composer').getByLabel('Gallery').click()
    await app.getByText('Allow', { exact: true }).click()
    // The panel has opened completely.
    await expect.poll(() => isInsideAll(app.getByTestId('album-photo').first())).toBe(true)
    await app.getByTestId('album-photo').nth(1).click()
    await picture(phone, `composer-album-${os}`)
    await app.getByTestId('album-confirm').click()
    // Until the keyboard covers the album, the photo moves the buttons below it.
    await app.getByTestId('album-confirm').waitFor({ state: 'detached' })
    await app.getByTestId('composer').getByLabel('Outfits').click()
    await app.getByText('Blossom night').click()
    await app.getByTestId('clothing-confirm').click()
    expect(await app.getByTestId('chat-input').inputValue()).toBe('Look Put on Blossom night')
    await app.getByTestId('clothing-confirm').waitFor({ state: 'detached' })
    expect(await isKeyboardUp(app)).toBe(true)
    // The back key closes the keyboard and the composer.
    await app.evaluate(() => window.phone?.back())
    await app.getByTestId('chat-text-entry').getByText('Look Put on Blossom night').click()
    // The cursor is at the end of the draft.
    await app.getByTestId('chat-input').press('!')
    // Nothing can be sent while the photo is uploading.
    await app.getByTestId('photo-attachment').getByRole('progressbar').waitFor({ state: 'detached' })
    await app.getByTestId('chat-input').press('Enter')
    await app.getByTestId('photo-attachment').waitFor({ state: 'detached' })
    await readAnswer(stage, phone, 'Look Put on Blossom night!')
    // The history shows photo and text; a long press copies the text.
    await app.getByTestId('history').click()
    await app.getByTestId('history-photo').waitFor()
    await picture(phone, `composer-history-${os}`)
    await app.getByTestId('ChatHistoryPage').getByText('Look Put on Blossom night!').click({ delay: 700 })
    await app.getByText('Content copied').waitFor()
    // The user's own photo has no AI logo.
    await app.getByTestId('history-photo').click()
    const viewer = app.getByTestId('MediaPreview')
    const isLoaded = (shown: HTMLImageElement) => shown.complete && shown.naturalWidth > 0
    await expect.poll(() => viewer.locator('img').last().evaluate(isLoaded)).toBe(true)
    await picture(phone, `composer-photo-${os}`)
    expect(await viewer.getByLabel('AI', { exact: true }).count()).toBe(0)
    await page.context().close()
  },
)

test('a phone that ends or redraws the app costs neither words nor the photo that was being taken', async () => {
  const phone = await writing({ os: 'android', memory: 'little' })
  const { app, page } = phone
  await page.keyboard.type('Look')
  await app.getByTestId('composer').getByLabel('Gallery').click()
  await app.getByText('Allow', { exact: true }).click()
  const chooser = page.waitForEvent('filechooser')
  await app.getByText('Take Photo').click()
  await app.getByText('Only this time').click()
  await (await chooser).setFiles(PORTRAIT)
  await app.getByTestId('photo-attachment').waitFor()
  await app.getByTestId('photo-attachment').getByRole('progressbar').waitFor({ state: 'detached' })
  await picture(phone, 'composer-after-the-camera')
  await page.getByRole('button', { name: 'Another text size' }).click()
  await expect.poll(() => app.getByTestId('chat-input').inputValue()).toBe('Look')

  // The app is killed in the background. Hours later its start deletes other copies of pictures.
  await page.addInitScript(() => {
    const { now } = Date
    Date.now = () => now() + 7_200_000
  })
  await endAndReturn(phone)
  await expect.poll(() => app.getByTestId('chat-input').inputValue()).toBe('Look')
  await app.getByTestId('chat-input').press('Enter')
  await readAnswer(stage, phone, 'Look')
  const rounds = [...stage.sandbox.chats].flatMap(({ person }) => person.rounds)
  expect(rounds.findLast(({ said }) => said === 'Look')?.photo).toBeTruthy()
  await page.context().close()
})

test('keys alone lead to the scene, to the words and to the tools beside them', async () => {
  const { page, app } = await stage.phone()
  const press = async (name: string, role: 'button' | 'radio' = 'button') => {
    const control = app.getByRole(role, { name, exact: true })
    await control.waitFor()
    while (!(await control.evaluate(node => node === document.activeElement)))
      await page.keyboard.press('Tab')
    await page.keyboard.press('Enter')
  }
  await press('Touch the screen')
  await press('Type a message')
  await press('Outfits')
  await press('Blossom night', 'radio')
  await press('OK')
  const field = app.getByTestId('chat-input')
  await expect.poll(() => field.inputValue()).toBe('Put on Blossom night')
  await page.context().close()
})
