import { Scope } from '../../../core/Scope'
import type { InteractionHaptics } from '../../../native/haptics'
import { type HapticMode, patternsForMode } from './hapticsProfile'

// Times in milliseconds, lengths in points.

/** Gesture pulses begin at least so far apart … */
const BETWEEN_PULSES = 230
/** … and are at most so many in a second. */
const MOST_IN_A_SECOND = 5
/** What the finger did longer ago isn't answered any more: a late pulse feels wrong. */
export const STALE = 80
/** A stroking hand feels a pulse after so much way. */
const WAY_A_PULSE = 28
/** A pause as long as this begins the way anew. */
const PAUSE = 150
/** An achievement that comes so soon after a pulse does without its first one. */
const JUST_PULSED = 320
/** A finger on its way counts from such a step on, and sooner when it keeps its direction. */
const STEP = { any: 0.75, straight: 0.25 }
const STRAIGHT = { cosine: 0.8, steps: 3 }
const USUAL_SLOP = 6
const REMEMBERED = 128

/** A touch as it was felt. `time` is the touch's own clock, `receivedAt` that of the scheduler. */
export interface HapticSample {
  /** Numbers the touch. */
  id: number
  x: number
  y: number
  time: number
  receivedAt: number
}

/**
 * idle → contact → stroking → idle. celebrating: the role reacts. waiting, cancelled: no pulse until every finger has
 * left.
 */
type State = 'idle' | 'contact' | 'stroking' | 'celebrating' | 'waiting' | 'cancelled'

interface Point {
  x: number
  y: number
}

/** One finger's way since it came down. */
interface Stroke {
  touch: number
  origin: Point
  /** Until it was answered. */
  contact?: HapticSample
  /** The last step that counted, and the last one at all. */
  anchor: Point
  last: Point
  movedAt?: number
  /** Since the last pulse. */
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

/**
 * Decides when a touch is answered with a pulse, and throttles: what comes too late or too often is dropped, never
 * played later.
 */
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

  // The finger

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

  /** It is known now whether something answers where the finger came down. */
  contact(touch: number, isHotspot: boolean) {
    const stroke = this.#stroke
    if (!this.#isDown || this.state !== 'contact' || touch !== stroke?.touch || !stroke.contact) return
    this.#pulse('contact', isHotspot, stroke.contact)
    stroke.contact = undefined
  }

  /** Without a word on the hotspot the hand moves on unanswered. */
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

  // The role

  /** The role reacts: once for each token. */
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

  // What is around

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

  /** The microphone would hear the motor. */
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
