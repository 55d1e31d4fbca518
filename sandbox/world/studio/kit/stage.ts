import { Brush, RIM } from './Brush'
import type { CutScene } from './CutScene'
import { clear } from './colour'
import type { Drawing } from './Drawing'
import { BREATH, type Motion, poseAt } from './motion'
import type { Pose } from './Pose'

/** Returns a canvas. It isn't an `OffscreenCanvas`, because that clips without anti-aliasing. */
export const sheet = (width: number, height = width): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), { width, height })
/** Returns a context that draws in software, which is many times faster without a graphics card. */
export const penOf = (canvas: HTMLCanvasElement) => canvas.getContext('2d', { willReadFrequently: true })!

/** The visible section of the 1000 units, and its size. */
export interface View {
  x?: number
  y?: number
  width?: number
  height?: number
  /** Width in pixels. */
  pixels: number
  /** Leaves out the shadow at the feet, for figures on a plain card. */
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

/**
 * Scale of figures: a phone in portrait orientation only shows the centre of the square, and the lamp has to fit in.
 */
const SIZE = 0.94
/** Returns a point's position in the picture. Figures are scaled from the centre of their feet. */
export const placed = (x: number, y: number): [number, number] => [
  500 + (x - 500) * SIZE,
  1000 + (y - 1000) * SIZE,
]

/** Returns a canvas with the transformation that all figures are drawn with. */
export function preparedFor(view: View) {
  const { canvas, pen, scale } = prepared(view)
  pen.transform(SIZE, 0, 0, SIZE, ...placed(0, 0))
  return { canvas, pen, scale: scale * SIZE }
}

/** Draws the figure without its background, with the light of its lamp and a rim light on the other side. */
export function figure(drawing: Drawing, pose: Pose, outfit: number, view: View): HTMLCanvasElement {
  const { canvas, pen, scale } = preparedFor(view)
  const brush = new Brush(pen, scale, drawing.light)
  drawing.figure(brush, pose, outfit)
  const side = drawing.light.x <= 500 ? 1 : -1

  // Rim light: the silhouette minus a copy that is moved towards the lamp.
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

  // Light of the lamp, and shadow at the feet.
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
 * Position and size of the figure in a cut-scene. The app pans over the scene and shows two fifths of its width: at
 * this place the face stays visible longest, to the right of the controls.
 */
const PLACE = { x: 530, y: 630, size: 760 }

/** Returns a function that draws the cut-scene at a time in seconds. */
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
