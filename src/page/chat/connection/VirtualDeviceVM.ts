import { makeAutoObservable, runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog, shortId } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { DeviceStore } from '../../../services/devices/DeviceStore'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { toastError } from '../../../services/Toast'
import { getOrCreateClientId } from './clientId'

const log = createLog('VirtualDeviceVM')

/** Polling interval while the server binds the phone to somebody: mostly seconds, but sometimes long. */
export const bindingPollInterval = (asked: number) => (asked < 15 ? 2 : 15) * SECOND

interface VirtualDeviceReply {
  toySn?: string
  macId?: string
  bound?: boolean
  userId?: Id
  userToyId?: string
  defaultRoleId?: Id
}

/** The phone's identity as a badge, and the user to whom the server has bound it. */
export class VirtualDeviceVM {
  /** Identifies the phone on the chat socket. */
  macId = ''
  /** The serial number, used in device requests. */
  toySn = ''
  userToyId = ''
  bound = false
  /** For a guest: the user that the server keeps for this phone. */
  boundUserId: Id | null = null
  /** The role that the server proposes. */
  defaultRoleId: Id | null = null
  #updating?: Promise<boolean>
  readonly #naming = new LatestTask()

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Id of the signed-in user, or of the guest user that the server keeps for this phone. */
  getUserId(): Id | null {
    return UserCenter.userId() || this.boundUserId
  }

  /** Fetches this phone's device from the server, which creates it if necessary. */
  async ensureVirtualDevice(signal?: AbortSignal): Promise<void> {
    const token = UserCenter.authToken()
    const clientId = await getOrCreateClientId()
    const reply = await ApiClient.mutate<VirtualDeviceReply>(
      '/api/user/userToyDevice/authDeviceLoginEncrypt',
      { clientId, source: 'app', params_encrypt: true },
      { signal },
    )
    if (signal?.aborted) throw new Error('Device authentication cancelled')
    // The user has signed in or out meanwhile: the reply describes the binding of the previous session.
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

  /** Like `ensureVirtualDevice`, but resolves with false instead of rejecting. Concurrent calls share one request. */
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

  /** After a sign-out: clears what belonged to the user, keeps the device's ids. */
  forgetUser() {
    const { clientId, toySn, macId } = DeviceListService.getVirtualDevice()
    DeviceListService.setVirtualDevice({ clientId, toySn, macId })
    this.userToyId = ''
    this.bound = false
    this.boundUserId = null
    this.defaultRoleId = null
  }

  /** Whether a role can be activated. A guest needs no binding. */
  isReady(): boolean {
    return UserCenter.isNotLogin() || (this.userToyId !== '' && sameId(this.boundUserId, UserCenter.userId()))
  }

  /** The server keeps the phone for somebody else: after a sign-in, still for its guest. */
  isOthers(): boolean {
    return Boolean(this.boundUserId) && !this.isReady()
  }

  /** The server binds the device a moment after the login, so its state is fetched up to twice. */
  async ensureVirtualDeviceForCurrentUser(): Promise<void> {
    for (let tries = 2; tries > 0; tries--) {
      if (UserCenter.isNotLogin() || (this.bound && this.isReady())) return
      await this.updateVirtualDevice()
    }
  }

  /** Selects the phone's virtual device as the current device of the whole app. */
  async syncDeviceManager(): Promise<void> {
    const synchronised = this.#naming.run(
      () => DeviceListService.getDevices(),
      devices => {
        const phone = devices.find(({ toySn }) => toySn === this.toySn)
        if (!phone) throw new Error('The phone is not among the devices')
        DeviceStore.setDevicesList([phone], { targetToySn: this.toySn })
      },
      UserCenter.sameUserCheck(),
    )
    await synchronised.catch(error => {
      log.warn('devices not synchronised', { error })
      // No message when offline, or while the phone is still its guest's: the request will be repeated.
      if (!(error instanceof NoAnswer) && this.isReady()) toastError('同步设备信息失败')
    })
  }

  end() {
    this.#naming.cancel()
  }
}
