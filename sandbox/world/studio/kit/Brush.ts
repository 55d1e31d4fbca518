import { clear, mix } from './colour'
import { type Point, soft } from './shapes'

/** A role's lamp, which lights everything near it. */
export interface Light {
  x: number
  y: number
  colour: string
  /** Radius of the light. */
  reach: number
}

/** Colour of the rim light on the side away from the lamp. */
export const RIM = '#9881ff'
const NIGHT = '#1a1238'

interface Volume {
  /** How round the shape looks: about half its thickness; 0 is flat. */
  depth?: number
  /** Colour of the side away from the light. */
  shade?: string
  /** Colour of the lit edge. */
  lit?: string
  /** Strength of shade and lit edge, 0 to 1. */
  strength?: number
}

/** Draws in a square of 1000 units. Shapes get their volume from the scene's one light. */
export class Brush {
  readonly pen: CanvasRenderingContext2D
  readonly light: Light
  /** Pixels per unit. */
  readonly scale: number

  constructor(pen: CanvasRenderingContext2D, scale: number, light: Light) {
    this.pen = pen
    this.scale = scale
    this.light = light
  }

  /** Marks a part that can be touched; `regions.ts` measures where it is visible. */
  part(_name: string, draw: () => void) {
    draw()
  }

  /** Marks a part that is too faint to be measured, by its shape. */
  spot(_name: string, _shape: Path2D) {}

  /** Fills a shape with volume: a soft shade on the far side, a warm edge towards the light. */
  form(path: Path2D, colour: string | CanvasGradient, volume: Volume = {}) {
    const { pen } = this
    pen.fillStyle = colour
    pen.fill(path)
    const plain = typeof colour === 'string' ? colour : undefined
    const depth = volume.depth ?? 30
    if (!depth) return
    const strength = volume.strength ?? 1
    const shade = volume.shade ?? mix(plain ?? '#6a5a8a', NIGHT, 0.55)
    const lit = volume.lit ?? mix(mix(plain ?? '#ffffff', this.light.colour, 0.55), '#ffffff', 0.18)
    pen.save()
    pen.clip(path)
    this.#innerEdge(path, clear(shade, 0.75 * strength), depth * 1.1, [-depth * 0.55, -depth * 0.4])
    this.#innerEdge(path, clear(lit, 0.8 * strength), depth * 0.42, [depth * 0.2, depth * 0.14])
    pen.restore()
  }

  /** Adds colour inwards from the outline, on the side opposite to `shift`. */
  #innerEdge(path: Path2D, colour: string, blur: number, [x, y]: [number, number]) {
    const { pen, scale } = this
    const side = this.light.x <= 500 ? 1 : -1
    const far = 20000
    const around = new Path2D()
    around.rect(-3000, -3000, 7000, 7000)
    around.addPath(path)
    // Canvas shadows need a shape that casts them: it is drawn far outside the picture, so that only its shadow shows.
    const matrix = pen.getTransform()
    pen.save()
    pen.setTransform(new DOMMatrix([1, 0, 0, 1, -far * scale, 0]).multiply(matrix))
    pen.shadowColor = colour
    pen.shadowBlur = blur * scale
    pen.shadowOffsetX = far * scale + x * side * scale
    pen.shadowOffsetY = y * scale
    pen.fillStyle = '#000'
    pen.fill(around, 'evenodd')
    pen.restore()
  }

  flat(path: Path2D, colour: string | CanvasGradient) {
    this.pen.fillStyle = colour
    this.pen.fill(path)
  }

  line(path: Path2D, width: number, colour: string | CanvasGradient) {
    const { pen } = this
    pen.strokeStyle = colour
    pen.lineWidth = width
    pen.lineCap = pen.lineJoin = 'round'
    pen.stroke(path)
  }

  down(top: number, bottom: number, ...colours: string[]): CanvasGradient {
    return this.across([0, top], [0, bottom], ...colours)
  }

  across(from: [number, number], to: [number, number], ...colours: string[]): CanvasGradient {
    const gradient = this.pen.createLinearGradient(...from, ...to)
    for (const [i, colour] of colours.entries()) gradient.addColorStop(i / (colours.length - 1), colour)
    return gradient
  }

  around(x: number, y: number, radius: number, ...colours: string[]): CanvasGradient {
    const gradient = this.pen.createRadialGradient(x, y, 0, x, y, radius)
    for (const [i, colour] of colours.entries()) gradient.addColorStop(i / (colours.length - 1), colour)
    return gradient
  }

  /** Adds light, which brightens what is below it. */
  glow(x: number, y: number, radius: number, colour: string, strength = 1) {
    const { pen } = this
    pen.save()
    pen.globalCompositeOperation = 'lighter'
    const steps = [1, 0.62, 0.32, 0.12, 0.03, 0].map(share => clear(colour, share * strength))
    pen.fillStyle = this.around(x, y, radius, ...steps)
    pen.fillRect(x - radius, y - radius, 2 * radius, 2 * radius)
    pen.restore()
  }

  /** Clips everything that `draw` draws to a shape. */
  inside(path: Path2D, draw: () => void) {
    this.pen.save()
    this.pen.clip(path)
    draw()
    this.pen.restore()
  }

  /** Rotates (in degrees), moves and scales what `draw` draws, around a joint. */
  joint(
    [x, y]: readonly [number, number],
    move: { turn?: number; x?: number; y?: number; wide?: number; high?: number },
    draw: () => void,
  ) {
    const { pen } = this
    pen.save()
    pen.translate(x + (move.x ?? 0), y + (move.y ?? 0))
    pen.rotate(((move.turn ?? 0) * Math.PI) / 180)
    pen.scale(move.wide ?? 1, move.high ?? 1)
    pen.translate(-x, -y)
    draw()
    pen.restore()
  }

  /** Blurs what `draw` draws, for things that are out of focus. */
  blurred(radius: number, draw: () => void) {
    this.pen.save()
    this.pen.filter = `blur(${radius * this.scale}px)`
    draw()
    this.pen.restore()
  }

  /** Draws a fold in cloth: a soft stroke with pointed ends. */
  fold(points: readonly Point[], width: number, colour: string) {
    const edge = (side: number) =>
      points.map(([x, y], i): Point => {
        const [before, after] = [points[Math.max(0, i - 1)]!, points[Math.min(points.length - 1, i + 1)]!]
        const length = Math.hypot(after[0] - before[0], after[1] - before[1])
        const reach = (side * width * Math.sin((Math.PI * i) / (points.length - 1))) / 2 / length
        const isEnd = i === 0 || i === points.length - 1
        return [x - (after[1] - before[1]) * reach, y + (after[0] - before[0]) * reach, isEnd]
      })
    this.flat(soft([...edge(1), ...edge(-1).reverse().slice(1, -1)]), colour)
  }

  /** Makes what `draw` draws translucent. */
  faint(opacity: number, draw: () => void) {
    if (opacity <= 0.004) return
    this.pen.save()
    this.pen.globalAlpha *= Math.min(1, opacity)
    draw()
    this.pen.restore()
  }
}
