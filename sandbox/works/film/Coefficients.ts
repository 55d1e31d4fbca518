import { clamp } from '../../../src/core/clamp'
import { BitWriter } from './BitWriter'
import { CHANCES_IN_ROW } from './vp8'

const ZIGZAG = [0, 1, 4, 8, 5, 2, 3, 6, 9, 12, 13, 10, 7, 11, 14, 15]
const BANDS = [0, 1, 2, 3, 6, 4, 5, 6, 6, 6, 6, 6, 6, 6, 6, 7]
/** Tokens of large coefficients: their smallest value, and the probabilities of the extra bits. */
const LARGE: [from: number, bits: number[]][] = [
  [5, [159]],
  [7, [165, 145]],
  [11, [173, 148, 140]],
  [19, [176, 155, 140, 135]],
  [35, [180, 157, 141, 134, 130]],
  [67, [254, 254, 243, 230, 196, 177, 153, 140, 133, 130, 129]],
]
/** Types of blocks: brightness, second-order (its means), colour. */
export const [LUMA, MEANS, COLOUR] = [0, 1, 2]
const ROWS_OF_KIND = 24

/** Collects DCT coefficients as binary decisions. They are written at the end, when their probabilities are known. */
export class Coefficients {
  /** Pairs: an index in `#counts`, or a fixed probability as a negative number; then the decision. */
  readonly #decisions: number[] = []
  readonly #counts = Array.from(
    { length: 4 * ROWS_OF_KIND * CHANCES_IN_ROW },
    () => [0, 0] as [number, number],
  )

  #decide(at: number, value: boolean | number) {
    this.#decisions.push(at, Number(value))
    this.#counts[at]![Number(value)]!++
  }

  #fixed(chance: number, value: boolean | number) {
    this.#decisions.push(-chance, Number(value))
  }

  /**
   * Adds a block; returns whether it has coefficients. `around` is the number of neighbours, left and above, that have
   * some.
   */
  block(levels: Int16Array, kind: number, around: number): boolean {
    const first = kind === LUMA ? 1 : 0
    let last = 15
    while (last >= first && !levels[ZIGZAG[last]!]) last--
    let near = around
    let isAfterZero = false
    for (let i = first; i < 16; i++) {
      const at = (kind * ROWS_OF_KIND + BANDS[i]! * 3 + near) * CHANCES_IN_ROW
      if (!isAfterZero) this.#decide(at, i <= last)
      if (i > last) break
      const level = levels[ZIGZAG[i]!]!
      const size = Math.abs(level)
      this.#decide(at + 1, size > 0)
      isAfterZero = !size
      near = Math.min(size, 2)
      if (!size) continue
      this.#size(at, size)
      this.#fixed(128, level < 0)
    }
    return last >= first
  }

  #size(at: number, size: number) {
    this.#decide(at + 2, size > 1)
    if (size < 2) return
    this.#decide(at + 3, size > 4)
    if (size <= 4) {
      this.#decide(at + 4, size > 2)
      if (size > 2) this.#decide(at + 5, size > 3)
      return
    }
    const large = LARGE.findLastIndex(([from]) => size >= from)
    this.#decide(at + 6, large > 1)
    if (large < 2) this.#decide(at + 7, large)
    else {
      this.#decide(at + 8, large > 3)
      this.#decide(at + (large > 3 ? 10 : 9), large & 1)
    }
    const [from, bits] = LARGE[large]!
    for (const [bit, chance] of bits.entries())
      this.#fixed(chance, ((size - from) >> (bits.length - 1 - bit)) & 1)
  }

  write() {
    const chances = this.#counts.map(([no, yes]) =>
      clamp(Math.round((256 * (no + 0.5)) / (no + yes + 1)), 1, 255),
    )
    const bits = new BitWriter()
    for (let i = 0; i < this.#decisions.length; i += 2) {
      const at = this.#decisions[i]!
      bits.bit(this.#decisions[i + 1]!, at < 0 ? -at : chances[at])
    }
    return { chances, bits }
  }
}
