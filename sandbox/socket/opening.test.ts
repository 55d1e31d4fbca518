import { setTimeout as pause } from 'node:timers/promises'
import { expect, test, vi } from 'vitest'
import { Sandbox } from '../Sandbox'
import { Phone } from '../testing/Phone'
import { world } from '../world/world'

const FIRST = ['Oh! A new face on the path.', 'I am Sorrel. I keep the lamps.']

/** Returns what the role says until the end of its next reply. */
async function listen(phone: Phone) {
  await phone.next('reply')
  const words = phone.heard.flatMap(frame => (frame.type === 'tts' && frame.text ? frame.text.trim() : []))
  phone.heard.length = 0
  return words
}

test('a role speaks first to whoever is new, and has something new for them on the next day', async () => {
  const sandbox = new Sandbox({ world, pace: 0 })
  const phone = await new Phone(sandbox).start()
  const heard = () => listen(phone)
  expect(await heard()).toEqual(FIRST)
  phone.say('It was a long day.')
  await heard()
  const page = { userId: phone.device.userId, roleNo: '1001', pageNum: 1, pageSize: 5 }
  const { resultList } = (await phone.ask('/api/scc/infra/message/page', page)).data
  expect(resultList.at(-1)).toMatchObject({
    input: '',
    output: FIRST.join(' '),
  })

  const scene = phone.next('storyboard')
  await sandbox.fetch('http://sandbox.invalid/sandbox/day', { method: 'POST', body: '{}' })
  expect((await scene).data.uniId).toBe('fox-blossom')
  expect(await heard()).toEqual([
    'You came back.',
    '(You said yesterday: “It was a long day.”)',
    'I left yesterday’s light on.',
  ])
})

test('whoever writes while the role is about to greet them is answered', async () => {
  const sandbox = new Sandbox({ world, pace: 0.05 })
  const phone = await new Phone(sandbox).start()
  const person = sandbox.records.person(phone.device.userId)!
  await vi.waitFor(() => expect(person.greetings).toHaveLength(1), { interval: 1 })
  phone.say('It was a long day.')
  await phone.next('reply')
  expect(person.rounds).toMatchObject([{ said: 'It was a long day.' }])
})

test('whoever loses the line before the first words hears them once it is back', async () => {
  const sandbox = new Sandbox({ world, pace: 0.05 })
  const phone = await new Phone(sandbox).start()
  sandbox.trouble.drop()
  await phone.start()
  expect(await listen(phone)).toEqual(FIRST)
})

test('whoever signs up on a phone that somebody else has signed out of is greeted, too', async () => {
  const sandbox = new Sandbox({ world, pace: 0 })
  const phone = await new Phone(sandbox).start()
  const guestUserId = phone.device.userId
  const signUp = async (emailOrMobile: string) => {
    const login = { emailOrMobile, authType: 'email', sendType: 'regOrLogin', guestUserId }
    await phone.ask('/api/user/sendCode', login, { sealed: true })
    const { code } = sandbox.codes.valid.findLast(({ to }) => to === emailOrMobile)!
    phone.token = (await phone.ask('/api/user/checkCode', { ...login, code }, { sealed: true })).data.token
  }
  await listen(phone)
  await signUp('mira@example.com')
  await phone.ask('/api/user/logout')
  await signUp('noor@example.com')
  const gift = { toySn: phone.device.toySn, roleId: 1001 }
  await phone.ask('/api/user/selectGuestRole', gift, { sealed: true })
  await phone.start()
  expect(await listen(phone)).toEqual(FIRST)
})

test('a role that was reset knows nothing of its owner', async () => {
  const sandbox = new Sandbox({ world, pace: 0 })
  const phone = new Phone(sandbox)
  phone.token = sandbox.records.startSession(sandbox.welcome({ isGuest: false, met: {} }))
  await phone.start()
  await listen(phone)
  phone.say('It was a long day.')
  await listen(phone)
  const { toySn } = phone.device
  const role = { toySn, roleId: 1001 }
  const ofRole = { roleId: 1001, deviceSn: toySn, pageSize: 5 }
  const moments = async () => (await phone.ask('/api/userRoleSchedule/timelineV2', ofRole)).data.momentList
  expect(await moments()).toHaveLength(5)
  await phone.ask('/api/user/resetRole', role, { sealed: true })
  expect(await listen(phone)).toEqual(FIRST)
  expect(await moments()).toEqual([])
})

test.each([
  ['goes on somewhere else', false, 'blossom'],
  ['stays under the hand of whoever speaks to it', true, 'path'],
])('after eight rounds a role %s', async (_what, isSpoken, place) => {
  const sandbox = new Sandbox({ world, pace: 0 })
  const phone = await new Phone(sandbox).start()
  await listen(phone)
  for (let round = 1; round < 8; round++) {
    phone.say('I see')
    await listen(phone)
  }
  if (isSpoken) {
    const listening = { session_id: phone.sessionId, type: 'listen' }
    phone.send({ ...listening, state: 'start', button_type: 2 })
    phone.send(Uint8Array.of(88))
    phone.send({ ...listening, state: 'stop' })
  } else phone.say('I see')
  await listen(phone)
  await pause(20)
  const { cast, records } = sandbox
  expect(cast.scene(records.person(phone.device.userId)!, cast.find(1001)!).id).toBe(place)
})
