/*
 * Lets a figure follow a butterfly with its eyes while light, dust and leaves fill the foreground.
 * Two clocks drive the drawing: dust and leaves repeat with every breath through `turn`, and the
 * butterfly repeats every five seconds through `seconds`. The pose uses the same five-second sine,
 * so a change to the flight's period must be made in both places.
 */
import type { CutScene } from '../kit/CutScene'
import { clear } from '../kit/colour'
import { blink, hold } from '../kit/motion'
import { dice } from '../kit/scenery'
import { ellipse, soft } from '../kit/shapes'

const TURN = 2 * Math.PI

/** Sunrise in the glasshouse, with a butterfly. */
export const cutScene: CutScene = {
  parts: [
    {
      breaths: 2,
      at(t) {
        // At 1.25 seconds the sine is 1. With `watch` at 1 the eyes then go to 0.9 and the head
        // tilts 4 degrees, just as the butterfly reaches its rightmost point, x = 750.
        const watch = hold(t, 0.1, 4.9, 0.6, 0.8)
        return {
          lookX: 0.9 * watch * Math.sin((TURN * t) / 5),
          lookY: -0.6 * watch,
          tilt: 4 * watch * Math.sin((TURN * t) / 5),
          brow: 0.4 * watch,
          joy: 0.2 * watch,
          gesture: hold(t, 1.4, 4.4, 0.8, 1),
          open: blink(t, 0.9, 3.4),
        }
      },
    },
  ],
  front(brush, turn, seconds) {
    const roll = dice(81)
    // Sunbeams through the panes.
    for (const [x, width] of [[60, 120], [270, 70], [480, 150]] as const)
      brush.flat(soft([[x, -40, true], [x + width, -40, true], [x + width + 420, 1040, true], [x + 300, 1040, true]]),
        brush.down(0, 900, clear('#ffe0b0', 0.17), clear('#ffe0b0', 0)))
    for (let i = 0; i < 46; i++) {
      const [x, y, size, phase] = [roll(0, 1000), roll(40, 900), roll(1.5, 4.5), roll()]
      const sway = TURN * (turn + phase)
      brush.flat(ellipse(x + Math.sin(sway) * 8, y + Math.cos(sway) * 6, size),
        clear('#fff3c8', 0.35 + 0.3 * Math.sin(sway)))
    }
    // The butterfly's path is a horizontal figure of eight.
    const way = (TURN * seconds) / 5
    const [x, y] = [500 + Math.sin(way) * 250, 190 + Math.sin(2 * way) * 46]
    // Gives 20 wingbeats per round. The width stays between 0.35 and 1, so the wings never shrink
    // to nothing.
    const beat = 0.35 + 0.65 * Math.abs(Math.sin(way * 10))
    for (const side of [-1, 1])
      brush.joint([x, y], { turn: 14 * Math.cos(way), wide: side * beat }, () => {
        // Only the right wing is outlined; a negative `wide` mirrors it for the left. `joint`
        // mirrors before it turns, so both wings tilt the same way.
        brush.form(soft([[x, y - 4], [x + 22, y - 40], [x + 48, y - 34], [x + 40, y - 6], [x + 4, y + 4]]), '#a6e3ff',
          { depth: 9, shade: '#5a6ad9' })
        brush.form(soft([[x, y], [x + 30, y + 4], [x + 32, y + 28], [x + 14, y + 28]]), '#d0b8ff',
          { depth: 8, shade: '#5a6ad9' })
      })
    brush.line(soft([[x, y - 14], [x, y + 20]], false), 6, '#2c2a5a')
    // Leaves in the foreground.
    brush.blurred(7, () => {
      for (const [fx, fy, bend, green] of [[-30, 1000, 1, '#1f5a4a'], [90, 1060, 0.7, '#2f7a56'],
        [1030, 1000, -1, '#1f5a4a'], [900, 1070, -0.6, '#37875a']] as const) {
        // Zero at both ends of a breath. The root stays put, the middle moves by up to 6 units and
        // the tip by up to 9.6.
        const swing = Math.sin(TURN * turn) * 6
        for (const lean of [0.2, 0.8, 1.4])
          brush.fold([[fx, fy], [fx + bend * 90 * lean + swing, fy - 190],
            [fx + bend * 210 * lean + swing * 1.6, fy - 330 + lean * 90]], 74, green)
      }
    })
  },
}
