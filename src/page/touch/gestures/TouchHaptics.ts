import { BuildFlags } from '../../../config/BuildFlags'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { interactionHaptics } from '../../../native/haptics'
import type { HapticMode } from '../haptics/hapticsProfile'
import { type HapticSample, InteractionHapticScheduler } from '../haptics/InteractionHapticScheduler'
import type { RawTouch } from './InteractionHost'
import { isPlace, isSettled, measurePicture } from './Measurement'
import type { OutfitInteraction } from './OutfitInteraction'
import { Placement, type WindowPoint } from './picture'

/** Plays haptic feedback for touches on the role. */
export class TouchHaptics {
  readonly #owner: OutfitInteraction
  readonly #motor = interactionHaptics
  readonly #scheduler = new InteractionHapticScheduler(this.#motor)
  /** Where the finger came down; undefined if this touch gets no haptics. */
  #felt?: WindowPoint
  /** The picture's place for the clip on screen; undefined until measured. */
  #place?: Placement
  /** The touch that caused a reaction: only while it is the latest does the reaction get haptics. */
  #accepted?: { token: number; touchId: number }
  readonly #testing = new Scope()

  constructor(owner: OutfitInteraction) {
    this.#owner = owner
  }

  // Touch events

  land(touch: RawTouch) {
    const { finger, host } = this.#owner
    const { mode, isCapturing, isSceneActive, state } = this.#scheduler
    const isAllowed = host.hapticPointAllowed(touch)
    this.#felt = isAllowed && mode !== 'off' && !isCapturing ? touch : undefined
    this.#place = undefined
    this.#test(() => {
      const gate = isAllowed
        ? mode === 'off'
          ? 'mode_off'
          : isCapturing
            ? 'capture_active'
            : 'allowed'
        : 'point_excluded'
      host.report('haptic_gate', { reason: `${gate}|scene:${Number(isSceneActive)}|state:${state}` })
      this.#diagnose(1200)
    })
    this.#scheduler.begin(this.#sample(touch))
    if (!this.#felt) this.#scheduler.cancelTouch()
    else if (finger.isOnlySeen) this.#scheduler.contact(finger.touchId, false)
  }

  /** Plays the contact pulse once the picture's place is known; stronger where a tap or lift is answered. */
  feelContact(place: Placement) {
    const { finger, slotsAt, isUnlocked } = this.#owner
    this.#place = place
    if (!this.#felt) return
    const slots = slotsAt(this.#felt, place).filter(isUnlocked)
    this.#scheduler.contact(
      finger.touchId,
      slots.some(({ gesture }) => gesture.kind !== 'rub'),
    )
  }

  /** Measures the picture for a touch that can't begin a gesture: its contact pulse needs the place, too. */
  feelPicture() {
    const { host, finger } = this.#owner
    const { frame } = host
    const { touchId } = finger
    if (!this.#felt || !frame || !host.picture) return
    const measured = measurePicture(this.#owner).then(box => {
      const isWanted =
        finger.touchId === touchId && this.#owner.isCalmInputAvailable && host.frame?.cycle === frame.cycle
      if (isWanted && isPlace(box) && isSettled(box)) this.feelContact(new Placement(box, frame))
    })
    background(measured, 'look where the picture is')
  }

  move(touch: RawTouch) {
    const { host, finger, isCalmInputAvailable, slotsAt, isUnlocked } = this.#owner
    if (touch.fingers > 1 || !(finger.isOnlySeen || isCalmInputAvailable)) return
    if (!host.hapticPointAllowed(touch)) {
      if (!finger.isOnlySeen) this.forgetTouch()
      return this.#scheduler.cancelTouch()
    }
    const isKnown = this.#place !== undefined && this.#place.cycle === host.frame?.cycle
    const isHotspot = isKnown ? slotsAt(touch, this.#place!).some(isUnlocked) : undefined
    this.#scheduler.move(this.#sample(touch), finger.isOnlySeen ? false : isHotspot)
  }

  lift() {
    this.#scheduler.end()
    this.forgetPicture()
  }

  /** Called when another clip is shown: which regions react there isn't known yet. */
  forgetPicture() {
    this.#place = undefined
  }

  allPointersUp = () => this.#scheduler.end()

  cancel(keepsReaction: boolean) {
    if (!keepsReaction) this.forgetTouch()
    this.#scheduler.cancelTouch()
    this.#place = undefined
  }

  /** Ends the haptics of this touch, unless those of a reaction are playing. */
  forgetTouch() {
    if (this.#scheduler.state === 'celebrating') return
    this.#felt = undefined
    this.#accepted = undefined
  }

  #sample = ({ pageX: x, pageY: y, timestamp: time }: RawTouch): HapticSample => ({
    id: this.#owner.finger.touchId,
    x,
    y,
    time,
    receivedAt: performance.now(),
  })

  // Reactions

  get isFelt() {
    return this.#felt !== undefined
  }

  accepted(token: number, touchId: number) {
    this.#accepted = { token, touchId }
  }

  rejected(token: number) {
    if (this.#accepted?.token === token) this.#accepted = undefined
  }

  /** Called when the stars of a reaction begin to fall. */
  celebrate = (token: number, duration: number) => {
    const { host, finger, hasEnded } = this.#owner
    const isOfTouch = this.#accepted?.touchId === finger.touchId || finger.isOnlySeen
    if (hasEnded || !host.isSceneAvailable || this.#accepted?.token !== token || !isOfTouch) return
    this.#scheduler.celebrate(token, duration)
    this.#test(() => this.#diagnose(350))
  }

  // Settings and scene

  setMode(mode: HapticMode | null) {
    if (mode === 'off') this.forgetTouch()
    this.#scheduler.setMode(mode ?? 'off')
  }

  setCapture = (isCapturing: boolean) => {
    if (isCapturing) this.forgetTouch()
    this.#scheduler.setCapture(isCapturing)
  }

  enter = () => this.#scheduler.enter()

  exit = () => {
    this.#testing.clear()
    this.#scheduler.exit()
    this.#place = undefined
  }

  // Diagnostics of test builds

  #test(run: () => void) {
    if (BuildFlags.IS_TEST_PACKAGE) run()
  }

  #diagnose(wait: number) {
    const { report } = this.#owner.host
    this.#testing.clear()
    this.#testing.after(wait, async () => {
      try {
        const found = await this.#motor.diagnostics()
        if (this.#owner.hasEnded) return
        if (!found) return report('haptic_native', { reason: 'native_unavailable' })
        const { gesture, achievement, prepare, engine, wanted, supports, gestureAgeMs } = found
        const words = [gesture, achievement, prepare].map(word => word || 'none')
        const flags = [engine, wanted, supports].map(Number)
        const names = ['g', 'a', 'p', 'e', 'w', 'hw']
        const reason = [...words, ...flags].map((value, at) => `${names[at]}:${value}`).join('|')
        report('haptic_native', { reason, duration_ms: gestureAgeMs })
      } catch {
        report('haptic_native', { reason: 'diagnostics_error' })
      }
    })
  }
}
