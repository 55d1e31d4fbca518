import { setTimeout as pause } from 'node:timers/promises'
import { gestureFor } from '../sandbox/testing/hand'
import type { Role } from '../sandbox/world/types'
import type { OutfitPack } from '../src/page/chat/interaction/OutfitPack'
import type { Phone } from './browser'

/** A hand finds a part of the role where it is drawn, and does with it what her first outfit wants. */
export async function touch({ page, app }: Phone, { outfits }: Role, part: string) {
  const { slots } = outfits[0]!.interaction as unknown as OutfitPack
  const { x, y, width, height } = (await app.locator('canvas').boundingBox())!
  const side = Math.min(width, height)
  const [left, top] = [x + (width - side) / 2, y + (height - side) / 2]
  for (const { kind, point, lasts } of gestureFor(slots.find(({ id }) => id === part)!)) {
    await page.mouse.move(left + point[0] * side, top + point[1] * side)
    if (kind !== 'move') await page.mouse[kind]()
    await pause(lasts)
  }
}
