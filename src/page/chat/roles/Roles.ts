import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { type Id, numericId, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { HapticModule } from '../../../native/haptics'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { ChatStatus } from '../ChatConstants'
import type { Connection } from '../connection/Connection'
import type { HomeRole } from '../frames'
import type { Scene } from '../scene/Scene'
import { ActiveRoleChoice, type ActiveRoleChoiceHost } from './ActiveRoleChoice'
import { saveLastActiveRole } from './lastActiveRole'
import { RoleActivation, type RoleActivationHost } from './RoleActivation'
import { RoleBinding, type RoleBindingHost } from './RoleBinding'
import { RoleList } from './RoleList'
import { RoleSwitch, type RoleSwitchHost } from './RoleSwitch'

const log = createLog('Roles')

/** A server that names no role may be about to. */
const LOOK_AGAIN_AFTER = 5 * SECOND

/** What this part may ask of the home store. */
interface RolesHost extends RoleSwitchHost, ActiveRoleChoiceHost, RoleActivationHost, RoleBindingHost {
  readonly socket: RoleSwitchHost['socket'] & RoleBindingHost['socket'] & RoleActivationHost['socket']
  readonly connection: ActiveRoleChoiceHost['connection'] &
    RoleSwitchHost['connection'] &
    RoleActivationHost['connection'] &
    Pick<Connection, 'welcomeGuest'>
  readonly scene: RoleSwitchHost['scene'] & RoleBindingHost['scene'] & Pick<Scene, 'isCheckingRole'>
  readonly login: RoleBindingHost['login'] & { openLoginModal(): void }
}

/** Which role is active, the list of the others, and the way from one to the next. */
export class Roles {
  readonly #chat: RolesHost
  readonly #choice: ActiveRoleChoice
  readonly #readyList = new Latest()
  readonly #guestRole = new Latest()
  /** False once the list that loads was for a scene or role of the past. */
  #isReadyListWanted = () => false
  readonly #lookAgain = new Scope()
  readonly activation: RoleActivation
  readonly list: RoleList
  readonly switching: RoleSwitch
  readonly #binding: RoleBinding

  constructor(chat: RolesHost) {
    this.#chat = chat
    this.list = new RoleList(chat.model)
    this.activation = new RoleActivation(chat)
    this.#choice = new ActiveRoleChoice(chat, this)
    this.switching = new RoleSwitch(chat, this)
    this.#binding = new RoleBinding(chat, this)
    makeAutoObservable(this, { activation: false, list: false, switching: false }, { autoBind: true })
  }

  // A role for a home that has none

  async ensureActiveRole(): Promise<void> {
    // A new customer has just chosen one.
    if (!this.#chat.login.newCustomer.pendingRoleId) await this.#choice.ensureActiveRole()
  }

  /** After a login, or when the device is bound. The server may have named a role before, who is left in peace. */
  async ensureFirstRole(): Promise<void> {
    if (!this.#choice.hasChosen()) await this.ensureActiveRole()
  }

  /** The user or the server has chosen. */
  stopChoosing() {
    this.#choice.cancel()
    this.#guestRole.cancel()
    this.#chat.login.newCustomer.cancel()
  }

  /** None could be chosen. The server may have named one meanwhile. */
  showNoRole() {
    const { model } = this.#chat
    if (!model.currentRoleId) model.chatStatus = ChatStatus.NO_ROLE
  }

  activateRoleById(roleId: Id, signal?: AbortSignal) {
    return this.activation.activateRoleById(roleId, signal)
  }

  /** Puts the current role on a badge. */
  activateRole(device: { toySn: string; userToyId: Id }) {
    return this.activation.activateRole(device, this.#chat.model.currentRoleId)
  }

  updateRoleList(failed?: (error: unknown) => void) {
    return this.list.updateRoleList(this.#chat.connection.getUserId(), failed)
  }

  /** After a logout: the guest's own list, and a role of it. */
  async guestUpdateRoleListAndEnsureActiveRole(): Promise<void> {
    const { connection, model } = this.#chat
    this.list.commit([])
    const isWelcomed = connection.welcomeGuest()
    await this.#guestRole.run(
      async (signal, wait) => {
        await wait(isWelcomed)
        await wait(this.updateRoleList())
        const [role] = model.roleList
        if (!role) throw new Error('the list is empty or did not come')
        runInAction(() => {
          model.chosenRoleId = role.roleId
        })
        return this.activateRoleById(role.roleId, signal)
      },
      undefined,
      UserCenter.isNotLogin,
    )
  }

  // What the server says

  /** "ready_new" names no active role. It may be about to; if not, one is chosen. */
  noneActive() {
    const { model } = this.#chat
    model.currentRoleId = ''
    this.showNoRole()
    this.#lookAgain.clear()
    this.#lookAgain.after(LOOK_AGAIN_AFTER, () => {
      if (!model.currentRoleId) background(this.ensureActiveRole(), 'choose a role')
    })
  }

  isLoadingReadyRoleList(roleId: Id = this.#chat.model.currentRoleId) {
    const isLoading = this.#readyList.isRunning && this.#isReadyListWanted()
    return isLoading && sameId(this.#chat.model.currentRoleId, roleId)
  }

  /** The list that an older server doesn't send along. False when it didn't come, or is of no interest any more. */
  async loadReadyRoleList(roleId: Id): Promise<boolean> {
    const { connection, scene, model } = this.#chat
    const isSameScene = scene.since()
    this.#isReadyListWanted = () => isSameScene() && sameId(model.currentRoleId, roleId)
    const ticket = this.list.takeTicket()
    try {
      return await this.#readyList.run(
        signal => this.list.getGuestRoleList(connection.getUserId(), signal),
        roles => this.list.merge(roles, ticket),
        this.#isReadyListWanted,
      )
    } catch (error) {
      log.warn('no list of roles: trying again', { error })
      connection.coldStart.retrySoon(() => isSameScene() && scene.isCheckingRole)
      return false
    }
  }

  /** The server has named it. */
  setCurrentRole(roleId: Id) {
    this.#chat.model.currentRoleId = numericId(roleId)
    this.#choice.serverHasChosen()
    this.switching.settled(roleId)
  }

  setSceneRoles(roles: HomeRole[]) {
    this.list.merge(roles)
  }

  saveLastActiveRole(roleId: Id) {
    return saveLastActiveRole(roleId)
  }

  onRoleBind(roleId?: Id) {
    return this.#binding.onRoleBind(roleId)
  }

  // Roles whose time is over

  /** Tells the user where the role can be bought; `callback` runs afterwards. A guest isn't told. */
  handleRoleExpired(role: HomeRole, { callback = () => {} }: { callback?(): void } = {}): boolean {
    background(this.updateRoleList(), 'load the roles')
    if (UserCenter.isNotLogin()) return false
    this.#chat.sharedAlert.showAlert({
      title: t('chat.role_expired.title'),
      message: t('chat.role_expired.message'),
      confirmText: t('home.chat_tips.link'),
      onConfirm: () => {
        openDetail(role)
        callback()
      },
      onClose: callback,
    })
    return true
  }

  onExpiredRolePress(role: HomeRole) {
    this.handleRoleExpired(role)
  }

  onRoleExpiredStatusPress() {
    openDetail(this.#chat.model.currentRole)
  }

  /** The expired role on the home screen was bought. */
  onRoleUnlockSuccess({ roleId }: { roleId: Id }) {
    const { currentRole: role } = this.#chat.model
    if (role && Number(role.roleStatus) === 2 && sameId(role.roleId, roleId))
      background(this.activateRoleById(role.roleId), 'activate the unlocked role')
  }

  // The panel

  onRoleLongPress() {
    if (this.list.startEditing()) HapticModule.impactLight()
  }

  stopEditing() {
    this.list.stopEditing()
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
    else this.#chat.login.openLoginModal()
  }

  // Life

  /** Another person's roles, in another order. */
  signedIn(wasGuest: boolean) {
    this.stopChoosing()
    if (wasGuest) this.list.commit([])
  }

  signedOut() {
    this.stopChoosing()
    this.guestUpdateRoleListAndEnsureActiveRole().catch(error => {
      log.warn('the guest has no role yet', { error })
      if (!this.#chat.model.currentRoleId) this.noneActive()
    })
  }

  /** No role is known to be active, and none is expected. */
  reset() {
    const { model } = this.#chat
    this.switching.reset()
    model.currentRoleId = ''
    model.chosenRoleId = ''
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
