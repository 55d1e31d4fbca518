import { makeAutoObservable, runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog, shortId } from '../../../core/log'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { DeviceStore } from '../../../services/devices/DeviceStore'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { toastError } from '../../../services/Toast'
import { getOrCreateClientId } from './clientId'

const log = createLog('VirtualDeviceVM')

interface VirtualDeviceReply {
  toySn?: string
  macId?: string
  bound?: boolean
  userId?: Id
  userToyId?: string
  defaultRoleId?: Id
}

/** The badge as which the phone takes part in the chat: who it is, and to whom the server has bound it. */
export class VirtualDeviceVM {
  /** With this the chat socket knows the phone. */
  macId = ''
  /** The serial number, as device requests name it. */
  toySn = ''
  userToyId = ''
  bound = false
  /** For a guest the server keeps a user of its own. */
  boundUserId: Id | null = null
  /** The role that the server proposes. */
  defaultRoleId: Id | null = null
  #updating?: Promise<boolean>
  readonly #naming = new Latest()

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Asks the server who this phone is; makes it known if it is new. */
  async ensureVirtualDevice(signal?: AbortSignal): Promise<void> {
    const token = UserCenter.authToken()
    const clientId = await getOrCreateClientId()
    const reply = await ApiClient.doPostRequest<VirtualDeviceReply>(
      '/api/user/userToyDevice/authDeviceLoginEncrypt',
      { clientId, source: 'app', params_encrypt: true },
      undefined,
      signal,
    )
    if (signal?.aborted) throw new Error('Device authentication cancelled')
    // Somebody has signed in or out meanwhile: this was about the person before.
    if (UserCenter.authToken() !== token) return this.ensureVirtualDevice(signal)
    const device = reply.data ?? {}
    DeviceListService.setVirtualDevice({ ...device, clientId })
    runInAction(() => {
      this.macId = device.macId ?? ''
      this.toySn = device.toySn ?? ''
      this.userToyId = device.userToyId ?? ''
      this.bound = Boolean(device.bound)
      this.boundUserId = device.userId ?? null
      this.defaultRoleId = device.defaultRoleId || null
    })
    log.info('known to the server', { device: shortId(this.macId), bound: this.bound })
  }

  /** The same for callers that can go on with what is known: tells only whether it worked. */
  updateVirtualDevice(): Promise<boolean> {
    this.#updating ??= this.ensureVirtualDevice()
      .then(() => true)
      .catch(error => {
        log.error('not updated', { error })
        return false
      })
      .finally(() => {
        this.#updating = undefined
      })
    return this.#updating
  }

  /** The user has left: what the server said of the device was about them. */
  forgetUser() {
    const { clientId, toySn, macId } = DeviceListService.getVirtualDevice()
    DeviceListService.setVirtualDevice({ clientId, toySn, macId })
    this.userToyId = ''
    this.bound = false
    this.boundUserId = null
    this.defaultRoleId = null
  }

  /** Whether a role can be activated for this user. A guest needs no binding. */
  isReadyFor(userId: Id): boolean {
    return UserCenter.isNotLogin() || (this.userToyId !== '' && sameId(this.boundUserId, userId))
  }

  /** After a login the server binds the device to the user: look, and look once more. */
  async ensureVirtualDeviceForCurrentUser(): Promise<void> {
    const userId = UserCenter.userId()
    for (let tries = 2; tries > 0; tries--) {
      const isSameUser = UserCenter.isLogin() && UserCenter.userId() === userId
      if (!isSameUser || (this.bound && this.isReadyFor(userId))) return
      await this.updateVirtualDevice()
    }
  }

  /** The phone becomes the device that the rest of the app works with. */
  async syncDeviceManager(): Promise<void> {
    const synchronised = this.#naming.run(
      () => DeviceListService.getDevices(),
      devices => {
        const phone = devices.find(({ toySn }) => toySn === this.toySn)
        if (!phone) throw new Error('The phone is not among the devices')
        DeviceStore.setDevicesList([phone], { targetToySn: this.toySn })
      },
      UserCenter.isLogin,
    )
    await synchronised.catch(error => {
      log.warn('devices not synchronised', { error })
      // Each connection tries again: without a network there is nothing to tell.
      if (!(error instanceof NoAnswer)) toastError('同步设备信息失败')
    })
  }

  /** Nothing starts it again. */
  end() {
    this.#naming.cancel()
  }
}
