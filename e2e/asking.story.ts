import { expect, test } from 'vitest'
import { giveCommonPast } from '../sandbox/Past'
import { Viewpoint } from '../sandbox/Viewpoint'
import { openStage, type Phone, picture, pressSlowly, SMALL_WITH_KEYS } from './browser'
import { say } from './talking'

const stage = await openStage({ pace: 0.1 })

const PORTRAIT = 'sandbox/world/media/girl/outfit-1/portrait.webp'

/** Changes the simulated world: "day" starts the next day, "finish" completes all orders. */
const steer = (name: string) => fetch(`${stage.sandbox.address}/sandbox/${name}`, { method: 'POST' })

async function lookAway({ app }: Phone) {
  await app.evaluate(() => window.phone!.leave(true))
  await app.evaluate(() => window.phone!.leave(false))
}

test('a role shows a picture when it is asked to, and gives diamonds for seven days', async () => {
  const phone = await stage.phoneOf({ diamonds: 50 }, { os: 'ios' })
  const { app, person } = phone
  await app.getByTestId('scene').click()
  await say(phone, 'Can you send me a photo of you?')
  await app.getByTestId('photo-pill').click()
  // Who has a photo open as its price changes reads the new one before they pay it.
  const [photo] = stage.sandbox.cast.first.photos!
  Object.assign(photo!, { price: 25 })
  await app.getByTestId('photo-unlock').click()
  await app.getByTestId('ChatPhotoUnlockModal').getByText('25', { exact: true }).waitFor()
  // The payment succeeds, but its response is lost: the app has to check again and show the picture.
  stage.sandbox.trouble.nextRequest('/api/user/chatPhoto/unlock', 'unanswered')
  await pressSlowly(app.getByTestId('photo-unlock'))
  await app.getByTestId('photo-save').waitFor()
  expect(person.diamonds).toBe(25)
  await app.getByTestId('photo-close').click()
  await app.getByTestId('history').click()
  await app.getByTestId('history-clear').waitFor()
  await picture(phone, 'asking-1-history')
  await app.getByTestId('history-back').click()
  await app.getByTestId('ChatHistoryPage').waitFor({ state: 'detached' })

  for (let passed = 0; passed < 7; passed++) {
    if (passed) {
      await steer('day')
      // Once a day the check-in opens by itself when the app returns to the foreground.
      await lookAway(phone)
    } else await app.getByTestId('checkin').click()
    await app.getByTestId('checkin-claim').click()
    await expect.poll(() => person.checkins.length).toBe(passed + 1)
    if (passed === 6) await picture(phone, 'asking-2-seven-days')
    await app.getByTestId('checkin-close').click()
  }
  expect(person.diamonds).toBe(425)
  await phone.page.context().close()
})

test('a selfie, a picture together and a drama are ordered over a bad line, and arrive in Moments', async () => {
  const { sandbox } = stage
  const phone = await stage.phoneOf(
    { diamonds: 100 },
    { os: 'android', market: 'china', lang: 'zh-CN', ...SMALL_WITH_KEYS },
  )
  const { app, page, person } = phone
  giveCommonPast(person, sandbox.cast.first, new Viewpoint(sandbox.address, 'zh-CN'), 60)
  await app.getByTestId('scene').click()
  const choose = async (what: string) => {
    await app.getByTestId('selfie').click()
    await app.getByTestId(`capture-${what}`).click()
  }
  /** Closes the notice that the order was accepted, and checks the remaining diamonds. */
  const accepted = async (diamonds: number) => {
    await app.getByTestId('generating-ok').click()
    await app.getByTestId('GeneratingNotice').waitFor({ state: 'detached' })
    expect(person.diamonds).toBe(diamonds)
  }
  const generate = app.getByTestId('generate')

  // Prices that couldn't be loaded come once the phone is online.
  const line = page.locator('#offline')
  await line.click()
  await app.getByTestId('selfie').click()
  await app.getByTestId('capture-selfie').click({ trial: true })
  await line.click()
  await app.getByTestId('capture-selfie').click()
  sandbox.trouble.nextRequest('/api/badge/role/selfie', 'unanswered')
  await generate.click()
  await accepted(90)

  // Without a portrait the app opens the gallery at once.
  const chooser = page.waitForEvent('filechooser')
  await choose('together')
  await (await chooser).setFiles(PORTRAIT)
  sandbox.trouble.refuse('/api/badge/role/selfie', 4290, 'Too many wishes')
  await generate.click()
  await app.getByText('Too many wishes').waitFor()
  await pressSlowly(generate)
  await accepted(75)

  await choose('drama')
  await generate.getByText('60').waitFor()
  // The order button is visible without scrolling.
  const keys = (await app.locator('#keys').boundingBox())!
  const bottom = async () => {
    const { y, height } = (await generate.boundingBox())!
    return y + height
  }
  await expect.poll(bottom).toBeLessThan(keys.y)
  // On a small screen dragging a portrait to delete it covers the others; a mere tap must not delete.
  const face = app.getByTestId('portrait-1')
  await face.hover()
  const { x, y } = (await face.boundingBox())!
  await page.mouse.down()
  const words = (await app.getByText('拖到这里删除').boundingBox())!
  expect(words.y + words.height).toBeLessThan(keys.y)
  await page.mouse.move(x + 30, y + 40)
  await page.mouse.up()
  await picture(phone, 'asking-3-drama')
  sandbox.trouble.nextRequest('/api/badge/role/shortDrama/apply', 'garbled')
  await generate.click()
  await accepted(15)

  // The order may have been accepted: the app doesn't send it again for a minute.
  sandbox.trouble.nextRequest('/api/badge/role/selfie', 'lost')
  await choose('selfie')
  await generate.click()
  await app.getByText('尚未收到确认').waitFor()
  await pressSlowly(generate)
  await picture(phone, 'asking-4-unconfirmed')
  // The sheet stays open while the order is looked up.
  await expect.poll(() => generate.getAttribute('aria-busy')).toBe('false')
  for (const sheet of [generate, app.getByTestId('capture-selfie')]) {
    await app.evaluate(() => window.phone!.back())
    await sheet.waitFor({ state: 'detached' })
  }
  expect(person.diamonds).toBe(15)

  await steer('finish')
  await app.getByTestId('moments').click()
  const newest = (index: number) => app.getByTestId('moment').nth(index)
  await newest(0).getByText('01:00').waitFor()
  await newest(1).getByText('我们两个在一起的样子').waitFor()
  await newest(2).getByText('你想看我').waitFor()
  await picture(phone, 'asking-5-moments')
  await page.context().close()
})
