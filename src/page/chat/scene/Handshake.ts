import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import type { ReadyNewFrame, SceneCheckedFrame, Storyboard } from '../frames'
import type { CompleteScene, SceneScope } from './SceneCache'

/**
 * waiting: the server hasn't told yet. push: the server sends scenes on its own, each with a receipt. legacy: the phone
 * polls every minute.
 */
type SceneMode = 'waiting' | 'push' | 'legacy'

/** The check whether the active role is in the user's list of roles. Storyboards wait while it is running. */
type RoleCheck = 'open' | 'running' | 'done'

/** A stored scene, and the market, server and user it belongs to. */
export interface Candidate {
  scene: CompleteScene
  scope: SceneScope
}

/** Longest wait for the server to confirm or push a scene; then the phone requests one. */
const WAIT_FOR_PUSH = 3.5 * SECOND

/**
 * The state of the agreement between phone and server on the current scene. Other classes hold it as `Readonly` and
 * change it only through its methods.
 */
export class Handshake {
  mode: SceneMode = 'waiting'
  /** The last "ready_new" on this connection: it names the active role. */
  ready?: ReadyNewFrame
  roleCheck: RoleCheck = 'open'
  /** The stored scene whose receipt each "ready_new" offers. It is shown once the server has confirmed it. */
  candidate?: Candidate
  /** The server's answer to the offered `candidate`. */
  checked?: SceneCheckedFrame
  /** The scene is settled: the server has confirmed or pushed one, or the phone polls for it. */
  isConfirmed = false
  /** The last accepted storyboard. */
  latest?: Storyboard
  /** A storyboard that arrived before the roles were known. */
  parked?: Storyboard
  /** Receipt of the scene that was last reported to the server as shown. */
  appliedReceipt?: string

  #moment = new Scope()
  #stopWaiting?: () => void

  /** Returns a function that tells whether scene and user are still the same as now. */
  since(): () => boolean {
    const moment = this.#moment
    const isSameUser = UserCenter.sameUserCheck()
    return () => !moment.isEnded && isSameUser()
  }

  // Frames from the server

  /** Stores "ready_new", which names the active role. */
  greeted(ready: ReadyNewFrame, mode: 'push' | 'legacy') {
    this.ready = ready
    this.mode = mode
    if (mode === 'legacy') this.stopWaiting()
  }

  /** Stores "scene_checked", the answer to the offered scene. */
  answered(checked: SceneCheckedFrame) {
    this.checked = checked
  }

  /** A pushed scene settles the mode, and the check of the role. */
  pushed() {
    this.stopWaiting()
    this.mode = 'push'
    this.roleCheck = 'done'
  }

  // The phone's decisions

  checkRole(state: RoleCheck) {
    this.roleCheck = state
  }

  park(storyboard: Storyboard) {
    this.parked = storyboard
  }

  /** Returns the parked storyboard once the roles are known. */
  unpark(): Storyboard | undefined {
    const { parked } = this
    this.parked = undefined
    return parked
  }

  accept(storyboard: Storyboard) {
    this.stopWaiting()
    this.latest = storyboard
  }

  /** The accepted storyboard can't be shown. */
  reject() {
    this.latest = undefined
  }

  /** No other scene is awaited. */
  confirm() {
    this.isConfirmed = true
  }

  /** Sets the scene that each "ready_new" offers from now on. */
  offer(candidate?: Candidate) {
    this.candidate = candidate
  }

  /** Remembers the scene that was reported as shown; undefined when it is dropped. */
  applied(receipt?: string) {
    this.appliedReceipt = receipt
  }

  /** To the server the phone no longer has the scene on screen, so that it is sent again. */
  disown() {
    this.candidate = this.latest = this.appliedReceipt = undefined
  }

  /** The expected push didn't arrive: the phone polls from now on. */
  askInstead() {
    this.stopWaiting()
    this.mode = 'legacy'
  }

  /** The last "ready_new" is outdated. */
  forgetReady() {
    this.ready = this.parked = undefined
  }

  /** The connection is lost. */
  lost() {
    this.forgetScene()
    this.mode = 'waiting'
    this.ready = undefined
  }

  // Waiting for the server

  get isWaiting() {
    return this.#stopWaiting !== undefined
  }

  /** Calls `run` if no scene arrives in time. */
  waitForPush(run: () => void) {
    this.stopWaiting()
    this.#stopWaiting = this.#moment.after(WAIT_FOR_PUSH, () => {
      this.#stopWaiting = undefined
      run()
    })
  }

  /** A scene has arrived, or none is expected. */
  stopWaiting() {
    this.#stopWaiting?.()
    this.#stopWaiting = undefined
  }

  /** Discards the agreement, and cancels all work for the scene so far. */
  forgetScene() {
    this.stopWaiting()
    this.#moment.end()
    this.#moment = new Scope()
    this.roleCheck = 'open'
    this.isConfirmed = false
    this.checked = this.latest = this.parked = undefined
  }

  end() {
    this.#moment.end()
  }
}
