import { makeAutoObservable, runInAction } from 'mobx'
import { Latest, type Wait } from '../../core/Latest'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { DccDeviceApi } from '../../services/devices/DccDeviceApi'
import { DeviceListService, type UserToyDevice } from '../../services/devices/DeviceListService'
import { ApiClient } from '../../services/requests/ApiClient'
import { toastError } from '../../services/Toast'
import { bindDevice, poll } from './bindDevice'

/** A code stays in view for a while. After that time it is tried again, unless the answer to it would be the same. */
const REST = 3 * SECOND
/** Without having been seen for so long, a code that was refused may be asked about anew. */
const OUT_OF_VIEW = SECOND
/** Requests until a device is given up that doesn't come online. */
const LONGEST_START = 10

/** `isBind`: it belongs to the user from now on, which an existing computer did before. */
export interface ScannedDevice {
  serialNumber: string
  isBind: boolean
}

/** Empty when it can't be decoded: such a code is invalid. */
function decoded(value = ''): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return ''
  }
}

/** The id of the program that shows this code on a computer. */
export const computerIn = (code: string): string => decoded(code.match(/clientId=([^&#]*)/i)?.[1])
/** The MAC address of the badge that shows this code. */
export const badgeIn = (code: string): string => decoded(code.match(/[?&]mac=([^&]*)/i)?.[1])

/** Adds what shows a code: a badge is bound to the user, a computer is signed in once the user has agreed. */
export class CodeScan {
  /** What is waited for; nothing reads codes meanwhile. */
  waitsFor?: 'badge' | 'computer' | 'answer' = undefined
  /** A computer that the user hasn't agreed to yet. */
  computer?: string = undefined
  /** The user's computers, of which it may become one. */
  computers: UserToyDevice[] = []
  selectedToySn = ''
  readonly #added: (device: ScannedDevice) => void
  readonly #attempt = new Latest()
  readonly #life = new Scope()
  #isResting = false
  /** The user, or the app, wants nothing of this code; it may still be in view. */
  #refused = { code: '', seenAt: 0 }
  #code = ''

  constructor(added: (device: ScannedDevice) => void) {
    this.#added = added
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** The camera sees a code, again and again. */
  read(code: string) {
    const refused = this.#refused
    const isStillThere = code === refused.code && Date.now() - refused.seenAt < OUT_OF_VIEW
    if (code === refused.code) refused.seenAt = Date.now()
    if (isStillThere || this.#isResting || this.waitsFor || this.computer) return
    this.#code = code
    const computer = computerIn(code)
    const badge = badgeIn(code)
    if (!computer && !badge) {
      this.#ignoreCode()
      return toastError('无效的二维码')
    }
    this.#isResting = true
    this.#life.after(REST, () => {
      this.#isResting = false
    })
    void (computer ? this.#meetComputer(computer) : this.#bindBadge(badge))
  }

  select({ toySn }: UserToyDevice) {
    this.selectedToySn = toySn
  }

  /** No to the computer; the camera goes on. */
  refuse() {
    this.#ignoreCode()
    this.#attempt.cancel()
    this.waitsFor = undefined
    this.computer = undefined
    this.computers = []
    this.selectedToySn = ''
  }

  #ignoreCode() {
    this.#refused = { code: this.#code, seenAt: Date.now() }
  }

  /** The scanned computer becomes the one that is selected. */
  signIn = () => this.#signIn(this.selectedToySn)

  /** The scanned computer is a new one. */
  signInNew = () => this.#signIn()

  end() {
    this.#attempt.cancel()
    this.#life.end()
  }

  #meetComputer = (program: string) =>
    this.#try('answer', async wait => {
      const devices = await wait(DeviceListService.getTolviList())
      runInAction(() => {
        this.computers = devices.filter(({ flag }) => flag === 'virtual_pc')
        this.selectedToySn = this.computers[0]?.toySn ?? ''
        this.computer = program
      })
      return undefined
    })

  #bindBadge = (macId: string, isStarting = false) =>
    this.#try('badge', async wait => {
      const serialNumber = await wait(DccDeviceApi.serialOf(macId))
      if (isStarting) await this.#start(serialNumber, wait)
      await wait(bindDevice(serialNumber))
      return { serialNumber, isBind: true }
    })

  /** Without its code: a badge that has just joined its Wi-Fi, where the servers may not see it yet. */
  bindNew = (macId: string) => this.#bindBadge(macId, true)

  async #signIn(toySn?: string) {
    if (!this.computer || this.waitsFor) return
    const clientId = this.computer
    await this.#try('computer', async wait => {
      const params = { ...(toySn && { toySn }), clientId, source: 'pc', params_encrypt: true }
      const path = '/api/user/userToyDevice/authDeviceLoginEncrypt'
      const { data } = await wait(ApiClient.doPostRequest<{ toySn?: string }>(path, params))
      const serialNumber = toySn || data?.toySn
      if (!serialNumber) throw new Error('获取设备信息失败')
      await this.#start(serialNumber, wait)
      if (!toySn) await wait(bindDevice(serialNumber))
      return { serialNumber, isBind: !toySn }
    })
  }

  async #start(toySn: string, wait: Wait) {
    const ask = async () => (await DccDeviceApi.isOnline(toySn)) || undefined
    if (!(await poll(ask, LONGEST_START, wait))) throw new Error('设备未在线')
  }

  /** One attempt at a time; what comes of it after the user has left reaches nobody. */
  async #try(waitsFor: CodeScan['waitsFor'], work: (wait: Wait) => Promise<ScannedDevice | undefined>) {
    this.waitsFor = waitsFor
    const done = () =>
      runInAction(() => {
        this.waitsFor = undefined
      })
    try {
      await this.#attempt.run(
        (_signal, wait) => work(wait),
        device => {
          if (device) this.#added(device)
          else done()
        },
      )
    } catch (error) {
      done()
      toastError(error)
    }
  }
}
