import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { authorizationFailed } from '../../../components/login/authorizeProvider'
import { showGlobalFacebookLogin } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { isIOS } from '../../../native/platform'
import { userRecord } from '../../../services/account/fetchUser'
import { keepLoaded } from '../../../services/keepLoaded'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { accountsOf, linkProvider } from '../../../services/signIn/linkProvider'
import { isSignInCancelled, type Provider } from '../../../services/signIn/providerSignIn'
import { toast } from '../../../services/Toast'

/** The ways to sign in to the account; links further providers. */
export class LoginMethodsVM {
  readonly #user = userRecord()
  readonly #loading = new LatestTask()
  readonly #linking = new LatestTask()
  readonly providers: readonly Provider[] = [
    'google',
    ...(isIOS ? (['apple'] as const) : []),
    ...(showGlobalFacebookLogin ? (['facebook'] as const) : []),
  ]
  connected: Partial<Record<Provider, boolean>> = {}

  constructor() {
    makeAutoObservable(this, { providers: false, connected: observableRef }, { autoBind: true })
  }

  /** Undefined until the server has answered; empty without an address. */
  get email() {
    const user = this.#user.value
    return user && String(user.email ?? '')
  }

  get loading() {
    return this.#user.isLoading || this.#loading.isRunning
  }

  get authorizing() {
    return this.#linking.isRunning
  }

  start() {
    const stopUser = this.#user.start()
    // Providers open apps of their own: people return in the middle of a link.
    const isMissing = () => this.providers.some(provider => this.connected[provider] === undefined)
    const stop = keepLoaded(() => this.authorizing || this.fetch(), { isMissing })
    return () => {
      stopUser()
      stop()
      this.#loading.cancel()
      this.#linking.cancel()
    }
  }

  emailChanged() {
    void this.#user.load()
  }

  reappeared() {
    // The load after a change goes on: it is repeated for servers that are behind.
    if (!this.#user.isLoading) void this.#user.revalidate()
    background(this.fetch(), 'load the ways to sign in')
  }

  async fetch(): Promise<void> {
    await this.#loading.run(async (_signal, wait) => {
      for (const provider of this.providers) {
        // No page unlinks accounts, and a server that is behind may not know yet of one that was just linked.
        if (this.connected[provider]) continue
        const status = await wait(accountsOf(provider).status())
        this.#set(provider, status[`${provider}Connected`] === true)
      }
    })
  }

  async connect(provider: Provider): Promise<void> {
    if (this.authorizing || this.connected[provider]) return
    const { isRunning } = this.#loading
    // An answer from before the link was made would hide it.
    this.#loading.cancel()
    try {
      await this.#linking.run(
        (_signal, wait) =>
          verifyOnFailure(
            linkProvider(provider, wait),
            async () => (await accountsOf(provider).status())[`${provider}Connected`] === true,
            provider,
          ),
        status => {
          if (status && status[`${provider}Connected`] !== true)
            throw new Error(t('loginMethods.text.could_not_link_the_account'))
          this.#set(provider, true)
          toast(t('loginMethods.toast.account_linked'))
        },
      )
    } catch (error) {
      if (!isSignInCancelled(error))
        toast((error instanceof Error && error.message) || authorizationFailed(provider))
    }
    if (isRunning) background(this.fetch(), 'load the ways to sign in')
  }

  #set = (provider: Provider, isConnected: boolean) =>
    runInAction(() => (this.connected = { ...this.connected, [provider]: isConnected }))
}
