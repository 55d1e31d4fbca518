import { makeAutoObservable, runInAction, when } from 'mobx'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { Router } from '../../../navigation/Router'
import { askForUser } from '../../../services/account/askForUser'
import type { LoginResult } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import type { HomeBadges } from '../../badge/placing/HomeBadges'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Composer } from '../composer/Composer'
import type { Connection } from '../connection/Connection'
import type { Roles } from '../roles/Roles'
import type { Funnel } from '../turn/Funnel'
import { LoginFlowVM } from './LoginFlowVM'
import { NewCustomerRole } from './NewCustomerRole'

const log = createLog('ChatLogin')

/** What this part may ask of the home store. */
interface ChatLoginHost {
  readonly model: ChatScreenModel
  readonly composer: Pick<Composer, 'closeInputBar'>
  readonly connection: Pick<Connection, 'virtualDevice' | 'binding'>
  readonly badges: Pick<HomeBadges, 'fetchDeviceList'>
  readonly roles: Pick<Roles, 'updateRoleList' | 'ensureActiveRole' | 'ensureFirstRole'> &
    Pick<Roles, 'activateRoleById' | 'showNoRole' | 'stopChoosing'>
  readonly funnel: Pick<Funnel, 'resumed'>
}

/** What a sign-in or sign-out means for the home screen. */
export class ChatLogin {
  readonly #chat: ChatLoginHost
  readonly #flow: LoginFlowVM
  readonly newCustomer: NewCustomerRole
  /** A picture of what the new customer got, until they have seen it. */
  imageAlertUrl = ''
  /** From remote configuration; empty until it has come. */
  unlockText = ''
  showLoginModal = false
  loginCountryCode = '+86'

  constructor(chat: ChatLoginHost) {
    this.#chat = chat
    this.#flow = new LoginFlowVM(chat, {
      onNewCustomer: () => this.pushNewCustomerGiftPage(),
      onReady: login => this.onLoginReady(login),
      onFailure: login => background(this.#findRole(login), 'find a role'),
    })
    this.newCustomer = new NewCustomerRole(chat, () =>
      background(this.showNewCustomerGiftImageIfNeeded(), 'show the gift'),
    )
    makeAutoObservable(this, { newCustomer: false }, { autoBind: true })
  }

  /** Whose phone it is, and what that changes from the first moment on. */
  async start(): Promise<void> {
    this.#chat.model.isLoggedIn = UserCenter.isLogin()
    background(HomeStyleStore.loadForUser(UserCenter.userId()), "load the user's style")
    background(this.checkNewCustomerGift(), 'look for a gift')
    if (UserCenter.isLogin()) return
    const code = await ServiceManager.getMobileCodeSafely()
    // A region without a prefix has China's servers, and keeps China's.
    if (!code) return
    runInAction(() => {
      this.loginCountryCode = code
    })
  }

  // The login sheet

  openLoginModal(entryPoint = 'chat') {
    if (!this.showLoginModal) ProductAnalytics.track('login_prompt_shown', { entryPoint })
    this.showLoginModal = true
    // An open composer keeps calling the keyboard back, away from the sheet's own fields.
    this.#chat.composer.closeInputBar()
  }

  hideLoginModal() {
    if (this.showLoginModal && UserCenter.isNotLogin())
      ProductAnalytics.track('login_prompt_action', { entryPoint: 'login', result: 'dismissed' })
    this.showLoginModal = false
    this.#chat.funnel.resumed()
  }

  /** The sheet's result. `toySn` is the device that it told the server. True when the home came up. */
  onLoginSuccess(login: LoginResult, { toySn = '' } = {}): Promise<boolean> {
    return this.#flow.completeLogin(login, toySn)
  }

  /** Somebody has signed in, here or elsewhere in the app. */
  signedIn() {
    this.newCustomer.cancel()
    this.#chat.model.isLoggedIn = true
    this.showLoginModal = false
    background(HomeStyleStore.loadForUser(UserCenter.userId()), "load the user's style")
  }

  signedOut() {
    this.newCustomer.cancel()
    this.#flow.cancel()
    this.#chat.model.isLoggedIn = false
    this.imageAlertUrl = ''
    HomeStyleStore.reset()
  }

  /** The phone's device belongs to the user now. */
  async onLoginReady(login: LoginResult): Promise<void> {
    const { badges, funnel } = this.#chat
    const { virtualDevice } = this.#chat.connection
    const token = UserCenter.authToken()
    await virtualDevice.ensureVirtualDeviceForCurrentUser()
    if (UserCenter.authToken() !== token) return
    await Promise.all([virtualDevice.syncDeviceManager(), badges.fetchDeviceList(), this.#findRole(login)])
    if (!login.newCustomer && UserCenter.authToken() === token) funnel.resumed()
  }

  /** A new customer gets one from the gift page. */
  async #findRole({ newCustomer }: LoginResult) {
    const { roles } = this.#chat
    if (!newCustomer) await Promise.all([roles.ensureFirstRole(), roles.updateRoleList()])
  }

  // New customers

  /** Who left before choosing a first role is asked again. */
  async checkNewCustomerGift(): Promise<void> {
    if (UserCenter.isNotLogin()) return
    const token = UserCenter.authToken()
    const user = await askForUser()
    if (user?.newCustomer && UserCenter.authToken() === token) this.pushNewCustomerGiftPage()
  }

  pushNewCustomerGiftPage() {
    const token = UserCenter.authToken()
    const isSameUser = () => UserCenter.authToken() === token
    Router.gotoPage('NewCustomerGiftPage', {
      onComplete: (roleId: Id) => {
        if (isSameUser()) background(this.newCustomer.activate(roleId), 'activate the chosen role')
      },
      onSkip: () => {
        if (isSameUser()) background(this.#chat.roles.ensureActiveRole(), 'choose a role')
      },
    })
  }

  /** In China a picture tells what the new customer got. */
  async showNewCustomerGiftImageIfNeeded(): Promise<void> {
    if (MarketConfig.isGlobal) return
    const token = UserCenter.authToken()
    const { newCustomerGiftImage } = await RemoteConfigCache.requestConfigs(['newCustomerGiftImage'])
    // Her scene may take its time, and says so itself.
    await when(() => this.#chat.model.chatStatus === 'chatting')
    if (UserCenter.authToken() !== token) return
    if (typeof newCustomerGiftImage === 'string' && newCustomerGiftImage)
      runInAction(() => {
        this.imageAlertUrl = newCustomerGiftImage
      })
  }

  onCloseImageAlert() {
    this.imageAlertUrl = ''
  }

  /** What the guest's button promises. */
  get guestLoginUnlockBtnText() {
    return this.unlockText || '立即注册解锁7天免费畅聊'
  }

  async reqGuestLoginUnlockBtnText(): Promise<void> {
    try {
      const { guestLoginUnlockBtnText: text } = await RemoteConfigCache.requestConfigs([
        'guestLoginUnlockBtnText',
      ])
      if (typeof text !== 'string' || !text) return
      runInAction(() => {
        this.unlockText = text
      })
    } catch (error) {
      log.warn('the button keeps its text', { error })
    }
  }

  end() {
    this.newCustomer.cancel()
    this.#flow.cancel()
  }
}
