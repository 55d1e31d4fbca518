import { computedStruct, makeObservable, reaction } from 'mobx'
import { Scope } from '../../../core/Scope'
import { hitSlots, prepareHotspots } from '../hitRegions'
import { type OutfitSlot, unlockedByLiking } from '../OutfitPack'
import { Reactions } from '../reaction/Reactions'
import { Contacts } from './Contacts'
import { Finger } from './Finger'
import type { InteractionHost, RawTouch } from './InteractionHost'
import { OutfitAttemptTracker } from './OutfitAttemptTracker'
import { OutfitGesture } from './OutfitGesture'
import type { Placement, WindowPoint } from './picture'
import { TouchHaptics } from './TouchHaptics'
import { Warp } from './Warp'

/**
 * Touch interaction with one outfit of a role, from the finger on the screen to the role's reaction. Decides when
 * touches count, and resets all parts together; the parts do the rest.
 */
export class OutfitInteraction {
  readonly host: InteractionHost
  readonly finger = new Finger(this)
  readonly gesture = new OutfitGesture()
  readonly attempts: OutfitAttemptTracker
  readonly haptics = new TouchHaptics(this)
  readonly warp = new Warp(this)
  readonly contacts = new Contacts(this)
  readonly reactions = new Reactions(this)
  readonly hotspots: ReturnType<typeof prepareHotspots>
  readonly #life = new Scope()
  /** True while the role can be touched: what began in that time has to be cancelled when it ends. */
  #isOpen = false

  constructor(host: InteractionHost) {
    this.host = host
    this.attempts = new OutfitAttemptTracker(host.report)
    this.hotspots = prepareHotspots(host.pack.slots)
    makeObservable<this, 'surroundings'>(this, { surroundings: computedStruct })
  }

  /** Loads the reactions and observes the screen. Returns the function that ends both. */
  start() {
    this.#life.own(() => this.suspend('scope_removed'))
    this.#life.own(
      reaction(
        () => this.host.hapticMode,
        mode => this.haptics.setMode(mode),
        { fireImmediately: true },
      ),
    )
    this.#life.own(
      reaction(
        () => this.surroundings,
        (now, before) => this.#follow(now, before),
        { fireImmediately: true },
      ),
    )
    void this.reactions.load()
    return this.#life.end
  }

  get hasEnded() {
    return this.#life.isEnded
  }

  // When a touch counts

  get isCalmInputAvailable() {
    const { isTouchable, isSceneAvailable, messageBlock, frame } = this.host
    return !this.hasEnded && isTouchable && isSceneAvailable && !messageBlock && frame !== null
  }

  /** Whether a complete gesture would start a reaction. */
  get isEnabled() {
    return this.reactions.isReady && !this.reactions.pending && this.isCalmInputAvailable
  }

  get isReactionPlaying() {
    const { isTouchable, isSceneAvailable } = this.host
    return !this.hasEnded && isTouchable && isSceneAvailable && this.reactions.pending?.isShown === true
  }

  /** True in the moment between two calm clips of a role that can be touched. */
  get isInGap() {
    const { isTouchable, isSceneAvailable, frame, canCarryGesture } = this.host
    return !this.hasEnded && isTouchable && isSceneAvailable && !frame && canCarryGesture
  }

  get inputBlock(): string {
    const { isTouchable, isSceneAvailable, messageBlock, frame, canCarryGesture } = this.host
    if (!isTouchable || !isSceneAvailable) return 'scene_hidden'
    if (messageBlock) return messageBlock
    return !frame && canCarryGesture ? 'calm_frame_gap' : 'no_calm_frame'
  }

  isUnlocked = (slot: OutfitSlot) => unlockedByLiking(slot, this.host.affinityLevel)

  /** Returns the slots under a point, locked ones included. */
  slotsAt = (point: WindowPoint, place: Placement) =>
    hitSlots(this.host.pack.slots, place.toPicture(point), place.aspect, place.shortSide, this.hotspots)

  // Touch events

  down = (touch: RawTouch): boolean => this.contacts.down(touch)
  move = (touch: RawTouch) => this.contacts.move(touch)
  up = (touch: RawTouch) => this.contacts.up(touch)
  allPointersUp = () => this.haptics.allPointersUp()

  /** Cancels the touch and its gesture. `keepsReaction` leaves the visible effects of a reaction. */
  cancel = (reason = 'interrupted', keepsReaction = false) => {
    this.haptics.cancel(keepsReaction)
    this.attempts.stop('gesture_incomplete', reason)
    this.finger.forget(keepsReaction)
    this.contacts.reset()
    this.warp.release()
  }

  /** Called when the touch is lost: another finger came down, or the system took it. */
  cancelTouch = () => {
    this.haptics.forgetTouch()
    this.cancel('pointer_cancelled', true)
  }

  /** Ends touch and reaction, because the role can't be touched any more. */
  suspend = (reason = 'scene_exit') => {
    this.haptics.exit()
    this.reactions.suspend(reason)
    this.cancel(reason)
    this.warp.clear()
  }

  // State of the screen

  private get surroundings() {
    const { isTouchable, isSceneAvailable, isCapturing, affinityLevel, frame, canCarryGesture } = this.host
    return {
      isTouchable,
      isSceneAvailable,
      isCapturing,
      affinityLevel,
      cycle: frame?.cycle,
      continuity: frame?.continuity,
      canCarryGesture,
    }
  }

  #follow(now: OutfitInteraction['surroundings'], before?: OutfitInteraction['surroundings']) {
    this.haptics.setCapture(now.isCapturing)
    // Speaking into the phone doesn't interrupt a reaction.
    if (!now.isTouchable && now.isCapturing && now.isSceneAvailable) return
    if (!now.isTouchable) {
      if (this.#isOpen) this.suspend('scene_hidden')
      this.#isOpen = false
      return
    }
    if (!this.#isOpen) this.haptics.enter()
    this.#isOpen = true
    const { gesture, reactions, contacts } = this
    const isAtWork = !reactions.pending && (gesture.grip || gesture.taps)
    if (before && now.affinityLevel !== before.affinityLevel && isAtWork) return this.cancelTouch()
    contacts.pictureChanged(now.cycle !== before?.cycle)
  }
}
