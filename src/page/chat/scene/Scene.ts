import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ReadyNewFrame, SceneCheckedFrame, Storyboard } from '../frames'
import { FirstScene, type FirstSceneHost } from './FirstScene'
import { Handshake } from './Handshake'
import { ReadyIntake, type ReadyIntakeHost } from './ReadyIntake'
import { SceneRequests, type SceneRequestsHost } from './SceneRequests'
import { ShownScene, type ShownSceneHost } from './ShownScene'
import { StoredScenes, type StoredScenesHost } from './StoredScenes'
import { StoryboardIntake, type StoryboardIntakeHost } from './StoryboardIntake'

const log = createLog('Scene')

/** What this part may ask of the home store. */
type SceneHost = ShownSceneHost &
  FirstSceneHost &
  StoredScenesHost &
  StoryboardIntakeHost &
  ReadyIntakeHost &
  SceneRequestsHost

/**
 * Which scene is shown: a stored one that the server confirms, one that it pushes, or one that the phone asks for.
 * Why a scene changes or stays is told in the log, one line a decision.
 */
export class Scene {
  readonly #chat: SceneHost
  readonly #model: ChatScreenModel
  readonly #handshake: Readonly<Handshake> = new Handshake()
  readonly #shown: ShownScene
  readonly first: FirstScene
  readonly #stored: StoredScenes
  readonly #intake: StoryboardIntake
  readonly #ready: ReadyIntake
  readonly requests: SceneRequests

  constructor(chat: SceneHost) {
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
    // The handshake isn't observable: what reads it must not remember.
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

  /** Resolves once the phone knows whether it holds a scene. */
  get startRead() {
    return this.#stored.startRead
  }

  /** The receipt of the scene that the phone holds, for the server to confirm. */
  get sceneReceipt() {
    return this.#stored.sceneReceipt
  }

  /** Tells later whether scene and session are still those of now: work of other parts ends with them too. */
  since() {
    return this.#handshake.since()
  }

  get mode() {
    return this.#handshake.mode
  }

  /** The server has said which scene it is, on this connection. */
  get isConfirmed() {
    return this.#handshake.isConfirmed
  }

  /** Storyboards have to wait: nobody knows yet whether the role is the user's. */
  get isCheckingRole() {
    return this.#handshake.roleCheck === 'running'
  }

  showLast() {
    return this.#stored.showLast()
  }

  // What the server says

  onReadyNew(frame: ReadyNewFrame) {
    return this.#ready.onReadyNew(frame)
  }

  /** "scene_checked": the server has looked at the scene that the phone offered. */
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

  /** What is agreed on about the scene counts no more; `remove` deletes the stored one too. */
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

  /** Nothing of a role is on screen until the next one's scene comes. */
  cover() {
    this.clearRoleMedia()
    this.#model.chatStatus = ChatStatus.SWITCHING
  }

  #leaveRole(status: ChatStatus = this.#model.chatStatus) {
    this.invalidateScene(true)
    this.clearRoleMedia()
    this.#model.chatStatus = status
  }

  /** A stored scene bridges the time until the server's word on the new role. */
  restoreRoleSwitchCache(roleId: Id) {
    return this.#stored.restoreRoleSwitchCache(roleId)
  }

  /** The cut-scene on screen can't be shown. Its file is damaged, and would stay so. */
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

  /** A clip can't be played, and its file is gone. If it came with a stored scene, that scene is of no use. */
  clipFailed() {
    this.#shown.calm = undefined
    if (!this.#model.sceneCacheRestored) return
    this.invalidateScene(true)
    this.requests.askAgain()
  }

  // The screen and the rest of the app

  /** The clip view is there: what should play can. */
  playSceneCache() {
    if (this.#model.sceneCacheRestored) this.#shown.playStored()
    else this.resumeHomeScene()
  }

  /** The home screen comes into view. */
  resumeHomeScene() {
    if (!this.first.roleInitializationLoading || this.#shown.calm) void this.#shown.play()
  }

  // Life

  /** The socket is open, and the opening frames have offered the stored scene. */
  connected() {
    this.first.connected()
    this.requests.waitForScenePush()
  }

  /** The socket was lost: a scene that is stored too stays on screen until it is back. */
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
