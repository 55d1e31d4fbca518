import type { ProviderCredential } from '../../native/signIn'
import type { LoginResult } from '../account/LoginCoordinator'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import type { Provider } from './providerSignIn'

/** Whose phone it is so far. */
export interface SignInContext {
  toySn?: string
  guestUserId?: number | string
}

/** Answered once, by a credential that is bound to it. */
interface ProviderChallenge {
  nonce?: string
  challengeToken?: string
}

/** An identity that has no account yet; a login has a token instead. */
export interface PendingLink {
  token?: undefined
  linkSession?: string
  /** The provider's address of the user. */
  email?: string
  /** The address belongs to an account whose owner has to agree. */
  requiresConfirmation?: boolean
  confirmationToken?: string
}

/** Told apart by the token. */
export const isLogin = (reply: LoginResult | PendingLink): reply is LoginResult => !!reply.token

/** Only true counts. */
type LinkStatus = Partial<Record<`${Provider}Connected` | 'appleRevocationReady', boolean>>

interface ProviderWorld {
  api: Pick<typeof ApiClient, 'doPostRequest'>
  session: Pick<typeof UserCenter, 'authToken'>
}

/** One provider's accounts, as our servers link them to users. */
export class ProviderAccounts {
  readonly #provider: Provider
  readonly #world: ProviderWorld

  constructor(provider: Provider, world: ProviderWorld) {
    this.#provider = provider
    this.#world = world
  }

  /** For signing in; what a guest has lived through goes along. In mode "connect" for linking to who is signed in. */
  challenge({ mode, ...context }: SignInContext & { mode?: 'connect' }): Promise<ProviderChallenge> {
    if (mode === 'connect') return this.#post('connectChallenge')
    const token = (context.guestUserId ?? null) === null ? '' : this.#world.session.authToken()
    return this.#post('challenge', { ...context, guestToken: token || undefined })
  }

  exchange = (credential: ProviderCredential & ProviderChallenge): Promise<LoginResult | PendingLink> =>
    this.#post('exchange', this.#proof(credential))

  /** Resolves with whether a code is on its way. */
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

  status = (): Promise<LinkStatus> => this.#post('status')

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

  async #post<Data>(operation: string, fields: object = {}): Promise<Data> {
    const { data } = await this.#world.api.doPostRequest<Data>(`/api/user/${this.#provider}/${operation}`, {
      ...fields,
      params_encrypt: true,
    })
    return data || ({} as Data)
  }
}

const world = { api: ApiClient, session: UserCenter }
export const appleAccountApi = new ProviderAccounts('apple', world)
export const googleAccountApi = new ProviderAccounts('google', world)
export const facebookAccountApi = new ProviderAccounts('facebook', world)
