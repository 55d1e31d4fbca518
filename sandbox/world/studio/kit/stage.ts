import { Brush, RIM } from './Brush'
import type { CutScene } from './CutScene'
import { clear } from './colour'
import type { Drawing } from './Drawing'
import { BREATH, type Motion, poseAt } from './motion'
import type { Pose } from './Pose'

/** An element, though no page shows it: what is clipped on an `OffscreenCanvas` has steps along its edge. */
export const sheet = (width: number, height = width): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), { width, height })
/** Drawn by the processor: without a graphics card that is many times faster. */
export const penOf = (canvas: HTMLCanvasElement) => canvas.getContext('2d', { willReadFrequently: true })!

/** What part of the 1000 units is seen, and how large. */
export interface View {
  x?: number
  y?: number
  width?: number
  height?: number
  /** Pixels in width. */
  pixels: number
  /** Without the night that takes the feet: for a figure that stands on a plain card. */
  isLit?: boolean
}

function prepared(view: View) {
  const { x = 0, y = 0, width = 1000, height = width, pixels } = view
  const scale = pixels / width
  const canvas = sheet(pixels, Math.round(height * scale))
  const pen = penOf(canvas)
  pen.setTransform(scale, 0, 0, scale, -x * scale, -y * scale)
  return { canvas, pen, scale }
}

/** Drawings fill their square; a phone held upright shows its middle only, and the lamp in the hand has to fit in. */
const SIZE = 0.94
/** Where a point of a drawing lies in the picture: figures grow and shrink from the middle of their feet. */
export const placed = (x: number, y: number): [number, number] => [
  500 + (x - 500) * SIZE,
  1000 + (y - 1000) * SIZE,
]

/** A sheet on which a figure stands where it stands in every picture. */
export function preparedFor(view: View) {
  const { canvas, pen, scale } = prepared(view)
  pen.transform(SIZE, 0, 0, SIZE, ...placed(0, 0))
  return { canvas, pen, scale: scale * SIZE }
}

/** The figure alone, lit by its own lamp on one side and by the night on the other. */
export function figure(drawing: Drawing, pose: Pose, outfit: number, view: View): HTMLCanvasElement {
  const { canvas, pen, scale } = preparedFor(view)
  const brush = new Brush(pen, scale, drawing.light)
  drawing.figure(brush, pose, outfit)
  const side = drawing.light.x <= 500 ? 1 : -1

  // Violet rim: what is left of the silhouette when it moves a little towards the lamp.
  const rim = sheet(canvas.width, canvas.height)
  const rimPen = penOf(rim)
  rimPen.drawImage(canvas, 0, 0)
  rimPen.globalCompositeOperation = 'source-in'
  rimPen.fillStyle = RIM
  rimPen.fillRect(0, 0, rim.width, rim.height)
  rimPen.globalCompositeOperation = 'destination-out'
  rimPen.filter = `blur(${2.2 * scale}px)`
  rimPen.drawImage(canvas, -side * 7 * scale, 3.5 * scale)
  rimPen.filter = 'none'

  pen.save()
  pen.setTransform(1, 0, 0, 1, 0, 0)
  pen.globalCompositeOperation = 'source-atop'
  pen.globalAlpha = 0.85
  pen.drawImage(rim, 0, 0)
  pen.restore()

  // The lamp warms what is near, the night takes the feet.
  pen.save()
  pen.globalCompositeOperation = 'source-atop'
  const { x, y, reach, colour } = drawing.light
  pen.fillStyle = brush.around(
    x,
    y,
    reach,
    clear(colour, 0.34),
    clear(colour, 0.16),
    clear(colour, 0.05),
    clear(colour, 0),
  )
  pen.fillRect(-500, -500, 2000, 2000)
  pen.fillStyle = brush.down(640, 1000, '#120a2600', '#120a2659', '#0d0917c4')
  if (!view.isLit) pen.fillRect(-500, 640, 2000, 500)
  pen.restore()
  return canvas
}

export function background(drawing: Drawing, outfit: number, view: View): HTMLCanvasElement {
  const { canvas, pen, scale } = prepared(view)
  drawing.background(new Brush(pen, scale, drawing.light), outfit)
  return canvas
}

/**
 * Where a figure stands in a cut-scene: the middle of its square, and its size. A camera wanders over the scene and shows
 * two fifths of its width: a small face is seen whole for longest, a little to the right of the controls.
 */
const PLACE = { x: 530, y: 630, size: 760 }

/** A cut-scene as a function of time, for a picture or for a film. */
export function staged(drawing: Drawing, scene: CutScene, pixels: number, place = PLACE) {
  const behind = background(drawing, 1, { pixels })
  const { x, y, size } = place
  return (motion: Motion, seconds: number): HTMLCanvasElement => {
    const { canvas, pen, scale } = prepared({ pixels })
    const inside = Math.round(size * scale)
    const role = figure(drawing, poseAt(motion, seconds), 1, { pixels: inside })
    pen.drawImage(behind, 0, 0, 1000, 1000)
    pen.drawImage(role, x - size / 2, y - size / 2, size, size)
    scene.front(new Brush(pen, scale, drawing.light), (seconds / BREATH) % 1, seconds)
    return canvas
  }
}
