import type { Point } from '../../../core/geometry'
import { Scope } from '../../../core/Scope'
import type { InteractionHaptics } from '../../../native/haptics'
import { type HapticMode, patternsForMode } from './hapticsProfile'

// Times in milliseconds, lengths in points.

/** Least time between the starts of two gesture pulses. */
const BETWEEN_PULSES = 230
/** Most gesture pulses within one second. */
const MOST_IN_A_SECOND = 5
/** Touches older than this get no pulse: a late one feels wrong. */
export const STALE = 80
/** Distance of a stroke from one pulse to the next. */
const WAY_A_PULSE = 28
/** A pause this long resets the distance of a stroke. */
const PAUSE = 150
/** If a pulse was played this recently, the pattern of a reaction skips its first one. */
const JUST_PULSED = 320
/** Smallest step that counts as movement; `straight` once the direction has been steady. */
const STEP = { any: 0.75, straight: 0.25 }
const STRAIGHT = { cosine: 0.8, steps: 3 }
const USUAL_SLOP = 6
const REMEMBERED = 128

/** A sample of a touch. `time` is the clock of the touch event, `receivedAt` the scheduler's. */
export interface HapticSample {
  /** Id of the touch. */
  id: number
  x: number
  y: number
  time: number
  receivedAt: number
}

/**
 * idle → contact → stroking → idle. celebrating: the pattern of a reaction plays. waiting, cancelled: no pulse until
 * all fingers are lifted.
 */
type State = 'idle' | 'contact' | 'stroking' | 'celebrating' | 'waiting' | 'cancelled'

/** Movement of one finger since it came down. */
interface Stroke {
  touch: number
  origin: Point
  /** The first contact, until its pulse was played. */
  contact?: HapticSample
  /** The last point that counted as movement, and the latest point of all. */
  anchor: Point
  last: Point
  movedAt?: number
  /** Distance since the last pulse. */
  way: number
  direction?: Point
  straightSteps: number
}

const strokeFrom = (sample: HapticSample): Stroke => ({
  touch: sample.id,
  origin: sample,
  anchor: sample,
  last: sample,
  way: 0,
  straightSteps: 0,
})

const between = (from: Point, to: Point) => Math.hypot(to.x - from.x, to.y - from.y)

function turn(stroke: Stroke, direction: Point) {
  const before = stroke.direction
  const isSame = before && before.x * direction.x + before.y * direction.y >= STRAIGHT.cosine
  stroke.straightSteps = isSame ? stroke.straightSteps + 1 : 1
  stroke.direction = direction
}

/** Decides when a touch gets a pulse, and throttles: late or too frequent pulses are dropped, not delayed. */
export class InteractionHapticScheduler {
  readonly #driver: InteractionHaptics
  readonly #now: () => number
  mode: HapticMode = 'off'
  state: State = 'idle'
  isSceneActive = false
  isCapturing = false
  #isDown = false
  #stroke?: Stroke
  #pulses: number[] = []
  #pulsedAt = Number.NEGATIVE_INFINITY
  #celebrated: number[] = []
  readonly #pause = new Scope()
  readonly #celebration = new Scope()

  constructor(driver: InteractionHaptics, now = () => performance.now()) {
    this.#driver = driver
    this.#now = now
  }

  // Touch events

  begin(sample: HapticSample) {
    if (!Object.values(sample).every(Number.isFinite)) return
    this.#isDown = true
    const isResting = ['celebrating', 'waiting', 'cancelled'].includes(this.state)
    if (!this.isSceneActive || this.isCapturing || isResting) return
    this.#dropStroke()
    this.state = 'contact'
    this.#stroke = { ...strokeFrom(sample), contact: sample }
    this.#prepare()
  }

  /** Plays the contact pulse, once it is known whether the region reacts to touches. */
  contact(touch: number, isHotspot: boolean) {
    const stroke = this.#stroke
    if (!this.#isDown || this.state !== 'contact' || touch !== stroke?.touch || !stroke.contact) return
    this.#pulse('contact', isHotspot, stroke.contact)
    stroke.contact = undefined
  }

  /** Without `isHotspot` it isn't known whether the region reacts: the stroke gets no pulse. */
  move(sample: HapticSample, isHotspot?: boolean) {
    const stroke = this.#stroke
    const isMoving = this.#isDown && (this.state === 'contact' || this.state === 'stroking')
    if (!isMoving || sample.id !== stroke?.touch) return
    if (this.#isStale(sample)) {
      const { origin, contact } = stroke
      this.#stroke = { ...strokeFrom(sample), origin, contact }
      return
    }
    const step = between(stroke.last, sample)
    if (step < 0.001) return
    turn(stroke, { x: (sample.x - stroke.last.x) / step, y: (sample.y - stroke.last.y) / step })
    stroke.last = sample
    const distance = between(stroke.anchor, sample)
    if (distance < (stroke.straightSteps >= STRAIGHT.steps ? STEP.straight : STEP.any)) return
    stroke.anchor = sample
    if (this.state === 'contact') {
      if (between(stroke.origin, sample) <= (this.#driver.touchSlop || USUAL_SLOP)) return
      this.state = 'stroking'
    }
    const since = sample.time - (stroke.movedAt ?? sample.time)
    if (since < 0 || since >= PAUSE) stroke.way = 0
    stroke.movedAt = sample.time
    stroke.way = Math.min(WAY_A_PULSE, stroke.way + distance)
    this.#pause.clear()
    this.#pause.after(PAUSE, () => {
      stroke.way = 0
    })
    if (isHotspot !== undefined && stroke.way >= WAY_A_PULSE && this.#pulse('stroke', isHotspot, sample))
      stroke.way = 0
  }

  end() {
    this.#isDown = false
    if (this.state === 'celebrating') return
    this.#dropStroke()
    this.state = 'idle'
  }

  cancelTouch() {
    this.#dropStroke()
    if (this.state !== 'celebrating') this.state = this.#isDown ? 'cancelled' : 'idle'
  }

  // Reactions

  /** Plays the pattern of a reaction, once for each token. */
  celebrate(token: number, duration: number) {
    const isAllowed = this.isSceneActive && !this.isCapturing && this.mode !== 'off'
    if (!isAllowed || this.state === 'celebrating' || this.#celebrated.includes(token)) return
    this.#celebrated = [...this.#celebrated, token].slice(-REMEMBERED)
    this.#dropStroke()
    this.#driver.stop()
    this.#prepare()
    this.state = 'celebrating'
    this.#driver.achievement(this.#now() - this.#pulsedAt <= JUST_PULSED)
    this.#celebration.clear()
    this.#celebration.after(duration, () => {
      this.state = this.#isDown ? 'waiting' : 'idle'
    })
  }

  // Settings and scene

  enter() {
    this.isSceneActive = true
    this.#prepare()
  }

  exit() {
    this.isSceneActive = false
    this.#invalidate()
  }

  setMode(mode: HapticMode) {
    if (mode === this.mode) return
    this.mode = mode
    if (mode === 'off') this.#invalidate()
    else this.#prepare()
  }

  /** Stops haptics while recording: the microphone would hear the motor. */
  setCapture(isCapturing: boolean) {
    if (isCapturing === this.isCapturing) return
    this.isCapturing = isCapturing
    if (isCapturing) return this.#invalidate()
    this.#dropStroke()
    this.#prepare()
  }

  #invalidate() {
    this.#driver.stop()
    this.#celebration.clear()
    this.#dropStroke()
    this.state = this.#isDown ? 'waiting' : 'idle'
  }

  #prepare() {
    if (this.isSceneActive && !this.isCapturing && this.mode !== 'off')
      this.#driver.prepare(patternsForMode(this.mode))
  }

  #dropStroke() {
    this.#pause.clear()
    this.#stroke = undefined
  }

  #isStale({ receivedAt }: HapticSample) {
    const age = this.#now() - receivedAt
    return age < 0 || age > STALE
  }

  #pulse(kind: 'contact' | 'stroke', isHotspot: boolean, sample: HapticSample): boolean {
    const { time } = sample
    if (!this.isSceneActive || this.isCapturing || this.mode === 'off' || this.#isStale(sample)) return false
    const last = this.#pulses.at(-1)
    if (last !== undefined && time - last < BETWEEN_PULSES) return false
    this.#pulses = this.#pulses.filter(one => time - one < 1000)
    if (this.#pulses.length >= MOST_IN_A_SECOND) return false
    this.#pulses.push(time)
    this.#pulsedAt = this.#now()
    this.#driver.gesture(kind, isHotspot, time, STALE)
    return true
  }
}
