/*
 * Builds the drawing of a person with a lantern in front of a small town by night, from a set of
 * colours and a style. The figure is layered: back hair first, then body, then the arm with the
 * lantern, and last the head, whose face and fringe cover what lies behind them. The looks are
 * captured once, when the drawing is made, and the pose arrives with each call to move the layers.
 * The style changes the proportions as well as the hair.
 */
import type { Brush } from '../kit/Brush'
import { clear, mix } from '../kit/colour'
import type { Drawing } from '../kit/Drawing'
import { blush, eye } from '../kit/face'
import type { Pose } from '../kit/Pose'
import { bokeh, dice, ground, haze, ridge, sky, stars } from '../kit/scenery'
import { both, ellipse, onSide, type Point, roundBox, soft } from '../kit/shapes'

/** What distinguishes persons: colours, hair, and antlers. */
export interface Looks {
  hair: string
  /**
   * Darkens the hair towards its ends, and also tints the brows and the antlers.
   */
  hairDeep: string
  skin: string
  skinDeep: string
  iris: string
  coat: string
  coatDark: string
  /**
   * The coat buttons use a lighter mix of this colour.
   */
  scarf: string
  /**
   * Short also gives wider shoulders, a longer jaw, smaller eyes and thicker brows.
   */
  style: 'long' | 'short'
  /** Pointed ears and small antlers. */
  isSpirit?: boolean
  /**
   * Top, middle and low colour of the sky. The middle one also tints the ridge, the houses and the
   * haze.
   */
  sky: [string, string, string]
}

/**
 * Shared by the lantern's glow, the warm edges on hair, skin and cloth, and the light in the
 * drawing, so a change here keeps them matched.
 */
const LAMP = '#ffcf70'
const DARK = '#241a3c'

/**
 * Draws the hair that belongs behind the body and head, so it must be painted before both.
 */
function backHair(brush: Brush, pose: Pose, { hair, hairDeep, style }: Looks) {
  const shade = mix(hairDeep, DARK, 0.35)
  if (style === 'short') {
    brush.form(soft(both([[500, 238], [604, 254], [668, 340], [656, 420], [618, 470], [500, 520]])), mix(hair,
      hairDeep, 0.7), { depth: 28, shade })
    // Short hair needs only the one shape; the locks below are for the long style.
    return
  }
  brush.form(soft(both([[500, 244], [600, 262], [668, 350], [672, 470], [650, 620], [500, 690]])), mix(hair, hairDeep,
    0.75), { depth: 30, shade })
  for (const side of [-1, 1] as const)
    brush.joint([500 + side * 110, 400], { turn: side * 1.2 + pose.late * 1.8 }, () => {
      // Outlined for the right half and passed through onSide for each side. In the joint's turn,
      // late has the same sign for both locks, so they swing together: late 1 gives 3 on the right
      // and 0.6 on the left.
      const lock: Point[] = [[520, 300], [630, 320], [676, 420], [668, 540], [690, 650], [668, 770], [622, 838, true],
        [616, 740], [590, 650], [540, 600]]
      const path = soft(onSide(side, lock))
      brush.form(path, brush.down(300, 840, hair, mix(hair, hairDeep, 0.5), hairDeep), {
        depth: 38,
        shade,
        lit: mix(hair, LAMP, 0.5),
      })
      brush.inside(path, () => {
        for (const shift of [0, 24, 46])
          brush.fold(onSide(side, [[644 - shift, 390], [648 - shift, 540], [664 - shift, 670], [636 - shift, 800]]),
            11, clear(shade, 0.3))
      })
    })
}

function body(brush: Brush, pose: Pose, { skin, skinDeep, coat, coatDark, scarf, style }: Looks) {
  // Breath and shoulders at 1 raise the collar by 12. The points from y = 690 down ignore up, so
  // the coat stretches instead of lifting off the ground.
  const up = pose.breath * 4 + pose.shoulders * 8
  const wide = style === 'short' ? 26 : 0
  // The neck comes first so that the coat and scarf cover its lower end.
  brush.form(soft(both([[500, 500], [530, 506], [536, 570 - up], [500, 600 - up]])), mix(skin, skinDeep, 0.35),
    { depth: 14, shade: skinDeep })
  const torso = soft(both([[500, 568 - up], [566, 574 - up], [624 + wide, 606 - up], [652 + wide, 690], [660 + wide,
    830], [684 + wide, 1040], [500, 1060]]))
  brush.form(torso, brush.down(570, 1000, mix(coat, '#ffffff', 0.12), coat, coatDark), {
    depth: 46,
    shade: coatDark,
    lit: mix(coat, LAMP, 0.5),
  })
  brush.inside(torso, () => {
    for (const side of [-1, 1] as const) {
      brush.form(soft(onSide(side, [[502, 640 - up], [560, 600 - up], [586, 660], [556, 760], [508, 860, true]])),
        mix(coat, '#ffffff', 0.16), { depth: 16, shade: coatDark })
      brush.fold(onSide(side, [[604 + wide, 690], [606 + wide, 820], [632 + wide, 1000]]), 15, clear(coatDark, 0.5))
    }
    brush.line(soft([[508, 860], [506, 1060]], false), 4, clear(coatDark, 0.8))
    // The buttons sit at x = 528, to one side of the seam that runs down near x = 507.
    for (const y of [884, 950])
      brush.form(ellipse(528, y, 9), mix(scarf, '#ffffff', 0.2), { depth: 4, shade: coatDark })
  })
  const wrap = soft(both([[500, 552 - up], [552, 546 - up], [588, 568 - up], [590, 612 - up], [550, 640 - up], [500,
    650 - up]]))
  // The hanging end is painted before the wrap, which hides where it begins. Only its two lowest
  // points follow late, so the tip swings by up to 5 per unit while the top stays put.
  const end = soft([[536, 626 - up], [580, 618 - up], [596, 700], [606 + pose.late * 5, 792, true],
    [552 + pose.late * 5, 800, true], [540, 710]])
  brush.form(end, brush.down(620, 800, scarf, mix(scarf, DARK, 0.25)), {
    depth: 16,
    shade: mix(scarf, DARK, 0.5),
  })
  brush.form(wrap, brush.down(546, 650, mix(scarf, '#ffffff', 0.15), scarf), {
    depth: 22,
    shade: mix(scarf, DARK, 0.5),
    lit: mix(scarf, LAMP, 0.55),
  })
  brush.fold([[424, 590 - up], [500, 616 - up], [576, 590 - up]], 9, clear(mix(scarf, DARK, 0.6), 0.4))
}

/** A paper lantern in the hand, which lights the figure. */
function lamp(brush: Brush, pose: Pose, { skin, skinDeep, coat, coatDark, style }: Looks) {
  const up = pose.breath * 3 + pose.shoulders * 6
  // A full gesture lifts the lantern and hand by 44. The arm takes the whole amount at the wrist,
  // then 0.6 and 0.3 of it further back, and none at the shoulder, so it bends instead of shifting
  // as a block.
  const raise = pose.gesture * 44
  const wide = style === 'short' ? 20 : 0
  const arm = soft([[470, 566 - up], [410 - wide, 582 - up], [362, 604 - raise], [334, 608 - raise],
    [322, 634 - raise, true], [346, 700 - raise * 0.6], [388, 766 - raise * 0.3, true], [436, 712], [470, 626, true]])
  const [x, y] = [318, 716 - raise]
  // The pivot is at y = 632 - raise, within the hand, so the lantern swings from the fingers.
  brush.joint([x, y - 84], { turn: pose.late * 5 }, () => {
    brush.line(soft([[x, y - 92], [x, y - 50]], false), 4, '#7a5a3a')
    brush.glow(x, y, 210, LAMP, 0.55 + pose.flicker * 0.05 + pose.gesture * 0.2)
    brush.form(soft([[x - 32, y - 50], [x + 32, y - 50], [x + 52, y], [x + 32, y + 50], [x - 32, y + 50], [x - 52,
      y]]), brush.around(x - 4, y - 4, 62, '#fffbe0', '#ffe39a', '#ffb45c'), { depth: 10, shade: '#d9783a',
      strength: 0.5 })
    for (const dy of [-24, 0, 24])
      brush.fold([[x - 46, y + dy], [x, y + dy + 7], [x + 46, y + dy]], 3, '#d9873a70')
    // The two rims cover the paper's top and bottom edges, which lie at y - 50 and y + 50.
    for (const dy of [-54, 46]) brush.form(roundBox(x - 27, y + dy, 54, 10, 4), '#8a5a36', { depth: 4 })
  })
  brush.form(arm, mix(coat, '#ffffff', 0.08), { depth: 28, shade: coatDark, lit: mix(coat, LAMP, 0.6) })
  // The hand is painted last so that it closes over both the end of the sleeve and the top of the
  // string.
  const hand = soft([[350, 604 - raise], [324, 592 - raise], [308, 606 - raise], [312, 628 - raise], [342, 638 - raise]])
  brush.form(hand, skin, { depth: 10, shade: skinDeep })
}

function spiritParts(brush: Brush, pose: Pose, { skin, skinDeep, hairDeep }: Looks) {
  for (const side of [-1, 1] as const) {
    // The ears turn in mirrored directions about their roots. The antlers are drawn outside this
    // joint, so ear movement does not shake them.
    brush.joint([500 + side * 110, 430], { turn: -side * (pose.ears * 9 + pose.late * 1.5) },
      () => brush.form(soft(onSide(side, [[604, 400], [660, 372], [744, 338, true], [706, 416], [650, 462], [606,
      464]])), skin, { depth: 18, shade: skinDeep, lit: '#ffe6c0' }))
    const horn = mix(hairDeep, '#e8d8b8', 0.72)
    brush.line(soft(onSide(side, [[552, 278], [580, 214], [572, 158], [592, 112]]), false), 15, horn)
    brush.line(soft(onSide(side, [[578, 196], [612, 176], [630, 138]]), false), 11, horn)
  }
}

/**
 * Paints from back to front: the ears and antlers go under the face, and the fringe goes over the
 * forehead, brows and antler roots. A change of order would expose those joins.
 */
function head(brush: Brush, pose: Pose, looks: Looks) {
  const { hair, hairDeep, skin, skinDeep, iris, style, isSpirit } = looks
  const isMan = style === 'short'
  if (isSpirit) spiritParts(brush, pose, looks)
  // Lengthens the chin by 14 for the short style. The mouth moves down by half of that, to y = 513
  // instead of 506, which keeps it balanced between nose and chin.
  const jaw = isMan ? 14 : 0
  const face = soft(both([[500, 296], [580, 316], [620, 380], [622, 442], [602, 500 + jaw], [550, 542 + jaw], [500,
    554 + jaw]]))
  brush.form(face, brush.down(300, 560, mix(skin, '#ffffff', 0.08), skin), {
    depth: 36,
    shade: skinDeep,
    lit: mix(skin, LAMP, 0.5),
    strength: 0.8,
  })
  for (const x of [416, 584]) blush(brush, x, 484, 34, 0.5 + pose.blush * 0.8, '#ff7a6a')
  for (const side of [-1, 1] as const) {
    eye(brush, {
        x: 500 + side * 65,
        y: 430,
        width: isMan ? 32 : 34,
        height: isMan ? 37 : 42,
        iris,
        dark: DARK,
        side,
        slant: isMan ? 2 : 4,
        lash: isMan ? 0.7 : 1.1,
      },
      pose,
    )
    // Worry raises the inner end of the brow and lowers the outer one: joy -1 with brow 0 gives
    // 366 and 382. With brow at -1 and no worry the inner end drops to 393, below the middle at
    // 373, for a stern look.
    const worry = Math.max(0, -pose.joy)
    const up = pose.brow * 9
    brush.fold([[500 + side * 32, 376 - up - worry * 10 + Math.max(0, -pose.brow) * 8], [500 + side * 66, 364 - up],
      [500 + side * 100, 374 - up + worry * 8]], isMan ? 12 : 9, mix(hairDeep, skinDeep, 0.3))
  }
  brush.line(soft([[495, 478], [501, 483], [506, 478]], false), 3.6, clear(skinDeep, 0.75))
  const sad = Math.max(0, -pose.joy)
  const glad = Math.max(0, pose.joy)
  const y = 506 + jaw / 2
  // Above 0.05 the mouth is an opening with a tongue, otherwise a single line. In the line, joy at
  // -1 puts the corners at y + 8 and the middle at y - 2, a frown; at 0 the middle hangs at y + 7,
  // a slight smile.
  if (pose.mouth > 0.05) {
    const open = soft([[480 - glad * 4, y - 3, true], [500, y + 1], [520 + glad * 4, y - 3, true], [513,
      y + 5 + pose.mouth * 12], [500, y + 7 + pose.mouth * 18], [487, y + 5 + pose.mouth * 12]])
    brush.flat(open, '#7a2440')
    // The tongue reaches below the lower lip, so it must be drawn inside the opening to be cut to
    // its shape.
    brush.inside(open, () => brush.flat(ellipse(500, y + 14 + pose.mouth * 14, 13, 9), '#ff8a92'))
  } else
    brush.line(soft([[482, y + sad * 8], [500, y + 7 - sad * 9 + glad * 3], [518, y + sad * 8]], false), 4.5,
      '#7a2f4a')
  // The fringe is lopsided, so each outline is written out in full instead of mirrored from one
  // half.
  const fringe: Point[] = isMan
    ? [[500, 222], [588, 230], [650, 288], [664, 384], [640, 430, true], [622, 368], [600, 332, true], [588, 362],
      [556, 384, true], [554, 346], [536, 324, true], [516, 356], [470, 380, true], [470, 342], [452, 326, true],
      [430, 356], [390, 386], [362, 436, true], [338, 380], [352, 286], [414, 232]]
    : [[500, 236], [590, 252], [646, 318], [664, 410], [650, 500, true], [628, 430], [606, 372], [560, 330], [520,
      306, true], [470, 356], [410, 396], [372, 440], [348, 500, true], [336, 404], [356, 316], [412, 252]]
  brush.form(soft(fringe), brush.down(230, 490, mix(hair, '#ffffff', 0.35), hair, mix(hair, hairDeep, 0.5)), {
    depth: 28,
    shade: mix(hairDeep, DARK, 0.3),
    lit: mix(hair, LAMP, 0.6),
  })
  brush.fold([[396, 298], [460, 268], [540, 270], [606, 304]], 13, clear(mix(hair, '#ffffff', 0.8), 0.6))
  for (const [x, end] of [[478, 468], [540, 556]] as const)
    brush.fold([[x, 252], [(x + end) / 2 + 6, 300], [end, 340]], 8, clear(hairDeep, 0.4))
}

/** Returns the drawing of a person for roles that users make, until their own picture replaces it. */
export const person = (looks: Looks): Drawing => ({
  light: { x: 318, y: 712, colour: LAMP, reach: 440 },
  head: { x: 500, y: 384, reach: 236 },
  // The back hair shares the head's pivot and height but takes only 0.6 of the tilt: at a tilt of
  // 10 it turns by 6. It trails the head slightly without coming loose.
  figure(brush, pose) {
    const move = { turn: pose.tilt, y: -pose.lift - pose.breath * 3 }
    brush.joint([500, 556], { turn: pose.tilt * 0.6, y: move.y }, () => backHair(brush, pose, looks))
    body(brush, pose, looks)
    lamp(brush, pose, looks)
    brush.joint([500, 556], move, () => head(brush, pose, looks))
  },
  // No outfit is read here or in figure, so a person looks the same for each outfit number.
  background(brush) {
    const [high, middle, low] = looks.sky
    const roll = dice(77)
    sky(brush, high, middle, low, '#1c1440', '#0d0917')
    stars(brush, 31, 130, 420)
    ridge(brush, [[0, 520], [160, 460], [330, 520], [520, 470], [700, 530], [860, 470], [1000, 500]], mix(middle,
      '#17123a', 0.4), '#17123a')
    // A small town by the water; every other window is lit.
    for (let i = 0; i < 11; i++) {
      // Houses stand 96 apart and their roofs are 94 wide, so a shift of up to 10 either way can
      // make neighbours overlap and breaks the even spacing.
      const x = i * 96 - 20 + roll(-10, 10)
      const top = 520 + roll(-40, 40)
      brush.flat(roundBox(x, top, 78, 300, 3), mix('#2a2356', middle, 0.12))
      brush.flat(soft([[x - 8, top + 2, true], [x + 39, top - 46, true], [x + 86, top + 2, true]]), '#221c48')
      // Skips the window and its glow for odd houses. Both rolls are already taken by then, so
      // dark houses use up their turns too.
      if (i % 2) continue
      brush.flat(roundBox(x + 26, top + 36, 24, 30, 3), '#ffdf9c')
      brush.glow(x + 38, top + 50, 60, '#ffcf80', 0.35)
    }
    haze(brush, 640, 110, middle, 0.35)
    bokeh(brush, 19, 22, [80, 620], '#ffe0a0', 11)
    ground(brush)
  },
})
