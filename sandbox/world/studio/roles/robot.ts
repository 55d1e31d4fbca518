/*
 * Draws a robot with a leafy sprout on its head and a glowing jar in its hand, and the glasshouse
 * behind it. The exported `drawing` holds the light, the head circle and named spots as fixed
 * numbers, beside two functions that paint with the brush. Painting order is depth: `figure`
 * paints the body, then the sleeve, the head and last the jar, so later shapes cover earlier ones.
 * The pose shifts points by small multiples, and `body` and `figure` must derive the same shoulder
 * height from it. The outfit, 0 or 1, picks the clothes, the hat and the time of day.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze, ridge, sky, stars } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

const IVORY = '#f6ecda'
const SHADE = '#7d6c9c'
const LEAF = '#7ccf7a'
const GLASS = '#161d3a'
const GLOW = '#a8ffd9'
const CLAY = '#e08a5a'
/**
 * Indexed by the outfit number. `body` takes its entry without a check, so a further outfit needs
 * a further entry here.
 */
const CLOTHES = [
  { cloth: '#4f9a78', dark: '#24564f', seam: '#d9f2c0', scarf: CLAY },
  { cloth: '#5a78c9', dark: '#2c3a7d', seam: '#ffe6a8', scarf: '#ffd06a' },
]

/**
 * Negative `ears` lets the leaf droop much further than positive `ears` raises it: -0.5 turns it
 * by 31, but 1 only by -14. Multiplying by `side` mirrors the movement for the other leaf.
 */
function leaf(brush: Brush, side: 1 | -1, pose: Pose) {
  const droop = Math.max(0, -pose.ears)
  const turn = side * (droop * 62 - Math.max(0, pose.ears) * 14 + pose.late * 3)
  const shape: Point[] = [[503, 190], [520, 160], [560, 138], [612, 136, true], [596, 172], [556, 200]]
  const vein: Point[] = [[506, 190], [552, 168], [592, 148]]
  brush.joint([500, 192], { turn }, () => {
    brush.form(soft(onSide(side, shape)), side > 0 ? LEAF : mix(LEAF, '#3f9a6a', 0.3),
      { depth: 16, shade: '#2c6a5a' })
    brush.line(soft(onSide(side, vein), false), 3, clear('#e6ffd0', 0.55))
  })
}

/** Draws the sprout on its head, which shows its mood and blooms when it is happy. */
function sprout(brush: Brush, pose: Pose) {
  brush.joint([500, 240], { turn: pose.sway * 2 }, () => {
    brush.line(soft([[500, 246], [497, 216], [500, 188]], false), 9, '#5fae62')
    brush.part('leaves', () => {
      leaf(brush, -1, pose)
      leaf(brush, 1, pose)
    })
    // The flower follows the gesture, not the joy of the pose. Below 0.02 it is skipped, as its
    // petals would be scaled to almost nothing.
    const bloom = pose.gesture
    if (bloom < 0.02) return
    // Steps of 60 spread six petals over the full circle. While they grow they also twist by up to
    // 24, so at a bloom of 0.5 petal 2 stands at 132.
    for (let i = 0; i < 6; i++)
      brush.joint([500, 178], { turn: i * 60 + bloom * 24, wide: bloom, high: bloom }, () =>
        brush.form(soft([[500, 178], [487, 158], [500, 138], [513, 158]]), '#ffd3e8', { depth: 8, shade: '#d97aa8' }),
      )
    brush.joint([500, 178], { wide: bloom, high: bloom },
      () => brush.form(ellipse(500, 178, 11), '#ffd06a', { depth: 8 }))
  })
}

function eye(brush: Brush, side: 1 | -1, pose: Pose) {
  const x = 500 + side * 62 + pose.lookX * 9
  const y = 382 + pose.lookY * 8
  // Limits the opening to 0 to 1.25. A closed eye keeps 0.09 of its height, a slit of 3.24, and a
  // wide one reaches 45 and also gets 8 percent wider.
  const open = Math.min(1.25, Math.max(0, pose.open))
  const [w, h] = [27 * (open > 1 ? 1.08 : 1), 36 * Math.max(0.09, open)]
  const joy = Math.max(0, pose.joy)
  const sad = Math.max(0, -pose.joy)
  brush.glow(x, y, 66, '#4fe0b0', 0.3)
  // A nearly closed eye in a happy face becomes an upward arc instead of a slit, and needs none of
  // the details below.
  if (open < 0.3 && joy > 0.3) {
    brush.line(soft([[x - 27, y + 8], [x, y - 18], [x + 27, y + 8]], false), 13, GLOW)
    return
  }
  const ball = ellipse(x, y, w, h)
  brush.flat(ball, brush.down(y - 36, y + 36, '#e6fff4', GLOW, '#5fdcb4'))
  // Highlight, cheek and lid are clipped to the eyeball, so the large dark shapes can reach beyond
  // it without painting over the visor.
  brush.inside(ball, () => {
    brush.flat(ellipse(x - 9, y - 14, 8, 9), '#ffffff')
    // A smile pushes a dark cheek up from below. Its top edge is at y + 36 - joy * 26: at the rim
    // of a normally open eye without joy, and at y + 10 with full joy.
    if (joy > 0.02) brush.flat(ellipse(x, y + 108 - joy * 26, 62, 72), GLASS)
    if (sad > 0.02) {
      // The lid of a sad eye sinks at its outer end. With full sadness that corner drops from y -
      // 36 to y - 2, the inner one only from y - 40 to y - 34.
      const lid = soft([[x - side * 50, y - 50, true], [x + side * 50, y - 50, true],
        [x + side * 44, y - 36 + sad * 34, true], [x - side * 40, y - 40 + sad * 6, true]])
      brush.flat(lid, GLASS)
    }
  })
}

function head(brush: Brush, pose: Pose) {
  // The sprout comes first, so that the shell covers the foot of its stem: the stem ends at 246
  // and the shell begins at 236.
  sprout(brush, pose)
  for (const side of [-1, 1] as const) {
    brush.form(ellipse(500 + side * 156, 378, 24, 40), mix(IVORY, CLAY, 0.75), { depth: 18, shade: SHADE })
    brush.form(ellipse(500 + side * 164, 378, 12, 22), IVORY, { depth: 10, shade: SHADE })
  }
  const shell = soft(both([[500, 236], [592, 244], [644, 300], [656, 380], [638, 466], [584, 508], [500, 514]]))
  brush.form(shell, brush.down(236, 514, '#fffaf0', IVORY, '#dccbd0'), { depth: 44, shade: SHADE, lit: '#fdffe4' })
  brush.line(soft([[440, 256], [500, 250], [560, 256]], false), 3, clear(SHADE, 0.35))
  const visor = soft(both([[500, 290], [578, 296], [618, 330], [624, 386], [606, 440], [566, 462], [500, 466]]))
  brush.form(visor, brush.down(290, 466, '#232c54', GLASS), { depth: 20, shade: '#0a0d22', lit: '#4a5a9a' })
  brush.inside(visor, () => {
    brush.flat(soft([[372, 280], [460, 270], [420, 370], [372, 420]]), '#ffffff0d')
    for (const side of [-1, 1] as const) {
      eye(brush, side, pose)
      const strength = 0.25 + pose.blush * 0.55
      // The named spot is larger than the painted blush, 30 by 26 against 15 by 8, and doesn't
      // depend on the pose.
      brush.spot('cheeks', ellipse(500 + side * 98, 428, 30, 26))
      brush.flat(ellipse(500 + side * 98, 428, 15, 8), clear('#ff9ab0', strength))
    }
    // Brows of light, only visible with an expression.
    brush.faint(Math.max(0, pose.brow) + Math.max(0, -pose.joy) * 0.8, () => {
      // Sadness tilts the brows: at a joy of -1 and a brow of 0, the inner end rises from 322 to
      // 316 and the outer one sinks from 324 to 334. Raising the brow lifts all three points.
      for (const side of [-1, 1])
        brush.line(
          soft([[500 + side * 40, 322 - pose.brow * 8 - Math.max(0, -pose.joy) * 6],
            [500 + side * 62, 318 - pose.brow * 10], [500 + side * 84,
            324 - pose.brow * 8 + Math.max(0, -pose.joy) * 10]], false),
          6,
          clear(GLOW, 0.85),
        )
    })
    // A positive bend pulls the middle of the mouth down into a smile. It is 8 at rest, 14 with
    // full joy and -8 with full sadness, which turns the smile into a frown. An open mouth ignores
    // it.
    const bend = 8 + Math.max(0, pose.joy) * 6 - Math.max(0, -pose.joy) * 16
    if (pose.mouth > 0.05) brush.flat(soft([[484, 428], [500, 428], [516, 428], [510, 432 + pose.mouth * 14],
      [500, 434 + pose.mouth * 18], [490, 432 + pose.mouth * 14]]), GLOW)
    else brush.line(soft([[486, 428], [500, 428 + bend], [514, 428]], false), 5.5, GLOW)
  })
}

/** Draws a ringed tube from the shoulder to the hand. */
function tube(brush: Brush, points: readonly Point[], width: number) {
  // Two strokes give the tube its roundness: a dark one in full width and a lighter one on top,
  // narrower and shifted up and left. For a width of 36, the light stroke is 26.64 wide and
  // shifted by 3.6 and 1.8.
  brush.line(soft(points, false), width, mix(IVORY, SHADE, 0.72))
  const lit = points.map(([x, y]): Point => [x - width * 0.1, y - width * 0.05])
  brush.line(soft(lit, false), width * 0.74, mix(IVORY, SHADE, 0.36))
}

function jar(brush: Brush, pose: Pose) {
  // Everything below, including the hand, is placed relative to x and y, so jar and hand rise
  // together. A full gesture lifts them from 646 to 620.
  const lift = pose.gesture * 26 + pose.breath * 3
  const [x, y] = [330, 646 - lift]
  brush.glow(x, y - 8, 190, '#8fe08a', 0.42 + pose.flicker * 0.03 + pose.gesture * 0.15)
  // The jar doesn't stand in the middle of the picture, so `both` gets x as its axis.
  const glass = soft(both([[x, y - 62], [x + 30, y - 58], [x + 42, y - 30], [x + 42, y + 30], [x + 32, y + 46],
    [x, y + 50]], x))
  brush.flat(glass, brush.around(x, y - 6, 76, '#fbffd6e6', '#d6ff9acc', '#8fe08a99', '#5fbf9a80'))
  brush.inside(glass, () => {
    brush.form(soft([[x - 50, y + 18], [x, y + 12], [x + 50, y + 18], [x + 50, y + 70], [x - 50, y + 70]]), '#7a4a3c',
      { depth: 12 })
    brush.joint([x, y + 16], { turn: pose.late * 5 }, () => {
      brush.line(soft([[x, y + 18], [x - 2, y - 6], [x + 2, y - 26]], false), 5, '#3f9a5a')
      brush.flat(soft([[x, y - 6], [x + 14, y - 22], [x + 30, y - 20, true], [x + 18, y - 4]]), '#5fc46a')
      brush.flat(soft([[x, y + 2], [x - 14, y - 12], [x - 30, y - 8, true], [x - 18, y + 6]]), '#4faf62')
      brush.flat(ellipse(x + 2, y - 32, 9), '#fffbe0')
    })
  })
  brush.line(soft([[x - 30, y - 40], [x - 34, y - 10], [x - 32, y + 20]], false), 6, '#ffffff80')
  brush.form(roundBox(x - 34, y - 74, 68, 17, 7), '#d9a05a', { depth: 9, shade: '#7a4a3c' })
  // The hand around the jar.
  brush.form(soft([[x + 20, y + 8], [x + 50, y - 4], [x + 62, y + 24], [x + 40, y + 54], [x + 10, y + 50],
    [x + 4, y + 30]]), IVORY, { depth: 18, shade: SHADE })
  for (const row of [18, 34]) brush.line(soft([[x + 8, y + row], [x + 30, y + row - 3]], false), 3, clear(SHADE, 0.6))
}

function body(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, dark, seam, scarf } = CLOTHES[outfit]!
  // Height of the shoulders. Points near the neck subtract it, while those from the waist down
  // stay fixed, so breathing stretches the trunk instead of moving the whole figure. `figure`
  // repeats the formula for the sleeve; change both together.
  const up = pose.breath * 4 + pose.shoulders * 9
  brush.form(roundBox(456, 496 - up, 88, 50, 12), '#8f80a8', { depth: 18, shade: '#4a3d6a' })
  // Painted before the trunk, which hides the start of the tube. Only the shoulder point moves;
  // the end stays at the hand on the hip.
  tube(brush, [[600, 612 - up], [660, 660], [672, 740], [640, 800]], 36)
  const trunk = soft(both([[500, 530 - up], [574, 540 - up], [630, 600 - up], [652, 700], [656, 820], [640, 1040],
    [500, 1050]]))
  brush.form(trunk, brush.down(530, 900, '#fffaf0', IVORY, '#cdbccb'), { depth: 52, shade: SHADE, lit: '#fdffe4' })
  // Dungarees
  const bib = soft(both([[500, 652], [556, 652], [572, 664], [580, 730], [662, 760], [664, 860], [650, 1050],
    [500, 1060]]))
  // The dungarees reach beyond the trunk, 664 against 656 at the side, and are cut off at its
  // outline.
  brush.inside(trunk, () => {
    for (const side of [-1, 1])
      brush.line(soft([[500 + side * 50, 666], [500 + side * 66, 600], [500 + side * 76, 530]], false), 24,
        mix(cloth, dark, 0.25))
    brush.form(bib, brush.down(650, 1000, cloth, mix(cloth, dark, 0.5)), { depth: 12, shade: dark })
    // Back of the pocket. Its front follows 14 lower, after the trowel and the twig, so that these
    // stand between the two.
    brush.form(roundBox(456, 690, 88, 72, [8, 8, 24, 24]), mix(cloth, '#ffffff', 0.08), { depth: 12, shade: dark })
    brush.line(soft([[464, 706], [536, 706]], false), 2.5, clear(seam, 0.7))
    // A trowel and a twig in the pocket.
    brush.line(soft([[520, 700], [524, 668]], false), 9, CLAY)
    brush.fold([[480, 700], [474, 672], [462, 654]], 10, LEAF)
    brush.form(roundBox(452, 704, 96, 60, [4, 4, 24, 24]), mix(cloth, '#ffffff', 0.06), { depth: 12, shade: dark })
    brush.line(soft([[458, 714], [542, 714]], false), 2.5, clear(seam, 0.7))
    brush.line(soft([[500, 800], [500, 1040]], false), 4, clear(dark, 0.6))
    brush.fold([[430, 800], [446, 860], [440, 960]], 14, clear(dark, 0.35))
    brush.fold([[574, 800], [560, 870], [572, 970]], 14, clear(dark, 0.35))
  })
  for (const side of [-1, 1]) brush.form(ellipse(500 + side * 48, 672, 11), CLAY, { depth: 9 })
  // Neckerchief
  const shade = mix(scarf, '#5a2a5a', 0.5)
  brush.part('scarf', () => brush.form(
    soft(both([[500, 526 - up], [566, 530 - up], [594, 550 - up], [560, 584 - up], [500, 594 - up]])), scarf,
    { depth: 22, shade },
  ))
  brush.form(soft([[500, 580 - up], [530, 592 - up], [520, 640 - up, true], [496, 616 - up], [470, 636 - up, true],
    [474, 592 - up]]), mix(scarf, shade, 0.2), { depth: 14, shade })
  // The knot goes on last, to cover the place where the tails meet the neckerchief.
  brush.form(ellipse(500, 586 - up, 15, 12), scarf, { depth: 10, shade })
  // The right hand rests on its hip.
  brush.form(ellipse(634, 806, 31, 27), IVORY, { depth: 18, shade: SHADE })
  brush.line(soft([[612, 800], [626, 804]], false), 3, clear(SHADE, 0.6))
  brush.line(soft([[612, 814], [628, 818]], false), 3, clear(SHADE, 0.6))
}

function hat(brush: Brush) {
  const straw = '#f2cf86'
  brush.form(soft(both([[500, 232], [590, 236], [680, 262], [704, 284], [640, 290], [500, 280]])), straw,
    { depth: 16, shade: '#9a6a4a' })
  const crown = soft(both([[500, 186], [556, 190], [590, 216], [600, 258], [500, 266]]))
  brush.form(crown, straw, { depth: 30, shade: '#9a6a4a' })
  brush.inside(crown, () => {
    // These lines and the band run from 390 to 610, wider than the crown, and are clipped to it.
    for (const row of [206, 222])
      brush.line(soft([[390, row + 14], [500, row], [610, row + 14]], false), 2.5, '#c99a5a80')
    brush.flat(soft([[390, 236], [500, 244], [610, 236], [610, 270], [500, 276], [390, 270]]), '#e0705a')
  })
}

/**
 * These places are fixed and don't follow the pose. They have to match what is painted: `body`
 * puts the resting hand at 634, 806, for example, and the `hand` spot lies at 632, 805.
 */
export const drawing: Drawing = {
  light: { x: 330, y: 640, colour: '#c8ff9a', reach: 420 },
  head: { x: 500, y: 336, reach: 236 },
  spots: { screen: [[500, 425, 122, 86]], hand: [[632, 805, 36, 34]], belly: [[500, 770, 100, 60]] },
  figure(brush, pose, outfit) {
    body(brush, pose, outfit)
    const up = pose.breath * 4 + pose.shoulders * 9
    // Same lift as the gesture gives the jar. The cuff takes all of it, the elbow about half and
    // the shoulder none, so the arm bends: with a full gesture the cuff goes from 686 to 660, the
    // elbow from 648 to 632.4.
    const raise = pose.gesture * 26
    const sleeve = soft([[440, 584 - up], [404, 600 - up], [374, 648 - raise * 0.6], [362, 686 - raise],
      [392, 704 - raise], [426, 668 - raise * 0.5], [452, 622 - up]])
    brush.part('sleeve', () => brush.form(sleeve, brush.across([370, 600], [450, 690], IVORY, '#cdbccb'),
      { depth: 20, shade: SHADE, lit: '#fdffe4' }))
    // The head tilts around the neck and rises with the pose, taking sprout and hat along.
    brush.joint([500, 530], { turn: pose.tilt * 1.3, y: -pose.lift - pose.breath * 3 }, () => {
      brush.part('head', () => {
        head(brush, pose)
        if (outfit === 1) hat(brush)
      })
      if (outfit === 0) return
      // The hat covers the lower part of the sprout that `head` has painted, so a smaller one is
      // painted again on top of it, 44 higher.
      brush.joint([500, 230], { y: -44, wide: 0.7, high: 0.7 }, () => sprout(brush, pose))
    })
    // The jar comes last because it is held in front of the body and the sleeve.
    brush.part('light', () => jar(brush, pose))
  },
  background(brush, outfit) {
    const isDawn = outfit === 1
    const roll = dice(11)
    sky(brush, isDawn ? '#2a2a6b' : '#0f1238', isDawn ? '#7a5a9c' : '#1f2f66', isDawn ? '#e09a8a' : '#2f5a78',
      '#16203f', '#0d0917')
    if (!isDawn) stars(brush, 8, 150, 400)
    brush.glow(330, 200, 260, isDawn ? '#ffd0a0' : '#cfe6ff', 0.32)
    brush.blurred(1.5, () => brush.flat(ellipse(330, 200, isDawn ? 60 : 46), isDawn ? '#ffe9c4' : '#eaf4ff'))
    ridge(brush, [[0, 480], [200, 440], [420, 480], [640, 430], [1000, 470]], isDawn ? '#6a4a86' : '#24406a',
      '#16203f')
    // Middle: the ribs and panes of a glasshouse.
    brush.blurred(1.6, () => {
      const frame = isDawn ? '#3a2c5c' : '#18254a'
      // The ribs lean towards the middle as they rise and meet at the top: the one at -40 passes
      // 273.2 at a height of 40, then ends at 500 like the others.
      for (const x of [-40, 130, 300, 500, 700, 870, 1040]) brush.line(soft([[x, 1000], [x, 330],
        [500 + (x - 500) * 0.42, 40], [500, -20]], false), x === 500 ? 9 : 12, frame)
      for (const y of [90, 210, 350, 520]) brush.line(soft([[-60, y + 50], [500, y - 36], [1060, y + 50]], false), 8,
        frame)
    })
    for (const [x, y, w] of [[150, 120, 120], [560, 70, 110], [720, 230, 120]] as const)
      brush.flat(soft([[x, y, true], [x + w * 0.5, y - 8, true], [x + w * 0.2, y + 130, true],
        [x - w * 0.3, y + 140, true]]), '#ffffff0a')
    // Hanging baskets and tall plants.
    const greens = isDawn ? ['#2c5a5a', '#3f7f62', '#62a86a', '#9ad07a'] : ['#14383f', '#1d544e', '#2f7a5c',
      '#54a86c']
    // Paints four layers of nine leaves, from dark and long to bright and short; the last layer
    // has 0.64 of the full length. The leaves of a layer share one path, so each layer needs a
    // single fill.
    const plant = (x: number, y: number, size: number, seed: number) => {
      const toss = dice(seed)
      brush.blurred(1.5, () => {
        for (const [layer, green] of greens.entries()) {
          const leaves = new Path2D()
          for (let i = 0; i < 9; i++) {
            const turn = toss(-1.5, 1.5)
            const length = size * toss(0.6, 1) * (1 - layer * 0.12)
            // Leaves near the middle point up and those at the sides hang: a turn of 0 ends 0.45
            // lengths above the root, a turn of 1.5 ends 0.3 lengths below it.
            const [ex, ey] = [x + Math.sin(turn) * length, y + length * (0.25 + 0.5 * Math.abs(turn)) - length * 0.7]
            const [mx, my] = [(x + ex) / 2, (y + ey) / 2 - length * 0.24]
            leaves.addPath(soft([[x, y, true], [mx - length * 0.1, my], [ex, ey, true],
              [mx + length * 0.1, my + length * 0.12]]))
          }
          brush.flat(leaves, green)
        }
      })
    }
    for (const [x, y, size] of [[90, 250, 120], [250, 170, 80], [412, 130, 56], [610, 140, 64], [762, 190, 88],
      [930, 260, 124]] as const) {
      brush.line(soft([[x, -20], [x, y - 10]], false), 2, '#0d1430')
      // The cord is painted before the leaves and the pot after them, which hides the root. The
      // position serves as the seed, so that the plants differ; the tall ones below add 3 to it.
      plant(x, y, size, x)
      brush.form(soft(both([[x, y - 6], [x + size * 0.3, y - 4], [x + size * 0.2, y + size * 0.28],
        [x, y + size * 0.34]], x)), '#a8604a', { depth: size * 0.12, shade: '#4a2a4a' })
    }
    for (const [x, y, size] of [[40, 800, 330], [215, 790, 230], [790, 790, 240], [970, 800, 340]] as const) plant(x,
      y, size, x + 3)
    for (let i = 0; i < 14; i++) brush.glow(roll(40, 960), roll(150, 560), roll(8, 20), '#d6ff9a', 0.8)
    haze(brush, 600, 120, isDawn ? '#ffb0a0' : '#5fc4a8', 0.16)
    bokeh(brush, 21, 26, [120, 620], '#c8ff9a', 13)
    ground(brush)
  },
}
