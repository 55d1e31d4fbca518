import { DAY } from '../../src/core/time'
import { PROVIDERS } from '../Providers'
import type { Person, Provider, Round } from '../Records'
import { badRequest, type Call, fromReplica, Refusal, type Routes, sealed } from './Call'
import { invite, inviterOf } from './invitation'
import { profile } from './profile'

/** The app then asks the user to look for the last code, which is still valid. */
const CODE_STILL_VALID = 2002

/** Throws unless the code is the one that was sent. */
function takeCode(call: Call, address: string, purpose: string) {
  const outcome = call.sandbox.codes.check(address, purpose, call.text('code'))
  if (outcome === 'wrong')
    throw new Refusal(2003, { en: 'This code is not right or no longer valid.', zh: '验证码错误或已失效' })
  if (outcome === 'spent')
    throw new Refusal(2004, {
      en: 'Too many tries. Ask for a new code.',
      zh: '尝试次数过多，请重新获取验证码',
    })
}

const providerRefused = (reason: string) =>
  new Refusal(2010, { en: 'Sign-in could not be verified.', zh: '授权校验失败，请重试' }, reason)

/** Returns the address to send a code to; throws if it is invalid. */
function addressee(call: Call, field = 'emailOrMobile'): string {
  const address = call.text(field)
  const isMobile = field === 'emailOrMobile' && call.text('authType') === 'mobile'
  if (isMobile ? !/^\+\d{6,20}$/.test(address) : !/^[^\sA-Z@]+@[^\sA-Z@]+\.[^\sA-Z@]+$/.test(address))
    throw new Refusal(
      2001,
      isMobile
        ? { en: 'Check the phone number.', zh: '手机号格式不正确' }
        : { en: 'Check the e-mail address.', zh: '邮箱格式不正确' },
      'a number has its prefix and no blanks; an e-mail address is in lower case',
    )
  return address
}

const known = (call: Call, address: string): Person | undefined =>
  call.sandbox.records.people.find(({ mobile, email }) => mobile === address || email === address)

/** On after `POST /sandbox/configure {"emailCaptcha": true}`. */
const asksForPerson = (call: Call) => call.sandbox.remote.emailCaptcha === true

const requirePerson = (call: Call) => {
  if (asksForPerson(call) && call.optional('turnstileToken') !== 'person')
    throw badRequest('turnstileToken is what the page at /auth/email-verification says')
}

/** The phone on which somebody signs in, and its guest. */
interface SignInPhone {
  toySn?: string
  guestUserId?: string
}

/** Signs the user in, binds the phone to them, and gives them the conversations of its guest. */
function signIn(call: Call, person: Person, { toySn, guestUserId }: SignInPhone) {
  const { records, trouble } = call.sandbox
  const token = records.startSession(person)
  const guest = call.sandbox.guest(guestUserId)
  // The guest proves that it is this phone: usage events contain each `toySn`.
  const device = records.devices.find(known => known.toySn === toySn && known.guest === guest?.id)
  if (device)
    trouble.bind(device, () => {
      device.session = token
    })
  if (guest) takeOver(person, guest)
  // Signing in cancels the deletion of the account.
  person.leavesAt = undefined
  return {
    ...profile(person, call.view),
    token,
    userId: person.id,
    newCustomer: person.isNew,
    bindStatus: device && trouble.binding.has(device) ? 'BINDING' : device || !toySn ? 'BOUND' : 'UNBOUND',
  }
}

/**
 * Gives the user the conversations of the phone's guest. The guest keeps no copy: the next person on this phone must
 * neither see it nor be known after a sign-out.
 */
function takeOver(person: Person, guest: Person) {
  const inOrder = (one: Round[] = [], other: Round[] = []) =>
    [...one, ...other].toSorted((a, b) => a.at - b.at)
  person.rounds = inOrder(person.rounds, guest.rounds)
  person.greetings = inOrder(person.greetings, guest.greetings)
  person.lines = { ...person.lines, ...guest.lines }
  if (person.met) person.met = { ...guest.met, ...person.met }
  Object.assign(guest, { met: {}, rounds: [], greetings: [], lines: {} })
}

const TRAVELLER = { en: 'Traveller', zh: '旅人', es: 'Viajero', ja: '旅人', ko: '여행자' }

function signUp(call: Call, details: Partial<Person>): Person {
  const { records } = call.sandbox
  const code = call.optional('inviteCode')
  const inviter = code && inviterOf(records, code)
  const person = call.sandbox.welcome(
    { ...details, isGuest: false, isNew: true, met: {} },
    call.view.read(TRAVELLER),
  )
  if (inviter) invite(records, person, inviter)
  return person
}

/** Codes that prove who the user is go to the account's present address: another phone may have changed it. */
function requireOwn(call: Call, address: string, purpose: string) {
  if (purpose === 'regOrLogin' || purpose.startsWith('change')) return
  const { email, mobile } = call.user
  if (address !== email && address !== mobile)
    throw new Refusal(2005, {
      en: 'Your account has another address now.',
      zh: '账号的联系方式已变更',
    })
}

/** Throws unless the request has the token of the last proof. */
function requireProof(call: Call) {
  if (call.optional('verificationToken') !== call.user.proof)
    throw new Refusal(2006, { en: 'Verify your present address again.', zh: '请重新验证当前账号' })
}

const sendCode = (call: Call) => {
  const address = addressee(call)
  if (!address.startsWith('+')) requirePerson(call)
  const purpose = call.text('sendType')
  requireOwn(call, address, purpose)
  const { codes } = call.sandbox
  if (address.startsWith('+') && codes.isFresh(address, purpose))
    throw new Refusal(CODE_STILL_VALID, { en: 'The last code is still valid.', zh: '验证码仍在有效期内' })
  codes.send(address, purpose)
  return { success: true }
}

const checkCode = (call: Call) => {
  const address = addressee(call)
  const purpose = call.text('sendType')
  takeCode(call, address, purpose)
  requireOwn(call, address, purpose)
  if (purpose === 'changeEmail') requireProof(call)
  const contact = address.startsWith('+') ? { mobile: address } : { email: address }
  if (purpose === 'regOrLogin') {
    return signIn(call, known(call, address) ?? signUp(call, contact), {
      toySn: call.optional('toySn'),
      guestUserId: call.optional('guestUserId'),
    })
  }
  const { user } = call
  if (purpose.startsWith('change')) {
    if (known(call, address))
      throw new Refusal(200009, { en: 'Another account uses it already.', zh: '该账号已被其他用户绑定' })
    Object.assign(user, contact, { proof: undefined })
  }
  // Another phone may have proven the same address: its token stays valid.
  user.proof ??= crypto.randomUUID()
  return { success: true, verificationToken: user.proof }
}

const flag = (provider: Provider, person: Person) => ({
  [`${provider}Connected`]: provider in person.linked,
  ...(provider === 'apple' && { appleRevocationReady: 'apple' in person.linked }),
})

function verified(call: Call, provider: Provider) {
  const answer = call.sandbox.providers.verify(
    provider,
    call.text('challengeToken'),
    call.text('identityToken'),
  )
  if (!answer) throw providerRefused('the challenge is unknown or was answered before, or the nonce differs')
  const owner = call.sandbox.records.people.find(
    person => person.linked[provider] === answer.identity.subject,
  )
  return { ...answer, owner }
}

function linkOf(call: Call, provider: Provider) {
  const linkSession = call.text('linkSession')
  const link = call.sandbox.providers.link(linkSession)
  if (link?.provider !== provider) throw badRequest('linkSession is unknown')
  const finish = (person: Person) => {
    person.linked[provider] = link.subject
    call.sandbox.providers.endLink(linkSession)
    return signIn(call, person, link)
  }
  return { link, finish }
}

const provider = (name: Provider): Routes => ({
  [`/api/user/${name}/challenge`]: sealed(call =>
    call.sandbox.providers.challenge({
      provider: name,
      toySn: call.optional('toySn'),
      guestUserId: call.optional('guestUserId'),
    }),
  ),
  [`/api/user/${name}/connectChallenge`]: sealed(call => {
    call.user
    return call.sandbox.providers.challenge({ provider: name })
  }),
  [`/api/user/${name}/exchange`]: sealed(call => {
    const { challenge, identity, owner } = verified(call, name)
    if (owner) return signIn(call, owner, challenge)
    const { toySn, guestUserId } = challenge
    return {
      linkSession: call.sandbox.providers.startLink({
        provider: name,
        subject: identity.subject,
        toySn,
        guestUserId,
      }),
      email: identity.email,
    }
  }),
  [`/api/user/${name}/sendCode`]: sealed(call => {
    linkOf(call, name)
    requirePerson(call)
    call.sandbox.codes.send(addressee(call, 'email'), name)
    return { success: true }
  }),
  [`/api/user/${name}/checkCode`]: sealed(call => {
    const { link, finish } = linkOf(call, name)
    const email = addressee(call, 'email')
    takeCode(call, email, name)
    const person = known(call, email)
    if (!person) return finish(signUp(call, { email }))
    return {
      requiresConfirmation: true,
      confirmationToken: call.sandbox.providers.askToConfirm(link, person.id),
    }
  }),
  [`/api/user/${name}/confirmLink`]: sealed(call => {
    const { link, finish } = linkOf(call, name)
    const person = call.sandbox.records.person(link.account)
    if (!person || link.confirmationToken !== call.text('confirmationToken'))
      throw badRequest('confirmationToken is unknown')
    return finish(person)
  }),
  [`/api/user/${name}/connect`]: sealed(call => {
    const { user } = call
    const { identity, owner } = verified(call, name)
    if (owner && owner !== user)
      throw new Refusal(200009, { en: 'Another account uses it already.', zh: '该账号已被其他用户绑定' })
    user.linked[name] = identity.subject
    return flag(name, user)
  }),
  [`/api/user/${name}/status`]: fromReplica(sealed(call => flag(name, call.user))),
})

/**
 * Requests for signing in: with a code by text message in China; with a code by e-mail, Apple, Google or Facebook
 * elsewhere.
 */
export const login: Routes = {
  '/api/user/sendCode': sealed(sendCode),
  '/api/user/checkCode': sealed(checkCode),
  '/api/user/emailCaptcha/config': sealed(call => ({
    enabled: asksForPerson(call),
    pageUrl: `${call.view.origin}/auth/email-verification`,
    siteKey: 'sandbox',
    action: 'email_code',
  })),
  ...Object.assign({}, ...PROVIDERS.map(provider)),
  '/api/user/logout': call => {
    call.user
    call.sandbox.records.endSession(call.token)
    return { success: true }
  },
  '/api/user/delReq': call => {
    const { user } = call
    call.id('reason')
    if (call.isGlobal) requireProof(call)
    user.proof = undefined
    user.leavesAt = Date.now() + 30 * DAY
    call.sandbox.records.endSessionsOf(user)
    return { success: true }
  },
  '/api/app/badge/checkTokenExpired': call => {
    const isValid = call.sandbox.records.session(call.text('token')) !== undefined
    return { valid: isValid, expired: !isValid }
  },
}
