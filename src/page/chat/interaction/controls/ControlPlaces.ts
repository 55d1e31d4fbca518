import { isPlace } from '../../../touch/gestures/Measurement'
import type { Rect, WindowPoint } from '../../../touch/gestures/picture'
import { measureInWindow, type SeenView } from '../../../touch/measureInWindow'
import type { ScreenMeasures } from '../../screen/ScreenMeasures'

const contains = ({ x, y, width, height }: Rect, { pageX, pageY }: WindowPoint) =>
  pageX >= x && pageX <= x + width && pageY >= y && pageY <= y + height

/** Where the controls stand while the role is touched: nothing is felt there, and no star falls on them. */
export class ControlPlaces {
  readonly #measures: Pick<ScreenMeasures, 'width' | 'height'>
  readonly #dock: { readonly view: SeenView | null }
  top: SeenView | null = null
  #rects: Rect[] | null = null
  #version = 0
  #listeners = new Set<() => void>()

  constructor(measures: Pick<ScreenMeasures, 'width' | 'height'>, dock: { readonly view: SeenView | null }) {
    this.#measures = measures
    this.#dock = dock
  }

  /** Hears when they may stand elsewhere. Returns what stops it. */
  watch = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** Nothing while one of them can't be measured. */
  async measure(): Promise<Rect[] | null> {
    const dock = this.#dock.view
    if (!this.top || !dock) return null
    const rects = await Promise.all([this.top, dock].map(measureInWindow))
    return rects.every(isPlace) ? rects : null
  }

  /** They have moved. */
  refresh = async () => {
    this.#version += 1
    const version = this.#version
    this.#rects = null
    for (const listener of this.#listeners) listener()
    const rects = await this.measure()
    if (version === this.#version) this.#rects = rects
  }

  /** Until it is known where they are, no place is free. */
  leaveFree(point: WindowPoint) {
    const { width, height } = this.#measures
    const isOnScreen = contains({ x: 0, y: 0, width, height }, point)
    return isOnScreen && this.#rects !== null && !this.#rects.some(rect => contains(rect, point))
  }
}
