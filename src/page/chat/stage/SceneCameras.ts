import { action, computedStruct, makeObservable, observable, reaction } from 'mobx'
import { AccessibilityInfo, type GestureResponderHandlers, Keyboard } from 'react-native'
import type { TapEvent } from '../../../components/basic/TapTarget'
import { DriftingCamera } from '../../../components/camera/DriftingCamera'
import {
  type Movable,
  type Movement,
  movedByFingers,
  type Speed,
  STILL,
} from '../../../components/camera/Fingers'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import type { HomeScreen } from '../screen/HomeScreen'
import { CgFade } from './CgFade'
import { cgStage } from './cgStage'
import { Framings } from './Framings'
import { RoleCamera } from './RoleCamera'
import { Tilt } from './Tilt'

/** Points; a touch that moves less is a tap. */
const SLACK = 10

/**
 * The cameras of the scene. Fingers move the role, or the cut-scene over it; the phone's tilt adds depth. Everything
 * runs through animated values, so that moving renders nothing.
 */
export class SceneCameras implements Movable {
  readonly #screen: HomeScreen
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

  constructor(screen: HomeScreen) {
    this.#screen = screen
    this.role = new RoleCamera(screen.measures, this.tilt, screen.composerRoom.shift.freedom)
    this.cgFade = new CgFade(screen.chat.display, screen.measures)
    this.#framings = new Framings({ role: this.role, cg: this.cg, videoScale: screen.chat.clips.videoScale })
    this.#target = this.role
    this.touches = movedByFingers(this, SLACK, screen.interaction)
    makeObservable(this, { isStill: observable, cgStage: computedStruct })
  }

  get room() {
    return this.#screen.measures
  }

  get cgStage() {
    return cgStage(this.#screen.measures, this.#screen.composerRoom.composerHeight)
  }

  get canTilt() {
    const { chat, measures, isVisible } = this.#screen
    const { clips, display } = chat
    const isWanted = HomeStyleStore.enableGyroscope && !this.isStill
    return isWanted && isVisible && !clips.isCgPaused && !display.isCgOverlayShown && !measures.isLandscape
  }

  get #canDrift() {
    const { clips, display } = this.#screen.chat
    const { showInputBar } = this.#screen.chat.composer
    return (
      this.cgStage.stand === 'drift' &&
      display.isCgOverlayShown &&
      !clips.isCgPaused &&
      !showInputBar &&
      !this.isStill
    )
  }

  start() {
    const life = new Scope()
    const { own } = life
    const { chat, model, measures } = this.#screen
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
        () => (chat.scene.stored.isSeeking ? undefined : String(model.currentRoleId)),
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
    const { model, measures } = this.#screen
    this.#framings.turnTo(model.currentRoleId, measures.isLandscape ? 'landscape' : 'portrait')
  }

  #followStillness() {
    const follow = action((isStill: boolean) => {
      this.isStill = isStill
    })
    background(AccessibilityInfo.isReduceMotionEnabled().then(follow), 'ask for reduced motion')
    return AccessibilityInfo.addEventListener('reduceMotionChanged', follow)
  }

  // Fingers

  hold() {
    const isCgSeen = this.cgFade.isInteractable && !this.#screen.chat.gameplay.interactionActive
    this.#target = isCgSeen ? this.cg : this.role
    this.#target.hold()
  }

  /** New users are asked to touch the screen: a touch that moves counts, too. */
  get #isTouchAwaited() {
    return this.#screen.menu.guide === 'shown'
  }

  follow(movement: Movement) {
    if (this.#isTouchAwaited) return
    if (!this.#screen.chat.gameplay.interactionActive) this.#target.follow(movement)
    // A single finger touches the role; two move the camera.
    else if (movement.isPinch) this.role.followPair(movement)
  }

  letGo(speed: Speed) {
    if (this.#isTouchAwaited) return this.tapped()
    if (this.#screen.chat.gameplay.interactionActive && this.#target === this.role)
      return this.role.renderClip()
    this.#target.letGo(speed)
    this.#framings.save()
  }

  /** Called when the touch interaction begins and ends. */
  interactionStarted = () => this.#framings.interactionStarted()
  interactionEnded = (staysAsIs: boolean) => this.#framings.interactionEnded(staysAsIs)

  /** Handles a tap on the scene. While the composer is open, a tap that closes the keyboard does nothing else. */
  tapped(tap?: TapEvent) {
    this.cg.letGo(STILL)
    const { keyboardVisible, showInputBar } = this.#screen.chat.composer
    const { interactionActive } = this.#screen.chat.gameplay
    if (interactionActive) return
    if (keyboardVisible) Keyboard.dismiss()
    if (!keyboardVisible || !showInputBar) this.#screen.menu.sceneTapped(tap)
  }
}
