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
const between = (from: Point, to: Point) => Math.hypot(to.x - from.x, to.y - from.y)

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
  #touch = 0
  /** Where the finger came down, and until it was answered. */
  #origin?: Point
  #contact?: HapticSample
  /** The last step that counted, and the last one at all. */
  #anchor?: Point
  #lastRaw?: Point
  #movedAt?: number
  #way = 0
  #direction?: Point
  #straightSteps = 0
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
    this.#clearMovement()
    this.state = 'contact'
    this.#touch = sample.id
    this.#origin = this.#anchor = this.#lastRaw = this.#contact = sample
    this.#prepare()
  }

  /** It is known now whether something answers where the finger came down. */
  contact(touch: number, isHotspot: boolean) {
    if (!this.#isDown || touch !== this.#touch || this.state !== 'contact' || !this.#contact) return
    this.#pulse('contact', isHotspot, this.#contact)
    this.#contact = undefined
  }

  /** Without a word on the hotspot the hand moves on unanswered. */
  move(sample: HapticSample, isHotspot?: boolean) {
    const isMoving = this.#isDown && (this.state === 'contact' || this.state === 'stroking')
    if (!isMoving || sample.id !== this.#touch || !this.#lastRaw || !this.#anchor) return
    if (this.#isStale(sample)) {
      this.#way = 0
      this.#movedAt = this.#direction = undefined
      this.#straightSteps = 0
      this.#anchor = this.#lastRaw = sample
      return
    }
    const step = between(this.#lastRaw, sample)
    if (step < 0.001) return
    this.#turn({ x: (sample.x - this.#lastRaw.x) / step, y: (sample.y - this.#lastRaw.y) / step })
    this.#lastRaw = sample
    const distance = between(this.#anchor, sample)
    if (distance < (this.#straightSteps >= STRAIGHT.steps ? STEP.straight : STEP.any)) return
    this.#anchor = sample
    if (this.state === 'contact') {
      if (between(this.#origin!, sample) <= (this.#driver.touchSlop || USUAL_SLOP)) return
      this.state = 'stroking'
    }
    const since = sample.time - (this.#movedAt ?? sample.time)
    if (since < 0 || since >= PAUSE) this.#way = 0
    this.#movedAt = sample.time
    this.#way = Math.min(WAY_A_PULSE, this.#way + distance)
    this.#pause.clear()
    this.#pause.after(PAUSE, () => {
      this.#way = 0
    })
    if (isHotspot !== undefined && this.#way >= WAY_A_PULSE && this.#pulse('stroke', isHotspot, sample))
      this.#way = 0
  }

  end() {
    this.#isDown = false
    if (this.state === 'celebrating') return
    this.#clearMovement()
    this.state = 'idle'
  }

  cancelTouch() {
    this.#clearMovement()
    if (this.state !== 'celebrating') this.state = this.#isDown ? 'cancelled' : 'idle'
  }

  // The role

  /** The role reacts: once for each token. */
  celebrate(token: number, duration: number) {
    const isAllowed = this.isSceneActive && !this.isCapturing && this.mode !== 'off'
    if (!isAllowed || this.state === 'celebrating' || this.#celebrated.includes(token)) return
    this.#celebrated = [...this.#celebrated, token].slice(-REMEMBERED)
    this.#clearMovement()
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
    this.#clearMovement()
    this.#prepare()
  }

  #invalidate() {
    this.#driver.stop()
    this.#celebration.clear()
    this.#clearMovement()
    this.state = this.#isDown ? 'waiting' : 'idle'
  }

  #prepare() {
    if (this.isSceneActive && !this.isCapturing && this.mode !== 'off')
      this.#driver.prepare(patternsForMode(this.mode))
  }

  #clearMovement() {
    this.#pause.clear()
    this.#way = this.#straightSteps = 0
    this.#movedAt = this.#anchor = this.#lastRaw = this.#direction = this.#contact = undefined
  }

  #turn(direction: Point) {
    const before = this.#direction
    const isSame = before && before.x * direction.x + before.y * direction.y >= STRAIGHT.cosine
    this.#straightSteps = isSame ? this.#straightSteps + 1 : 1
    this.#direction = direction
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
