import { clamp } from '../../../core/clamp'

/** What the scene's layout gives a camera to work with; `ScreenMeasures` has it. */
export interface SceneRoom {
  readonly width: number
  readonly height: number
  /** Side of the square that clip, background and cut-scene fill. */
  readonly longSide: number
  readonly isLandscape: boolean
}

const LARGEST_ZOOM = 1.5
const SMALLEST_ZOOM = 1 / 1.2
/** The background is drawn that much larger than its zoom says: room for the phone's tilt. */
export const TILT_ROOM = 1.1
/** So far down a role can be pulled, as a part of its clip. */
const LOWEST = 0.3

interface Bounds {
  landscape: boolean
  width: number
  height: number
  /** Side of the clip as it is zoomed. */
  videoSize: number
  backgroundSize: number
}

/** How far the role can be moved: sideways while the scene still fills the screen, down until it sits low. */
function expressionPanBounds({ landscape, width, height, videoSize, backgroundSize }: Bounds) {
  const maxX = Math.max(0, ((landscape ? videoSize : backgroundSize) - width) / 2)
  if (landscape) return { maxX, minY: 0, maxY: 0 }
  return { maxX, minY: Math.min(0, (height - backgroundSize) / 2), maxY: LOWEST * videoSize }
}

/** Upright the background grows with the role, but never leaves the screen uncovered. */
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

/** Lying, a role can only be made smaller, until all of it is seen; larger only while it is touched. */
export function clampZoom({ isLandscape, height, longSide }: SceneRoom, zoom: number, isTouched = false) {
  const [smallest, largest] = isLandscape ? [height / longSide, 1] : [SMALLEST_ZOOM, LARGEST_ZOOM]
  return clamp(zoom, smallest, isTouched ? LARGEST_ZOOM : largest)
}

/** Until the user frames a role: lying, a phone would show no more of it than the forehead. */
export const firstZoom = (room: SceneRoom) => (room.isLandscape ? clampZoom(room, 0) : 1)

/**
 * The clip is scaled about its middle; this moves it back to where it belongs: upright it stands on the lower edge while
 * it is smaller than the screen, lying it hangs from the upper one.
 */
export function clipLift({ isLandscape, height, longSide }: SceneRoom, zoom: number) {
  if (isLandscape) return (longSide * (zoom - 1)) / 2
  return (height * (1 - zoom)) / 2 + (longSide * Math.max(1, zoom) - height) / 2
}

/** The background moves up and down only as far as it covers the screen. */
export const backgroundReach = (room: SceneRoom, zoom: number) =>
  Math.max(0, (room.longSide * backgroundZoom(room, zoom) - room.height) / 2)
