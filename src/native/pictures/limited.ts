interface Size {
  width: number
  height: number
}

/** In pixels. Longer sides cost memory, and nobody sees the difference. */
const LONGEST_SIDE = 5000

/** The largest size of this shape that a picture may have. */
export function limited({ width, height }: Size): Size {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}
