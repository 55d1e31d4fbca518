import { expect, test } from 'vitest'
import { openStage, type Phone, phoneOn } from './browser'
import { meet } from './talking'
import { pinch } from './touching'

const stage = await openStage()

/** Returns position and width of the role, in whole points. */
const role = async ({ app }: Phone) => {
  const { x, width } = (await app.locator('canvas').boundingBox())!
  return { x: Math.round(x), width: Math.round(width) }
}

test.each(['ios', 'android'] as const)('a hand moves and pinches the role, who stays so: %s', async os => {
  const phone = await stage.phone({ os })
  const { page, app } = phone
  await meet(phone)
  await app.locator('canvas').waitFor()
  const before = await role(phone)
  const { x, y, width, height } = (await app.getByTestId('scene').boundingBox())!
  const middle = [x + width / 2, y + height / 2] as const

  await page.mouse.move(...middle)
  await page.mouse.down()
  await page.mouse.move(middle[0] + 60, middle[1], { steps: 6 })
  // The role follows the finger exactly.
  await expect.poll(async () => (await role(phone)).x - before.x).toBe(60)
  // Rests before letting go, so that the role doesn't glide on.
  await page.waitForTimeout(150)
  await page.mouse.up()

  await pinch(phone, -40)
  await expect.poll(async () => (await role(phone)).width / before.width).toBeCloseTo(Math.exp(0.25), 1)
  const framed = await role(phone)
  // None of these gestures counted as a tap, which would hide the controls.
  expect(await app.getByTestId('chat-text-entry').isVisible()).toBe(true)

  await page.reload()
  const again = await phoneOn(page)
  await again.app.locator('canvas').waitFor()
  await expect.poll(() => role(again)).toEqual(framed)
  await page.context().close()
})

test('the role holds still while the app is away, even when it was left between two clips', async () => {
  const phone = await stage.phone()
  await meet(phone)
  const clip = await phone.app.evaluateHandle(
    () =>
      new Promise<HTMLVideoElement>(resolve => {
        const { play } = HTMLVideoElement.prototype
        HTMLVideoElement.prototype.play = function () {
          HTMLVideoElement.prototype.play = play
          const playing = play.call(this)
          Object.defineProperty(document, 'visibilityState', { value: 'hidden' })
          document.dispatchEvent(new Event('visibilitychange'))
          resolve(this)
          return playing
        }
      }),
  )
  await expect
    .poll(() => clip.evaluate(({ paused, ended }) => ({ paused, ended })))
    .toEqual({ paused: true, ended: false })
  await phone.page.context().close()
})
