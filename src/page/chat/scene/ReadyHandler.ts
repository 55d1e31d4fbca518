import { makeAutoObservable, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { parseJson } from '../../../core/parseJson'
import { UserCenter } from '../../../services/account/UserCenter'
import { Poller } from '../../../services/Poller'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { bindingPollInterval } from '../connection/VirtualDeviceVM'
import { isExpired, type ReadyNewFrame } from '../frames'
import { saveLastActiveRole } from '../roles/lastActiveRole'
import type { Handshake } from './Handshake'
import type { Scene } from './Scene'

const log = createLog('ReadyHandler')

/** After so many questions, ten seconds at first, the server should have bound the phone to its user. */
const MANY_QUESTIONS = 5

/** `roleInfo` is an object or its JSON text. */
const activeRoleOf = ({ roleInfo }: ReadyNewFrame): Id | undefined =>
  (parseJson(roleInfo) as Exclude<ReadyNewFrame['roleInfo'], string>)?.activateRoleId

/** Handles "ready_new": the active role, whether it can be talked to, and how scenes arrive. */
export class ReadyHandler {
  readonly #chat
  readonly #scene: Scene
  readonly #model: ChatScreenModel
  readonly #handshake: Readonly<Handshake>
  readonly #binding = new Poller({ every: bindingPollInterval })
  /** Token of the session to whose user the phone should have been bound long ago. */
  lateSession = ''

  constructor(
    chat: Pick<ChatVM, 'composer' | 'connection' | 'device' | 'prompts' | 'roles' | 'socket' | 'trial'>,
    scene: Scene,
    model: ChatScreenModel,
  ) {
    this.#chat = chat
    this.#scene = scene
    this.#model = model
    this.#handshake = scene.handshake
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Whether an earlier "ready_new" still matches the current role, user and request. */
  isStillTrue(ready: ReadyNewFrame) {
    const { socket, device } = this.#chat
    const { currentRoleId } = this.#model
    return (
      (!currentRoleId || sameId(activeRoleOf(ready), currentRoleId)) &&
      (ready.sceneCheck !== 1 || ready.sceneCheckId === socket.sceneCheckId) &&
      (!ready.sceneUserId || sameId(ready.sceneUserId, device.getUserId()))
    )
  }

  async onReadyNew(frame: ReadyNewFrame): Promise<void> {
    // The stored scene of the selected role is being read: its result decides whether another scene has to be awaited.
    if (this.#scene.stored.isSeeking) {
      const isSame = this.#handshake.since()
      await this.#scene.stored.switchRead
      if (!isSame()) return
    }
    await runInAction(() => this.#takeReady(frame))
  }

  async #takeReady(frame: ReadyNewFrame): Promise<void> {
    const { socket, roles, device, connection } = this.#chat
    const { switching } = roles
    const answersCheck = frame.sceneCheck === 1 && frame.sceneCheckId === socket.sceneCheckId
    const roleId = activeRoleOf(frame)
    if (frame.sceneCheck === 1 && !answersCheck) return log.info('ready: answers an earlier question')
    if (this.#isForGuest(frame)) return this.awaitBinding()
    if (!switching.acceptOrRefetch('ready_new', { roleId })) return
    switching.ensureConfirmed()

    const isForUs = answersCheck && sameId(frame.sceneUserId, device.getUserId())
    const canPush = isForUs && frame.scenePush === 1 && Array.isArray(frame.roleList)
    const isPush = canPush && this.#handshake.mode !== 'legacy'
    log.info('ready', { roleId, isPush })
    this.#handshake.greeted(frame, isPush ? 'push' : 'legacy')
    this.#takeFacts(frame, isForUs)

    // The role on screen is no longer the active one.
    if (this.#model.storyboard && !sameId(roleId, this.#model.storyboardRoleId)) {
      this.#scene.leaveRole(ChatStatus.INITIALIZING)
      connection.coldStart.reopen()
    }
    if (!roleId) {
      this.#scene.invalidateScene(true)
      connection.coldStart.finish()
      return roles.noneActive()
    }
    roles.setCurrentRole(roleId)
    // Also while the list still loads: the last scene may have come from a server that is behind.
    if (!isPush) socket.startStoryboardPolling()
    if (!roles.isLoadingReadyRoleList(roleId)) await this.#checkRole(frame, roleId, isPush)
  }

  /**
   * Somebody has signed in, but the phone isn't bound to them yet: it names the guest's role, and words to that role
   * would become the guest's.
   */
  #isForGuest({ sceneUserId }: ReadyNewFrame) {
    const { device } = this.#chat
    const owner = sceneUserId || device.boundUserId
    return Boolean(owner) && !sameId(owner, UserCenter.userId()) && !device.isReady()
  }

  /** Asks for the role again once the phone is theirs. */
  async awaitBinding() {
    const { device, socket } = this.#chat
    log.info('the phone is still the guest’s')
    this.#handshake.stopWaiting()
    let asked = 0
    await this.#binding.poll('binding', async signal => {
      const isAnswered = await device.updateVirtualDevice()
      if (!isAnswered || signal.aborted) return false
      if (!device.isReady()) {
        if (++asked % MANY_QUESTIONS === 0) await this.#bindAnew()
        return false
      }
      background(device.syncDeviceManager(), 'name the phone')
      // The server may have named a role of theirs meanwhile. One that was chosen here isn't active yet.
      if (!this.#handshake.ready || !this.#model.currentRoleId) {
        socket.sendReadyNew()
        this.#scene.requests.waitForScenePush()
      }
      return true
    })
  }

  /** Tells the user why there is no role, lets them get at the menu, and asks the server to try again. */
  async #bindAnew() {
    const { connection, device, roles } = this.#chat
    runInAction(() => {
      this.lateSession = UserCenter.authToken()
      connection.coldStart.finish()
      roles.showNoRole()
    })
    await connection.binding.bindAnew(device.toySn, UserCenter.userId())
  }

  /** No role can be active, because the phone still isn't bound to the user. */
  get isStuck() {
    const isLate = this.lateSession !== '' && this.lateSession === UserCenter.authToken()
    return isLate && !this.#chat.device.isReady()
  }

  end() {
    this.#binding.end()
  }

  /**
   * Takes a guest's free messages and the schedule switch from the frame; requests them if the server left them out.
   */
  #takeFacts(frame: ReadyNewFrame, isForUs: boolean) {
    const { trial, prompts } = this.#chat
    const { remainDialogCount: count = -1, remainDialogCountText: text, scheduleOverviewSwitch } = frame
    const hasTrial = isForUs && UserCenter.isNotLogin() && Number.isInteger(count) && count >= 0
    if (hasTrial && typeof text === 'string') trial.setRemaining(count, text)
    else trial.reqRemainDialogCount()
    if (scheduleOverviewSwitch === 'open' || scheduleOverviewSwitch === 'close')
      prompts.setScheduleOverview(scheduleOverviewSwitch)
    else background(prompts.fetchScheduleOverviewSwitch(), 'ask for the schedule switch')
  }

  /** Checks that the active role is in the user's list and hasn't expired; only then its scene is shown. */
  async #checkRole(frame: ReadyNewFrame, roleId: Id, isPush: boolean) {
    const { roles } = this.#chat
    this.#handshake.checkRole('running')
    if (isPush) roles.list.merge(frame.roleList ?? [])
    // Without a list the check stays open: it is retried, and storyboards wait.
    else if (!(await roles.loadReadyRoleList(roleId))) return
    await runInAction(() => this.#roleChecked(roleId, isPush))
  }

  async #roleChecked(roleId: Id, isPush: boolean): Promise<void> {
    const { roles } = this.#chat
    this.#handshake.checkRole('done')
    const role = this.#model.currentRole
    if (!roles.switching.acceptOrRefetch('list of roles', role)) return
    if (!role) {
      log.warn('the active role is not in the list', { roleId })
      this.#scene.leaveRole()
      return roles.ensureActiveRole()
    }
    background(saveLastActiveRole(roleId), 'remember the role')
    if (isExpired(role)) return this.#showExpired()
    this.#leaveDeadEnd()
    if (isPush) {
      this.#expectPush(roleId)
      await this.#scene.stored.confirmSceneCache()
    } else {
      this.#handshake.confirm()
      if (this.#model.chatStatus !== ChatStatus.CHATTING) this.#scene.first.expect(roleId)
    }
    const parked = this.#handshake.unpark()
    // Another role may have become active since the storyboard was parked.
    if (parked && sameId(parked.data?.roleId, roleId)) await this.#scene.storyboards.onStoryboard(parked)
  }

  /** Leaves the state "expired" or "no role": the new role can be talked to. */
  #leaveDeadEnd() {
    const { ROLE_EXPIRED, NO_ROLE, INITIALIZING } = ChatStatus
    if (this.#model.chatStatus !== ROLE_EXPIRED && this.#model.chatStatus !== NO_ROLE) return
    this.#model.show(INITIALIZING)
    this.#chat.connection.coldStart.reopen()
  }

  #showExpired() {
    const { composer, connection, socket } = this.#chat
    this.#scene.leaveRole(ChatStatus.ROLE_EXPIRED)
    connection.coldStart.finish()
    socket.stopStoryboardPolling()
    if (!this.#chat.composer.showInputBar) return
    Keyboard.dismiss()
    composer.closeInputBar()
  }

  #expectPush(roleId: Id) {
    const { socket, connection } = this.#chat
    socket.stopStoryboardPolling()
    if (this.#model.sceneCacheRestored || connection.coldStart.isCompleted) return
    if (!this.#handshake.candidate) this.#scene.first.expect(roleId)
    if (!this.#handshake.isWaiting && !this.#handshake.latest) this.#scene.requests.waitForScenePush()
  }
}
