import { action, makeAutoObservable, runInAction, when } from 'mobx'
import { Keyboard } from 'react-native'
import type { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import type { AppEventPayloads } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { type Id, numericId, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { isRefusal, NoAnswer } from '../../../services/requests/ApiResponse'
import { ResponseCode } from '../../../services/requests/ResponseCode'
import { toastError } from '../../../services/Toast'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Composer } from '../composer/Composer'
import type { Connection } from '../connection/Connection'
import type { HomeRole } from '../frames'
import type { Scene } from '../scene/Scene'
import type { ChatSocket } from '../socket/ChatSocket'
import type { Roles } from './Roles'

const log = createLog('RoleSwitch')

/** Who started the chat has told the server already: so long its answer may take. */
const WAIT_FOR_SERVER = 3.5 * SECOND
/** After that the user is asked whether to try again. */
const WAIT_FOR_SCENE = 7 * SECOND
/** So long the server may take to name a role of the panel. Then the role that is active comes back. */
const WAIT_FOR_NAME = 20 * SECOND

export interface RoleSwitchHost {
  readonly model: ChatScreenModel
  readonly socket: Pick<ChatSocket, 'isConnected' | 'sendReadyNew'>
  readonly connection: Pick<Connection, 'coldStart' | 'initializeVirtualDeviceAndConnect'>
  readonly scene: Pick<
    Scene,
    'isConfirmed' | 'invalidateScene' | 'cover' | 'restoreRoleSwitchCache' | 'requests'
  >
  readonly composer: Pick<Composer, 'closeInputBar' | 'setKeyboardVisible' | 'showInputBar'>
  readonly sharedAlert: Pick<ScreenAlert, 'showAlert' | 'isShown'>
  /** What was said, and what wasn't sent, was meant for the role before. */
  leaveConversation(): Promise<void>
}

/** What the rest of the roles does for it. */
type RoleSwitchOwner = Pick<Roles, 'activation' | 'list' | 'stopChoosing' | 'handleRoleExpired'>

/**
 * The user's own way to another role. The home turns to it at once; until the server names it too, what the server
 * says about other roles is not heard.
 */
export class RoleSwitch {
  readonly #chat: RoleSwitchHost
  readonly #owner: RoleSwitchOwner
  readonly #activating = new Latest()
  /** Until the server answers; also the question to the user when it doesn't. */
  readonly #waiting = new Scope()
  /** The role that the server still has to name; empty when there is none. */
  target: Id = ''
  /** The user's wish was given up, and the server hasn't said since who is active. */
  isUndecided = false
  /** Whom the server named last: there the home returns when nobody else can come. */
  #last: Id = ''
  /** Over the way to another role. */
  switchTitle = ''

  constructor(chat: RoleSwitchHost, owner: RoleSwitchOwner) {
    this.#chat = chat
    this.#owner = owner
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Whether word about a role may be heard now. */
  isWanted(roleId: Id | undefined) {
    return !this.target || sameId(roleId, this.target)
  }

  /**
   * Resolves once the server has said who is active: until then the role before would answer whatever is said. Without a
   * connection it resolves too, and nothing that is said arrives.
   */
  async untilNamed(): Promise<void> {
    const { model, socket } = this.#chat
    await when(() => !this.target)
    // Not each way to give up ends in a question.
    if (this.isUndecided) socket.sendReadyNew()
    await when(() => !this.target && (!this.isUndecided || model.status !== 'connected'))
  }

  /** The server has said who is active. */
  finish() {
    this.giveUp()
    this.isUndecided = false
  }

  /** The wish counts no more. */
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

  /** Turns the home to a role, in one change. */
  #turnTo(roleId: Id, name: string) {
    const { model, scene, connection } = this.#chat
    log.info('to another role', { roleId })
    scene.invalidateScene()
    this.#owner.stopChoosing()
    this.#activating.cancel()
    this.#waiting.clear()
    connection.coldStart.finish()
    this.target = roleId
    model.chosenRoleId = roleId
    this.switchTitle = name && t('chat.switching.title', { values: { roleName: name } })
    model.currentRoleId = roleId
    this.#owner.list.moveRoleToFront(roleId)
  }

  /** Until the server has named the role, or something else was chosen. A lost connection changes nothing about it. */
  #isHeadingFor({ roleId }: HomeRole) {
    return sameId(this.target, roleId)
  }

  // From the panel

  async onRoleSelected(role: HomeRole): Promise<void> {
    const { model } = this.#chat
    if (model.scenePreview || !role.roleId || sameId(role.roleId, model.currentRoleId)) return
    await this.#select(role)
  }

  async #select(role: HomeRole): Promise<void> {
    const { scene } = this.#chat
    const roleId = numericId(role.roleId)
    this.#turnTo(roleId, role.characterName ?? '')
    background(scene.restoreRoleSwitchCache(roleId), 'look for the stored scene')
    background(this.#chat.leaveConversation(), 'leave the conversation')
    try {
      await this.#activating.run(
        signal => this.#owner.activation.activateRoleById(roleId, signal),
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

  /** The stored scene would come back at each switch, and the home must not stay deaf to the role that is active. */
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

  /** Without a network nobody else can come: the role before is there as she was. The next connection tells more. */
  #returnToLast() {
    const { scene, socket } = this.#chat
    const last = this.#last
    this.#turnTo(last, '')
    this.giveUp()
    background(scene.restoreRoleSwitchCache(last), 'look for the stored scene')
    if (socket.isConnected) this.#askServer()
  }

  /** The user reads why, then another role takes over. */
  #expired(role: HomeRole) {
    this.giveUp()
    const isTold = this.#owner.handleRoleExpired(role, {
      callback: () => {
        const { roleList, currentRoleId } = this.#chat.model
        // Another role may have come while the user was reading.
        if (!sameId(currentRoleId, role.roleId)) return
        const usable = roleList.find(one => one.roleStatus === 1 && !sameId(one.roleId, role.roleId))
        if (usable) background(this.#select(usable), 'turn to a usable role')
        else this.#letServerDecide()
      },
    })
    if (!isTold) this.#letServerDecide()
  }

  // From another screen

  async onStartChatWithRole({
    roleId,
    characterName,
    activated,
  }: AppEventPayloads['START_CHAT_WITH_ROLE'][0]): Promise<void> {
    const { model, composer } = this.#chat
    const isTalking = sameId(roleId, model.currentRoleId) && model.chatStatus !== ChatStatus.ROLE_EXPIRED
    if (!roleId || isTalking) return
    const id = numericId(roleId)
    const known = model.roleList.find(role => sameId(role.roleId, id))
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

  /** Activates the role and asks for its scene, unless that is there already. */
  #syncTarget(role: HomeRole) {
    const isThere = () => this.#chat.scene.isConfirmed
    if (!this.#isHeadingFor(role)) return
    if (isThere()) return this.finish()
    this.#waiting.clear()
    const activated = this.#activating.run(
      signal => this.#owner.activation.activateRoleById(role.roleId, signal),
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
    // Another alert may have taken its place: that has to go first.
    this.#waiting.own(
      when(
        () => !sharedAlert.isShown,
        () => this.#letServerDecide(),
      ),
    )
  }

  // When the server knows better

  /** Gives the wish up: whichever role is active for the server is taken. */
  #letServerDecide = action(() => {
    if (!this.#chat.socket.isConnected && this.#last) return this.#returnToLast()
    this.giveUp()
    // Not the role that didn't come.
    this.#owner.list.moveRoleToFront(this.#last)
    this.#askServer()
  })

  #askServer() {
    const { socket, scene, connection } = this.#chat
    if (!socket.isConnected) return background(connection.initializeVirtualDeviceAndConnect(), 'connect')
    socket.sendReadyNew()
    scene.requests.waitForScenePush()
  }

  /** The chat drops its role. */
  reset() {
    this.#activating.cancel()
    this.#last = ''
    this.switchTitle = ''
    this.finish()
  }
}
