import { makeAutoObservable, observableRef } from 'mobx'
import { Animated, Easing } from 'react-native'
import type { Point } from '../../../core/geometry'
import { Scope } from '../../../core/Scope'
import type { OutfitFeedbackEvent } from '../gestures/InteractionHost'
import { isPlace } from '../gestures/Measurement'
import { isSameRect, type Rect, type WindowPoint } from '../gestures/picture'
import { measureInWindow, type SeenView } from '../measureInWindow'
import { Curtains, type CurtainsHost } from './Curtains'
import { estimatedStage } from './curtain'
import { accentPoints, visibleStrokePoint } from './place'
import { Ribbon } from './Ribbon'
import { TrailStars } from './TrailStars'

const RIPPLE = 420
const LEAVES = 350
const RIM_LEAVES = 160
/** Milliseconds; the trail fades once the finger has rested this long. */
const TAIL_RESTS = 400

/** Light at the finger. Its place is kept in animated values, so that moving renders nothing. */
interface Marker {
  kind: 'contact' | 'rub'
  hasTail: boolean
  /** True over a region that reacts to touches. */
  isHot: boolean
  accents: Point[]
}

interface Ripple extends Point {
  id: number
  isHot: boolean
  /** Belongs to a reaction: stays when the finger's own light is cleared. */
  isAccepted: boolean
}

interface TouchLightHost extends CurtainsHost {
  readonly controls: { measure(): Promise<Rect[] | null> }
}

const fade = (value: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(value, { toValue, duration, easing: Easing.out(Easing.quad), useNativeDriver: true })

/** Visual effects of a touch: light at the finger, a trail behind it, and stars when the role reacts. */
export class TouchLight {
  readonly #host: TouchLightHost
  marker: Marker | null = null
  readonly place = new Animated.ValueXY()
  /** Where the light of a stroke is drawn: above the fingertip. */
  readonly head = new Animated.ValueXY()
  readonly ribbon = new Ribbon()
  ripple: Ripple | null = null
  readonly curtains: Curtains
  readonly stars = new TrailStars()
  readonly opacity = {
    marker: new Animated.Value(1),
    tail: new Animated.Value(1),
    rim: new Animated.Value(1),
  }
  /** The system's setting for reduced motion; true until it is known. */
  isReduced = true
  /** Place of the overlay in the window; null until measured. */
  bounds: Rect | null = null
  #stage: Rect | null = null
  #controls: Rect[] | null = null
  #measurement = 0
  #touchId = 0
  #tailFrom?: Point
  #isLeaving = false
  #ripples = 0
  readonly #tail = new Scope()
  readonly #rippleTime = new Scope()

  constructor(host: TouchLightHost) {
    this.#host = host
    this.curtains = new Curtains(host)
    makeAutoObservable(
      this,
      { opacity: false, marker: observableRef, ripple: observableRef, bounds: observableRef },
      { autoBind: true },
    )
  }

  show(event: OutfitFeedbackEvent) {
    if (!this.bounds) return
    switch (event.kind) {
      case 'clear':
        this.#touchId = 0
        this.clearMarker()
        this.endRipple()
        return this.curtains.end()
      case 'clear-base':
        this.clearMarker()
        if (!this.ripple?.isAccepted) this.endRipple()
        return
      case 'release':
        return this.#release()
      case 'zone':
        return this.#answer(event)
      case 'accepted':
      case 'bonus':
        return this.#react(event)
      default:
        return this.#follow(event)
    }
  }

  // Light at the finger

  #follow(event: Extract<OutfitFeedbackEvent, { kind: 'contact' | 'rub' }>) {
    const point = this.#inside(event)
    if (!point) return this.clearMarker()
    const { kind, time } = event
    const { marker, stars, opacity, bounds } = this
    const isNew = kind === 'contact' || !marker || this.#isLeaving
    if (kind === 'contact') {
      this.#touchId = event.touchId
      opacity.rim.setValue(1)
      this.#beginRipple(point, false, false)
    } else if (marker?.kind !== 'rub') fade(opacity.rim, 0, this.isReduced ? 0 : RIM_LEAVES).start()
    const spark = visibleStrokePoint(point, bounds!)
    this.place.setValue(point)
    this.head.setValue(spark)
    if (kind === 'contact') {
      stars.begin(spark)
      this.ribbon.begin(spark, time)
    } else if (!this.isReduced) {
      stars.move(spark, time, bounds!, marker?.isHot === true)
      this.ribbon.extend(spark, time)
    }
    if (isNew) {
      this.#isLeaving = false
      opacity.marker.setValue(1)
    }
    const hasTail = kind === 'rub' && this.#pullTail(point, marker?.hasTail === true)
    // Set only when kind or tail change: a moving finger must not cause renders.
    if (kind === 'contact' || marker?.kind !== kind || marker.hasTail !== hasTail)
      this.marker = {
        kind,
        hasTail,
        isHot: kind === 'rub' && marker?.isHot === true,
        accents: kind === 'contact' ? accentPoints(point, bounds!) : [],
      }
    if (kind === 'contact') this.#restTail(point)
  }

  /** Shows the trail while the finger moves. */
  #pullTail(point: Point, hadTail: boolean) {
    const from = this.#tailFrom
    if (!from) this.#restTail(point)
    if (!from || this.isReduced || Math.hypot(point.x - from.x, point.y - from.y) < 1) return hadTail
    this.#restTail(point)
    this.opacity.tail.setValue(1)
    this.#tail.after(TAIL_RESTS, () => fade(this.opacity.tail, 0, LEAVES).start())
    this.#tail.after(TAIL_RESTS + LEAVES, this.cutTail)
    return true
  }

  #restTail(point: Point) {
    this.#tail.clear()
    this.#tailFrom = point
  }

  cutTail() {
    this.ribbon.end()
    if (this.marker && !this.#isLeaving) this.marker = { ...this.marker, hasTail: false }
  }

  #answer({ touchId, inside, press }: Extract<OutfitFeedbackEvent, { kind: 'zone' }>) {
    if (touchId !== this.#touchId || !this.marker) return
    if (!this.#isLeaving) this.marker = { ...this.marker, isHot: inside }
    const point = press && this.#inside(press)
    if (point) this.#beginRipple(point, true, false)
  }

  #release() {
    this.stars.end()
    const { marker } = this
    if (!marker || this.#isLeaving) return
    this.#isLeaving = true
    fade(this.opacity.marker, 0, LEAVES).start(({ finished }) => {
      if (finished && this.#isLeaving) this.clearMarker()
    })
  }

  clearMarker() {
    this.stars.end()
    this.ribbon.end()
    this.#tail.clear()
    this.#tailFrom = undefined
    this.#isLeaving = false
    this.marker = null
  }

  #beginRipple(point: Point, isHot: boolean, isAccepted: boolean) {
    this.#ripples += 1
    this.ripple = { ...point, id: this.#ripples, isHot, isAccepted }
    this.#rippleTime.clear()
    this.#rippleTime.after(RIPPLE, this.endRipple)
  }

  endRipple() {
    this.#rippleTime.clear()
    this.ripple = null
  }

  #inside({ pageX, pageY }: WindowPoint): Point | undefined {
    const { x, y, width, height } = this.bounds!
    const point = { x: pageX - x, y: pageY - y }
    return point.x >= 0 && point.x <= width && point.y >= 0 && point.y <= height ? point : undefined
  }

  // The role's reaction

  #react(event: Extract<OutfitFeedbackEvent, { kind: 'accepted' | 'bonus' }>) {
    const { token, hotspot, kind } = event
    const point = this.#inside(event)
    if (!point) return this.clearMarker()
    if (this.curtains.has(token)) return
    this.#beginRipple(point, hotspot, true)
    this.curtains.show({
      token,
      touch: point,
      stage: this.#stage ?? estimatedStage(this.bounds!),
      controls: this.#controls ?? [],
      isReduced: this.isReduced,
      alternate: kind === 'bonus',
    })
  }

  // Layout

  setReduced(isReduced: boolean) {
    if (isReduced === this.isReduced) return
    this.isReduced = isReduced
    this.curtains.end()
    if (isReduced) this.stars.clear()
  }

  /**
   * Measures the overlay and the controls. If they have moved, a running star effect ends: stars could cover a control.
   */
  async measure(overlay: SeenView | null, safe: SeenView | null) {
    this.#measurement += 1
    const measurement = this.#measurement
    if (!overlay || !safe) return
    const [bounds, stage, controls] = await Promise.all([
      measureInWindow(overlay),
      measureInWindow(safe),
      this.#host.controls.measure(),
    ])
    if (measurement === this.#measurement && isPlace(bounds)) this.setPlaces(bounds, stage, controls)
  }

  setPlaces(bounds: Rect, stage: Rect, controls: Rect[] | null) {
    const own = (rect: Rect) => ({ ...rect, x: rect.x - bounds.x, y: rect.y - bounds.y })
    const places = controls && [own(stage), ...controls.map(own)]
    const before = this.#controls && this.#stage && [this.#stage, ...this.#controls]
    const isSame = before && places?.every((place, at) => isSameRect(place, before[at]!))
    if (before && !isSame) this.curtains.end()
    this.bounds = bounds
    this.#stage = places ? places[0]! : null
    this.#controls = places?.slice(1) ?? null
  }

  /** Clears everything when the view is unmounted. */
  leave() {
    this.#measurement += 1
    this.show({ kind: 'clear' })
    this.stars.clear()
    this.bounds = null
    this.#stage = this.#controls = null
  }
}
