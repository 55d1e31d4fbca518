import { beforeEach, expect, test, vi } from 'vitest'
import { Sandbox } from '../Sandbox'
import { Phone } from '../testing/Phone'
import { tinyWorld } from '../testing/tinyWorld'

beforeEach(() => void vi.spyOn(console, 'warn'))

const open = () => new Sandbox({ world: tinyWorld, pace: 0 })
const sealed = { sealed: true }

/** Returns the code that was sent to this address. */
const codeFor = (sandbox: Sandbox, to: string) => sandbox.codes.valid.findLast(code => code.to === to)!.code

async function signIn(sandbox: Sandbox, phone: Phone, emailOrMobile: string) {
  const authType = emailOrMobile.includes('@') ? 'email' : 'mobile'
  const login = { emailOrMobile, authType, sendType: 'regOrLogin' }
  await phone.ask('/api/user/sendCode', login, sealed)
  const { toySn, userId } = phone.device
  const code = codeFor(sandbox, emailOrMobile)
  const reply = await phone.ask('/api/user/checkCode', { ...login, code, toySn, guestUserId: userId }, sealed)
  phone.token = reply.data.token
  return reply.data
}

test('what real servers refuse is refused, and the log says why', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  const post = async (url: string, init: RequestInit) =>
    (await sandbox.fetch(sandbox.address + url, { method: 'POST', ...init })).json()
  const headers = { sign: 'x', time: '1', nonce: 'n' }
  expect(await post('/api/badge/diamond/show', { headers })).toMatchObject({ code: 4501011 })
  // Each number doubles the bodies that the signature is checked against.
  const numbers = Array.from({ length: 40 }, (_, i) => `n${i}=${i}`).join('&')
  await sandbox.fetch(`${sandbox.address}/api/badge/diamond/show?${numbers}`, { headers })
  expect(await phone.ask('/api/nowhere')).toMatchObject({ code: 404 })
  expect(await phone.ask('/api/user/indexForGuest', { guest: true })).toMatchObject({ code: 400 })
  // Not encrypted.
  const clear = { emailOrMobile: '+8613800000000', authType: 'mobile', sendType: 'regOrLogin' }
  expect(await phone.ask('/api/user/sendCode', clear)).toMatchObject({ code: 400 })
  expect(await phone.ask('/api/badge/diamond/show')).toMatchObject({ code: 401 })
  const { toySn: serialNumber } = sandbox.badges.make()
  expect(await phone.ask('/api/dcc/updateScheduleOverview', { serialNumber })).toMatchObject({ code: 401 })
  expect(vi.mocked(console.warn).mock.calls.map(([, facts]) => facts.reason)).toEqual([
    expect.stringContaining('sign does not match'),
    expect.stringContaining('8 numbers at most'),
    'no such path',
    'userId must be an id',
    'the body must be encrypted (params_encrypt)',
    'no valid session',
    'no valid session',
  ])
})

test('on demand a phone hears that it is bound before the servers know its new owner', async () => {
  const sandbox = open()
  sandbox.trouble.bindingTakes = 150
  sandbox.trouble.bindingReportedEarly = 100
  const phone = await new Phone(sandbox).start()
  const told = phone.next('iot')
  await signIn(sandbox, phone, 'me@example.com')
  expect(await told).toMatchObject({ commands: [{ method: 'Bind' }] })
  const ask = async (question: string, params = {}) =>
    (await phone.ask(`/api/user/userToyDevice/${question}`, params, sealed)).data
  expect(await ask('queryBindResult', { toySn: phone.device.toySn })).toEqual({ bindStatus: 'BOUND' })
  expect((await ask('queryList')).dataList).toEqual([])
  await vi.waitFor(async () => expect((await ask('queryList')).dataList).toHaveLength(1))
})

test('somebody signs in with a code, keeps what the guest said, and signs out again', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox, { market: 'china', language: 'zh-CN' }).start()
  const guest = phone.device.userId
  phone.say('你好')
  await phone.next('reply')
  const mobile = '+8613800000000'
  const result = await signIn(sandbox, phone, mobile)
  expect(result).toMatchObject({ newCustomer: true, bindStatus: 'BOUND', mobile: '+86 13800000000' })
  const login = { emailOrMobile: mobile, authType: 'mobile', sendType: 'regOrLogin' }
  const wrong = await phone.ask('/api/user/checkCode', { ...login, code: '000000' }, sealed)
  expect(wrong).toMatchObject({ code: 2003, message: '验证码错误或已失效' })

  // The phone is bound to the account, which can choose its first role among the free ones.
  const { roleList } = (await phone.ask('/api/user/indexForGuest', { guest: true })).data
  expect(roleList.map(({ roleId }: { roleId: number }) => roleId)).toEqual([101])
  const gift = { toySn: phone.device.toySn, roleId: 101 }
  expect(await phone.ask('/api/user/selectGuestRole', gift, sealed)).toMatchObject({ code: 0 })
  await phone.start()
  expect(phone.device.userId).toBe(result.userId)
  expect(phone.heard.findLast(({ type }) => type === 'ready_new')).toMatchObject({
    sceneUserId: result.userId,
  })
  const page = { userId: result.userId, roleNo: '101', pageNum: 1, pageSize: 5 }
  expect((await phone.ask('/api/scc/infra/message/page', page)).data.total).toBe(1)

  const { token } = phone
  const badge = Object.assign(sandbox.badges.make(), { owner: result.userId, isBound: true })
  await phone.ask('/api/user/logout')
  expect(badge.owner).toBe(result.userId)
  expect((await phone.ask('/api/app/badge/checkTokenExpired', { token })).data).toMatchObject({
    expired: true,
  })
  phone.token = ''
  // Accounts need a session; guests can be named by id.
  const home = (userId: unknown) => phone.ask('/api/user/indexForGuest', { userId, guest: true })
  expect(await home(result.userId)).toMatchObject({ code: 400 })
  await phone.start()
  expect(phone.device.userId).toBe(guest)
  expect((await home(guest)).data.remainDialogCount).toBe(59)
  expect(sandbox.guest(guest)?.rounds).toEqual([])
})

test('the serial number that usage events contain opens neither a phone’s line nor what is said there', async () => {
  const sandbox = open()
  const [{ device }, stranger] = [await new Phone(sandbox).start(), await new Phone(sandbox).start()]
  const facts = { serialNumber: device.toySn }
  const { data } = await stranger.ask('/api/dcc/dcc/device/queryDeviceBaseInfo', facts)
  expect(data).toEqual(expect.not.objectContaining({ macId: device.macId }))
  stranger.device.toySn = device.toySn
  await signIn(sandbox, stranger, 'stranger@example.com')
  const list = await stranger.ask('/api/user/userToyDevice/queryList', {}, sealed)
  expect(list.data.dataList).toEqual([])
})

test('a Google identity finds its account by e-mail, once the owner agrees', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  const email = 'mira@example.com'
  const { userId } = await signIn(sandbox, phone, email)
  phone.token = ''
  const google = (step: string, fields = {}) => phone.ask(`/api/user/google/${step}`, fields, sealed)
  const authorize = async () => {
    const { nonce, challengeToken } = (await google('challenge', { toySn: phone.device.toySn })).data
    expect(nonce).toMatch(/^[\w-]{43}$/)
    const { identityToken } = sandbox.providers.signIn('google', nonce, email)
    const answer = { challengeToken, identityToken }
    return { answer, reply: await google('exchange', answer) }
  }
  const { answer, reply } = await authorize()
  const { linkSession } = reply.data
  expect(await google('exchange', answer)).toMatchObject({ code: 2010 })

  await google('sendCode', { linkSession, email })
  const code = codeFor(sandbox, email)
  const checked = await google('checkCode', { linkSession, email, code })
  expect(checked.data).toMatchObject({ requiresConfirmation: true })
  const { confirmationToken } = checked.data
  expect((await google('confirmLink', { linkSession, confirmationToken })).data).toMatchObject({ userId })
  expect((await authorize()).reply.data).toMatchObject({ userId, token: expect.any(String) })
})

test('who signs out on one phone stays signed in on the other; a deleted account ends on both', async () => {
  const sandbox = open()
  const [one, other] = [await new Phone(sandbox).start(), await new Phone(sandbox).start()]
  const person = sandbox.welcome({ isGuest: false, email: 'me@example.com' })
  for (const phone of [one, other]) {
    await signIn(sandbox, phone, 'me@example.com')
    await phone.start()
  }
  const writers = () => [...sandbox.chats].slice(-2).map(chat => chat.person === person)
  expect(writers()).toEqual([true, true])
  await one.ask('/api/user/logout')
  expect(writers()).toEqual([false, true])
  const code = { emailOrMobile: 'me@example.com', authType: 'email', sendType: 'deleteAccount' }
  await other.ask('/api/user/sendCode', code, sealed)
  const proof = { ...code, code: codeFor(sandbox, 'me@example.com') }
  const { verificationToken } = (await other.ask('/api/user/checkCode', proof, sealed)).data
  expect(await other.ask('/api/user/delReq', { reason: 1, verificationToken })).toMatchObject({ code: 0 })
  expect(writers()).toEqual([false, false])
})

test('what a guest said goes to the existing account that signs in', async () => {
  const sandbox = open()
  const person = sandbox.welcome({ isGuest: false, email: 'me@example.com' })
  const phone = await new Phone(sandbox).start()
  const guest = sandbox.guest(phone.device.userId)!
  const say = async (text: string) => {
    phone.say(text)
    await phone.next('reply')
  }
  await say('Who are you?')
  await signIn(sandbox, phone, 'me@example.com')
  await phone.start()
  await say('I am home.')
  await phone.ask('/api/user/logout')
  phone.token = ''
  await phone.start()
  await say('Me again.')
  expect(guest.rounds.map(({ said }) => said)).toEqual(['Me again.'])
  await signIn(sandbox, phone, 'me@example.com')
  expect(person.rounds.map(({ said }) => said)).toEqual(['Who are you?', 'I am home.', 'Me again.'])
  expect(guest.rounds).toEqual([])
})

test('an account whose 30 days are over doesn’t come back', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  const { userId } = await signIn(sandbox, phone, 'me@example.com')
  const person = sandbox.records.person(userId)!
  person.leavesAt = Date.now() + 1000
  expect(await signIn(sandbox, phone, 'me@example.com')).toMatchObject({ userId })
  person.leavesAt = Date.now()
  expect((await signIn(sandbox, phone, 'me@example.com')).userId).not.toBe(userId)
})
