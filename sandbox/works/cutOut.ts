import { Resvg } from '@resvg/resvg-js'
import { encodePng } from '../../scripts/png'

/** Pixels: enough for a phone's width, and cut out in a moment. */
const WIDTH = 600
/** Neighbours that differ less belong to the same ground, as long as it looks like where it began. Of 255. */
const STEP = 12
const REACH = 80

interface Size {
  width: number
  height: number
}

const typeOf = (bytes: Uint8Array) => (bytes[0] === 0x89 ? 'png' : bytes[0] === 0xff ? 'jpeg' : 'webp')

/** The picture, as far as the mask lets it through: a little less at the edges, where the ground shines in. */
function draw(bytes: Uint8Array, { width, height }: Size, mask?: Uint8Array) {
  const image = (data: Uint8Array, more = '') =>
    `<image width="${width}" height="${height}" preserveAspectRatio="none" ${more} ` +
    `xlink:href="data:image/${typeOf(data)};base64,${Buffer.from(data).toString('base64')}"/>`
  const edge = (3 * width) / WIDTH
  const cover =
    mask &&
    `<filter id="edge"><feGaussianBlur stdDeviation="${edge}"/><feComponentTransfer><feFuncA type="linear" ` +
      `slope="2.4" intercept="-1.4"/></feComponentTransfer></filter>` +
      `<mask id="mask" mask-type="alpha">${image(mask, 'filter="url(#edge)"')}</mask>`
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" ` +
    `height="${height}">${cover ?? ''}${image(bytes, cover && 'mask="url(#mask)"')}</svg>`
  return new Resvg(svg, { fitTo: { mode: 'width', value: WIDTH }, font: { loadSystemFonts: false } }).render()
}

/**
 * Takes a plain ground away, from the edges inwards, and leaves who stands on it. Nothing if nobody is left: then it was
 * no picture of anybody.
 */
export function cutOut(bytes: Uint8Array, size: Size): Uint8Array<ArrayBuffer> | undefined {
  const { width, height, pixels: drawn } = draw(bytes, size)
  const apart = (one: number, other: number) => {
    let most = 0
    for (let channel = 0; channel < 4; channel++)
      most = Math.max(most, Math.abs(drawn[one * 4 + channel]! - drawn[other * 4 + channel]!))
    return most
  }
  const isGround = new Uint8Array(width * height)
  /** Places, each with the one at the edge from which it was reached. */
  const queue: number[] = []
  const take = (place: number, edge: number) => {
    if (isGround[place]) return
    isGround[place] = 1
    queue.push(place, edge)
  }
  // Nobody is cut off at the lower edge: people stand there.
  for (let x = 0; x < width; x++) take(x, x)
  for (let y = 0; y < 0.9 * height; y++)
    for (const place of [y * width, y * width + width - 1]) take(place, place)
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
  const ground = isGround.reduce((sum, one) => sum + one, 0)
  if (ground > 0.98 * isGround.length) return
  const pixels = new Uint8Array(drawn.length)
  for (const [place, gone] of isGround.entries()) if (!gone) pixels.fill(255, place * 4, place * 4 + 4)
  return Uint8Array.from(draw(bytes, size, encodePng({ width, height, pixels })).asPng())
}
