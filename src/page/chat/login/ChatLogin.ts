import { makeAutoObservable, runInAction, when } from 'mobx'
import type { FunnelFields } from '../../../analytics/AnalyticsEvent'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { type SentCode, takeSentCode } from '../../../components/login/SentCode'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { Router } from '../../../navigation/Router'
import { fetchUser } from '../../../services/account/fetchUser'
import type { LoginResult } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toastError } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import { saveLastActiveRole } from '../roles/lastActiveRole'
import { LoginFlowVM } from './LoginFlowVM'

const log = createLog('ChatLogin')

/** Longest wait for the server to know the phone, before the sheet for a sent code opens. */
const MAX_WAIT = 10 * SECOND

/** Sign-in and sign-out on the home screen: the login sheet, and what follows for device and role. */
export class ChatLogin {
  readonly #chat
  readonly #flow: LoginFlowVM
  /** The server has told whether the user is a new customer. A login tells it, too. */
  #isCustomerKnown = false
  /** Picture of a new customer's gift; empty once it was closed. */
  imageAlertUrl = ''
  /** From the remote configuration; empty until it is loaded. */
  unlockText = ''
  showLoginModal = false
  /** The code for which the sheet was waiting when the system ended the app. */
  sentCode: SentCode | undefined = undefined
  loginCountryCode = '+86'

  constructor(
    chat: Pick<
      ChatVM,
      'model' | 'composer' | 'connection' | 'device' | 'funnel' | 'isSceneFree' | 'login' | 'roles' | 'scene'
    >,
  ) {
    this.#chat = chat
    this.#flow = new LoginFlowVM(chat)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Loads what depends on the user. */
  async start(): Promise<void> {
    background(HomeStyleStore.loadForUser(UserCenter.userId()), "load the user's style")
    if (UserCenter.isLogin()) return
    const code = await ServiceManager.getMobileCodeSafely()
    // Regions without a prefix use China's servers and keep China's prefix.
    if (code) runInAction(() => (this.loginCountryCode = code))
    const sentCode = await takeSentCode()
    if (!sentCode) return
    runInAction(() => (this.sentCode = sentCode))
    // Without knowing the phone the account wouldn't take over the guest's conversation.
    await when(() => this.#chat.device.toySn !== '', { timeout: MAX_WAIT }).catch(() => {})
    // Unless the user has closed the sheet, or signed in, meanwhile.
    if (this.sentCode) this.openLoginModal()
  }

  // The login sheet

  openLoginModal(entryPoint: FunnelFields['entryPoint'] = 'chat') {
    if (!this.showLoginModal) ProductAnalytics.track('login_prompt_shown', { entryPoint })
    this.showLoginModal = true
    // An open composer would take the keyboard away from the sheet's fields.
    this.#chat.composer.closeInputBar()
  }

  hideLoginModal() {
    if (this.showLoginModal && UserCenter.isNotLogin())
      ProductAnalytics.track('login_prompt_action', { entryPoint: 'login', result: 'dismissed' })
    this.showLoginModal = false
    this.sentCode = undefined
    this.#chat.funnel.resumed()
  }

  /**
   * Completes a login from the sheet. `toySn` is the device that the sheet named to the server. Resolves with true once
   * the home is ready.
   */
  onLoginSuccess(login: LoginResult, { toySn = '' } = {}): Promise<boolean> {
    return this.#flow.completeLogin(login, toySn)
  }

  /** Called after a sign-in anywhere in the app. */
  signedIn() {
    this.#isCustomerKnown = true
    this.showLoginModal = false
    this.sentCode = undefined
    background(HomeStyleStore.loadForUser(UserCenter.userId()), "load the user's style")
  }

  signedOut() {
    this.#flow.cancel()
    this.imageAlertUrl = ''
    HomeStyleStore.reset()
  }

  /** Called once the phone's device is bound to the user. */
  async onLoginReady(login: LoginResult): Promise<void> {
    const { funnel } = this.#chat
    const { device } = this.#chat
    const isSameUser = UserCenter.sameUserCheck()
    await device.ensureVirtualDeviceForCurrentUser()
    if (!isSameUser()) return
    await Promise.all([device.syncDeviceManager(), this.findRole(login)])
    if (!login.newCustomer && isSameUser()) funnel.resumed()
  }

  /** A new customer chooses a role on the gift page instead. */
  async findRole({ newCustomer }: LoginResult) {
    const { roles } = this.#chat
    if (!newCustomer) await Promise.all([roles.ensureFirstRole(), roles.updateRoleList()])
  }

  // New customers

  /** Opens the gift page again for a user who left it without choosing a role. */
  async checkNewCustomerGift(): Promise<void> {
    if (UserCenter.isNotLogin() || this.#isCustomerKnown) return
    const isSameUser = UserCenter.sameUserCheck()
    const isFree = () => this.#chat.isSceneFree
    // The gift page may be open already, and the choice be made there: Android draws the home beneath it anew, too.
    await when(isFree)
    if (!isSameUser() || this.#isCustomerKnown) return
    const user = await fetchUser().catch(error => {
      // No message when offline: the home asks again.
      if (!(error instanceof NoAnswer)) toastError(error)
    })
    if (!user || !isSameUser() || this.#isCustomerKnown) return
    this.#isCustomerKnown = true
    if (!user.newCustomer) return
    await when(isFree)
    if (isSameUser()) this.pushNewCustomerGiftPage()
  }

  pushNewCustomerGiftPage() {
    const isSameUser = UserCenter.sameUserCheck()
    Router.gotoPage('NewCustomerGiftPage', {
      onComplete: (roleId: Id) => {
        if (isSameUser())
          background(this.#chat.roles.newCustomer.activate(roleId), 'activate the chosen role')
      },
      onSkip: () => {
        if (isSameUser()) background(this.#takeProposedRole(isSameUser), 'choose a role')
      },
    })
  }

  /** If another phone has chosen the gift, the server proposes that role. The last one on this phone was the guest's. */
  async #takeProposedRole(isSameUser: () => boolean) {
    const { device } = this.#chat
    await device.updateVirtualDevice()
    if (!isSameUser()) return
    await saveLastActiveRole(device.defaultRoleId ?? '')
    if (isSameUser()) await this.#chat.roles.ensureActiveRole()
  }

  /** Shows a picture of the new customer's gift. China only. */
  async showNewCustomerGiftImageIfNeeded(): Promise<void> {
    if (MarketConfig.isGlobal) return
    const isSameUser = UserCenter.sameUserCheck()
    const { newCustomerGiftImage } = await RemoteConfigCache.requestConfigs(['newCustomerGiftImage'])
    // Waits for the scene of the chosen role, so that the picture doesn't cover its loading screen.
    await when(() => this.#chat.model.chatStatus === 'chatting')
    if (!isSameUser()) return
    if (typeof newCustomerGiftImage === 'string' && newCustomerGiftImage)
      runInAction(() => (this.imageAlertUrl = newCustomerGiftImage))
  }

  onCloseImageAlert() {
    this.imageAlertUrl = ''
  }

  /** Text of the button with which a guest signs up. */
  get guestLoginUnlockBtnText() {
    return this.unlockText || '立即注册解锁7天免费畅聊'
  }

  async reqGuestLoginUnlockBtnText(): Promise<void> {
    try {
      const { guestLoginUnlockBtnText: text } = await RemoteConfigCache.requestConfigs(
        ['guestLoginUnlockBtnText'],
        { waitForNetwork: true },
      )
      if (typeof text !== 'string' || !text) return
      runInAction(() => (this.unlockText = text))
    } catch (error) {
      log.warn('the button keeps its text', { error })
    }
  }

  end() {
    this.#flow.cancel()
  }
}
