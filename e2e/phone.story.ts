import { afterAll, beforeAll, expect, test } from 'vitest'
import { Stage } from './browser'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

test('the home screen turns with the phone', async () => {
  const { page, app } = await stage.phone()
  await app.getByTestId('ChatPage').waitFor()
  const size = () => app.evaluate(() => [innerWidth, innerHeight])
  expect(await size()).toEqual([390, 844])
  await page.getByLabel('Turn', { exact: true }).click()
  expect(await size()).toEqual([844, 390])
  await page.context().close()
})

test('the app goes on when it is left and opened again', async () => {
  const { page, app } = await stage.phone({ os: 'android' })
  await app.getByTestId('ChatPage').waitFor()
  // Nothing is left to go back to on the first screen: Android leaves the app.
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
