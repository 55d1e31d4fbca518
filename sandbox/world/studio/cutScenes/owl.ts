/*
 * Plays three parts in which a figure reads, smiles, then nods off and starts awake, above a
 * foreground that moves with the breath. The poses are built from `hold` envelopes used as
 * factors, so a value returns to rest when its envelope reaches zero. The foreground depends on
 * `turn` alone and looks the same at 0 and 1, which lets parts join without a jump.
 */
import type { CutScene } from '../kit/CutScene'
import { clear } from '../kit/colour'
import { blink, hold } from '../kit/motion'
import { dice } from '../kit/scenery'
import { both, ellipse, roundBox, soft } from '../kit/shapes'

const TURN = 2 * Math.PI

/** The owl reads and falls asleep over the page. */
export const cutScene: CutScene = {
  parts: [
    {
      breaths: 2,
      at(t) {
        const read = hold(t, 0, 5, 0.7, 0.7)
        return { lookY: 0.9 * read, lookX: read * 0.7 * Math.sin((TURN * t) / 2.5), lift: -6 * read,
          open: (1 - 0.12 * read) * blink(t, 1.2, 3.8) }
      },
    },
    {
      breaths: 2,
      at(t) {
        const read = hold(t, 0, 5, 0.7, 0.7)
        const smile = hold(t, 1.4, 4.2, 0.6, 0.8)
        // Smiling also lifts the eyes from the page: with both envelopes at 1, `lookY` is 0.8 -
        // 0.5 = 0.3.
        return { lookY: 0.8 * read - 0.5 * smile, lookX: -0.4 * read, joy: 0.5 * smile, tilt: 2.4 * smile,
          brow: 0.6 * smile, blush: 0.5 * smile, open: blink(t, 1.5, 4.1) }
      },
    },
    {
      breaths: 3,
      at(t) {
        const nod = hold(t, 0.4, 4.6, 2.4, 0.22)
        const wake = hold(t, 4.5, 7.2, 0.14, 1.2)
        // The eyelid factors multiply: a full nod leaves 0.02 open, and a full `wake` without nod
        // gives 1.45, wide with surprise. The nod has to fade before the widening can show.
        return {
          open: (1 - nod * 0.98) * (1 + 0.45 * wake) * blink(t, 5.8),
          lift: -16 * nod + 9 * wake,
          tilt: 4 * nod,
          lookY: 0.7 * nod,
          brow: wake,
          ears: wake,
          mouth: 0.4 * hold(t, 4.5, 5.6, 0.14, 0.5),
          shoulders: 0.8 * wake,
        }
      },
    },
  ],
  front(brush, turn) {
    // The specks drift smoothly only if they get the same rolls in every frame, so `roll` is made
    // anew here from a fixed number.
    const roll = dice(91)
    for (let i = 0; i < 44; i++) {
      const [x, y, size, phase] = [roll(0, 1000), roll(40, 800), roll(1.2, 3.4), roll()]
      const sway = TURN * (turn + phase)
      brush.flat(ellipse(x + Math.sin(sway) * 7, y + Math.cos(sway) * 5, size),
        clear('#ffe0a8', 0.3 + 0.25 * Math.sin(sway)))
    }
    // The open book in the candle's light.
    const breath = ((1 - Math.cos(TURN * turn)) / 2) * 4
    const y = 800 - breath
    brush.glow(500, y - 20, 240, '#ffcf8a', 0.3)
    brush.form(soft(both([[500, y + 26], [620, y - 6], [752, y + 14, true], [746, y + 156, true], [620, y + 138],
      [500, y + 166]])), '#8c3350', { depth: 16, shade: '#3a1638' })
    for (const side of [-1, 1])
      brush.form(
        soft([[500, y + 18, true], [500 + side * 110, y - 18], [500 + side * 236, y + 6, true],
          [500 + side * 232, y + 136, true], [500 + side * 112, y + 116], [500, y + 148, true]]),
        brush.across([500, 0], [500 + side * 240, 0], '#d9b898', '#fff3dc', '#f2dcc0'),
        { depth: 14, shade: '#a8806a' },
      )
    // The sixth row stops at 150 units instead of 208, like the short last line of a paragraph.
    for (const side of [-1, 1])
      for (let row = 0; row < 6; row++)
        brush.line(soft([[500 + side * 34, y + 34 + row * 16 - 6], [500 + side * 120, y + 14 + row * 16],
          [500 + side * (row === 5 ? 150 : 208), y + 26 + row * 16]], false), 4, '#8a6a5a66')
    // Books in the foreground.
    brush.blurred(4, () => {
      for (const [x, base, colours] of [[-40, 1010, ['#5a3a6a', '#a8604a', '#4a5a8a']],
        [800, 1020, ['#4a6a6a', '#8c3350', '#c98a5a']]] as const)
        for (const [i, colour] of colours.entries()) {
          // Each higher book starts 9 units further right and is 18 narrower, so the stack stays
          // centred. Steps of 56 leave a gap of 4 between books 52 high.
          brush.flat(roundBox(x + i * 9, base - 64 - i * 56, 240 - i * 18, 52, 8), colour)
          brush.flat(roundBox(x + i * 9 + 20, base - 64 - i * 56, 12, 52, 2), '#ffcf7066')
        }
    })
  },
}
