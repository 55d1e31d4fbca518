/*
 * Holds one cheerful pose and paints a foreground without motion of its own. Lanterns and sparks
 * go first, the table over them, and the cups, plate and dumplings on top of the table. The order
 * of these blocks alone decides what stands in front, so moving one changes what it hides.
 */
import type { CutScene } from '../kit/CutScene'
import { clear } from '../kit/colour'
import { dice } from '../kit/scenery'
import { both, ellipse, soft } from '../kit/shapes'

/** The lantern feast, with the table set. */
export const cutScene: CutScene = {
  parts: [{ breaths: 1, at: () => ({ joy: 1, open: 0.04, mouth: 0.9, gesture: 1, ears: 0.8, tilt: -4, blush: 1,
    brow: 0.6 }) }],
  still: 0.6,
  front(brush) {
    const roll = dice(111)
    // Lanterns on strings
    for (const [from, sag, to] of [[-40, 120, 560], [440, 150, 1050]] as const) {
      brush.line(soft([[from, 10], [(from + to) / 2, sag], [to, 10]], false), 2.5, '#2a1630')
      for (let i = 1; i < 6; i++) {
        const x = from + ((to - from) * i) / 6
        // The lanterns follow half a sine wave. On the first string, with sag 120, the middle one
        // gets 10 + 110 + 24 = 144; its top, at 125, hangs just under the string.
        const y = 10 + (sag - 10) * Math.sin((Math.PI * i) / 6) + 24
        // For i from 1 to 5 the index runs 1, 2, 3, 4, 0, so no colour repeats on a string.
        const colour = ['#ff7a5c', '#ffcf5c', '#7fd6b4', '#ff9cc0', '#8fb8ff'][i % 5]!
        brush.glow(x, y, 74, colour, 0.45)
        brush.flat(soft(both([[x, y - 19], [x + 18, y - 13], [x + 18, y + 13], [x, y + 19]], x)),
          brush.around(x, y + 4, 26, '#fffbe6', colour))
      }
    }
    for (let i = 0; i < 50; i++) brush.glow(roll(0, 1000), roll(100, 860), roll(4, 12), '#ffae5c', 0.9)
    // In the foreground: the table with cups and dumplings.
    brush.flat(soft([[-60, 890, true], [500, 868], [1060, 890, true], [1060, 1060, true], [-60, 1060, true]]),
      brush.down(870, 1000, '#9a5a48', '#4a2434'))
    for (const [x, y, size, glaze] of [[130, 884, 1.2, '#7fb8c9'], [276, 902, 1, '#f2e6d8'],
      [744, 900, 1.05, '#e8a08a'], [890, 886, 1.25, '#a8c98a']] as const) {
      brush.blurred(3, () => brush.line(soft([[x, y - 70 * size], [x + 13, y - 96 * size], [x - 9, y - 124 * size],
        [x + 7, y - 152 * size]], false), 9, '#fff6ee52'))
      brush.form(soft(both([[x, y - 48 * size], [x + 45 * size, y - 48 * size], [x + 34 * size, y - 8 * size],
        [x, y]], x)), glaze, { depth: 15 * size })
      // Three units narrower than the cup on either side (times `size`), which leaves a rim of
      // glaze around the drink.
      brush.flat(ellipse(x, y - 48 * size, 42 * size, 9 * size), '#c9803f')
    }
    brush.form(ellipse(510, 930, 130, 26), '#f2e6d8', { depth: 12 })
    // The back row of three comes first; the last two sit lower, over the gaps, and overlap it.
    for (const [x, y] of [[440, 908], [510, 900], [580, 908], [476, 922], [546, 922]] as const) {
      brush.form(soft(both([[x, y - 32], [x + 30, y - 12], [x + 34, y + 8], [x, y + 15]], x)), '#fff6ea',
        { depth: 13, shade: '#b98a8a' })
      brush.fold([[x - 13, y - 20], [x, y - 9], [x + 13, y - 20]], 5, clear('#b98a8a', 0.6))
    }
  },
}
