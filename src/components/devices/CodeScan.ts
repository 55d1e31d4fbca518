import { makeAutoObservable, runInAction } from 'mobx'
import { LatestTask, type Wait } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { UserCenter } from '../../services/account/UserCenter'
import { bindDevice, comeOnline } from '../../services/devices/bindDevice'
import { DccDeviceApi } from '../../services/devices/DccDeviceApi'
import { DeviceListService, type UserToyDevice } from '../../services/devices/DeviceListService'
import { ApiClient } from '../../services/requests/ApiClient'
import { toastError } from '../../services/Toast'

/** Pause after each accepted code: the camera goes on reading it. */
const REST = 3 * SECOND
/** An ignored code is accepted again after it was out of view for this long. */
const OUT_OF_VIEW = SECOND

/** `isBind` is false for a computer that was bound to the user before. */
export interface ScannedDevice {
  serialNumber: string
  isBind: boolean
}

/** Empty if the value can't be decoded: such a code is invalid. */
function decoded(value = ''): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return ''
  }
}

/** The client id in a computer's code. */
export const computerIn = (code: string): string => decoded(code.match(/clientId=([^&#]*)/i)?.[1])
/** The MAC address in a badge's code. */
export const badgeIn = (code: string): string => decoded(code.match(/[?&]mac=([^&]*)/i)?.[1])

/** Adds the device whose code was scanned: binds a badge, and signs in a computer after the user has confirmed it. */
export class CodeScan {
  /** The attempt in flight; codes are ignored meanwhile. `answer` is the request for the user's computers. */
  pendingStep?: 'badge' | 'computer' | 'answer' = undefined
  /** Client id of a scanned computer that the user hasn't confirmed yet. */
  computer?: string = undefined
  /** The user's computers; the scanned one can be signed in as one of them. */
  computers: UserToyDevice[] = []
  selectedToySn = ''
  readonly #added: (device: ScannedDevice) => void
  readonly #attempt = new LatestTask()
  readonly #life = new Scope()
  #isResting = false
  /**
   * Codes that were invalid, failed, or were refused by the user, with the time when each was last seen. They are ignored
   * until they were out of view.
   */
  readonly #refused = new Map<string, number>()
  #code = ''

  constructor(added: (device: ScannedDevice) => void) {
    this.#added = added
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Called several times a second while the camera sees a code. */
  read(code: string) {
    const now = Date.now()
    const isStillThere = now - (this.#refused.get(code) ?? 0) < OUT_OF_VIEW
    if (isStillThere) this.#refused.set(code, now)
    if (isStillThere || this.#isResting || this.pendingStep || this.computer) return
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

  /** Drops the scanned computer and reads codes again. */
  refuse() {
    this.#ignoreCode()
    this.#attempt.cancel()
    this.pendingStep = undefined
    this.computer = undefined
    this.computers = []
    this.selectedToySn = ''
  }

  #ignoreCode() {
    this.#refused.set(this.#code, Date.now())
  }

  /** Signs the scanned computer in as the selected one. */
  signIn = () => this.#signIn(this.selectedToySn)

  /** Signs the scanned computer in as a new one. */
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

  #bindBadge = (macId: string) =>
    this.#try('badge', wait => this.#bind(wait(DccDeviceApi.serialOf(macId)), false))

  /** Binds a badge without its code, right after it has joined its Wi-Fi. */
  bindNew = (macId: string) => this.#try('badge', () => this.#bind(DccDeviceApi.serialOf(macId)))

  async #signIn(toySn?: string) {
    if (!this.computer || this.pendingStep) return
    const clientId = this.computer
    await this.#try('computer', async wait => {
      const params = { ...(toySn && { toySn }), clientId, source: 'pc', params_encrypt: true }
      const path = '/api/user/userToyDevice/authDeviceLoginEncrypt'
      const signedIn = ApiClient.mutate<{ toySn?: string }>(path, params)
      if (!toySn) return this.#bind(signedIn.then(({ data }) => data?.toySn))
      await wait(signedIn)
      await comeOnline(toySn, wait)
      return { serialNumber: toySn, isBind: false }
    })
  }

  /** Goes on after the scanner has closed: a computer that is signed in but not bound would be in no list. */
  async #bind(serial: Promise<string | undefined>, isStarting = true): Promise<ScannedDevice | undefined> {
    const isSameUser = UserCenter.sameUserCheck()
    const serialNumber = await serial
    if (!serialNumber) throw new Error('获取设备信息失败')
    return isSameUser() && (await bindDevice(serialNumber, isStarting))
      ? { serialNumber, isBind: true }
      : undefined
  }

  /** Runs one attempt at a time. After `end` its result and its failure are dropped. */
  async #try(pendingStep: CodeScan['pendingStep'], work: (wait: Wait) => Promise<ScannedDevice | undefined>) {
    this.pendingStep = pendingStep
    const done = () => runInAction(() => (this.pendingStep = undefined))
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
      this.#ignoreCode()
      toastError(error)
    }
  }
}
