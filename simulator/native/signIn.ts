import type { ProviderCredential, SignInSheets } from '../../src/native/signIn'
import { askUser } from '../phone/askUser'
import { element } from '../phone/element'
import { phoneStorage } from './files/storage'
import { hostBuild } from './host/hostBuild'

const failure = (code: string, message: string) => Object.assign(new Error(message), { code })

/** Shows the provider's sign-in sheet, which accepts any e-mail address, and can also fail or be cancelled. */
async function chooseAccount(name: string): Promise<string> {
  const key = `account:${name}`
  const known = (await phoneStorage.getItem(key)) ?? 'mika@example.com'
  if (typeof document === 'undefined') return known
  const field = element('input', { type: 'email', value: known, 'aria-label': `Your ${name} account` })
  return new Promise((resolve, reject) =>
    askUser({
      title: `Sign in with ${name}`,
      message: `This stands in for ${name}. Any e-mail address will do.`,
      field,
      answers: [
        {
          text: 'Continue',
          onPress() {
            void phoneStorage.setItem(key, field.value)
            resolve(field.value)
          },
        },
        { text: 'Fail', style: 'destructive', onPress: () => reject(failure('FAILED', '')) },
        {
          text: 'Cancel',
          style: 'cancel',
          onPress: () => reject(failure(`${name.toUpperCase()}_SIGN_IN_CANCELLED`, 'cancelled')),
        },
      ],
    }),
  )
}

const signInWith =
  (name: string) =>
  async (nonce: string): Promise<ProviderCredential> => {
    const email = await chooseAccount(name)
    const reply = await fetch(`${hostBuild.serverOrigin}/sandbox/identity`, {
      method: 'POST',
      body: JSON.stringify({ provider: name.toLowerCase(), nonce, email }),
    })
    if (!reply.ok) throw failure('FAILED', '')
    return reply.json()
  }

const apple = signInWith('Apple')
const google = signInWith('Google')
const facebook = signInWith('Facebook')

export const signInSheets: SignInSheets = {
  apple: { isSupported: true, signIn: () => apple(''), signInWithNonce: apple },
  google: { signIn: ({ nonce }) => google(nonce) },
  facebook: { signIn: ({ nonce }) => facebook(nonce) },
}
