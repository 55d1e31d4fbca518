import { settings } from '../../config/settings'
import { t } from '../../i18n/KeyedI18n'
import type { TextKey } from '../../i18n/texts'
import { isIOS } from '../../native/platform'
import { type ProviderCredential, signInSheets } from '../../native/signIn'
import { ServiceManager } from '../requests/ServiceManager'

export type Provider = 'apple' | 'google' | 'facebook'

interface ProviderSheet {
  /** Shows the provider's dialog. The credential contains the server's nonce. Rejects with a message for the user. */
  signIn(options: { nonce: string }): Promise<ProviderCredential>
}

/** 32 random bytes in URL-safe Base64. */
const NONCE = /^[\w-]{43}$/

const fail = (key: TextKey): never => {
  throw new Error(t(key))
}

export const AppleSignIn: ProviderSheet = {
  async signIn({ nonce }) {
    if (!isIOS) fail('nativeModule.text.apple_sign_in_is_currently')
    const { apple } = signInSheets
    if (!apple?.signIn) return fail('nativeModule.text.install_a_new_app_version')
    if (apple.isSupported === false) fail('nativeModule.text.apple_sign_in_requires_ios')
    if (!nonce) return apple.signIn()
    return apple.signInWithNonce?.(nonce) ?? fail('nativeModule.text.install_a_new_app_version')
  },
}

export const GoogleSignIn: ProviderSheet = {
  async signIn({ nonce }) {
    const { google } = signInSheets
    if (!google?.signIn) return fail('nativeModule.text.install_a_new_app_version_3')
    if (!NONCE.test(nonce)) fail('globalLoginFlow.error.google_auth_failed')
    const { iosClientId, serverClientId } =
      settings.googleClientIds[ServiceManager.getEnv() === 'prod' ? 'prod' : 'test']
    if (!iosClientId || !serverClientId) fail('nativeModule.text.google_sign_in_is_not')
    return google.signIn({ iosClientId, serverClientId, nonce })
  },
}

export const FacebookSignIn: ProviderSheet = {
  async signIn({ nonce }) {
    const { facebook } = signInSheets
    if (!facebook?.signIn) return fail('nativeModule.text.install_a_new_app_version_2')
    if (!NONCE.test(nonce)) fail('globalLoginFlow.error.facebook_auth_failed')
    return facebook.signIn({ nonce })
  },
}

const CANCELLED: unknown[] = [
  'APPLE_SIGN_IN_CANCELLED',
  'GOOGLE_SIGN_IN_CANCELLED',
  'FACEBOOK_SIGN_IN_CANCELLED',
]

/** True if the user closed the provider's dialog, which needs no message. */
export const isSignInCancelled = (error: unknown): boolean =>
  CANCELLED.includes((error as { code?: unknown } | undefined)?.code)
