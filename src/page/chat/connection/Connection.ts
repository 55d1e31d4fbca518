import { action, makeAutoObservable, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { withTimeout } from '../../../core/withTimeout'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { errorText, toastError } from '../../../services/Toast'
import { WS_RECONNECT_DELAY_MS } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import { ColdStart } from './ColdStart'
import { DeviceBinding } from './DeviceBinding'

const log = createLog('Connection')

const NOT_READY = '虚拟设备初始化失败'

/** A connection that is back after one retry isn't reported to the user as lost. */
const AWAY_AFTER = 5 * SECOND

/**
 * Longest wait for the stored scene before the socket opens. Without a scene to offer, the server prepares the whole
 * first scene again.
 */
const STORED_SCENE_TIMEOUT = SECOND

/** Registers the phone as a virtual device and connects it; retries a cold start. */
export class Connection {
  readonly #chat
  #initialization?: Promise<void>
  /** The device has to be bound to its user once the socket is open. */
  #shouldBind = false
  #hasEnded = false
  /** The failure was shown to the user, and isn't shown again until the device is known. */
  #hasTold = false
  /** The server has sent "hello" on this socket. An open socket isn't enough: some servers close it at once. */
  #isGreeted = false
  readonly #life = new Scope()
  #stopWaiting?: () => void
  /** True after five seconds without a "hello": the user is shown as offline. */
  isOffline = false
  /** The server's reason for refusing the device, as text for the user; empty if it is only out of reach. */
  refusal = ''

  readonly binding = new DeviceBinding()
  readonly coldStart: ColdStart

  constructor(chat: Pick<ChatVM, 'clips' | 'connection' | 'device' | 'scene' | 'socket'>) {
    this.#chat = chat
    this.coldStart = new ColdStart(chat)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** After a sign-out: resolves once the server has given the phone a guest user. Until then there is no user id. */
  async welcomeGuest(): Promise<void> {
    const { device } = this.#chat
    device.forgetUser()
    while (!device.getUserId() && !(await device.updateVirtualDevice()))
      await this.#life.pause(WS_RECONNECT_DELAY_MS)
  }

  /** Registers the phone with the server, then opens a new socket. Concurrent calls share one run. */
  initializeVirtualDeviceAndConnect(): Promise<void> {
    this.#initialization ??= this.#initialize().finally(() => {
      this.#initialization = undefined
    })
    return this.#initialization
  }

  async #initialize() {
    if (this.#hasEnded) return
    const { device, scene, socket } = this.#chat
    this.coldStart.begin()
    // On a slow line, too, the last scene is shown after five seconds.
    this.#life.after(AWAY_AFTER, this.#showLast)
    const { signal } = this.coldStart
    try {
      await device.ensureVirtualDevice(signal)
      if (this.#hasEnded || signal?.aborted) return
      this.#shouldBind = !device.bound
      if (!device.macId) throw new Error('设备初始化失败，请重试')
      this.#hasTold = false
      await withTimeout(scene.stored.startRead, STORED_SCENE_TIMEOUT, () => new Error('late')).catch(() => {})
      if (this.#hasEnded || signal?.aborted) return
      socket.setMacIdAndConnect(device.macId)
    } catch (error) {
      if (this.#hasEnded || signal?.aborted) return
      log.error('the virtual device is not ready', { error })
      const isStarting = MarketConfig.isGlobal && !this.coldStart.isCompleted
      this.#setAway()
      // Busy servers give a reason, too.
      const isOutOfReach = error instanceof NoAnswer && (error.isNetworkError || !error.hasWords)
      runInAction(() => (this.refusal = isOutOfReach ? '' : errorText(error, NOT_READY)))
      const isQuiet = isStarting || (error instanceof NoAnswer && this.isOffline)
      if (!isQuiet && !this.#hasTold) toastError(error, NOT_READY)
      this.#hasTold ||= !isQuiet
      // Without a device there is no chat at all.
      this.coldStart.retrySoon(() => !socket.macId)
    }
  }

  /** Repeats the step at which the start-up hangs. */
  resumeStart() {
    const { socket, scene } = this.#chat
    if (this.#initialization)
      background(
        this.#initialization.then(() => this.resumeStart()),
        'resume the start',
      )
    else if (!socket.macId) background(this.initializeVirtualDeviceAndConnect(), 'initialize the device')
    else if (!socket.isConnected) socket.connect()
    else if (!scene.requests.resumeInitialization()) socket.sendReadyNew()
  }

  /** Called with true for each "hello", with false when the socket is lost. */
  setGreeted(isGreeted: boolean) {
    if (isGreeted && !this.#isGreeted) this.#chat.clips.assets.retryMissing()
    this.#isGreeted = isGreeted
    if (!isGreeted) {
      this.#stopWaiting ??= this.#life.after(AWAY_AFTER, this.#setAway)
      return
    }
    this.#stopWaiting?.()
    this.#stopWaiting = undefined
    this.isOffline = false
    this.refusal = ''
  }

  #setAway = action(() => {
    if (this.#isGreeted) return
    this.isOffline = true
    this.#showLast()
  })

  /** Shows the last scene if there is none yet. */
  #showLast = () => background(this.#chat.scene.stored.showLast(), 'show the last scene')

  /** Called when the socket is open. A failed binding is retried at the next opening. */
  async bindVirtualDeviceToServer(): Promise<void> {
    try {
      if (this.#shouldBind) await this.#bind()
    } catch (error) {
      log.error('the device is not bound', { error })
    }
    if (UserCenter.isLogin()) await this.#chat.device.syncDeviceManager()
  }

  async #bind() {
    const { device } = this.#chat
    const { toySn } = device
    if (!toySn || !(await this.binding.pollDeviceOnline(toySn))) return
    if (!device.bound) {
      const userId = device.getUserId()
      await this.binding.bindForGuest(toySn, userId)
      await this.binding.pollBindResult(toySn, userId)
    }
    this.#shouldBind = false
  }

  end() {
    this.#hasEnded = true
    this.#life.end()
    this.binding.end()
    this.coldStart.end()
  }
}
