/*
 * Describes one still scene: a constant pose, shown at half a second, and a foreground painted
 * from back to front. `front` takes no time values, so nothing in it moves. The boats are drawn
 * sharp, and the pier comes last through `blurred`, covering what lies beneath it.
 */
import type { CutScene } from '../kit/CutScene'
import { clear } from '../kit/colour'
import { dice } from '../kit/scenery'
import { ellipse, soft } from '../kit/shapes'

/** All boats are home: the pier and a calm sea at night. */
export const cutScene: CutScene = {
  parts: [{ breaths: 1, at: () => ({ joy: 0.35, gesture: 0.4, lookX: 0.7, lookY: -0.8, tilt: 4, ears: 0.5 }) }],
  still: 0.5,
  front(brush) {
    const roll = dice(101)
    // A shooting star
    brush.fold([[470, 40], [350, 92], [240, 150]], 7, '#ffffffcc')
    brush.glow(240, 150, 34, '#ffffff', 0.9)
    // Sleeping boats with a light in each.
    for (const [x, y, size] of [[120, 572, 1], [246, 560, 0.66], [880, 578, 1.1]] as const) {
      brush.line(soft([[x, y], [x, y - 92 * size]], false), 4 * size, '#1c2048')
      brush.flat(soft([[x + 4, y - 88 * size, true], [x + 46 * size, y - 14 * size, true],
        [x + 4, y - 14 * size, true]]), '#d9d4ee')
      brush.flat(soft([[x - 50 * size, y - 8 * size, true], [x + 58 * size, y - 8 * size, true],
        [x + 36 * size, y + 16 * size, true], [x - 34 * size, y + 16 * size, true]]), '#8a3f4a')
      // Light is added to the colours already on the canvas, so this has to follow the hull, whose
      // upper edge it brightens.
      brush.glow(x - 12 * size, y - 18 * size, 46 * size, '#ffd06a', 0.9)
      // Opacity falls from 0.34 in the first streak to 0.115 in the sixth. Left and right ends are
      // rolled separately, which keeps the streaks uneven.
      for (let i = 0; i < 6; i++) brush.line(soft([[x - roll(6, 34), y + 26 + i * 9],
        [x + roll(6, 34), y + 26 + i * 9]], false), 2.4, clear('#ffd88a', 0.34 - i * 0.045))
    }
    // In the foreground: the pier's rail and a coil of rope.
    brush.blurred(3, () => {
      for (const x of [40, 300, 700, 960]) {
        brush.flat(soft([[x - 24, 780, true], [x + 24, 780, true], [x + 28, 1040, true], [x - 28, 1040, true]]),
          brush.across([x - 28, 0], [x + 28, 0], '#5a4468', '#1f1a3a'))
        brush.flat(ellipse(x, 780, 25, 9), '#8a709a')
      }
      // The rope hangs lower across a wider gap: its middle is at 896 for 260 units and at 910 for
      // 400.
      for (const [from, to] of [[40, 300], [300, 700], [700, 960]] as const)
        brush.line(soft([[from, 818], [(from + to) / 2, 870 + (to - from) * 0.1], [to, 818]], false), 13, '#c9a88a')
    })
  },
}
