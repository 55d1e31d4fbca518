import { makeAutoObservable, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { UserCenter } from '../../../services/UserCenter'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Composer } from '../composer/Composer'
import {
  numericId,
  type ReadyNewFrame,
  type RoleId,
  type SceneCheckedFrame,
  type Storyboard,
  sameId,
} from '../frames'
import type { Prompts } from '../prompts/Prompts'
import type { Roles } from '../roles/Roles'
import type { ChatSocket } from '../socket/ChatSocket'
import type { Trial } from '../trial/Trial'
import { FirstScene, type FirstSceneHost } from './FirstScene'
import { Handshake } from './Handshake'
import { ShownScene, type ShownSceneHost } from './ShownScene'
import { StoredScenes, type StoredScenesHost } from './StoredScenes'
import { StoryboardIntake, type StoryboardIntakeHost } from './StoryboardIntake'

const log = createLog('Scene')

/** What this part may ask of the home store. */
export type SceneHost = ShownSceneHost &
  FirstSceneHost &
  StoredScenesHost &
  StoryboardIntakeHost & {
    readonly socket: Pick<ChatSocket, 'isConnected' | 'isPollingStoryboard' | 'sendReadyNew'> &
      Pick<ChatSocket, 'startStoryboardPolling' | 'stopStoryboardPolling'>
    readonly roles: Pick<Roles, 'loadReadyRoleList' | 'isLoadingReadyRoleList' | 'saveLastActiveRole'> &
      Pick<Roles, 'ensureActiveRole' | 'noneActive'>
    readonly prompts: Pick<Prompts, 'fetchScheduleOverviewSwitch' | 'setScheduleOverview'>
    readonly composer: Pick<Composer, 'closeInputBar'>
    readonly trial: Pick<Trial, 'reqRemainDialogCount' | 'take'>
  }

/** The server sends the active role in an object, or in the JSON text of one. */
function activeRoleOf({ roleInfo }: ReadyNewFrame): RoleId | undefined {
  if (typeof roleInfo !== 'string') return roleInfo?.activateRoleId
  try {
    return JSON.parse(roleInfo)?.activateRoleId
  } catch {
    log.warn('the active role is unreadable')
  }
}

/**
 * Which scene is shown: a stored one that the server confirms, one that it pushes, or one that the phone asks for.
 * Why a scene changes or stays is told in the log, one line a decision.
 */
export class Scene {
  readonly #chat: SceneHost
  readonly #model: ChatScreenModel
  readonly #talk = new Handshake()
  readonly #shown: ShownScene
  readonly first: FirstScene
  readonly #stored: StoredScenes
  readonly #intake: StoryboardIntake
  #hasEnded = false

  constructor(chat: SceneHost) {
    this.#chat = chat
    this.#model = chat.model
    this.#shown = new ShownScene(chat)
    this.first = new FirstScene(chat, {
      shown: this.#shown,
      completed: storyboard => background(this.#stored.persistScene(storyboard), 'keep the scene'),
      hasNothingToShow: () => this.fallbackScene(),
    })
    this.#stored = new StoredScenes(chat, {
      talk: this.#talk,
      shown: this.#shown,
      first: this.first,
      refused: () => this.fallbackScene(),
    })
    this.#intake = new StoryboardIntake(chat, {
      talk: this.#talk,
      shown: this.#shown,
      first: this.first,
      stored: this.#stored,
      fallbackScene: () => this.fallbackScene(),
      leaveRole: status => this.#leaveRole(status),
    })
    // The handshake isn't observable: what reads it must not remember.
    const plain = {
      first: false,
      sceneReceipt: false,
      mode: false,
      isCheckingRole: false,
      since: false,
    } as const
    makeAutoObservable(this, plain, { autoBind: true })
  }

  start() {
    void this.#stored.restoreSceneCache()
  }

  /** The receipt of the scene that the phone holds, for the server to confirm. */
  get sceneReceipt() {
    return this.#stored.sceneReceipt
  }

  /** Tells later whether scene and session are still those of now: work of other parts ends with them too. */
  since() {
    return this.#talk.since()
  }

  get mode() {
    return this.#talk.mode
  }

  /** Storyboards have to wait: nobody knows yet whether the role is the user's. */
  get isCheckingRole() {
    return this.#talk.roleCheck === 'running'
  }

  // "ready_new": who is active, and how scenes come

  async onReadyNew(frame: ReadyNewFrame): Promise<void> {
    const { socket, roles, connection } = this.#chat
    const answersCheck = frame.sceneCheck === 1 && frame.sceneCheckId === socket.sceneCheckId
    const roleId = activeRoleOf(frame)
    if (frame.sceneCheck === 1 && !answersCheck) return log.info('ready: answers an earlier question')
    if (!roles.switching.isWanted(roleId))
      return log.info('ready: not about the role of the switch', { roleId })
    if (roles.switching.target) roles.switching.confirmed()

    const isForUs = answersCheck && sameId(frame.sceneUserId, connection.getUserId())
    const canPush = isForUs && frame.scenePush === 1 && Array.isArray(frame.roleList)
    const isPush = canPush && this.#talk.mode !== 'legacy'
    log.info('ready', { roleId, isPush })
    this.#talk.ready = frame
    this.#talk.mode = isPush ? 'push' : 'legacy'
    if (!isPush) this.#talk.stopWaiting()
    this.#takeFacts(frame, isForUs)

    if (this.#model.sceneCacheRestored && !sameId(roleId, this.#model.currentRoleId)) {
      this.#leaveRole(ChatStatus.INITIALIZING)
      connection.coldStart.reopen()
    }
    if (!roleId) {
      this.invalidateScene(true)
      connection.coldStart.finish()
      return roles.noneActive()
    }
    if (!roles.isLoadingReadyRoleList(roleId)) await this.#checkRole(frame, roleId, isPush)
  }

  /** A guest's trial and the schedule come along; a server that doesn't know them is asked. */
  #takeFacts(frame: ReadyNewFrame, isForUs: boolean) {
    const { trial, prompts } = this.#chat
    const { remainDialogCount: count = -1, remainDialogCountText: text, scheduleOverviewSwitch } = frame
    const hasTrial = isForUs && UserCenter.isNotLogin() && Number.isInteger(count) && count >= 0
    if (hasTrial && typeof text === 'string') trial.take(count, text)
    else trial.reqRemainDialogCount()
    if (scheduleOverviewSwitch === 'open' || scheduleOverviewSwitch === 'close')
      prompts.setScheduleOverview(scheduleOverviewSwitch)
    else background(prompts.fetchScheduleOverviewSwitch(), 'ask for the schedule switch')
  }

  /** Is the active role among the user's, and not expired? Only then its scene is of interest. */
  async #checkRole(frame: ReadyNewFrame, roleId: RoleId, isPush: boolean) {
    const { socket, roles } = this.#chat
    this.#model.currentRoleId = numericId(roleId)
    this.#talk.roleCheck = 'running'
    if (isPush) roles.setSceneRoles(frame.roleList ?? [])
    else {
      socket.startStoryboardPolling()
      // Without a list the check stays open: the start is tried again, and storyboards wait.
      if (!(await roles.loadReadyRoleList(roleId))) return
    }
    await runInAction(() => this.#roleChecked(roleId, isPush))
  }

  async #roleChecked(roleId: RoleId, isPush: boolean): Promise<void> {
    const { roles } = this.#chat
    this.#talk.roleCheck = 'done'
    const role = this.#model.currentRole
    if (!role) {
      log.warn('the active role is not in the list', { roleId })
      this.#leaveRole()
      return roles.ensureActiveRole()
    }
    background(roles.saveLastActiveRole(roleId), 'remember the role')
    if (role.roleStatus === 2) return this.#showExpired()
    this.#leaveDeadEnd()
    if (isPush) {
      this.#expectPush(roleId)
      await this.#stored.confirmSceneCache()
    } else {
      this.#model.sceneConfirmed = true
      if (!this.#chat.connection.coldStart.isCompleted) this.#expectFirst(roleId)
    }
    const { parked } = this.#talk
    this.#talk.parked = undefined
    if (parked) await this.onStoryboard(parked)
  }

  /** The role before couldn't be talked to; this one can. */
  #leaveDeadEnd() {
    const { ROLE_EXPIRED, NO_ROLE, INITIALIZING } = ChatStatus
    if (this.#model.chatStatus !== ROLE_EXPIRED && this.#model.chatStatus !== NO_ROLE) return
    this.#model.chatStatus = INITIALIZING
    this.#chat.connection.coldStart.reopen()
  }

  #showExpired() {
    const { composer, connection, socket } = this.#chat
    this.#leaveRole(ChatStatus.ROLE_EXPIRED)
    connection.coldStart.finish()
    socket.stopStoryboardPolling()
    if (!this.#model.showInputBar) return
    Keyboard.dismiss()
    composer.closeInputBar()
  }

  #expectPush(roleId: RoleId) {
    const { socket, connection } = this.#chat
    socket.stopStoryboardPolling()
    if (this.#model.sceneCacheRestored || connection.coldStart.isCompleted) return
    if (!this.#talk.candidate) this.#expectFirst(roleId)
    if (!this.#talk.isWaiting && !this.#talk.latest) this.waitForScenePush()
  }

  /** "scene_checked": the server has looked at the scene that the phone offered. */
  async onSceneChecked(frame: SceneCheckedFrame): Promise<void> {
    const { roles, socket } = this.#chat
    if (frame.sceneCheckId !== socket.sceneCheckId || !roles.switching.isWanted(frame.data?.roleId)) return
    this.#talk.checked = frame
    await this.#stored.confirmSceneCache()
  }

  // When no scene comes

  /** Gives the server some seconds to confirm or push a scene. */
  waitForScenePush() {
    this.#talk.waitForPush(() => {
      const hasScene = this.#model.sceneConfirmed || this.#talk.latest
      if (this.#chat.socket.isConnected && !hasScene) this.fallbackScene()
    })
  }

  /** The server doesn't push what it should: from now on the phone asks. Only a pushed scene ends that. */
  fallbackScene() {
    if (this.#hasEnded || this.#talk.mode === 'legacy') return
    log.warn('no scene came: asking for one')
    this.#talk.stopWaiting()
    this.#talk.mode = 'legacy'
    const { ready } = this.#talk
    if (ready && this.#isStillTrue(ready)) return background(this.onReadyNew(ready), 'ask for the scene')
    this.#talk.ready = this.#talk.parked = undefined
    this.#chat.socket.sendReadyNew()
  }

  #isStillTrue(ready: ReadyNewFrame) {
    const { socket, connection } = this.#chat
    const { currentRoleId } = this.#model
    return (
      (!currentRoleId || sameId(activeRoleOf(ready), currentRoleId)) &&
      (ready.sceneCheck !== 1 || ready.sceneCheckId === socket.sceneCheckId) &&
      (!ready.sceneUserId || sameId(ready.sceneUserId, connection.getUserId()))
    )
  }

  /** Covers the screen until the role's first scene is there, and asks for it. */
  startRoleInitialization() {
    const { currentRoleId } = this.#model
    if (!currentRoleId) return
    this.#expectFirst(currentRoleId)
    this.startStoryboardPolling()
  }

  #expectFirst(roleId: RoleId) {
    if (this.first.state === 'none') this.first.begin(roleId)
  }

  /** Goes on with a start that hangs. False when nothing is awaited. */
  resumeInitialization(): boolean {
    const { state } = this.first
    if (state === 'none') return this.#chat.roles.isLoadingReadyRoleList()
    if (this.#talk.mode === 'push') return true
    if (state === 'preparing') this.first.begin(this.#model.currentRoleId)
    this.startStoryboardPolling()
    return true
  }

  /** Asks now and every minute, unless scenes come by themselves. */
  startStoryboardPolling() {
    if (this.#talk.mode !== 'push') this.#chat.socket.startStoryboardPolling()
  }

  onStoryboard(frame: Storyboard) {
    return this.#intake.onStoryboard(frame)
  }

  /** A moment was deleted: the scene may have been about it. 2 is a short drama, which has no scene. */
  onMomentDeleted({ roleId, momentType }: { roleId: RoleId; momentType: RoleId }) {
    const isShown = sameId(roleId, this.#model.currentRoleId) && !sameId(momentType, 2)
    if (isShown && this.#chat.socket.isPollingStoryboard) this.startStoryboardPolling()
  }

  // When a scene ends

  /** What is agreed on about the scene counts no more; `remove` deletes the stored one too. */
  invalidateScene(remove = false) {
    log.info('the scene is dropped', { remove, mode: this.#talk.mode })
    this.#stored.forget(remove)
    this.#talk.forgetScene()
    this.first.cancel()
    this.#shown.calm = undefined
    this.#chat.roles.switching.stopWaiting()
    this.#model.sceneConfirmed = false
    this.#model.sceneSwitchPreview = false
    this.#model.sceneCacheRestored = false
    this.#model.sceneRetainedOnReconnect = false
  }

  clearRoleMedia() {
    this.#stored.stopSwitching()
    this.#shown.clear()
  }

  #leaveRole(status: ChatStatus = this.#model.chatStatus) {
    this.invalidateScene(true)
    this.clearRoleMedia()
    this.#model.chatStatus = status
  }

  /** A stored scene bridges the time until the server's word on the new role. */
  restoreRoleSwitchCache(roleId: RoleId) {
    return this.#stored.restoreRoleSwitchCache(roleId)
  }

  /** The cut-scene on screen can't be shown. Its file is damaged, and would stay so. */
  async onCgMediaError(url: string): Promise<void> {
    if (!url || url !== this.#model.cgUrl) return
    log.warn('the cut-scene failed')
    const { clips } = this.#chat
    const wasStored = this.#model.sceneCacheRestored
    clips.cutScene.clearCgState()
    if (wasStored) this.invalidateScene(true)
    const isSame = this.since()
    await clips.assets.safeUnlink(url)
    if (wasStored && isSame()) this.#askAgain()
  }

  /** A clip can't be played. If it came with a stored scene, that scene is of no use. */
  clipFailed() {
    if (!this.#model.sceneCacheRestored) return
    this.invalidateScene(true)
    this.#askAgain()
  }

  #askAgain() {
    if (this.#talk.mode === 'legacy') this.startStoryboardPolling()
    else this.fallbackScene()
  }

  // The screen and the rest of the app

  /** The clip view is there: what should play can. */
  playSceneCache() {
    if (this.#model.sceneCacheRestored) this.#stored.playSceneCache()
    else this.resumeHomeScene()
  }

  /** The home screen comes into view. */
  resumeHomeScene() {
    if (!this.#model.roleInitializationLoading || this.#shown.calm) void this.#shown.play()
  }

  // Life

  /** The socket is open, and the opening frames have offered the stored scene. */
  connected() {
    this.first.connected()
    this.waitForScenePush()
  }

  /** The socket was lost: a scene that is stored too stays on screen until it is back. */
  disconnected() {
    if (this.#chat.connection.coldStart.isCompleted && this.#stored.isReusable) {
      this.#model.sceneCacheRestored = true
      this.#model.sceneRetainedOnReconnect = true
    }
    this.#forgetConnection()
    this.first.cancel()
    this.#model.sceneConfirmed = false
  }

  #forgetConnection() {
    this.#talk.forgetScene()
    this.#talk.mode = 'waiting'
    this.#talk.ready = undefined
  }

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {
    this.invalidateScene()
    this.#forgetConnection()
    this.clearRoleMedia()
    this.#model.chatStatus = ChatStatus.SWITCHING
  }

  end() {
    this.invalidateScene()
    this.clearRoleMedia()
    this.#hasEnded = true
    this.#talk.end()
  }
}
