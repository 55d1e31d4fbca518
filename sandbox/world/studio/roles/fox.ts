/*
 * Paints a fox in a cloak who holds up a paper lantern, and a night forest behind it. The exported
 * drawing holds fixed positions and the two entry points, figure and background. figure layers
 * tail, body, arm, scarf, head and lantern in that order, and the overlaps hide the places where
 * they join. Arm and lantern are painted apart, with the scarf and head between them, yet must
 * move by the same amount to stay together. The pose is only read, and outfit selects both the
 * clothes and the season of the forest.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import { blush, brow, eye } from '../kit/face'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze, ridge, sky, stars } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

const FUR = '#f08a4b'
const CREAM = '#fff0dc'
const DARK = '#3a1c2c'
const GOLD = '#ffcf70'
/**
 * outfit is used directly as the index and the `!` skips the check, so 0 and 1 are the only usable
 * values. The background treats 1 as spring, so the order of the entries matters there as well.
 */
const CLOAKS = [
  { cloth: '#2a7d8c', inner: '#173a5c', trim: GOLD, scarf: '#f6d9a8', robe: '#f7e6cf', sash: '#c2553f' },
  { cloth: '#c25a86', inner: '#6b2a63', trim: '#ffe6c4', scarf: '#fff0f2', robe: '#ffe9e0', sash: '#5a8f7a' },
]

function tail(brush: Brush, pose: Pose) {
  // Two joints are nested: the outer one turns the tail from its base behind the body, the inner
  // one adds the delayed turn around a point higher up. With sway and late at 1 and joy at 0 the
  // turns are 3 and 4.
  brush.joint([590, 900], { turn: pose.sway * 3 - pose.joy * 2 }, () => {
    const body: Point[] = [[560, 960], [620, 880], [640, 780], [620, 690], [632, 600], [690, 540, true], [742, 600],
      [760, 700], [748, 820], [690, 930], [610, 1010]]
    brush.joint([640, 760], { turn: pose.late * 4 }, () => {
      const shape = soft(body)
      brush.form(shape, brush.down(560, 980, FUR, '#d96a3e', '#a8483c'), {
        depth: 46,
        shade: '#7a2f45',
        lit: '#ffd08a',
      })
      const tip = soft([[626, 660], [640, 590], [690, 540, true], [742, 600], [758, 690], [726, 668, true],
        [706, 706, true], [680, 664, true], [655, 700, true]])
      // Clipping to the tail's outline lets the cream tip share its edge exactly, while the zigzag
      // lower points form the border between the two furs.
      brush.inside(shape, () => brush.form(tip, CREAM, { depth: 30, shade: '#c99ab0' }))
    })
  })
}

function lantern(brush: Brush, pose: Pose) {
  const [x, y] = [326, 640]
  // The gesture lift of 34 has to equal raise in arm, otherwise the lantern leaves the paw. At
  // rest the joint is at 326, 600, close to the paw at 325, 604, so the lantern swings from the
  // hand.
  brush.joint([x, y - 40], { turn: pose.late * 4.5 + pose.gesture * 4, y: -pose.gesture * 34 }, () => {
    brush.line(soft([[x, y - 34], [x, y + 2]], false), 4, '#6b4030')
    brush.glow(x, y + 46, 170, '#ff9c3c', 0.5 + pose.flicker * 0.06 + pose.gesture * 0.2)
    const paper = soft(both([[x, y], [x + 30, y + 6], [x + 46, y + 46], [x + 30, y + 86], [x, y + 92]], x))
    brush.flat(paper, brush.around(x, y + 54, 62, '#fffdf0', '#fff0b8', '#ffc66a', '#f2913f', '#d9702e'))
    // The ribs run to 48 on either side of the middle while the paper reaches 46, so the clip
    // gives them clean ends at the edge.
    brush.inside(paper, () => {
      for (const row of [18, 34, 50, 66])
        brush.line(soft([[x - 48, y + row], [x, y + row + 5], [x + 48, y + row]], false), 2, '#d9702e4d')
      brush.flat(star(x, y + 46, 13), '#e0803a80')
    })
    // The two caps are painted over the paper's upper and lower ends and hide its points.
    brush.form(roundBox(x - 21, y - 5, 42, 11, 5), '#7a3f30', { depth: 6 })
    brush.form(roundBox(x - 18, y + 86, 36, 9, 4), '#7a3f30', { depth: 6 })
    // The thread's end and the bead below it use the same shift by late, so they stay attached
    // while the tassel swings a little further than the lantern.
    brush.line(soft([[x, y + 94], [x - pose.late * 4, y + 118]], false), 4, GOLD)
    brush.flat(ellipse(x - pose.late * 4, y + 122, 4.5, 9), '#e0803a')
  })
}

function body(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, inner, trim, robe, sash } = CLOAKS[outfit]!
  // Only the shoulder points down to y 592 use this, at most 12 for breath and shoulders of 1. The
  // hem stays still, so the cloak stretches as the fox breathes.
  const up = pose.breath * 4 + pose.shoulders * 8
  const cloak = soft(both([[500, 548 - up], [562, 554 - up], [610, 592 - up], [636, 680], [652, 800], [676, 920],
    [696, 1040], [500, 1060]]))
  brush.form(cloak, brush.down(560, 1000, mix(cloth, '#ffffff', 0.1), cloth, mix(cloth, '#0d0917', 0.45)), {
    depth: 54,
    shade: inner,
    lit: mix(cloth, '#ffb45a', 0.5),
  })
  brush.inside(cloak, () => {
    // The sign of bend makes the folds fan outwards from the middle. The one at 606 with bend 40
    // runs through x 578, 598, 618 and 646 on its way down.
    for (const [x, bend] of [[606, 40], [574, 20], [416, -16], [384, -40]] as const)
      brush.fold([[x - bend * 0.7, 650], [x - bend * 0.2, 780], [x + bend * 0.3, 900], [x + bend, 1060]], 16,
        clear(inner, 0.45))
    // Hem with a row of small flames.
    brush.line(
      soft([[300, 950], [400, 976], [500, 988], [600, 976], [700, 950]], false),
      5,
      clear(trim, 0.8),
    )
  })
  // The opening shows the robe below.
  const opening = soft([[500, 596 - up], [526, 690], [546, 850], [556, 1040], [444, 1040], [454, 850], [474, 690]])
  brush.form(opening, brush.down(600, 1000, robe, mix(robe, '#7a4a6a', 0.35)), {
    depth: 26,
    shade: '#7a4a6a',
  })
  // The sash is 140 wide, more than the opening at that height, and the clip cuts it so that it
  // seems to pass behind the cloak.
  brush.inside(opening, () => {
    brush.form(roundBox(430, 786, 140, 42, 6), sash, { depth: 16 })
    brush.line(soft([[430, 800], [570, 800]], false), 3, clear(trim, 0.8))
    brush.line(soft([[500, 640], [500, 784]], false), 2.5, clear('#7a4a6a', 0.35))
  })
  // These trims follow the sides of the opening 1 to 2 outside its points, for example 527 against
  // 526 at about y 690, and cover the seam. A change to the opening needs the same change here.
  for (const side of [-1, 1] as const)
    brush.line(soft([[500 + side * 2, 604 - up], [500 + side * 27, 692], [500 + side * 48, 852],
      [500 + side * 58, 1040]], false), 7, brush.down(600, 1000, trim, mix(trim, '#7a4a3c', 0.4)))
  // The right paw rests at the edge of the cloak.
  brush.form(ellipse(536, 760 - up * 0.5, 26, 20, -0.3), mix(FUR, DARK, 0.3), { depth: 14 })
  // Both toe lines take the same half share of up as the paw, so they stay on it.
  brush.line(soft([[520, 756 - up * 0.5], [512, 764 - up * 0.5]], false), 3, clear(DARK, 0.5))
  brush.line(soft([[524, 766 - up * 0.5], [517, 774 - up * 0.5]], false), 3, clear(DARK, 0.5))
}

/** The left arm comes out of the cloak and holds the lamp. */
function arm(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, inner, trim } = CLOAKS[outfit]!
  const up = pose.breath * 3 + pose.shoulders * 6
  // Must stay equal to the lift in lantern, which holds its own copy of the 34.
  const raise = pose.gesture * 34
  // The cuff points take all of raise, those further back 0.7, 0.6 or 0.3, and the ones at the
  // shoulder none. At gesture 1 the cuff's corner goes from y 606 to 572 while the lower edge at
  // 426, 716 stays in place.
  const sleeve = soft([[462, 566 - up], [404, 574 - up], [360, 584 - raise * 0.7], [334, 582 - raise],
    [312, 606 - raise, true], [330, 690 - raise * 0.6], [372, 772 - raise * 0.3, true], [426, 716], [470, 640, true]])
  // The paw comes before the sleeve so that the cuff covers its back edge.
  brush.form(ellipse(325, 604 - raise, 23, 21), mix(FUR, DARK, 0.3), { depth: 14 })
  brush.form(sleeve, mix(cloth, '#ffffff', 0.05), {
    depth: 34,
    shade: inner,
    lit: mix(cloth, '#ffb45a', 0.65),
  })
  brush.fold([[468, 628], [424, 690], [376, 752 - raise * 0.3]], 12, clear(inner, 0.5))
  // Traces the open end of the sleeve, with the same share of raise at each point; different
  // shares would let the trim slide off the cloth.
  brush.line(soft([[334, 584 - raise], [314, 608 - raise, true], [331, 690 - raise * 0.6], [371, 769 - raise * 0.3]],
    false), 6, trim)
}

function scarfs(brush: Brush, pose: Pose, outfit: number) {
  const { scarf } = CLOAKS[outfit]!
  // Same formula as in body, so the scarf rises exactly with the cloak's collar. Unlike the cloak,
  // every point here moves, and the clasp goes with it.
  const up = pose.breath * 4 + pose.shoulders * 8
  const shade = mix(scarf, '#7a3f6a', 0.55)
  const around = soft(both([[500, 520 - up], [570, 526 - up], [612, 560 - up], [588, 602 - up], [500, 622 - up]]))
  brush.form(around, scarf, { depth: 34, shade })
  brush.line(soft([[412, 564 - up], [456, 586 - up], [540, 592 - up]], false), 3.5, clear(shade, 0.55))
  brush.line(soft([[470, 606 - up], [548, 598 - up], [594, 570 - up]], false), 3.5, clear(shade, 0.4))
  brush.form(ellipse(500, 618 - up, 17), GOLD, { depth: 14, shade: '#a8622e' })
  brush.flat(ellipse(500, 622 - up, 3), '#8a4a24')
  brush.line(soft([[500, 622 - up], [500, 634 - up]], false), 2.5, '#8a4a24')
}

function ear(brush: Brush, side: 1 | -1, pose: Pose) {
  const place = (points: Point[]) => soft(onSide(side, points))
  const droop = Math.max(0, -pose.ears)
  // Raised ears turn by up to 7 for ears at 1, lowered ones by 34 for ears at -1. Drooping also
  // flattens the ear to 0.88 of its height.
  const turn = side * (-Math.max(0, pose.ears) * 7 + droop * 34 + pose.late * 1.2)
  brush.joint([500 + side * 96, 336], { turn, high: 1 - droop * 0.12 }, () => {
    // The lower end of the ear reaches into the skull's outline and disappears when head paints
    // the skull afterwards.
    brush.form(place([[528, 300], [566, 218], [634, 138, true], [660, 232], [650, 330], [620, 372]]),
      brush.down(140, 330, '#6b2a3c', '#c9603f', FUR, FUR), { depth: 26, shade: '#a8423e', lit: '#ffb87a' })
    brush.flat(place([[560, 304], [588, 240], [628, 184, true], [640, 246], [628, 336]]),
      brush.down(180, 330, '#4a1e34', '#b8544f'))
    brush.flat(place([[546, 316], [570, 268, true], [582, 294], [602, 252, true], [606, 294], [628, 270, true],
      [624, 344]]), '#ffe2c4')
  })
}

/**
 * Even points lie at full size and are sharp, odd ones at a third of it and rounded, which gives
 * four rays with the first pointing straight up. For size 13 the inner points are 4.42 from the
 * middle. lantern uses this constant although it stands above it; that works because lantern only
 * runs once the module has loaded.
 */
const star = (x: number, y: number, size: number) =>
  soft(
    [0, 1, 2, 3, 4, 5, 6, 7].map((i): Point => {
      const reach = i % 2 ? size * 0.34 : size
      const turn = (i * Math.PI) / 4
      return [x + Math.sin(turn) * reach, y - Math.cos(turn) * reach, i % 2 === 0]
    }),
  )

function head(brush: Brush, pose: Pose) {
  brush.part('ears', () => {
    ear(brush, -1, pose)
    ear(brush, 1, pose)
  })
  // The sharp points at 688, 476 and 662, 508 are tufts of cheek fur, and both repeats them on the
  // left.
  const skull = soft(both([[500, 270], [562, 280], [614, 312], [646, 366], [656, 424], [688, 476, true], [652, 476],
    [662, 508, true], [612, 522], [560, 546], [500, 556]]))
  brush.form(skull, brush.down(270, 540, '#f8a05c', FUR), { depth: 48, shade: '#b34a44', lit: '#ffcf8a' })
  brush.inside(skull, () => {
    // The mask extends well past the cheeks and chin on purpose of shape alone: only its upper
    // edge matters, since the clip to the skull cuts the rest.
    const mask = soft(both([[500, 414], [522, 450], [562, 470], [612, 456], [666, 396, true], [740, 620],
      [500, 640]]))
    brush.form(mask, brush.down(420, 560, CREAM, '#fff6ea', '#efc9bf'), {
      depth: 30,
      strength: 0.5,
      shade: '#d99a9a',
      lit: '#fff6ea',
    })
    // Mark on the forehead.
    brush.flat(soft(both([[500, 292, true], [512, 322], [510, 340], [500, 352, true]])), clear('#fff0c4', 0.9))
    for (const side of [-1, 1])
      brush.flat(soft([[500 + side * 16, 310, true], [500 + side * 27, 330], [500 + side * 18, 344, true],
        [500 + side * 20, 328]]), clear('#fff0c4', 0.7))
  })
  blush(brush, 404, 486, 40, 0.55 + pose.blush * 0.6)
  blush(brush, 596, 486, 40, 0.55 + pose.blush * 0.6)
  for (const side of [-1, 1] as const) {
    eye(brush, { x: 500 + side * 71, y: 426, width: 33, height: 42, iris: '#ffb347', dark: DARK, side, slant: 5 },
      pose)
    brow(brush, 500 + side * 70, 362, 17, side, '#ffe2c4', pose)
  }
  brush.form(soft(both([[500, 478], [516, 479], [517, 490], [500, 501]])), DARK, { depth: 8, lit: '#c98a9a' })
  // At mouth 1 the opening ends at y 541 and the tongue begins at 533, so the clip shows its top
  // 8. Up to 0.05 nothing is filled and the line below stands alone.
  if (pose.mouth > 0.05) {
    const open = soft(both([[500, 509], [515, 514], [509, 517 + pose.mouth * 18], [500, 519 + pose.mouth * 22]]))
    brush.flat(open, '#8a2f45')
    brush.inside(open, () => brush.flat(ellipse(500, 526 + pose.mouth * 16, 12, 9), '#ff8a92'))
  }
  const sad = Math.max(0, -pose.joy)
  // Sadness lowers just the two outer ends. At sad 1 they go from 508 to 516, level with the
  // curves next to them, and the smile flattens.
  brush.line(soft([[477, 508 + sad * 8], [489, 516], [500, 507], [511, 516], [523, 508 + sad * 8]], false), 4.5, DARK)
}

/**
 * Light, eyes and hand repeat positions from the painting code: 640 + 46 is the middle of the
 * lantern's glow, 500 ± 71 the eyes, and 536, 760 the resting paw.
 */
export const drawing: Drawing = {
  light: { x: 326, y: 686, colour: '#ffb45a', reach: 430 },
  head: { x: 500, y: 370, reach: 250 },
  spots: { nose: [[500, 490, 26, 22]], eyes: [[429, 426, 46, 52], [571, 426, 46, 52]], hand: [[536, 760, 36, 30]], belly: [[500, 830, 60, 90]] },
  figure(brush, pose, outfit) {
    brush.part('tail', () => tail(brush, pose))
    body(brush, pose, outfit)
    brush.part('sleeve', () => arm(brush, pose, outfit))
    scarfs(brush, pose, outfit)
    brush.joint([500, 560], { turn: pose.tilt, y: -pose.lift - pose.breath * 3 }, () =>
      brush.part('head', () => head(brush, pose)))
    // Last, so that the glow also lies over sleeve, scarf and face.
    brush.part('light', () => lantern(brush, pose))
  },
  background(brush, outfit) {
    const roll = dice(7)
    const isSpring = outfit === 1
    sky(brush, '#141036', isSpring ? '#4a2a6b' : '#2b2a6b', isSpring ? '#a8578a' : '#6a4a8f', '#2a1a45', '#0d0917')
    stars(brush, 3, 160, 420)
    // Far: a moon over hills.
    brush.glow(640, 250, 330, '#ffcf9a', 0.34)
    brush.blurred(1.5, () =>
      brush.flat(ellipse(640, 250, 84), brush.across([580, 190], [700, 320], '#fff6dc', '#ffd9a0')),
    )
    ridge(brush, [[0, 470], [160, 410], [320, 460], [470, 400], [640, 450], [800, 390], [1000, 460]],
      isSpring ? '#7a4580' : '#4d3f86', '#2a1f4f')
    // The mist goes between the two ridges, so it pales the far one and leaves the near one dark.
    haze(brush, 480, 80, '#c99ad9', 0.28)
    ridge(brush, [[0, 540], [150, 500], [330, 540], [520, 505], [700, 550], [860, 500], [1000, 530]], '#35295f',
      '#17102c')
    // Middle: trees with lamps between them.
    const leaves = isSpring
      ? ['#7a3a72', '#a84f86', '#cf6f9f', '#eb9dbd']
      : ['#1d1746', '#2a2160', '#3a2f78', '#4d4093']
    const trees = [[60, 30], [225, 22], [345, 14], [668, 16], [800, 24], [950, 34]] as const
    brush.blurred(2.4, () => {
      for (const [x, width] of trees) {
        // The foot stays where it is while the trunk leans more with height: a lean of 20 moves
        // the points at y 400 by 20 and the top by 28.
        const lean = roll(-26, 26)
        brush.flat(soft([[x - width / 2, 1000, true], [x - width * 0.35 + lean, 400], [x + lean * 1.4, -60, true],
          [x + width * 0.35 + lean, 400], [x + width, 1000, true]]), '#1a123c')
      }
      // Later layers are lighter, smaller and higher. Layer 0 has 9 clumps per tree with sizes
      // from 60 to 84, layer 3 has 6 with sizes from 15 to 39, so the dark leaves still show
      // around the light ones.
      for (const [layer, colour] of leaves.entries()) {
        // All clumps of a layer are collected in one path, and a single fill paints them in that
        // layer's colour.
        const clumps = new Path2D()
        for (const [x] of trees)
          for (let i = 0; i < 9 - layer; i++) {
            const size = roll(60, 84) - layer * 15
            clumps.addPath(ellipse(x + roll(-90, 90), roll(-30, 150 - layer * 22) - layer * 6, size, size * 0.62))
          }
        brush.flat(clumps, colour)
      }
    })
    const lamps = [[130, 330, 18], [285, 250, 12], [402, 300, 9], [618, 380, 9], [735, 300, 13],
      [880, 350, 20]] as const
    // The wire passes 3 to 6 above the top of each lamp: the first lamp's top is 330 - 18 = 312
    // and the wire is at 306 there. Moving a lamp means moving the matching point.
    brush.line(soft([[-40, 250], [130, 306], [285, 232], [402, 288], [618, 368], [735, 282], [880, 324], [1040, 240]],
      false), 1.6, '#120c2c')
    for (const [x, y, size] of lamps) {
      brush.glow(x, y, size * 7, '#ff9c3c', 0.42)
      brush.blurred(1.2, () =>
        brush.flat(ellipse(x, y, size * 0.82, size), brush.around(x, y + size * 0.2, size * 1.1, '#fff6cf', '#ffc061',
          '#e07a34')),
      )
    }
    haze(brush, 600, 110, '#8a6ad0', 0.22)
    bokeh(brush, 5, 34, [120, 620], isSpring ? '#ffb7d4' : '#ffcf8a', 13)
    ground(brush)
  },
}
