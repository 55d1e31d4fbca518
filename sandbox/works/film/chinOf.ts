import { DOTS, type Sitter } from './Sitting'

/** Maximum difference of colour, of 255, between neighbouring pixels of skin. */
const STEP = 14

/** Returns the lower end of the face in pixels from the top; 0 if no skin is found. */
export function chinOf({ width, height, figure, middle, dots }: Sitter): number {
  if (!figure || !dots) return 0
  const rows = dots.length / 4 / DOTS
  const isSkin = (dot: number) => {
    const [red = 0, green = 0, blue = 0, opacity = 0] = dots.subarray(4 * dot, 4 * dot + 4)
    const isWarm = red > 90 && red - blue > 12 && red >= green && green >= 0.85 * blue
    return opacity > 200 && isWarm && red - green < 0.45 * red
  }
  const isNear = (one: number, other: number) =>
    [0, 1, 2].every(channel => Math.abs(dots[4 * one + channel]! - dots[4 * other + channel]!) < STEP)
  const half = ((figure.y + figure.height / 2) / height) * rows
  /** True near the figure's centre line in its upper half, where a face is expected. */
  const isCentral = (dot: number) =>
    dot < half * DOTS && Math.abs((dot % DOTS) - (middle / width) * DOTS) < DOTS / 16

  const isLeft = Uint8Array.from({ length: DOTS * rows }, (_, dot) => Number(isSkin(dot)))
  let face: number[] = []
  let most = 0
  for (let first = isLeft.indexOf(1); first >= 0; first = isLeft.indexOf(1, first)) {
    const patch = [first]
    isLeft[first] = 0
    for (const dot of patch)
      for (const near of [dot - 1, dot + 1, dot - DOTS, dot + DOTS])
        if (isLeft[near] && isNear(dot, near)) {
          isLeft[near] = 0
          patch.push(near)
        }
    const central = patch.filter(isCentral).length
    if (central > most) [face, most] = [patch, central]
  }
  if (!most) return 0

  const widths = Array.from({ length: rows }, (_, row) => {
    const columns = face.filter(dot => Math.floor(dot / DOTS) === row).map(dot => dot % DOTS)
    return columns.length && Math.max(...columns) - Math.min(...columns) + 1
  })
  const widest = Math.max(...widths)
  // The chin is where the face has narrowed to half of its width; the neck follows.
  const chin = widths.findIndex((wide, row) => row > widths.indexOf(widest) && wide < widest / 2)
  return chin < 0 ? height : (chin / rows) * height
}
