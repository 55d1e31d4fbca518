import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { authorizationFailed } from '../../../components/login/authorizeProvider'
import { showGlobalFacebookLogin } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { isIOS } from '../../../native/platform'
import { askForUser } from '../../../services/account/askForUser'
import { onceOnlineAgain } from '../../../services/onceOnlineAgain'
import { onReturn } from '../../../services/onReturn'
import { confirmed } from '../../../services/requests/confirmed'
import { accountsOf, linkProvider } from '../../../services/signIn/linkProvider'
import { isSignInCancelled, type Provider } from '../../../services/signIn/providerSignIn'
import { toast, toastLoadError, toastUnlessKnown } from '../../../services/Toast'

/** The ways to sign in to the account; links further providers. */
export class LoginMethodsVM {
  readonly #loading = new Latest()
  readonly #linking = new Latest()
  /** The newest request has succeeded. */
  #isNew = false
  readonly providers: readonly Provider[] = [
    'google',
    ...(isIOS ? (['apple'] as const) : []),
    ...(showGlobalFacebookLogin ? (['facebook'] as const) : []),
  ]
  email = ''
  connected: Partial<Record<Provider, boolean>> = {}

  constructor() {
    makeAutoObservable(this, { providers: false, connected: observableRef }, { autoBind: true })
  }

  get loading() {
    return this.#loading.isRunning
  }

  get authorizing() {
    return this.#linking.isRunning
  }

  start() {
    const stop = onceOnlineAgain(() => this.#isNew || this.appeared())
    // Providers open apps of their own: an answer from before the link was made would hide it.
    const stopRenewing = onReturn(() => {
      const isKnown = Object.keys(this.connected).length > 0
      if (!this.authorizing) background(this.fetch(toastUnlessKnown(isKnown)), 'load the ways to sign in')
    })
    return () => {
      stopRenewing()
      stop()
      this.#loading.cancel()
      this.#linking.cancel()
    }
  }

  appeared() {
    background(this.fetch(), 'load the ways to sign in')
  }

  async fetch(tell = toastLoadError): Promise<void> {
    this.#isNew = false
    try {
      await this.#loading.run(async (_signal, wait) => {
        const user = await wait(askForUser(tell))
        runInAction(() => {
          if (user) this.email = String(user.email ?? '')
        })
        for (const provider of this.providers) {
          const status = await wait(accountsOf(provider).status())
          this.#set(provider, status[`${provider}Connected`] === true)
        }
        this.#isNew = user !== undefined
      })
    } catch (error) {
      tell(error)
    }
  }

  async connect(provider: Provider): Promise<void> {
    if (this.loading || this.authorizing || this.connected[provider]) return
    try {
      await this.#linking.run(
        (_signal, wait) =>
          confirmed(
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
  }

  #set = (provider: Provider, isConnected: boolean) =>
    runInAction(() => (this.connected = { ...this.connected, [provider]: isConnected }))
}
