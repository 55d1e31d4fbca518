import { clamp } from '../../../src/core/clamp'
import { BitWriter } from './BitWriter'
import { frame, writeChances, writeQuality } from './vp8'

/** Where the places of a line are taken from: so many pixels beside them. */
export type Shift = (y: number) => (x: number) => [x: number, y: number]

/** Quarters of a pixel to the side and down, as one number: a film has a million of them. */
type Way = number
const NONE: Way = 0
const ACROSS = 1024
/** Farther ways would be cut off at the picture's edges. */
const FARTHEST = 15

const quarters = (pixels: number) => Math.round(4 * clamp(pixels, -FARTHEST, FARTHEST))
const wayOf = ([x, y]: [number, number]): Way => quarters(x) * ACROSS + quarters(y)

/** How likely a known way stays, by how often it was met around. */
const KNOWN = [
  [7, 1, 1, 143],
  [14, 18, 14, 107],
  [135, 64, 57, 68],
  [60, 56, 128, 65],
  [159, 134, 128, 34],
  [234, 188, 128, 28],
]
/** Chances of a way's parts, upright and across: long, below zero, short ones, the bits of long ones. */
const WAYS = [
  [162, 128, 225, 146, 172, 147, 214, 39, 156, 128, 129, 132, 75, 145, 178, 206, 239, 254, 254],
  [164, 128, 204, 170, 119, 235, 140, 230, 228, 128, 130, 130, 74, 148, 180, 203, 236, 254, 254],
] as const
/** How likely they stay what they are. */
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

/** A square of 16 pixels: one way for all of it, or one for each block of four. */
interface Square {
  ways: Way[]
  isSplit: boolean
}

/** What the squares above, to the left and between them say about the next one. */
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

/** How likely a block goes the way of the one beside it, over it, or none; by what those two do. */
const [NOWHERE, SAME] = [
  [208, 1, 1],
  [223, 1, 34],
]
const [ONLY_BESIDE, ONLY_OVER, DIFFERENT] = [
  [179, 121, 1],
  [106, 145, 1],
  [147, 136, 18],
]

/** Says which of three known ways it is, or that it is another. */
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

/** The picture that a film began with, with its blocks moved. Nothing is drawn anew, so it never gets worse. */
export function movedFrame(width: number, height: number, shift: Shift): Uint8Array {
  const bits = new BitWriter()
  writeQuality(bits, 0)
  // The first picture stays what the next frames are taken from.
  bits.number(0, 2)
  bits.number(0, 4)
  bits.number(0, 3)
  bits.bit(1)
  writeChances(bits)
  bits.bit(1) // squares may be left without coefficients, and all are
  bits.number(1, 8)
  for (const chance of [1, 1, 255]) bits.number(chance, 8)
  bits.number(0, 2)
  for (const chance of WAYS_STAY.flat()) bits.bit(0, chance)

  let above: Square[] = []
  for (let y = 0; y < height; y += 16) {
    const row: Square[] = []
    // Four blocks go together: finer steps aren't seen, and make a film three times as large.
    const lines = [4, 4, 12, 12].map(line => shift(y + line))
    for (let x = 0; x < width; x += 16) {
      const ways = lines.flatMap(line => [4, 4, 12, 12].map(column => wayOf(line(x + column))))
      const square = { ways, isSplit: ways.some(way => way !== ways[0]) }
      const [over, beside] = [above[x / 16], row.at(-1)]
      const { nearest, near, best, chances } = around([over, beside, beside && above[x / 16 - 1]])
      bits.bit(1, 1) // no coefficients
      bits.bit(1, 1) // moved, not drawn
      bits.bit(1, 1) // from the first picture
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
