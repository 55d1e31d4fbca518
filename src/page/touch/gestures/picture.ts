import { characterPoint, characterShortSide } from '../hitRegions'
import type { PicturePoint } from '../OutfitPack'

/** A place in the window, as touches tell it. */
export interface WindowPoint {
  pageX: number
  pageY: number
}

export interface Rect {
  x: number
  y: number
  width: number
  height: number
}

/** The calm clip that is on screen: `cycle` numbers its playback. */
export interface CalmFrame {
  currentUrl: string
  cycle: number
  width: number
  height: number
  /** The same as long as one calm clip follows the other. */
  continuity: number
}

/** How the screen looks at the role. */
export interface Projection {
  /** Moves with the phone's tilt, and with nothing else. */
  x: number
  y: number
  /** One text for each zoom and pan. */
  camera: string
  /** The picture follows the tilt. */
  enabled: boolean
  scale: number
  /** Sides of the picture's box: as it should measure, as it is laid out, and as the box around it measures. */
  expected: number
  layout: number
  parent?: number
}

/** The picture's box in the window, and how it was looked at then. */
export interface Measured extends Rect {
  projection: Projection | null
}

/** Where a clip is seen. */
export class Placement {
  readonly box: Measured
  readonly cycle: number
  readonly aspect: number

  constructor(box: Measured, frame: CalmFrame) {
    this.box = box
    this.cycle = frame.cycle
    this.aspect = aspectOf(frame)
  }

  at = (point: WindowPoint): PicturePoint => characterPoint(point, this.box, this.aspect)

  get shortSide() {
    return characterShortSide(this.box, this.aspect)
  }
}

export const aspectOf = ({ width, height }: Pick<CalmFrame, 'width' | 'height'>) => width / height

export const hasSameAspect = (one: CalmFrame, other: CalmFrame) =>
  one.width * other.height === other.width * one.height

/** What was touched there is seen here too. */
export const isSamePicture = (one: CalmFrame, other: CalmFrame) =>
  one.continuity === other.continuity && hasSameAspect(one, other)

/** Lengths that differ by a point are one. */
export const isNear = (one: number, other: number) => Math.abs(one - other) <= 1

export const isSameRect = (one: Rect, other: Rect) =>
  isNear(one.x, other.x) &&
  isNear(one.y, other.y) &&
  isNear(one.x + one.width, other.x + other.width) &&
  isNear(one.y + one.height, other.y + other.height)

/** How the picture has moved, and whether the phone's tilt alone explains it: then a touch goes on. */
export function projectedShift(before: Measured, after: Measured) {
  const [was, is] = [before.projection, after.projection]
  const shift = { x: after.x - before.x, y: after.y - before.y }
  const tilt = was && is && { x: is.x - was.x, y: is.y - was.y }
  const growth = [after.width - before.width, after.height - before.height].map(Math.abs)
  const size = Math.max(...growth)
  const isSameCamera = was?.camera === is?.camera
  return {
    isTilt:
      tilt !== null &&
      was!.enabled &&
      is!.enabled &&
      isSameCamera &&
      size <= 1 &&
      isNear(shift.x, tilt.x) &&
      isNear(shift.y, tilt.y),
    fields: {
      shift_x_pt: tenths(shift.x),
      shift_y_pt: tenths(shift.y),
      size_change_pt: tenths(size),
      ...(tilt && {
        tilt_x_pt: tenths(tilt.x),
        tilt_y_pt: tenths(tilt.y),
        same_camera: isSameCamera,
        gyro_active: is!.enabled,
      }),
    },
  }
}

export const tenths = (value: number) => Math.round(value * 10) / 10
