import type { ProviderCredential } from '../../native/signIn'
import type { LoginResult } from '../account/LoginCoordinator'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import type { Provider } from './providerSignIn'

/** The phone's device and guest account, which a new account takes over. */
export interface SignInContext {
  toySn?: string
  guestUserId?: number | string
}

/** Sent by the server for one sign-in; the provider's credential has to contain its nonce. */
interface ProviderChallenge {
  nonce?: string
  challengeToken?: string
}

/** The reply for a provider account that isn't linked to a user yet; a login has a token instead. */
export interface PendingLink {
  token?: undefined
  linkSession?: string
  /** The user's address at the provider. */
  email?: string
  /** Another account uses the address; the user has to confirm the link to it. */
  requiresConfirmation?: boolean
  confirmationToken?: string
}

export const isLogin = (reply: LoginResult | PendingLink): reply is LoginResult => !!reply.token

/** Compare with `true`: other truthy values don't count. */
type LinkStatus = Partial<Record<`${Provider}Connected` | 'appleRevocationReady', boolean>>

interface ProviderDeps {
  api: Pick<typeof ApiClient, 'query' | 'mutate'>
  session: Pick<typeof UserCenter, 'authToken'>
}

/** Requests for signing in with, and linking, the accounts of one provider. */
export class ProviderAccounts {
  readonly #provider: Provider
  readonly #deps: ProviderDeps

  constructor(provider: Provider, deps: ProviderDeps) {
    this.#provider = provider
    this.#deps = deps
  }

  /**
   * Requests a challenge for a sign-in, which also takes over the guest's data, or with mode "connect" for linking to
   * the signed-in user.
   */
  challenge({ mode, ...context }: SignInContext & { mode?: 'connect' }): Promise<ProviderChallenge> {
    if (mode === 'connect') return this.#post('connectChallenge')
    const token = (context.guestUserId ?? null) === null ? '' : this.#deps.session.authToken()
    return this.#post('challenge', { ...context, guestToken: token || undefined })
  }

  exchange = (credential: ProviderCredential & ProviderChallenge): Promise<LoginResult | PendingLink> =>
    this.#post('exchange', this.#proof(credential))

  /** Resolves with true if the server has sent a code. */
  sendCode = async (fields: { linkSession: string; email: string; turnstileToken?: string }) =>
    Boolean((await this.#post<{ success?: boolean }>('sendCode', fields)).success)

  checkCode = (fields: {
    linkSession: string
    email: string
    code: string
    inviteCode?: string
  }): Promise<LoginResult | PendingLink> => this.#post('checkCode', fields)

  confirmLink = (fields: {
    linkSession: string
    confirmationToken: string
  }): Promise<LoginResult | PendingLink> => this.#post('confirmLink', fields)

  connect = (credential: ProviderCredential & ProviderChallenge): Promise<LinkStatus> =>
    this.#post('connect', this.#proof(credential))

  status = (): Promise<LinkStatus> => this.#post('status', {}, this.#deps.api.query)

  #proof({
    challengeToken,
    identityToken,
    authorizationCode,
    credentialType,
  }: ProviderCredential & ProviderChallenge) {
    return {
      challengeToken,
      identityToken,
      ...(this.#provider === 'apple' && { authorizationCode }),
      ...(this.#provider === 'facebook' && { credentialType }),
    }
  }

  async #post<Data>(operation: string, fields: object = {}, send = this.#deps.api.mutate): Promise<Data> {
    const { data } = await send<Data>(`/api/user/${this.#provider}/${operation}`, {
      ...fields,
      params_encrypt: true,
    })
    return data || ({} as Data)
  }
}

const deps = { api: ApiClient, session: UserCenter }
export const appleAccountApi = new ProviderAccounts('apple', deps)
export const googleAccountApi = new ProviderAccounts('google', deps)
export const facebookAccountApi = new ProviderAccounts('facebook', deps)
