import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Roles } from '../roles/Roles'
import type { ChatSocket } from '../socket/ChatSocket'
import type { FirstScene } from './FirstScene'
import type { Handshake } from './Handshake'
import type { ReadyIntake } from './ReadyIntake'

const log = createLog('SceneRequests')

export interface SceneRequestsHost {
  readonly model: ChatScreenModel
  readonly roles: Pick<Roles, 'isLoadingReadyRoleList'>
  readonly socket: Pick<
    ChatSocket,
    'isConnected' | 'isPollingStoryboard' | 'sendReadyNew' | 'startStoryboardPolling'
  >
}

/** What the rest of the scene does for it. */
interface SceneRequestsOwner {
  readonly handshake: Readonly<Handshake>
  readonly first: FirstScene
  readonly ready: ReadyIntake
}

/** Asks for scenes where the server doesn't push them. */
export class SceneRequests {
  readonly #chat: SceneRequestsHost
  readonly #owner: SceneRequestsOwner
  readonly #model: ChatScreenModel
  #hasEnded = false

  constructor(chat: SceneRequestsHost, owner: SceneRequestsOwner) {
    this.#chat = chat
    this.#owner = owner
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Gives the server some seconds to confirm or push a scene. */
  waitForScenePush() {
    const { handshake } = this.#owner
    handshake.waitForPush(() => {
      const hasScene = handshake.isConfirmed || handshake.latest
      if (this.#chat.socket.isConnected && !hasScene) this.fallbackScene()
    })
  }

  /** The server doesn't push what it should: from now on the phone asks. Only a pushed scene ends that. */
  fallbackScene() {
    const { handshake, ready } = this.#owner
    if (this.#hasEnded || handshake.mode === 'legacy') return
    log.warn('no scene came: asking for one')
    handshake.askInstead()
    if (handshake.ready && ready.isStillTrue(handshake.ready))
      return background(ready.onReadyNew(handshake.ready), 'ask for the scene')
    handshake.forgetReady()
    this.#chat.socket.sendReadyNew()
  }

  /** Covers the screen until the role's first scene is there, and asks for it. */
  startRoleInitialization() {
    const { currentRoleId } = this.#model
    if (!currentRoleId) return
    // A check that still runs is about the role before.
    this.#owner.handshake.checkRole('open')
    this.#owner.first.begin(currentRoleId)
    this.startStoryboardPolling()
  }

  /** Goes on with a start that hangs. False when the server has to be asked again who is active. */
  resumeInitialization(): boolean {
    const { first, handshake } = this.#owner
    const { state } = first
    // Without the list of roles no storyboard is taken in.
    if (state === 'none' || handshake.roleCheck === 'running')
      return this.#chat.roles.isLoadingReadyRoleList()
    if (handshake.mode === 'push') return true
    if (state === 'preparing') first.begin(this.#model.currentRoleId)
    this.startStoryboardPolling()
    return true
  }

  /** Asks now and every minute, unless scenes come by themselves. */
  startStoryboardPolling() {
    if (this.#owner.handshake.mode !== 'push') this.#chat.socket.startStoryboardPolling()
  }

  /** What was shown is of no use. */
  askAgain() {
    if (this.#owner.handshake.mode === 'legacy') this.startStoryboardPolling()
    else this.fallbackScene()
  }

  /** A moment was deleted: the scene may have been about it. 2 is a short drama, which has no scene. */
  onMomentDeleted({ roleId, momentType }: { roleId: Id; momentType: Id }) {
    const isShown = sameId(roleId, this.#model.currentRoleId) && !sameId(momentType, 2)
    if (isShown && this.#chat.socket.isPollingStoryboard) this.startStoryboardPolling()
  }

  end() {
    this.#hasEnded = true
  }
}
