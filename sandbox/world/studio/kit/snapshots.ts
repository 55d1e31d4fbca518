/*
 * Draws a picture of a role at any time of a looping clip. A camera picks one section of the
 * background and another of the figure. `snapshot` paints the background once and returns a
 * function that layers background, figure, particles, tint and vignette for a given time. The
 * particles depend only on the share of the loop that has passed, so they repeat with the clip.
 * All frames share one canvas, so a caller has to use or copy a frame before asking for the next.
 */
import type { Air, Frame, Hour, Snapshot } from '../../moments/types'
import { Brush } from './Brush'
import { clear } from './colour'
import type { Drawing } from './Drawing'
import { BREATH, type ClipName, MOTIONS, poseAt } from './motion'
import { dice } from './scenery'
import { ellipse, soft } from './shapes'
import { background, figure, penOf, sheet } from './stage'

/** The sections of the background and of the role that a picture shows. */
interface Camera {
  /**
   * Left edge, top edge and width in the 1000 units; the height follows from the picture's format.
   */
  place: [x: number, y: number, width: number]
  /**
   * The figure has its own section, so its size is independent of the background's. A wider
   * section makes it smaller: `far` shows 1160 units from -180 on, so unit 500 lands at 680 /
   * 1160, or 59 percent of the width. Without a section no figure is drawn.
   */
  role?: [x: number, y: number, width: number]
  /** Tilt in degrees. */
  turn?: number
}

/**
 * `sky` and `corner` show scenery alone. The role sections of `selfie` and `close` are narrower
 * than 500 units, which makes `snapshot` blur their background.
 */
const CAMERAS: Record<Frame, Camera> = {
  selfie: { place: [230, 60, 520], role: [285, 150, 430], turn: -5 },
  close: { place: [240, 90, 500], role: [262, 120, 476], turn: 3 },
  half: { place: [170, 60, 600], role: [215, 70, 570] },
  whole: { place: [130, 0, 680], role: [90, -130, 800] },
  left: { place: [300, 20, 640], role: [270, 10, 720] },
  right: { place: [60, 20, 640], role: [20, 10, 720] },
  far: { place: [80, 0, 680], role: [-180, -610, 1160] },
  sky: { place: [560, 40, 400] },
  corner: { place: [20, 120, 380] },
}

/** The scenes of a drama, for landscape format. */
const WIDE_CAMERAS: Camera[] = [
  { place: [0, 60, 1000], role: [-560, -240, 2060] },
  { place: [60, 120, 800], role: [-40, 50, 1130] },
  { place: [300, 40, 600] },
  { place: [150, 100, 760], role: [-240, 60, 1130] },
  { place: [100, 60, 760], role: [30, 80, 960], turn: -2 },
  { place: [0, 60, 1000], role: [-330, 20, 1500] },
]

/** Light for each time of day: blend mode, and colours from top to bottom. */
const HOURS: Record<Hour, [how: GlobalCompositeOperation, ...colours: string[]] | undefined> = {
  night: undefined,
  dawn: ['soft-light', '#ff9a8a', '#ffd9a8', '#b48cff'],
  gold: ['overlay', '#ffb45a', '#ff8a5a', '#5a3a8a'],
  blue: ['soft-light', '#a8d8ff', '#7aa8ff', '#3a3a8a'],
  rose: ['soft-light', '#ff8ac8', '#c88aff', '#4a2a7a'],
}

/** Draws moving particles in a picture that is 1000 units wide and `tall` high; `turn` runs from 0 to 1. */
type Drift = (brush: Brush, turn: number, tall: number) => void

/** Returns particles that fall and end where they started, so that the film can loop. */
function falling(
  count: number,
  rounds: number,
  draw: (brush: Brush, x: number, y: number, size: number, angle: number, roll: number) => void,
): Drift {
  return (brush, turn, tall) => {
    // The same seed in every frame gives each particle the same values again, so only `turn` moves
    // it. An added or reordered roll changes the whole pattern.
    const roll = dice(count)
    for (let i = 0; i < count; i++) {
      const [x, y, size, phase, way] = [roll(-40, 1040), roll(), roll(0.4, 1), roll(), roll(0.5, 1)]
      // Negative values make particles rise.
      const rate = Math.sign(rounds) * Math.ceil(Math.abs(rounds) * way)
      // `rate` is a whole number, so at `turn` 1 each particle is back where it started. The
      // remainder can be negative: y 0.2, turn 0.5 and rate -1 give -0.3, which becomes 0.7.
      const fallen = (((y + turn * rate) % 1) + 1) % 1
      const swing = Math.sin(2 * Math.PI * (turn + phase))
      // Heights run from 15 percent above the picture to 15 percent below it, so a particle drawn
      // at `y` jumps back out of sight.
      draw(brush, x + 26 * swing * size, fallen * 1.3 * tall - 0.15 * tall, size, 360 * (phase + turn), phase)
    }
  }
}

const leaf = (size: number, x: number, y: number) =>
  soft([
    [x, y - size, true],
    [x + size * 0.6, y],
    [x, y + size * 0.9, true],
    [x - size * 0.6, y],
  ])

/**
 * `roll` is the particle's fixed phase, so a petal keeps its colour. It stays below 1, so the
 * index is valid: 0.7 with three colours gives 2, the last one.
 */
const petals = (...colours: string[]): Drift =>
  falling(46, 1, (brush, x, y, size, angle, roll) =>
    brush.joint([x, y], { turn: angle }, () =>
      brush.flat(
        leaf(size * 13, x, y),
        clear(colours[Math.floor(roll * colours.length)]!, 0.5 + 0.45 * size),
      ),
    ),
  )

const AIRS: Record<Air, Drift> = {
  still: () => {},
  snow: falling(120, 1, (brush, x, y, size) =>
    brush.flat(ellipse(x, y, 2 + 6 * size), clear('#ffffff', 0.35 + 0.5 * size)),
  ),
  rain: falling(90, 4, (brush, x, y, size) => {
    const path = new Path2D()
    path.moveTo(x, y)
    path.lineTo(x - 5 * size, y + 60 * size)
    brush.line(path, 1.6 * size, clear('#cfe0ff', 0.2 + 0.35 * size))
  }),
  petals: petals('#ffd3e2', '#ff9cc0', '#ffffff'),
  leaves: petals('#ffb45a', '#f0883c', '#d8603c', '#ffe08a'),
  embers: falling(60, -1, (brush, x, y, size, _angle, roll) => {
    brush.glow(x, y, 26 * size, '#ff9c3c', 0.5)
    brush.flat(ellipse(x, y, 2 + 3 * size), clear('#fff0c0', 0.5 + 0.5 * roll))
  }),
  // Each firefly flies a figure of eight once per loop and lights up twice, between 0.35 and 1.
  // Whole periods keep the loop closed.
  fireflies: (brush, turn, tall) => {
    const roll = dice(5)
    for (let i = 0; i < 38; i++) {
      const [x, y, size, phase] = [roll(0, 1000), roll(0.05, 0.98) * tall, roll(0.4, 1), roll()]
      const angle = 2 * Math.PI * (turn + phase)
      const light = 0.35 + 0.65 * Math.max(0, Math.sin(angle * 2)) ** 2
      const [flownX, flownY] = [x + 24 * Math.cos(angle), y + 14 * Math.sin(2 * angle)]
      brush.glow(flownX, flownY, 46 * size, brush.light.colour, 0.6 * light)
      brush.flat(ellipse(flownX, flownY, 3 * size), clear('#fffbe0', light))
    }
  },
  stars: falling(9, 1, (brush, x, y, size, _angle, roll) => {
    const length = 120 * size
    const path = new Path2D()
    path.moveTo(x, y * 0.6)
    path.lineTo(x + length, y * 0.6 - length * 0.5)
    const tail = brush.across([x, y * 0.6], [x + length, y * 0.6 - length * 0.5], '#ffffff', '#ffffff00')
    brush.line(path, 3 * size, tail)
    brush.glow(x, y * 0.6, 20, '#fff4d8', 0.5 + 0.5 * roll)
  }),
  mist: (brush, turn, tall) => {
    const roll = dice(8)
    brush.blurred(26, () => {
      for (let i = 0; i < 12; i++) {
        const [x, y, size] = [roll(-300, 1300), roll(0.42, 1) * tall, roll(0.5, 1)]
        // Each bank crosses all 1600 units once per loop: x 1000 at turn 0.5 gives 2100, wraps to
        // 500 and lands at 200. `edge` fades it to nothing at -300 and 1300, which hides the jump.
        const drifted = ((x + 300 + 1600 * turn) % 1600) - 300
        const edge = Math.min(1, (drifted + 300) / 300, (1300 - drifted) / 300)
        brush.flat(ellipse(drifted, y, 240 * size, 50 * size), clear('#e8e0ff', 0.16 * edge))
      }
    })
  },
}

/** Returns the duration of a picture's loop in seconds. */
export const lengthOf = ({ clip }: Snapshot) => MOTIONS[clip as ClipName].breaths * BREATH

/** Number of scenes in a drama. */
export const SCENES = WIDE_CAMERAS.length

/** Returns a function that draws the picture at a time in seconds. With `scene` it is a scene of a drama. */
export function snapshot(drawing: Drawing, shot: Snapshot, width: number, height: number, scene?: number) {
  const { outfit, frame, clip, air, hour } = shot
  const { place, role, turn = 0 } = scene === undefined ? CAMERAS[frame] : WIDE_CAMERAS[scene]!
  const canvas = sheet(width, height)
  const pen = penOf(canvas)
  // A tilted picture must be larger than the canvas to fill it.
  const spare = turn ? 1.16 : 1
  const [wide, high] = [Math.round(width * spare), Math.round(height * spare)]
  // Widens a section by the same factor as the sheet, so the scale stays the same. With a width of
  // 500 pixels and a tilt, 520 units on 500 pixels become 603.2 units on 580, and the left edge
  // moves out by 41.6.
  const view = ([x, y, units]: Camera['place']) => ({
    x: x - (units * (spare - 1)) / 2,
    y,
    width: units * spare,
    height: (units * spare * high) / wide,
    pixels: wide,
  })
  const behind = background(drawing, outfit, view(place))
  // In close-ups the background is out of focus.
  const isNear = role !== undefined && role[2] < 500
  const tall = (1000 * height) / width
  return (seconds: number) => {
    // Turns around the centre of the canvas; the larger sheet sticks out equally on opposite
    // sides. This also replaces the transformation left by the previous frame.
    pen.setTransform(1, 0, 0, 1, width / 2, height / 2)
    pen.rotate((turn * Math.PI) / 180)
    pen.translate(-wide / 2, -high / 2)
    pen.filter = isNear ? `blur(${wide / 160}px)` : 'none'
    pen.drawImage(behind, 0, 0)
    pen.filter = 'none'
    const pose = poseAt(MOTIONS[clip as ClipName], seconds)
    if (role) pen.drawImage(figure(drawing, pose, outfit, view(role)), 0, 0)

    // From here on the canvas is 1000 units wide and `tall` high, without the tilt: particles fall
    // straight and the tint fits the edges.
    pen.setTransform(width / 1000, 0, 0, width / 1000, 0, 0)
    const brush = new Brush(pen, width / 1000, drawing.light)
    AIRS[air](brush, (seconds / lengthOf(shot)) % 1, tall)
    const [how, ...colours] = HOURS[hour] ?? []
    if (how) {
      // Blend mode and opacity must not outlast the tint, or they would apply to the vignette and
      // the next frame. `night` has no entry and skips this step.
      pen.save()
      pen.globalCompositeOperation = how
      pen.globalAlpha = 0.75
      pen.fillStyle = brush.down(0, tall, ...colours)
      pen.fillRect(0, 0, 1000, tall)
      pen.restore()
    }
    // Vignette
    const reach = Math.hypot(500, tall / 2) * 1.1
    pen.fillStyle = brush.around(500, tall / 2, reach, '#06041000', '#06041000', '#06041066')
    pen.fillRect(0, 0, 1000, tall)
    return canvas
  }
}
