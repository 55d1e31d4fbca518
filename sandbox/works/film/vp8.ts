import { BitWriter } from './BitWriter'

// What key frames and other frames of a VP8 video share (RFC 6386).

/** Quantiser steps: larger ones make files smaller and pictures worse. */
export const STEPS = { index: 14, dc: 17, ac: 18 }

/**
 * Probabilities, of 256, that the header leaves each coefficient probability unchanged. A row for each type of block,
 * band and context, separated by commas. Missing values are 255.
 */
const STAYS =
  ',,,176 246,223 241 252,249 253 253,255 244 252,234 254 254,253,255 246 254,239 253 254,254 255 254,255 248 254,' +
  '251 255 254,,255 253 254,251 254 254,254 255 254,255 254 253 255 254,250 255 254 255 254,254,,,,217,' +
  '225 252 241 253 255 255 254,234 250 241 250 253 255 253 254,255 254,223 254 254,238 253 254 254,255 248 254,249 254,,' +
  '255 253,247 254,,255 253 254,252,,255 254 254,253,,255 254 253,250,254,,,,186 251 250,234 251 244 254,' +
  '251 251 243 253 254 255 254,255 253 254,236 253 254,251 253 253 254 254,255 254 254,254 254 254,,255 254,254 254,254,,' +
  '254,,,,,,,,,,,248,250 254 252 254,248 254 249 253,255 253 253,246 253 253,252 254 251 254 254,255 254 252,248 254 253,' +
  '253 255 254 254,255 251 254,245 251 254,253 253 254,255 251 253,252 253 254,255 254,255 252,249 255 254,255 255 254,' +
  '255 255 253,250,,,254,'
export const CHANCES_IN_ROW = 11
const stays = STAYS.split(',').flatMap(row => {
  const known = row ? row.split(' ').map(Number) : []
  return [...known, ...Array<number>(CHANCES_IN_ROW - known.length).fill(255)]
})

/** Writes the start of a frame header, up to the quantiser. `smooth` is the strength of the deblocking filter. */
export function writeQuality(header: BitWriter, smooth: number) {
  header.bit(0) // one segment
  header.bit(0)
  header.number(smooth, 6)
  header.number(0, 3)
  header.bit(0)
  header.number(0, 2) // one partition of coefficients
  header.number(STEPS.index, 7)
  for (let i = 0; i < 5; i++) header.bit(0)
}

/** Writes new coefficient probabilities, or that the current ones stay. */
export function writeChances(header: BitWriter, chances?: number[]) {
  for (const [at, stay] of stays.entries()) {
    header.bit(chances !== undefined, stay)
    if (chances) header.number(chances[at]!, 8)
  }
}

export function frame(isKey: boolean, start: number[], header: BitWriter, coefficients = new BitWriter()) {
  const first = header.end()
  const tag = (isKey ? 0 : 1) | (1 << 4) | (first.length << 5)
  return Uint8Array.from([tag & 255, (tag >> 8) & 255, tag >> 16, ...start, ...first, ...coefficients.end()])
}
