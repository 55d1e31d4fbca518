import { Brush } from './Brush'
import type { Drawing } from './Drawing'
import { CALM } from './Pose'
import { penOf, placed, preparedFor, sheet } from './stage'

type Corner = [x: number, y: number]

/** Width and height at which regions are measured; precise enough for fingers. */
const PIXELS = 250
/** Regions below this share of the picture are too small to be touched. */
const SMALLEST = 0.0006
const MOST_CORNERS = 12
/** Parts that need a level of affection. They are left out of the region for the whole figure. */
const FOR_FRIENDS = ['tail', 'wing', 'hair', 'scarf']

/** Draws a figure and records where one of its parts is visible, without what covers it. */
class Tracer extends Brush {
  readonly #wanted: string
  readonly #found = sheet(PIXELS)

  constructor(sheet: ReturnType<typeof preparedFor>, drawing: Drawing, wanted: string) {
    super(sheet.pen, sheet.scale, drawing.light)
    this.#wanted = wanted
  }

  override part(name: string, draw: () => void) {
    if (this.#wanted === 'figure' && FOR_FRIENDS.includes(name)) return
    if (name !== this.#wanted) return draw()
    this.#cover()
    draw()
    penOf(this.#found).drawImage(this.pen.canvas, 0, 0)
    this.#clear()
  }

  override spot(name: string, shape: Path2D) {
    if (name !== this.#wanted) return
    const pen = penOf(this.#found)
    pen.setTransform(this.pen.getTransform())
    pen.fill(shape)
    pen.resetTransform()
  }

  /** Light doesn't cover anything. */
  override glow() {}

  /** Removes from the part what was drawn over it since. */
  #cover() {
    const pen = penOf(this.#found)
    pen.globalCompositeOperation = 'destination-out'
    pen.drawImage(this.pen.canvas, 0, 0)
    pen.globalCompositeOperation = 'source-over'
    this.#clear()
  }

  #clear() {
    this.pen.save()
    this.pen.resetTransform()
    this.pen.clearRect(0, 0, PIXELS, PIXELS)
    this.pen.restore()
  }

  /** Returns for each pixel whether it belongs to the part. */
  found(isSpot: boolean): boolean[] {
    // Spots are given as shapes, so nothing covers them.
    if (!isSpot) this.#cover()
    const { data } = penOf(this.#found).getImageData(0, 0, PIXELS, PIXELS)
    return Array.from({ length: PIXELS * PIXELS }, (_, at) => data[4 * at + 3]! > 100)
  }
}

/** Returns the connected areas. */
function islands(pixels: boolean[]): Corner[][] {
  const left = new Set(pixels.flatMap((isFound, at) => (isFound ? at : [])))
  const found: Corner[][] = []
  for (const first of left) {
    const island: Corner[] = []
    const open = [first]
    left.delete(first)
    for (let at = open.pop(); at !== undefined; at = open.pop()) {
      island.push([at % PIXELS, Math.floor(at / PIXELS)])
      for (const next of [at - 1, at + 1, at - PIXELS, at + PIXELS]) if (left.delete(next)) open.push(next)
    }
    if (island.length >= SMALLEST * PIXELS * PIXELS) found.push(island)
  }
  return found
}

const turn = ([ax, ay]: Corner, [bx, by]: Corner, [cx, cy]: Corner) =>
  (bx - ax) * (cy - ay) - (by - ay) * (cx - ax)

/** Returns the convex hull of an area, reduced to `MOST_CORNERS` corners. */
function outline(island: Corner[]): Corner[] {
  const sorted = island.toSorted(([ax, ay], [bx, by]) => ax - bx || ay - by)
  const half = (points: Corner[]) => {
    const band: Corner[] = []
    for (const point of points) {
      while (band.length > 1 && turn(band.at(-2)!, band.at(-1)!, point) <= 0) band.pop()
      band.push(point)
    }
    return band.slice(0, -1)
  }
  const corners = [...half(sorted), ...half(sorted.toReversed())]
  while (corners.length > MOST_CORNERS) {
    const loss = corners.map((corner, at) =>
      Math.abs(turn(corners.at(at - 1)!, corner, corners[(at + 1) % corners.length]!)),
    )
    corners.splice(loss.indexOf(Math.min(...loss)), 1)
  }
  return corners
}

const around = ([x, y, wide, high]: [number, number, number, number]) =>
  Array.from({ length: 8 }, (_, i) => {
    const turn = (i * Math.PI) / 4
    return placed(x + wide * Math.cos(turn), y + high * Math.sin(turn)).map(value => Math.round(value) / 1000)
  })

/** Returns the polygons of all parts that can be touched, with coordinates from 0 to 1. */
export function regionsOf(drawing: Drawing, outfit: number, parts: string[], spots: string[]) {
  const traced = (name: string) => {
    const tracer = new Tracer(preparedFor({ pixels: PIXELS }), drawing, name)
    // The whole figure is a part, too.
    tracer.part('figure', () => drawing.figure(tracer, CALM, outfit))
    const polygons = islands(tracer.found(spots.includes(name))).map(island =>
      outline(island).map(corner => corner.map(value => Math.round((1000 * value) / PIXELS) / 1000)),
    )
    return [name, polygons] as const
  }
  const regions = [
    ...[...parts, ...spots].map(traced),
    ...Object.entries(drawing.spots ?? {}).map(([name, ellipses]) => [name, ellipses.map(around)] as const),
    traced('figure'),
  ]
  return Object.fromEntries(regions.filter(([, polygons]) => polygons.length))
}
