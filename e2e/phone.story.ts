import { expect, test } from 'vitest'
import { openScreen, openStage } from './browser'

const stage = await openStage()

test('the home screen turns with the phone', async () => {
  const { page, app } = await stage.phone()
  await app.getByTestId('ChatPage').waitFor()
  const size = () => app.evaluate(() => [innerWidth, innerHeight])
  expect(await size()).toEqual([390, 844])
  await page.getByLabel('Turn', { exact: true }).click()
  expect(await size()).toEqual([844, 390])
  await page.context().close()
})

/** Returns the pairs of controls and texts on the home screen that overlap. */
const covered = (home: Element) => {
  const things = [...home.querySelectorAll('[role="button"], [data-testid="caption"]')]
    .map(thing => ({ name: thing.getAttribute('data-testid'), thing, box: thing.getBoundingClientRect() }))
    .filter(({ name, box }) => name && box.height > 0)
  return things.flatMap(({ name, thing, box }, at) =>
    things
      .slice(at + 1)
      .filter(other => !thing.contains(other.thing))
      .filter(({ box: { left, right } }) => left < box.right && box.left < right)
      .filter(({ box: { top, bottom } }) => top < box.bottom && box.top < bottom)
      .map(other => `${name} and ${other.name}`),
  )
}

test('on screens of all sizes, upright and lying, the home has room for all its controls', async () => {
  stage.sandbox.trouble.habits = ['wordy']
  const { page, app, person } = await stage.phoneOf()
  // The id takes a single line, although its parent has no width.
  const mark = app.getByText(String(person.id), { exact: true })
  await expect.poll(async () => (await mark.boundingBox())?.height).toBeLessThan(8)
  await app.getByTestId('scene').click()
  await app.getByTestId('interaction').waitFor()
  await page.setViewportSize({ width: 1500, height: 1300 })
  const home = app.getByTestId('ChatPage')
  const resize = async (width: number, height: number) => {
    const size = { width: `${width}px`, height: `${height}px` }
    await page.locator('iframe').evaluate((frame, given) => Object.assign(frame.style, given), size)
    await expect.poll(() => home.evaluate(view => view.clientWidth)).toBe(width)
  }
  for (const [width, height] of [
    [320, 568],
    [375, 667],
    [430, 932],
    [1180, 820],
  ] as const) {
    await resize(width, height)
    expect(await home.evaluate(covered), `${width} × ${height}`).toEqual([])
  }
  // Half a phone's screen, with the role panel open.
  await resize(360, 380)
  await app.getByTestId('current-role').click()
  await app.getByTestId('role-panel').waitFor()
  await expect.poll(() => home.evaluate(covered)).toEqual([])
  stage.sandbox.trouble.habits = []
  await page.context().close()
})

/** Returns the texts of a screen with their font sizes. */
const texts = (screen: Element) =>
  [...screen.querySelectorAll('*')]
    .filter(view => !view.childElementCount && view.textContent)
    .map(view => `${view.textContent}: ${getComputedStyle(view).fontSize}`)

test('an open screen follows a window that becomes narrower, as if it had opened there', async () => {
  const phone = await stage.phoneOf()
  const { page, app } = phone
  const form = app.getByTestId('RoleCreatePage')
  const open = async () => {
    await openScreen(phone, 'RoleCreatePage')
    await form.getByTestId('field-voice').waitFor()
  }
  const resize = (width: string) =>
    page.locator('iframe').evaluate((frame, given) => Object.assign(frame.style, { width: given }), width)
  await resize('320px')
  await open()
  const narrow = await form.evaluate(texts)
  await page.keyboard.press('Escape')
  await form.waitFor({ state: 'detached' })
  await resize('390px')
  await open()
  expect(await form.evaluate(texts)).not.toEqual(narrow)
  await resize('320px')
  await expect.poll(() => form.evaluate(texts)).toEqual(narrow)
  await page.context().close()
})

test('on an unfolded phone in landscape the face stays free beside the open role panel', async () => {
  const { page, app } = await stage.phoneOf({}, { os: 'android', keys: 'three', size: '589x736' })
  await app.getByTestId('scene').waitFor()
  await page.getByLabel('Turn', { exact: true }).click()
  await app.getByTestId('scene').click()
  await app.getByTestId('current-role').click()
  await app.getByTestId('role-panel').waitFor()
  for (const name of ['role-setting', 'moments', 'selfie', 'interaction', 'share']) {
    const { x, width } = (await app.getByTestId(name).boundingBox())!
    const place = await app.getByTestId('ChatPage').boundingBox()
    const fromCentre = Math.abs(x + width / 2 - place!.x - place!.width / 2)
    expect(fromCentre, name).toBeGreaterThan(0.2 * place!.width)
  }
  await page.context().close()
})

test('the app goes on when it is left and opened again', async () => {
  const { page, app } = await stage.phone({ os: 'android' })
  await app.getByTestId('ChatPage').waitFor()
  // On the first screen the back key leaves the app.
  await page.keyboard.press('Escape')
  await app.getByLabel('Open the app').click()
  expect(await app.getByLabel('Open the app').count()).toBe(0)
  expect(await app.getByTestId('ChatPage').isVisible()).toBe(true)
  await page.context().close()
})

test('a phone remembers, a new one doesn’t', async () => {
  const { page, app } = await stage.phone()
  const kept = () => page.evaluate(() => localStorage.getItem('phone:global:note'))
  await app.getByTestId('ChatPage').waitFor()
  await app.evaluate(() => localStorage.setItem('phone:global:note', 'here'))
  await page.reload()
  expect(await kept()).toBe('here')
  page.on('dialog', dialog => dialog.accept())
  await page.getByLabel('New phone').click()
  await expect.poll(kept).toBeNull()
  await page.context().close()
})
