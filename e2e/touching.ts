import { expect } from 'vitest'
import { gestureFor } from '../sandbox/testing/hand'
import type { Role } from '../sandbox/world/types'
import type { OutfitPack } from '../src/page/touch/OutfitPack'
import { atRest, type Phone } from './browser'
import { realTime } from './slowTime'

const EVENTS = { down: 'mousePressed', move: 'mouseMoved', up: 'mouseReleased' } as const

/**
 * Performs the gesture that a part of the role's first outfit reacts to, at the place where it is drawn. The events
 * have timestamps of their own, so that a tap stays short on a busy machine.
 */
export async function touch({ page, app }: Phone, { outfits }: Role, part: string) {
  const { slots } = outfits[0]!.interaction as unknown as OutfitPack
  const { x, y, width, height } = (await app.locator('canvas').boundingBox())!
  const side = Math.min(width, height)
  const [left, top] = [x + (width - side) / 2, y + (height - side) / 2]
  const browser = await page.context().newCDPSession(page)
  let time = Date.now()
  for (const { kind, point, lasts } of gestureFor(slots.find(({ id }) => id === part)!)) {
    await browser.send('Input.dispatchMouseEvent', {
      type: EVENTS[kind],
      x: left + point[0] * side,
      y: top + point[1] * side,
      button: 'left',
      buttons: kind === 'up' ? 0 : 1,
      clickCount: 1,
      timestamp: realTime(time) / 1000,
    })
    time += lasts
    await page.waitForTimeout(Math.max(0, time - Date.now()))
  }
  await browser.detach()
}

/** Turns the phone and waits for the end of the animation: until then, clicks could hit the frame's buttons. */
export async function turn({ page }: Phone) {
  await page.getByLabel('Turn', { exact: true }).click()
  await atRest(page.locator('#phone'))
}

/** Pinches with two fingers at the mouse position; a negative `turn` enlarges. */
export async function pinch({ page, app }: Phone, turn: number) {
  const hand = await app.evaluateHandle(() => {
    const hand = { isDown: false }
    for (const type of ['touchstart', 'touchmove', 'touchend'])
      document.addEventListener(type, () => {
        hand.isDown = type !== 'touchend'
      })
    return hand
  })
  await page.keyboard.down('Control')
  for (let step = 0; step < 4; step++) await page.mouse.wheel(0, turn / 4)
  await page.keyboard.up('Control')
  await expect.poll(() => hand.evaluate(({ isDown }) => isDown)).toBe(false)
}

type Finger = 'thumb' | 'other'

/** Returns a function that puts fingers on the screen, moves them, and lifts those that aren't named any more. */
export async function handsOn({ page }: Phone) {
  const browser = await page.context().newCDPSession(page)
  let down: string[] = []
  return async (places: Partial<Record<Finger, [x: number, y: number]>>) => {
    const names = Object.keys(places)
    const type =
      names.length > down.length ? 'touchStart' : names.length < down.length ? 'touchEnd' : 'touchMove'
    down = names
    const touchPoints = Object.entries(places).map(([name, [x, y]]) => ({
      ...{ x, y },
      id: name === 'thumb' ? 0 : 1,
    }))
    await browser.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
}

/** Resolves when the microphone is open and the first recorded sound was sent to the server. */
export async function isHeard({ page }: Phone) {
  const browser = await page.context().newCDPSession(page)
  await browser.send('Network.enable')
  const BINARY = 2
  await new Promise<void>(resolve =>
    browser.on('Network.webSocketFrameSent', ({ response }) => response.opcode === BINARY && resolve()),
  )
  await browser.detach()
}
