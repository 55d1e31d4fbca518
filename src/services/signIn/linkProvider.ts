import type { Wait } from '../../core/LatestTask'
import { appleAccountApi, facebookAccountApi, googleAccountApi } from './providerAccounts'
import { AppleSignIn, FacebookSignIn, GoogleSignIn, type Provider } from './providerSignIn'

const PROVIDERS = {
  apple: { api: appleAccountApi, sheet: AppleSignIn },
  google: { api: googleAccountApi, sheet: GoogleSignIn },
  facebook: { api: facebookAccountApi, sheet: FacebookSignIn },
}

export const accountsOf = (provider: Provider) => PROVIDERS[provider].api

/**
 * Signs in with the provider and links that account to the signed-in user. Rejects with an empty message if the
 * server's challenge is incomplete.
 */
export async function linkProvider(provider: Provider, wait: Wait) {
  const { api, sheet } = PROVIDERS[provider]
  const { nonce, challengeToken } = await wait(api.challenge({ mode: 'connect' }))
  if (!nonce || !challengeToken) throw new Error()
  const credential = await wait(sheet.signIn({ nonce }))
  return wait(api.connect({ ...credential, challengeToken }))
}
