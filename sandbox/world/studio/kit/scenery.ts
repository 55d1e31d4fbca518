import type { Brush } from './Brush'
import { clear } from './colour'
import { ellipse, type Point, soft } from './shapes'

/** Returns a reproducible random generator, so that drawing again gives the same picture. */
export function dice(seed: number): (from?: number, to?: number) => number {
  let state = seed * 2654435761
  return (from = 0, to = 1) => {
    state = (state + 0x6d2b79f5) | 0
    let value = Math.imul(state ^ (state >>> 15), 1 | state)
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value
    return from + (((value ^ (value >>> 14)) >>> 0) / 2 ** 32) * (to - from)
  }
}

export function sky(brush: Brush, ...colours: string[]) {
  brush.pen.fillStyle = brush.down(0, 1000, ...colours)
  brush.pen.fillRect(-100, -100, 1200, 1200)
}

export function stars(brush: Brush, seed: number, count: number, bottom: number, colour = '#fff4d8') {
  const roll = dice(seed)
  for (let i = 0; i < count; i++) {
    const [x, y, size] = [roll(0, 1000), roll(0, 1) ** 1.4 * bottom, roll(0.6, 2.1)]
    brush.flat(ellipse(x, y, size), clear(colour, roll(0.25, 0.9) * (1 - y / (bottom * 1.3))))
    if (size > 1.95) brush.glow(x, y, 14, colour, 0.35)
  }
}

/** Draws a line of hills, tree tops or clouds, and fills the area below it. */
export function ridge(brush: Brush, points: readonly Point[], ...colours: string[]) {
  const top = Math.min(...points.map(([, y]) => y))
  const path = soft([
    [-120, 1100, true],
    [-120, points[0]![1], true],
    ...points,
    [1120, points.at(-1)![1], true],
    [1120, 1100, true],
  ])
  brush.flat(path, colours.length > 1 ? brush.down(top, 1000, ...colours) : colours[0]!)
}

/** Draws a bank of mist. */
export function haze(brush: Brush, y: number, height: number, colour: string, strength: number) {
  const { pen } = brush
  pen.fillStyle = brush.down(
    y - height,
    y + height,
    clear(colour, 0),
    clear(colour, strength),
    clear(colour, 0),
  )
  pen.fillRect(-100, y - height, 1200, 2 * height)
}

/** Draws soft discs of light that are far out of focus. */
export function bokeh(
  brush: Brush,
  seed: number,
  count: number,
  [top, bottom]: [number, number],
  colour: string,
  size = 16,
) {
  const roll = dice(seed)
  for (let i = 0; i < count; i++) {
    const [x, y, radius] = [roll(0, 1000), roll(top, bottom), roll(0.4, 1) * size]
    brush.flat(ellipse(x, y, radius), clear(colour, roll(0.05, 0.16)))
    brush.flat(ellipse(x, y, radius * 0.75), clear(colour, roll(0.02, 0.06)))
  }
}

/** Darkens the lower third, where the app shows text. */
export function ground(brush: Brush, colour = '#0d0917') {
  const { pen } = brush
  const steps = [0, 0.34, 0.68, 0.88, 0.96, 1]
  pen.fillStyle = brush.down(520, 900, ...steps.map(share => clear(colour, share)))
  pen.fillRect(-100, 520, 1200, 700)
}
