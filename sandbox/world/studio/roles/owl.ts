/*
 * Draws an owl with a candle and the book-lined room behind it, and exports both as one drawing.
 * The figure is painted from back to front: first the body with its clothes and one wing, then the
 * head inside a joint that tilts it, and last the candle with the wing that holds it. Movement
 * comes from the pose passed in, and no state is kept between calls. The outfit number picks the
 * clothes, and outfit 1 also adds the nightcap and a bluer wall.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import { blush, eye } from '../kit/face'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

const PLUME = '#8d6a86'
const DEEP = '#4d3560'
const FACE = '#fbe6cc'
const DARK = '#2c1c3c'
const GOLD = '#ffcf70'
/**
 * Indexed by the outfit number. Entry 1 goes with the nightcap and the attic colours, which test
 * for outfit 1 themselves, so the order of the entries matters.
 */
const CLOTHES = [
  { cloth: '#8c3350', dark: '#4a1a3c', tie: '#ffd98a', lining: '#f6dcb0' },
  { cloth: '#3f5a96', dark: '#1f2c5e', tie: '#ffb7a0', lining: '#e6e9ff' },
]

/**
 * Draws the resting wing about a shoulder pivot, which is (610, 630) for side 1. Body calls it for
 * side 1 alone, because candle draws the other wing in its raised shape.
 */
function wing(brush: Brush, side: 1 | -1, pose: Pose) {
  const shape: Point[] = [[612, 606], [676, 632], [726, 726], [728, 840], [694, 944], [662, 972, true], [638, 900],
    [614, 760]]
  const up = pose.shoulders * 9 + pose.breath * 4
  // Multiplying by side makes the turn opposite on the two sides, so raised shoulders or joy would
  // move a pair of wings as mirror images.
  const turn = side * (-pose.shoulders * 5 - pose.breath * 1.4 - pose.joy * 3)
  brush.joint([500 + side * 110, 630], { turn, y: -up }, () => {
    const path = soft(onSide(side, shape))
    brush.form(path, brush.down(610, 960, PLUME, DEEP), { depth: 34, shade: '#33204a', lit: '#e0a890' })
    brush.inside(path, () => {
      // Each pair is the height of a feather row and its number of scallops. They start at x = 612
      // and step by 27, so three reach 693 and four reach 720, following the wing as it widens.
      for (const [row, count] of [[760, 3], [820, 4], [880, 4]] as const)
        for (let i = 0; i < count; i++)
          brush.line(soft([[500 + side * (112 + i * 27), row], [500 + side * (125 + i * 27), row + 20],
            [500 + side * (139 + i * 27), row]], false), 4, clear('#d9a8b0', 0.35))
    })
  })
}

function candle(brush: Brush, pose: Pose) {
  // A full gesture raises the candle by 26: with breath at 0, y goes from 640 to 614. The shoulder
  // end of the sleeve below ignores lift and its lower edge takes half of it, so the wing
  // stretches from the body instead of sliding off it.
  const lift = pose.gesture * 26 + pose.breath * 3
  const [x, y] = [330, 640 - lift]
  // The wing that holds the candle.
  brush.part('sleeve', () => brush.form(
    soft([[436, 640], [400, 624], [356, 648 - lift], [314, 676 - lift], [300, 704 - lift, true], [336, 724 - lift],
      [384, 742 - lift * 0.5], [440, 724]]),
    brush.across([300, 640], [440, 740], mix(PLUME, '#ffd0a0', 0.25), DEEP),
    { depth: 28, shade: '#33204a', lit: '#ffc890' },
  ))
  // The glow is painted after the sleeve and before the wax, so its light falls on the feathers
  // while the candle stays crisp on top.
  brush.glow(x, y - 40, 200, '#ffae5c', 0.55 + pose.flicker * 0.06 + pose.gesture * 0.15)
  brush.form(roundBox(x - 15, y - 8, 30, 62, 6), brush.down(y - 8, y + 54, '#fffbe8', '#f2d3a8'),
    { depth: 10, shade: '#b98a7a' })
  brush.flat(soft([[x - 15, y + 4], [x - 6, y + 14], [x - 10, y + 26], [x - 16, y + 16]]), '#fffdf2')
  brush.form(soft(both([[x, y + 44], [x + 34, y + 46], [x + 46, y + 54], [x + 30, y + 70], [x, y + 74]], x)), GOLD,
    { depth: 12, shade: '#8a5a3a' })
  brush.line(ellipse(x - 54, y + 58, 11), 6, '#d9a04a')
  // The flame turns and stretches about a point near the foot of the wick, so it stays attached.
  // With flicker at 0, a full gesture makes it 1.15 times as high.
  brush.joint([x, y - 10], { turn: pose.late * 5 + pose.flicker * 2,
    high: 1 + pose.flicker * 0.07 + pose.gesture * 0.15 }, () => {
    brush.line(soft([[x, y - 6], [x, y - 16]], false), 3, DARK)
    brush.flat(soft([[x, y - 66, true], [x + 13, y - 34], [x + 11, y - 16], [x, y - 8], [x - 11, y - 16],
      [x - 12, y - 34]]), brush.around(x, y - 22, 42, '#ffffff', '#fff0a8', '#ffb04a', '#ff8a3a'))
  })
}

function body(brush: Brush, pose: Pose, outfit: number) {
  // The outfit must be 0 or 1. The exclamation mark only quiets the type checker, and
  // destructuring a missing entry would throw.
  const { cloth, dark, tie, lining } = CLOTHES[outfit]!
  const up = pose.breath * 4 + pose.shoulders * 8
  const full = 1 + pose.breath * 0.008
  // The term with full widens the belly about the centre line: it equals 500 + 194 * full, so a
  // breath of 1 moves the point from 694 to about 695.6. The lower points stay fixed while the top
  // ones rise with up.
  const trunk = soft(both([[500, 530 - up], [600, 556 - up], [672, 650], [694 * full - 500 * (full - 1), 790],
    [680, 930], [650, 1050], [500, 1060]]))
  brush.form(trunk, brush.down(560, 1000, '#f3d9c0', '#c99fa0'), { depth: 54, shade: '#6a4068', lit: '#ffe2b8' })
  brush.inside(trunk, () => {
    // Odd rows shift by half a step of 44, so row 0 runs from 368 to 632 and row 1 from 390 to
    // 654. This staggers the scallops like overlapping feathers.
    for (const [i, row] of [690, 736, 782, 828, 874, 920].entries())
      for (let k = -3; k <= 3; k++) {
        const x = 500 + (k + (i % 2) / 2) * 44
        brush.line(soft([[x - 15, row], [x, row + 15], [x + 15, row]], false), 4, clear('#a8707a', 0.42))
      }
    // Waistcoat
    for (const side of [-1, 1]) {
      // The outer edge runs out to x = 740, past the trunk, and relies on being drawn inside it to
      // be trimmed. The inner edge leaves the chest feathers showing, widest at y = 700 with 78 on
      // either side of the centre.
      const half: Point[] = [[540, 530 - up], [620, 540 - up], [740, 640], [740, 1060], [572, 1060], [560, 940],
        [570, 800], [578, 700], [548, 610]]
      brush.form(soft(onSide(side, half)), brush.down(560, 1000, mix(cloth, '#ffffff', 0.06), cloth,
        dark), { depth: 28, shade: dark, lit: mix(cloth, '#ffb45a', 0.45) })
      // From y = 700 down, these points repeat the inner edge of the waistcoat half, so the two
      // lists must change together or the trim leaves the cloth.
      const edge: Point[] = [[544, 590 - up], [578, 700], [570, 800], [560, 940], [572, 1060]]
      brush.line(soft(onSide(side, edge), false), 5, mix(lining, cloth, 0.35))
    }
    // The buttons sit on one side only, at x = 586, and the chain starts beside the top one.
    for (const y of [790, 850, 910]) brush.form(ellipse(586, y, 8), GOLD, { depth: 7, shade: '#8a5a3a' })
    // Watch chain
    brush.line(soft([[586, 792], [608, 836], [650, 826]], false), 3.5, GOLD)
  })
  // Painted after the trunk so that the wing lies over the waistcoat, and outside the trunk's
  // inside call so that it can reach past the body.
  brush.part('wing', () => wing(brush, 1, pose))
  // The bow rides on the same up as the collar, so the tie stays at the throat when the shoulders
  // rise. The centre knot is painted last and covers the seam between the two loops.
  const knot = 592 - up
  for (const side of [-1, 1]) {
    const bow: Point[] = [[502, knot], [540, knot - 24], [562, knot - 18], [564, knot + 16], [542, knot + 24]]
    brush.form(soft(onSide(side, bow)), tie, { depth: 14, shade: mix(tie, dark, 0.55) })
  }
  brush.form(ellipse(500, knot, 13, 15), tie, { depth: 10, shade: mix(tie, dark, 0.55) })
}

function head(brush: Brush, pose: Pose) {
  const tuft = (side: 1 | -1) => {
    const shape: Point[] = [[536, 296], [586, 268], [640, 244], [706, 206, true], [694, 250], [664, 306], [640, 350],
      [580, 340]]
    // The two directions of pose.ears have different strengths: on side 1 with late at 0, a value
    // of -1 gives a turn of 30, while +1 gives only -9.
    const turn = side * (Math.max(0, -pose.ears) * 30 - Math.max(0, pose.ears) * 9 + pose.late * 1.2)
    brush.joint([500 + side * 110, 320], { turn }, () => {
      brush.form(soft(onSide(side, shape)), brush.down(190, 330, DEEP, PLUME),
        { depth: 22, shade: '#33204a', lit: '#e0a890' })
      for (const bend of [0, 16]) {
        const quill: Point[] = [[592 + bend, 296 + bend], [640 + bend * 0.4, 264 + bend], [686, 224 + bend * 0.6]]
        brush.fold(onSide(side, quill), 7, clear('#e0b0a8', 0.5))
      }
    })
  }
  brush.part('tufts', () => {
    tuft(-1)
    tuft(1)
  })
  // The skull is painted after the tufts so that it hides their roots.
  const skull = soft(both([[500, 262], [574, 270], [634, 316], [664, 390], [660, 470], [618, 538], [560, 572],
    [500, 580]]))
  brush.form(skull, brush.down(262, 580, mix(PLUME, '#ffffff', 0.06), PLUME, DEEP),
    { depth: 46, shade: '#3a2450', lit: '#ffc890' })
  brush.inside(skull, () => {
    for (const [x, y] of [[470, 290], [500, 282], [530, 290], [484, 312], [516, 312]] as const)
      brush.fold([[x, y - 8], [x, y + 4], [x, y + 14]], 8, clear('#f3c9b0', 0.6))
  })
  // The face: two discs that form a heart above the beak.
  const discs = soft(both([[500, 352, true], [540, 316], [598, 322], [640, 376], [638, 446], [592, 506], [544, 530],
    [500, 548]]))
  brush.form(discs, brush.down(320, 540, '#fff3e0', FACE, '#e9bfae'), { depth: 30, shade: '#b97f8a', lit: '#fff6e0' })
  brush.inside(discs, () => {
    // The discs are centred on x = 434 and 566, like the eyes. The inner ring of 66 just touches
    // the centre line, and the outer ring of 80 crosses it and is fainter.
    for (const side of [-1, 1])
      for (const reach of [66, 80]) brush.line(ellipse(500 + side * 66, 424, reach, reach * 1.02), 3,
        clear('#c98a84', reach === 66 ? 0.22 : 0.14))
  })
  // The cheeks keep a strength of 0.5 when pose.blush is 0 and reach 1.1 at 1.
  blush(brush, 418, 500, 34, 0.5 + pose.blush * 0.6)
  blush(brush, 582, 500, 34, 0.5 + pose.blush * 0.6)
  for (const side of [-1, 1] as const) {
    eye(brush, { x: 500 + side * 66, y: 420, width: 41, height: 46, iris: '#58b7e8', dark: DARK, side, slant: 2,
      lash: 0 }, pose)
    // Only negative joy counts as worry. At joy -1 and brow 0, the inner end of the brow rises
    // from 360 to 346 and the outer end drops from 352 to 366. A negative brow lowers the whole
    // line and the inner end by up to 8 more, which makes a frown.
    const worry = Math.max(0, -pose.joy)
    const up = pose.brow * 10
    brush.fold(
      [[500 + side * 22, 360 - up - worry * 14 + Math.max(0, -pose.brow) * 8], [500 + side * 62, 342 - up],
        [500 + side * 112, 352 - up + worry * 14]],
      17,
      DEEP,
    )
  }
  // Beak
  if (pose.mouth > 0.05) brush.form(soft(both([[500, 492], [511, 494 + pose.mouth * 6],
    [500, 512 + pose.mouth * 20]])), '#c96a4a', { depth: 6 })
  // The upper beak covers the open mouth drawn before it. At the threshold of 0.05 the lower part
  // ends at 513, just above this tip at 514, so it comes into view smoothly as the mouth opens.
  brush.form(soft(both([[500, 462], [518, 474], [514, 492], [500, 514, true]])), '#ffb454',
    { depth: 13, shade: '#b9583f', lit: '#ffe9a8' })
  // Glasses
  const wire = '#e8b95c'
  // The lenses share the eye spacing of 66. With a half width of 57, their inner edges fall at 491
  // and 509, exactly where the bridge begins and ends.
  for (const side of [-1, 1]) {
    brush.line(ellipse(500 + side * 66, 424, 57, 58), 6, wire)
    brush.line(soft([[500 + side * 122, 416], [500 + side * 152, 404]], false), 6, wire)
    // Only the lens centre depends on side; the offsets do not. Both glints therefore sit at the
    // upper left, towards the candle, instead of mirroring each other.
    brush.flat(soft([[500 + side * 66 - 40, 400], [500 + side * 66 - 16, 378], [500 + side * 66 - 8, 384],
      [500 + side * 66 - 34, 410]]), '#ffffff3d')
  }
  brush.line(soft([[491, 420], [500, 412], [509, 420]], false), 6, wire)
}

function nightcap(brush: Brush, pose: Pose) {
  const cap = '#5a78c9'
  const shape = soft([[392, 306], [420, 244], [490, 196], [566, 190], [630, 232], [676, 320], [690, 392, true],
    [650, 350], [612, 310], [608, 312], [500, 276]])
  // This joint lies within the head's own joint, so the cap follows the tilt and adds a small
  // sway.
  brush.joint([500, 300], { turn: pose.late * 1.6 }, () => {
    brush.form(shape, cap, { depth: 34, shade: '#26306b' })
    brush.inside(shape, () => {
      for (const [x, y, r] of [[470, 244, 7], [540, 226, 9], [600, 262, 7], [648, 324, 6],
        [500, 272, 5]] as const) brush.flat(ellipse(x, y, r), '#ffe9a8')
    })
    // The bobble is painted over the tip of the cap at (690, 392), and the band after it covers
    // the lower edge.
    brush.form(ellipse(688, 402, 19), '#fff3d8', { depth: 12, shade: '#a88ab0' })
    brush.form(soft([[380, 306], [500, 262], [620, 306], [616, 330], [500, 288], [384, 330]]), '#fff3d8',
      { depth: 16, shade: '#a88ab0' })
  })
}

/**
 * The light, head and spots are fixed numbers that do not follow the pose. They repeat positions
 * from the drawing code, such as eyes at 500 ± 66 and y = 420, so moving a feature means changing
 * them here too.
 */
export const drawing: Drawing = {
  light: { x: 330, y: 604, colour: '#ffb45a', reach: 430 },
  head: { x: 500, y: 392, reach: 236 },
  spots: { beak: [[500, 487, 28, 32]], eyes: [[434, 420, 56, 58], [566, 420, 56, 58]], hand: [[400, 690, 56, 44]], belly: [[500, 800, 72, 110]] },
  figure(brush, pose, outfit) {
    // The body stays outside the joint below, so tilting the head leaves it in place. The candle
    // comes last so that nothing covers its light.
    body(brush, pose, outfit)
    // Owls turn their heads further than other roles.
    brush.joint([500, 520], { turn: pose.tilt * 2.2, y: -pose.lift - pose.breath * 3 }, () => {
      brush.part('head', () => {
        head(brush, pose)
        if (outfit === 1) nightcap(brush, pose)
      })
    })
    brush.part('light', () => candle(brush, pose))
  },
  background(brush, outfit) {
    const isAttic = outfit === 1
    const { pen } = brush
    pen.fillStyle = brush.down(0, 1000, isAttic ? '#1c1f4a' : '#2a1a3c', isAttic ? '#2f2c66' : '#4a2a44', '#1c1230',
      '#0d0917')
    pen.fillRect(-100, -100, 1200, 1200)
    // Stars and books share this one roll: the 40 stars make 120 calls before the first book is
    // sized.
    const roll = dice(31)
    // Far: a round window with the night behind it.
    brush.glow(600, 230, 320, '#8fa8ff', 0.3)
    const pane = ellipse(600, 230, 128)
    brush.flat(pane, brush.down(100, 360, '#1c2466', '#5a5ab0', '#c98ab0'))
    brush.inside(pane, () => {
      for (let i = 0; i < 40; i++) brush.flat(ellipse(roll(470, 730), roll(100, 330), roll(0.8, 2.2)), '#fff6d8c0')
      brush.flat(ellipse(650, 190, 30), '#fff3cf')
      // A dark disc, slightly smaller and shifted up and left, covers most of the bright one and
      // leaves a crescent.
      brush.flat(ellipse(637, 182, 27), '#3a3f8c')
    })
    brush.line(pane, 12, '#6a3f4a')
    brush.line(soft([[600, 102], [600, 358]], false), 6, '#6a3f4a')
    brush.line(soft([[472, 230], [728, 230]], false), 6, '#6a3f4a')
    // Middle: shelves to the ceiling.
    const spines = ['#7a3a4a', '#a8604a', '#c98a5a', '#4a5a8a', '#5a7a78', '#8a5a8a', '#3f3f6a', '#d9b080']
    brush.blurred(1.2, () => {
      // The gap between x = 440 and 760 keeps the window clear, since its pane spans 472 to 728.
      for (const [from, to] of [[-60, 262], [290, 440], [760, 1060]] as const) {
        brush.flat(roundBox(from, -40, to - from, 1100, 6), '#2a162c')
        for (let row = 0; row < 6; row++) {
          // Shelves are 122 apart, while a book is at most 98 high and a board 12 thick, so the
          // tallest book still leaves 12 free below the board above.
          const floor = 96 + row * 122
          let x = from + 12
          while (x < to - 22) {
            const [width, height] = [roll(12, 26), roll(66, 98)]
            // Lower rows are mixed further into the dark, from 0.35 at the top to 0.8 at row 5.
            // The index relies on roll staying below its upper bound.
            const colour = mix(spines[Math.floor(roll(0, spines.length))]!, '#1c1230', 0.35 + row * 0.09)
            if (roll() < 0.9) {
              brush.flat(roundBox(x, floor - height, width - 2, height, 3), colour)
              brush.flat(roundBox(x + 2, floor - height + 14, width - 6, 4, 1), clear(GOLD, 0.4))
            }
            // The position advances even when no book was drawn, which leaves the gaps. A width of
            // at least 12 also guarantees that the loop ends.
            x += width
          }
          brush.flat(roundBox(from, floor, to - from, 12, 2), '#5a3440')
        }
      }
    })
    // A ladder and floating lamps
    for (const x of [208, 262]) brush.line(soft([[x + 30, -20], [x - 30, 1000]], false), 9, '#8a5a4a')
    // The factor 0.06 follows the slope of the rails, which move 60 left over a height of 1020. At
    // y = 60 a rung runs from 231.4 to 285.4.
    for (let y = 60; y < 700; y += 70) brush.line(soft([[235 - y * 0.06, y], [289 - y * 0.06, y]], false), 7,
      '#8a5a4a')
    for (const [x, y, size] of [[110, 190, 15], [330, 110, 11], [452, 190, 8], [740, 420, 12],
      [880, 250, 17]] as const) {
      brush.glow(x, y, size * 9, '#ffb45a', 0.5)
      brush.flat(ellipse(x, y, size), brush.around(x, y, size, '#fffdf0', '#ffe9a8', '#ffc061'))
    }
    haze(brush, 560, 140, '#e0a07a', 0.14)
    bokeh(brush, 17, 30, [80, 620], '#ffcf8a', 11)
    ground(brush)
  },
}
