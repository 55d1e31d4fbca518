import { action, makeAutoObservable, observableRef } from 'mobx'
import { clamp } from '../../core/clamp'
import type { Rectangle } from '../../native/pictures/cutPicture'
import type { Movable, Movement } from '../camera/Fingers'

interface Size {
  width: number
  height: number
}

/** What of a picture may be chosen: any rectangle, one of a given shape, or a circle, which counts as its square. */
export type CropShape = 'free' | 'round' | Size

/** Which corner is pulled: -1 left or upper, 1 right or lower. */
export interface Corner {
  x: -1 | 1
  y: -1 | 1
}

/** Where the picture lies: its upper left corner, and how many points one of its pixels takes. */
interface Placed {
  x: number
  y: number
  zoom: number
}

/** Of the smallest zoom that fills the frame. */
const MOST_ZOOM = 5
/** No frame gets smaller: its corners would meet under the finger. In points. */
const LEAST_SIDE = 80

/** The largest rectangle of a shape that a place has room for, in its middle. */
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

/** One side of a frame follows a finger as far as it may. Gives the start and the length. */
function pullSide(side: -1 | 1, start: number, length: number, by: number, from: number, to: number) {
  const least = Math.min(LEAST_SIDE, length)
  if (side === 1) return [start, clamp(length + by, least, to - start)] as const
  const end = start + length
  const moved = clamp(start + by, from, end - least)
  return [moved, end - moved] as const
}

/** A picture under a frame, which fingers move, enlarge and pull. There is never a gap in the frame. */
export class Cropping {
  readonly #picture: Size
  /** Where the frame may be. */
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

  /** What of the picture lies in the frame, in its own whole pixels. */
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

  /** For the fingers on the picture. What lies between them stays there, as far as the picture may grow. */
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

  /** For a finger on a corner of the frame. */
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

  /** The frame stays on the picture. */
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
