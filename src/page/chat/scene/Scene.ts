import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { ReadyNewFrame, SceneCheckedFrame, Storyboard } from '../frames'
import { FirstScene } from './FirstScene'
import { Handshake } from './Handshake'
import { ReadyIntake } from './ReadyIntake'
import { SceneRequests } from './SceneRequests'
import { ShownScene } from './ShownScene'
import { StoredScenes } from './StoredScenes'
import { StoryboardIntake } from './StoryboardIntake'

const log = createLog('Scene')

/**
 * Decides which scene is shown: a stored one that the server confirms, one that it pushes, or one that the phone
 * requests. Each decision is logged with its reason.
 */
export class Scene {
  readonly #chat: ChatVM
  readonly #model: ChatScreenModel
  readonly #handshake: Readonly<Handshake> = new Handshake()
  readonly #shown: ShownScene
  readonly first: FirstScene
  readonly #stored: StoredScenes
  readonly #intake: StoryboardIntake
  readonly #ready: ReadyIntake
  readonly requests: SceneRequests

  constructor(chat: ChatVM) {
    this.#chat = chat
    this.#model = chat.model
    this.#shown = new ShownScene(chat)
    const ask = () => this.requests.fallbackScene()
    this.first = new FirstScene(chat, {
      shown: this.#shown,
      completed: storyboard => background(this.#stored.persistScene(storyboard), 'keep the scene'),
      hasNothingToShow: ask,
    })
    this.#stored = new StoredScenes(chat, {
      handshake: this.#handshake,
      shown: this.#shown,
      first: this.first,
      refused: ask,
      cover: () => this.cover(),
    })
    this.#intake = new StoryboardIntake(chat, {
      handshake: this.#handshake,
      shown: this.#shown,
      first: this.first,
      stored: this.#stored,
      fallbackScene: ask,
      leaveRole: status => this.#leaveRole(status),
    })
    this.#ready = new ReadyIntake(chat, {
      handshake: this.#handshake,
      first: this.first,
      stored: this.#stored,
      invalidateScene: remove => this.invalidateScene(remove),
      leaveRole: status => this.#leaveRole(status),
      waitForScenePush: () => this.requests.waitForScenePush(),
      onStoryboard: frame => this.onStoryboard(frame),
    })
    this.requests = new SceneRequests(chat, {
      handshake: this.#handshake,
      first: this.first,
      ready: this.#ready,
    })
    // `Handshake` isn't observable, so getters that read it must not be cached.
    const plain = {
      startRead: false,
      first: false,
      requests: false,
      sceneReceipt: false,
      mode: false,
      isConfirmed: false,
      isCheckingRole: false,
      since: false,
    } as const
    makeAutoObservable(this, plain, { autoBind: true })
  }

  start() {
    void this.#stored.restoreSceneCache()
  }

  /** Resolves once the phone has looked for a stored scene. */
  get startRead() {
    return this.#stored.startRead
  }

  /** The receipt of the stored scene, for the server to confirm. */
  get sceneReceipt() {
    return this.#stored.sceneReceipt
  }

  /** Returns a function that tells whether scene and session are still the same as now. */
  since() {
    return this.#handshake.since()
  }

  get mode() {
    return this.#handshake.mode
  }

  /** The server has settled the current scene on this connection. */
  get isConfirmed() {
    return this.#handshake.isConfirmed
  }

  /** While the role is being looked up in the user's list, storyboards have to wait. */
  get isCheckingRole() {
    return this.#handshake.roleCheck === 'running'
  }

  showLast() {
    return this.#stored.showLast()
  }

  // Frames from the server

  onReadyNew(frame: ReadyNewFrame) {
    return this.#ready.onReadyNew(frame)
  }

  /** Handles "scene_checked", the server's answer to the offered scene. */
  async onSceneChecked(frame: SceneCheckedFrame): Promise<void> {
    const { roles, socket } = this.#chat
    if (frame.sceneCheckId !== socket.sceneCheckId || !roles.switching.isWanted(frame.data?.roleId)) return
    this.#handshake.answered(frame)
    await this.#stored.confirmSceneCache()
  }

  onStoryboard(frame: Storyboard) {
    return this.#intake.onStoryboard(frame)
  }

  // When a scene ends

  /** Discards the agreement with the server on the scene; `remove` also deletes the stored scene. */
  invalidateScene(remove = false) {
    log.info('the scene is dropped', { remove, mode: this.#handshake.mode })
    this.#stored.forget(remove)
    this.#handshake.forgetScene()
    this.first.cancel()
    this.#shown.calm = undefined
    this.#chat.roles.switching.giveUp()
    this.#model.sceneOrigin = 'none'
  }

  clearRoleMedia() {
    this.#stored.leaveScreen()
    this.#shown.clear()
  }

  /** Clears the screen until the next role's scene is ready. */
  cover() {
    this.clearRoleMedia()
    this.#model.chatStatus = ChatStatus.SWITCHING
  }

  #leaveRole(status: ChatStatus = this.#model.chatStatus) {
    this.invalidateScene(true)
    this.clearRoleMedia()
    this.#model.chatStatus = status
  }

  /** Shows a stored scene of the selected role until the server has named it. */
  restoreRoleSwitchCache(roleId: Id) {
    return this.#stored.restoreRoleSwitchCache(roleId)
  }

  /** The cut-scene's file is damaged: deletes it, and requests the scene again if it was a stored one. */
  async onCgMediaError(url: string): Promise<void> {
    const { clips } = this.#chat
    if (!url || url !== clips.cutScene.cgUrl) return
    log.warn('the cut-scene failed')
    const wasStored = this.#model.sceneCacheRestored
    clips.cutScene.clearCgState()
    if (wasStored) this.invalidateScene(true)
    const isSame = this.since()
    await clips.assets.safeUnlink(url)
    if (wasStored && isSame()) this.requests.askAgain()
  }

  /** A clip can't be played, and its file was deleted. A stored scene that needs it is dropped. */
  clipFailed() {
    this.#shown.calm = undefined
    if (!this.#model.sceneCacheRestored) return
    this.invalidateScene(true)
    this.requests.askAgain()
  }

  // From the screen and other parts

  /** Called when the clip view is ready to play. */
  playSceneCache() {
    if (this.#model.sceneCacheRestored) this.#shown.playStored()
    else this.resumeHomeScene()
  }

  /** Called when the home screen becomes visible. */
  resumeHomeScene() {
    if (!this.first.roleInitializationLoading || this.#shown.calm) void this.#shown.play()
  }

  // Life cycle

  /** Called when the opening frames, which offer the stored scene, were sent. */
  connected() {
    this.first.connected()
    this.requests.waitForScenePush()
  }

  /** Called when the socket is lost. A scene that is also stored stays on screen until the reconnect. */
  disconnected() {
    const canStay = this.#chat.connection.coldStart.isCompleted && this.#stored.isReusable
    const { sceneOrigin } = this.#model
    if (canStay && sceneOrigin !== 'bridge') this.#model.sceneOrigin = 'kept'
    else if (sceneOrigin === 'stored') this.#model.sceneOrigin = 'preview'
    this.#handshake.lost()
    this.first.cancel()
  }

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {
    this.invalidateScene()
    this.#handshake.lost()
    this.cover()
  }

  end() {
    this.invalidateScene()
    this.clearRoleMedia()
    this.requests.end()
    this.#handshake.end()
  }
}
