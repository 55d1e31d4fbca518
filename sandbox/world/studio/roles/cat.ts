/*
 * Draws a cat in a coat with a glowing lantern, and the lighthouse coast behind it, each in two
 * variants chosen by `outfit`. The exported `drawing` ties it together: `figure` paints tail,
 * body, head with hat and lantern in that order, so later shapes cover earlier ones. The pose
 * enters in two ways, by shifting single points of an outline and by turning whole groups around a
 * joint. The background takes no pose.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import { blush, eye } from '../kit/face'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze, sky, stars } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

const FUR = '#8fa3c4'
const DEEP = '#4f5f8f'
const MILK = '#f3f1f6'
const DARK = '#1e2242'
/**
 * Indexed by outfit: 0 is the yellow coat with the rain hat, 1 the pale coat with the captain's
 * cap.
 */
const CLOTHES = [
  { coat: '#f4bd3f', dark: '#a85f3a', lining: '#fff0c4', knit: '#3f5f9c' },
  { coat: '#e9e4da', dark: '#8a7a9c', lining: '#ffffff', knit: '#c9504a' },
]

/**
 * Turns around a point near the tail's root, which the body, drawn afterwards, hides.
 */
function tail(brush: Brush, pose: Pose) {
  brush.joint([620, 930], { turn: pose.sway * 4 + pose.joy * 3 }, () => {
    const line: Point[] = [[606, 980], [676, 930], [716, 840], [700, 740], [716, 660], [746, 630]]
    brush.line(soft(line, false), 50, DEEP)
    // The narrower stroke is moved up and left, so the dark one below shows as a wider edge on the
    // lower right.
    brush.line(soft(line.map(([x, y]): Point => [x - 6, y - 4]), false), 36, FUR)
    // Stripes hang on the curve's own points and follow when these are changed: point 2 at 716,
    // 840 gives a band from 696, 844 to 734, 832.
    for (const i of [2, 3, 4]) brush.line(soft([[line[i]![0] - 20, line[i]![1] + 4],
      [line[i]![0] + 18, line[i]![1] - 8]], false), 9, clear(DEEP, 0.8))
  })
}

function body(brush: Brush, pose: Pose, outfit: number) {
  const { coat, dark, lining, knit } = CLOTHES[outfit]!
  // Breath and shoulders raise only the points that subtract `up`, at most 12 when both are 1. The
  // hem stays put, so the coat stretches instead of floating.
  const up = pose.breath * 4 + pose.shoulders * 8
  const shape = soft(both([[500, 540 - up], [570, 550 - up], [622, 596 - up], [650, 700], [670, 840], [690, 1040],
    [500, 1060]]))
  brush.form(shape, brush.down(560, 1000, mix(coat, '#ffffff', 0.12), coat, mix(coat, dark, 0.55)),
    { depth: 50, shade: dark, lit: '#fff0b0' })
  // Clips jumper, seams, buttons and pocket to the coat, so their lines may run past its outline.
  brush.inside(shape, () => {
    // The knitted jumper in the open collar.
    const neck = soft(both([[500, 540 - up], [552, 560 - up], [538, 640], [500, 690, true]]))
    brush.form(neck, knit, { depth: 18, shade: mix(knit, DARK, 0.6) })
    brush.inside(neck, () => {
      for (const x of [462, 478, 494, 510, 526, 542]) brush.line(soft([[x, 540], [x, 700]], false), 4,
        clear(DARK, 0.22))
    })
    brush.line(soft([[500, 690], [504, 840], [500, 1050]], false), 5, clear(dark, 0.7))
    brush.line(soft([[530, 690], [536, 840], [536, 1050]], false), 3, clear(dark, 0.35))
    for (const y of [722, 800, 878]) {
      brush.form(ellipse(517, y, 11), '#7a4a3a', { depth: 8 })
      brush.line(soft([[470, y], [506, y]], false), 7, mix(dark, coat, 0.3))
    }
    brush.fold([[420, 700], [404, 820], [408, 960]], 15, clear(dark, 0.38))
    brush.fold([[600, 700], [612, 820], [604, 960]], 15, clear(dark, 0.38))
    brush.form(roundBox(574, 850, 74, 84, [6, 6, 16, 16]), mix(coat, '#ffffff', 0.05), { depth: 12, shade: dark })
    brush.line(soft([[576, 866], [646, 866]], false), 3, clear(dark, 0.5))
  })
  // Collar wings
  for (const side of [-1, 1]) {
    // Written for one side; `onSide` places it on the other. The wings lie outside the clip
    // because they may overlap the coat's edge.
    const wing: Point[] = [[506, 612 - up], [560, 552 - up], [606, 572 - up], [594, 626 - up, true],
      [540, 668 - up, true]]
    brush.form(soft(onSide(side, wing)), lining, { depth: 18, shade: dark })
  }
  // The right paw in the pocket.
  brush.form(soft([[612, 612 - up], [664, 680], [690, 780], [676, 858], [630, 872], [612, 840], [624, 760],
    [598, 680]]), brush.down(610, 870, coat, mix(coat, dark, 0.4)), { depth: 30, shade: dark, lit: '#fff0b0' })
}

function lamp(brush: Brush, pose: Pose, outfit: number) {
  const { coat, dark } = CLOTHES[outfit]!
  const up = pose.breath * 3 + pose.shoulders * 6
  // A full gesture lifts paw and lamp by 36, which puts `y` at 592 instead of 628.
  const raise = pose.gesture * 36
  const [x, y] = [324, 628 - raise]
  // Painted before the sleeve, whose cuff then covers the wrist.
  brush.form(ellipse(326, 604 - raise, 25, 23), MILK, { depth: 14, shade: DEEP })
  // The cuff follows the gesture fully, the lower edge by half and the shoulder only the breath.
  // That stretches the arm between a fixed end and a moving one.
  brush.part('sleeve', () => brush.form(
    soft([[462, 566 - up], [404, 580 - up], [356, 588 - raise], [338, 612 - raise], [348, 648 - raise],
      [398, 668 - raise * 0.5], [456, 650, true]]),
    mix(coat, '#ffffff', 0.06),
    { depth: 30, shade: dark, lit: '#fff3c0' },
  ))
  brush.line(soft([[354, 588 - raise], [338, 614 - raise], [350, 652 - raise]], false), 8, mix(coat, dark, 0.35))
  // The joint sits at the top of the handle, so the lamp swings from the paw. `late` presumably
  // trails the other movement; here it adds up to 5 degrees per unit.
  brush.part('light', () => brush.joint([x, y - 20], { turn: pose.late * 5 }, () => {
    brush.line(soft([[x - 26, y + 30], [x - 24, y - 6], [x, y - 20], [x + 24, y - 6], [x + 26, y + 30]], false), 5,
      '#8a5a3a')
    brush.glow(x, y + 62, 200, '#ffd06a', 0.52 + pose.flicker * 0.05 + pose.gesture * 0.2)
    // The axis `x` is passed along because the lamp isn't centred on the figure's middle line at
    // 500.
    brush.form(soft(both([[x, y + 8], [x + 20, y + 12], [x + 36, y + 32], [x, y + 36]], x)), '#c96a4a',
      { depth: 10, shade: '#6a2f4a' })
    const glass = soft(both([[x, y + 30], [x + 30, y + 32], [x + 38, y + 62], [x + 30, y + 94], [x, y + 96]], x))
    brush.flat(glass, brush.around(x, y + 64, 52, '#ffffff', '#fff6c8', '#ffe08a', '#ffb85a'))
    brush.line(soft([[x - 14, y + 34], [x - 18, y + 62], [x - 14, y + 92]], false), 3.5, '#b9704a80')
    brush.line(soft([[x + 14, y + 34], [x + 18, y + 62], [x + 14, y + 92]], false), 3.5, '#b9704a80')
    brush.form(roundBox(x - 38, y + 90, 76, 16, 7), '#c96a4a', { depth: 9, shade: '#6a2f4a' })
  }))
}

function head(brush: Brush, pose: Pose) {
  const skull = soft(both([[500, 276], [574, 282], [632, 326], [664, 400], [668, 462], [640, 514], [580, 546],
    [500, 556]]))
  // Negative `pose.ears` folds the ears by up to 32, positive ones turn them the other way by only
  // 7. The factor `side` mirrors the turn, so both ears move symmetrically.
  const ears = (side: 1 | -1) => {
    const shape: Point[] = [[546, 306], [596, 236], [652, 196, true], [674, 256], [664, 350], [620, 370]]
    const turn = side * (Math.max(0, -pose.ears) * 32 - Math.max(0, pose.ears) * 7 + pose.late * 1.2)
    brush.joint([500 + side * 106, 340], { turn }, () => {
      brush.form(soft(onSide(side, shape)), brush.down(200, 340, DEEP, FUR),
        { depth: 22, shade: '#3a4470', lit: '#ffe6b0' })
      const inner: Point[] = [[582, 300], [612, 254], [646, 224, true], [654, 264], [646, 326]]
      brush.flat(soft(onSide(side, inner)), brush.down(220, 330, '#b9708c', '#e9a8a8'))
    })
  }
  // Ears come before the skull, which covers their lower ends.
  brush.part('ears', () => {
    ears(-1)
    ears(1)
  })
  brush.form(skull, brush.down(276, 556, mix(FUR, '#ffffff', 0.14), FUR, mix(FUR, DEEP, 0.3)),
    { depth: 46, shade: '#4a5688', lit: '#ffe9b8' })
  // The clip lets forehead stripes, cheek stripes and muzzle run over the skull's edge; the muzzle
  // reaches down to 600, the skull only to 556.
  brush.inside(skull, () => {
    for (const [x, y, lean] of [[470, 300, -6], [500, 296, 0],
      [530, 300, 6]] as const) brush.fold([[x - lean, y - 30], [x, y + 16], [x + lean * 0.4, y + 54]], 15,
      clear(DEEP, 0.75))
    for (const side of [-1, 1])
      for (const [y, drop] of [[436, 4], [474, -6]] as const) brush.fold([[500 + side * 180, y],
        [500 + side * 148, y + 4], [500 + side * 122, y + 4 + drop]], 12, clear(DEEP, 0.6))
    // A white muzzle that runs up between the eyes.
    brush.form(soft(both([[500, 350, true], [514, 410], [548, 452], [590, 482], [600, 540], [500, 600]])), MILK,
      { depth: 22, strength: 0.6, shade: '#b9a8c9' })
  })
  blush(brush, 402, 492, 36, 0.5 + pose.blush * 0.6)
  blush(brush, 598, 492, 36, 0.5 + pose.blush * 0.6)
  for (const side of [-1, 1] as const) {
    // The centres at 422 and 578 are repeated in `spots.eyes` below; move both together.
    eye(brush, { x: 500 + side * 78, y: 430, width: 38, height: 42, iris: '#7fe0b4', dark: DARK, side, slant: 7,
      lash: 0.5 }, pose)
    // Only negative joy counts. At -1 the brow's inner end rises from 366 to 356 and the outer one
    // sinks from 364 to 374, which slants it into a worried look.
    const worry = Math.max(0, -pose.joy)
    const up = pose.brow * 10
    brush.faint(0.35 + Math.abs(pose.brow) * 0.6 + worry * 0.6, () =>
      brush.fold([[500 + side * 50, 366 - up - worry * 10], [500 + side * 78, 356 - up],
        [500 + side * 106, 364 - up + worry * 10]], 10, DEEP),
    )
    for (const [i, lean] of [-7, 3, 12].entries()) {
      // The middle whisker is 8 longer: the tips on the right lie at 686, 694 and 686.
      const tip = 500 + side * (186 + (i % 2) * 8)
      brush.line(soft([[500 + side * 104, 500 + i * 7], [500 + side * 146, 494 + i * 8 + lean * 0.4],
        [tip, 488 + i * 9 + lean]], false), 2.6, '#ffffffb0')
    }
  }
  brush.form(soft(both([[500, 480], [515, 481], [514, 491], [500, 501]])), '#d9788c', { depth: 8, lit: '#ffd0d0' })
  const sad = Math.max(0, -pose.joy)
  // Below this threshold the opening would be a mere sliver, so the line of the lips alone stands
  // for a closed mouth. Fully open, it reaches down to 538.
  if (pose.mouth > 0.05) {
    const open = soft(both([[500, 508], [514, 512], [509, 516 + pose.mouth * 16], [500, 518 + pose.mouth * 20]]))
    brush.flat(open, '#7a2f45')
    brush.inside(open, () => brush.flat(ellipse(500, 526 + pose.mouth * 14, 12, 9), '#ff8a92'))
  }
  // Drawn last, over the upper edge of the opening. Sadness lowers just the corners, by up to 8.
  brush.line(soft([[472, 509 + sad * 8], [487, 516], [500, 503], [513, 516], [528, 509 + sad * 8]], false), 4.5, DARK)
}

/**
 * Called within the head's part and joint, so the hat tilts with the head and counts as part of
 * it.
 */
function souwester(brush: Brush, outfit: number) {
  const { coat, dark, lining } = CLOTHES[outfit]!
  if (outfit === 1) {
    // A captain's cap.
    brush.form(soft([[396, 300], [384, 246], [440, 206], [520, 200], [600, 214], [624, 254], [604, 300], [500, 280]]),
      lining, { depth: 34, shade: dark })
    brush.form(soft([[396, 306], [398, 272], [500, 254], [602, 272], [604, 306], [500, 288]]), '#2f3f7a',
      { depth: 16, shade: DARK })
    brush.form(soft([[410, 304], [500, 284], [590, 304], [560, 336], [500, 342], [440, 336]]), '#1c2450',
      { depth: 14, lit: '#8fa8e0' })
    brush.form(ellipse(500, 262, 15), '#ffcf70', { depth: 9, shade: '#8a5a3a' })
    return
  }
  const brim = soft([[340, 340], [372, 290], [440, 268], [500, 264], [560, 268], [628, 290], [660, 340], [646, 356],
    [580, 320], [500, 308], [420, 320], [354, 356]])
  const crown = soft(both([[500, 172], [566, 186], [606, 232], [618, 296], [500, 280]]))
  brush.form(crown, brush.down(170, 300, mix(coat, '#ffffff', 0.2), coat), { depth: 34, shade: dark, lit: '#fff3c0' })
  brush.line(soft([[500, 176], [500, 276]], false), 3, clear(dark, 0.45))
  brush.line(soft([[452, 186], [430, 280]], false), 3, clear(dark, 0.35))
  brush.line(soft([[548, 186], [570, 280]], false), 3, clear(dark, 0.35))
  // The brim follows the crown to cover its lower edge.
  brush.form(brim, mix(coat, '#ffffff', 0.08), { depth: 16, shade: dark, lit: '#fff3c0' })
}

export const drawing: Drawing = {
  light: { x: 324, y: 690, colour: '#ffd884', reach: 430 },
  head: { x: 500, y: 374, reach: 236 },
  spots: { nose: [[500, 492, 28, 22]], eyes: [[422, 430, 48, 50], [578, 430, 48, 50]], hand: [[330, 600, 32, 28]], belly: [[500, 800, 100, 90]] },
  figure(brush, pose, outfit) {
    brush.part('tail', () => tail(brush, pose))
    body(brush, pose, outfit)
    // Pivots at the chin, the skull's lowest point. Upwards is negative, so lift and breath are
    // subtracted.
    brush.joint([500, 556], { turn: pose.tilt, y: -pose.lift - pose.breath * 3 }, () => {
      brush.part('head', () => {
        head(brush, pose)
        souwester(brush, outfit)
      })
    })
    // In front of everything else, so that the lamp's glow falls on coat and face.
    lamp(brush, pose, outfit)
  },
  background(brush, outfit) {
    const isClear = outfit === 1
    // Clouds, sea glints and rain draw from this one roll in turn; an additional call in an
    // earlier loop changes all that come after it.
    const roll = dice(41)
    sky(brush, '#0c1030', isClear ? '#2c3f86' : '#1c2a55', isClear ? '#a87ab0' : '#3f5a80', '#141c3a', '#0d0917')
    if (isClear) stars(brush, 12, 220, 460)
    // Far: the lighthouse with its beam over the sea.
    const [x, y] = [676, 170]
    const { pen } = brush
    // Each beam widens from 10 at the lamp to twice `width` and fades to nothing at its far end.
    // The tower is painted afterwards and covers the start.
    for (const [dx, dy, width, strength] of [[-900, -70, 120, 0.34], [700, 90, 90, 0.2]] as const) {
      const beam = soft([[x, y - 5, true], [x + dx, y + dy - width, true], [x + dx, y + dy + width, true],
        [x, y + 5, true]])
      brush.flat(beam, brush.across([x, y], [x + dx, y + dy], clear('#fff0b8', strength), clear('#fff0b8', 0)))
    }
    brush.glow(x, y, 170, '#ffe08a', 0.7)
    brush.blurred(1, () => {
      brush.flat(soft([[x - 22, 204, true], [x + 22, 204, true], [x + 40, 540, true], [x - 40, 540, true]]),
        brush.across([x - 40, 0], [x + 40, 0], '#e9dfe6', '#8f84b0'))
      brush.flat(soft([[x - 26, 300, true], [x + 26, 300, true], [x + 30, 352, true], [x - 30, 352, true]]),
        '#b9504a')
      brush.flat(soft([[x - 33, 410, true], [x + 33, 410, true], [x + 37, 464, true], [x - 37, 464, true]]),
        '#a3443f')
      brush.flat(roundBox(x - 32, 194, 64, 13, 4), '#2c2f5a')
      brush.flat(roundBox(x - 17, 146, 34, 50, 5), '#fff3c0')
      brush.flat(soft([[x - 25, 150, true], [x, 112, true], [x + 25, 150, true]]), '#2c2f5a')
    })
    // The headland hides the tower's foot; the sea then covers the headland below 548.
    brush.flat(soft([[430, 560], [520, 530], [600, 508], [700, 512], [800, 540], [900, 580], [660, 640]]), '#141a3c')
    // Clouds and sea
    brush.blurred(5, () => {
      for (const [cx, cy, size] of [[110, 170, 90], [240, 230, 60], [860, 130, 100], [960, 260, 80],
        [420, 90, 60]] as const) {
        const cloud = new Path2D()
        // Six ellipses gathered in one path are filled in one go, so the translucent colour
        // doesn't darken where they overlap.
        for (let i = 0; i < 6; i++) cloud.addPath(ellipse(cx + roll(-1.3, 1.3) * size, cy + roll(-0.25, 0.25) * size,
          size * roll(0.5, 0.9), size * roll(0.22, 0.36)))
        brush.flat(cloud, isClear ? '#7a6aa880' : '#3c4f7a99')
      }
    })
    pen.fillStyle = brush.down(545, 1000, isClear ? '#4a4a8c' : '#26406a', '#121a3a', '#0d0917')
    pen.fillRect(-100, 548, 1200, 600)
    for (let i = 0; i < 90; i++) {
      // The exponent crowds the glints towards the horizon: a roll of 0.5 lands at about 618, not
      // at 652.
      const wy = 552 + roll() ** 1.6 * 200
      const wx = roll(0, 1000)
      // Falls from 1 below the lighthouse to 0 at a distance of 200. At 100 it is 0.5, which gives
      // a warm glint of opacity 0.35; far away a cold one of 0.1 remains.
      const nearBeam = Math.max(0, 1 - Math.abs(wx - x) / 200)
      brush.line(soft([[wx, wy], [wx + roll(14, 52), wy + 1]], false), 2.2,
        clear(nearBeam > 0.1 ? '#ffe9a8' : '#9ab8e0', 0.1 + nearBeam * 0.5))
    }
    // Rain belongs to the first outfit only and lies over the sea and the lighthouse.
    if (!isClear) for (let i = 0; i < 130; i++) {
      const [rx, ry] = [roll(-20, 1020), roll(-20, 640)]
      brush.line(soft([[rx, ry], [rx - 7, ry + 26]], false), 1.5, clear('#cfe0ff', roll(0.08, 0.24)))
    }
    haze(brush, 560, 90, '#8fa8e0', 0.2)
    bokeh(brush, 9, 22, [100, 600], '#ffe08a', 12)
    ground(brush)
  },
}
