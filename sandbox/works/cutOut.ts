import { encodePng } from '../../scripts/png'
import type { Size } from '../../src/core/geometry'
import { render, svgImage, svgSheet } from './svgImage'

/** Width in pixels at which pictures are processed: sharp enough for a phone, and fast. */
const WIDTH = 600
/**
 * Maximum differences of colour, of 255, within the background: between neighbouring pixels, and to the pixel at the
 * edge where the search began.
 */
const STEP = 12
const REACH = 80

/**
 * Renders the picture, with the mask applied if there is one. The mask is shrunk slightly to remove the background's
 * colour from the edges.
 */
function draw(bytes: Uint8Array, { width, height }: Size, mask?: Uint8Array) {
  const image = (data: Uint8Array, more = '') => svgImage(data, `width="${width}" height="${height}" ${more}`)
  const edge = (3 * width) / WIDTH
  const cover =
    mask &&
    `<filter id="edge"><feGaussianBlur stdDeviation="${edge}"/><feComponentTransfer><feFuncA type="linear" ` +
      `slope="2.4" intercept="-1.4"/></feComponentTransfer></filter>` +
      `<mask id="mask" mask-type="alpha">${image(mask, 'filter="url(#edge)"')}</mask>`
  return render(svgSheet(width, height, (cover ?? '') + image(bytes, cover && 'mask="url(#mask)"')), WIDTH)
}

/** Smaller areas, as a share of the picture, aren't part of a figure. */
const CRUMB = 0.03
/** With more such areas the background isn't plain. */
const CRUMBS_OF_PLAIN = 40

/** Adds small areas to the background; returns their number. */
function dropCrumbs(isGround: Uint8Array, width: number) {
  let crumbs = 0
  const isSeen = Uint8Array.from(isGround)
  for (let first = isSeen.indexOf(0); first >= 0; first = isSeen.indexOf(0, first)) {
    const island = [first]
    isSeen[first] = 1
    for (const place of island)
      for (const near of [place - 1, place + 1, place - width, place + width])
        if (isSeen[near] === 0) {
          isSeen[near] = 1
          island.push(near)
        }
    if (island.length > CRUMB * isGround.length) continue
    crumbs++
    for (const place of island) isGround[place] = 1
  }
  return crumbs
}

/**
 * Removes the background, searching from the edges inwards. Returns undefined if nothing remains, or if `needsPlain` is
 * set and the background isn't plain.
 */
export function cutOut(
  bytes: Uint8Array,
  size: Size,
  needsPlain = false,
): Uint8Array<ArrayBuffer> | undefined {
  const { width, height, pixels: drawn } = draw(bytes, size)
  const apart = (one: number, other: number) => {
    let most = 0
    for (let channel = 0; channel < 4; channel++)
      most = Math.max(most, Math.abs(drawn[one * 4 + channel]! - drawn[other * 4 + channel]!))
    return most
  }
  const isGround = new Uint8Array(width * height)
  /** Pairs: a pixel of the background, and the pixel at the edge where its search began. */
  const queue: number[] = []
  const take = (place: number, edge: number) => {
    if (isGround[place]) return
    isGround[place] = 1
    queue.push(place, edge)
  }
  // Along an edge the background changes gradually, while a figure that touches the edge differs at once. The lower
  // edge is skipped, because figures stand on it.
  const follow = (from: number, to: number, step: number) => {
    let last = from
    for (let place = from; place < to; place += step)
      if (apart(place, last) < 2 * STEP) {
        take(place, place)
        last = place
      }
  }
  const end = Math.floor(0.9 * height) * width
  follow(0, width, 1)
  follow(0, end, width)
  follow(width - 1, end, width)
  while (queue.length) {
    const edge = queue.pop()!
    const place = queue.pop()!
    const x = place % width
    const around = [place - width, place + width]
    if (x > 0) around.push(place - 1)
    if (x < width - 1) around.push(place + 1)
    for (const near of around)
      if (near >= 0 && near < isGround.length && apart(near, place) < STEP && apart(near, edge) < REACH)
        take(near, edge)
  }
  if (dropCrumbs(isGround, width) > CRUMBS_OF_PLAIN && needsPlain) return
  const ground = isGround.reduce((sum, one) => sum + one, 0)
  if (ground > 0.98 * isGround.length) return
  const pixels = new Uint8Array(drawn.length)
  for (const [place, gone] of isGround.entries()) if (!gone) pixels.fill(255, place * 4, place * 4 + 4)
  return Uint8Array.from(draw(bytes, size, encodePng({ width, height, pixels })).asPng())
}
