import { setTimeout as pause } from 'node:timers/promises'
import type { Role } from '../sandbox/world/types'
import type { OutfitPack, OutfitSlot } from '../src/page/chat/interaction/OutfitPack'
import type { Phone } from './browser'

type Point = [x: number, y: number]

const slotsOf = ({ outfits }: Role, outfit: number) =>
  (outfits[outfit]!.interaction as unknown as OutfitPack).slots

/** A spot of a region that no nearer region of its kind disputes: the middle of its first polygon. */
const middle = ({ regions }: OutfitSlot): Point => {
  const corners = regions[0]!
  const mean = (axis: 0 | 1) => corners.reduce((sum, corner) => sum + corner[axis], 0) / corners.length
  return [mean(0), mean(1)]
}

/** A hand on the role: it finds a part where the outfit is drawn, and does with it what the outfit wants. */
export async function touch({ page, app }: Phone, role: Role, part: string, outfit = 0) {
  const slot = slotsOf(role, outfit).find(({ id }) => id === part)!
  const picture = (await app.locator('canvas').boundingBox())!
  const side = Math.min(picture.width, picture.height)
  const [left, top] = [picture.x + (picture.width - side) / 2, picture.y + (picture.height - side) / 2]
  const [x, y] = middle(slot)
  const move = (dx = 0, dy = 0) => page.mouse.move(left + (x + dx) * side, top + (y + dy) * side)
  const { gesture } = slot
  await move()
  if (gesture.kind === 'poke')
    for (let tap = 0; tap < gesture.count; tap++) {
      await page.mouse.down()
      await pause(40)
      await page.mouse.up()
      await pause(80)
    }
  else {
    await page.mouse.down()
    const steps = gesture.kind === 'rub' ? gesture.durationMs / 25 : 8
    for (let step = 1; step <= steps; step++) {
      if (gesture.kind === 'rub') await move(0.03 * Math.sin(step / 2), 0.01 * Math.cos(step))
      else await move(0, (-1.3 * gesture.distance * step) / steps)
      await pause(30)
    }
    await page.mouse.up()
  }
}
