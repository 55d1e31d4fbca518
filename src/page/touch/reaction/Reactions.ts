import { BuildFlags } from '../../../config/BuildFlags'
import { createLog } from '../../../core/log'
import type { OutfitReactionEvent, PresentedEvent } from '../../../native/media/SideMaskVideoView'
import { MD5 } from '../../../services/values/HashUtil'
import type { OutfitAttempt } from '../gestures/OutfitAttemptTracker'
import type { OutfitInteraction } from '../gestures/OutfitInteraction'
import type { WindowPoint } from '../gestures/picture'
import type { OutfitSlot } from '../OutfitPack'
import { chooseReaction } from './chooseReaction'
import { type VariantEntry, VariantHistory } from './VariantHistory'

const log = createLog('Reactions')

/**
 * A reaction in progress. Its clip is queued, then accepted by the clip view, and shown once the reply's voice is
 * ready.
 */
interface PendingReaction {
  readonly token: number
  readonly slot: OutfitSlot
  /** Where the gesture ended. */
  readonly anchor: WindowPoint
  readonly attempt: OutfitAttempt | null
  readonly touchId: number
  readonly alternate: boolean
  /** The touch had haptics, so the reaction gets them, too. */
  readonly isFelt: boolean
  isAccepted: boolean
  isShown: boolean
  hasVoice: boolean
}

/** Increases with each reaction in the app; clip view, voice and stars refer to a reaction by its token. */
let lastToken = 0

/**
 * Turns a gesture into the role's reaction: a clip replaces the calm one, a sentence is sent in the user's name, and
 * the reply's voice is held until both can begin together.
 */
export class Reactions {
  readonly #owner: OutfitInteraction
  /** True once all clips of the pack are on the phone. */
  isReady = false
  pending: PendingReaction | null = null
  /** Local files by address. */
  readonly #files = new Map<string, string>()
  readonly #histories = new Map<string, VariantEntry>()
  /** The attempt whose reaction has ended, until the calm clip is shown again. */
  #untilCalm: OutfitAttempt | null = null

  constructor(owner: OutfitInteraction) {
    this.#owner = owner
  }

  async load() {
    const { host } = this.#owner
    const { pack, scope, report, cache } = host
    const addresses = pack.slots.flatMap(({ videoUrl, variants = [] }) => [
      videoUrl,
      ...variants.map(variant => variant.videoUrl),
    ])
    try {
      await Promise.all(
        [...new Set(addresses)].map(async address => {
          const file = await cache(address, `outfit-${MD5(address.split('?', 1)[0]!)}`)
          if (!file) throw new Error('a reaction could not be loaded')
          this.#files.set(address, file)
        }),
      )
      await Promise.all(
        pack.slots
          .filter(({ variants }) => variants?.length)
          .map(async ({ id }) => this.#histories.set(id, await VariantHistory.load(scope, id))),
      )
      this.isReady = !this.#owner.hasEnded
    } catch (error) {
      // Leaving a role aborts its downloads; that isn't worth a warning.
      if (!this.#owner.hasEnded) log.warn('the outfit can’t react', { error })
    }
    if (this.#owner.hasEnded) return
    report('media_availability', {
      reason: this.isReady ? 'ready' : 'loading_failed',
      slot_count: pack.slots.length,
    })
  }

  /** Starts the reaction to a complete gesture. */
  begin(slot: OutfitSlot, anchor: WindowPoint, touchId: number) {
    const { host, finger, gesture, attempts, haptics, warp, contacts, isEnabled, isUnlocked } = this.#owner
    const { frame } = host
    if (!isUnlocked(slot) || !isEnabled || !frame) return
    const { videoUrl, alternate } = chooseReaction(slot, this.#histories.get(slot.id)?.misses)
    const file = this.#files.get(videoUrl)
    if (!file) return attempts.stop('queue_rejected', 'media_missing')
    lastToken += 1
    const token = lastToken
    const attempt = attempts.detach()
    if (attempt)
      Object.assign(attempt.fields, {
        hit_mode: attempt.hitModes?.get(slot.id) ?? attempt.fields.hit_mode,
        slot_id: slot.id,
        gesture_kind: slot.gesture.kind,
        reaction_token: token,
        alternate,
        cycle: frame.cycle,
        ...(slot.gesture.kind === 'poke' && { tap_count: slot.gesture.count }),
      })
    attempts.emit('gesture_recognized', attempt)
    this.pending = {
      ...{ token, slot, anchor, attempt, touchId, alternate, isFelt: haptics.isFelt },
      ...{ isAccepted: false, isShown: false, hasVoice: false },
    }
    finger.isFollowing = finger.point !== null
    contacts.reset()
    gesture.reset()
    warp.clear()
    if (host.player?.queueOutfitReaction(frame.currentUrl, frame.cycle, file, token)) return
    attempts.emit('queue_rejected', attempt, { reason: 'player_unavailable' })
    this.pending = null
  }

  // Events of the clip view

  onReaction = ({ phase, token }: OutfitReactionEvent) => {
    const reaction = this.pending
    if (reaction?.token !== token) return
    if (phase === 'accepted') return this.#accepted(reaction)
    const { host, attempts, haptics, cancel } = this.#owner
    attempts.emit(`playback_${phase}`, reaction.attempt)
    const isHeard =
      phase === 'finished'
        ? !reaction.isShown
        : reaction.isAccepted && host.isSceneAvailable && !host.isCapturing
    this.pending = null
    host.cancelVoice(token, isHeard)
    if (phase !== 'finished') haptics.rejected(token)
    else if (reaction.isShown) this.#untilCalm = reaction.attempt
    if (phase === 'cancelled') cancel()
  }

  onPresented = ({ token, currentUrl, cycle }: PresentedEvent) => {
    const { host, finger, attempts, haptics } = this.#owner
    const reaction = this.pending
    if (!host.isSceneAvailable) return
    if (!token) {
      const isCalm = host.frame?.cycle === cycle && host.frame.currentUrl === currentUrl
      if (!this.#untilCalm || !isCalm) return
      attempts.emit('calm_restored', this.#untilCalm, { cycle })
      this.#untilCalm = null
      return
    }
    if (reaction?.token !== token || !reaction.isAccepted || reaction.isShown) return
    reaction.isShown = true
    if (finger.point) finger.leaveRegion()
    else host.feedback({ kind: 'clear-base' })
    haptics.forgetPicture()
    if (reaction.attempt) reaction.attempt.fields.cycle = cycle
    attempts.emit('reaction_presented', reaction.attempt)
    if (host.releaseVoice(token)) attempts.emit('voice_released', reaction.attempt)
    const history = this.#histories.get(reaction.slot.id)
    const steps = reaction.slot.variantPolicy?.chanceSteps.length
    if (history && steps) VariantHistory.shown(history, reaction.alternate, steps)
  }

  /** Sends the sentence: the clip view waits for the reply's voice before it shows the clip. */
  #accepted(reaction: PendingReaction) {
    const { host, finger, attempts, haptics, hasEnded, suspend } = this.#owner
    if (reaction.isAccepted) return
    if (hasEnded || !host.isSceneAvailable) return suspend()
    reaction.isAccepted = true
    const { token, slot, touchId, attempt, alternate, isFelt } = reaction
    attempts.emit('native_accepted', attempt)
    const point = (finger.touchId === touchId && finger.point) || reaction.anchor
    const hotspot = finger.touchId === touchId && finger.isInside(point)
    if (isFelt) haptics.accepted(token, touchId)
    host.feedback({ ...point, kind: alternate ? 'bonus' : 'accepted', token, hotspot })
    void this.#say(reaction, slot.userUtterance)
  }

  async #say(reaction: PendingReaction, text: string) {
    const { host, attempts } = this.#owner
    const { token, attempt } = reaction
    const voice = {
      token,
      onReady: this.#voiceReady,
      onUnavailable: this.#voiceUnavailable,
      onTrace: (of: number, stage: string) => {
        if (BuildFlags.IS_TEST_PACKAGE && this.pending?.token === of) attempts.emit(stage, attempt)
      },
    }
    try {
      const isSent = await host.send(text, voice)
      attempts.emit('message_dispatch', attempt, { reason: isSent ? 'handed_to_ws' : 'not_sent' })
      if (!isSent) this.#voiceUnavailable(token, 'message_not_sent')
    } catch (error) {
      log.warn('the touch could not be told', { error })
      attempts.emit('message_dispatch', attempt, { reason: 'send_error' })
      this.#voiceUnavailable(token, 'send_error')
    }
  }

  // Events of the voice

  #voiceReady = (token: number) => {
    const { host, attempts, hasEnded } = this.#owner
    const reaction = this.pending
    if (reaction?.token !== token) return host.cancelVoice(token, false)
    if (hasEnded || !host.isSceneAvailable || !reaction.isAccepted)
      return this.#voiceUnavailable(token, 'scene_unavailable')
    if (reaction.hasVoice) return
    reaction.hasVoice = true
    attempts.emit('voice_ready', reaction.attempt)
    if (host.player?.allowOutfitReaction(token)) return
    host.cancelVoice(token, true)
    this.#voiceUnavailable(token, 'player_unavailable')
  }

  /** Cancels a reaction whose reply has no voice. */
  #voiceUnavailable = (token: number, reason: string) => {
    const { host, attempts } = this.#owner
    const reaction = this.pending
    if (reaction?.token !== token || reaction.isShown) return
    this.pending = null
    host.cancelVoice(token, false)
    attempts.emit('playback_cancelled', reaction.attempt, { reason })
    host.player?.cancelOutfitReaction(token)
  }

  /**
   * Ends a reaction because the role can't be touched any more. If the user has only left the scene, the reply is still
   * heard.
   */
  suspend(reason: string) {
    const { host, attempts } = this.#owner
    const reaction = this.pending
    attempts.emit('calm_restore_cancelled', this.#untilCalm, { reason })
    this.#untilCalm = null
    if (!reaction) return
    this.pending = null
    host.cancelVoice(reaction.token, reason === 'scene_exit' && !host.isCapturing)
    attempts.emit('playback_cancelled', reaction.attempt, { reason })
    host.player?.cancelOutfitReaction(reaction.token)
  }
}
