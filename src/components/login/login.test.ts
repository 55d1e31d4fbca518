import { configure } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { inviteCode } from '../../../sandbox/api/invitation'
import { Sandbox } from '../../../sandbox/Sandbox'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { HOUR, MINUTE, SECOND } from '../../core/time'
import { KeyedI18n } from '../../i18n/KeyedI18n'
import { LanguageKey } from '../../i18n/texts'
import { storage } from '../../native/files/storage'
import { signInSheets } from '../../native/signIn'
import { nativeToast } from '../../native/toast'
import type { LoginResult } from '../../services/account/LoginCoordinator'
import { ApiClient } from '../../services/requests/ApiClient'
import { ServiceManager } from '../../services/requests/ServiceManager'
import { Countdown } from './Countdown'
import { GlobalLoginFlowVM } from './GlobalLoginFlowVM'
import { takeSentCode } from './SentCode'
import { SmsCodeLoginVM } from './SmsCodeLoginVM'

// Tests both sign-in methods against the sandbox's server.
let sandbox: Sandbox
const onLoginSuccess = vi.fn<(login: LoginResult, options: object) => void>()
const onClose = vi.fn()
const words = () => vi.mocked(nativeToast.show).mock.calls.map(([{ message }]) => message)
configure({ enforceActions: 'always' })

beforeEach(async () => {
  vi.spyOn(nativeToast, 'show')
  vi.spyOn(console, 'warn')
  // Each reading of the clock is a second later, so that no response counts as fast: its overlay would stay for a moment
  // and delay each test.
  let now = 0
  vi.spyOn(performance, 'now').mockImplementation(() => (now += SECOND))
  KeyedI18n.setLang(LanguageKey.enUS)
  sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  await ServiceManager.init()
})
afterEach(() => {
  expect(vi.mocked(console.warn).mock.calls.filter(([text]) => String(text).startsWith('[MobX]'))).toEqual([])
  vi.clearAllMocks()
})

const lastCode = () => sandbox.codes.valid.at(-1)!
const wrongCode = () => String((Number(lastCode().code) + 1) % 1_000_000).padStart(6, '0')

const host = { countryCode: '+86', toySn: 'VAPP1', guestUserId: null, onLoginSuccess, onClose }

/** What a guest has said to a role before they sign in. */
const TALK = { id: 'a', role: 1, at: 0, said: 'Hello', answered: 'Hi.', line: 'hi' }
const hostOfGuest = () => ({ ...host, guestUserId: sandbox.welcome({ rounds: [TALK] }).id })

test('a phone number has an account as soon as its code is right', async () => {
  const vm = new SmsCodeLoginVM(hostOfGuest())
  expect(vm.submitDisable).toBe(true)
  vm.changeAccount('+86 138 0000-0000')
  const friend = sandbox.welcome({ isGuest: false })
  vm.changeInviteCode(` ${inviteCode(friend).toLowerCase()} `)
  void vm.submit()
  vm.closePrivacy()
  expect(sandbox.codes.valid).toEqual([])
  void vm.submit()
  // A second press while the request is in flight sends nothing.
  const [isSent] = await Promise.all([vm.agreeAndContinue(), vm.submit()])
  expect(isSent).toBe(true)
  expect(sandbox.codes.valid).toMatchObject([{ to: '+8613800000000' }])
  expect(vm).toMatchObject({ isCodeSent: true, isPrivacyAgree: true })

  // An immediate second request is refused because the first code is still valid.
  expect(await vm.requestVerifyCode()).toBe(true)
  expect(await vm.requestLogin(wrongCode())).toBe(false)
  expect(words()).toEqual([
    expect.stringContaining('still valid'),
    'This code is not right or no longer valid.',
  ])
  expect(await vm.requestLogin(lastCode().code)).toBe(true)
  expect(onLoginSuccess.mock.calls).toEqual([
    [expect.objectContaining({ newCustomer: true, token: expect.any(String) }), { toySn: 'VAPP1' }],
  ])
  expect(sandbox.records.people.at(-1)).toMatchObject({ inviter: { id: friend.id }, rounds: [TALK] })
})

test.each([
  ['+86 138-0013-8000', '13800138000'],
  ['0086 138 0013 8000', '13800138000'],
  ['+1 (415) 555-0132', '+14155550132'],
])('of the pasted number %s remains %s', (pasted, account) => {
  const vm = new SmsCodeLoginVM(host)
  vm.changeAccount(pasted)
  expect(vm.account).toBe(account)
})

test('a code that is typed while another is asked for counts', async () => {
  const vm = new SmsCodeLoginVM({ ...host })
  vm.changeAccount('13800000000')
  await vm.requestVerifyCode()
  const again = vm.requestVerifyCode()
  expect(await vm.requestLogin(lastCode().code)).toBe(true)
  expect(await again).toBe(true)
})

test('an answer for a number that was changed, or to a sheet that has gone, does nothing', async () => {
  const vm = new SmsCodeLoginVM(host)
  vm.changeAccount('13800000000')
  const late = vm.requestVerifyCode()
  vm.changeNumber()
  expect(await late).toBe(false)
  expect(vm.isCodeSent).toBe(false)
  vm.changeAccount('13800000001')
  await vm.requestVerifyCode()
  const { code } = lastCode()
  sandbox.trouble.latency = 20
  const login = vm.requestLogin(code)
  // The request is on its way.
  await new Promise(setImmediate)
  vm.dispose()
  expect(await login).toBe(false)
  // The code page stays during the closing animation: the number page would open the keyboard.
  expect(vm.isCodeSent).toBe(true)
  expect(await vm.requestLogin(code)).toBe(false)
  expect(onLoginSuccess).not.toHaveBeenCalled()
  expect(words()).toEqual([])
})

/** Resolves when no request is in flight. */
const settled = (vm: GlobalLoginFlowVM) => vi.waitFor(() => expect(vm.busy).toBe(false), { interval: 1 })

async function signUp(email: string) {
  const vm = new GlobalLoginFlowVM(host)
  vm.changeAgreement(true)
  vm.changeEmail(email)
  vm.continueEmail()
  await settled(vm)
  vm.changeCode(lastCode().code)
  await settled(vm)
  return onLoginSuccess.mock.lastCall![0].userId
}

test('an e-mail address has an account as soon as its code is right', async () => {
  const vm = new GlobalLoginFlowVM(hostOfGuest())
  vm.continueEmail()
  expect(vm.showPrivacy).toBe(false)
  const friend = sandbox.welcome({ isGuest: false })
  vm.changeInviteCode(inviteCode(friend))
  vm.changeEmail('Ada@example')
  vm.continueEmail()
  vm.agreeAndContinue()
  expect(vm.error).toBe('Enter a valid email address.')
  vm.changeEmail(' Ada@Example.com ')
  vm.continueEmail()
  await settled(vm)
  expect(vm).toMatchObject({ stage: 'code', sentEmail: 'ada@example.com', error: '' })
  expect(vm.seconds).toBe(60)

  vm.changeCode(wrongCode())
  expect(vm.busy).toBe(true)
  // Only one step runs at a time.
  expect(await vm.sendCode()).toBe(false)
  await settled(vm)
  expect(vm).toMatchObject({ code: '', error: 'This code is not right or no longer valid.' })
  vm.changeCode(lastCode().code.replace(/^.../, '$& '))
  await settled(vm)
  expect(onLoginSuccess).toHaveBeenCalledTimes(1)
  expect(sandbox.records.people.at(-1)).toMatchObject({ inviter: { id: friend.id }, rounds: [TALK] })
})

test.each(['unanswered', 'garbled'] as const)(
  'a right code whose answer is %s is told as a failed request, and a new one can be had at once',
  async mishap => {
    const path = '/api/user/checkCode'
    const sms = new SmsCodeLoginVM({ ...host })
    sms.changeAccount('13800000000')
    await sms.requestVerifyCode()
    sandbox.trouble.nextRequest(path, mishap)
    expect(await sms.requestLogin(lastCode().code)).toBe(false)
    const mail = new GlobalLoginFlowVM(host)
    mail.changeEmail('me@sandbox.example')
    await mail.sendCode()
    sandbox.trouble.nextRequest(path, mishap)
    mail.changeCode(lastCode().code)
    await vi.waitFor(() => expect(mail.error).not.toBe(''))
    expect([words(), mail.error]).toEqual([[expect.stringMatching(/^Request failed/)], words()[0]])
    expect([sms.sentAt, mail.seconds]).toEqual([0, 0])
    mail.dispose()
  },
)

test('a code that was guessed at too often is none any more, nor is an old one', async () => {
  const vm = new GlobalLoginFlowVM(host)
  vm.changeEmail('ada@example.com')
  await vm.sendCode()
  const [{ code }, wrong] = [lastCode(), wrongCode()]
  for (let miss = 0; miss < 5; miss++) await vm.submitCode(wrong)
  expect(vm.error).toBe('Too many tries. Ask for a new code.')
  expect(await vm.submitCode(code)).toBe(false)
  vm.back()
  expect(await vm.sendCode()).toBe(true)
  const next = lastCode()
  vi.useFakeTimers({ toFake: ['Date'], now: next.sentAt + 16 * MINUTE })
  expect(await vm.submitCode(next.code)).toBe(false)
  expect(vm.error).toBe('This code is not right or no longer valid.')
})

test('after the app was ended its sheet waits for a code once, and only while that is valid', async () => {
  const sent = { account: 'ada@example.com', inviteCode: 'FRIEND23', sentAt: Date.now() - 14 * MINUTE }
  await storage.setItem('sent_code', JSON.stringify(sent))
  expect(await takeSentCode()).toEqual(sent)
  for (const Flow of [SmsCodeLoginVM, GlobalLoginFlowVM])
    expect(new Flow({ ...host, sentCode: sent }).sentCode).toEqual(sent)
  expect(await takeSentCode()).toBeUndefined()
  await storage.setItem('sent_code', JSON.stringify({ ...sent, sentAt: Date.now() - 15 * MINUTE }))
  expect(await takeSentCode()).toBeUndefined()
})

test.each([
  ['goes back', 'back', 'login'],
  ['closes the sheet', 'dispose', 'code'],
] as const)('who %s is not signed in by a late answer', async (_case, leave, stage) => {
  const vm = new GlobalLoginFlowVM(host)
  vm.changeAgreement(true)
  vm.changeEmail('ada@example.com')
  vm.continueEmail()
  await settled(vm)
  const asked = vi.spyOn(ApiClient, 'query')
  vm.changeCode(lastCode().code)
  vm[leave]()
  expect(await asked.mock.results.at(-1)!.value).toMatchObject({ data: { token: expect.any(String) } })
  await new Promise(resolve => setImmediate(resolve))
  expect(vm).toMatchObject({ stage, busy: false, email: 'ada@example.com' })
  expect(onLoginSuccess).not.toHaveBeenCalled()
})

test('a provider’s account is linked to a new address, and from then on signs in at once', async () => {
  const vm = new GlobalLoginFlowVM(hostOfGuest())
  vm.pressProvider('google')
  vm.agreeAndContinue()
  await settled(vm)
  expect(vm).toMatchObject({ stage: 'bindEmail', email: 'mika@example.com' })
  vm.requestClose()
  expect(vm.showExit).toBe(true)
  vm.continueBinding()
  const friend = sandbox.welcome({ isGuest: false })
  vm.changeInviteCode(inviteCode(friend))
  await vm.sendCode()
  vm.changeCode(lastCode().code)
  await settled(vm)
  vm.dispose()
  expect(sandbox.records.people.at(-1)).toMatchObject({ inviter: { id: friend.id }, rounds: [TALK] })

  const next = new GlobalLoginFlowVM(host)
  next.changeAgreement(true)
  next.pressProvider('google')
  await settled(next)
  const [first, second] = onLoginSuccess.mock.calls.map(([{ userId }]) => userId)
  expect(second).toBe(first)
})

test('an address that somebody has is linked with their word, or left alone', async () => {
  const userId = await signUp('mika@example.com')
  const vm = new GlobalLoginFlowVM(host)
  vm.changeAgreement(true)
  vm.pressProvider('apple')
  await settled(vm)
  const findAccount = async () => {
    vm.changeEmail('mika@example.com')
    await vm.sendCode()
    vm.changeCode(lastCode().code)
    await settled(vm)
    expect(vm.stage).toBe('confirmLink')
  }
  await findAccount()
  vm.back()
  expect(vm).toMatchObject({ stage: 'bindEmail', email: '' })
  await findAccount()
  await vm.confirmLink()
  expect(onLoginSuccess.mock.lastCall![0].userId).toBe(userId)
})

test.each(['somebody@example.com', 'new@example.com'])(
  'a provider’s account that was linked to %s without an answer signs in at its next press',
  async email => {
    await signUp('somebody@example.com')
    const vm = new GlobalLoginFlowVM(host)
    vm.changeAgreement(true)
    vm.pressProvider('google')
    await settled(vm)
    vm.changeEmail(email)
    await vm.sendCode()
    const isTaken = email === 'somebody@example.com'
    if (!isTaken) sandbox.trouble.nextRequest('/api/user/google/checkCode', 'unanswered')
    vm.changeCode(lastCode().code)
    await settled(vm)
    if (isTaken) {
      sandbox.trouble.refuse('/api/user/google/confirmLink', 1)
      await vm.confirmLink()
      expect(vm.stage).toBe('confirmLink')
      sandbox.trouble.nextRequest('/api/user/google/confirmLink', 'unanswered')
      await vm.confirmLink()
    }
    expect(vm).toMatchObject({ stage: 'login', error: expect.stringMatching(/try again/) })
    onLoginSuccess.mockClear()
    vm.pressProvider('google')
    await settled(vm)
    expect(onLoginSuccess).toHaveBeenCalledTimes(1)
  },
)

test.each([
  ['closed', { code: 'GOOGLE_SIGN_IN_CANCELLED', message: 'The user closed it' }, ''],
  ['failed without a word', { code: 'X', message: '' }, 'Google authorization failed. Try again.'],
  ['failed with words', { code: 'X', message: 'No account on this phone' }, 'No account on this phone'],
])('a provider’s sheet that was %s leaves one that works', async (_case, failure, error) => {
  vi.spyOn(signInSheets.google!, 'signIn').mockRejectedValueOnce(Object.assign(new Error(), failure))
  const vm = new GlobalLoginFlowVM(host)
  vm.changeAgreement(true)
  vm.pressProvider('google')
  await settled(vm)
  expect(vm).toMatchObject({ stage: 'login', error })
  vm.requestClose()
  expect(onClose).toHaveBeenCalledTimes(1)
})

test('nobody waits an hour for another code because they have put the clock back', () => {
  vi.useFakeTimers({ now: 2 * HOUR })
  const countdown = new Countdown()
  countdown.start(60)
  vi.advanceTimersByTime(10 * SECOND)
  vi.setSystemTime(HOUR)
  vi.advanceTimersByTime(10 * SECOND)
  expect(countdown.seconds).toBeLessThanOrEqual(41)
  expect(countdown.seconds).toBeGreaterThanOrEqual(39)
  countdown.stop()
})
