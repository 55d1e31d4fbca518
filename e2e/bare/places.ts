import type { DrawnView } from './DrawnTree'

export interface Box {
  x: number
  y: number
  width: number
  height: number
}

type Style = Record<string, unknown>

/** Returns a length in points; percentages relate to `whole`. */
function lengthOf(length: unknown, whole: number): number | undefined {
  if (typeof length !== 'string') return length as number | undefined
  return length.endsWith('%') ? (Number.parseFloat(length) * whole) / 100 : undefined
}

/** Returns where a view begins on one axis of its parent. */
function startOf(near: unknown, far: unknown, size: number, whole: number, aligned: unknown): number {
  const room = whole - size
  const end = lengthOf(far, whole)
  const otherwise = aligned === 'center' ? room / 2 : aligned === 'flex-end' ? room : 0
  return lengthOf(near, whole) ?? (end === undefined ? otherwise : room - end)
}

export interface Window {
  width: number
  height: number
  /** The phone's language is written from right to left: React Native exchanges `left` and `right`. */
  isMirrored?: boolean
}

interface Place {
  /** In the parent, without transforms: what `onLayout` tells. */
  layout: Box
  /** In the window, with all transforms. */
  box: Box
}

/**
 * Returns the places of all views by their tags. This is no full layout: a view fills its parent unless its style has a
 * size, and siblings lie over each other. Transforms apply as on phones.
 */
export function placesOf(
  roots: DrawnView[],
  { width, height, isMirrored }: Window,
  styleOf: (view: DrawnView) => Style,
): Map<number, Place> {
  const places = new Map<number, Place>()
  /** `x` and `y` are the parent's corner in the window, `zoom` its magnification there. */
  const place = (view: DrawnView, parent: Box & { style: Style; zoom: { x: number; y: number } }) => {
    const style: Style = { direction: parent.style.direction, ...styleOf(view) }
    const [near, far] = style.direction === 'rtl' ? [style.right, style.left] : [style.left, style.right]
    const own = {
      width: lengthOf(style.width, parent.width) ?? parent.width,
      height: lengthOf(style.height, parent.height) ?? parent.height,
    }
    const { alignItems, justifyContent } = parent.style
    const left = startOf(near, far, own.width, parent.width, alignItems)
    const top = startOf(style.top, style.bottom, own.height, parent.height, justifyContent)
    let x = left + own.width / 2
    let y = top + own.height / 2
    const zoom = { x: 1, y: 1 }
    for (const step of (style.transform ?? []) as Record<string, number>[]) {
      x += zoom.x * (step.translateX ?? 0)
      y += zoom.y * (step.translateY ?? 0)
      zoom.x *= step.scaleX ?? step.scale ?? 1
      zoom.y *= step.scaleY ?? step.scale ?? 1
    }
    x = parent.x + parent.zoom.x * (x - (zoom.x * own.width) / 2)
    y = parent.y + parent.zoom.y * (y - (zoom.y * own.height) / 2)
    zoom.x *= parent.zoom.x
    zoom.y *= parent.zoom.y
    const [width, height] = [zoom.x * own.width, zoom.y * own.height]
    // A mirrored view still has a positive size.
    const box = {
      x: Math.min(x, x + width),
      y: Math.min(y, y + height),
      width: Math.abs(width),
      height: Math.abs(height),
    }
    places.set(view.tag, { layout: { x: left, y: top, ...own }, box })
    for (const child of view.children) place(child, { ...own, x, y, style, zoom })
  }
  const window = { direction: isMirrored ? 'rtl' : 'ltr' }
  for (const root of roots) place(root, { x: 0, y: 0, width, height, style: window, zoom: { x: 1, y: 1 } })
  return places
}
