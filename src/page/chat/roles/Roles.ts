import { makeAutoObservable, runInAction, when } from 'mobx'
import { background } from '../../../core/background'
import { type Id, numericId, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { HapticModule } from '../../../native/haptics'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { type HomeRole, isExpired } from '../frames'
import { ActiveRoleChoice } from './ActiveRoleChoice'
import { NewCustomerRole } from './NewCustomerRole'
import { RoleActivation } from './RoleActivation'
import { RoleBinding } from './RoleBinding'
import { RoleList } from './RoleList'
import { RoleSwitch } from './RoleSwitch'

const log = createLog('Roles')

/** A server that names no active role may do so shortly after. */
const LOOK_AGAIN_AFTER = 5 * SECOND

/** The active role, the list of roles, and switching between them. */
export class Roles {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly #choice: ActiveRoleChoice
  readonly #readyList = new LatestTask()
  readonly #guestRole = new LatestTask()
  /** False once the list being loaded belongs to an earlier scene or role. */
  #isReadyListWanted = () => false
  readonly #lookAgain = new Scope()
  readonly activation: RoleActivation
  readonly list: RoleList
  readonly switching: RoleSwitch
  readonly binding: RoleBinding
  readonly newCustomer: NewCustomerRole

  constructor(chat: ChatVM, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
    this.list = new RoleList(model)
    this.activation = new RoleActivation(chat, model)
    this.#choice = new ActiveRoleChoice(chat, model)
    this.switching = new RoleSwitch(chat, model)
    this.binding = new RoleBinding(chat)
    this.newCustomer = new NewCustomerRole(chat)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  // When the home has no role

  async ensureActiveRole(): Promise<void> {
    const hasJustChosen = this.newCustomer.pendingRoleId || this.switching.target
    if (!hasJustChosen) await this.#choice.ensureActiveRole()
  }

  /** Called after a login and when the device is bound. Keeps a role that the server has named before. */
  async ensureFirstRole(): Promise<void> {
    if (!this.#choice.hasChosen()) await this.ensureActiveRole()
  }

  /** The user or the server has chosen a role: cancels the automatic choice. */
  stopChoosing() {
    this.#choice.cancel()
    this.#guestRole.cancel()
    this.newCustomer.cancel()
  }

  /** Shows the state "no role", unless the server has named one meanwhile. */
  showNoRole() {
    if (!this.#model.currentRoleId) this.#model.show(ChatStatus.NO_ROLE)
  }

  /** Activates the current role on a badge. */
  activateRole(device: { toySn: string; userToyId: Id }) {
    return this.activation.activateRole(device, this.#model.currentRoleId)
  }

  updateRoleList(failed?: (error: unknown) => void) {
    return this.list.updateRoleList(this.#chat.device.getUserId(), failed)
  }

  /** After a sign-out: loads the guest's roles and activates the first. */
  async guestUpdateRoleListAndEnsureActiveRole(): Promise<void> {
    const { connection } = this.#chat
    this.list.commit([])
    const isWelcomed = connection.welcomeGuest()
    await this.#guestRole.run(
      async (signal, wait) => {
        await wait(isWelcomed)
        await wait(this.updateRoleList())
        const [role] = this.#model.roleList
        if (!role) throw new Error('the list is empty or did not come')
        runInAction(() => (this.#model.chosenRoleId = role.roleId))
        return this.activation.activateRoleById(role.roleId, signal)
      },
      undefined,
      UserCenter.isNotLogin,
    )
  }

  // Frames from the server

  /**
   * "ready_new" names no active role. If none follows within five seconds, one is chosen, but not while another page
   * covers the home: a new customer may be choosing there.
   */
  noneActive() {
    this.#model.currentRoleId = ''
    this.showNoRole()
    this.#lookAgain.clear()
    const choose = () => {
      if (!this.#model.currentRoleId) background(this.ensureActiveRole(), 'choose a role')
    }
    this.#lookAgain.after(LOOK_AGAIN_AFTER, () => this.#lookAgain.own(when(this.#chat.isHomeVisible, choose)))
  }

  isLoadingReadyRoleList(roleId: Id = this.#model.currentRoleId) {
    const isLoading = this.#readyList.isRunning && this.#isReadyListWanted()
    return isLoading && sameId(this.#model.currentRoleId, roleId)
  }

  /**
   * Loads the list for an older server, which doesn't send it. Resolves with false if that fails or the role has
   * changed.
   */
  async loadReadyRoleList(roleId: Id): Promise<boolean> {
    const { device, connection, scene } = this.#chat
    const isSameScene = scene.handshake.since()
    this.#isReadyListWanted = () => isSameScene() && sameId(this.#model.currentRoleId, roleId)
    const ticket = this.list.takeTicket()
    try {
      return await this.#readyList.run(
        signal => this.list.getGuestRoleList(device.getUserId(), signal),
        roles => this.list.merge(roles, ticket),
        this.#isReadyListWanted,
      )
    } catch (error) {
      log.warn('no list of roles: trying again', { error })
      connection.coldStart.retrySoon(() => isSameScene() && scene.handshake.roleCheck === 'running')
      return false
    }
  }

  /** Called when the server has named the active role. */
  setCurrentRole(roleId: Id) {
    this.#model.currentRoleId = numericId(roleId)
    this.#choice.serverHasChosen()
  }

  // Expired roles

  /** Tells the user that the role has expired, and where to buy it. Returns false for a guest, who isn't told. */
  handleRoleExpired(role: HomeRole): boolean {
    background(this.updateRoleList(), 'load the roles')
    if (UserCenter.isNotLogin()) return false
    this.#chat.sharedAlert.showAlert({
      title: t('chat.role_expired.title'),
      message: t('chat.role_expired.message'),
      confirmText: t('home.chat_tips.link'),
      onConfirm: () => openDetail(role),
    })
    return true
  }

  onRoleExpiredStatusPress() {
    openDetail(this.#model.currentRole)
  }

  /** The expired role on the home screen was bought. */
  onRoleUnlockSuccess({ roleId }: { roleId: Id }) {
    const { currentRole: role } = this.#model
    if (role && isExpired(role) && sameId(role.roleId, roleId))
      background(this.activation.activateRoleById(role.roleId), 'activate the unlocked role')
  }

  // The panel

  onRoleLongPress() {
    if (this.list.startEditing()) HapticModule.impactLight()
  }

  onRemoveRolePress({ roleId }: HomeRole) {
    if (!this.list.canRemoveRole(roleId) || this.#chat.sharedAlert.isShown) return
    this.#chat.sharedAlert.showAlert({
      title: t('chat.remove_role.title'),
      message: t('chat.remove_role.message'),
      confirmText: t('common.btn.ok'),
      cancelText: t('common.title.cancel'),
      onConfirm: () => background(this.list.removeRole(roleId), 'remove the role'),
    })
  }

  onPressAddRole() {
    this.list.stopEditing()
    if (UserCenter.isLogin()) Router.gotoPage('SquarePage')
    else this.#chat.openLogin()
  }

  // Life cycle

  /** A guest's list isn't kept: the user may have other roles in another order. */
  signedIn() {
    this.stopChoosing()
    this.list.commit([])
  }

  signedOut() {
    this.stopChoosing()
    this.list.stopEditing()
    this.guestUpdateRoleListAndEnsureActiveRole().catch(error => {
      log.warn('the guest has no role yet', { error })
      if (!this.#model.currentRoleId) this.noneActive()
    })
  }

  reset() {
    this.switching.reset()
    this.#model.currentRoleId = ''
    this.#model.chosenRoleId = ''
  }

  end() {
    this.stopChoosing()
    this.switching.reset()
    this.#lookAgain.end()
    this.#readyList.cancel()
  }
}

function openDetail(role: HomeRole | undefined) {
  const { characterNo, roleId } = role ?? {}
  if (characterNo && roleId) Router.gotoPage('RoleDetailNewPage', { characterNo, roleId })
}
