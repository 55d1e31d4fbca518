import { NativeModules } from 'react-native'

/** Proof of the user's identity, from a provider's sign-in sheet. */
export interface ProviderCredential {
  identityToken?: string
  authorizationCode?: string
  user?: string
  nonce?: string
  credentialType?: string
  email?: string
}

/** The sign-in sheets that the host has. If the user closes one it rejects, with a `code` of the provider's own. */
export interface SignInSheets {
  apple?: {
    /** True if the system is new enough. */
    isSupported?: boolean
    signIn?(): Promise<ProviderCredential>
    signInWithNonce?(nonce: string): Promise<ProviderCredential>
  }
  google?: {
    signIn?(options: {
      iosClientId: string
      serverClientId: string
      nonce: string
    }): Promise<ProviderCredential>
  }
  facebook?: { signIn?(options: { nonce: string }): Promise<ProviderCredential> }
}

export const signInSheets: SignInSheets = {
  apple: NativeModules.KuvoAppleLoginModule,
  google: NativeModules.KuvoGoogleLoginModule,
  facebook: NativeModules.KuvoFacebookLoginModule,
}
