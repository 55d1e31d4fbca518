import type { Size } from '../../core/geometry'

/** In pixels. Longer sides cost memory without a visible difference. */
export const LONGEST_SIDE = 5000

/** Scales a size down, in proportion, until no side is longer than `LONGEST_SIDE`. */
export function limited({ width, height }: Size): Size {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}
