import { makeAutoObservable } from 'mobx'
import { createLog } from '../../../core/log'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { SceneCheckedFrame } from '../frames'
import { FirstScene } from './FirstScene'
import { Handshake } from './Handshake'
import { ReadyHandler } from './ReadyHandler'
import { SceneRequests } from './SceneRequests'
import { ShownScene } from './ShownScene'
import { StoredScenes } from './StoredScenes'
import { StoryboardHandler } from './StoryboardHandler'

const log = createLog('Scene')

/**
 * Decides which scene is shown: a stored one that the server confirms, one that it pushes, or one that the phone
 * requests. Each decision is logged with its reason.
 */
export class Scene {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly handshake: Readonly<Handshake> = new Handshake()
  readonly shown: ShownScene
  readonly first: FirstScene
  readonly stored: StoredScenes
  readonly storyboards: StoryboardHandler
  readonly ready: ReadyHandler
  readonly requests: SceneRequests

  constructor(chat: ChatVM, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
    this.shown = new ShownScene(chat, model)
    this.first = new FirstScene(chat, this, model)
    this.stored = new StoredScenes(chat, this, model)
    this.storyboards = new StoryboardHandler(chat, this, model)
    this.ready = new ReadyHandler(chat, this, model)
    this.requests = new SceneRequests(chat, this)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    void this.stored.restoreSceneCache()
  }

  /** Handles "scene_checked", the server's answer to the offered scene. */
  async onSceneChecked(frame: SceneCheckedFrame): Promise<void> {
    const { roles, socket } = this.#chat
    const roleId = frame.data?.roleId
    if (frame.sceneCheckId !== socket.sceneCheckId) return
    if (!roles.switching.acceptOrRefetch('scene_checked', { roleId })) return
    this.handshake.answered(frame)
    await this.stored.confirmSceneCache()
  }

  // When a scene ends

  /** Discards the agreement with the server on the scene; `remove` also deletes the stored scene. */
  invalidateScene(remove = false) {
    log.info('the scene is dropped', { remove, mode: this.handshake.mode })
    this.stored.forget(remove)
    this.handshake.forgetScene()
    this.first.cancel()
    this.shown.calm = undefined
    this.#model.show(this.#model.chatStatus)
  }

  clearRoleMedia() {
    this.stored.leaveScreen()
    this.shown.clear()
  }

  /** Clears the screen until the next role's scene is ready. */
  cover() {
    this.clearRoleMedia()
    this.#model.show(ChatStatus.SWITCHING)
  }

  /** Drops the role's scene, also from the phone. `status` tells what the screen shows instead. */
  leaveRole(status: ChatStatus = this.#model.chatStatus) {
    this.invalidateScene(true)
    this.clearRoleMedia()
    this.#model.show(status)
  }

  onCgMediaError(url: string) {
    const { clips } = this.#chat
    if (!url || url !== clips.cutScene.cgUrl) return
    log.warn('the cut-scene failed')
    clips.cutScene.clearCgState()
    void clips.assets.safeUnlink(url, { mayBeSound: true })
    this.mediumFailed()
  }

  clipFailed() {
    this.shown.calm = undefined
    this.mediumFailed()
  }

  /**
   * A medium can't be shown, and its file was deleted. A stored scene that needs it is dropped, and requested again: its
   * addresses may have expired. During a role switch one comes anyway, once the server has named the role.
   */
  mediumFailed() {
    if (!this.#model.sceneCacheRestored) return
    if (this.#chat.roles.switching.target) return this.stored.forget(true)
    this.invalidateScene(true)
    this.requests.askAgain()
  }

  // From the screen and other parts

  /** Called when the clip view is ready to play. */
  playSceneCache() {
    if (this.#model.sceneCacheRestored) this.shown.playStored()
    else this.resumeHomeScene()
  }

  /** Called when the home screen becomes visible. */
  resumeHomeScene() {
    if (!this.first.roleInitializationLoading || this.shown.calm) void this.shown.play()
  }

  // Life cycle

  /** Called when the opening frames, which offer the stored scene, were sent. */
  connected() {
    this.first.connected()
    this.requests.waitForScenePush()
  }

  /** Called when the socket is lost. A scene that is also stored stays on screen until the reconnect. */
  disconnected() {
    const canStay = this.#chat.connection.coldStart.isCompleted && this.stored.isReusable
    const { chatStatus, sceneOrigin } = this.#model
    if (canStay && sceneOrigin !== 'bridge') this.#model.show(chatStatus, 'stored')
    this.handshake.lost()
    this.first.cancel()
  }

  /** Called when the user returns to the app: they may have made room on the phone. */
  foreground() {
    if (this.first.stuckBy) this.requests.startStoryboardPolling()
  }

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {
    this.invalidateScene()
    this.handshake.lost()
    this.cover()
  }

  end() {
    this.invalidateScene()
    this.clearRoleMedia()
    this.requests.end()
    this.ready.end()
    this.handshake.end()
  }
}
