/*
 * Paints a dragon with a teapot over a small fire, and the tea room behind it. The exported
 * drawing pairs fixed positions for light, head and spots with figure and background. figure
 * paints from back to front (tail, wings, body, head, then arm and pot), so later layers hide the
 * roots of earlier ones. The painting functions only read the pose, and outfit is the index into
 * CLOTHES for cloth and pot colours. Coordinates are absolute with the figure's middle at x 500,
 * so moving a feature means moving its fixed position in drawing too.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import { blush, eye } from '../kit/face'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

const SKIN = '#ef7f7a'
const DEEP = '#a03f68'
const BELLY = '#ffe6bf'
const HORN = '#ffd98f'
const DARK = '#3a1538'
/**
 * Indexed by outfit, so only 0 and 1 work: the `!` at each lookup hides a missing entry from the
 * type checker, and destructuring undefined would throw. A new outfit needs all four colours.
 */
const CLOTHES = [
  { cloth: '#f6eee2', dark: '#8a78a8', print: '#7fb88a', pot: '#4a86a8' },
  { cloth: '#3f6f8c', dark: '#1c2f58', print: '#ffd98f', pot: '#f2e9da' },
]

/**
 * Runs before body, because the wing roots around x 590 to 620 lie inside the trunk's outline and
 * are hidden only when the trunk is painted over them.
 */
function wings(brush: Brush, pose: Pose) {
  for (const side of [-1, 1] as const) {
    // Points for the right wing; onSide puts them on the other side for -1. A third value of true
    // marks a sharp tip, and points without it are rounded.
    const shape: Point[] = [[590, 660], [640, 590], [712, 560, true], [724, 620], [748, 668, true], [708, 684],
      [704, 734, true], [660, 712], [620, 744]]
    // Multiplying by side makes both wings open or close together. With joy and gesture at 1 and
    // the rest 0, the right wing turns by -14 and the left by 14; ears at -0.5 adds 8 the other
    // way. Positive ears have no effect here.
    const turn = side * (-pose.breath * 3 - pose.joy * 7 - pose.gesture * 7 + Math.max(0,
      -pose.ears) * 16 + pose.late * 2)
    // The wing on the teapot's side is smaller to make room.
    const size = side < 0 ? 0.66 : 1
    brush.joint([500 + side * 96, 650], { turn, wide: size, high: size }, () => {
      const path = soft(onSide(side, shape))
      brush.form(path, brush.down(560, 740, mix(HORN, SKIN, 0.35), SKIN, DEEP), { depth: 22, shade: DEEP })
      for (const [x, y] of [[712, 562], [746, 668], [704, 732]] as const) {
        // The middle point is lifted so the rib bows upwards. For the tip at 712, 562 it is ((712
        // + 596) / 2, (562 + 680) / 2 - 14), which is 654, 607.
        const rib: Point[] = [[596, 690], [(x + 596) / 2, (y + 680) / 2 - 14], [x, y]]
        brush.line(soft(onSide(side, rib), false), 5, clear(DEEP, 0.65))
      }
    })
  }
}

function tail(brush: Brush, pose: Pose) {
  // The joint lies under the trunk, so the base of the tail stays covered while it swings. The
  // golden end is painted within the same joint and therefore keeps its place on the tail.
  brush.joint([620, 960], { turn: pose.sway * 3 + pose.joy * 3 }, () => {
    brush.form(soft([[580, 1010], [650, 960], [694, 890], [700, 800], [720, 760, true], [738, 820], [738, 910],
      [700, 1000], [630, 1060]]), brush.down(760, 1000, SKIN, DEEP), { depth: 26, shade: DEEP })
    brush.form(soft([[700, 806], [692, 758], [724, 706, true], [748, 764], [736, 812]]), HORN,
      { depth: 12, shade: '#b9683f' })
  })
}

function body(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, dark, print } = CLOTHES[outfit]!
  // Raises only the upper points of the outlines, by 12 when breath and shoulders are both 1.
  // Points from about y 690 down stay put, so the torso stretches instead of sliding, and the
  // apron needs no offset.
  const up = pose.breath * 4 + pose.shoulders * 8
  const trunk = soft(both([[500, 540 - up], [566, 550 - up], [620, 610 - up], [652, 720], [664, 850], [650, 1050],
    [500, 1060]]))
  brush.form(trunk, brush.down(550, 1000, SKIN, mix(SKIN, DEEP, 0.35), DEEP),
    { depth: 50, shade: DEEP, lit: '#ffd0a0' })
  const belly = soft(both([[500, 566 - up], [552, 590 - up], [584, 690], [590, 850], [580, 1060], [500, 1060]]))
  brush.form(belly, brush.down(570, 1000, BELLY, '#f0b9a0'), { depth: 28, shade: '#b96a78' })
  // Both creases end above the apron's top edge at about y 690, so they stay visible. They run
  // from x 400 to 600, wider than the belly there, and the clip trims them.
  brush.inside(belly, () => {
    for (const y of [636, 672]) brush.line(soft([[400, y - 8], [500, y + 6], [600, y - 8]], false), 4,
      clear('#b96a78', 0.35))
  })
  // An apron with tea leaves.
  const apron = soft(both([[500, 690], [552, 688], [576, 712], [588, 770], [640, 800], [652, 1060], [500, 1070]]))
  brush.inside(trunk, () => {
    // The straps end at y 696, just below the apron's top edge, and are painted first so that the
    // apron covers their ends.
    for (const side of [-1, 1]) brush.line(soft([[500 + side * 54, 696], [500 + side * 62, 620],
      [500 + side * 50, 556]], false), 13, mix(cloth, dark, 0.2))
    brush.spot('apron', apron)
    brush.form(apron, brush.down(690, 1000, cloth, mix(cloth, dark, 0.45)), { depth: 26, shade: dark })
    brush.inside(apron, () => {
      for (const [x, y, turn] of [[460, 740, -30], [540, 760, 24], [500, 830, 0], [420, 850, 40], [584, 856, -36],
        [456, 920, 18], [546, 930, -16]] as const)
        brush.joint([x, y], { turn }, () => {
          // The leaf is drawn around x, y, the same point as its joint, so turn spins it on the
          // spot and doesn't move it across the apron.
          brush.fold([[x, y - 15], [x + 1, y], [x, y + 15]], 13, clear(print, 0.85))
          brush.line(soft([[x, y - 10], [x, y + 18]], false), 1.8, clear(dark, 0.5))
        })
    })
    brush.line(soft([[370, 800], [440, 786], [500, 784], [560, 786], [630, 800]], false), 9, mix(cloth, dark, 0.3))
  })
  // The right hand rests on the apron.
  brush.form(soft([[606, 620 - up], [656, 680], [676, 770], [654, 826], [614, 826], [606, 770], [590, 690]]),
    brush.down(620, 826, SKIN, mix(SKIN, DEEP, 0.45)), { depth: 28, shade: DEEP })
  // Short claw lines across the lower edge of the hand at y 826. The hand's lower points ignore
  // the pose, so these can stay fixed too.
  for (const x of [620, 634, 648]) brush.line(soft([[x, 816], [x - 1, 828]], false), 3, clear(DARK, 0.35))
}

/** A teapot with a small fire below it. */
function pot(brush: Brush, pose: Pose, outfit: number) {
  const { pot } = CLOTHES[outfit]!
  const up = pose.breath * 3 + pose.shoulders * 6
  // A full gesture lifts pot, steam, glow and flames by 28, because all of them are placed
  // relative to x, y. The light in drawing stays where it is.
  const raise = pose.gesture * 28
  const [x, y] = [332, 640 - raise]
  // Each point takes a different share of the movement: the shoulder follows up, the elbow half of
  // raise, the hand all of it. At gesture 1 the hand point goes from y 690 to 662 while the armpit
  // at 440, 670 stays, so the arm bends without coming loose.
  brush.form(soft([[452, 580 - up], [406, 592 - up], [372, 650 - raise * 0.5], [350, 690 - raise], [366, 716 - raise],
    [400, 712 - raise * 0.6], [440, 670], [470, 630, true]]),
    brush.across([350, 620], [460, 690], mix(SKIN, '#ffd0a0', 0.2), SKIN), { depth: 26, shade: DEEP, lit: '#ffe0a8' })
  // Painted after the arm but before the pot, so the light falls on the hand and the pot stands
  // out in front of it. Strength is 0.55 at rest and 0.75 at full gesture.
  brush.glow(x, y + 74, 190, '#ff9a4a', 0.55 + pose.flicker * 0.07 + pose.gesture * 0.2)
  // Steam
  for (const [i, [dx, size]] of ([[-4, 1], [10, 0.7]] as const).entries()) {
    // The first wisp follows sway and the second late, so they don't move in step. The base never
    // shifts and the top shifts most: sway 1 moves the middle by 9 and the tip by 14.4.
    const bend = (i ? pose.late : pose.sway) * 9
    brush.blurred(3, () => brush.line(soft([[x + dx, y - 50], [x + dx + 12 + bend, y - 76 * size],
      [x + dx - 8 + bend, y - 104 * size], [x + dx + 6 + bend * 1.6, y - 134 * size]], false), 9,
      clear('#fff6ee', 0.34)))
  }
  const dark = mix(pot, DARK, 0.6)
  // Handle and spout come before the round body, which covers the ends where they join it.
  brush.line(soft([[x + 34, y - 16], [x + 62, y - 12], [x + 58, y + 26], [x + 34, y + 28]], false), 10,
    mix(pot, dark, 0.3))
  brush.form(soft([[x - 32, y + 16], [x - 54, y - 4], [x - 64, y - 24, true], [x - 48, y - 26], [x - 34, y - 8]]),
    pot, { depth: 10, shade: dark })
  // The second argument of both sets the mirror axis to the pot's own middle. The outlines without
  // it are all halves that start at x 500.
  const round = soft(both([[x, y - 32], [x + 30, y - 26], [x + 46, y + 6], [x + 30, y + 38], [x, y + 42]], x))
  brush.form(round, pot, { depth: 24, shade: dark, lit: '#ffe0b0' })
  brush.inside(round, () => {
    brush.line(soft([[x - 50, y + 4], [x - 20, y + 14], [x + 16, y + 2], [x + 50, y + 12]], false), 4, '#ffffff66')
  })
  brush.form(soft(both([[x, y - 44], [x + 20, y - 38], [x + 30, y - 26], [x, y - 22]], x)), mix(pot, '#ffffff', 0.14),
    { depth: 9, shade: dark })
  brush.form(ellipse(x, y - 48, 8), HORN, { depth: 6 })
  // The two side flames come first and the tall middle one last, so it overlaps them. The joint
  // sits near the foot of the flames, so flicker stretches them upwards: at flicker 1 the middle
  // one is 1.1 * 1.1 = 1.21 high, with its width unchanged.
  for (const [dx, size] of [[-18, 0.8], [18, 0.75], [0, 1.1]] as const)
    brush.joint([x + dx, y + 76], { turn: pose.late * 5, high: size * (1 + pose.flicker * 0.1), wide: size }, () =>
      brush.flat(soft([[x + dx, y + 34, true], [x + dx + 13, y + 58], [x + dx + 10, y + 74], [x + dx, y + 78],
        [x + dx - 10, y + 74], [x + dx - 12, y + 58]]), brush.around(x + dx, y + 66, 32, '#ffffff', '#ffe58a',
        '#ff9a3c', '#f2603a')),
    )
}

function head(brush: Brush, pose: Pose) {
  for (const side of [-1, 1] as const) {
    // The horn's base lies inside the skull outline, which is painted later and hides it.
    const horn: Point[] = [[540, 296], [560, 236], [604, 196], [632, 200, true], [614, 232], [602, 268], [596, 310]]
    brush.form(soft(onSide(side, horn)), brush.down(200, 300, '#fff3c8', HORN, '#e09a5c'),
      { depth: 16, shade: '#b9683f' })
    for (const [x, y] of [[584, 226], [572, 256]] as const) {
      const ring: Point[] = [[x - 14, y - 6], [x + 6, y + 4], [x + 26, y + 6]]
      brush.line(soft(onSide(side, ring), false), 3, clear('#b9683f', 0.45))
    }
    // Frills in place of ears
    const frill: Point[] = [[632, 370], [676, 326], [716, 330, true], [700, 372], [722, 404, true], [690, 420],
      [692, 458, true], [644, 440]]
    // Only one of the two Math.max terms can be non-zero. Ears at -1 turn the right frill by 30,
    // ears at 1 by -10, and the left frill mirrors both.
    const turn = side * (Math.max(0, -pose.ears) * 30 - Math.max(0, pose.ears) * 10 + pose.late * 2)
    brush.part('frills', () => brush.joint([500 + side * 132, 410], { turn }, () => {
      brush.form(soft(onSide(side, frill)), brush.across([500 + side * 132, 400],
        [500 + side * 220, 400], DEEP, SKIN, HORN), { depth: 12, shade: DEEP })
    }))
  }
  const skull = soft(both([[500, 272], [576, 280], [634, 326], [660, 400], [662, 466], [636, 520], [576, 550],
    [500, 558]]))
  brush.form(skull, brush.down(272, 558, mix(SKIN, '#ffffff', 0.1), SKIN, mix(SKIN, DEEP, 0.25)),
    { depth: 46, shade: DEEP, lit: '#ffd8a8' })
  // Three scales that shrink towards the eyes. The first has its tip at 262 - 17 = 245 and its
  // lower end at 279, so it stands out above the skull, which begins at y 272.
  for (const [x, y, size] of [[500, 262, 17], [500, 306, 12],
    [500, 338, 8]] as const) brush.form(soft(both([[x, y - size, true], [x + size * 0.8, y + size * 0.5],
    [x, y + size]], x)), HORN, { depth: 6, shade: '#b9683f' })
  // The muzzle runs down to y 600, past the chin at 558, and is cut to the skull here.
  brush.inside(skull, () => {
    brush.form(soft(both([[500, 452], [556, 458], [604, 486], [606, 540], [500, 600]])), BELLY,
      { depth: 20, strength: 0.6, shade: '#d98a80' })
    for (const [x, y] of [[394, 372], [380, 394], [398, 396], [606, 372], [620, 394],
      [602, 396]] as const) brush.flat(ellipse(x, y, 5.5, 4), clear(DEEP, 0.4))
  })
  blush(brush, 398, 480, 36, 0.5 + pose.blush * 0.7, '#ff5a6a')
  blush(brush, 602, 480, 36, 0.5 + pose.blush * 0.7, '#ff5a6a')
  for (const side of [-1, 1] as const) {
    eye(brush, { x: 500 + side * 80, y: 420, width: 37, height: 45, iris: '#ffcf5c', dark: DARK, side, slant: 3,
      lash: 0 }, pose)
    const worry = Math.max(0, -pose.joy)
    const up = pose.brow * 10
    // The inner end moves differently from the outer one. With joy at -1 the inner end rises to
    // 346 and the outer drops to 368, a worried slant; with brow at -1 they sit at 376 and 368, a
    // frown.
    brush.fold([[500 + side * 48, 358 - up - worry * 12 + Math.max(0, -pose.brow) * 8], [500 + side * 80, 347 - up],
      [500 + side * 110, 358 - up + worry * 10]], 12, mix(DEEP, DARK, 0.2))
    brush.flat(ellipse(500 + side * 18, 474, 5.5, 4, side * 0.5), mix(DEEP, DARK, 0.4))
  }
  const sad = Math.max(0, -pose.joy)
  // Below this threshold only the closed line is drawn. At mouth 1 the opening reaches y 534 and
  // the tongue starts at 529, so the clip leaves just a narrow strip of it.
  if (pose.mouth > 0.05) {
    const open = soft([[472, 502], [500, 508], [528, 502], [516, 512 + pose.mouth * 16], [500, 514 + pose.mouth * 20],
      [484, 512 + pose.mouth * 16]])
    brush.flat(open, '#7a2440')
    brush.inside(open, () => brush.flat(ellipse(500, 524 + pose.mouth * 15, 15, 10), '#ff8a92'))
  }
  // Drawn for an open mouth too, as its upper edge. At rest the middle hangs 9 below the corners,
  // a smile; with sad at 1 the corners are at 512 and the middle at 505, which turns it over.
  brush.line(soft([[466, 500 + sad * 12], [500, 509 - sad * 4], [534, 500 + sad * 12]], false), 4.8, DARK)
  // A tooth that shows even when the mouth is closed.
  brush.flat(soft([[516, 504, true], [521, 515], [527, 503, true]]), '#ffffff')
}

/**
 * The fixed positions repeat numbers from the painting code: the eyes are 500 ± 80 at y 420, as in
 * head, and the light is the middle of the flames at rest, 332, 640 + 66.
 */
export const drawing: Drawing = {
  light: { x: 332, y: 706, colour: '#ffa85a', reach: 430 },
  head: { x: 500, y: 378, reach: 236 },
  spots: { nose: [[500, 478, 40, 22]], eyes: [[420, 420, 46, 54], [580, 420, 46, 54]], hand: [[632, 810, 34, 40]], belly: [[500, 640, 70, 56]] },
  figure(brush, pose, outfit) {
    brush.part('tail', () => tail(brush, pose))
    wings(brush, pose)
    body(brush, pose, outfit)
    // The chin at 558 overlaps the trunk's top at 540, and that overlap hides the neck when the
    // head lifts or tilts.
    brush.joint([500, 556], { turn: pose.tilt, y: -pose.lift - pose.breath * 3 }, () =>
      brush.part('head', () => head(brush, pose)))
    brush.part('light', () => pot(brush, pose, outfit))
  },
  background(brush, outfit) {
    const isFeast = outfit === 1
    // Stars, shelves and herbs draw from this one roll in turn, so an extra call early on also
    // changes what the later ones get.
    const roll = dice(61)
    const { pen } = brush
    pen.fillStyle = brush.down(0, 1000, isFeast ? '#2a1c4a' : '#3a1f33', isFeast ? '#4a3060' : '#6a3a40', '#2a1630',
      '#0d0917')
    pen.fillRect(-100, -100, 1200, 1200)
    // Far: a wide window on misty mountains.
    const window = roundBox(300, 60, 400, 420, [200, 200, 6, 6])
    // Sky and mountains are larger than the window, so the clip is needed; the frame follows
    // outside it so that its full width shows.
    brush.inside(window, () => {
      pen.fillStyle = brush.down(60, 480, '#1f2a66', '#7a5aa0', '#f2a88a')
      pen.fillRect(300, 60, 400, 420)
      brush.flat(ellipse(600, 170, 34), '#fff0c8')
      for (let i = 0; i < 30; i++) brush.flat(ellipse(roll(310, 690), roll(70, 260), roll(0.7, 1.8)), '#fff6d8b0')
      brush.flat(soft([[280, 420], [360, 300], [430, 370], [520, 270], [610, 360], [720, 310], [720, 500],
        [280, 500]]), '#5a4a8c')
      brush.flat(soft([[280, 460], [380, 380], [480, 430], [580, 370], [720, 430], [720, 500], [280, 500]]),
        '#3a2f66')
      haze(brush, 420, 50, '#ffd0b0', 0.35)
    })
    brush.line(window, 14, '#7a4438')
    brush.line(soft([[500, 60], [500, 480]], false), 7, '#7a4438')
    brush.line(soft([[300, 280], [700, 280]], false), 7, '#7a4438')
    // Middle: shelves of tins and cups, a paper lamp, hanging herbs.
    const tins = ['#b9604a', '#4a7a8c', '#d9a05a', '#6a8a5a', '#8a5a8c', '#e0c8a0']
    brush.blurred(1.4, () => {
      for (const [from, to] of [[-60, 262], [738, 1060]] as const)
        for (let row = 0; row < 5; row++) {
          const floor = 130 + row * 118
          brush.flat(roundBox(from, floor, to - from, 13, 3), '#7a4438')
          let x = from + 10
          // Each item moves x by at least 30 + 8, so the loop ends. A tin starts more than 44
          // before the shelf's end and is at most 48 wide, so it sticks out by less than 4.
          while (x < to - 44) {
            const [width, height] = [roll(30, 48), roll(36, 76)]
            // The index relies on roll staying below tins.length. Lower rows mix in more of the
            // dark colour, from 0.28 in row 0 to 0.68 in row 4.
            const colour = mix(tins[Math.floor(roll(0, tins.length))]!, '#2a1630', 0.28 + row * 0.1)
            if (roll() < 0.3) {
              brush.flat(soft(both([[x + 20, floor - 30], [x + 40, floor - 30], [x + 34, floor - 4], [x + 20, floor]],
                x + 20)), mix('#f2e6d8', '#2a1630', 0.3 + row * 0.1))
            } else {
              brush.flat(roundBox(x, floor - height, width, height, 7), colour)
              // The lid begins 7 above the tin and is 10 high, so it overlaps the body by 3 and
              // leaves no gap.
              brush.flat(roundBox(x + 3, floor - height - 7, width - 6, 10, 4), mix(colour, '#ffffff', 0.12))
              brush.flat(roundBox(x + 6, floor - height * 0.62, width - 12, height * 0.3, 3),
                mix('#f6e6cc', colour, 0.25))
            }
            x += width + 8
          }
        }
    })
    for (const [x, length] of [[318, 90], [350, 120], [652, 110], [684, 80]] as const) {
      brush.line(soft([[x, -20], [x, length]], false), 2, '#2a1630')
      for (let i = 0; i < 7; i++) brush.fold([[x, length - 8], [x + roll(-16, 16), length + 24],
        [x + roll(-26, 26), length + roll(40, 66)]], 9, mix('#7fb88a', '#2a1630', 0.35))
    }
    for (const [x, y, size] of [[170, 70, 30], [850, 90, 32]] as const) {
      brush.glow(x, y, size * 6, '#ffae5c', 0.5)
      brush.flat(ellipse(x, y, size * 1.2, size), brush.around(x, y + 6, size * 1.3, '#fff6cf', '#ffc878', '#e8823f'))
    }
    haze(brush, 560, 130, '#ffb08a', 0.16)
    bokeh(brush, 63, 30, [80, 620], '#ffcf8a', 12)
    ground(brush)
  },
}
