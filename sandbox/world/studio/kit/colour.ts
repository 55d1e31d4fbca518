/**
 * Converts "#rrggbb" colours to Oklab and back, so that `mix` can blend them there, and lets
 * `clear` append an opacity as two hex digits. A mixture goes through `toOklab`, a straight blend
 * of the three values, and `toHex`; its result is kept in a map shared by all callers.
 */
export type Triple = [number, number, number]

const toLinear = (value: number) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4)
/**
 * Negative input takes the linear branch and stays negative until `toHex` clamps it.
 */
const toScreen = (value: number) =>
  value <= 0.0031308 ? value * 12.92 : 1.055 * Math.max(0, value) ** (1 / 2.4) - 0.055

/**
 * Needs six hex digits after the "#"; digits beyond them, such as an opacity, are ignored.
 * "#ff9cc0" splits into 255, 156 and 192.
 */
export function toOklab(hex: string): Triple {
  const number = Number.parseInt(hex.slice(1, 7), 16)
  const [r, g, b] = [16, 8, 0].map(shift => toLinear(((number >> shift) & 255) / 255)) as Triple
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b)
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b)
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b)
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ]
}

export function toHex([L, a, b]: Triple): string {
  const l = (L + 0.3963377774 * a + 0.2158037573 * b) ** 3
  const m = (L - 0.1055613458 * a - 0.0638541728 * b) ** 3
  const s = (L - 0.0894841775 * a - 1.291485548 * b) ** 3
  const rgb = [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ]
  // Mixtures can fall outside what the screen shows, so channels are clamped first. Padding keeps
  // two digits: 5 becomes "05".
  const two = (value: number) =>
    Math.round(Math.min(1, Math.max(0, toScreen(value))) * 255)
      .toString(16)
      .padStart(2, '0')
  return `#${rgb.map(two).join('')}`
}

const mixed = new Map<string, string>()

/** Mixes two "#rrggbb" colours in a perceptual colour space, where mixtures don't turn grey. */
export function mix(from: string, to: string, share: number): string {
  // The order of the colours and the exact share count, so swapping the colours makes a separate
  // entry.
  const key = `${from}${to}${share}`
  let found = mixed.get(key)
  if (!found) {
    const [a, b] = [toOklab(from), toOklab(to)]
    found = toHex(a.map((value, i) => value + (b[i]! - value) * share) as Triple)
    mixed.set(key, found)
  }
  return found
}

/** Returns a "#rrggbb" colour with an opacity from 0 to 1. */
export const clear = (colour: string, opacity: number) =>
  colour +
  Math.round(Math.min(1, Math.max(0, opacity)) * 255)
    .toString(16)
    .padStart(2, '0')
