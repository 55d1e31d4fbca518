// The transforms of VP8 for blocks of 4 × 4. The inverse DCT must be exact to the bit, as in every decoder.

const [A, B] = [Math.cos(Math.PI / 8) * Math.SQRT1_2, Math.sin(Math.PI / 8) * Math.SQRT1_2]
/**
 * Rows are frequencies, columns are positions. Each row has length 1, since 2 × (A² + B²) = 1.
 */
const WAVES = [
  [0.5, 0.5, 0.5, 0.5],
  [A, B, -B, -A],
  [0.5, -0.5, -0.5, 0.5],
  [B, -A, A, -B],
]

export function toWaves(block: Int16Array, waves: Float64Array) {
  for (let v = 0; v < 4; v++)
    for (let u = 0; u < 4; u++) {
      let sum = 0
      for (let y = 0; y < 4; y++)
        for (let x = 0; x < 4; x++) sum += block[4 * y + x]! * WAVES[v]![y]! * WAVES[u]![x]!
      // Doubling fits the final >> 3 of `fromWaves`: sixteen ones sum to 4, are stored as 8, and
      // come back as (8 + 4) >> 3 = 1.
      waves[4 * v + u] = 2 * sum
    }
}

/**
 * Multiplies by about 1.3066, and `narrow` by about 0.5412, in integers. The shift rounds down,
 * even below zero: wide(100) is 130, narrow(-1) is -1.
 */
const wide = (value: number) => value + ((value * 20091) >> 16)
const narrow = (value: number) => (value * 35468) >> 16

export function fromWaves(values: Int32Array) {
  // Columns first, then rows, in place. Both passes cut products to integers, so swapping them
  // could change the lowest bits.
  for (const [next, line, round, shift] of [
    [4, 1, 0, 0],
    [1, 4, 4, 3],
  ] as const)
    for (let i = 0; i < 4; i++) {
      const at = i * line
      const [a, b, c, d] = [values[at]!, values[at + next]!, values[at + 2 * next]!, values[at + 3 * next]!]
      const [even, odd] = [a + c, a - c]
      const [outer, inner] = [wide(b) + narrow(d), narrow(b) - wide(d)]
      values[at] = (even + outer + round) >> shift
      values[at + next] = (odd + inner + round) >> shift
      values[at + 2 * next] = (odd - inner + round) >> shift
      values[at + 3 * next] = (even - outer + round) >> shift
    }
}

/** The Walsh–Hadamard transform, which is its own inverse except for the scale. */
export function mixMeans(values: Int32Array | Float64Array, round: (value: number) => number) {
  for (const [next, line, isLast] of [
    [4, 1, false],
    [1, 4, true],
  ] as const)
    for (let i = 0; i < 4; i++) {
      const at = i * line
      const [a, b, c, d] = [values[at]!, values[at + next]!, values[at + 2 * next]!, values[at + 3 * next]!]
      const mixed = [a + b + c + d, a + b - c - d, a - b - c + d, a - b + c - d]
      // Rounding waits for the second pass, so its error isn't mixed again. Sixteen ones become 16
      // and fifteen zeros; a second run gives sixteen times 16.
      for (const [k, value] of mixed.entries()) values[at + k * next] = isLast ? round(value) : value
    }
}
