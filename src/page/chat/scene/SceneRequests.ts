import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { MINUTE } from '../../../core/time'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { Scene } from './Scene'

const log = createLog('SceneRequests')

/** Requests scenes when the server doesn't push them. */
export class SceneRequests {
  readonly #chat
  readonly #scene: Scene
  readonly #model: HomeState
  #hasEnded = false
  /** Milliseconds since the epoch, by role. */
  readonly #renewedAt = new Map<Id, number>()

  constructor(chat: Pick<ChatVM, 'model' | 'roles' | 'socket'>, scene: Scene) {
    this.#chat = chat
    this.#scene = scene
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Requests a scene if the server doesn't confirm or push one within a few seconds. */
  waitForScenePush() {
    const { handshake } = this.#scene
    handshake.waitForPush(() => {
      const hasScene = handshake.isConfirmed || handshake.latest
      if (this.#chat.socket.isConnected && !hasScene) this.fallbackScene()
    })
  }

  /** The server didn't push a usable scene: switches to polling, until a scene is pushed after all. */
  fallbackScene() {
    const { handshake, ready } = this.#scene
    if (this.#hasEnded || handshake.mode === 'legacy') return
    log.warn('no scene came: asking for one')
    handshake.askInstead()
    if (handshake.ready && ready.isStillTrue(handshake.ready))
      return background(ready.onReadyNew(handshake.ready), 'ask for the scene')
    handshake.forgetReady()
    this.#chat.socket.sendReadyNew()
  }

  /** Covers the screen until the role's first scene is ready, and requests it. */
  startRoleInitialization() {
    const { currentRoleId } = this.#model
    if (!currentRoleId) return
    // A check that is still running concerns the previous role.
    this.#scene.handshake.checkRole('open')
    this.#scene.first.begin(currentRoleId)
    this.startStoryboardPolling()
  }

  /** Resumes a first scene that is awaited. False if the server has to be asked again which role is active. */
  resumeInitialization(): boolean {
    const { first, handshake } = this.#scene
    const { state } = first
    // Storyboards aren't accepted before the list of roles has arrived.
    if (state === 'none' || handshake.roleCheck === 'running')
      return this.#chat.roles.isLoadingReadyRoleList()
    if (handshake.mode === 'push') return true
    if (state === 'preparing') first.begin(this.#model.currentRoleId)
    this.startStoryboardPolling()
    return true
  }

  /** Requests the scene now and every minute, unless the server pushes scenes. */
  startStoryboardPolling() {
    if (this.#scene.handshake.mode !== 'push') this.#chat.socket.startStoryboardPolling()
  }

  /** The scene that was shown is unusable: requests another. */
  askAgain() {
    if (this.#scene.handshake.mode === 'legacy') this.startStoryboardPolling()
    else this.fallbackScene()
  }

  /**
   * Expired addresses keep clips away: has the server send the scene anew. Polled scenes come anew anyway, and a stored
   * one has to be confirmed first.
   */
  renewAddresses() {
    const { currentRoleId } = this.#model
    const { handshake } = this.#scene
    const renewedAt = this.#renewedAt.get(currentRoleId) ?? 0
    if (handshake.mode !== 'push' || !handshake.isConfirmed || Date.now() - renewedAt < MINUTE) return
    this.#renewedAt.set(currentRoleId, Date.now())
    handshake.disown()
    this.#chat.socket.sendReadyNew()
  }

  /** The current scene may have shown the deleted moment. Type 2 is a short drama, which has no scene. */
  onMomentDeleted({ roleId, momentType }: { roleId: Id; momentType: Id }) {
    const isShown = sameId(roleId, this.#model.currentRoleId) && !sameId(momentType, 2)
    if (isShown && this.#chat.socket.isPollingStoryboard) this.startStoryboardPolling()
  }

  end() {
    this.#hasEnded = true
  }
}
