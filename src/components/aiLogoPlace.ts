import { W } from '../look/LayoutScale'

export interface Size {
  width: number
  height: number
}

const LARGEST = { width: 238, height: 32 }

const isKnown = ({ width, height }: Size) => width > 0 && height > 0

/** How far the visible part of a picture lies inside its box: a picture fitted by "contain" leaves two bands free. */
function bands(box: Size, picture: Size, isContained: boolean): Size {
  if (!isContained || !isKnown(picture)) return { width: 0, height: 0 }
  const scale = Math.min(box.width / picture.width, box.height / picture.height)
  return {
    width: (box.width - picture.width * scale) / 2,
    height: (box.height - picture.height * scale) / 2,
  }
}

/** The mark of an AI-made picture lies in the lower right corner of what is seen of it. */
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
