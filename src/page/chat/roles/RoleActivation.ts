import { runInAction } from 'mobx'
import { type Id, numericId } from '../../../core/ids'
import { UserCenter } from '../../../services/account/UserCenter'
import { activateForGuest, activateRole, bindRole } from '../../../services/roles/activateRole'
import { toastError } from '../../../services/Toast'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'

interface RoleDevice {
  toySn: string
  userToyId: Id
}

/**
 * Activates a role on a device. Resolves with false if it was cancelled or isn't possible; rejects if the server
 * refuses.
 */
export class RoleActivation {
  readonly #chat
  readonly #model: ChatScreenModel

  constructor(chat: Pick<ChatVM, 'device' | 'socket'>, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
  }

  /** Activates a role on this phone. A guest's role becomes the current one only when the server confirms it. */
  activateRoleById = async (roleId: Id, signal?: AbortSignal): Promise<boolean> => {
    const { device, socket } = this.#chat
    // After a sign-in with a bad connection the phone may still be known as the guest's.
    await device.ensureVirtualDeviceForCurrentUser()
    if (signal?.aborted) return false
    // Words to the role would become the guest's.
    if (device.isOthers()) throw new Error('虚拟设备未同步完成，无法激活角色')
    const isActivated = UserCenter.isLogin()
      ? await this.activateRole(device, roleId, signal)
      : await this.#activateForGuest(device, roleId, signal)
    if (isActivated) socket.watchdog.expectAnswer()
    return isActivated
  }

  async #activateForGuest({ userToyId }: RoleDevice, activateRoleId: Id, signal?: AbortSignal) {
    await activateForGuest({ userId: this.#chat.device.getUserId(), userToyId, activateRoleId }, signal)
    return !signal?.aborted
  }

  /** Activates a role on any of the signed-in user's devices. */
  activateRole = async (
    { toySn, userToyId }: RoleDevice,
    roleId: Id,
    signal?: AbortSignal,
  ): Promise<boolean> => {
    if (!userToyId) {
      toastError('userToyId 不能为空')
      return false
    }
    const roleBefore = this.#model.currentRoleId
    await bindRole(toySn, roleId, signal)
    if (signal?.aborted) return false
    await activateRole({ userToyId, activateRoleId: roleId, guest: false }, signal)
    if (signal?.aborted) return false
    // The server may have named another role since, which is newer.
    if (this.#model.currentRoleId === roleBefore)
      runInAction(() => (this.#model.currentRoleId = numericId(roleId)))
    return true
  }
}
