/** The boolean arithmetic encoder of VP8. */
export class BitWriter {
  readonly #bytes: number[] = []
  #low = 0
  #range = 255
  #left = 24

  /** Writes a bit; `chance` is the probability of a 0, of 256. */
  bit(value: boolean | number, chance = 128): void {
    const split = 1 + (((this.#range - 1) * chance) >> 8)
    if (value) {
      this.#low += split
      this.#range -= split
    } else this.#range = split
    while (this.#range < 128) {
      this.#range *= 2
      this.#shift()
    }
  }

  /** Writes a number with this many bits, the highest first. */
  number(value: number, bits: number): void {
    for (let at = bits - 1; at >= 0; at--) this.bit((value >> at) & 1)
  }

  end(): Uint8Array {
    for (let i = 0; i < 32; i++) this.#shift()
    return Uint8Array.from(this.#bytes)
  }

  #shift() {
    if (this.#low >= 2 ** 31) {
      // Carries into the bytes that are written already.
      this.#low -= 2 ** 31
      let at = this.#bytes.length - 1
      while (this.#bytes[at] === 255) this.#bytes[at--] = 0
      this.#bytes[at]!++
    }
    this.#low *= 2
    if (--this.#left) return
    this.#bytes.push(Math.floor(this.#low / 2 ** 24))
    this.#low %= 2 ** 24
    this.#left = 8
  }
}
