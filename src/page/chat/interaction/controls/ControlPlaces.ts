import { isPlace } from '../../../touch/gestures/Measurement'
import type { Rect, WindowPoint } from '../../../touch/gestures/picture'
import { measureInWindow, type SeenView } from '../../../touch/measureInWindow'
import type { ScreenMeasures } from '../../screen/ScreenMeasures'
import type { VoiceDock } from './VoiceDock'

const contains = ({ x, y, width, height }: Rect, { pageX, pageY }: WindowPoint) =>
  pageX >= x && pageX <= x + width && pageY >= y && pageY <= y + height

/** Places of the controls during the touch interaction: no haptics there, and no stars over them. */
export class ControlPlaces {
  readonly #measures: ScreenMeasures
  readonly #dock: VoiceDock
  top: SeenView | null = null
  #rects: Rect[] | null = null
  #version = 0
  #listeners = new Set<() => void>()

  constructor(measures: ScreenMeasures, dock: VoiceDock) {
    this.#measures = measures
    this.#dock = dock
  }

  /** Calls `listener` whenever the controls may have moved. Returns the function that removes it. */
  watch = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** Returns null if any of the controls can't be measured. */
  async measure(): Promise<Rect[] | null> {
    const dock = this.#dock.view
    if (!this.top || !dock) return null
    const rects = await Promise.all([this.top, dock].map(measureInWindow))
    return rects.every(isPlace) ? rects : null
  }

  /** Measures the controls again, after a change of their layout. */
  refresh = async () => {
    this.#version += 1
    const version = this.#version
    this.#rects = null
    for (const listener of this.#listeners) listener()
    const rects = await this.measure()
    if (version === this.#version) this.#rects = rects
  }

  /** Whether no control lies at this point; false until the controls are measured. */
  isFree(point: WindowPoint) {
    const { width, height } = this.#measures
    const isOnScreen = contains({ x: 0, y: 0, width, height }, point)
    return isOnScreen && this.#rects !== null && !this.#rects.some(rect => contains(rect, point))
  }
}
