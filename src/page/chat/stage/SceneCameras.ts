import { action, computedStruct, makeObservable, observable, reaction } from 'mobx'
import { AccessibilityInfo, type Animated, type GestureResponderHandlers, Keyboard } from 'react-native'
import { DriftingCamera } from '../../../components/camera/DriftingCamera'
import {
  type Movable,
  type Movement,
  movedByFingers,
  type Speed,
  STILL,
  type Touchable,
} from '../../../components/camera/Fingers'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { Display } from '../clips/Display'
import type { Composer } from '../composer/Composer'
import type { Gameplay } from '../interaction/Gameplay'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import { CgFade } from './CgFade'
import { cgStage } from './cgStage'
import { Framings } from './Framings'
import { RoleCamera } from './RoleCamera'
import { Tilt } from './Tilt'

/** What the cameras may ask of the home screen. What can change is observable. */
export interface SceneCamerasHost {
  readonly model: ChatScreenModel
  readonly chat: {
    readonly clips: Pick<Clips, 'isCgPaused' | 'videoScale'> & {
      readonly display: Pick<Display, 'isCgOverlayShown' | 'keyboardDisplay'>
    }
    readonly composer: Pick<Composer, 'showInputBar' | 'keyboardVisible'>
    readonly gameplay: Pick<Gameplay, 'interactionActive'>
  }
  readonly measures: ScreenMeasures
  /** No other screen covers the home. */
  readonly isVisible: boolean
  /** How much of an upright screen the open composer takes with its keyboard or panel; 0 while it has neither. */
  readonly composerHeight: number
  /** How much the role may be moved: 1 while it has the whole screen, 0 over the open composer. */
  readonly composerRoom: { readonly shift: { readonly freedom: Animated.Value } }
  /** One finger may touch the role itself. */
  readonly interaction: Touchable
  /** A short touch on the scene. */
  sceneTapped(): void
}

/** A press that moves less is a tap. */
const SLACK = 10

/**
 * How the scene is looked at. A finger moves the role, or the cut-scene that lies over it; the phone's tilt gives
 * depth. All of it runs through animated values: the page isn't drawn anew while a camera moves.
 */
export class SceneCameras implements Movable {
  readonly #host: SceneCamerasHost
  readonly tilt = new Tilt(this)
  readonly role: RoleCamera
  readonly cg = new DriftingCamera()
  readonly cgFade: CgFade
  readonly #framings: Framings
  /** For the view that takes the touches on the scene. */
  readonly touches: GestureResponderHandlers
  #target: Movable
  /** The person asked the system for less motion. */
  isStill = false

  constructor(host: SceneCamerasHost) {
    this.#host = host
    this.role = new RoleCamera(host.measures, this.tilt, host.composerRoom.shift.freedom)
    this.cgFade = new CgFade(host.chat.clips.display, host.measures)
    this.#framings = new Framings({ role: this.role, cg: this.cg, videoScale: host.chat.clips.videoScale })
    this.#target = this.role
    this.touches = movedByFingers(this, SLACK, host.interaction)
    makeObservable(this, { isStill: observable, cgStage: computedStruct })
  }

  get room() {
    return this.#host.measures
  }

  get cgStage() {
    return cgStage(this.#host.measures, this.#host.composerHeight)
  }

  get canTilt() {
    const { chat, measures, isVisible } = this.#host
    const { isCgPaused, display } = chat.clips
    const isWanted = HomeStyleStore.enableGyroscope && !this.isStill
    return isWanted && isVisible && !isCgPaused && !display.isCgOverlayShown && !measures.isLandscape
  }

  get #canDrift() {
    const { isCgPaused, display } = this.#host.chat.clips
    const { showInputBar } = this.#host.chat.composer
    return (
      this.cgStage.stand === 'drift' &&
      display.isCgOverlayShown &&
      !isCgPaused &&
      !showInputBar &&
      !this.isStill
    )
  }

  start() {
    const life = new Scope()
    const { own } = life
    const { model, measures } = this.#host
    own(this.#followStillness())
    const now = { fireImmediately: true }
    own(
      reaction(
        () => ({
          sizes: [measures.width, measures.height, measures.longSide].join(),
          isLandscape: measures.isLandscape,
        }),
        ({ isLandscape }, before) => {
          // What the user sees is kept before it is fitted to the other way up.
          if (isLandscape !== before?.isLandscape) this.#frame()
          this.role.fit()
        },
        now,
      ),
    )
    own(
      reaction(
        () => this.cgStage,
        stage => this.cg.fit(stage),
        now,
      ),
    )
    own(this.#framings.end)
    own(
      reaction(
        // While the target of a switch is looked up, the role before is still seen.
        () => (model.sceneOrigin === 'sought' ? undefined : String(model.currentRoleId)),
        role => {
          if (!role) return
          this.#frame()
          if (model.sceneOrigin !== 'bridge') this.cgFade.restart()
        },
      ),
    )
    own(this.cgFade.start())
    let stop = () => {}
    own(() => stop())
    own(
      reaction(
        () => this.#canDrift,
        canDrift => {
          stop()
          stop = canDrift ? this.cg.start() : () => {}
        },
        now,
      ),
    )
    own(this.tilt.start())
    return life.end
  }

  #frame = () => {
    const { model, measures } = this.#host
    this.#framings.turnTo(model.currentRoleId, measures.isLandscape ? 'landscape' : 'portrait')
  }

  #followStillness() {
    const follow = action((isStill: boolean) => {
      this.isStill = isStill
    })
    background(AccessibilityInfo.isReduceMotionEnabled().then(follow), 'ask for less motion')
    return AccessibilityInfo.addEventListener('reduceMotionChanged', follow)
  }

  // Fingers

  hold() {
    const isCgSeen = this.cgFade.isInteractable && !this.#host.chat.gameplay.interactionActive
    this.#target = isCgSeen ? this.cg : this.role
    this.#target.hold()
  }

  follow(movement: Movement) {
    if (!this.#host.chat.gameplay.interactionActive) this.#target.follow(movement)
    // One finger touches the role: it takes two to move her.
    else if (movement.isPinch) this.role.followPair(movement)
  }

  letGo(speed: Speed) {
    if (this.#host.chat.gameplay.interactionActive && this.#target === this.role) return
    this.#target.letGo(speed)
    this.#framings.save()
  }

  /** The user begins to touch the role, and ends it. */
  touching = () => this.#framings.touching()
  touched = (staysAsIs: boolean) => this.#framings.touched(staysAsIs)

  /** The first tap beside an open composer only puts the keyboard away. */
  tapped() {
    this.cg.letGo(STILL)
    const { keyboardVisible, showInputBar } = this.#host.chat.composer
    const { interactionActive } = this.#host.chat.gameplay
    if (interactionActive) return
    if (keyboardVisible) Keyboard.dismiss()
    if (!keyboardVisible || !showInputBar) this.#host.sceneTapped()
  }
}
