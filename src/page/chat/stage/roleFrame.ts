import { clamp } from '../../../core/clamp'

/** The sizes that a camera works with; `ScreenMeasures` provides them. */
export interface SceneRoom {
  readonly width: number
  readonly height: number
  /** Side of the square that clip, background and cut-scene fill. */
  readonly longSide: number
  readonly isLandscape: boolean
}

const LARGEST_ZOOM = 1.5
const SMALLEST_ZOOM = 1 / 1.2
/** Scale of the background in addition to its zoom: a margin for the phone's tilt. */
export const TILT_ROOM = 1.1
/** How far down a role can be moved, as a part of its clip's height. */
const LOWEST = 0.3

interface Bounds {
  landscape: boolean
  width: number
  height: number
  /** Side of the clip after zooming. */
  videoSize: number
  backgroundSize: number
}

/** How far the role can be moved: sideways while the scene still fills the screen, and down by a part of the clip. */
function expressionPanBounds({ landscape, width, height, videoSize, backgroundSize }: Bounds) {
  const maxX = Math.max(0, ((landscape ? videoSize : backgroundSize) - width) / 2)
  if (landscape) return { maxX, minY: 0, maxY: 0 }
  return { maxX, minY: Math.min(0, (height - backgroundSize) / 2), maxY: LOWEST * videoSize }
}

/** In portrait the background is zoomed with the role, but never so small that it doesn't cover the screen. */
export const backgroundZoom = ({ isLandscape }: SceneRoom, zoom: number) =>
  isLandscape ? 1 : Math.max(1, zoom)

export const panBounds = (room: SceneRoom, zoom: number) =>
  expressionPanBounds({
    landscape: room.isLandscape,
    width: room.width,
    height: room.height,
    videoSize: room.longSide * zoom,
    backgroundSize: room.longSide * backgroundZoom(room, zoom),
  })

/** Landscape: zooms out only, until the whole role fits; zooms in only during the touch interaction. */
export function clampZoom({ isLandscape, height, longSide }: SceneRoom, zoom: number, isTouched = false) {
  const [smallest, largest] = isLandscape ? [height / longSide, 1] : [SMALLEST_ZOOM, LARGEST_ZOOM]
  return clamp(zoom, smallest, isTouched ? LARGEST_ZOOM : largest)
}

/** Zoom of a role that the user hasn't framed. In landscape the full size would show little more than the forehead. */
export const firstZoom = (room: SceneRoom) => (room.isLandscape ? clampZoom(room, 0) : 1)

/**
 * Returns the vertical offset of the clip, which is scaled about its centre. In portrait a clip smaller than the screen
 * stands on the lower edge; in landscape it hangs from the upper one.
 */
export function clipLift({ isLandscape, height, longSide }: SceneRoom, zoom: number) {
  if (isLandscape) return (longSide * (zoom - 1)) / 2
  return (height * (1 - zoom)) / 2 + (longSide * Math.max(1, zoom) - height) / 2
}

/** How far the background can move up or down while it still covers the screen. */
export const backgroundReach = (room: SceneRoom, zoom: number) =>
  Math.max(0, (room.longSide * backgroundZoom(room, zoom) - room.height) / 2)
