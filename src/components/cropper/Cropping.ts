import { action, makeAutoObservable, observableRef } from 'mobx'
import { clamp } from '../../core/clamp'
import type { Size } from '../../core/geometry'
import type { Rectangle } from '../../native/pictures/cutPicture'
import type { Movable, Movement } from '../camera/Fingers'

/** A free rectangle, a fixed aspect ratio, or a circle, which is cropped as its bounding square. */
export type CropShape = 'free' | 'round' | Size

/** The dragged corner: -1 is left or top, 1 is right or bottom. */
export interface Corner {
  x: -1 | 1
  y: -1 | 1
}

/** The picture's upper left corner in points; `zoom` is points per picture pixel. */
interface Placed {
  x: number
  y: number
  zoom: number
}

/** Relative to the smallest zoom that fills the frame. */
const MOST_ZOOM = 5
/** Shortest side of a frame, in points: its corner handles would overlap. */
const LEAST_SIDE = 80

/** Returns the largest centred rectangle with the aspect ratio of `shape`. */
function largestIn(place: Rectangle, shape: Size): Rectangle {
  const scale = Math.min(place.width / shape.width, place.height / shape.height)
  const width = shape.width * scale
  const height = shape.height * scale
  return {
    x: place.x + (place.width - width) / 2,
    y: place.y + (place.height - height) / 2,
    width,
    height,
  }
}

/** Moves one side of a frame by `by`, between `from` and `to`. Returns the new start and length. */
function pullSide(side: -1 | 1, start: number, length: number, by: number, from: number, to: number) {
  const least = Math.min(LEAST_SIDE, length)
  if (side === 1) return [start, clamp(length + by, least, to - start)] as const
  const end = start + length
  const moved = clamp(start + by, from, end - least)
  return [moved, end - moved] as const
}

/** State of the cropper: a picture that can be moved and zoomed under a frame, but always fills it. */
export class Cropping {
  readonly #picture: Size
  /** The area available to the frame. */
  readonly #place: Rectangle
  frame: Rectangle
  placed: Placed

  constructor(picture: Size, shape: CropShape, place: Rectangle) {
    const shown = { free: picture, round: { width: 1, height: 1 } }
    this.#picture = picture
    this.#place = place
    this.frame = largestIn(place, typeof shape === 'string' ? shown[shape] : shape)
    this.placed = this.#covering({ x: 0, y: 0, zoom: 0 })
    const { width, height, x, y } = this.frame
    const { zoom } = this.placed
    this.placed = {
      zoom,
      x: x + (width - picture.width * zoom) / 2,
      y: y + (height - picture.height * zoom) / 2,
    }
    makeAutoObservable(this, { frame: observableRef, placed: observableRef })
  }

  /** The cropped area in whole pixels of the picture. */
  get crop(): Rectangle {
    const { frame, placed } = this
    const picture = this.#picture
    const width = clamp(Math.round(frame.width / placed.zoom), 1, picture.width)
    const height = clamp(Math.round(frame.height / placed.zoom), 1, picture.height)
    return {
      x: clamp(Math.round((frame.x - placed.x) / placed.zoom), 0, picture.width - width),
      y: clamp(Math.round((frame.y - placed.y) / placed.zoom), 0, picture.height - height),
      width,
      height,
    }
  }

  /** Moves and zooms the picture. The point between the fingers stays under them. */
  moving(): Movable {
    let held = this.placed
    return {
      hold: () => {
        held = this.placed
      },
      follow: ({ from, dx, dy, stretch }) => {
        const { x, y, zoom } = held
        const growth = this.#covering({ ...held, zoom: zoom * stretch }).zoom / zoom
        this.#put({
          zoom: zoom * growth,
          x: from.x + dx - (from.x - x) * growth,
          y: from.y + dy - (from.y - y) * growth,
        })
      },
      letGo() {},
    }
  }

  /** Drags a corner of the frame. */
  pulling(corner: Corner): Movable {
    let held = this.frame
    return {
      hold: () => {
        held = this.frame
      },
      follow: movement => this.#pull(held, corner, movement),
      letGo() {},
    }
  }

  #put = action((placed: Placed) => {
    this.placed = this.#covering(placed)
  })

  /** Keeps the frame within the picture and its area. */
  #pull = action((held: Rectangle, corner: Corner, { dx, dy }: Movement) => {
    const { x: left, y: top, zoom } = this.placed
    const place = this.#place
    const right = Math.min(place.x + place.width, left + this.#picture.width * zoom)
    const bottom = Math.min(place.y + place.height, top + this.#picture.height * zoom)
    const [x, width] = pullSide(corner.x, held.x, held.width, dx, Math.max(place.x, left), right)
    const [y, height] = pullSide(corner.y, held.y, held.height, dy, Math.max(place.y, top), bottom)
    this.frame = { x, y, width, height }
  })

  #covering({ x, y, zoom }: Placed): Placed {
    const { frame } = this
    const { width, height } = this.#picture
    const least = Math.max(frame.width / width, frame.height / height)
    const now = clamp(zoom, least, least * MOST_ZOOM)
    return {
      zoom: now,
      x: clamp(x, frame.x + frame.width - width * now, frame.x),
      y: clamp(y, frame.y + frame.height - height * now, frame.y),
    }
  }
}
