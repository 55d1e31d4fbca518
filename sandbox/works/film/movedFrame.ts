import { clamp } from '../../../src/core/clamp'
import { BitWriter } from './BitWriter'
import { frame, writeChances, writeQuality } from './vp8'

/**
 * For a line `y`, returns a function from `x` to the offset in pixels at which that pixel is found in the first frame.
 */
export type Shift = (y: number) => (x: number) => [x: number, y: number]

/** A motion vector: x and y in quarter pixels, packed into a number because a film has a million of them. */
type Way = number
const NONE: Way = 0
const ACROSS = 1024
/** Maximum offset in pixels; longer vectors would be clipped at the picture's edges. */
const FARTHEST = 15

const quarters = (pixels: number) => Math.round(4 * clamp(pixels, -FARTHEST, FARTHEST))
const wayOf = ([x, y]: [number, number]): Way => quarters(x) * ACROSS + quarters(y)

/** Probabilities of the motion modes, by the weight of matching neighbours. */
const KNOWN = [
  [7, 1, 1, 143],
  [14, 18, 14, 107],
  [135, 64, 57, 68],
  [60, 56, 128, 65],
  [159, 134, 128, 34],
  [234, 188, 128, 28],
]
/** Probabilities for the parts of a vector, y and x: long form, sign, bits of the short form, bits of the long form. */
const WAYS = [
  [162, 128, 225, 146, 172, 147, 214, 39, 156, 128, 129, 132, 75, 145, 178, 206, 239, 254, 254],
  [164, 128, 204, 170, 119, 235, 140, 230, 228, 128, 130, 130, 74, 148, 180, 203, 236, 254, 254],
] as const
/** Probabilities that the header leaves each of these unchanged. */
const WAYS_STAY = [
  [237, 246, 253, 253, 254, 254, 254, 254, 254, 254, 254, 254, 254, 254, 250, 250, 252, 254, 254],
  [231, 243, 245, 253, 254, 254, 254, 254, 254, 254, 254, 254, 254, 254, 251, 251, 254, 254, 254],
]
const SHORT = 2
const LONG = 9
const LONG_BITS = 10

function writePart(bits: BitWriter, value: number, chances: readonly number[]) {
  const size = Math.abs(value)
  bits.bit(size > 7, chances[0])
  if (size > 7) {
    const order = [0, 1, 2, ...Array.from({ length: LONG_BITS - 4 }, (_, i) => LONG_BITS - 1 - i)]
    for (const bit of order) bits.bit((size >> bit) & 1, chances[LONG + bit])
    if (size > 15) bits.bit((size >> 3) & 1, chances[LONG + 3])
  } else {
    const [high, middle, low] = [(size >> 2) & 1, (size >> 1) & 1, size & 1]
    bits.bit(high, chances[SHORT])
    bits.bit(middle, chances[SHORT + 1 + 3 * high])
    bits.bit(low, chances[SHORT + 2 + 3 * high + middle])
  }
  if (size) bits.bit(value < 0, chances[1])
}

function writeWay(bits: BitWriter, way: Way, from: Way) {
  const across = Math.round((way - from) / ACROSS)
  writePart(bits, way - from - across * ACROSS, WAYS[0])
  writePart(bits, across, WAYS[1])
}

/** A macroblock of 16 × 16 pixels. If it is split, its 16 blocks have different vectors. */
interface Square {
  ways: Way[]
  isSplit: boolean
}

/** Returns the most likely vectors for the next macroblock, from those above, to the left, and above left. */
function around(neighbours: (Square | undefined)[]) {
  const ways: Way[] = [NONE]
  const counts = [0, 0, 0, 0]
  for (const [index, square] of neighbours.entries()) {
    if (!square) continue
    const way = square.ways[15]!
    const weight = index < 2 ? 2 : 1
    if (way === NONE) {
      counts[0]! += weight
      continue
    }
    if (way !== ways.at(-1)) ways.push(way)
    counts[ways.length - 1]! += weight
  }
  if (counts[3] && ways[3] === ways[1]) counts[1]!++
  counts[3] = neighbours.reduce((sum, square, i) => sum + (square?.isSplit ? (i < 2 ? 2 : 1) : 0), 0)
  let [, nearest = NONE, near = NONE] = ways
  if (counts[2]! > counts[1]!) {
    ;[nearest, near] = [near, nearest]
    ;[counts[1], counts[2]] = [counts[2]!, counts[1]!]
  }
  const best = counts[1]! >= counts[0]! ? nearest : NONE
  return { nearest, near, best, chances: counts.map((count, i) => KNOWN[count]![i]!) }
}

/**
 * Probabilities that a block has the vector of its left neighbour, of the one above, or none; by how these two compare.
 */
const [NOWHERE, SAME] = [
  [208, 1, 1],
  [223, 1, 34],
]
const [ONLY_BESIDE, ONLY_OVER, DIFFERENT] = [
  [179, 121, 1],
  [106, 145, 1],
  [147, 136, 18],
]

/** Writes which of three known vectors is used; returns false if it is none of them. */
function writeKnown(bits: BitWriter, known: number, chances: number[]): boolean {
  for (let place = 0; place < 3; place++) {
    bits.bit(known !== place, chances[place])
    if (known === place) return true
  }
  return false
}

function writeBlocks(
  bits: BitWriter,
  { ways }: Square,
  above: Square | undefined,
  left: Square | undefined,
  best: Way,
) {
  bits.bit(0, 110)
  for (const [i, way] of ways.entries()) {
    const beside = i & 3 ? ways[i - 1]! : (left?.ways[i + 3] ?? NONE)
    const over = i > 3 ? ways[i - 4]! : (above?.ways[i + 12] ?? NONE)
    const chances =
      beside === over ? (over ? SAME : NOWHERE) : over ? (beside ? DIFFERENT : ONLY_OVER) : ONLY_BESIDE
    if (!writeKnown(bits, [beside, over, NONE].indexOf(way), chances)) writeWay(bits, way, best)
  }
}

/**
 * Encodes a VP8 frame that only moves blocks of the first frame. It contains no new image data, so errors don't add up.
 */
export function movedFrame(width: number, height: number, shift: Shift): Uint8Array {
  const bits = new BitWriter()
  writeQuality(bits, 0)
  // Keeps the first frame as the reference for all later ones.
  bits.number(0, 2)
  bits.number(0, 4)
  bits.number(0, 3)
  bits.bit(1)
  writeChances(bits)
  bits.bit(1) // macroblocks may be skipped, and all are
  bits.number(1, 8)
  for (const chance of [1, 1, 255]) bits.number(chance, 8)
  bits.number(0, 2)
  for (const chance of WAYS_STAY.flat()) bits.bit(0, chance)

  let above: Square[] = []
  for (let y = 0; y < height; y += 16) {
    const row: Square[] = []
    // One vector for each 8 × 8 pixels: finer ones aren't visible, and triple the file size.
    const lines = [shift(y + 4), shift(y + 12)]
    for (let x = 0; x < width; x += 16) {
      const ways = lines.flatMap(line => {
        const [left, right] = [wayOf(line(x + 4)), wayOf(line(x + 12))]
        return [left, left, right, right, left, left, right, right]
      })
      const square = { ways, isSplit: ways.some(way => way !== ways[0]) }
      const [over, beside] = [above[x / 16], row.at(-1)]
      const { nearest, near, best, chances } = around([over, beside, beside && above[x / 16 - 1]])
      bits.bit(1, 1) // no coefficients
      bits.bit(1, 1) // inter prediction
      bits.bit(1, 1) // from the first frame
      bits.bit(0, 255)
      const known = square.isSplit ? -1 : [NONE, nearest, near].indexOf(ways[0]!)
      if (!writeKnown(bits, known, chances)) {
        bits.bit(square.isSplit, chances[3])
        if (square.isSplit) writeBlocks(bits, square, over, beside, best)
        else writeWay(bits, ways[0]!, best)
      }
      row.push(square)
    }
    above = row
  }
  return frame(false, [], bits)
}
