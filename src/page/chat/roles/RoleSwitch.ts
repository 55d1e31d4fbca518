import { action, makeAutoObservable, runInAction, when } from 'mobx'
import { Keyboard } from 'react-native'
import type { AppEventPayloads } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { type Id, numericId, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { RecentWrite } from '../../../services/RecentWrite'
import { isRefusal, NoAnswer } from '../../../services/requests/ApiResponse'
import { ResponseCode } from '../../../services/requests/ResponseCode'
import { toastError } from '../../../services/Toast'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { HomeRole } from '../frames'

const log = createLog('RoleSwitch')

/**
 * The role was activated by the screen that starts the chat: time for the server to send its scene, before it is
 * activated again.
 */
const WAIT_FOR_SERVER = 3.5 * SECOND
/** Longest wait for the activated role's scene; then the user is asked whether to retry. */
const WAIT_FOR_SCENE = 7 * SECOND
/** Time for the server to name a role selected in the panel; then its active role is shown. */
const WAIT_FOR_NAME = 20 * SECOND

/**
 * A role switch by the user. The home shows the new role at once; until the server confirms it, frames about other
 * roles are ignored.
 */
export class RoleSwitch {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly #activating = new LatestTask()
  /** The current time-out, or the question whether to retry. */
  readonly #waiting = new Scope()
  /** The role that the server still has to confirm; empty if there is none. */
  target: Id = ''
  #bound = new RecentWrite<Id>()
  /** A switch was given up, and the server hasn't named the active role since. */
  isUndecided = false
  /** The role that the server named last; shown again if a switch fails without a network. */
  #last: Id = ''
  /** Name of the role that the user selected last: the list may lack it. */
  selectedName = ''

  constructor(chat: ChatVM, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Tells which role is being switched to, by the user or by the server. */
  get switchTitle() {
    const { currentRole, currentRoleId, chosenRoleId } = this.#model
    const isSelected = sameId(currentRoleId, chosenRoleId)
    const roleName = currentRole?.characterName || (isSelected && this.selectedName)
    return roleName
      ? t('chat.switching.title', { values: { roleName } })
      : t('chat.role_switch.default_title')
  }

  /** Whether frames about this role are accepted now. Servers that are behind may still name the role before. */
  isWanted(roleId: Id | undefined) {
    if (this.target) return sameId(roleId, this.target)
    return !this.#bound.overrules(bound => !sameId(roleId, bound), this.#askAgain)
  }

  /** "RoleBind" has named the active role. */
  bound(roleId: Id) {
    this.#bound.confirm(roleId)
  }

  /** The last "RoleBind" no longer counts once another role is chosen. */
  #forgetBound() {
    this.#bound.end()
    this.#bound = new RecentWrite()
  }

  /** Whether "RoleBind" has named this role in the last seconds. If so, the server is asked again after them. */
  wasJustBound(roleId: Id | undefined) {
    return !this.target && this.#bound.overrules(bound => sameId(roleId, bound), this.#askAgain)
  }

  /**
   * Resolves once the server has named the active role: until then the previous role would answer. Also resolves when
   * the connection is lost, as nothing can be sent then.
   */
  async untilNamed(): Promise<void> {
    const { socket } = this.#chat
    await when(() => !this.target)
    // Asks again: a switch may have been given up without asking the server.
    if (this.isUndecided) socket.sendReadyNew()
    await when(() => !this.target && (!this.isUndecided || this.#model.status !== 'connected'))
  }

  /** The server has named the active role. */
  finish() {
    this.giveUp()
    this.isUndecided = false
  }

  /** Ends the switch without a result. */
  giveUp() {
    if (this.target) this.isUndecided = true
    this.target = ''
    this.#waiting.clear()
  }

  /** The server has named the active role. */
  settled(roleId: Id) {
    this.#last = roleId
    this.isUndecided = false
  }

  /** Switches the home to a role, in one change. */
  #turnTo(roleId: Id, name: string) {
    const { scene, connection } = this.#chat
    log.info('to another role', { roleId })
    scene.invalidateScene()
    this.#chat.roles.stopChoosing()
    this.#activating.cancel()
    this.#waiting.clear()
    this.#forgetBound()
    connection.coldStart.finish()
    this.target = roleId
    this.#model.chosenRoleId = roleId
    this.selectedName = name
    this.#model.currentRoleId = roleId
    this.#chat.roles.list.moveRoleToFront(roleId)
  }

  /**
   * False once the server has named a role, or the user has selected another one. A lost connection doesn't end the
   * switch.
   */
  #isHeadingFor({ roleId }: HomeRole) {
    return sameId(this.target, roleId)
  }

  // From the panel

  async onRoleSelected(role: HomeRole): Promise<void> {
    if (!role.roleId || sameId(role.roleId, this.#model.currentRoleId)) return
    await this.#select(role)
  }

  async #select(role: HomeRole): Promise<void> {
    const { scene } = this.#chat
    const roleId = numericId(role.roleId)
    this.#turnTo(roleId, role.characterName ?? '')
    background(scene.stored.restoreRoleSwitchCache(roleId), 'look for the stored scene')
    background(this.#chat.leaveConversation(), 'leave the conversation')
    try {
      await this.#activating.run(
        signal => this.#chat.roles.activation.activateRoleById(roleId, signal),
        isActivated => {
          if (isActivated) this.#waiting.after(WAIT_FOR_NAME, () => this.#letServerDecide())
          else this.#letServerDecide()
        },
        () => this.#isHeadingFor(role),
      )
    } catch (error) {
      runInAction(() => this.#selectionFailed(role, error))
    }
  }

  /** Deletes the stored scene, which would appear again at each attempt, and lets the server name the active role. */
  #selectionFailed(role: HomeRole, error: unknown) {
    log.warn('the role is not activated', { roleId: role.roleId, error })
    if (error instanceof NoAnswer && this.#last) {
      toastError(error)
      return this.#returnToLast()
    }
    this.#chat.scene.invalidateScene(true)
    this.#chat.scene.cover()
    if (isRefusal(error, ResponseCode.ROLE_EXPIRED)) return this.#expired(role)
    toastError(error)
    this.#letServerDecide()
  }

  /** Without a network the previous role is shown again, until the next connection confirms or replaces it. */
  #returnToLast() {
    const { scene, socket } = this.#chat
    const last = this.#last
    this.#turnTo(last, '')
    this.giveUp()
    background(scene.stored.restoreRoleSwitchCache(last), 'look for the stored scene')
    if (socket.isConnected) this.#askServer()
  }

  /** Tells the user that the role has expired, then switches to a usable one. */
  #expired(role: HomeRole) {
    this.giveUp()
    if (!this.#chat.roles.handleRoleExpired(role)) return this.#letServerDecide()
    const goOn = () => {
      const { roleList, currentRoleId } = this.#model
      // Another role may have become active while the alert was open.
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
    const id = numericId(roleId)
    const known = this.#model.roleList.find(role => sameId(role.roleId, id))
    const role = { ...known, roleId: id, characterName: characterName || known?.characterName || '' }
    if (composer.showInputBar) composer.closeInputBar()
    Keyboard.dismiss()
    composer.setKeyboardVisible(false)

    this.#turnTo(id, role.characterName)
    this.#chat.scene.cover()
    await this.#chat.leaveConversation()
    if (!this.#isHeadingFor(role)) return
    if (activated) this.#waiting.after(WAIT_FOR_SERVER, () => this.#syncTarget(role))
    else this.#syncTarget(role)
  }

  /** Activates the role and requests its scene, unless the scene has arrived. */
  #syncTarget(role: HomeRole) {
    const isThere = () => this.#chat.scene.handshake.isConfirmed
    if (!this.#isHeadingFor(role)) return
    if (isThere()) return this.finish()
    this.#waiting.clear()
    const activated = this.#activating.run(
      signal => this.#chat.roles.activation.activateRoleById(role.roleId, signal),
      isActivated => {
        if (!isActivated) return this.#askWhetherToRetry(role)
        this.#askServer()
        this.#waiting.after(WAIT_FOR_SCENE, () => (isThere() ? this.finish() : this.#askWhetherToRetry(role)))
      },
      () => this.#isHeadingFor(role),
    )
    activated.catch(
      action(error => {
        log.warn('the role is not activated', { roleId: role.roleId, error })
        if (isRefusal(error, ResponseCode.ROLE_EXPIRED)) this.#expired(role)
        else this.#askWhetherToRetry(role)
      }),
    )
  }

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
    if (!this.#chat.socket.isConnected && this.#last) return this.#returnToLast()
    this.giveUp()
    // The role of the failed switch was moved to the front of the list.
    this.#chat.roles.list.moveRoleToFront(this.#last)
    this.#askServer()
  })

  /** A new connection asks anyway. */
  #askAgain = () => {
    if (this.#chat.socket.isConnected) this.#askServer()
  }

  #askServer() {
    const { socket, scene, connection } = this.#chat
    if (!socket.isConnected) return background(connection.initializeVirtualDeviceAndConnect(), 'connect')
    socket.sendReadyNew()
    scene.requests.waitForScenePush()
  }

  reset() {
    this.#activating.cancel()
    this.#last = ''
    this.selectedName = ''
    this.#forgetBound()
    this.finish()
  }
}
