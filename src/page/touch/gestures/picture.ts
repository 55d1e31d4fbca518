import { characterPoint, characterShortSide } from '../hitRegions'
import type { PicturePoint } from '../OutfitPack'

/** A point in the window, as touch events report it. */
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

/** The calm clip on screen; `cycle` counts playbacks. */
export interface CalmFrame {
  currentUrl: string
  cycle: number
  width: number
  height: number
  /** Stays the same while calm clips follow each other. */
  continuity: number
}

/** How tilt and zoom place the role's picture. */
export interface Projection {
  /** Changes with the phone's tilt only. */
  x: number
  y: number
  /** Differs for each zoom and pan. */
  camera: string
  /** True if the picture moves with the phone's tilt. */
  enabled: boolean
  scale: number
  /** Side lengths of the picture's box: expected from the zoom, laid out, and of its parent. */
  expected: number
  layout: number
  parent?: number
}

/** The picture's box in the window, and the projection at that time. */
export interface Measured extends Rect {
  projection: Projection | null
}

/** Converts points of the window to points of a clip's picture. */
export class Placement {
  readonly box: Measured
  readonly cycle: number
  readonly aspect: number

  constructor(box: Measured, frame: CalmFrame) {
    this.box = box
    this.cycle = frame.cycle
    this.aspect = aspectOf(frame)
  }

  toPicture = (point: WindowPoint): PicturePoint => characterPoint(point, this.box, this.aspect)

  get shortSide() {
    return characterShortSide(this.box, this.aspect)
  }
}

export const aspectOf = ({ width, height }: Pick<CalmFrame, 'width' | 'height'>) => width / height

export const hasSameAspect = (one: CalmFrame, other: CalmFrame) =>
  one.width * other.height === other.width * one.height

/** Whether a touch that began on one clip may continue on the other. */
export const isSamePicture = (one: CalmFrame, other: CalmFrame) =>
  one.continuity === other.continuity && hasSameAspect(one, other)

/** Treats lengths as equal that differ by at most one point. */
export const isNear = (one: number, other: number) => Math.abs(one - other) <= 1

export const isSameRect = (one: Rect, other: Rect) =>
  isNear(one.x, other.x) &&
  isNear(one.y, other.y) &&
  isNear(one.x + one.width, other.x + other.width) &&
  isNear(one.y + one.height, other.y + other.height)

/** Returns how the picture has moved, and whether the phone's tilt alone explains it: then a touch may continue. */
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
        gyro_active: is.enabled,
      }),
    },
  }
}

export const tenths = (value: number) => Math.round(value * 10) / 10
