/*
 * Turns RGBA pixels into 4:2:0 planes and encodes these as one VP8 key frame. Each square of 16 ×
 * 16 pixels is predicted from what is already drawn above and to its left; the remaining
 * difference is transformed, quantised and passed to the shared coefficient coder. The result is
 * drawn straight away, because later squares predict from it, so squares have to be handled row by
 * row from the left. The modes wait in a list until all coefficients are coded, since the header
 * first needs the probabilities this yields.
 */
import { BitWriter } from './BitWriter'
import { COLOUR, Coefficients, LUMA, MEANS } from './Coefficients'
import { frame, STEPS, writeChances, writeQuality } from './vp8'
import { fromWaves, mixMeans, toWaves } from './waves'

/** A picture in YUV 4:2:0. */
interface Planes {
  width: number
  height: number
  brightness: Uint8Array
  colours: [Uint8Array, Uint8Array]
}

/** Converts RGBA pixels. Width and height must be multiples of 16. */
export function planesOf({
  width,
  height,
  pixels,
}: {
  width: number
  height: number
  pixels: Uint8Array
}): Planes {
  const brightness = new Uint8Array(width * height)
  const colours: Planes['colours'] = [
    new Uint8Array((width * height) / 4),
    new Uint8Array((width * height) / 4),
  ]
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const at = y * width + x
      const [red, green, blue] = [pixels[4 * at]!, pixels[4 * at + 1]!, pixels[4 * at + 2]!]
      // The array drops fractions, so the extra 0.5 rounds to the nearest value. White gives 16.5
      // + 219.045, stored as 235.
      brightness[at] = 16.5 + 0.257 * red + 0.504 * green + 0.098 * blue
      // Colour is taken from the upper left pixel of each 2 × 2 group, not averaged.
      if (x & 1 || y & 1) continue
      const half = (y / 2) * (width / 2) + x / 2
      colours[0][half] = 128.5 - 0.148 * red - 0.291 * green + 0.439 * blue
      colours[1][half] = 128.5 + 0.439 * red - 0.368 * green - 0.071 * blue
    }
  return { width, height, brightness, colours }
}

/**
 * Adding 0.42 instead of 0.5 favours the smaller level: 0.55 steps become 0, 0.6 steps become 1.
 * The sign makes negative values behave alike.
 */
const rounded = (value: number, step: number) => Math.trunc(value / step + Math.sign(value) * 0.42)
/**
 * Without the limits a Uint8Array would wrap around, turning 260 into 4.
 */
const asByte = (value: number) => (value < 0 ? 0 : Math.min(255, value))

/** Prediction modes of VP8: a block is predicted from the pixels above and to its left. */
const GUESSES = ['mean', 'above', 'left', 'slope'] as const
type Guess = (typeof GUESSES)[number]

/**
 * Fills `to` with the prediction for one square, reading only the row above and the column to the
 * left in `plane`. All kinds but `mean` need both to exist, so x and y must be above 0 for them.
 */
function guess(
  kind: Guess,
  plane: Uint8Array,
  width: number,
  x: number,
  y: number,
  side: number,
  to: Uint8Array,
) {
  const above = (i: number) => plane[(y - 1) * width + x + i]!
  const left = (i: number) => plane[(y + i) * width + x - 1]!
  const corner = kind === 'slope' ? above(-1) : 0
  let mean = 128
  if (kind === 'mean' && (x || y)) {
    let sum = 0
    for (let i = 0; i < side; i++) sum += (y ? above(i) : 0) + (x ? left(i) : 0)
    // At an edge only the existing side counts: 16 pixels instead of 32 for brightness. In the
    // upper left corner there is neither, and the mean stays 128.
    const count = side * (x && y ? 2 : 1)
    mean = Math.floor((sum + count / 2) / count)
  }
  for (let row = 0; row < side; row++)
    for (let column = 0; column < side; column++)
      to[row * side + column] =
        kind === 'mean'
          ? mean
          : kind === 'above'
            ? above(column)
            : kind === 'left'
              ? left(row)
              : asByte(left(row) + above(column) - corner)
}

/** Returns the mode with the smallest error. Blocks at the upper and left edges only use `mean`. */
function bestGuess(
  planes: [picture: Uint8Array, drawn: Uint8Array][],
  width: number,
  x: number,
  y: number,
  side: number,
) {
  const guessed = new Uint8Array(side * side)
  let best: { kind: Guess; cost: number } = { kind: 'mean', cost: Number.POSITIVE_INFINITY }
  for (const kind of x && y ? GUESSES : (['mean'] as const)) {
    let cost = 0
    // Errors are summed over all planes given, because both colours share one mode.
    for (const [picture, drawn] of planes) {
      guess(kind, drawn, width, x, y, side, guessed)
      for (let i = 0; i < guessed.length; i++)
        cost += Math.abs(guessed[i]! - picture[(y + Math.floor(i / side)) * width + x + (i % side)]!)
    }
    if (cost < best.cost) best = { kind, cost }
  }
  return best.kind
}

/** Encodes a picture as a VP8 key frame. */
export function keyFrame({ width, height, brightness, colours }: Planes): Uint8Array {
  const [across, down] = [width / 16, height / 16]
  const coefficients = new Coefficients()
  const squares: { luma: Guess; colour: Guess }[] = []
  // The picture as the decoder reconstructs it; predictions are based on it.
  const drawn = new Uint8Array(brightness.length)
  const drawnColours = colours.map(plane => new Uint8Array(plane.length)) as Planes['colours']
  // Whether the blocks above have coefficients: four of brightness, two of each colour, one second-order.
  const above = Array.from({ length: across }, () => new Uint8Array(9))
  // These buffers are reused for every block, so each has to be filled completely before it is
  // read.
  const levels = new Int16Array(16)
  const waves = new Float64Array(16)
  const values = new Int32Array(16)
  const block = new Int16Array(16)

  /** Returns the DCT coefficients of the difference between picture and prediction, for each block of 4 × 4. */
  const difference = (
    picture: Uint8Array,
    guessed: Uint8Array,
    line: number,
    x: number,
    y: number,
    side: number,
  ) =>
    Array.from({ length: (side / 4) ** 2 }, (_, index) => {
      const [left, top] = [4 * (index % (side / 4)), 4 * Math.floor(index / (side / 4))]
      for (let i = 0; i < 16; i++) {
        const [column, row] = [left + (i & 3), top + (i >> 2)]
        block[i] = picture[(y + row) * line + x + column]! - guessed[row * side + column]!
      }
      toWaves(block, waves)
      // Copied, because the next block overwrites `waves`.
      return { left, top, waves: Float64Array.from(waves) }
    })
  // Expects the dequantised coefficients in `values`, which are replaced by pixel differences, and
  // adds these to the prediction.
  const draw = (to: Uint8Array, guessed: Uint8Array, line: number, x: number, y: number, side: number) => {
    fromWaves(values)
    for (let i = 0; i < 16; i++) {
      const [column, row] = [x + (i & 3), y + (i >> 2)]
      // Squares start at multiples of `side`, so the remainder is the position within the
      // prediction: column 36 of the picture is column 4 of 16.
      to[row * line + column] = asByte(guessed[(row % side) * side + (column % side)]! + values[i]!)
    }
  }

  for (let row = 0; row < down; row++) {
    // Starts empty in each row, as nothing lies to the left, while `above` carries over from row
    // to row.
    const left = new Uint8Array(9)
    for (let column = 0; column < across; column++) {
      const top = above[column]!
      const [x, y] = [16 * column, 16 * row]
      const code = (kind: number, at: number, beside: number) => {
        // The context is the number of neighbours with coefficients, 0 to 2. Both entries are then
        // replaced for the blocks to the right and below.
        const holds = coefficients.block(levels, kind, top[at]! + left[beside]!)
        top[at] = left[beside] = Number(holds)
      }

      const luma = bestGuess([[brightness, drawn]], width, x, y, 16)
      const guessed = new Uint8Array(256)
      guess(luma, drawn, width, x, y, 16, guessed)
      const blocks = difference(brightness, guessed, width, x, y, 16)
      // The first coefficients of all 16 blocks form a second-order block.
      const means = Float64Array.from(blocks, ({ waves }) => waves[0]!)
      mixMeans(means, value => value / 2)
      // The second-order block has its own steps, which must equal those a decoder derives from
      // the same quality.
      const [dc, ac] = [2 * STEPS.dc, Math.floor((155 * STEPS.ac) / 100)]
      for (let i = 0; i < 16; i++) levels[i] = rounded(means[i]!, i ? ac : dc)
      code(MEANS, 8, 8)
      // Continues with the quantised values rather than the exact ones, so that `drawn` includes
      // the loss a decoder will see.
      const shown = Int32Array.from(levels, (level, i) => level * (i ? ac : dc))
      mixMeans(shown, value => (value + 3) >> 3)
      for (const [index, { waves, left, top }] of blocks.entries()) {
        // The first level stays 0, as it was already coded in the second-order block.
        for (let i = 0; i < 16; i++) levels[i] = i && rounded(waves[i]!, STEPS.ac)
        // Column and row of the block within the square: block 6 uses entry 2 above and entry 1 to
        // the left.
        code(LUMA, index & 3, index >> 2)
        for (let i = 0; i < 16; i++) values[i] = i ? levels[i]! * STEPS.ac : shown[index]!
        draw(drawn, guessed, width, x + left, y + top, 16)
      }

      const [line, half, halfway] = [width / 2, x / 2, y / 2]
      const pairs = colours.map((plane, i) => [plane, drawnColours[i]!] as [Uint8Array, Uint8Array])
      const colour = bestGuess(pairs, line, half, halfway, 8)
      for (const [which, [plane, to]] of pairs.entries()) {
        const guessed = new Uint8Array(64)
        guess(colour, to, line, half, halfway, 8, guessed)
        for (const [index, { waves, left, top }] of difference(
          plane,
          guessed,
          line,
          half,
          halfway,
          8,
        ).entries()) {
          for (let i = 0; i < 16; i++) levels[i] = rounded(waves[i]!, i ? STEPS.ac : STEPS.dc)
          // The first colour uses entries 4 and 5, the second 6 and 7; entry 8 belongs to the
          // second-order block.
          code(COLOUR, 4 + 2 * which + (index & 1), 4 + 2 * which + (index >> 1))
          for (let i = 0; i < 16; i++) values[i] = levels[i]! * (i ? STEPS.ac : STEPS.dc)
          draw(to, guessed, line, half + left, halfway + top, 8)
        }
      }
      squares.push({ luma, colour })
    }
  }

  const { chances, bits } = coefficients.write()
  const header = new BitWriter()
  header.number(0, 2)
  writeQuality(header, 10)
  // The probabilities that follow apply to this frame only.
  header.bit(0)
  writeChances(header, chances)
  header.bit(0) // no macroblock is skipped
  for (const { luma, colour } of squares) {
    // The modes are paths in VP8's fixed trees, with a fixed probability for each branch. This 1
    // says that the square isn't predicted in 4 × 4 blocks; `left` then continues with 1 and 0.
    header.bit(1, 145)
    header.bit(luma === 'left' || luma === 'slope', 156)
    if (luma === 'mean' || luma === 'above') header.bit(luma === 'above', 163)
    else header.bit(luma === 'slope', 128)
    header.bit(colour !== 'mean', 142)
    if (colour === 'mean') continue
    header.bit(colour !== 'above', 114)
    if (colour !== 'above') header.bit(colour === 'slope', 183)
  }
  // Sizes are written with the low byte first: 432 becomes 176, 1.
  const size = [width & 255, width >> 8, height & 255, height >> 8]
  return frame(true, [0x9d, 0x01, 0x2a, ...size], header, bits)
}
