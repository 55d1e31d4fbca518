import { action, makeAutoObservable, observableRef, runInAction, when } from 'mobx'
import { Keyboard } from 'react-native'
import type { AppEventPayloads } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { type Id, numericId, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { MAX_REPLICATION_LAG, USUAL_REPLICATION_LAG } from '../../../services/RecentWrite'
import { isRefusal, NoAnswer } from '../../../services/requests/ApiResponse'
import { ResponseCode } from '../../../services/requests/ResponseCode'
import { toastError } from '../../../services/Toast'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { type HomeRole, isExpired } from '../frames'

const log = createLog('RoleSwitch')

/**
 * The role was activated by the screen that starts the chat: time for the server to send its scene, before it is
 * activated again.
 */
const WAIT_FOR_SERVER = 3.5 * SECOND
/** Longest wait for the activated role's scene; then the user is asked whether to retry. */
const WAIT_FOR_SCENE = 7 * SECOND
/** Time for the server to confirm a role selected in the panel; then its active role is shown. */
const WAIT_FOR_CONFIRMATION = 20 * SECOND

/** How sure the current role is. */
type Phase =
  /** The user has chosen her, and the server hasn't confirmed her yet. */
  | 'pending'
  /** Her switch was given up: the server still has to say who is active. */
  | 'givenUp'
  /** The server has confirmed her in the last three seconds. */
  | 'justConfirmed'
  /** Also while there is no role. */
  | 'confirmed'

/**
 * Switches to another role. The home shows a role as soon as the user has chosen her. Until the server has confirmed
 * her, and for three seconds more, answers that contradict the choice are ignored: they may be stale.
 */
export class RoleSwitch {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly #activating = new LatestTask()
  /** Ends with the phase: its time-out, or the question whether to retry. */
  readonly #waiting = new Scope()
  phase: Phase = 'confirmed'
  /** The role that the user chose last: the list may lack her. */
  chosenRole?: HomeRole
  /** The role before that: she returns if the switch fails without a network. */
  #before: Id = ''
  /** Milliseconds since the epoch: until then a stale answer triggers no further request. */
  #noRefetchUntil = 0

  constructor(chat: ChatVM, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
    makeAutoObservable(this, { chosenRole: observableRef }, { autoBind: true })
  }

  /** Tells which role is being switched to, by the user or by the server. */
  get switchTitle() {
    const { currentRole, currentRoleId } = this.#model
    const role = currentRole ?? (sameId(this.chosenRole?.roleId, currentRoleId) ? this.chosenRole : undefined)
    const roleName = role?.characterName
    return roleName
      ? t('chat.switching.title', { values: { roleName } })
      : t('chat.role_switch.default_title')
  }

  /** The role that the server still has to confirm; empty if there is none. */
  get target(): Id {
    return this.phase === 'pending' ? this.#model.currentRoleId : ''
  }

  get #isConfirmed() {
    return this.phase === 'confirmed' || this.phase === 'justConfirmed'
  }

  /** The phone may know more than the server that it asks. */
  get #isAhead() {
    return this.phase === 'pending' || this.phase === 'justConfirmed'
  }

  /**
   * Returns whether an answer about a role can be used. A stale one may still name the previous role, or a list may
   * lack the current role or call her expired, though she was just bought. It is ignored, and requested again later.
   */
  acceptOrRefetch(what: string, role?: Partial<HomeRole>): boolean {
    const isCurrent = sameId(role?.roleId, this.#model.currentRoleId)
    if (!this.#isAhead || (isCurrent && !isExpired(role))) return true
    this.scheduleRefetch(what, role?.roleId)
    return false
  }

  /** Asks the server again once it may have caught up. */
  scheduleRefetch(what: string, roleId: Id | undefined) {
    log.info('the server may be behind', { what, roleId, phase: this.phase })
    if (Date.now() < this.#noRefetchUntil) return
    const isNew = this.phase === 'justConfirmed'
    // One question a minute: servers may disagree for good.
    this.#noRefetchUntil = Date.now() + (isNew ? USUAL_REPLICATION_LAG : MINUTE)
    this.#waiting.after(isNew ? USUAL_REPLICATION_LAG : MAX_REPLICATION_LAG, () =>
      this.#chat.socket.sendReadyNew(),
    )
  }

  /**
   * Resolves once the server has confirmed the active role, and asks for it if need be: until then the previous role
   * would answer. Also resolves when the connection is lost, as nothing can be sent then.
   */
  async untilConfirmed(): Promise<void> {
    await when(() => this.phase !== 'pending')
    if (!this.#isConfirmed) this.#chat.socket.sendReadyNew()
    await when(() => this.#isConfirmed || (this.phase === 'givenUp' && this.#model.status !== 'connected'))
  }

  /** "ready_new" has named the active role, or told that there is none. */
  ensureConfirmed() {
    if (!this.#isConfirmed) this.confirm()
  }

  /** A switch has ended: the server has named the active role. */
  confirm() {
    this.#enter('justConfirmed')
    this.#waiting.after(MAX_REPLICATION_LAG, () => runInAction(() => (this.phase = 'confirmed')))
  }

  #enter(phase: Phase) {
    this.#waiting.clear()
    this.#noRefetchUntil = 0
    this.phase = phase
  }

  /** Turns the home to a role, in one change. */
  #turnTo(role: HomeRole, phase: 'pending' | 'givenUp' = 'pending') {
    const { scene, connection, roles, socket } = this.#chat
    const roleId = numericId(role.roleId)
    log.info('to another role', { roleId, phase })
    // Back to the role before: an answer in flight may name her only because it is older than the switch between.
    if (this.#isAhead && sameId(roleId, this.#before)) socket.reset()
    scene.invalidateScene()
    roles.stopChoosing()
    this.#activating.cancel()
    connection.coldStart.finish()
    if (this.#isConfirmed) this.#before = this.#model.currentRoleId
    this.#enter(phase)
    this.chosenRole = role
    this.#model.chosenRoleId = roleId
    this.#model.currentRoleId = roleId
    roles.list.moveRoleToFront(roleId)
  }

  /** Activates the chosen role. Nothing follows once the server has named one, or the user has chosen another. */
  async #activate(role: HomeRole, done: (isActivated: boolean) => void, failed: (error: unknown) => void) {
    const { activation } = this.#chat.roles
    try {
      await this.#activating.run(
        signal => activation.activateRoleById(numericId(role.roleId), signal),
        done,
        () => this.phase === 'pending',
      )
    } catch (error) {
      log.warn('the role is not activated', { roleId: role.roleId, error })
      runInAction(() => failed(error))
    }
  }

  // From the panel

  async onRoleSelected(role: HomeRole): Promise<void> {
    if (role.roleId && !sameId(role.roleId, this.#model.currentRoleId)) await this.#select(role)
  }

  async #select(role: HomeRole): Promise<void> {
    this.#turnTo(role)
    background(this.#chat.scene.stored.restoreRoleSwitchCache(role.roleId), 'look for the stored scene')
    background(this.#chat.leaveConversation(), 'leave the conversation')
    await this.#activate(
      role,
      isActivated => {
        if (isActivated) this.#waiting.after(WAIT_FOR_CONFIRMATION, this.#letServerDecide)
        else this.#letServerDecide()
      },
      error => this.#selectionFailed(role, error),
    )
  }

  /** Deletes the stored scene, which would appear again at each attempt, and lets the server name the active role. */
  #selectionFailed(role: HomeRole, error: unknown) {
    if (error instanceof NoAnswer && this.#before) {
      toastError(error)
      return this.#turnBack()
    }
    this.#chat.scene.invalidateScene(true)
    this.#chat.scene.cover()
    if (isRefusal(error, ResponseCode.ROLE_EXPIRED)) return this.#expired(role)
    toastError(error)
    this.#letServerDecide()
  }

  /** Without a network the previous role is shown again, until the next connection confirms or replaces it. */
  #turnBack() {
    const { scene, socket } = this.#chat
    const before = this.#before
    this.#turnTo({ roleId: before }, 'givenUp')
    background(scene.stored.restoreRoleSwitchCache(before), 'look for the stored scene')
    if (socket.isConnected) this.#askServer()
  }

  /** Tells the user that the role has expired, then switches to a usable one. */
  #expired(role: HomeRole) {
    this.#enter('givenUp')
    if (!this.#chat.roles.handleRoleExpired(role)) return this.#letServerDecide()
    const goOn = () => {
      const { roleList, currentRoleId } = this.#model
      // Another role's scene may have come while the alert was open.
      if (!sameId(currentRoleId, role.roleId)) return
      const usable = roleList.find(one => one.roleStatus === 1 && !sameId(one.roleId, role.roleId))
      if (usable) background(this.#select(usable), 'turn to a usable role')
      else this.#letServerDecide()
    }
    this.#waiting.own(this.#onceAlertsAreClosed(goOn))
  }

  /** If another alert replaces the current one, waits until that one is closed. */
  #onceAlertsAreClosed(run: () => void) {
    return when(() => !this.#chat.sharedAlert.isShown, run)
  }

  // From another screen

  async onStartChatWithRole({
    roleId,
    characterName,
    activated,
  }: AppEventPayloads['START_CHAT_WITH_ROLE'][0]): Promise<void> {
    const { composer } = this.#chat
    const isTalking =
      sameId(roleId, this.#model.currentRoleId) && this.#model.chatStatus !== ChatStatus.ROLE_EXPIRED
    if (!roleId || isTalking) return
    const known = this.#model.roleList.find(role => sameId(role.roleId, roleId))
    const role = { ...known, roleId, characterName: characterName || known?.characterName }
    if (composer.showInputBar) composer.closeInputBar()
    Keyboard.dismiss()
    composer.setKeyboardVisible(false)

    this.#turnTo(role)
    this.#chat.scene.cover()
    await this.#chat.leaveConversation()
    if (!sameId(this.target, roleId)) return
    if (activated) this.#waiting.after(WAIT_FOR_SERVER, () => this.#syncTarget(role))
    else this.#syncTarget(role)
  }

  /** Activates the role and requests its scene, unless the scene has arrived. */
  #syncTarget = action((role: HomeRole) => {
    const isThere = () => this.#chat.scene.handshake.isConfirmed
    if (isThere()) return this.ensureConfirmed()
    this.#enter('pending')
    const activated = this.#activate(
      role,
      isActivated => {
        if (!isActivated) return this.#askWhetherToRetry(role)
        this.#askServer()
        this.#waiting.after(WAIT_FOR_SCENE, () =>
          isThere() ? this.ensureConfirmed() : this.#askWhetherToRetry(role),
        )
      },
      error => {
        if (isRefusal(error, ResponseCode.ROLE_EXPIRED)) this.#expired(role)
        else this.#askWhetherToRetry(role)
      },
    )
    background(activated, 'activate the role')
  })

  #askWhetherToRetry(role: HomeRole) {
    const { sharedAlert } = this.#chat
    this.#waiting.clear()
    const closeQuestion = sharedAlert.showAlert({
      title: t('common.title.reminder'),
      message: FitStr('加载失败，请重试'),
      confirmText: t('chat.text.retry'),
      cancelText: t('common.title.cancel'),
      onConfirm: () => this.#syncTarget(role),
    })
    this.#waiting.own(closeQuestion)
    this.#waiting.own(this.#onceAlertsAreClosed(this.#letServerDecide))
  }

  // Leaving the decision to the server

  /** Gives up the switch, and shows whichever role is active on the server. */
  #letServerDecide = action(() => {
    if (!this.#chat.socket.isConnected && this.#before) return this.#turnBack()
    this.#enter('givenUp')
    // The role of the failed switch was moved to the front of the list.
    this.#chat.roles.list.moveRoleToFront(this.#before)
    this.#askServer()
  })

  #askServer() {
    const { socket, scene, connection } = this.#chat
    if (!socket.isConnected) return background(connection.initializeVirtualDeviceAndConnect(), 'connect')
    socket.sendReadyNew()
    scene.requests.waitForScenePush()
  }

  reset() {
    this.#activating.cancel()
    this.#before = ''
    this.chosenRole = undefined
    this.#enter('confirmed')
  }
}
