import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import type { ReadyNewFrame, SceneCheckedFrame, Storyboard } from '../frames'
import type { CompleteScene, SceneScope } from './SceneCache'

/**
 * How scenes come. "waiting": the server hasn't said yet. "push": by themselves, each with a receipt. "legacy": the
 * phone asks every minute.
 */
type SceneMode = 'waiting' | 'push' | 'legacy'

/** Whether the role that the server named is in the list of roles. */
type RoleCheck = 'open' | 'running' | 'done'

/** A scene that the phone has kept, and for whom. */
export interface Candidate {
  scene: CompleteScene
  scope: SceneScope
}

/** So long the server may take to confirm or push a scene; then the phone asks for one. */
const WAIT_FOR_PUSH = 3.5 * SECOND

/** How far phone and server have come in agreeing on a scene. Others hold it `Readonly`: what happens has a name. */
export class Handshake {
  mode: SceneMode = 'waiting'
  /** The server's word on who is active, on this connection. */
  ready?: ReadyNewFrame
  roleCheck: RoleCheck = 'open'
  /** A stored scene. Each "ready_new" offers its receipt; it shows once the server has confirmed it. */
  candidate?: Candidate
  /** The server's answer to that offer. */
  checked?: SceneCheckedFrame
  /** The server has confirmed or pushed a scene, or has left it to the phone to ask. */
  isConfirmed = false
  /** The last storyboard that was accepted. */
  latest?: Storyboard
  /** One that came before the roles were known. */
  parked?: Storyboard
  /** The server knows that the scene with this receipt is shown. */
  appliedReceipt?: string

  #moment = new Scope()
  #stopWaiting?: () => void

  /** Tells later whether scene and session are still those of now. */
  since(): () => boolean {
    const moment = this.#moment
    const token = UserCenter.authToken()
    return () => !moment.isEnded && UserCenter.authToken() === token
  }

  // What the server has said

  /** Who is active. */
  greeted(ready: ReadyNewFrame, mode: 'push' | 'legacy') {
    this.ready = ready
    this.mode = mode
    if (mode === 'legacy') this.stopWaiting()
  }

  /** It has looked at the scene that the phone offered. */
  answered(checked: SceneCheckedFrame) {
    this.checked = checked
  }

  /** A scene that came by itself: with it, mode and role are settled. */
  pushed() {
    this.stopWaiting()
    this.mode = 'push'
    this.roleCheck = 'done'
  }

  // What the phone makes of it

  checkRole(state: RoleCheck) {
    this.roleCheck = state
  }

  park(storyboard: Storyboard) {
    this.parked = storyboard
  }

  /** The roles are known now. */
  unpark(): Storyboard | undefined {
    const { parked } = this
    this.parked = undefined
    return parked
  }

  accept(storyboard: Storyboard) {
    this.stopWaiting()
    this.latest = storyboard
  }

  /** It can't be shown. */
  reject() {
    this.latest = undefined
  }

  /** No other scene has to be awaited. */
  confirm() {
    this.isConfirmed = true
  }

  /** Each "ready_new" offers this scene from now on, or none. */
  offer(candidate?: Candidate) {
    this.candidate = candidate
  }

  /** The server was told that the scene is shown; nothing once that isn't so any more. */
  applied(receipt?: string) {
    this.appliedReceipt = receipt
  }

  /** The server doesn't push what it should: from now on the phone asks. */
  askInstead() {
    this.stopWaiting()
    this.mode = 'legacy'
  }

  /** What it said of the active role isn't true any more. */
  forgetReady() {
    this.ready = this.parked = undefined
  }

  /** The connection is lost. */
  lost() {
    this.forgetScene()
    this.mode = 'waiting'
    this.ready = undefined
  }

  // How long the server may take

  get isWaiting() {
    return this.#stopWaiting !== undefined
  }

  /** Runs when the server has had its time. */
  waitForPush(run: () => void) {
    this.stopWaiting()
    this.#stopWaiting = this.#moment.after(WAIT_FOR_PUSH, () => {
      this.#stopWaiting = undefined
      run()
    })
  }

  /** A scene came, or the server's word that there is none. */
  stopWaiting() {
    this.#stopWaiting?.()
    this.#stopWaiting = undefined
  }

  /** Nothing is agreed on any more, and all work for the scene so far is left behind. */
  forgetScene() {
    this.stopWaiting()
    this.#moment.end()
    this.#moment = new Scope()
    this.roleCheck = 'open'
    this.isConfirmed = false
    this.checked = this.latest = this.parked = undefined
  }

  /** Nothing starts it again. */
  end() {
    this.#moment.end()
  }
}
