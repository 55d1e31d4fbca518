import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'
import { Sandbox, type SandboxOptions, start } from './Sandbox'
import { type Heard, Phone } from './testing/Phone'
import { tinyWorld } from './testing/tinyWorld'

beforeEach(() => void vi.spyOn(console, 'warn'))

const open = (options: Partial<SandboxOptions> = {}) => new Sandbox({ world: tinyWorld, pace: 0, ...options })
const reasons = () => vi.mocked(console.warn).mock.calls.map(([, facts]) => facts?.reason ?? facts?.fault)

/** Returns what the phone displays and plays of a reply. */
const told = (frames: Heard[]) =>
  frames
    .filter(frame => frame.type === 'tts' && frame.state === 'sentence_start')
    .map(frame => ('text' in frame ? frame.text : ''))

test('a guest is greeted, sees a scene, and hears an answer sentence by sentence', async () => {
  const phone = await new Phone(open()).start()
  const scene = phone.heard.find(frame => frame.type === 'storyboard')!
  expect(scene).toMatchObject({
    sceneUserId: phone.device.userId,
    data: { roleId: 101, dialog: { animationGroups: [{ emoji: 'cal' }, { emoji: 'happy' }] } },
  })
  phone.heard.length = 0
  phone.say('Hello!')
  await phone.next('reply')
  const order = phone.heard.map(frame => ('state' in frame ? `${frame.type} ${frame.state}` : frame.type))
  expect(order.filter((step, index) => step !== order[index - 1])).toEqual([
    'device_text_status started',
    'emoji',
    'tts start',
    ...['tts sentence_start', 'sound', 'tts sentence_end'],
    ...['tts sentence_start', 'sound', 'tts sentence_end'],
    'tts stop',
    'reply end',
  ])
  expect(told(phone.heard)).toEqual(['Hello, I am the little lantern.', ' How was your day?'])
})

test('a phone that holds the current scene gets no new one', async () => {
  const phone = await new Phone(open()).start()
  const held = phone.heard.find(frame => frame.type === 'storyboard')
  phone.ready('an old receipt')
  expect((await phone.next('storyboard', 'scene_checked')).type).toBe('storyboard')
  phone.ready(held?.sceneReceipt)
  expect(await phone.next('storyboard', 'scene_checked')).toMatchObject({
    type: 'scene_checked',
    sceneReceipt: held?.sceneReceipt,
  })
})

test('who interrupts gets a new session, and nothing more of the old reply', async () => {
  const phone = await new Phone(open()).start()
  const session = phone.sessionId
  phone.say('Hello!')
  await phone.next('sound')
  phone.say('Are you there?')
  expect(await phone.next('device_text_status')).toMatchObject({ state: 'rejected' })
  phone.send({ type: 'abort', reason: 'button_long_press', session_id: session })
  await phone.next('hello')
  expect(phone.sessionId).not.toBe(session)
  phone.heard.length = 0
  phone.say('Tell me about the moon')
  await phone.next('reply')
  expect(told(phone.heard)).toEqual(['(Flickers)', ' Once there was a moth that loved the moon.'])
})

test('an answer that broke off is still there when the phone comes back', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  sandbox.trouble.nextReply({ drop: true })
  const id = phone.say('Hello!')
  await vi.waitFor(() => expect(phone.isOpen).toBe(false))
  await phone.connect()
  phone.askAfter(id, 'Hello!', { status_only: false, client_attempt: 2 })
  expect(await phone.next('device_text_status')).toMatchObject({
    state: 'succeeded',
    client_attempt: 2,
    text: 'Hello, I am the little lantern. How was your day?',
  })
  phone.heard.length = 0
  phone.askAfter(id, 'Hello!', { replay_audio: true })
  await phone.next('reply')
  expect(told(phone.heard)).toHaveLength(2)
  phone.askAfter(crypto.randomUUID(), 'Hello!')
  expect(await phone.next('device_text_status')).toMatchObject({ state: 'missing' })
})

test.each([
  ['a field too many', { type: 'ping', session_id: '', mood: 'good' }, 'mood does not belong there'],
  [
    'a text in the place of null',
    { type: 'listen', session_id: '', state: 'stop', button_type: 2 },
    /state "start"/,
  ],
  [
    'a text without "listen"',
    { type: 'device_image_text', text: '', image_text: 'x', images: [{ key: 'x' }] },
    /listen/,
  ],
  ['an unknown type', { type: 'shout' }, 'no such type'],
  ['no object', [null], 'no JSON object'],
  ['sound that nobody asked for', new Uint8Array([0x58, 1]), /listen/],
])('a frame is dropped and the log says why: %s', async (_case, frame, reason) => {
  const phone = await new Phone(open()).start()
  phone.heard.length = 0
  phone.send(frame)
  await vi.waitFor(() => expect(reasons().at(-1)).toMatch(reason))
  expect(phone.heard).toEqual([])
})

test('guests may send so many messages; then they are asked to sign in', async () => {
  const phone = await new Phone(open({ trials: 2 })).start()
  for (const left of [1, 0]) {
    phone.say('Hello!')
    await phone.next('reply')
    const { data } = await phone.ask('/api/user/indexForGuest', { userId: phone.device.userId, guest: true })
    expect(data.remainDialogCount).toBe(left)
  }
  phone.say('Hello!')
  const { commands } = await phone.next('iot')
  expect(commands[0]).toMatchObject({ method: 'DeviceToast', parameters: { data: /钻石余额不足/ } })
})

test('a role that is chosen reaches the phone over the socket; an expired one is refused', async () => {
  const phone = await new Phone(open()).start()
  const { userId, userToyId } = phone.device
  const choose = (activateRoleId: number) =>
    phone.ask(
      '/api/user/userToyDevice/activateForGuest',
      { userId, userToyId, activateRoleId, guest: true },
      { sealed: true },
    )
  expect(await choose(102)).toMatchObject({ code: 2103 })
  const command = phone.next('iot')
  expect(await choose(101)).toMatchObject({ code: 0 })
  expect(await command).toMatchObject({ commands: [{ method: 'RoleBind', parameters: { roleId: 101 } }] })
})

test('an answer can be a gateway’s page, a sign-in page or “busy”; only behind the first was something done', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  const url = '/api/user/userToyDevice/authDeviceLoginEncrypt'
  const join = (clientId: string) => phone.ask(url, { clientId, source: 'app' }, { sealed: true })
  const isKnown = (clientId: string) => sandbox.records.devices.some(device => device.clientId === clientId)

  sandbox.trouble.nextRequest(url, 'garbled')
  await expect(join('app:1')).rejects.toThrow(SyntaxError)
  expect(isKnown('app:1')).toBe(true)

  sandbox.trouble.portal(true)
  await expect(join('app:2')).rejects.toThrow(SyntaxError)
  expect(await (await sandbox.fetch('https://media.example/media/a.mp4')).text()).toContain('Sign in')
  expect(phone.isOpen).toBe(false)
  await expect(phone.connect()).rejects.toThrow('refused')
  sandbox.trouble.portal(false)

  sandbox.trouble.busy(true)
  expect((await join('app:2')).code).toBe(500)
  expect((await join('app:2')).code).toBe(500)
  expect(isKnown('app:2')).toBe(false)
  sandbox.trouble.busy(false)
  expect((await join('app:2')).code).toBe(0)
  await phone.connect()
})

test('over a port too: files in parts, nothing outside their folder, and all is there after a restart', async () => {
  const keep = fs.mkdtempSync(path.join(os.tmpdir(), 'sandbox-'))
  const phoneOf = ({ address }: Sandbox) =>
    new Phone({ address, fetch, WebSocket: WebSocket as never }, { clientId: 'app:same' }).start()
  const before = await start({ port: 0, world: tinyWorld, pace: 0, keep })
  const phone = await phoneOf(before)
  phone.say('Hello!')
  await phone.next('reply')
  const part = await fetch(`${before.address}/media/calm.mp4`, { headers: { range: 'bytes=4-7' } })
  expect([part.status, await part.text()]).toEqual([206, 'ftyp'])
  const outside = await fetch(`${before.address}/media/..%2f..%2f..%2fpackage.json`)
  expect(outside.status).toBe(404)
  await before.stop()

  const after = await start({ port: 0, world: tinyWorld, pace: 0, keep })
  const back = await phoneOf(after)
  const { data } = await back.ask('/api/scc/infra/message/page', {
    userId: back.device.userId,
    roleNo: '101',
    pageNum: 1,
    pageSize: 5,
  })
  expect(data).toMatchObject({ total: 1, resultList: [{ input: 'Hello!' }] })
  await after.stop()
  fs.rmSync(keep, { recursive: true })
})

test.each([
  ['refused', { state: 'failed' }, 'failed'],
  ['in the works for ever', { processing: true }, 'processing'],
  ['slow', { delay: 20 }, 'processing'],
] as const)('a message is %s on demand, and the phone may ask about it', async (_case, trouble, state) => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  sandbox.trouble.nextReply(trouble)
  const first = phone.next('device_text_status')
  const id = phone.say('Hello!')
  expect(await first).toMatchObject({ client_message_id: id, state })
  phone.askAfter(id, 'Hello!')
  const asked = { failed: 'missing', processing: 'processing' }[state]
  expect(await phone.next('device_text_status')).toMatchObject({ state: asked })
  if ('delay' in trouble) expect(await phone.next('reply')).toMatchObject({ state: 'end' })
})

test('a message that it was thinking about when somebody went on has arrived', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  sandbox.trouble.nextReply({ thinks: 1000 })
  const id = phone.say('Hello!')
  phone.send({ type: 'abort', reason: 'button_long_press', session_id: phone.sessionId })
  await phone.next('hello')
  phone.askAfter(id, 'Hello!')
  expect(await phone.next('device_text_status')).toMatchObject({ state: 'succeeded' })
})

test('spoken words break in on a reply and are recognised; a picture is looked at', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  phone.say('Hello!')
  await phone.next('sound')
  const listen = (state: string) => ({ session_id: phone.sessionId, type: 'listen', state })
  // Pressing the talk button doesn't wait for the new session.
  phone.send({ type: 'abort', reason: 'button_long_press', session_id: phone.sessionId })
  phone.send({ ...listen('start'), button_type: 2 })
  phone.send(Uint8Array.of(88))
  const recognised = phone.next('stt')
  const ended = phone.next('reply')
  phone.send(listen('stop'))
  expect((await recognised).text).not.toBe('')
  await ended

  const { sessionToken } = sandbox.storage.issue()
  const picture = sandbox.cast.files.read('night.jpg') as Uint8Array<ArrayBuffer>
  const put = (token: string) =>
    sandbox.fetch(`${sandbox.address}/storage/night.jpg`, {
      method: 'PUT',
      body: picture,
      headers: { 'x-oss-security-token': token },
    })
  expect([(await put('guessed')).status, (await put(sessionToken)).status]).toEqual([403, 200])
  const seen = await phone.ask(
    '/api/scc/biz/chain/understandImage',
    { userId: phone.device.userId, key: 'night.jpg' },
    { sealed: true },
  )
  expect(seen.data.imageText).toBe('An upright photo, mostly blue')
  phone.heard.length = 0
  phone.send({ ...listen('start'), button_type: 2 })
  phone.send({
    type: 'device_image_text',
    text: '',
    image_text: seen.data.imageText,
    images: [{ key: 'night.jpg' }],
  })
  await phone.next('reply')
  expect(told(phone.heard)).toEqual(['So that is what you see by day.', ' So much blue, I nearly swam away.'])
})

test('a role that is asked for a picture offers it, and waits a minute for who has only looked', async () => {
  const sandbox = open()
  const phone = await new Phone(sandbox).start()
  const [person] = sandbox.records.people
  Object.assign(person!, { isGuest: false, diamonds: 30 })
  phone.token = sandbox.records.startSession(person!)
  const offered = async () => {
    phone.say('Can you send me a photo of you?')
    return (await phone.next('iot')).commands[0]
  }
  const { method, parameters: photo } = await offered()
  expect([method, photo.unlocked, photo.hdUrl]).toEqual(['ChatPhotoPush', false, ''])

  const isPending = async () =>
    (await phone.ask('/api/user/chatPhoto/pending', { roleId: 101 })).data.hasPending
  await phone.ask('/api/user/chatPhoto/markViewed', { photoId: photo.photoId, source: 'CHAT_PILL' })
  expect(await isPending()).toBe(true)
  person!.offers[0]!.seenAt! -= 60_000
  expect(await isPending()).toBe(false)
  expect((await offered()).parameters.photoId).toBe(photo.photoId)
  expect(await isPending()).toBe(true)

  const { data } = await phone.ask('/api/user/chatPhoto/unlock', { photoId: photo.photoId })
  expect([data.unlocked, person!.diamonds, sandbox.photos.hasMore(person!, sandbox.cast.first)]).toEqual([
    true,
    10,
    false,
  ])
})
