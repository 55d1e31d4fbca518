import { createHash } from 'node:crypto'
import type { Provider } from './Records'
import { randomText } from './randomText'

export const PROVIDERS: Provider[] = ['apple', 'google', 'facebook']

interface Challenge {
  provider: Provider
  nonce: string
  toySn?: string
  guestUserId?: string
}

/** An identity whose sign-in still needs an account to link with. */
interface PendingLink {
  provider: Provider
  subject: string
  toySn?: string
  guestUserId?: string
  /** The account with the same e-mail address, until its owner confirms the link. */
  account?: number
  confirmationToken?: string
}

interface Identity {
  provider: Provider
  nonce: string
  subject: string
  email: string
}

/** Sign-in with Apple, Google and Facebook, in place of the providers' servers. */
export class Providers {
  #challenges = new Map<string, Challenge>()
  #identities = new Map<string, Identity>()
  #links = new Map<string, PendingLink>()

  /** Returns what the provider's native sign-in returns to the app. */
  signIn(provider: Provider, nonce: string, email: string) {
    const subject = createHash('sha256')
      .update(`${provider}:${email.toLowerCase()}`)
      .digest('hex')
      .slice(0, 24)
    const identityToken = randomText()
    this.#identities.set(identityToken, { provider, nonce, subject, email })
    return {
      identityToken,
      authorizationCode: randomText(),
      credentialType: 'limited',
      user: subject,
      nonce,
      email,
    }
  }

  challenge(challenge: Omit<Challenge, 'nonce'>) {
    const nonce = Buffer.from(crypto.getRandomValues(new Uint8Array(32))).toString('base64url')
    const challengeToken = randomText()
    this.#challenges.set(challengeToken, { ...challenge, nonce })
    return { nonce, challengeToken }
  }

  /** Checks the identity against the challenge's nonce. Both tokens can be used once. */
  verify(provider: Provider, challengeToken: string, identityToken: string) {
    const challenge = this.#challenges.get(challengeToken)
    const identity = this.#identities.get(identityToken)
    this.#challenges.delete(challengeToken)
    this.#identities.delete(identityToken)
    if (!challenge || !identity) return
    if (challenge.provider !== provider || identity.provider !== provider) return
    return identity.nonce === challenge.nonce ? { challenge, identity } : undefined
  }

  startLink(link: PendingLink): string {
    const linkSession = randomText()
    this.#links.set(linkSession, link)
    return linkSession
  }

  link = (linkSession: string): PendingLink | undefined => this.#links.get(linkSession)

  endLink = (linkSession: string): void => void this.#links.delete(linkSession)

  askToConfirm(link: PendingLink, account: number): string {
    link.account = account
    link.confirmationToken = randomText()
    return link.confirmationToken
  }
}
