import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { background } from '../../../core/background'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { LoginCoordinator, type LoginResult } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { toastError } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import { type BindStatus, isUnderWay } from '../connection/DeviceBinding'

const log = createLog('LoginFlowVM')

/** The steps from a successful login to the user's home: store the session, bind the phone's device, load the home. */
export class LoginFlowVM {
  readonly #chat
  readonly #flow = new LatestTask()
  /** The sheet may report the same login twice. */
  #handledToken = ''

  constructor(chat: Pick<ChatVM, 'connection' | 'device' | 'login' | 'scene'>) {
    this.#chat = chat
  }

  /** Resolves with true when all steps succeeded. */
  async completeLogin(login: LoginResult, toySn = ''): Promise<boolean> {
    const { token } = login
    if (!token || token === this.#handledToken) return false
    this.#handledToken = token
    try {
      return await this.#flow.run(
        async (_signal, wait) => {
          LoginCoordinator.onLoginSuccess(login)
          ProductAnalytics.track('auth_result', { entryPoint: 'login', result: 'success' })
          // Lets listeners of the login event run first.
          await wait(undefined)
          if (login.newCustomer) this.#chat.login.pushNewCustomerGiftPage()
          if (toySn) await this.#bind(login, toySn, wait)
          await wait(this.#chat.login.onLoginReady(login))
        },
        undefined,
        () => UserCenter.authToken() === token,
      )
    } catch (error) {
      log.error('the login was not carried through', { error })
      toastError(error, '登录后初始化失败，请重试')
      // The user stays signed in.
      background(this.#chat.login.findRole(login), 'find a role')
      if (this.#chat.device.isOthers())
        background(this.#chat.scene.ready.awaitBinding(), 'wait for the phone')
      return false
    }
  }

  /** After a sign-out the same login may be reported again. */
  cancel() {
    this.#flow.cancel()
    this.#handledToken = ''
  }

  async #bind(login: LoginResult, toySn: string, wait: Wait) {
    try {
      await this.#bindDevice(login, toySn, wait)
      reportBinding('success')
    } catch (error) {
      // Ends here if the user has signed out meanwhile.
      await wait(undefined)
      reportBinding(error instanceof BindingTimeout ? 'timeout' : 'failure')
      throw error
    }
  }

  /** Binds the phone's device to the user, unless the server has done so or is doing it. */
  async #bindDevice({ bindStatus, userId }: LoginResult, toySn: string, wait: Wait) {
    if (bindStatus === 'BOUND') return
    if (bindStatus === 'BIND_FAIL') throw new Error('设备绑定失败，请联系客户支持')
    const { binding } = this.#chat.connection
    const status = isUnderWay(bindStatus) ? bindStatus : await wait(binding.bindForUser(toySn, userId))
    const outcome = isOver(status)
      ? status
      : await wait(binding.pollBindResult(toySn, userId, UserCenter.sameUserCheck()))
    if (!outcome) throw new BindingTimeout('绑定超时')
    if (outcome === 'BIND_FAIL') throw new Error('绑定失败')
  }
}

class BindingTimeout extends Error {}

const isOver = (status: BindStatus) => status === 'BOUND' || status === 'BIND_FAIL'

const reportBinding = (result: 'success' | 'failure' | 'timeout') =>
  ProductAnalytics.track('guest_binding_result', { entryPoint: 'login', result })
