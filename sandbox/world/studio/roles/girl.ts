/*
 * Paints a girl who holds a glowing star on a thread, and a starry sky with an observatory behind
 * her. The exported drawing offers fixed positions plus figure and background. figure starts with
 * the hair behind the shoulders, then body, sleeve, collar and head, and ends with the star, so
 * hair lies both behind and in front of her. Sleeve and star compute the same lift separately and
 * have to agree. The pose is only read; outfit selects the clothes and turns the night into dusk.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import { blush, eye } from '../kit/face'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze, ridge, sky, stars } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

const HAIR = '#ece4fa'
const HAIR_DEEP = '#9f8cc9'
const SKIN = '#d99a70'
const SKIN_DEEP = '#96526a'
const DARK = '#2a1a44'
const GOLD = '#ffd884'
/**
 * outfit must be 0 or 1, since the lookups use `!` and destructuring a missing entry would throw.
 * Index 1 also means dusk in the background.
 */
const CLOTHES = [
  { cloth: '#34408c', dark: '#161b4a', trim: GOLD, shirt: '#f6ecdf' },
  { cloth: '#e08a8a', dark: '#7a3a66', trim: '#fff3dc', shirt: '#fff6ea' },
]

/**
 * Builds a star with four sharp rays; thin is the distance of the points between the rays as a
 * share of size. The brooch with size 21 and thin 0.42 has them at 8.82, while the stars in the
 * sky use 0.16 for needle-like rays.
 */
const spark = (x: number, y: number, size: number, thin = 0.34) =>
  soft(
    [0, 1, 2, 3, 4, 5, 6, 7].map((i): Point => {
      const reach = i % 2 ? size * thin : size
      return [x + Math.sin((i * Math.PI) / 4) * reach, y - Math.cos((i * Math.PI) / 4) * reach, i % 2 === 0]
    }),
  )

/** Hair behind the shoulders; it follows movements with a delay. */
function mane(brush: Brush, pose: Pose) {
  brush.form(soft(both([[500, 248], [590, 262], [650, 330], [664, 430], [660, 560], [600, 660], [500, 680]])),
    mix(HAIR, HAIR_DEEP, 0.7), { depth: 30, shade: '#5a4690' })
  for (const side of [-1, 1] as const) {
    const lock: Point[] = [[500, 300], [610, 300], [668, 390], [680, 520], [706, 660], [696, 780], [664, 872, true],
      [640, 800], [600, 720], [500, 700]]
    // The 1.2 is mirrored and spreads the locks apart, while the delayed part pushes both the same
    // way. With late at 1 the right lock turns by 2.8 and the left by 0.4.
    brush.joint([500 + side * 110, 400], { turn: side * 1.2 + pose.late * 1.6 }, () => {
      const path = soft(onSide(side, lock))
      brush.form(path, brush.down(300, 870, HAIR, mix(HAIR, HAIR_DEEP, 0.5), HAIR_DEEP),
        { depth: 40, shade: '#6a56a0', lit: '#fff3d8' })
      brush.inside(path, () => {
        // Each strand is the same curve moved inwards by 0, 24 or 46, and the clip to the lock
        // cuts whatever reaches over its edge.
        for (const shift of [0, 24, 46]) {
          const strand: Point[] = [[640 - shift, 380], [656 - shift, 540], [676 - shift, 680], [662 - shift, 830]]
          brush.fold(onSide(side, strand), 12, clear('#7a66b0', 0.3))
        }
      })
    })
  }
}

function body(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, dark, trim, shirt } = CLOTHES[outfit]!
  const up = pose.breath * 4 + pose.shoulders * 8
  // The neck's lower end rises with the cape, and its upper end needs no offset because the face
  // covers it later.
  brush.form(soft(both([[500, 500], [528, 506], [532, 570 - up], [500, 600 - up]])), mix(SKIN, SKIN_DEEP, 0.35),
    { depth: 14, shade: SKIN_DEEP })
  const cape = soft(both([[500, 562 - up], [556, 566 - up], [608, 600 - up], [634, 690], [650, 820], [682, 1040],
    [500, 1060]]))
  brush.form(cape, brush.down(560, 1000, mix(cloth, '#ffffff', 0.1), cloth, dark),
    { depth: 46, shade: dark, lit: mix(cloth, GOLD, 0.55) })
  // Everything on the cape is painted within this clip, so the shirt, trims and folds that run
  // down to y 1060 can't spill over its edge.
  brush.inside(cape, () => {
    const front = soft([[500, 570 - up], [530, 680], [544, 850], [552, 1060], [448, 1060], [456, 850], [470, 680]])
    brush.form(front, brush.down(580, 1000, shirt, mix(shirt, '#8a6aa8', 0.4)), { depth: 24, shade: '#8a6aa8' })
    brush.inside(front, () => {
      // The belt is wider than the visible shirt and is trimmed by the clip. The buckle comes
      // second and is taller, 34 against 26, so it sits on top.
      brush.form(roundBox(430, 792, 140, 26, 5), mix(cloth, dark, 0.4), { depth: 10 })
      brush.form(roundBox(486, 788, 28, 34, 7), trim, { depth: 9, shade: '#8a5a3a' })
    })
    // Follows the two edges of the shirt front almost point for point, for example 530 at y 680 in
    // both, so the outlines have to be changed together.
    for (const side of [-1, 1])
      brush.line(soft([[500 + side * 6, 580 - up], [500 + side * 30, 680], [500 + side * 45, 850],
        [500 + side * 54, 1060]], false), 6, trim)
    // Constellations, stitched in gold.
    for (const chart of [
      [[574, 700], [604, 742], [588, 800], [622, 846], [612, 910]],
      [[430, 706], [400, 752], [424, 806], [388, 860]],
    ] as const) {
      // The dash pattern is state of the canvas context and stays until it is changed, so it is
      // cleared right after the line. Without that, later strokes could come out dashed too.
      brush.pen.setLineDash([2, 7])
      // Setting true on each point turns it into a corner, so the threads run straight from star
      // to star and don't curve past them.
      brush.line(soft(chart.map(([x, y]): Point => [x, y, true]), false), 2, clear(trim, 0.6))
      brush.pen.setLineDash([])
      // Stars alternate between size 11 and 8, starting with the large one, and cover the bends of
      // the thread.
      for (const [i, [x, y]] of chart.entries()) brush.flat(spark(x, y, i % 2 ? 8 : 11), trim)
    }
    brush.fold([[590, 660], [600, 800], [632, 1000]], 15, clear(dark, 0.4))
    brush.fold([[410, 660], [396, 820], [372, 1000]], 15, clear(dark, 0.4))
  })
}

function collar(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, dark, trim } = CLOTHES[outfit]!
  const up = pose.breath * 4 + pose.shoulders * 8
  // The hem has no offset by up because the capelet's lower points don't have one either; it runs
  // about 2 inside that edge. Only the upper part of the capelet moves with the breath.
  const hem = soft([[356, 668], [420, 700], [500, 712], [580, 700], [644, 668]], false)
  const capelet = soft(both([[500, 556 - up], [552, 552 - up], [600, 576 - up], [636, 626 - up], [646, 670, true],
    [580, 702], [500, 714]]))
  brush.form(capelet, brush.down(556, 714, mix(cloth, '#ffffff', 0.2), mix(cloth, '#ffffff', 0.04)),
    { depth: 30, shade: dark, lit: mix(cloth, GOLD, 0.6) })
  // Painted over the capelet, which itself covers the top of the sleeve where the arm meets the
  // shoulder.
  brush.line(hem, 5, trim)
  for (const [x, y, size] of [[432, 664, 10], [468, 684, 6], [536, 680, 7], [572, 656, 10], [608, 648, 6],
    [398, 646, 6]] as const) brush.flat(spark(x, y, size), clear(trim, 0.9))
  const collar = soft(both([[500, 548 - up], [548, 538 - up], [578, 556 - up], [556, 596 - up], [500, 622 - up]]))
  brush.form(collar, mix(cloth, '#ffffff', 0.3), { depth: 16, shade: dark, lit: mix(cloth, GOLD, 0.6) })
  // The brooch sits at the collar's lowest point, 622 - up, and takes the same offset so it moves
  // with it.
  brush.form(spark(500, 614 - up, 21, 0.42), trim, { depth: 8, shade: '#a8622e' })
}

function sleeve(brush: Brush, pose: Pose, outfit: number) {
  const { cloth, dark, trim } = CLOTHES[outfit]!
  const up = pose.breath * 3 + pose.shoulders * 6
  // star multiplies gesture by the same 40; if one changes alone, the thread leaves the hand.
  const raise = pose.gesture * 40
  // The cuff follows raise fully, the points behind it by 0.6 and 0.3, and the armpit not at all.
  // At gesture 1 the cuff's corner moves from y 622 to 582 while the body end stays under the
  // collar.
  const arm = soft([[470, 560 - up], [416, 574 - up], [366, 594 - raise], [338, 596 - raise],
    [322, 622 - raise, true], [344, 690 - raise * 0.6], [384, 762 - raise * 0.3, true], [432, 710], [470, 620, true]])
  // The hand goes first, and the sleeve then covers its wrist.
  brush.form(soft([[352, 592 - raise], [326, 578 - raise], [314, 592 - raise], [318, 612 - raise],
    [344, 624 - raise]]), SKIN, { depth: 12, shade: SKIN_DEEP })
  brush.form(arm, mix(cloth, '#ffffff', 0.06), { depth: 28, shade: dark, lit: mix(cloth, GOLD, 0.65) })
  brush.line(soft([[340, 597 - raise], [324, 622 - raise, true], [345, 690 - raise * 0.6], [383, 758 - raise * 0.3]],
    false), 5, trim)
  brush.fold([[466, 630], [430, 696], [388, 744 - raise * 0.3]], 11, clear(dark, 0.5))
}

/** A star on a thread. */
function star(brush: Brush, pose: Pose) {
  const raise = pose.gesture * 40
  const [x, y] = [322, 672 - raise]
  // The thread hangs from a point 72 above the star, which is the height of the hand at rest: 672
  // - 72 = 600. The thread starts 6 higher, inside the hand.
  brush.joint([x, y - 72], { turn: pose.late * 6 }, () => {
    brush.line(soft([[x, y - 78], [x, y - 20]], false), 2.4, '#fff3c8')
    brush.glow(x, y, 190, '#ffd070', 0.55 + pose.flicker * 0.05 + pose.gesture * 0.2)
    // This inner joint turns the star around its own middle and enlarges it by up to 12 percent at
    // gesture 1. It sits inside the thread's joint, so the star still swings along with the
    // thread.
    brush.joint([x, y], { turn: pose.sway * 6, wide: 1 + pose.gesture * 0.12, high: 1 + pose.gesture * 0.12 }, () => {
      const points = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9].map((i): Point => {
        // Ten points at steps of a tenth of a full turn alternate between 47 and 19, which makes
        // five rays. The first points straight up and covers the end of the thread at y - 20.
        const reach = i % 2 ? 19 : 47
        return [x + Math.sin((i * Math.PI) / 5) * reach, y - Math.cos((i * Math.PI) / 5) * reach, i % 2 === 0]
      })
      brush.form(soft(points), brush.around(x - 6, y - 8, 50, '#ffffff', '#fff3b0', '#ffd05c', '#ffa83c'),
        { depth: 9, shade: '#e0803a', strength: 0.6 })
      brush.flat(spark(x - 10, y - 10, 13, 0.2), '#ffffffd0')
    })
  })
}

function head(brush: Brush, pose: Pose) {
  // Two buns
  for (const side of [-1, 1] as const)
    brush.part('knots', () => brush.joint([500 + side * 90, 300], { turn: pose.late * 1.4 }, () => {
      brush.form(ellipse(500 + side * 104, 244, 52, 50), HAIR, { depth: 30, shade: '#7a66b0', lit: '#fff6e0' })
      brush.fold([[500 + side * 76, 226], [500 + side * 106, 214], [500 + side * 138, 236]], 9,
        clear('#7a66b0', 0.35))
      brush.fold([[500 + side * 70, 252], [500 + side * 106, 244], [500 + side * 142, 262]], 9, clear('#7a66b0', 0.3))
      brush.flat(spark(500 + side * 66, 284, 17), GOLD)
    }))
  // The face starts at y 296, below the top of the hair; the fringe painted at the end covers its
  // upper edge.
  const face = soft(both([[500, 296], [580, 316], [622, 380], [626, 440], [602, 496], [552, 536], [500, 550]]))
  brush.form(face, brush.down(300, 550, mix(SKIN, '#ffffff', 0.08), SKIN),
    { depth: 36, shade: SKIN_DEEP, lit: '#ffd9a0', strength: 0.8 })
  blush(brush, 414, 482, 36, 0.7 + pose.blush * 0.7, '#ff6a6a')
  blush(brush, 586, 482, 36, 0.7 + pose.blush * 0.7, '#ff6a6a')
  for (const [x, y] of [[404, 468], [418, 474], [431, 467], [569, 467], [582, 474],
    [596, 468]] as const) brush.flat(ellipse(x, y, 2.6), clear(SKIN_DEEP, 0.5))
  for (const side of [-1, 1] as const) {
    eye(brush, { x: 500 + side * 66, y: 428, width: 34, height: 43, iris: '#a98bff', dark: DARK, side, slant: 4,
      lash: 1.1 }, pose)
    const worry = Math.max(0, -pose.joy)
    const up = pose.brow * 9
    // Inner and outer ends react separately. With joy at -1 the inner end rises from 372 to 362
    // and the outer sinks to 380, which looks worried; with brow at -1 they are at 389 and 381, a
    // frown.
    brush.fold([[500 + side * 34, 372 - up - worry * 10 + Math.max(0, -pose.brow) * 8], [500 + side * 66, 362 - up],
      [500 + side * 98, 372 - up + worry * 8]], 9, mix(HAIR_DEEP, SKIN_DEEP, 0.45))
  }
  brush.line(soft([[496, 474], [501, 478], [505, 474]], false), 3.4, clear(SKIN_DEEP, 0.75))
  const sad = Math.max(0, -pose.joy)
  const glad = Math.max(0, pose.joy)
  // Either the opening or the closed line is drawn, not both. Joy widens the opening by 4 on each
  // side. In the closed line, sad at 1 puts the corners at 512 and the middle at 502, so it
  // arches, and glad at 1 lowers the middle to 514 for a deeper smile.
  if (pose.mouth > 0.05) {
    const open = soft([[480 - glad * 4, 501, true], [500, 505], [520 + glad * 4, 501, true],
      [513, 509 + pose.mouth * 12], [500, 511 + pose.mouth * 18], [487, 509 + pose.mouth * 12]])
    brush.flat(open, '#7a2440')
    // At mouth 1 the opening ends at y 529 and the tongue begins at 523; the clip hides the rest
    // of it below the lip.
    brush.inside(open, () => brush.flat(ellipse(500, 518 + pose.mouth * 14, 13, 9), '#ff8a92'))
  } else brush.line(soft([[483, 504 + sad * 8], [500, 511 - sad * 9 + glad * 3], [517, 504 + sad * 8]], false), 4.5,
    '#7a2f4a')
  // Fringe
  const fringe = soft([
    [500, 240], [586, 256], [640, 318], [658, 404], [652, 486, true], [626, 430], [612, 378], [590, 350, true],
      [574, 376], [548, 396, true], [548, 366],
    [530, 334, true], [500, 372], [452, 398, true], [462, 364], [462, 338, true], [424, 372], [384, 428],
      [350, 488, true], [340, 404], [360, 318], [414, 256],
  ])
  // Comes after the face and brows so that the strands fall over them. The outline is written out
  // in full and not mirrored, because the tips differ on the two sides.
  brush.form(fringe, brush.down(240, 480, '#ffffff', HAIR, mix(HAIR, HAIR_DEEP, 0.45)),
    { depth: 28, shade: '#8a76c0', lit: '#fff3d0' })
  brush.fold([[396, 300], [460, 274], [540, 276], [604, 306]], 15, '#ffffffb0')
  brush.fold([[500, 256], [478, 300], [470, 344]], 8, clear('#7a66b0', 0.32))
  brush.fold([[510, 256], [540, 306], [546, 352]], 8, clear('#7a66b0', 0.32))
}

/**
 * The light is the star's resting place, 322, 672, and the eyes are 500 ± 66 at y 428 as in head.
 * None of these follow the pose, so they describe the figure at rest.
 */
export const drawing: Drawing = {
  light: { x: 322, y: 672, colour: '#ffcf70', reach: 430 },
  head: { x: 500, y: 374, reach: 236 },
  spots: { nose: [[500, 474, 22, 20]], eyes: [[434, 428, 44, 52], [566, 428, 44, 52]], hand: [[322, 606, 30, 30]] },
  figure(brush, pose, outfit) {
    // Head and back hair share the same lift, otherwise a gap could open between them. The hair
    // takes only 0.6 of the tilt: when the head turns by 10, the hair behind it turns by 6.
    const move = { turn: pose.tilt, y: -pose.lift - pose.breath * 3 }
    brush.joint([500, 556], { turn: pose.tilt * 0.6, y: move.y }, () =>
      brush.part('hair', () => mane(brush, pose)))
    body(brush, pose, outfit)
    brush.part('sleeve', () => sleeve(brush, pose, outfit))
    collar(brush, pose, outfit)
    brush.joint([500, 556], move, () => brush.part('head', () => head(brush, pose)))
    brush.part('light', () => star(brush, pose))
  },
  background(brush, outfit) {
    const isDusk = outfit === 1
    const roll = dice(51)
    sky(brush, isDusk ? '#1a1c56' : '#080a2a', isDusk ? '#5a3f8c' : '#1a1f5c', isDusk ? '#d97a8c' : '#4a3a8c',
      '#1c1440', '#0d0917')
    // Far: the Milky Way.
    brush.blurred(16, () => {
      // The same curve is drawn three times, from 150 wide down to 36, so the strokes add up to a
      // bright core with soft edges.
      for (const [colour, width, strength] of [['#7a8cff', 150, 0.3], ['#d99aff', 90, 0.3],
        ['#fff0d8', 36, 0.4]] as const)
        brush.line(soft([[-60, 480], [200, 330], [460, 230], [700, 130], [1060, -60]], false), width,
          clear(colour, strength))
    })
    stars(brush, 52, 420, 620)
    // All six positions are also corners of the constellation lines below. Moving one here without
    // the other leaves a line that ends beside its star.
    for (const [x, y, size] of [[360, 120, 15], [650, 90, 12], [690, 330, 10], [150, 200, 14], [860, 260, 15],
      [300, 360, 9]] as const) {
      brush.glow(x, y, size * 4, '#bfd0ff', 0.6)
      brush.flat(spark(x, y, size, 0.16), '#ffffff')
    }
    brush.pen.setLineDash([3, 8])
    for (const chart of [[[300, 360], [360, 120], [480, 60], [650, 90], [690, 330]],
      [[40, 90], [150, 200], [90, 330]], [[860, 260], [940, 150], [980, 320]]] as const)
      brush.line(soft(chart.map(([x, y]): Point => [x, y, true]), false), 1.6, '#cfdcff73')
    // Ends the dashes before the hills, grass and everything else that follows on the same canvas.
    brush.pen.setLineDash([])
    ridge(brush, [[0, 560], [120, 500], [260, 560], [420, 520], [560, 566], [740, 500], [880, 550], [1000, 520]],
      isDusk ? '#5a3a6e' : '#2a2a66', '#17123a')
    // Middle: an observatory on the hill.
    brush.blurred(1, () => {
      // Tower, dome, slit, telescope and door are all placed relative to this point, but the glow
      // further down has its own fixed position and must be moved by hand.
      const [x, y] = [812, 500]
      brush.flat(roundBox(x - 66, y - 10, 132, 200, 4), '#2f2a5e')
      brush.flat(soft([[x - 76, y - 8, true], [x - 70, y - 62], [x, y - 100], [x + 70, y - 62],
        [x + 76, y - 8, true]]), '#4a4488')
      brush.flat(soft([[x - 20, y - 10, true], [x - 34, y - 92, true], [x - 12, y - 99, true],
        [x + 6, y - 10, true]]), '#ffe0a0')
      brush.line(soft([[x - 18, y - 66], [x - 62, y - 138]], false), 17, '#8f86c4')
      brush.flat(roundBox(x - 12, y + 40, 24, 34, [12, 12, 2, 2]), '#ffe0a0')
    })
    brush.glow(790, 450, 130, '#ffd88a', 0.35)
    for (let i = 0; i < 70; i++) {
      const x = roll(-20, 1020)
      const y = 640 + roll(0, 50)
      // The bend grows towards the tip, up to 5 in the middle and 16 at the end. The feet are
      // spread between y 640 and 690, and the tips stand 50 to 90 above them.
      brush.fold([[x, y], [x + roll(-5, 5), y - 30], [x + roll(-16, 16), y - roll(50, 90)]], 6, '#150f33')
    }
    // Mist, light spots and ground go on last, so they lie over the grass and the observatory and
    // push both into the distance.
    haze(brush, 580, 110, '#8f8aff', 0.22)
    bokeh(brush, 53, 26, [80, 620], '#ffe6a8', 11)
    ground(brush)
  },
}
