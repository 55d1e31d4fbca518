/*
 * Sets a steady upward look and paints a foreground in which nothing moves. The star's two trails,
 * its glow and its sparks all start from the point (640, 196), so moving the star means changing
 * that point in each of them. The telescope follows, and blurred grass goes over its legs.
 */
import type { CutScene } from '../kit/CutScene'
import { clear, mix } from '../kit/colour'
import { dice } from '../kit/scenery'
import { ellipse, soft } from '../kit/shapes'

/** The first star of the evening, and a shooting star. */
export const cutScene: CutScene = {
  parts: [{ breaths: 1, at: () => ({ joy: 0.3, gesture: 1, lookX: 0.7, lookY: -1, tilt: 5, mouth: 0.3, brow: 0.5,
    blush: 0.5 }) }],
  still: 0.6,
  front(brush) {
    const roll = dice(121)
    brush.fold([[1000, 30], [830, 110], [640, 196]], 9, '#fff6d8e0')
    brush.fold([[900, 82], [780, 134], [640, 196]], 13, '#ffe0a866')
    brush.glow(640, 196, 70, '#fff0c0', 1)
    // Sparks scatter up and to the right of the star, on the side of the trails: x from 640 to
    // 900, y from 44 to 218.
    for (let i = 0; i < 16; i++) brush.flat(ellipse(640 + roll(0, 260), 196 - roll(0, 130) + roll(-22, 22),
      roll(1, 3.4)), '#fff3cfb3')
    // Her telescope
    brush.line(soft([[800, 800], [730, 1040]], false), 13, '#3a2548')
    brush.line(soft([[800, 800], [800, 1040]], false), 13, '#4a2f58')
    brush.line(soft([[800, 800], [870, 1040]], false), 13, '#3a2548')
    // The tube is laid out level and then turned anticlockwise, which raises its wide right end.
    // Its shading doesn't turn with it, because canvas shadow offsets ignore the transform.
    brush.joint([800, 780], { turn: -38 }, () => {
      brush.form(soft([[700, 756, true], [900, 744, true], [900, 812, true], [700, 802, true]]), '#d9a05a',
        { depth: 20, shade: '#6a3550', lit: '#fff0c0' })
      brush.form(soft([[890, 734, true], [936, 732, true], [936, 824, true], [890, 822, true]]), '#f2c67a',
        { depth: 16, shade: '#6a3550' })
      brush.form(soft([[664, 764, true], [706, 760, true], [706, 798, true], [664, 794, true]]), '#8a5a58',
        { depth: 12, shade: '#3a2548' })
    })
    // Grass and small flowers in the foreground.
    brush.blurred(2.5, () => {
      for (let i = 0; i < 130; i++) {
        const x = roll(-40, 1040)
        const high = roll(70, 200)
        const lean = roll(-40, 40)
        brush.fold([[x, 1040], [x + lean * 0.3, 1040 - high * 0.6], [x + lean, 1040 - high]], roll(8, 15),
          mix('#1a1440', '#6a3f7a', roll(0, 0.7)))
        // Every seventh blade carries a flower. 1.257 radians is a fifth of a circle, so the five
        // petals form an even ring around the blade's tip.
        if (i % 7 === 0) for (let k = 0; k < 5; k++) brush.flat(ellipse(x + lean + Math.sin(k * 1.257) * 8,
          1036 - high + Math.cos(k * 1.257) * 8, 6), clear('#ffd3e2', 0.9))
      }
    })
  },
}
