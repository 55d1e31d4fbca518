import { makeAutoObservable, observable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { fieldsOf, NoAnswer } from '../../../services/requests/ApiResponse'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { fetchHome } from '../../../services/roles/fetchHome'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { HomeRole } from '../frames'
import { RoleAvatarCache } from './RoleAvatarCache'

/** Numbers the requests for the list, so that an old reply can't overwrite a newer one. */
type ListTicket = number

/** The roles of the home screen. The newest list wins, whether it was requested or pushed. */
export class RoleList {
  readonly #model: ChatScreenModel
  #lastTicket: ListTicket = 0
  #committed: ListTicket = 0
  /** Ids of roles whose removal the server hasn't answered yet. */
  readonly removing = observable.set<string>()
  isRolePanelEditing = false
  isRolePanelExpanded = false

  constructor(model: ChatScreenModel) {
    this.#model = model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Call before a request whose reply may become the list. */
  takeTicket(): ListTicket {
    this.#lastTicket += 1
    return this.#lastTicket
  }

  /** False while a request for the list is in flight, and after it has failed. */
  isCurrent() {
    return this.#committed === this.#lastTicket
  }

  /** False once a newer list or change was committed. */
  canCommit(ticket: ListTicket) {
    return ticket >= this.#committed
  }

  /** Replaces the list, unless a newer one was committed. Without a ticket this one counts as the newest. */
  commit(roles: HomeRole[], ticket: ListTicket = this.takeTicket()): boolean {
    if (!this.canCommit(ticket)) return false
    this.#committed = ticket
    this.#model.roleList = roles
    background(RoleAvatarCache.prefetchRoles(roles), 'load the role pictures')
    return true
  }

  /** Like `commit`, but keeps the current order; new roles are appended. */
  merge(roles: readonly HomeRole[], ticket?: ListTicket): boolean {
    const incoming = new Map(roles.map(role => [String(role.roleId), role]))
    const kept = this.#model.roleList.flatMap(({ roleId }) => {
      const role = incoming.get(String(roleId))
      incoming.delete(String(roleId))
      return role ?? []
    })
    return this.commit([...kept, ...incoming.values()], ticket)
  }

  moveRoleToFront(roleId: Id) {
    const { roleList } = this.#model
    const role = roleList.find(one => sameId(one.roleId, roleId))
    if (role && role !== roleList[0]) this.#model.roleList = [role, ...roleList.filter(one => one !== role)]
  }

  /** Requests the list without changing it. Throws `NoAnswer` while the guest's id is unknown. */
  async getGuestRoleList(userId: Id | null, signal?: AbortSignal): Promise<HomeRole[]> {
    const guest = UserCenter.isNotLogin()
    if (guest && !userId) throw new NoAnswer()
    const query = {
      userId,
      guest,
      avatarImageSizeType: ImageUrlUtil.getCompressParams(100),
      characterTransparentImageSizeType: ImageUrlUtil.getCompressParams(326),
    }
    return (await fetchHome<HomeRole>(query, signal)).roleList ?? []
  }

  async updateRoleList(userId: Id | null, failed: (error: unknown) => void = toastLoadError): Promise<void> {
    if (UserCenter.isNotLogin() && !userId) return
    const isSameUser = UserCenter.sameUserCheck()
    const ticket = this.takeTicket()
    try {
      const roles = await this.getGuestRoleList(userId)
      if (isSameUser()) this.commit(roles, ticket)
    } catch (error) {
      failed(error)
    }
  }

  // The panel

  onToggleRolePanelExpanded() {
    this.stopEditing()
    this.isRolePanelExpanded = !this.isRolePanelExpanded
  }

  get #canEdit() {
    return UserCenter.isLogin() && this.isRolePanelExpanded && this.#model.chatStatus !== ChatStatus.SWITCHING
  }

  get canStartEditing() {
    return !this.isRolePanelEditing && this.#canEdit && this.#model.roleList.length > 1
  }

  /** Returns whether editing has begun. */
  startEditing(): boolean {
    if (!this.canStartEditing) return false
    this.isRolePanelEditing = true
    return true
  }

  stopEditing() {
    this.isRolePanelEditing = false
  }

  canRemoveRole(roleId: Id): boolean {
    const { currentRoleId, roleList } = this.#model
    return (
      this.#canEdit &&
      this.isRolePanelEditing &&
      !this.removing.has(String(roleId)) &&
      !sameId(roleId, currentRoleId) &&
      roleList.some(role => sameId(role.roleId, roleId))
    )
  }

  /** Removes a role from the home screen; the chat history stays. */
  async removeRole(roleId: Id): Promise<void> {
    if (!this.canRemoveRole(roleId)) return
    const isSameUser = UserCenter.sameUserCheck()
    const isWanted = () => isSameUser() && !sameId(this.#model.currentRoleId, roleId)
    this.removing.add(String(roleId))
    try {
      const userId = UserCenter.userId()
      const params = { userId, roleId, guest: false }
      const reply = await verifyOnFailure(
        ApiClient.mutate<{ success?: boolean }>('/api/user/hideHomeRole', params),
        async () => (await this.getGuestRoleList(userId)).every(role => !sameId(role.roleId, roleId)),
      )
      if (reply && fieldsOf(reply).success === false) throw reply
      if (!isWanted()) return
      runInAction(() => this.commit(this.#model.roleList.filter(role => !sameId(role.roleId, roleId))))
      toast('删除成功')
    } catch (error) {
      if (isWanted()) toastError(error, '移除失败，请稍后重试')
    } finally {
      runInAction(() => this.removing.delete(String(roleId)))
    }
  }
}
