import type { Size } from '../../core/geometry'

/** In pixels. Longer sides cost memory without a visible difference. */
export const LONGEST_SIDE = 5000
/** In pixels, for long screenshots: on a narrower copy their text can't be read. */
const NARROWEST = 1080

/** Scales a size down, in proportion, until no side is longer than `LONGEST_SIDE`, or the shorter one is `NARROWEST`. */
export function limited({ width, height }: Size): Size {
  const wanted = Math.max(LONGEST_SIDE / Math.max(width, height), NARROWEST / Math.min(width, height))
  const scale = Math.min(1, wanted)
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}
