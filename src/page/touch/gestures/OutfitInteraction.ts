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
 * Touching one outfit of a role: from the finger on the screen to the role that reacts. Its parts do the work; here is
 * what concerns them all: when a touch counts, and how everything is given up.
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
  /** The role can be touched; what was begun meanwhile has to be given up at the end. */
  #isOpen = false

  constructor(host: InteractionHost) {
    this.host = host
    this.attempts = new OutfitAttemptTracker(host.report)
    this.hotspots = prepareHotspots(host.pack.slots)
    makeObservable<this, 'surroundings'>(this, { surroundings: computedStruct })
  }

  /** Loads the reactions and follows the screen; returns what ends it. */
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

  /** A gesture would make the role react. */
  get isEnabled() {
    return this.reactions.isReady && !this.reactions.pending && this.isCalmInputAvailable
  }

  get isReactionPlaying() {
    const { isTouchable, isSceneAvailable } = this.host
    return !this.hasEnded && isTouchable && isSceneAvailable && this.reactions.pending?.isShown === true
  }

  /** Between two calm clips of a role that can be touched. */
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

  /** The slots that a touch there means, locked ones too. */
  slotsAt = (point: WindowPoint, place: Placement) =>
    hitSlots(this.host.pack.slots, place.at(point), place.aspect, place.shortSide, this.hotspots)

  // The finger

  down = (touch: RawTouch): boolean => this.contacts.down(touch)
  move = (touch: RawTouch) => this.contacts.move(touch)
  up = (touch: RawTouch) => this.contacts.up(touch)
  allPointersUp = () => this.haptics.allPointersUp()

  /** Gives up the touch and what it had begun. What is seen of a reaction may stay. */
  cancel = (reason = 'interrupted', keepsReaction = false) => {
    this.haptics.cancel(keepsReaction)
    this.attempts.stop('gesture_incomplete', reason)
    this.finger.forget(keepsReaction)
    this.contacts.reset()
    this.warp.release()
  }

  /** The screen has lost the touch: another finger came, or the system took it. */
  cancelTouch = () => {
    this.haptics.forgetTouch()
    this.cancel('pointer_cancelled', true)
  }

  /** The role can't be touched any more: nothing stays behind. */
  suspend = (reason = 'scene_exit') => {
    this.haptics.exit()
    this.reactions.suspend(reason)
    this.cancel(reason)
    this.warp.clear()
  }

  // The screen around it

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
    // Who speaks into the phone leaves a reaction as it is.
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
