import { W } from '../../look/LayoutScale'

/** Padding at the sides and space between cards, in design units. */
export const SIDE = 26
export const GAP = 12

/** Returns 2 in portrait, 3 or 4 in landscape. */
export function getRoleGridColumnCount(width: number, height: number): number {
  if (!(width > 0 && height > 0) || width / height <= 1) return 2
  return width / height < 1.5 ? 3 : 4
}

export interface CardSize {
  width: number
  height: number
}

export function roleCardSize(contentWidth: number, columns: number): CardSize {
  const width = Math.max(1, (contentWidth - W(2 * SIDE) - W(GAP) * (columns - 1)) / columns)
  return { width, height: (610 * width) / 345 }
}
