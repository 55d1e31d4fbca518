import { action, makeAutoObservable, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { inTime } from '../../../core/inTime'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { errorWords, toastError } from '../../../services/Toast'
import { WS_RECONNECT_DELAY_MS } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatSocket } from '../socket/ChatSocket'
import { ColdStart } from './ColdStart'
import { DeviceBinding } from './DeviceBinding'
import { VirtualDeviceVM } from './VirtualDeviceVM'

const log = createLog('Connection')

const NOT_READY = '虚拟设备初始化失败'

/** A connection that comes back at the second try is none of the user's business. */
const AWAY_AFTER = 5 * SECOND

/** The stored scene is mostly there before the device is known. Without it the server begins a whole first start. */
const LONGEST_LOOK = SECOND

/** What this part may ask of the home store. */
interface ConnectionHost {
  readonly model: ChatScreenModel
  readonly socket: Pick<
    ChatSocket,
    'macId' | 'isConnected' | 'connect' | 'setMacIdAndConnect' | 'sendReadyNew'
  >
  readonly scene: {
    /** The look for a stored scene, whose receipt "ready_new" offers. */
    readonly startRead: Promise<void>
    /** Shows the scene of the last time where there is none yet. */
    showLast(): Promise<void>
    readonly requests: {
      /** Goes on with a first scene that is awaited. False when none is. */
      resumeInitialization(): boolean
    }
    /** From 0 to 1. */
    readonly first: { readonly roleInitializationProgress: number }
  }
}

/** Gets the phone's virtual device and connects it; retries a cold start. */
export class Connection {
  readonly #chat: ConnectionHost
  #initialization?: Promise<void>
  /** The device still has to be bound to its user, once the socket is open. */
  #shouldBind = false
  #hasEnded = false
  /** The user knows that it doesn't work at the moment. */
  #hasTold = false
  /** The server has greeted on this socket. Some take a socket and close it at once. */
  #isThere = false
  readonly #life = new Scope()
  #stopWaiting?: () => void
  /** The server has been out of reach for a while. */
  isAway = false
  /** While it refuses the phone: why, for people to read. Empty if it is merely out of reach. */
  refusal = ''

  readonly virtualDevice = new VirtualDeviceVM()
  readonly binding = new DeviceBinding()
  readonly coldStart = new ColdStart({
    resumeStart: () => this.#resumeStart(),
    isAlmostThere: () => this.#chat.scene.first.roleInitializationProgress >= 1,
  })

  constructor(chat: ConnectionHost) {
    this.#chat = chat
    makeAutoObservable(this, { virtualDevice: false, binding: false, coldStart: false }, { autoBind: true })
  }

  /** The signed-in user, or the one that the server keeps for a guest. */
  getUserId(): Id | null {
    return UserCenter.userId() || this.virtualDevice.boundUserId
  }

  getToySn() {
    return this.virtualDevice.toySn
  }

  getUserToyId() {
    return this.virtualDevice.userToyId
  }

  /** The user has left. Resolves once the server has said who the guest is: until then nobody is named to it. */
  async welcomeGuest(): Promise<void> {
    this.virtualDevice.forgetUser()
    while (!this.getUserId() && !(await this.virtualDevice.updateVirtualDevice()))
      await this.#life.pause(WS_RECONNECT_DELAY_MS)
  }

  /** Asks the server who this phone is, then opens a new socket. Callers that come meanwhile share the run. */
  initializeVirtualDeviceAndConnect(): Promise<void> {
    this.#initialization ??= this.#initialize().finally(() => {
      this.#initialization = undefined
    })
    return this.#initialization
  }

  async #initialize() {
    if (this.#hasEnded) return
    this.coldStart.begin()
    const { signal } = this.coldStart
    try {
      await this.virtualDevice.ensureVirtualDevice(signal)
      if (this.#hasEnded || signal?.aborted) return
      this.#shouldBind = !this.virtualDevice.bound
      if (!this.virtualDevice.macId) throw new Error('设备初始化失败，请重试')
      this.#hasTold = false
      await inTime(this.#chat.scene.startRead, LONGEST_LOOK, () => new Error('late')).catch(() => {})
      if (this.#hasEnded || signal?.aborted) return
      this.#chat.socket.setMacIdAndConnect(this.virtualDevice.macId)
    } catch (error) {
      if (this.#hasEnded || signal?.aborted) return
      log.error('the virtual device is not ready', { error })
      const isStarting = MarketConfig.isGlobal && !this.coldStart.isCompleted
      // Without this answer nothing can be shown, whatever came instead of it.
      this.#isGone()
      runInAction(() => {
        this.refusal = error instanceof NoAnswer ? '' : errorWords(error, NOT_READY)
      })
      const isQuiet = isStarting || (error instanceof NoAnswer && this.isAway)
      if (!isQuiet && !this.#hasTold) toastError(error, NOT_READY)
      this.#hasTold ||= !isQuiet
      // Without a device there is no chat at all.
      this.coldStart.retrySoon(() => !this.#chat.socket.macId)
    }
  }

  #resumeStart() {
    const { socket, scene } = this.#chat
    if (this.#initialization)
      background(
        this.#initialization.then(() => this.#resumeStart()),
        'resume the start',
      )
    else if (!socket.macId) background(this.initializeVirtualDeviceAndConnect(), 'initialize the device')
    else if (!socket.isConnected) socket.connect()
    else if (!scene.requests.resumeInitialization()) socket.sendReadyNew()
  }

  /** The server has greeted, or the socket is gone. */
  follow(isThere: boolean) {
    this.#isThere = isThere
    if (!isThere) {
      this.#stopWaiting ??= this.#life.after(AWAY_AFTER, this.#isGone)
      return
    }
    this.#stopWaiting?.()
    this.#stopWaiting = undefined
    this.isAway = false
    this.refusal = ''
  }

  #isGone = action(() => {
    if (this.#isThere) return
    this.isAway = true
    background(this.#chat.scene.showLast(), 'show the last scene')
  })

  /** The socket is open. A binding that fails is tried again at the next opening. */
  async bindVirtualDeviceToServer(): Promise<void> {
    try {
      if (this.#shouldBind) await this.#bind()
    } catch (error) {
      log.error('the device is not bound', { error })
    }
    if (UserCenter.isLogin()) await this.virtualDevice.syncDeviceManager()
  }

  async #bind() {
    const { toySn } = this.virtualDevice
    if (!toySn || !(await this.binding.pollDeviceOnline(toySn))) return
    if (!this.virtualDevice.bound) {
      const userId = this.getUserId()
      await this.binding.bindForGuest(toySn, userId)
      await this.binding.pollBindResult(toySn, userId)
    }
    this.#shouldBind = false
  }

  /** Nothing starts it again. */
  end() {
    this.#hasEnded = true
    this.#life.end()
    this.virtualDevice.end()
    this.binding.end()
    this.coldStart.end()
  }
}
