import { NativeModules } from 'react-native'

/** What a provider's sheet gives: somebody confirmed there who they are. */
export interface ProviderCredential {
  identityToken?: string
  authorizationCode?: string
  user?: string
  nonce?: string
  credentialType?: string
  email?: string
}

/** Sheets of the providers, as far as the host has them. A sheet that people close rejects with a `code` of its own. */
export interface SignInSheets {
  apple?: {
    /** The system is new enough. */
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
