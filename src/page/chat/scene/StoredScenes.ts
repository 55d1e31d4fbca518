import { runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { hasExpired } from '../../../services/values/signedUrls'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { isExpired, type SceneCheckedFrame, type Storyboard } from '../frames'
import type { Candidate } from './Handshake'
import type { Scene } from './Scene'
import { type CompleteScene, SceneCache, type SceneScope } from './SceneCache'
import { isSameScope, sceneScope } from './sceneScope'

const log = createLog('StoredScenes')

/**
 * The scenes stored on the phone: offers one to the server and shows it once it is confirmed, bridges a role switch
 * with one, and stores the current scene.
 */
export class StoredScenes {
  readonly #chat
  readonly #scene: Scene
  readonly #model: ChatScreenModel
  readonly #cache = new SceneCache()
  readonly #confirming = new LatestTask()
  /** Resolves once the last scene was read at the start. The server's answer to its offer waits for this. */
  startRead: Promise<void> = Promise.resolve()
  /** Resolves once a role's scene was read during a switch. Storyboards wait for this. */
  switchRead: Promise<unknown> = Promise.resolve()
  readonly #switching = new LatestTask()
  /** Scope of the scene that was last read, shown or stored: tells `forget` what to delete. */
  #scope?: SceneScope
  /** The scene on screen is also stored, so it may stay while the connection is lost. */
  isReusable = false

  constructor(
    chat: Pick<ChatVM, 'connection' | 'device' | 'roles' | 'socket'>,
    scene: Scene,
    model: ChatScreenModel,
  ) {
    this.#chat = chat
    this.#scene = scene
    this.#model = model
  }

  /** A role switch: the new role's stored scene is being read, and the previous role is still on screen. */
  get isSeeking() {
    return this.#switching.isRunning
  }

  /** Each "ready_new" sends this receipt: the server confirms the scene, or sends another. */
  get sceneReceipt(): string | null {
    return this.#scene.handshake.candidate?.scene.storyboard.sceneReceipt || null
  }

  /** Reads the last scene overall, and offers it to the server without showing it. */
  restoreSceneCache = (): Promise<void> => {
    this.startRead = this.#readLast().catch(error => log.warn('no stored scene', { error }))
    return this.startRead
  }

  async #readLast() {
    const { handshake } = this.#scene
    const isSame = handshake.since()
    await ServiceManager.getApiHostSafely()
    const scope = sceneScope()
    const [, host] = scope
    if (!host) return
    this.#scope = scope
    const scene = await this.#cache.read(scope)
    if (scene && isSame() && !handshake.latest) handshake.offer({ scene, scope })
  }

  /** Handles the server's answer to the offered scene. Waits until the roles are known. */
  async confirmSceneCache(): Promise<void> {
    const { handshake, requests } = this.#scene
    const { checked } = handshake
    if (!checked || checked.sceneCheckId !== this.#chat.socket.sceneCheckId) return
    await this.#confirming.run(
      () => this.startRead,
      () => {
        if (handshake.latest || handshake.roleCheck !== 'done') return
        const { candidate } = handshake
        if (!candidate || !this.#isConfirmed(candidate, checked)) {
          log.info('the stored scene is not the current one')
          return requests.fallbackScene()
        }
        log.info('the stored scene is confirmed')
        handshake.stopWaiting()
        const isOnScreen =
          this.#model.chatStatus === ChatStatus.CHATTING &&
          this.#model.storyboard?.sceneReceipt === checked.sceneReceipt
        handshake.confirm()
        // Showing it again would restart its clip in the middle of a movement.
        if (!isOnScreen) this.#applySceneCache(candidate, 'stored')
        else if (this.#model.sceneCacheRestored) this.#model.show(ChatStatus.CHATTING, 'stored')
        if (hasExpired(candidate.scene.storyboard.data)) requests.renewAddresses()
      },
      handshake.since(),
    )
  }

  #isConfirmed({ scene, scope }: Candidate, checked: SceneCheckedFrame) {
    const { roleId } = scene.storyboard.data ?? {}
    return (
      this.#scene.handshake.mode === 'push' &&
      !!checked.sceneReceipt &&
      checked.sceneReceipt === scene.storyboard.sceneReceipt &&
      sameId(checked.sceneUserId, this.#chat.device.getUserId()) &&
      sameId(checked.data?.roleId, roleId) &&
      sameId(this.#model.currentRoleId, roleId) &&
      isSameScope(scope, sceneScope())
    )
  }

  #applySceneCache({ scene, scope }: Candidate, origin: 'stored' | 'bridge') {
    this.#scope = scope
    this.isReusable = true
    this.#scene.first.cancel()
    this.#scene.shown.put(scene)
    this.#model.show(ChatStatus.CHATTING, origin)
    this.#chat.connection.coldStart.finish()
    this.#scene.shown.playStored()
  }

  /**
   * Without a connection at the start, or on a slow one: shows the last scene instead of an endless progress bar. The
   * server confirms or replaces it, as after any lost connection.
   */
  async showLast(): Promise<void> {
    await this.startRead
    const { candidate } = this.#scene.handshake
    const isWanted = this.#model.chatStatus === ChatStatus.INITIALIZING && !this.#model.currentRoleId
    if (!isWanted || !candidate || !isSameScope(candidate.scope, sceneScope())) return
    const { scene } = candidate
    log.info('the last scene is shown until the server answers')
    runInAction(() => {
      this.#chat.roles.list.merge(scene.roles)
      this.#chat.roles.setCurrentRole(scene.storyboard.data?.roleId ?? '')
      this.#applySceneCache(candidate, 'stored')
    })
  }

  /**
   * Shows the last scene of a role that the user has just selected; without one the screen is covered. Continues if the
   * socket is lost meanwhile.
   */
  restoreRoleSwitchCache(roleId: Id): Promise<unknown> {
    const scope = sceneScope()
    this.switchRead = this.#switching.run(
      () => this.#cache.read(scope, roleId),
      scene => {
        if (scene && this.#isUsable(scene)) {
          log.info('a stored scene bridges the switch', { roleId })
          const candidate = { scene, scope }
          this.#scene.handshake.offer(candidate)
          this.#applySceneCache(candidate, 'bridge')
        } else {
          this.#scene.cover()
        }
      },
      () => sameId(this.#model.currentRoleId, roleId) && isSameScope(scope, sceneScope()),
    )
    return this.switchRead
  }

  #isUsable({ ownerId, storyboard }: CompleteScene) {
    const role = this.#model.currentRole
    const owner = ownerId ?? storyboard.sceneUserId
    return role && !isExpired(role) && sameId(owner, this.#chat.device.getUserId())
  }

  /** No stored scene is on screen any more; cancels reading one. */
  leaveScreen() {
    this.#switching.cancel()
    this.isReusable = false
  }

  /** Stores the scene on screen; only then the server is told that it is shown. */
  async persistScene(storyboard: Storyboard): Promise<void> {
    const { handshake, shown } = this.#scene
    const { device, socket } = this.#chat
    const isSame = handshake.since()
    const isWanted = () => isSame() && handshake.latest === storyboard && handshake.isConfirmed
    if (!isWanted()) return
    const scope = sceneScope()
    this.#scope = scope
    const scene = { ownerId: device.getUserId(), roles: this.#model.roleList, storyboard, ...shown.media }
    if (!(await this.#cache.save(scope, scene, isWanted))) return log.info('the scene is not kept')
    this.isReusable = true
    handshake.offer({ scene, scope })
    const { sceneReceipt } = storyboard
    if (!sceneReceipt || sceneReceipt === handshake.appliedReceipt) return
    handshake.applied(sceneReceipt)
    socket.sendSceneApplied(sceneReceipt)
  }

  /** Drops the scene on screen; `remove` also deletes it from the phone. */
  forget(remove: boolean) {
    const { handshake } = this.#scene
    this.leaveScreen()
    if (remove) void this.#cache.remove(this.#scope ?? sceneScope(), this.#model.currentRoleId)
    handshake.offer(undefined)
    handshake.applied(undefined)
  }
}
