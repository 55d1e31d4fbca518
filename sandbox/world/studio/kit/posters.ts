/*
 * Paints posters and banners onto canvases from code. Each one is described by its size in units,
 * a scale and a `draw` callback, and `print` turns that description into a canvas. `poster` loads
 * the role drawings first, so the callbacks can stay synchronous, while `gift` passes its one
 * drawing through a closure and an empty cast. The callbacks paint from back to front, so the
 * order of their calls decides what covers what, and `card` has to come first because its clip
 * holds for the rest of the poster.
 */
import type { Poster } from '../../types'
import { Brush } from './Brush'
import { clear } from './colour'
import type { Drawing } from './Drawing'
import { CALM, type Pose } from './Pose'
import { bokeh, dice, stars } from './scenery'
import { both, ellipse, roundBox, soft } from './shapes'
import { figure, penOf, sheet } from './stage'

/** The star-shaped mascot; its outline is that of the app's own pictures. */
const STAR = 'M50 9C54 34 66 46 91 50C66 54 54 66 50 91C46 66 34 54 9 50C34 46 46 34 50 9Z'
/**
 * Drawn in the same 100 by 100 box as `STAR` and shares its bottom and left tips, so both outlines
 * have to change together.
 */
const STAR_SHADE = 'M50 91C46 66 34 54 9 50C34 50 54 58 50 91Z'

/**
 * The position is the star's centre and `size` the width of its 100-unit box. The glow is painted
 * before the transform, hence in poster units; everything after it is in box units and scales
 * along.
 */
function star(brush: Brush, x: number, y: number, size: number, turn = 0) {
  brush.glow(x, y, size * 1.1, '#ffda84', 0.3)
  brush.pen.save()
  brush.pen.translate(x, y)
  brush.pen.rotate((turn * Math.PI) / 180)
  brush.pen.scale(size / 100, size / 100)
  brush.pen.translate(-50, -50)
  const shape = new Path2D(STAR)
  brush.flat(shape, '#ffda84')
  // Stroking in the fill colour makes the slim star plumper. The width is in box units: at size
  // 130 it comes to 9 * 1.3 = 11.7 poster units.
  brush.line(shape, 9, '#ffda84')
  brush.flat(new Path2D(STAR_SHADE), '#f1a74d73')
  for (const side of [-1, 1]) brush.flat(ellipse(50 + side * 8, 50, 3.6), '#2b2b47')
  brush.pen.restore()
}

/** `https://example.com/fans` as a QR code: a base-36 number for each of its 25 rows. */
const CODE = 'jtzzz a5ydd ek4t9 ejcyl ejejh a5wld jvfy7 1ngg ip0as iu0jl 4w8qf ij1c2 d1qkr 113nt cdbvr 5dq8i d0lx4 22vv jvza3 a7h96 ekyk8 ejry4 el1jl a6o2i jw3c3'.split(' ')

/**
 * The callbacks take roles out with `!`, so a role they use must be in the list that `poster`
 * loads.
 */
interface Cast {
  [role: string]: Drawing
}
interface Sheet {
  /** In units; the poster is drawn at `scale` pixels per unit. */
  width: number
  height: number
  scale: number
  /** `words` is the text that explains the QR code. */
  draw(brush: Brush, cast: Cast, words?: string): void
}

/** Draws a role on a poster; `x` and `feet` are the position of its feet. */
function person(brush: Brush, drawing: Drawing, x: number, feet: number, height: number, pose: Partial<Pose>,
  outfit = 0) {
  // Renders the figure at the poster's real resolution, so that it isn't enlarged afterwards: 590
  // units at scale 1.4 give 826 pixels.
  const pixels = Math.round(height * brush.scale)
  // The given values replace those of `CALM`, whereas `poseAt` adds most of them.
  const canvas = figure(drawing, { ...CALM, ...pose }, outfit, { pixels, isLit: true })
  brush.pen.drawImage(canvas, x - height / 2, feet - height, height, height)
}

/**
 * The clip is left on the pen on purpose: whatever is painted later is also cut at the rounded
 * corners, which stay transparent.
 */
function card(brush: Brush, width: number, height: number, corner: number, ...colours: string[]) {
  const shape = roundBox(0, 0, width, height, corner)
  brush.pen.clip(shape)
  brush.flat(shape, brush.across([0, 0], [width * 0.4, height], ...colours))
}

/**
 * Each ray spans 0.18 radians while they start about 0.45 apart, so the gaps are wider than the
 * rays.
 */
const rays = (brush: Brush, x: number, y: number, reach: number, colour: string) => {
  for (let i = 0; i < 14; i++) {
    const turn = (i / 14) * 2 * Math.PI
    const at = (angle: number): [number, number, boolean] => [x + Math.cos(angle) * reach,
      y + Math.sin(angle) * reach, true]
    brush.flat(soft([[x, y, true], at(turn - 0.09), at(turn + 0.09)]),
      brush.around(x, y, reach, clear(colour, 0.3), clear(colour, 0)))
  }
}

/**
 * `open` is below the 0.1 at which `eye` stops drawing the eyeball, so such eyes are just lid
 * lines, arched upwards by the joy.
 */
const JOY: Partial<Pose> = { joy: 1, open: 0.04, mouth: 0.8, ears: 0.8, gesture: 1, blush: 0.7, brow: 0.5 }
const PLEASED: Partial<Pose> = { joy: 0.5, gesture: 1, ears: 0.6, mouth: 0.5, blush: 0.5 }

/** Returns a poster of an opened parcel with roles in it. */
const parcel = (people: (brush: Brush, cast: Cast) => void): Sheet => ({
  width: 750,
  height: 950,
  scale: 1.4,
  draw(brush, cast) {
    card(brush, 750, 950, 56, '#2a2160', '#4a3a9c', '#7d60ff')
    rays(brush, 375, 560, 640, '#ffe6a8')
    brush.glow(375, 560, 460, '#ffcf8a', 0.55)
    stars(brush, 4, 90, 900)
    // The fixed seed keeps the confetti in the same places. Each piece takes its numbers from the
    // same sequence, so an additional roll in the loop would rearrange the pieces after it.
    const roll = dice(3)
    for (let i = 0; i < 60; i++)
      brush.joint([375, 500], { x: roll(-350, 350), y: roll(-470, 190), turn: roll(0, 180) }, () =>
        brush.flat(roundBox(368, 496, roll(10, 18), 7, 3), ['#ffda84', '#ff99fa', '#a6e3ff', '#ffffff'][i % 4]!),
      )
    // Cuts the figures at 720, since their feet lie far below that. The rim, painted later from
    // 690 to 756, hides the cut and makes them seem to stand in the box.
    brush.inside(roundBox(0, 0, 750, 720, 0), () => people(brush, cast))
    brush.form(roundBox(96, 728, 558, 170, 26), brush.down(728, 898, '#9881ff', '#6a4ff0'),
      { depth: 34, shade: '#3a2a9c' })
    brush.form(roundBox(72, 690, 606, 66, 20), '#a892ff', { depth: 18, shade: '#5a43d6' })
    // The ribbon runs from the rim's top at 690 to 898, the bottom of the box (728 + 170), and is
    // centred on 375 like the bow.
    brush.form(roundBox(338, 690, 74, 208, 6), '#ffda84', { depth: 14, shade: '#c9803f' })
    for (const side of [-1, 1])
      brush.form(soft([[375, 694], [375 + side * 46, 640], [375 + side * 104, 640], [375 + side * 92, 694],
        [375 + side * 40, 706]]), '#ffda84', { depth: 14, shade: '#c9803f' })
    star(brush, 375, 100, 130, -6)
  },
})

const DRAWINGS: Record<Poster, Sheet> = {
  /** The welcome gift for new users. */
  gift: parcel((brush, { fox, robot, owl }) => {
    person(brush, owl!, 200, 890, 590, { ...JOY, tilt: -3 })
    person(brush, robot!, 556, 890, 590, { ...JOY, tilt: 3 })
    // Painted last, so the larger figure in the middle overlaps its neighbours.
    person(brush, fox!, 375, 930, 760, PLEASED)
  }),
  /** Shown after a badge was bound. */
  'first-bind': {
    width: 660,
    height: 1100,
    scale: 1.4,
    draw(brush, { fox }) {
      card(brush, 660, 1100, 56, '#141232', '#2c2866', '#5a43c9')
      stars(brush, 6, 130, 1000)
      brush.glow(330, 560, 480, '#9881ff', 0.5)
      // Lanyard and badge
      for (const side of [-1, 1]) brush.line(soft([[330 + side * 190, -40], [330 + side * 110, 150],
        [330 + side * 22, 290]], false), 30, side < 0 ? '#7d60ff' : '#9881ff')
      // The clasp covers the lower ends of both straps, which is why it follows them; the badge
      // then covers the clasp's lower edge.
      brush.form(roundBox(292, 262, 76, 66, 16), '#d9d4ee', { depth: 12, shade: '#6a5f9c' })
      brush.form(ellipse(330, 560, 250), '#f2effa', { depth: 40, shade: '#7a6fb0' })
      // One path serves as fill, clip and border, which keeps the three aligned.
      const screen = ellipse(330, 560, 214)
      brush.flat(screen, '#0d0917')
      brush.inside(screen, () => {
        brush.flat(screen, brush.down(340, 780, '#1b1440', '#5a3f8c', '#2a1a45'))
        brush.glow(420, 450, 160, '#ffcf9a', 0.5)
        // The figure reaches from 230 to 1010 but the screen only from 346 to 774, so the clip
        // leaves a close-up.
        person(brush, fox!, 330, 1010, 780, { ...JOY, gesture: 0.6 })
      })
      brush.line(screen, 5, '#0d091780')
      brush.fold([[170, 420], [220, 372], [290, 350]], 13, '#ffffff59')
      // Radio waves: the badge is connected.
      for (const [i, size] of [44, 76, 108].entries())
        for (const side of [-1, 1]) brush.line(soft([[330 + side * (190 + size), 900 - size * 0.6],
          [330 + side * (210 + size * 1.3), 900], [330 + side * (190 + size), 900 + size * 0.6]], false), 9,
          clear('#a6e3ff', 0.8 - i * 0.24))
      star(brush, 330, 900, 190)
      brush.form(ellipse(418, 968, 34), '#5fdcb4', { depth: 12, shade: '#2a7a86' })
      brush.line(soft([[403, 969, true], [414, 980, true], [434, 957, true]], false), 9, '#ffffff')
    },
  },
  /** Invitation to the fan group; its QR code is for a second phone. */
  'fan-group': {
    width: 620,
    height: 846,
    scale: 1.4,
    draw(brush, { fox, cat, owl, robot }, words = '') {
      card(brush, 620, 846, 48, '#34288a', '#7d60ff', '#c98aff')
      bokeh(brush, 4, 40, [0, 840], '#ffe6a8', 26)
      // The figures are cut at 400, behind the white panel that starts at 336.
      brush.inside(roundBox(0, 0, 620, 400, 0), () => {
        person(brush, owl!, 128, 500, 420, { ...JOY, tilt: -4 })
        person(brush, robot!, 492, 500, 420, { ...JOY, tilt: 4 })
        person(brush, cat!, 394, 500, 440, JOY)
        person(brush, fox!, 232, 500, 440, JOY)
      })
      brush.form(roundBox(34, 336, 552, 450, 40), '#ffffff', { depth: 16, shade: '#a89ae0', lit: '#ffffff' })
      brush.pen.font = "700 30px 'Noto Sans CJK SC', sans-serif"
      brush.pen.textAlign = 'center'
      brush.pen.fillStyle = '#34288a'
      brush.pen.fillText(words, 310, 390)
      const side = 14
      // Centres the code on (310, 582): 25 squares of 14 units are 350 wide, so it covers 135 to
      // 485 across and 407 to 757 down.
      const [left, top] = [310 - (25 * side) / 2, 582 - (25 * side) / 2]
      const squares = new Path2D()
      // The binary form of a number lacks leading zeros, so it is padded to 25 digits; otherwise
      // rows that begin with light squares would shift to the left. The extra 0.4 lets
      // neighbouring squares overlap, which prevents hairlines between them.
      for (const [row, code] of CODE.entries())
        for (const [column, bit] of [...Number.parseInt(code, 36).toString(2).padStart(25, '0')].entries())
          if (bit === '1') squares.rect(left + column * side, top + row * side, side + 0.4, side + 0.4)
      brush.flat(squares, '#1c1440')
      // The star's outline begins just below the code's end at 757; placed higher, it would cover
      // squares.
      star(brush, 310, 804, 88, 8)
    },
  },
  /** Banner on the diamond page. */
  'recharge-banner': {
    width: 702,
    height: 200,
    scale: 1.6,
    draw(brush, { dragon }) {
      card(brush, 702, 200, 28, '#2c2866', '#5a43c9', '#9881ff')
      brush.glow(520, 110, 260, '#a6e3ff', 0.4)
      // The feet are at 356 on a banner 200 high, so the canvas itself crops the figure to its
      // upper part.
      person(brush, dragon!, 560, 356, 380, JOY)
      // The facets are laid out at size 1, 68 by 64 units around the centre; the joint turns and
      // scales them together. The two pale facets reuse corners of the base shape.
      const gem = (x: number, y: number, size: number, turn: number) =>
        brush.joint([x, y], { turn, wide: size, high: size }, () => {
          brush.flat(soft([[x - 34, y - 10, true], [x - 18, y - 30, true], [x + 18, y - 30, true],
            [x + 34, y - 10, true], [x, y + 34, true]]), brush.down(y - 30, y + 34, '#e0f6ff', '#a6e3ff', '#7d8aff'))
          brush.flat(soft([[x - 12, y - 10, true], [x + 12, y - 10, true], [x, y + 34, true]]), '#ffffff80')
          brush.flat(soft([[x - 34, y - 10, true], [x - 18, y - 30, true], [x - 12, y - 10, true]]), '#ffffff4d')
        })
      for (const [x, y, size, turn] of [[96, 112, 1.5, -8], [196, 74, 0.9, 12], [244, 140, 1.2, -14],
        [338, 92, 0.8, 10], [404, 150, 0.6, -10]] as const) gem(x, y, size, turn)
      stars(brush, 9, 40, 190)
    },
  },
  /** Banner that links to the badge shop. */
  'badge-banner': {
    width: 686,
    height: 190,
    scale: 1.6,
    draw(brush, { cat }) {
      card(brush, 686, 190, 28, '#1c2a5a', '#3f5f9c', '#7d8aff')
      brush.glow(150, 100, 200, '#ffda84', 0.45)
      // Both cords end at (150, 22), right at the top of the badge, which is painted over them.
      brush.line(soft([[60, -30], [110, 10], [150, 22]], false), 12, '#7d60ff')
      brush.line(soft([[240, -30], [190, 10], [150, 22]], false), 12, '#9881ff')
      brush.form(ellipse(150, 104, 80), '#f2effa', { depth: 16, shade: '#7a6fb0' })
      const screen = ellipse(150, 104, 67)
      brush.inside(screen, () => {
        brush.flat(screen, brush.down(36, 170, '#1c2a55', '#3f5a80'))
        person(brush, cat!, 150, 250, 250, JOY)
      })
      star(brush, 330, 72, 74, -10)
      star(brush, 420, 120, 46, 14)
      star(brush, 500, 70, 34, -4)
      stars(brush, 12, 50, 180, '#ffffff')
    },
  },
  /** A card among the square's roles that advertises creating one. */
  'square-card': {
    width: 345,
    height: 610,
    scale: 2,
    draw(brush) {
      card(brush, 345, 610, 0, '#1b1440', '#4a3a9c', '#9881ff')
      stars(brush, 15, 90, 560)
      brush.glow(172, 250, 240, '#ffda84', 0.35)
      // The outline continues to 640, beyond the card's height of 610, so its bottom edge stays
      // out of sight.
      const somebody = soft(both([[172, 160], [232, 184], [246, 250], [222, 306], [216, 330], [268, 372], [290, 470],
        [290, 640], [172, 640]], 172))
      brush.flat(somebody, '#ffffff1f')
      brush.pen.setLineDash([3, 13])
      brush.line(somebody, 5, '#ffffffb3')
      // Without this reset, the plus sign below would be dashed too.
      brush.pen.setLineDash([])
      star(brush, 172, 246, 96)
      brush.form(ellipse(270, 158, 28), '#7d60ff', { depth: 10 })
      brush.line(soft([[258, 158], [282, 158]], false), 7, '#ffffff')
      brush.line(soft([[270, 146], [270, 170]], false), 7, '#ffffff')
    },
  },
}

function print({ width, height, scale, draw }: Sheet, cast: Cast, words?: string): HTMLCanvasElement {
  const canvas = sheet(Math.round(width * scale), Math.round(height * scale))
  const pen = penOf(canvas)
  // Has to precede `draw`, whose coordinates are units. The brush gets the scale as well, because
  // `person` needs it to work out pixels.
  pen.scale(scale, scale)
  draw(new Brush(pen, scale, { x: width / 2, y: height / 2, colour: '#ffda84', reach: width }), cast, words)
  return canvas
}

/** The text below the poster's QR code, by file name. */
const JOIN: Record<string, string> = {
  'fan-group': 'Scan to join the group',
  'fan-group-zh': '扫码加入群聊',
  'fan-group-es': 'Escanea para entrar en el grupo',
  'fan-group-ja': 'スキャンしてグループに参加',
  'fan-group-ko': '스캔하고 그룹에 참여하기',
}

/**
 * Names in `JOIN` share one sheet and differ only in their words: 'fan-group-ja' draws 'fan-group'
 * with the Japanese line. Any other name must be a key of `DRAWINGS`, or `print` throws while
 * destructuring.
 */
export async function poster(name: string): Promise<HTMLCanvasElement> {
  const cast: Cast = {}
  for (const role of ['fox', 'robot', 'owl', 'cat', 'dragon'])
    cast[role] = ((await import(`../roles/${role}`)) as { drawing: Drawing }).drawing
  return print(DRAWINGS[(name in JOIN ? 'fan-group' : name) as Poster], cast, JOIN[name])
}

/** Draws the welcome gift with the role that the user has chosen. */
export const gift = (drawing: Drawing, words: string): HTMLCanvasElement =>
  print(
    parcel(brush => {
      // With its feet at 1010 and a height of 900, the figure starts at 110 and shows 610 units
      // above the cut at 720. The words are painted after it and therefore lie over it.
      person(brush, drawing, 375, 1010, 900, PLEASED)
      const { pen } = brush
      pen.font = '700 60px "Noto Sans CJK SC", sans-serif'
      pen.textAlign = 'center'
      pen.shadowColor = '#2a2160'
      pen.shadowBlur = 24
      pen.fillStyle = '#ffffff'
      pen.fillText(words, 375, 226)
    }),
    {},
  )
