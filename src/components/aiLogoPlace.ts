import type { Size } from '../core/geometry'
import { W } from '../look/LayoutScale'

const LARGEST = { width: 238, height: 32 }

const isKnown = ({ width, height }: Size) => width > 0 && height > 0

/** Width and height of the box that a picture leaves empty when "contain" scales it. */
function bands(box: Size, picture: Size, isContained: boolean): Size {
  if (!isContained || !isKnown(picture)) return { width: 0, height: 0 }
  const scale = Math.min(box.width / picture.width, box.height / picture.height)
  return {
    width: (box.width - picture.width * scale) / 2,
    height: (box.height - picture.height * scale) / 2,
  }
}

/** Returns the place of the AI logo: the lower right corner of the picture's visible part. */
export function aiLogoPlace(box: Size, picture: Size, isContained: boolean) {
  const free = bands(box, picture, isContained)
  const width = 0.3 * box.width
  return {
    right: free.width + W(8),
    bottom: free.height + W(8),
    width: Math.min(width, W(LARGEST.width)),
    height: Math.min((width * LARGEST.height) / LARGEST.width, W(LARGEST.height)),
  }
}
