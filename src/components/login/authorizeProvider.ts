import type { Wait } from '../../core/LatestTask'
import { FitStr } from '../../i18n/SourceTextI18n'
import type { ProviderCredential } from '../../native/signIn'
import type { LoginResult } from '../../services/account/LoginCoordinator'
import { isLogin, type ProviderAccounts, type SignInContext } from '../../services/signIn/providerAccounts'
import {
  AppleSignIn,
  FacebookSignIn,
  GoogleSignIn,
  type Provider,
} from '../../services/signIn/providerSignIn'

export type AccountApi = Pick<
  ProviderAccounts,
  'challenge' | 'exchange' | 'sendCode' | 'checkCode' | 'confirmLink'
>

const SHEETS = { apple: AppleSignIn, google: GoogleSignIn, facebook: FacebookSignIn }

/** Source texts. */
const FAILED = {
  apple: 'Apple 授权失败，请重试',
  google: 'Google 授权失败，请重试',
  facebook: 'Facebook 授权失败，请重试',
}

/** Returns the error message for failures that the provider and the server don't explain. */
export const authorizationFailed = (provider: Provider) => FitStr(FAILED[provider])

/**
 * Signs in with a provider and exchanges its credential for an account. Returns a `linkSession` if the account is
 * unknown and has to be linked.
 */
export async function authorizeProvider(
  provider: Provider,
  api: AccountApi,
  phone: SignInContext,
  wait: Wait,
): Promise<LoginResult | { token?: undefined; linkSession: string; email?: string }> {
  const failed = new Error(authorizationFailed(provider))
  const { nonce, challengeToken } = await wait(api.challenge(phone))
  if (!nonce || !challengeToken) throw failed
  const credential = await wait(SHEETS[provider].signIn({ nonce }))
  if (!isComplete(provider, credential)) throw failed
  const reply = await wait(api.exchange({ ...credential, challengeToken }))
  if (isLogin(reply)) return reply
  if (!reply.linkSession) throw failed
  return { linkSession: reply.linkSession, email: reply.email || credential.email }
}

const isComplete = (
  provider: Provider,
  { identityToken, authorizationCode, user, nonce }: ProviderCredential,
) => !!identityToken && (provider !== 'apple' || !!(authorizationCode && user && nonce))
