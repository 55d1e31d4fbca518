import { render, svgImage, svgSheet } from '../svgImage'
import { keyFrame, planesOf } from './keyFrame'
import type { Shift } from './movedFrame'
import { MOVEMENTS, moving, type Room } from './movements'
import { SIDE, type Sitter } from './Sitting'
import { type Shot, writeFilm } from './writeFilm'

/** Positions of the role, on the left, and the user, on the right. */
const LEFT: Room = { top: 100, left: 20, right: 340, hasPlace: true }
const RIGHT: Room = { top: 130, left: 300, right: 630, hasPlace: true }

/** Format of a film: square for moments, landscape or portrait for dramas. Sizes are multiples of 16. */
export type Shape = 'square' | 'wide' | 'upright'
const SIZES: Record<Shape, [width: number, height: number]> = {
  square: [SIDE, SIDE],
  wide: [768, 432],
  upright: [432, 768],
}

/** A section of the picture, and the movements of both figures in it. */
interface View {
  x: number
  y: number
  width: number
  moves: [role: string, guest: string]
}

/** The views in their order. In portrait format each shows one figure and a part of the other. */
const BOTH: Record<Shape, View[]> = {
  square: [
    { x: 0, y: 0, width: SIDE, moves: ['calm-2', 'calm-3'] },
    { x: 50, y: 70, width: 540, moves: ['surprised', 'calm-4'] },
    { x: 0, y: 60, width: 360, moves: ['calm-4', 'calm-1'] },
    { x: 280, y: 80, width: 360, moves: ['calm-1', 'calm-4'] },
  ],
  wide: [
    { x: 0, y: 60, width: SIDE, moves: ['calm-2', 'calm-3'] },
    { x: 0, y: 90, width: 510, moves: ['happy', 'calm-1'] },
    { x: 130, y: 90, width: 510, moves: ['calm-1', 'curious'] },
    { x: 40, y: 70, width: 560, moves: ['surprised', 'calm-4'] },
  ],
  upright: [
    { x: 0, y: 0, width: 360, moves: ['calm-2', 'calm-3'] },
    { x: 280, y: 0, width: 360, moves: ['calm-1', 'curious'] },
    { x: 10, y: 60, width: 325, moves: ['happy', 'calm-1'] },
    { x: 310, y: 80, width: 315, moves: ['calm-1', 'surprised'] },
  ],
}
const ALONE: View[] = [
  { x: 0, y: 60, width: 480, moves: ['happy', 'calm-1'] },
  { x: 10, y: 70, width: 340, moves: ['calm-2', 'calm-1'] },
  { x: 0, y: 0, width: SIDE, moves: ['calm-4', 'calm-1'] },
]
const VIEW_LASTS = 2.5
/** Zoom during each view, as a share of the picture. */
const NEARER = 0.03

/** Returns a figure as SVG. If it couldn't be cut out, its picture fades into the background. */
function standing(
  { bytes, width, height, figure, middle }: Sitter,
  { left, right, top }: Room,
  name: string,
): string {
  const box = figure ?? { x: 0, y: 0, width, height }
  const [wide, tall] = [right - left, SIDE - top]
  const scale = figure ? Math.min(wide / box.width, tall / box.height) : Math.max(wide / width, tall / height)
  const x = (left + right) / 2 - middle * scale
  const y = SIDE - (box.y + box.height) * scale
  const image = svgImage(bytes, `x="${x}" y="${y}" width="${width * scale}" height="${height * scale}"`)
  if (figure) return image
  const stops = '<stop offset="0.62" stop-color="#fff"/><stop offset="1" stop-color="#000"/>'
  const oval = `cx="${(left + right) / 2}" cy="${top + tall * 0.56}" rx="${wide / 2}" ry="${tall * 0.56}"`
  return (
    `<radialGradient id="fade-${name}">${stops}</radialGradient>` +
    `<mask id="oval-${name}"><ellipse ${oval} fill="url(#fade-${name})"/></mask><g mask="url(#oval-${name})">${image}</g>`
  )
}

const HEARTS = [
  [318, 120, 1.5, 0.9],
  [352, 78, 0.9, 0.7],
  [292, 62, 0.7, 0.6],
  [330, 34, 0.5, 0.5],
]
  .map(
    ([x, y, size, light]) =>
      `<path transform="translate(${x} ${y}) scale(${size})" fill="#ff9cc0" fill-opacity="${light}" ` +
      'd="M0 4C-3-6-16-4-12 6-9 12-3 15 0 19 3 15 9 12 12 6 16-4 3-6 0 4Z"/>',
  )
  .join('')

interface Scene {
  /** The background. It already contains the role, unless `role` is given. */
  place: Uint8Array
  role?: Sitter
  guest?: Sitter
  shape: Shape
}

const drawn = ({ place, role, guest }: Scene): string =>
  svgImage(place, `width="${SIDE}" height="${SIDE}"`) +
  (role ? standing(role, LEFT, 'role') : '') +
  (guest ? standing(guest, RIGHT, 'guest') + HEARTS : '')

/** In portrait format views are narrower, or they would reach below the picture. */
const viewsOf = ({ guest, shape }: Scene) => {
  const [width, height] = SIZES[shape]
  const widest = ({ y }: View) => ((SIDE - y) * width) / height
  return guest ? BOTH[shape] : ALONE.map(view => ({ ...view, width: Math.min(view.width, widest(view)) }))
}

function seen(inner: string, { x, y, width: part }: View, shape: Shape) {
  const [width, height] = SIZES[shape]
  const box = `${x} ${y} ${part} ${(part * height) / width}`
  const view = `<svg viewBox="${box}" width="${width}" height="${height}">${inner}</svg>`
  return render(svgSheet(width, height, view), width)
}

/** Returns the shift for both figures and the camera's zoom at this time. */
function living({ x: left, y: top, width: part, moves }: View, shape: Shape, seconds: number): Shift {
  const [width, height] = SIZES[shape]
  const scale = width / part
  const [role, guest] = [LEFT, RIGHT].map((room, i) => moving(room, MOVEMENTS[moves[i]!]!, seconds))
  const zoom = (NEARER * seconds) / VIEW_LASTS
  return y => {
    const [ofRole, ofGuest] = [role!(top + y / scale), guest!(top + y / scale)]
    return x => {
      const place = left + x / scale
      const [[right, down], [besides, below]] = [ofRole(place), ofGuest(place)]
      return [
        (right + besides) * scale - zoom * (x - width / 2),
        (down + below) * scale - zoom * (y - height / 2),
      ]
    }
  }
}

export const firstPicture = (scene: Scene): Uint8Array =>
  seen(drawn(scene), viewsOf(scene)[0]!, scene.shape).asPng()

/** Makes a film of the role, with the user if there is a `guest`. Each redo starts with another view. */
export function filmTogether(scene: Scene, seconds: number, take: number): Promise<Uint8Array> {
  const { shape } = scene
  const views = viewsOf(scene)
  const order = Array.from(
    { length: Math.ceil(seconds / VIEW_LASTS) },
    (_, i) => views[(i + take) % views.length]!,
  )
  const inner = drawn(scene)
  const shots = new Map(
    [...new Set(order)].map((view): [View, Shot] => [
      view,
      {
        first: keyFrame(planesOf(seen(inner, view, shape))),
        seconds: VIEW_LASTS,
        at: time => living(view, shape, time),
      },
    ]),
  )
  return writeFilm(
    ...SIZES[shape],
    order.map(view => shots.get(view)!),
  )
}
