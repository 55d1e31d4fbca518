/*
 * Combines a fixed pose with a foreground of lamps, scattered petals and two blurred branches,
 * painted in that order. `front` uses no time values, so the lamps and petals keep their places.
 * Petals stay clear of a circle in the middle of the picture, while the branches enter from beyond
 * its edges.
 */
import type { CutScene } from '../kit/CutScene'
import { clear } from '../kit/colour'
import { dice } from '../kit/scenery'
import { ellipse, type Point, soft } from '../kit/shapes'

/** The blossom feast: lamps rise, petals fall. */
export const cutScene: CutScene = {
  parts: [{ breaths: 1, at: () => ({ joy: 0.5, gesture: 1, ears: 0.6, lookX: -0.6, lookY: -0.7, tilt: -4, blush: 0.5,
    mouth: 0.25 }) }],
  still: 0.6,
  front(brush) {
    const roll = dice(71)
    for (const [x, y, size] of [[180, 420, 26], [290, 250, 18], [420, 150, 12], [690, 210, 15], [800, 380, 24],
      [880, 180, 18], [90, 200, 16]] as const) {
      brush.glow(x, y, size * 6, '#ff9c3c', 0.5)
      // The gradient's centre lies below the middle of the lamp, so the lower part is brightest
      // and the top edge nears the outer orange.
      brush.flat(soft([[x - size * 0.7, y - size], [x + size * 0.7, y - size], [x + size, y + size * 0.7],
        [x, y + size], [x - size, y + size * 0.7]]), brush.around(x, y + size * 0.6, size * 1.8, '#fffbe0', '#ffd27a',
        '#f0883c'))
    }
    const petal = (x: number, y: number, size: number, turn: number, colour: string) =>
      brush.joint([x, y], { turn }, () =>
        brush.flat(soft([[x, y - size, true], [x + size * 0.6, y - size * 0.1], [x, y + size * 0.8],
          [x - size * 0.6, y - size * 0.1]]), colour),
      )
    // Draws at most 70 petals, because one that falls in the circle is dropped, not moved. A
    // centre at (495, 740) is 200 units away and skipped; (700, 600) is about 214 away and drawn.
    for (let i = 0; i < 70; i++) {
      const [x, y] = [roll(0, 1000), roll(40, 900)]
      // No petals in front of her face.
      if (Math.hypot(x - 495, y - 540) < 210) continue
      petal(x, y, roll(5, 11), roll(0, 360), clear(i % 2 ? '#ffd3e2' : '#ff9cc0', roll(0.5, 0.95)))
    }
    // A branch in the foreground.
    brush.blurred(5, () => {
      for (const branch of [
        [[-40, 40], [90, 90], [190, 70], [300, 110]],
        [[1040, 700], [930, 760], [860, 740], [760, 800]],
      ] as Point[][]) {
        brush.line(soft(branch, false), 17, '#2a1638')
        for (const [x, y] of branch) {
          for (let i = 0; i < 10; i++) {
            // Rolled once and kept, so that the blossom and its yellow middle share one position
            // and size.
            const [bx, by, size] = [x + roll(-70, 70), y + roll(-40, 60), roll(15, 30)]
            brush.flat(ellipse(bx, by, size), ['#ffb7d0', '#ff9cc0', '#ffdce8'][i % 3]!)
            brush.flat(ellipse(bx, by, size * 0.28), '#ffe6a8')
          }
        }
      }
    })
  },
}
