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

/** What the cameras need of the home screen. Everything that can change is observable. */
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
  /** False while another screen covers the home screen. */
  readonly isVisible: boolean
  /** Height that the open composer takes in portrait with its keyboard or panel; 0 without either. */
  readonly composerHeight: number
  /** How far the role may be moved: 1 while it has the whole screen, 0 over the open composer. */
  readonly composerRoom: { readonly shift: { readonly freedom: Animated.Value } }
  /** Gets the touches of a single finger on the role. */
  readonly interaction: Touchable
  /** Called after a tap on the scene. */
  sceneTapped(): void
}

/** Points; a touch that moves less is a tap. */
const SLACK = 10

/**
 * The cameras of the scene. Fingers move the role, or the cut-scene over it; the phone's tilt adds depth. Everything
 * runs through animated values, so that moving renders nothing.
 */
export class SceneCameras implements Movable {
  readonly #host: SceneCamerasHost
  readonly tilt = new Tilt(this)
  readonly role: RoleCamera
  readonly cg = new DriftingCamera()
  readonly cgFade: CgFade
  readonly #framings: Framings
  /** Handlers for the view that takes the touches on the scene. */
  readonly touches: GestureResponderHandlers
  #target: Movable
  /** The system's setting for reduced motion. */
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
          // Saves the framing of the old orientation before it is fitted to the new one.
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
        // While the scene of the next role is looked up, the previous role is still visible.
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
    // A single finger touches the role; two move the camera.
    else if (movement.isPinch) this.role.followPair(movement)
  }

  letGo(speed: Speed) {
    if (this.#host.chat.gameplay.interactionActive && this.#target === this.role) return this.role.settle()
    this.#target.letGo(speed)
    this.#framings.save()
  }

  /** Called when the touch interaction begins and ends. */
  interactionStarted = () => this.#framings.interactionStarted()
  interactionEnded = (staysAsIs: boolean) => this.#framings.interactionEnded(staysAsIs)

  /** Handles a tap on the scene. While the composer is open, a tap that closes the keyboard does nothing else. */
  tapped() {
    this.cg.letGo(STILL)
    const { keyboardVisible, showInputBar } = this.#host.chat.composer
    const { interactionActive } = this.#host.chat.gameplay
    if (interactionActive) return
    if (keyboardVisible) Keyboard.dismiss()
    if (!keyboardVisible || !showInputBar) this.#host.sceneTapped()
  }
}
