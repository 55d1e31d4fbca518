import { clamp } from '../../../src/core/clamp'
import { pictureSize } from '../../pictureSize'
import { cutOut } from '../cutOut'
import { render, svgImage, svgSheet } from '../svgImage'

/** Width and height of a clip in pixels. The video is twice as wide: its right half is the alpha mask. */
export const SIDE = 640
/** Pixels by which colours extend beyond the mask, because the player smooths the mask's edge. */
const BEYOND = 6

interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** A picture and the figure on it. Without `figure` it couldn't be separated from the background. */
export interface Sitter {
  bytes: Uint8Array
  /** Size of the picture in its own pixels. */
  width: number
  height: number
  /** Position of the figure in the picture. */
  figure?: Box
  /** Horizontal centre of the figure, in pixels from the left. */
  middle: number
  /** The figure's RGBA pixels, scaled down to `DOTS` in a row. */
  dots?: Uint8Array
}

/** Width to which pictures are scaled down to find a figure. */
export const DOTS = 100

/**
 * Finds the figure on a cut-out; undefined if much of the upper edges is opaque, because then the background wasn't
 * removed.
 */
function freeFigure(bytes: Uint8Array, width: number, height: number, needsPlain = true) {
  const rows = Math.max(1, Math.round((DOTS * height) / width))
  const size = `width="${DOTS}" height="${rows}"`
  const { pixels } = render(svgSheet(DOTS, rows, svgImage(bytes, size)), DOTS)
  const isSeen = (x: number, y: number) => pixels[4 * (y * DOTS + x) + 3]! > 60
  const lines = Array.from({ length: rows }, (_, y) => y)
  const columns = Array.from({ length: DOTS }, (_, x) => x)
  const seenRows = lines.filter(y => columns.some(x => isSeen(x, y)))
  const seenColumns = columns.filter(x => lines.some(y => isSeen(x, y)))
  const upper = lines.slice(0, Math.ceil(rows / 2))
  const edges = upper.flatMap(y => [isSeen(0, y), isSeen(DOTS - 1, y)]).concat(columns.map(x => isSeen(x, 0)))
  const places = lines.flatMap(y => columns.filter(x => isSeen(x, y))).sort((one, other) => one - other)
  const share = places.length / (DOTS * rows)
  const isCutOff = edges.filter(Boolean).length > 0.12 * edges.length
  if (share < 0.06 || share > 0.85 || (needsPlain && isCutOff)) return
  const [left, top] = [seenColumns[0]!, seenRows[0]!]
  const point = width / DOTS
  const figure: Box = {
    x: left * point,
    y: top * point,
    width: (seenColumns.at(-1)! + 1 - left) * point,
    height: (seenRows.at(-1)! + 1 - top) * point,
  }
  // The median: an object held in one hand hardly moves it.
  return { figure, middle: places[Math.floor(places.length / 2)]! * point, dots: pixels }
}

/** Finds the figure on a picture. With `needsPlain` it is only cut out of a plain background. */
export function sitterOn(bytes: Uint8Array, needsPlain = true): Sitter {
  const { width, height } = pictureSize(bytes) ?? { width: 3, height: 4 }
  const alone = freeFigure(bytes, width, height)
  if (alone) return { bytes, width, height, ...alone }
  const cut = cutOut(bytes, { width, height }, needsPlain)
  const found = cut && freeFigure(cut, width, height, needsPlain)
  if (found) return { bytes: cut, width, height, ...found }
  return { bytes, width, height, middle: needsPlain ? sitterOn(bytes, false).middle : width / 2 }
}

/** Returns the picture's position in the clip: a figure stands on the lower edge, a whole picture is centred. */
function placeOf({ width, height, figure, middle }: Sitter): Box {
  // A phone in portrait orientation shows about half of the clip's width.
  const seen = 0.56 * SIDE
  if (!figure) {
    const scale = Math.max(SIDE / height, seen / width)
    const side = (SIDE - seen) / 2
    return {
      x: clamp(SIDE / 2 - middle * scale, side + seen - width * scale, side),
      y: (SIDE - height * scale) / 2,
      width: width * scale,
      height: height * scale,
    }
  }
  const scale = Math.min(seen / figure.width, (0.84 * SIDE) / figure.height)
  return {
    x: SIDE / 2 - middle * scale,
    y: SIDE - (figure.y + figure.height) * scale,
    width: width * scale,
    height: height * scale,
  }
}

/** Returns the clip's first frame with its mask, and the position of the figure. */
export function sitting(sitter: Sitter) {
  const { x, y, width, height } = placeOf(sitter)
  const { figure, bytes } = sitter
  const image = svgImage(bytes, `id="who" x="${x}" y="${y}" width="${width}" height="${height}"`)
  // Makes colours opaque up to the edge: transparency comes from the mask alone.
  const spread = [BEYOND, BEYOND / 2].flatMap(reach =>
    Array.from({ length: 8 }, (_, i) => {
      const turn = (i * Math.PI) / 4
      return `<use xlink:href="#who" x="${reach * Math.cos(turn)}" y="${reach * Math.sin(turn)}"/>`
    }),
  )
  const white = '0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  0 0 0 1 0'
  const fade = [0, 0.08, 0.92, 1].map(
    (at, i) => `<stop offset="${at}" stop-color="${i % 3 ? '#fff' : '#000'}"/>`,
  )
  const mask = figure
    ? `<filter id="white" color-interpolation-filters="sRGB"><feColorMatrix values="${white}"/></filter>` +
      '<g filter="url(#white)"><use xlink:href="#who"/></g>'
    : `<linearGradient id="fade">${fade.join('')}</linearGradient>` +
      '<linearGradient id="top" x2="0" y2="0.08"><stop/><stop offset="1" stop-opacity="0"/></linearGradient>' +
      `<rect x="${x}" width="${width}" height="${SIDE}" fill="url(#fade)"/>` +
      `<rect width="${SIDE}" height="${SIDE}" fill="url(#top)"/>`
  const square = (at: number, inner: string) =>
    `<svg x="${at}" width="${SIDE}" height="${SIDE}">${inner}</svg>`
  const picture = render(
    svgSheet(
      2 * SIDE,
      SIDE,
      `<defs>${image}</defs><rect width="${2 * SIDE}" height="${SIDE}"/>` +
        square(0, `${figure ? spread.join('') : ''}<use xlink:href="#who"/>`) +
        square(SIDE, mask),
    ),
    2 * SIDE,
  )
  const scale = width / sitter.width
  // In a whole picture, the part around its centre moves.
  const half = ((figure?.width ?? 0.7 * sitter.width) * scale) / 2
  const middle = x + sitter.middle * scale
  const top = figure ? y + figure.y * scale : 0
  return {
    picture,
    room: { top, left: middle - half, right: middle + half, hasPlace: !figure },
  }
}
